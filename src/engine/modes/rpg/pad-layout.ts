// What the gamepad's buttons do in the valley. The player's own bindings share buttons between actions, so the valley
// has this layout instead.
import { LEFT, RIGHT } from "../../core/signs";
import { padLabel } from "../../input/bindings";

export const PAD = {
  attack: "Pad0",
  dodge: "Pad1",
  skills: ["Pad2", "Pad3", "Pad5", "Pad7"],
  right: "Pad11",
  lifePotion: "Pad4",
  resourcePotion: "Pad6",
  interact: "Pad12",
  scroll: "Pad13",
  bag: "Pad14",
  skillsWindow: "Pad15",
  map: "Pad8",
  pause: "Pad9",
  /** Leads keys and gamepad into the panel of the training ground, and out of it. */
  training: "Pad10",
  close: "Pad1",
  drop: "Pad2",
  /** While a window is open, these two lead to the windows beside it. */
  previousWindow: "Pad4",
  nextWindow: "Pad5",
} as const;

/** These signs stand for the gamepad's cross, because small arrows beside an icon are hard to see. */
const CROSS: Readonly<Record<string, string>> = { Pad12: "▲", Pad13: "▼", Pad14: LEFT, Pad15: RIGHT };

export function padSign(code: string): string {
  return CROSS[code] ?? padLabel(code);
}
