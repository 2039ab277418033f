// Reads which buttons and sticks of a gamepad are held, as codes.
import type { Device } from "./input";

const PAD_AXIS_THRESHOLD = 0.5;
const AT_REST: readonly number[] = [0, 0];
const KNOWN_FIRST = [true, false] as const;

let allowed = true;
/** The browser's numbers of the devices that have been seen with their stick in its middle. */
const withStick = new Set<number>();

export function firstPad(): Gamepad | null {
  return padAt(0);
}

/** The connected gamepad at this place, counted from 0, so that each player has his own. Those whose buttons the browser
 * knows come first, since it also lists steering wheels and some keyboards. A page that embeds the game may forbid
 * gamepads; then there is none. */
export function padAt(place: number): Gamepad | null {
  if (!allowed) return null;
  let before = 0;
  try {
    const pads = navigator.getGamepads();
    for (const known of KNOWN_FIRST) {
      for (const pad of pads) {
        if (pad?.connected && isKnown(pad) === known && hasStick(pad) && before++ === place) return pad;
      }
    }
  } catch (error) {
    allowed = false;
    console.warn("[input] sem controles nesta página", error);
  }
  return null;
}

const isKnown = ({ mapping }: Gamepad) => mapping !== "";

/** Pedals rest at full tilt, and would steer all the time. So an unknown device counts only once its stick has been in
 * the middle. */
function hasStick(pad: Gamepad): boolean {
  const [x = 0, y = 0] = pad.axes;
  if (Math.hypot(x, y) <= PAD_AXIS_THRESHOLD) withStick.add(pad.index);
  return isKnown(pad) || withStick.has(pad.index);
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

/** Fills `held` with the codes of all buttons and stick directions that are held now on the first gamepad, or with `all`
 * on any: of two people at one screen, each may pause, choose on cards and move his pieces. Gives the browser's number of
 * the first gamepad, or -1 without one. */
export function readPad(held: Set<string>, all = false): number {
  held.clear();
  const first = firstPad();
  if (first) addHeld(first, held);
  for (let place = 1, pad = all && padAt(place); pad; pad = padAt(++place)) addHeld(pad, held);
  return first?.index ?? -1;
}

function addHeld({ axes, buttons }: Gamepad, held: Set<string>): void {
  buttons.forEach((button, index) => {
    if (button.pressed || button.value > 0.5) held.add(`Pad${index}`);
  });
  const [x = 0, y = 0] = axes;
  if (x < -PAD_AXIS_THRESHOLD) held.add("PadLeft");
  if (x > PAD_AXIS_THRESHOLD) held.add("PadRight");
  if (y < -PAD_AXIS_THRESHOLD) held.add("PadUp");
  if (y > PAD_AXIS_THRESHOLD) held.add("PadDown");
}
