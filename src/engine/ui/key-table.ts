// The table of keys and gamepad buttons on every settings page: the actions that the running game uses, and their
// bindings.
import { html, type Markup, raw } from "../core/markup";
import { type Action, ALWAYS, bindings, REBIND_ACTIONS, type RebindDevice } from "../input/bindings";
import { firstPad } from "../input/gamepad";
import { codeLabel } from "../input/key-names";
import { getLocale, translate } from "../texts/translate";
import { glyphMode } from "./glyphs";
import type { Capture } from "./key-capture";
import { uiConfig, uiText } from "./screens-config";
import { settingsHook } from "./settings-hook";

/** A phone without a gamepad has no keys to bind. */
export function hasBindings(): boolean {
  return glyphMode !== "touch" || firstPad() !== null;
}

/** Gives the actions that the current mode uses, without those that the game's texts hide. */
export function listedActions(): Action[] {
  const taken = settingsHook.mode?.actions;
  return REBIND_ACTIONS.filter(
    (action) =>
      uiConfig.controls[`a_${action}`] !== "" &&
      (!taken || ALWAYS.includes(action) || Object.hasOwn(taken, action)),
  );
}

/** Gives the translated name, or an empty text for a hidden action. */
export function actionLabel(action: Action): string {
  const usual = uiConfig.controls[`a_${action}`] ?? action;
  return translate((usual && settingsHook.mode?.actions?.[action]) || usual);
}

/** Gives the text of a cell, and what a screen reader says for it. */
export function boundKeys(
  device: RebindDevice,
  action: Action,
  capture: Capture | null,
): { readonly markup: Markup; readonly label: string; readonly waits: boolean } {
  const { controls } = uiConfig;
  const head = translate(device === "pad" ? controls.pad : controls.keyboard);
  if (capture?.device === device && capture.action === action) {
    const ask = device === "pad" ? controls.pressPad : controls.pressKey;
    return { markup: uiText(ask), label: translate(ask), waits: true };
  }
  const names = (bindings[device][action] ?? []).slice(0, 2).map((code) => codeLabel(device, code));
  const markup =
    names.length > 0 ? html`${names.map((name, i) => html`${i > 0 && " "}<kbd>${name}</kbd>`)}` : raw("—");
  return { markup, label: `${actionLabel(action)}, ${head}: ${names.join(", ") || "—"}`, waits: false };
}

/** Gives the name of the first connected gamepad, without the codes that browsers put in brackets. */
export function padName(): string | null {
  const id = firstPad()?.id;
  return id === undefined ? null : id.replace(/\s*\([^)]*\)\s*/g, " ").trim();
}

export function savedDate(savedAt: number | undefined): string {
  if (!savedAt) return "";
  const format = new Intl.DateTimeFormat(getLocale(), { dateStyle: "short", timeStyle: "short" });
  return format.format(savedAt);
}
