// Keys and gamepad buttons that the built-in play asks for by their code, since players don't bind them.
import { isPadCode } from "../input/gamepad";
import type { Input } from "../input/input";
import { type FixedKeys, freeCodes } from "../ui/glyphs";

export const MAP_KEYS: FixedKeys = { keys: ["KeyM"], pad: ["Pad8"] };
export const POWERS_KEYS: FixedKeys = { keys: ["KeyI"], pad: ["Pad11"] };
export const NEXT_TOOL: FixedKeys = {
  keys: ["Tab"],
  pad: ["Pad1", "Pad4"],
  spare: ["Pad6", "Pad2", "Pad3", "Pad10", "Pad0", "Pad9", "Pad5", "Pad7"],
};

/** Whether one of them was pressed. What an action of the level has does only that, as when a button turns the view. */
export function hitsFixed(input: Pick<Input, "key">, keys: FixedKeys): boolean {
  const isHit = (code: string) =>
    input.key(code) && freeCodes(keys, isPadCode(code) ? "pad" : "keys").includes(code);
  return keys.keys.some(isHit) || keys.pad.some(isHit) || (keys.spare?.some(isHit) ?? false);
}
