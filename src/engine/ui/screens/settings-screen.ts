// The settings screen: the binding table with the pad line, and the box about the saved data.
import { html, type Markup, raw } from "../../core/markup";
import { bindings, REBIND_ACTIONS, type RebindDevice } from "../../input/bindings";
import { firstPad } from "../../input/gamepad";
import { getLocale, translate } from "../../texts/translate";
import { codeLabel } from "../glyphs";
import { iconHtml } from "../pieces";
import type { SaveInfo } from "../screen-data";
import { uiConfig, uiText } from "../screens-config";
import type { Capture, MenuContent } from "./menu-content";

/** The translated label of a rebindable action: empty when its row is hidden, its name when it has no text. */
export function actionLabel(action: string): string {
  return translate(uiConfig.controls[`a_${action}`] ?? action);
}

function bindingCell(device: RebindDevice, action: string, capturing: Capture | null): Markup {
  const { controls } = uiConfig;
  const waits = capturing?.device === device && capturing.action === action;
  const codes = waits ? [] : (bindings[device][action] ?? []).slice(0, 2);
  const names = codes.map((code) => codeLabel(device, code));
  const ask = uiText(device === "pad" ? controls.pressPad : controls.pressKey);
  const shown = names.length > 0 ? names.map((name, i) => [i > 0 ? " " : "", html`<kbd>${name}</kbd>`]) : "—";
  const head = translate(device === "pad" ? controls.pad : controls.keyboard);
  const label = waits
    ? raw("")
    : html` aria-label="${actionLabel(action)}, ${head}: ${names.join(", ") || "—"}"`;
  return html`<button type="button" class="bind${waits ? " capturing" : ""}" data-act="bind:${device}:${action}"${label}>${waits ? ask : shown}</button>`;
}

/** Name of the first connected gamepad, without the codes that browsers put in brackets. */
function padName(): string | null {
  const id = firstPad()?.id;
  return id === undefined ? null : id.replace(/\s*\(.*\)\s*/, " ").trim();
}

function padLine(): Markup {
  const { padOn, padNone } = uiConfig.controls;
  const name = padName();
  return name === null
    ? html`<p class="pad-line">${iconHtml("🎮")} ${uiText(padNone)}</p>`
    : html`<p class="pad-line">${iconHtml("🎮")} ${uiText(padOn)} <b>${name}</b></p>`;
}

function bindingTable(capturing: Capture | null): Markup {
  const { controls } = uiConfig;
  const rows = REBIND_ACTIONS.filter((action) => controls[`a_${action}`] !== "").map(
    (action) => html`
      <div class="bind-row">
        <span data-field="a_${action}">${actionLabel(action)}</span>
        ${bindingCell("keys", action, capturing)}${bindingCell("pad", action, capturing)}
      </div>`,
  );
  return html`
    <div class="bindings" data-el="bindings">
      <div class="bind-row head">
        <span></span><span data-field="keyboard">${uiText(controls.keyboard)}</span><span data-field="pad">${uiText(controls.pad)}</span>
      </div>
      ${rows}
      ${controls.extraInfo ? html`<p class="extra-info" data-field="extraInfo">${uiText(controls.extraInfo)}</p>` : ""}
      ${padLine()}
    </div>`;
}

function savedDate(savedAt: number | undefined): string {
  if (!savedAt) return "";
  const format = new Intl.DateTimeFormat(getLocale(), { dateStyle: "short", timeStyle: "short" });
  return format.format(savedAt);
}

function saveBox(info: SaveInfo): Markup {
  const { controls } = uiConfig;
  const rows: [label: string, value: string][] = [
    [controls.saveLast, savedDate(info.savedAt)],
    [controls.saveLevels, `${info.levelsDone}/${info.levelsTotal}`],
    ...(info.hasStars ? [[controls.saveStars, `★ ${info.stars}`] as [string, string]] : []),
    [controls.saveAchievements, `${info.achievements}/${info.achievementsTotal}`],
  ];
  return html`
    <div class="save" data-el="save">
      <b class="save-title" data-field="saveTitle">${uiText(controls.saveTitle)}</b>
      ${
        info.empty
          ? html`<p>${uiText(controls.saveEmpty)}</p>`
          : html`<div class="grid">${rows.map(([label, value]) => html`<span>${uiText(label)}</span><b>${value}</b>`)}</div>`
      }
    </div>`;
}

export function settingsContent(content: MenuContent): Markup {
  return html`
    <div class="settings" data-el="settings">
      ${bindingTable(content.capturing)}${content.saveInfo ? saveBox(content.saveInfo) : ""}
    </div>`;
}
