// The settings screen: the table of bindings, the gamepad's name, and the box about the stored data.
import { loadMuted } from "../../audio/volume";
import { html, type Markup } from "../../core/markup";
import type { Action, RebindDevice } from "../../input/bindings";
import type { Capture } from "../key-capture";
import { actionLabel, boundKeys, hasBindings, listedActions, padName, savedDate } from "../key-table";
import { iconHtml } from "../pieces";
import type { SaveInfo } from "../screen-data";
import { uiConfig, uiText } from "../screens-config";
import { storageWords } from "../storage-words";
import type { MenuContent } from "./menu-content";

function bindingCell(device: RebindDevice, action: Action, capturing: Capture | null): Markup {
  const { markup, label, waits } = boundKeys(device, action, capturing);
  return html`<button type="button" class="bind${waits ? " capturing" : ""}" data-act="bind:${device}:${action}" aria-label="${label}">${markup}</button>`;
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
  const rows = listedActions().map(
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

function saveBox(info: SaveInfo): Markup {
  const { controls } = uiConfig;
  const rows: [label: string, value: string][] = [
    [controls.saveLast, savedDate(info.savedAt)],
    [controls.saveLevels, `${info.levelsDone}/${info.levelsTotal}`],
    ...(info.hasStars ? [[controls.saveStars, `★ ${info.stars}`] as [string, string]] : []),
    [controls.saveAchievements, `${info.achievements}/${info.achievementsTotal}`],
  ];
  // Values that the game doesn't count have no label and are left out.
  const told = rows.filter(([label]) => label);
  const warning = storageWords();
  return html`
    <div class="save" data-el="save">
      <b class="save-title" data-field="saveTitle">${uiText(controls.saveTitle)}</b>
      ${
        info.empty
          ? html`<p>${uiText(controls.saveEmpty)}</p>`
          : html`<div class="grid">${told.map(([label, value]) => html`<span>${uiText(label)}</span><b>${value}</b>`)}</div>`
      }
      ${warning && html`<p class="save-warning">${warning}</p>`}
    </div>`;
}

/** Neither phones nor gamepads have a button for the sound, unless the player binds one. */
function soundSwitch(): Markup {
  return html`<div class="game-settings"><button type="button" data-act="sound">${iconHtml(loadMuted() ? "🔇" : "🔊")} ${actionLabel("mute")}</button></div>`;
}

export function settingsContent(content: MenuContent): Markup {
  return html`
    <div class="settings" data-el="settings">
      ${soundSwitch()}${hasBindings() && bindingTable(content.capturing())}${content.saveInfo ? saveBox(content.saveInfo) : ""}
    </div>`;
}
