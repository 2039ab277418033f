// No player meets a foreign language: every text that the code and the games show stands in the table with all
// its languages.
import { expect, test } from "vitest";
import { screens as shippedScreens } from "../../../games/brinewake/screens";
import { screens as playgroundScreens } from "../../../games/playground/screens";
import { GAME_TEXTS as PLAYGROUND_TEXTS } from "../../../games/playground/texts";
import { ENGINE_TEXTS } from "./engine-texts";
import { overlayTexts } from "./text-table";

const { strings, languages } = overlayTexts(PLAYGROUND_TEXTS, ENGINE_TEXTS);

const SOURCES = import.meta.glob<string>(
  [
    "/src/**/*.ts",
    "/games/**/*.{ts,json}",
    "!/**/*.test.ts",
    "!/**/*texts.ts",
    "!/games/*/game.json",
    // What only level designers and developers see speaks Portuguese.
    "!/src/engine/host/dev/**",
    "!/src/engine/host/view/atmosphere-*.ts",
    "!/src/engine/level/component-types.ts",
  ],
  { eager: true, query: "?raw", import: "default" },
);

const LITERAL = /"(?:[^"\\\n]|\\.)*"/g;

/** Accents give Portuguese away wherever it is written. Console messages begin with their topic. */
function isPortuguese(text: string): boolean {
  return /[ãõçáéíóúâêôà]/i.test(text) && !/^\[\w+\]/.test(text);
}

function textsInCode(source: string): string[] {
  const code = source.replace(/^\s*(?:\/\/|\/?\*).*$/gm, "");
  const translated = [...code.matchAll(/\b(?:translate|uiText)\(\s*("(?:[^"\\\n]|\\.)*")/g)];
  return [
    ...translated.map((match) => JSON.parse(match[1]!) as string),
    ...(code.match(LITERAL) ?? []).map((literal) => JSON.parse(literal) as string).filter(isPortuguese),
  ];
}

/** Members of the screens' configs that are no texts for players. */
const SETTINGS = new Set(
  "style overlay align music image titleColor id type action cls only logoLine1 logoLine2 tag".split(" "),
);

function textsInScreens(value: unknown): string[] {
  // What is left without its placeholders may need no translation.
  if (typeof value === "string") return /\p{L}/u.test(value.replace(/\{\w+\}/g, "")) ? [value] : [];
  if (typeof value !== "object" || value === null) return [];
  return Object.entries(value).flatMap(([name, member]) =>
    SETTINGS.has(name) ? [] : textsInScreens(member),
  );
}

test("every text that is shown has all languages", () => {
  const shown = new Set([
    ...Object.values(SOURCES).flatMap(textsInCode),
    ...textsInScreens(shippedScreens),
    ...textsInScreens(playgroundScreens),
  ]);
  // One language is the one that the text itself is written in.
  const needed = Object.keys(languages).length - 1;
  expect([...shown].filter((text) => Object.keys(strings[text] ?? {}).length < needed)).toEqual([]);
});

test("translations keep the marks of their source text", () => {
  const marks = (text: string) => new Set(text.match(/\{\w+\}|\[@\w+\]/g));
  for (const [key, texts] of Object.entries(strings)) {
    for (const text of Object.values(texts)) expect([key, marks(text)]).toEqual([key, marks(key)]);
  }
});
