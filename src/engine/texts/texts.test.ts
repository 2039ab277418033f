// No player meets a foreign language: every text that the code and the games show stands in the table with all
// its languages.
import { expect, test } from "vitest";
import { achievements as brinewakeAwards } from "../../../games/brinewake/achievements";
import * as brinewakeScreens from "../../../games/brinewake/screens";
import * as brinewakeTexts from "../../../games/brinewake/texts";
import { achievements as menagerieAwards } from "../../../games/menagerie/achievements";
import * as menagerieScreens from "../../../games/menagerie/screens";
import * as menagerieTexts from "../../../games/menagerie/texts";
import { achievements as playgroundAwards } from "../../../games/playground/achievements";
import * as playgroundScreens from "../../../games/playground/screens";
import * as playgroundTexts from "../../../games/playground/texts";
import { MENU_TEXTS } from "./menu-texts";
import { PLAY_TEXTS } from "./play-texts";
import { overlayTexts, type TextEntries } from "./text-table";

const GAMES = [
  { id: "brinewake", awards: brinewakeAwards, ...brinewakeTexts, ...brinewakeScreens },
  { id: "menagerie", awards: menagerieAwards, ...menagerieTexts, ...menagerieScreens },
  { id: "playground", awards: playgroundAwards, ...playgroundTexts, ...playgroundScreens },
];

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
const TEXTS_BY_TOPIC = Object.values(
  import.meta.glob<TextEntries>("/games/playground/texts/*-texts.ts", { eager: true, import: "TEXTS" }),
);

const LEVELS = import.meta.glob<{ components?: { type: string }[] }>("/games/*/levels/**/*.json", {
  eager: true,
  import: "default",
});

const LITERAL = /"(?:[^"\\\n]|\\.)*"/g;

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
    ...(code.match(LITERAL) ?? []).map((literal) => JSON.parse(literal) as string).filter(isPortuguese),
  ];
}

/** The texts among the members that `shown` accepts, at any depth. */
function textsInData(value: unknown, shown: (member: string) => boolean, isShown = true): string[] {
  if (typeof value === "string") {
    // What is left without its placeholders may need no translation.
    return isShown && /\p{L}/u.test(value.replace(/\{\w+\}/g, "")) ? [value] : [];
  }
  if (typeof value !== "object" || value === null) return [];
  return Object.entries(value).flatMap(([name, member]) =>
    name === "style" ? [] : textsInData(member, shown, Array.isArray(value) ? isShown : shown(name)),
  );
}

const SCREEN_SETTINGS = new Set(
  "overlay align music image titleColor id type action cls only logoLine1 logoLine2 tag".split(" "),
);
const LEVEL_TEXTS = new Set(
  "name title text label lines okLines missLines doneLines thanks hint intro desc".split(" "),
);

test.each(GAMES)("every text that $id shows has all languages", ({ id, awards, screens, GAME_TEXTS }) => {
  const inGame = (path: string) => path.startsWith(`/games/${id}/`);
  const types = Object.keys(LEVELS)
    .filter(inGame)
    .flatMap((path) => LEVELS[path].components ?? []);
  // A build carries the modes that its levels name.
  const modes = new Set(types.map(({ type }) => MODE_FOLDERS[type]));
  const inBuild = (path: string) => {
    const mode = path.match(/\/modes\/([\w-]+)\//)?.[1];
    return path.startsWith("/src/") && (mode === undefined || modes.has(mode));
  };
  const modeTexts = Object.keys(MODE_TEXTS)
    .filter(inBuild)
    .map((path) => MODE_TEXTS[path]);
  const { strings, languages } = overlayTexts(
    GAME_TEXTS,
    Object.assign({}, MENU_TEXTS, PLAY_TEXTS, ...modeTexts),
  );
  const ofGame = <T>(files: Record<string, T>): T[] =>
    Object.keys(files)
      .filter((path) => inGame(path) || inBuild(path))
      .map((path) => files[path]);
  const shown = new Set([
    ...Object.keys(strings),
    ...ofGame(SOURCES).flatMap(textsInCode),
    ...awards.flatMap(({ name, description }) => [name, description]),
    ...textsInData(screens, (member) => !SCREEN_SETTINGS.has(member)),
    // A balloon shows its lines one by one, and each is a text of its own.
    ...textsInData(ofGame(LEVELS), (member) => LEVEL_TEXTS.has(member)).flatMap((text) => text.split("\n")),
  ]);
  const lacking = [...shown].flatMap((text) => {
    const missing = Object.keys(languages).filter((code) => !strings[text]?.[code]);
    // One may be missing: the one that the text itself is written in.
    const isWhole = missing.length === 0 || (missing.length === 1 && /pt|en/.test(missing[0]));
    return isWhole ? [] : [`${text} (${missing.filter((code) => code !== "pt").join(", ")})`];
  });
  const tables = `texts.ts of the mode, src/engine/texts/ or games/${id}/texts`;
  expect(lacking, `these lack languages in ${tables}`).toEqual([]);
});

test("translations keep the marks of their source text", () => {
  const marks = (text: string) => new Set(text.match(/\{\w+|\[@\w+\]/g));
  const tables = [MENU_TEXTS, PLAY_TEXTS, playgroundTexts.GAME_TEXTS.strings, ...Object.values(MODE_TEXTS)];
  for (const [key, texts] of tables.flatMap((table) => Object.entries(table))) {
    for (const text of Object.values(texts)) expect([key, marks(text)]).toEqual([key, marks(key)]);
  }
});

test("no text is translated in two ways", () => {
  const first = new Map<string, unknown>();
  for (const table of [MENU_TEXTS, PLAY_TEXTS, ...Object.values(MODE_TEXTS), ...TEXTS_BY_TOPIC]) {
    for (const [key, texts] of Object.entries(table)) {
      expect([key, texts]).toEqual([key, first.get(key) ?? texts]);
      first.set(key, texts);
    }
  }
});
