// The looks of beach volleyball: sand between palms and sea.
import { COURT, NET } from "../../rules/beach-sport";
import type { VolleySport } from "../../rules/volley";
import type { SportLook } from "../sport-look";

const LINE = 0.09;

export const VOLLEY_LOOK: SportLook<VolleySport> = {
  viewH: 10.5,
  sheetKey: "bola_volei",
  markColour: "#7a3a1a",
  ballSize: 0.5,
  ballFrames: 4,
  court(court) {
    court.frame(COURT.length, COURT.width, LINE);
    court.mark(0, 0, LINE, 2 * COURT.width);
    court.net({
      reach: NET.reach,
      low: NET.bottom,
      high: NET.top + 0.01,
      tape: 0.1,
      post: "#b9783f",
      thick: 0.14,
    });
  },
};
