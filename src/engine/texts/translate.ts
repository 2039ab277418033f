// Translates the texts that players read. Holds the table and the current language, and tells listeners when either
// changes.
import { GAME_TEXTS } from "@game/texts";
import { like } from "../core/checks";
import { storageKey } from "../platform/config";
import { platform } from "../platform/platform";
import { deviceStorage, plainTexts } from "../platform/storage";
import { StoredRecord } from "../platform/stored-record";
import { ENGINE_TEXTS } from "./engine-texts";
import { overlayTexts, type TextTable } from "./text-table";

/** The code of the language that the player has chosen. */
const LANGUAGE = new StoredRecord<string>(storageKey("lang"), "own", like(""), plainTexts(deviceStorage));

/** The table in use. Menus read its list of languages. */
export const TEXT_TABLE = overlayTexts(GAME_TEXTS, ENGINE_TEXTS);

let currentLang = detectLanguage();
const languageListeners = new Set<() => void>();

markPage();

function isListed(code: string | null | undefined): code is string {
  return typeof code === "string" && Object.hasOwn(TEXT_TABLE.languages, code);
}

function detectLanguage(): string {
  const asked = new URLSearchParams(globalThis.location?.search).get("lang");
  if (isListed(asked)) return asked;
  const stored = LANGUAGE.get();
  if (isListed(stored)) return stored;
  for (const locale of [platform.lang?.(), globalThis.navigator?.language]) {
    const code = locale?.slice(0, 2).toLowerCase();
    if (isListed(code)) return code;
  }
  return platform.fallbackLang ?? TEXT_TABLE.default;
}

function markPage(): void {
  globalThis.document?.documentElement.setAttribute("lang", currentLang);
}

/** Answers whether a noun behind this number is singular. In French that is so behind 0, too. */
export function isSingular(count: unknown): boolean {
  return String(count) === "1" || (currentLang === "fr" && String(count) === "0");
}

/** Matches counted words: `{n|star|stars}` becomes "star" if n is singular, else "stars". */
const COUNTED = /\{([^{|}]+)\|([^|}]*)\|([^|}]*)\}/g;

/** Gives a source text in the current language, or itself if there is no translation. Every `{name}` in it becomes
 * the value of that name. A screen that an editor has sent may lack a text, which then is empty. */
export function translate(key = "", vars?: Readonly<Record<string, string | number>>): string {
  const texts = Object.hasOwn(TEXT_TABLE.strings, key) ? TEXT_TABLE.strings[key] : undefined;
  let text = (texts?.[currentLang] || key).replace(COUNTED, (_, name: string, one: string, many: string) =>
    isSingular(vars?.[name]) ? one : many,
  );
  for (const name in vars) text = text.replaceAll(`{${name}}`, () => String(vars[name]));
  return text;
}

/** Gives the colon of the current language, which stands between a word and its value. */
export function colon(): string {
  if (currentLang === "fr") return "\u00a0: ";
  return currentLang === "zh" ? "：" : ": ";
}

/** Puts a text into the quotation marks of the current language. */
export function quoted(text: string): string {
  if (currentLang === "fr") return `«\u00a0${text}\u00a0»`;
  return currentLang === "es" ? `«${text}»` : `“${text}”`;
}

export function getLanguage(): string {
  return currentLang;
}

/** Gives the current language in the form that formats for dates and numbers need. */
export function getLocale(): string {
  return currentLang === "zh" ? "zh-CN" : currentLang;
}

/** Stores the player's choice and calls the listeners. A code that the table doesn't list does nothing. */
export function setLanguage(code: string): void {
  if (!isListed(code)) return;
  currentLang = code;
  markPage();
  LANGUAGE.change(() => code);
  for (const tell of languageListeners) tell();
}

/** Calls `tell` after every change of the language or the table. */
export function onLanguageChange(tell: () => void): void {
  languageListeners.add(tell);
}

/** Replaces whole members of the table. New `strings` hide the engine's texts, too. */
export function replaceTextTable(members: Partial<TextTable>): void {
  Object.assign(TEXT_TABLE, structuredClone(members));
  for (const tell of languageListeners) tell();
}
