// No player meets a foreign language: every text that the code and the games show stands in the table with all
// its languages.
import { expect, test } from "vitest";
import { MENU_TEXTS } from "./menu-texts";
import { PLAY_TEXTS } from "./play-texts";
import {
  missingLanguages,
  textsOfAchievements,
  textsOfLevel,
  textsOfScreens,
  writtenLanguages,
} from "./shown-texts";
import { overlayTexts, type TextEntries, type TextTable } from "./text-table";

interface GameFiles {
  GAME_TEXTS: TextTable;
  screens: object;
  achievements: readonly { name: string; description: string }[];
}

/** What every folder below games/ gives. */
const GAMES: Record<string, GameFiles> = {};
for (const [path, file] of Object.entries(
  import.meta.glob<Partial<GameFiles>>("/games/*/{texts,screens,achievements}.ts", { eager: true }),
)) {
  const id = path.split("/")[2];
  GAMES[id] = { ...GAMES[id], ...file };
}

const SOURCES = import.meta.glob<string>(
  [
    "/src/**/*.ts",
    "/games/**/*.ts",
    "!/**/*.test.ts",
    "!/**/*texts.ts",
    // What only level designers and developers see speaks Portuguese.
    "!/src/engine/host/dev/**",
    "!/src/engine/host/view/atmosphere-*.ts",
    "!/src/engine/level/component-types.ts",
  ],
  { eager: true, query: "?raw", import: "default" },
);

const MODE_TEXTS = import.meta.glob<TextEntries>("/src/engine/modes/*/texts.ts", {
  eager: true,
  import: "TEXTS",
});
const [MODE_FOLDERS = {}] = Object.values(
  import.meta.glob<Record<string, string>>("/src/engine/modes/list.ts", {
    eager: true,
    import: "MODE_FOLDERS",
  }),
);
const TEXTS_BY_TOPIC = import.meta.glob<TextEntries>("/games/playground/texts/*-texts.ts", {
  eager: true,
  import: "TEXTS",
});

const LEVELS = import.meta.glob<{ components?: { type: string }[] }>("/games/*/levels/**/*.json", {
  eager: true,
  import: "default",
});

/** Also one in single quotes, so that the quotation marks inside it begin none. */
const LITERAL = /"(?:[^"\\\n]|\\.)*"|'(?:[^'\\\n]|\\.)*'/g;

/** Accents give Portuguese away wherever it is written. Console messages begin with their topic. */
function isPortuguese(text: string): boolean {
  return /[ãõçáéíóúâêôà]/i.test(text) && !/^\[\w+\]/.test(text);
}

function textsInCode(source: string): string[] {
  const code = source.replace(/^\s*(?:\/\/|\/?\*).*$/gm, "");
  const found = (marked: RegExp) => [...code.matchAll(marked)].map((match) => JSON.parse(match[1]) as string);
  return [
    ...found(/\b(?:translate|uiText)\(\s*("(?:[^"\\\n]|\\.)*")/g),
    // Colours and keys stand under such names too, but none begins like a sentence.
    ...found(/\b(?:text|label|title|hint|description): ("\p{Lu}(?:[^"\\\n]|\\.)*")/gu),
    ...(code.match(LITERAL) ?? [])
      .filter((literal) => literal.startsWith('"'))
      .map((literal) => JSON.parse(literal) as string)
      .filter(isPortuguese),
  ];
}

/** The engine's own texts have these languages, whatever those of a game are. */
const ENGINE_LANGUAGES = ["pt", "en", "es", "fr", "zh"];

function lackLanguages(
  shown: Iterable<string>,
  strings: TextEntries,
  languages: readonly string[],
  written: readonly string[],
): string[] {
  return [...new Set(shown)].flatMap((text) => {
    const missing = missingLanguages(text, strings, languages, written);
    return missing.length > 0 ? `${text} (${missing.filter((code) => code !== "pt").join(", ")})` : [];
  });
}

const pick = <T>(files: Record<string, T>, wanted: (path: string) => boolean): T[] =>
  Object.keys(files)
    .filter(wanted)
    .map((path) => files[path]);

/** The mode that a file belongs to, or the engine that all of them share. */
const partOf = (path: string) => path.match(/\/modes\/([\w-]+)\//)?.[1] ?? "engine";
const PARTS = new Set(Object.keys(SOURCES).map(partOf));
const USUAL_SCREENS = Object.values(
  import.meta.glob<object>("/src/engine/ui/usual-screens.ts", { eager: true, import: "usualScreens" }),
);

/** Another game's table doesn't help a game that carries this part of the engine. */
test.each([...PARTS])("every text of the part %s has all languages", (part) => {
  const strings = Object.assign(
    {},
    MENU_TEXTS,
    PLAY_TEXTS,
    ...pick(MODE_TEXTS, (path) => partOf(path) === part),
  );
  const shown = [
    ...Object.keys(strings),
    ...pick(SOURCES, (path) => path.startsWith("/src/") && partOf(path) === part).flatMap(textsInCode),
    ...textsOfScreens(USUAL_SCREENS).map(({ text }) => text),
  ];
  const tables = "texts.ts of the mode or src/engine/texts/";
  expect(
    lackLanguages(shown, strings, ENGINE_LANGUAGES, ["pt", "en"]),
    `these lack languages in ${tables}`,
  ).toEqual([]);
});

test.each(Object.keys(GAMES))("every text of the game %s has all its languages", (id) => {
  const { GAME_TEXTS, achievements, screens } = GAMES[id];
  const inGame = (path: string) => path.startsWith(`/games/${id}/`);
  const levels = pick(LEVELS, inGame);
  // A build carries the modes that its levels name.
  const modes = new Set(
    levels.flatMap(({ components = [] }) => components.map(({ type }) => MODE_FOLDERS[type])),
  );
  const engine = Object.assign(
    {},
    MENU_TEXTS,
    PLAY_TEXTS,
    ...pick(MODE_TEXTS, (path) => modes.has(partOf(path))),
  );
  const { strings, languages } = overlayTexts(GAME_TEXTS, engine);
  const shown = [
    ...Object.keys(GAME_TEXTS.strings),
    ...pick(SOURCES, inGame).flatMap(textsInCode),
    ...[
      ...textsOfAchievements(achievements),
      ...textsOfScreens(screens),
      ...levels.flatMap(textsOfLevel),
    ].map(({ text }) => text),
  ];
  const written = writtenLanguages(GAME_TEXTS, engine);
  const tables = `games/${id}/texts.ts, all but the one that they are written in`;
  expect(
    lackLanguages(shown, strings, Object.keys(languages), written),
    `these lack languages in ${tables}`,
  ).toEqual([]);
});

test("translations keep the marks of their source text", () => {
  const marks = (text: string) => new Set(text.match(/\{\w+|\[@\w+\]/g));
  const tables = [
    MENU_TEXTS,
    PLAY_TEXTS,
    ...Object.values(GAMES).map(({ GAME_TEXTS }) => GAME_TEXTS.strings),
    ...Object.values(MODE_TEXTS),
  ];
  for (const [key, texts] of tables.flatMap((table) => Object.entries(table))) {
    for (const text of Object.values(texts)) expect([key, marks(text)]).toEqual([key, marks(key)]);
  }
});

test("no text is translated in two ways", () => {
  const first = new Map<string, { path: string; texts: unknown }>();
  const tables = {
    "menu-texts.ts": MENU_TEXTS,
    "play-texts.ts": PLAY_TEXTS,
    ...MODE_TEXTS,
    ...TEXTS_BY_TOPIC,
  };
  for (const [path, table] of Object.entries(tables)) {
    for (const [key, texts] of Object.entries(table)) {
      const before = first.get(key) ?? { path, texts };
      expect(texts, `"${key}" stands in ${before.path} and in ${path}`).toEqual(before.texts);
      first.set(key, before);
    }
  }
});
