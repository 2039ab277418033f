// Player-facing texts: the table in use, the current language, and who is told when either changes.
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

/** The table in use: menus read its languages. */
export const TEXT_TABLE = overlayTexts(GAME_TEXTS, ENGINE_TEXTS);

let currentLang = detectLanguage();
const listeners = new Set<() => void>();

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

/** Whether the word behind a number stands in the singular; in French it does so behind 0 too. */
export function isSingular(count: unknown): boolean {
  return String(count) === "1" || (currentLang === "fr" && String(count) === "0");
}

/** `{n|star|stars}` reads "star" where n is singular, else "stars". */
const COUNTED = /\{(\w+)\|([^|}]*)\|([^|}]*)\}/g;

/** The text of a source text in the current language, else the source text itself; every `{name}` in it becomes
 * the value of that name. A screen that an editor has sent may lack a text, and shows none. */
export function translate(key = "", vars?: Readonly<Record<string, string | number>>): string {
  const texts = Object.hasOwn(TEXT_TABLE.strings, key) ? TEXT_TABLE.strings[key] : undefined;
  let text = (texts?.[currentLang] || key).replace(COUNTED, (_, name: string, one: string, many: string) =>
    isSingular(vars?.[name]) ? one : many,
  );
  for (const name in vars) text = text.replaceAll(`{${name}}`, () => String(vars[name]));
  return text;
}

/** What stands between a word and its value. */
export function colon(): string {
  if (currentLang === "fr") return "\u00a0: ";
  return currentLang === "zh" ? "：" : ": ";
}

/** What somebody says, in the quotation marks of the current language. */
export function quoted(text: string): string {
  if (currentLang === "fr") return `«\u00a0${text}\u00a0»`;
  return currentLang === "es" ? `«${text}»` : `“${text}”`;
}

export function getLanguage(): string {
  return currentLang;
}

/** The current language as dates and numbers want it. */
export function getLocale(): string {
  return currentLang === "zh" ? "zh-CN" : currentLang;
}

/** Stores the player's choice and tells the listeners; a code that the table doesn't list does nothing. */
export function setLanguage(code: string): void {
  if (!isListed(code)) return;
  currentLang = code;
  markPage();
  LANGUAGE.change(() => code);
  for (const tell of listeners) tell();
}

/** Told after every change of language or table. */
export function onLanguageChange(tell: () => void): void {
  listeners.add(tell);
}

/** Replaces the members given, whole: new `strings` hide the engine's texts too. */
export function replaceTextTable(members: Partial<TextTable>): void {
  Object.assign(TEXT_TABLE, structuredClone(members));
  for (const tell of listeners) tell();
}
