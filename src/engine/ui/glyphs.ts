// Marks in texts such as "[@interact]" become the key, button or touch glyph of the device in use.
import { escapeHtml, html, type Markup, raw } from "../core/markup";
import { bindings, keyLabel, padLabel, type RebindDevice } from "../input/bindings";
import type { Device } from "../input/input";
import { picture } from "./pieces";
import { uiText } from "./screens-config";
import { TOUCH_GLYPHS } from "./touch-controls";

export let glyphMode: Device = "keys";
/** Grows whenever an action may look different than before. */
export let glyphChanges = 0;
/** Art keys of the thumb buttons that bear a picture, by action. */
const fixedKeys = new Map<string, Readonly<Record<RebindDevice, string>>>();
const thumbPictures = new Map([
  ["interact", "icon_hand"],
  ["jump", "icon_jump"],
  ["rotateLeft", "icon_turn"],
  ["rotateRight", "icon_turn"],
  ["special", "icon_burst"],
]);

export function setGlyphMode(device: Device): void {
  glyphMode = device;
  glyphChanges++;
}

/** What is pressed for something that is no action of the settings; thumbs press its picture. */
export function nameGlyph(name: string, keys: Readonly<Record<RebindDevice, string>>, thumb: string): void {
  fixedKeys.set(name, keys);
  thumbPictures.set(name, thumb);
}

/** Texts name a thumb button by what is seen on it. */
export function setThumbPicture(action: string, key: string): void {
  thumbPictures.set(action, key);
  glyphChanges++;
}

export function codeLabel(device: RebindDevice, code: string): string {
  return device === "pad" ? padLabel(code) : keyLabel(code);
}

/** Undefined for what is no action. */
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

/** What is seen on the key or button; undefined for what is no action. */
export function glyphMarkup(action: string): Markup | string | undefined {
  const turned = action === "rotateRight" ? "mirrored" : "";
  const drawn = glyphMode === "touch" ? picture(thumbPictures.get(action), turned) : raw("");
  return drawn.text ? drawn : actionGlyph(action);
}

/** "[@action]" becomes that action's glyph, "[text]" a plain key. Takes markup, in which texts are escaped. */
function kbdMarkup(markup: string): Markup {
  return raw(
    markup.replace(/\[(?:@(\w+)|([^@\]]+))\]/g, (mark, action: string | undefined, key: string) => {
      if (action === undefined) return `<kbd>${key}</kbd>`;
      const glyph = glyphMarkup(action);
      return glyph === undefined ? mark : html`<kbd class="kbd-${glyphMode} k-${action}">${glyph}</kbd>`.text;
    }),
  );
}

/** For source texts. */
export function uiTextKbd(text: string | undefined): Markup {
  return kbdMarkup(uiText(text).text);
}

/** For texts that are translated already. */
export function escapeKbd(text: string): Markup {
  return kbdMarkup(escapeHtml(text));
}
