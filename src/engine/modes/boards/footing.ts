// The ring and the shadow under each piece, and under the figures of the two who play.
import type { Footing } from "../../kit/figures/billboard";

/** A fine ring and a faint shadow, so that the eye goes to the figure and not to what is under it. */
export const FOOTING: Partial<Footing> = {
  shadow: 0.34,
  shadowOpacity: 0.2,
  ring: [0.35, 0.4],
  ringOpacity: 0.85,
  edge: { width: 0.012, opacity: 0.3 },
};
