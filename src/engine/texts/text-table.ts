// The table of player texts, and how a game's own entries are laid over the engine's.
import { isRecord } from "../core/plain-record";

/** One of the codes in the game's `languages`, such as "en". */
type Language = string;

/** A text in each language. Where a language is missing, the source text shows. */
type Translations = Readonly<Record<Language, string>>;
export type TextEntries = Readonly<Record<string, Translations>>;

export interface TextTable {
  /** The name of each language by its code, in the order of the menus. */
  readonly languages: Readonly<Record<string, string>>;
  /** The language that is used when nothing tells the player's. */
  readonly default: Language;
  readonly strings: TextEntries;
}

/** French has a space inside its quotes, before some signs and inside large numbers. No line may break there. */
function bindFrenchSpaces(text: string): string {
  return text.replace(/ (?=[!?:;»%]|\d{3}\b)/g, "\u00a0").replace(/« /g, "«\u00a0");
}

/** A game may have languages that the engine lacks. There the engine's own texts show in English. */
function engineTexts(own: Translations | undefined, languages: readonly string[]): Translations {
  const english = own?.en;
  const unknown = english ? languages.filter((code) => code !== "pt") : [];
  return { ...Object.fromEntries(unknown.map((code) => [code, english!])), ...own };
}

export function overlayTexts(game: TextTable, engine: TextEntries): TextTable {
  const strings: Record<string, Translations> = {};
  const languages = Object.keys(game.languages);
  for (const key of Object.keys({ ...engine, ...game.strings })) {
    const texts: Record<string, string> = { ...engineTexts(engine[key], languages), ...game.strings[key] };
    if (texts.fr) texts.fr = bindFrenchSpaces(texts.fr);
    strings[key] = texts;
  }
  return { ...game, strings };
}

function isTextMap(value: unknown): value is Record<string, string> {
  return isRecord(value) && Object.values(value).every((text) => typeof text === "string");
}

/** Picks those members out of unknown data that can be part of a text table. */
export function readTextTable(data: unknown): Partial<TextTable> {
  if (!isRecord(data)) return {};
  return {
    ...(isTextMap(data.languages) && { languages: data.languages }),
    ...(typeof data.default === "string" && { default: data.default }),
    ...(isRecord(data.strings) &&
      Object.values(data.strings).every(isTextMap) && { strings: data.strings as TextEntries }),
  };
}
