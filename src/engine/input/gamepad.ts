// Reads which buttons and sticks of a gamepad are held, as codes.
import type { Device } from "./input";

const PAD_AXIS_THRESHOLD = 0.5;
const AT_REST: readonly number[] = [0, 0];

let allowed = true;

export function firstPad(): Gamepad | null {
  return padAt(0);
}

/** The connected gamepad at this place, counted from 0, so that each player has his own. A page that embeds the game
 * may forbid gamepads; then there is none. */
export function padAt(place: number): Gamepad | null {
  if (!allowed) return null;
  let before = 0;
  try {
    for (const pad of navigator.getGamepads()) if (pad?.connected && before++ === place) return pad;
  } catch (error) {
    allowed = false;
    console.warn("[input] sem controles nesta página", error);
  }
  return null;
}

/** How far the gamepad's left stick is tilted to the right and down, from -1 to 1. A worn stick never comes back to the
 * middle, so small tilts don't count for a player who has just used another device. */
export function stickTilt(device: Device): readonly number[] {
  const axes = firstPad()?.axes ?? AT_REST;
  const [x = 0, y = 0] = axes;
  return device === "pad" || Math.hypot(x, y) > PAD_AXIS_THRESHOLD ? axes : AT_REST;
}

export function isPadCode(code: string): boolean {
  return code.startsWith("Pad");
}

/** Fills `held` with the codes of all buttons and stick directions that are held now. Gives the browser's number of the
 * gamepad, or -1 without one. */
export function readPad(held: Set<string>): number {
  held.clear();
  const pad = firstPad();
  if (!pad) return -1;
  pad.buttons.forEach((button, index) => {
    if (button.pressed || button.value > 0.5) held.add(`Pad${index}`);
  });
  const [x = 0, y = 0] = pad.axes;
  if (x < -PAD_AXIS_THRESHOLD) held.add("PadLeft");
  if (x > PAD_AXIS_THRESHOLD) held.add("PadRight");
  if (y < -PAD_AXIS_THRESHOLD) held.add("PadUp");
  if (y > PAD_AXIS_THRESHOLD) held.add("PadDown");
  return pad.index;
}
