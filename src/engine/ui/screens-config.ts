// The screens config in use: one record for the whole page, which an editor page may change while the game runs.
// Whatever was drawn from it is then drawn again.
import { screens } from "@game/screens";
import { escapeHtml, type Markup, raw } from "../core/markup";
import { isRecord } from "../core/plain-record";
import { GAME_CONFIG } from "../platform/config";
import { translate } from "../texts/translate";
import type {
  CustomScreenDef,
  ElementUiDef,
  ScreenButtonDef,
  ScreenSection,
  ScreensConfig,
} from "./screens-types";

const APP_VERSION = GAME_CONFIG.version || "0.1.0";

export const uiConfig: ScreensConfig = structuredClone(screens);

const SECTIONS = new Set([
  "style",
  "title",
  "levels",
  "controls",
  "achievements",
  "pause",
  "gameover",
  "complete",
  "hud",
  "elements",
  "custom",
  "chess",
]);

const CUSTOM_SCREEN: CustomScreenDef = { title: "", text: "", image: "", overlay: "" };

const uiConfigListeners = new Set<() => void>();

export function onUiConfigChange(tell: () => void): void {
  uiConfigListeners.add(tell);
}

/** Leaves out fields of the wrong type, such as a number in place of a text. A missing text only means that nothing
 * shows. Numbers and the parts of element screens are needed, so the game's own values take their place. */
function ofRightKind(
  name: string,
  section: Record<string, unknown>,
  model: unknown,
): Record<string, unknown> {
  if (!isRecord(model)) return section;
  const needed = ([, own]: [string, unknown]) => typeof own === "number" || name === "elements";
  const fits = ([key, value]: [string, unknown]) =>
    model[key] === undefined ||
    (typeof value === typeof model[key] && Array.isArray(value) === Array.isArray(model[key]));
  return {
    ...Object.fromEntries(Object.entries(structuredClone(model)).filter(needed)),
    ...Object.fromEntries(Object.entries(section).filter(fits)),
  };
}

/** Keeps only those of a section's buttons that have a text and an action. */
function withWorkingButtons({ buttons, ...section }: Record<string, unknown>): Record<string, unknown> {
  const works = (button: unknown) =>
    isRecord(button) && typeof button.label === "string" && typeof button.action === "string";
  return Array.isArray(buttons) ? { ...section, buttons: buttons.filter(works) } : section;
}

function readSection(
  name: string,
  section: Record<string, unknown>,
  model: unknown,
): Record<string, unknown> {
  if (name === "elements") return ofRightKind(name, section, model);
  if (name !== "custom") return withWorkingButtons(ofRightKind(name, section, model));
  const screens = Object.entries(section).flatMap(([id, screen]) =>
    isRecord(screen) ? [[id, withWorkingButtons(ofRightKind(id, screen, CUSTOM_SCREEN))]] : [],
  );
  return Object.fromEntries(screens);
}

/** Replaces each section that `partial` names as a whole, and keeps the others. Whatever an editor sends is safe. */
export function patchUiConfig(partial: unknown): void {
  if (!isRecord(partial)) return;
  const models: Record<string, unknown> = { ...screens };
  const sections = Object.entries(structuredClone(partial)).flatMap(([name, section]) =>
    SECTIONS.has(name) && isRecord(section) ? [[name, readSection(name, section, models[name])]] : [],
  );
  Object.assign(uiConfig, Object.fromEntries(sections));
  for (const tell of uiConfigListeners) tell();
}

export function customScreens(): Record<string, CustomScreenDef> {
  return uiConfig.custom ?? {};
}

/** Gives the section of a screen, also of the game's own screens ("custom:<id>"). */
export function screenConfig(name: string): ScreenSection | undefined {
  if (name.startsWith("custom:")) {
    const id = name.slice("custom:".length);
    return Object.hasOwn(customScreens(), id) ? customScreens()[id] : undefined;
  }
  return Object.hasOwn(uiConfig, name) ? (uiConfig[name as keyof ScreensConfig] as ScreenSection) : undefined;
}

export function buttonAction(button: ScreenButtonDef): string {
  return button.target ? `${button.action}:${button.target}` : button.action;
}

/** Gives the element screens, or undefined if the game has none. */
export function elementsConfig(): ElementUiDef | undefined {
  return uiConfig.elements;
}

/** Turns a text of the config into what a screen shows: translated, escaped, and with the version filled in. */
export function uiText(text: string | undefined): Markup {
  return raw(escapeHtml(translate(text ?? "")).replaceAll("{version}", () => escapeHtml(APP_VERSION)));
}
