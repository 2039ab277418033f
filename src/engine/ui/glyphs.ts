// Replaces marks in texts, such as "[@interact]", by the key, button or touch sign of the device in use.
import { escapeHtml, html, type Markup, raw } from "../core/markup";
import { bindings, isBound, type RebindDevice } from "../input/bindings";
import type { Device } from "../input/input";
import { codeLabel } from "../input/key-names";
import { onLanguageChange } from "../texts/translate";
import { picture } from "./pieces";
import { uiText } from "./screens-config";
import { TOUCH_GLYPHS } from "./touch-controls";

export let glyphMode: Device = "keys";
let changes = 0;
let keysDrawn = bindings.keys;

/** The keys and buttons of something that isn't among the bindable actions. */
export interface FixedKeys extends Readonly<Record<RebindDevice, readonly string[]>> {
  /** Gamepad buttons of which the first free one serves when actions of the level have all those in `pad`. */
  readonly spare?: readonly string[];
}

const fixedKeys = new Map<string, FixedKeys>();
/** The pictures on thumb buttons, by action. */
const thumbPictures = new Map([
  ["interact", "icon_hand"],
  ["jump", "icon_jump"],
  ["ascend", "icon_jump"],
  ["descend", "icon_jump"],
  ["rotateLeft", "icon_turn"],
  ["rotateRight", "icon_turn"],
  ["special", "icon_burst"],
]);
/** Thumb buttons that show the picture of their opposite, with the class that turns it round. */
const TURNED: Readonly<Record<string, string>> = { rotateRight: "mirrored", descend: "flipped" };

// Keys such as Space have a name in each language.
onLanguageChange(renewGlyphs);

/** Grows whenever the sign of an action may have changed. */
export function glyphChanges(): number {
  const { keys } = bindings;
  if (keys !== keysDrawn) changes++;
  keysDrawn = keys;
  return changes;
}

/** Call it when keys have got other names. */
export function renewGlyphs(): void {
  changes++;
}

export function setGlyphMode(device: Device): void {
  glyphMode = device;
  renewGlyphs();
}

/** Lets texts name something that isn't among the bindable actions. Its picture shows where it has no key. */
export function nameGlyph(name: string, keys: FixedKeys, thumb: string): void {
  fixedKeys.set(name, keys);
  thumbPictures.set(name, thumb);
}

/** Makes texts show a thumb button's own picture. */
export function setThumbPicture(action: string, key: string): void {
  thumbPictures.set(action, key);
  renewGlyphs();
}

/** Gives those of these keys or buttons that no action of the level has. */
export function freeCodes(keys: FixedKeys, device: RebindDevice): readonly string[] {
  const isFree = (code: string) => !isBound(code);
  const free = keys[device].filter(isFree);
  const spare = device === "pad" && free.length === 0 ? keys.spare?.find(isFree) : undefined;
  return spare ? [spare] : free;
}

/** Names the first of these keys that no action of the level has. There is none on touch screens. */
export function fixedGlyph(keys: FixedKeys): string | undefined {
  if (glyphMode === "touch") return undefined;
  const [code] = freeCodes(keys, glyphMode);
  return code && codeLabel(glyphMode, code);
}

/** Names the main key or button of an action. */
export function boundGlyph(device: RebindDevice, action: string): string {
  const code = bindings[device][action]?.[0];
  return code === undefined ? "—" : codeLabel(device, code);
}

/** Gives undefined for an unknown action. */
export function actionGlyph(action: string): string | undefined {
  if (glyphMode === "touch") return action === "back" ? "✕" : TOUCH_GLYPHS[action];
  if (action === "back") return codeLabel(glyphMode, glyphMode === "pad" ? "Pad1" : "Escape");
  const fixed = fixedKeys.get(action);
  if (fixed) return fixedGlyph(fixed);
  return Object.hasOwn(bindings[glyphMode], action) ? boundGlyph(glyphMode, action) : undefined;
}

/** Gives what the player sees on the key or button, or undefined for an unknown action. */
export function glyphMarkup(action: string): Markup | string | undefined {
  const sign = actionGlyph(action);
  if (glyphMode !== "touch" && sign !== undefined) return sign;
  const drawn = picture(thumbPictures.get(action), TURNED[action]);
  return drawn.text ? drawn : sign;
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
