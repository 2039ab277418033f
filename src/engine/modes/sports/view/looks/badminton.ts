// The looks of badminton: a green mat in the yard of the mill.
import { type BadmintonSport, COURT, NET } from "../../rules/badminton";
import { type GearPlan, HeldGear } from "../held-gear";
import type { SportLook } from "../sport-look";

const LINE = 0.07;
/** The paint on the paving around the mat. */
const YARD = { colour: "#35587c", opacity: 0.9 };

const RACKET: GearPlan = {
  pictures: ["raquete_badminton", "raquete_badminton"],
  size: [0.3, 0.62],
  swing: 0.3,
  ahead: [0.15, 0.4],
  aside: [0.42, -0.25],
  hand: 0.62,
  up: [0.15, 0.35],
  turn: [-0.4, 1.9],
};

export const BADMINTON_LOOK: SportLook<BadmintonSport> = {
  viewH: 9,
  sheetKey: "peteca",
  ballSize: 0.34,
  ballFrames: 4,
  court(court) {
    const { length, width, service } = COURT;
    court.floor("quadra_verde", 9.6, 5.8);
    court.surround([4.8, 2.9], [7.5, 5.5], YARD);
    court.frame(length, width, LINE);
    for (const end of [-1, 1]) {
      court.mark(end * service, 0, LINE, 2 * width);
      court.mark((end * (service + length)) / 2, 0, length - service, LINE);
    }
    court.net({ reach: NET.reach, low: NET.bottom, high: NET.top, tape: 0.07, post: "#3a3a46", thick: 0.08 });
  },
  parts: (stage) => [new HeldGear(stage, RACKET)],
};
