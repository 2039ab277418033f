// Finds the texts that players see in a game's data, and the languages that they lack. `npm start` and the tests ask for
// this; the game itself doesn't.
import type { TextEntries, TextTable } from "./text-table";

export interface ShownText {
  readonly text: string;
  /** Where the text stands in the data, such as ".entities[0].lines[1]". */
  readonly path: string;
}

/** The members of screens that hold no text for players. */
const SCREEN_SETTINGS = new Set(
  "overlay align music image titleColor id type action cls only logoLine1 logoLine2 tag".split(" "),
);
/** The members of levels that do. */
const LEVEL_TEXTS = new Set(
  "name who title text label lines okLines missLines doneLines thanks hint intro desc".split(" "),
);

export const textsOfScreens = (screens: unknown) =>
  textsIn(screens, (member) => !SCREEN_SETTINGS.has(member));

/** A balloon shows its lines one by one, and each is a text of its own. */
export const textsOfLevel = (level: unknown) =>
  textsIn(level, (member) => LEVEL_TEXTS.has(member)).flatMap(({ path, text }) =>
    text.split("\n").map((line) => ({ path, text: line })),
  );

export const textsOfAchievements = (achievements: unknown) =>
  textsIn(achievements, (member) => member === "name" || member === "description");

/** Finds the texts in the members that `shown` accepts, at any depth. */
function textsIn(value: unknown, shown: (member: string) => boolean, isShown = true, path = ""): ShownText[] {
  if (typeof value === "string") {
    // What is left without its placeholders may need no translation.
    return isShown && /\p{L}/u.test(value.replace(/\{[^{|}]+\}/g, "")) ? [{ path, text: value }] : [];
  }
  if (typeof value !== "object" || value === null) return [];
  const isList = Array.isArray(value);
  return Object.entries(value).flatMap(([name, member]) =>
    name === "style"
      ? []
      : textsIn(
          member,
          shown,
          isList ? isShown : shown(name),
          isList ? `${path}[${name}]` : `${path}.${name}`,
        ),
  );
}

/** Gives the languages that a game's own texts may be written in. That is also a language into which none of them is
 * translated. */
export function writtenLanguages(game: TextTable, engine: TextEntries): string[] {
  const own = Object.entries(game.strings).filter(([text]) => !engine[text]);
  const unused = Object.keys(game.languages).filter((code) => !own.some(([, texts]) => texts[code]));
  return ["pt", "en", game.default, ...unused];
}

/** Gives the languages in which players would read a text in a foreign one. It needs no translation into the language
 * that it is written in, which is one of `written`. */
export function missingLanguages(
  text: string,
  strings: TextEntries,
  languages: readonly string[],
  written: readonly string[],
): string[] {
  const missing = languages.filter((code) => !strings[text]?.[code]);
  return missing.length === 1 && written.includes(missing[0]) ? [] : missing;
}
