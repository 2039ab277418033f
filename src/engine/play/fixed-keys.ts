// Keys and gamepad buttons that the built-in play asks for by their code, since players don't bind them.
import { isBound } from "../input/bindings";
import type { Input } from "../input/input";
import type { FixedKeys } from "../ui/glyphs";

export const MAP_KEYS: FixedKeys = { keys: ["KeyM"], pad: ["Pad8"] };
export const POWERS_KEYS: FixedKeys = { keys: ["KeyI"], pad: ["Pad11"] };
export const NEXT_TOOL: FixedKeys = { keys: ["Tab"], pad: ["Pad1", "Pad4"] };

/** Whether one of them was pressed. What an action of the level has does only that, as when a button turns the view. */
export function hitsFixed(input: Pick<Input, "key">, { keys, pad }: FixedKeys): boolean {
  const isHit = (code: string) => input.key(code) && !isBound(code);
  return keys.some(isHit) || pad.some(isHit);
}
