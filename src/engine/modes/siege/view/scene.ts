// Everything that the parts of the picture need for drawing. Pictures go onto a stage of logical pixels, which is
// then enlarged as a whole, so that no gaps show between them. Chests, the figures on the roads, the glowing cells, texts
// and the panel are drawn at the screen's full resolution.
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
