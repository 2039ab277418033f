// Makes the reader's data.
//   npx tsx tools/reader/make-texts.ts                       the samples of texts/, and the topics
//   npx tsx tools/reader/make-texts.ts <unpacked packages>   also the book list, and the whole editions of the Debian
//                                                            packages sword-text-web and sword-text-sparv
// Unpack a package with `apt-get download <name>` and `dpkg -x <file> <folder>`. Whole editions go to a folder that git
// ignores; the reader offers every text that it finds, and takes an edition rather than the sample of its language.
import { readFileSync, writeFileSync } from "node:fs";
import { fileURLToPath } from "node:url";
import { gzipSync } from "node:zlib";
import { runPackage } from "../lib/run-package";
import { BOOK_IDS, BOOK_NAMES } from "./books";
import { readEnglish, readSpanish } from "./editions";
import type { Scripture } from "./scripture-modules";
import { TOPICS } from "./topics";

interface Book {
  names: Record<string, string>;
  verses: number[];
  cont: number[][];
}

const root = fileURLToPath(new URL("../..", import.meta.url));
const data = `${root}games/playground/assets/reader`;

const readBooks = () => (JSON.parse(readFileSync(`${data}/books.json`, "utf8")) as { books: Book[] }).books;

/** True when the verse ends in the middle of a sentence. */
const isOpen = (verse: string | undefined) => !!verse && !/[.!?…][”’»)}\s]*$/.test(verse);

/** The numbers of all verses that continue the sentence of the verse before them. */
const continuing = (verses: readonly (string | undefined)[], count: number) =>
  Array.from({ length: count - 1 }, (_, i) => i + 2).filter((v) => isOpen(verses[v - 2]));

/** Reads a sample from its text file. A line like "@Gen 1" begins a chapter, each other line is a verse. Chapters
 * that the file lacks stay empty. */
function readSample(lang: string, books: readonly Book[]): Scripture {
  const text: Scripture = books.map(({ verses }) => verses.map(() => []));
  let chapter: string[] = [];
  for (const line of readFileSync(`${root}tools/reader/texts/${lang}.txt`, "utf8").split("\n")) {
    const [, id, number] = /^@(\S+) (\d+)/.exec(line) ?? [];
    if (id) chapter = text[BOOK_IDS.indexOf(id)][Number(number) - 1];
    else if (line && !line.startsWith("#")) chapter.push(line);
  }
  return text;
}

/** All languages share one list of continued sentences, so each sentence must end in the same verse in both
 * samples. */
function compareSamples(one: Scripture, other: Scripture): void {
  for (const [b, book] of one.entries()) {
    for (const [c, chapter] of book.entries()) {
      if (chapter.map(isOpen).join() === other[b][c].map(isOpen).join()) continue;
      throw new Error(`${BOOK_IDS[b]} ${c + 1} ends its sentences in different verses`);
    }
  }
}

/** Chapters and verses are counted as in the Spanish edition. The English one cuts three chapters elsewhere. */
function makeBooks(english: Scripture, spanish: Scripture): Book[] {
  return spanish.map((book, b) => {
    const verses = book.map((chapter) => chapter.length);
    english[b].forEach((chapter, c) => {
      while (chapter.length > verses[c]) chapter.splice(-2, 2, `${chapter.at(-2)} ${chapter.at(-1)}`);
    });
    const cont = verses.map((count, c) => {
      const inSpanish = continuing(book[c], count);
      return continuing(english[b][c], count).filter((v) => inSpanish.includes(v));
    });
    const names = Object.entries(BOOK_NAMES).map(([lang, all]) => [lang, all[b]]);
    return { names: Object.fromEntries(names), verses, cont };
  });
}

function makeTopics(sample: Scripture) {
  return TOPICS.map(({ verses, ...topic }) => ({
    ...topic,
    refs: verses.split(", ").map((verse) => {
      const [id, c, v] = verse.split(/[ :]/) as [string, string, string];
      const ref = [BOOK_IDS.indexOf(id), Number(c), Number(v)] as const;
      if (!sample[ref[0]]?.[ref[1] - 1]?.[ref[2] - 1]) throw new Error(`${topic.id}: no sample has ${verse}`);
      return ref;
    }),
  }));
}

function writeText(name: string, text: Scripture): void {
  const packed = gzipSync(JSON.stringify(text), { level: 9 });
  writeFileSync(`${data}/${name}.bin`, packed);
  console.log(
    `${name}.bin`.padEnd(18),
    `${text.flat(2).length} verses, ${(packed.length / 1024).toFixed(0)} KB`,
  );
}

const [packages] = process.argv.slice(2);
let books = readBooks();
if (packages) {
  const [english, spanish] = [readEnglish(packages), readSpanish(packages)];
  books = makeBooks(english, spanish);
  for (const chapter of [...english, ...spanish].flat()) while (chapter.at(-1) === "") chapter.pop();
  writeText("editions/en", english);
  writeText("editions/es", spanish);
}
const [pt, en] = [readSample("pt", books), readSample("en", books)];
compareSamples(pt, en);
for (const [b, { cont, verses }] of books.entries()) {
  for (const [c, chapter] of pt[b].entries()) {
    if (chapter.length > 0) cont[c] = continuing(chapter, verses[c]);
  }
}
writeText("pt", pt);
writeText("en", en);
writeFileSync(`${data}/books.json`, JSON.stringify({ books }));
writeFileSync(`${data}/topics.json`, JSON.stringify({ topics: makeTopics(pt) }));
runPackage("biome", ["format", "--write", data]);
