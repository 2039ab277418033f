// The reader's data files of this game. The lists of books and topics are part of the program; a text is loaded when
// it is needed.
import { loadDataFile } from "../../assets/data-file";
import { readWith } from "../../core/checks";
import { warnOnce } from "../../core/warn-once";
import { bookList, Library, topicList } from "./rules/library";
import type { ScriptureText } from "./rules/verses";

const LISTS = import.meta.glob<unknown>("@game/assets/reader/*.json", { eager: true, import: "default" });

/** Addresses of the scripts that hold the texts. When the folder `editions` has a whole edition in some language, it
 * replaces the sample in that language. */
const SCRIPTS = import.meta.glob<string>(
  ["@game/assets/reader/*.bin", "@game/assets/reader/editions/*.bin"],
  {
    eager: true,
    query: "?script",
    import: "default",
  },
);

const FALLBACK_LANGUAGE = "pt";

function list(name: string): unknown {
  return Object.entries(LISTS).find(([path]) => path.endsWith(`/${name}.json`))?.[1];
}

const report = (file: string) => (place: string) =>
  warnOnce(`[bible] ${file}: ilegível e ignorado: ${place || "tudo"}`);

export const LIBRARY = new Library(
  readWith(bookList, list("books"), report("books")).books,
  readWith(topicList, list("topics"), report("topics")).topics,
);

const addresses = new Map<string, string>();
for (const path of Object.keys(SCRIPTS).sort((a, b) => a.length - b.length)) {
  addresses.set(/(\w+)\.bin$/.exec(path)?.[1] ?? "", SCRIPTS[path]);
}

export const TEXT_LANGUAGES: readonly string[] = [...addresses.keys()];

export function textLanguage(wanted: string): string {
  return addresses.has(wanted) ? wanted : FALLBACK_LANGUAGE;
}

/** Long enough for a whole edition over a slow connection. */
const LONGEST_LOAD_MS = 30_000;

const loaded = new Map<string, Promise<ScriptureText>>();

/** Loads each text only once. After a failure the next call tries again. */
export function loadBibleText(lang: string): Promise<ScriptureText> {
  const language = textLanguage(lang);
  const known = loaded.get(language);
  if (known) return known;
  const text = loadDataFile(addresses.get(language) || "texts/none.js", LONGEST_LOAD_MS).then(unpackText);
  loaded.set(language, text);
  text.catch(() => loaded.delete(language));
  return text;
}

export async function unpackText(packed: string): Promise<ScriptureText> {
  const bytes = await fetch(`data:application/gzip;base64,${packed}`);
  const text: unknown = await new Response(bytes.body?.pipeThrough(new DecompressionStream("gzip"))).json();
  if (!isScripture(text)) throw new Error("not a scripture text");
  return text;
}

function isScripture(text: unknown): text is ScriptureText {
  const all = (list: unknown, test: (item: unknown) => boolean) => Array.isArray(list) && list.every(test);
  return all(text, (book) => all(book, (chapter) => all(chapter, (verse) => typeof verse === "string")));
}
