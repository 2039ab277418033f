// What the gamepad's buttons do in the valley. The bound actions share buttons, so it has a layout of its own.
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
  /** Into the panel of the training ground. */
  training: "Pad10",
  close: "Pad1",
  drop: "Pad2",
  /** In a window: its neighbours, so that each of them can be reached. */
  previousWindow: "Pad4",
  nextWindow: "Pad5",
} as const;

/** Small arrows can't be made out beside an icon. */
const CROSS: Readonly<Record<string, string>> = { Pad12: "▲", Pad13: "▼", Pad14: LEFT, Pad15: RIGHT };

export function padSign(code: string): string {
  return CROSS[code] ?? padLabel(code);
}
