// What every part of the picture draws with. Pictures go onto a stage of logical pixels that is then enlarged as a
// whole, so that no seam shows between them; lettering and panel are drawn at the screen's own resolution.
import type { BattlePlayback } from "../playback";
import type { SiegeState } from "../siege-state";
import type { Brush } from "./brush";
import type { SiegeLayout } from "./layout";
import type { Lettering } from "./lettering";

export interface Scene {
  readonly state: SiegeState;
  readonly playback: BattlePlayback;
  readonly layout: SiegeLayout;
  readonly stage: Brush;
  /** Draws on the screen itself, over the enlarged stage. */
  readonly screen: Brush;
  readonly letters: Lettering;
}

const IDLE_FRAMES = 6;

/** The current frame of a figure that stands still. */
export function idleFrame(time: number, fps = 6): number {
  return Math.floor(fps * time) % IDLE_FRAMES;
}
