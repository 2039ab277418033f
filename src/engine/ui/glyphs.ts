// Replaces marks in texts, such as "[@interact]", by the key, button or touch sign of the device in use.
import { escapeHtml, html, type Markup, raw } from "../core/markup";
import { bindings, keyLabel, padLabel, type RebindDevice } from "../input/bindings";
import type { Device } from "../input/input";
import { picture } from "./pieces";
import { uiText } from "./screens-config";
import { TOUCH_GLYPHS } from "./touch-controls";

export let glyphMode: Device = "keys";
let changes = 0;
let keysDrawn = bindings.keys;
/** The pictures on thumb buttons, by action. */
const fixedKeys = new Map<string, Readonly<Record<RebindDevice, string>>>();
const thumbPictures = new Map([
  ["interact", "icon_hand"],
  ["jump", "icon_jump"],
  ["rotateLeft", "icon_turn"],
  ["rotateRight", "icon_turn"],
  ["special", "icon_burst"],
]);

/** Grows whenever the sign of an action may have changed. */
export function glyphChanges(): number {
  const { keys } = bindings;
  if (keys !== keysDrawn) changes++;
  keysDrawn = keys;
  return changes;
}

export function setGlyphMode(device: Device): void {
  glyphMode = device;
  changes++;
}

/** Names the key or button for something that isn't among the bindable actions. On touch screens its picture shows. */
export function nameGlyph(name: string, keys: Readonly<Record<RebindDevice, string>>, thumb: string): void {
  fixedKeys.set(name, keys);
  thumbPictures.set(name, thumb);
}

/** Makes texts show a thumb button's own picture. */
export function setThumbPicture(action: string, key: string): void {
  thumbPictures.set(action, key);
  changes++;
}

export function codeLabel(device: RebindDevice, code: string): string {
  return device === "pad" ? padLabel(code) : keyLabel(code);
}

/** Gives undefined for an unknown action. */
export function actionGlyph(action: string): string | undefined {
  if (glyphMode === "touch") return action === "back" ? "✕" : TOUCH_GLYPHS[action];
  if (action === "back") return glyphMode === "pad" ? "B" : "Esc";
  const fixed = fixedKeys.get(action);
  if (fixed) return fixed[glyphMode];
  const lists = bindings[glyphMode];
  const codes = Object.hasOwn(lists, action) ? lists[action] : undefined;
  if (!codes) return undefined;
  return codes[0] === undefined ? "—" : codeLabel(glyphMode, codes[0]);
}

/** Gives what the player sees on the key or button, or undefined for an unknown action. */
export function glyphMarkup(action: string): Markup | string | undefined {
  const turned = action === "rotateRight" ? "mirrored" : "";
  const drawn = glyphMode === "touch" ? picture(thumbPictures.get(action), turned) : raw("");
  return drawn.text ? drawn : actionGlyph(action);
}

/** Turns "[@action]" into that action's sign and "[text]" into a plain key. The texts in `markup` must be escaped
 * already. */
function kbdMarkup(markup: string): Markup {
  return raw(
    markup.replace(/\[(?:@(\w+)|([^@\]]+))\]/g, (mark, action: string | undefined, key: string) => {
      if (action === undefined) return `<kbd>${key}</kbd>`;
      const glyph = glyphMarkup(action);
      return glyph === undefined ? mark : html`<kbd class="kbd-${glyphMode} k-${action}">${glyph}</kbd>`.text;
    }),
  );
}

/** Translates a source text and draws its keys. */
export function uiTextKbd(text: string | undefined): Markup {
  return kbdMarkup(uiText(text).text);
}

/** Draws the keys in a text that is translated already. */
export function escapeKbd(text: string): Markup {
  return kbdMarkup(escapeHtml(text));
}
