// The looks of tennis: a clay court among trees.
import { COURT, NET, type TennisSport } from "../../rules/tennis";
import { type GearPlan, HeldGear } from "../held-gear";
import type { SportLook } from "../sport-look";

const LINE = 0.08;
/** Paint that hides most of the ground's grains, and darker clay around the lines. */
const CLAY = { colour: "#ba7d52", opacity: 0.6 };
const DARK_CLAY = { colour: "#8a4630", opacity: 0.8 };

const RACKET: GearPlan = {
  pictures: ["raquete_tenis", "raquete_tenis"],
  size: [0.34, 0.6],
  swing: 0.3,
  ahead: [0.2, 0.4],
  aside: [0.45, -0.25],
  hand: 0.6,
  up: [0, 0.15],
  turn: [-0.6, 1.8],
  // The racket goes up when the ball is thrown for the serve.
  raise: (athlete, { state, server, serveT }) =>
    state === "serve" && athlete === server && serveT > 0.5 ? 0.5 : 0,
};

export const TENNIS_LOOK: SportLook<TennisSport> = {
  viewH: 10.5,
  sheetKey: "bola_tenis",
  ballSize: 0.26,
  ballFrames: 4,
  court(court) {
    const { length, width, service } = COURT;
    court.paint(0, 0, 2 * length, 2 * width, CLAY);
    court.surround([length, width], [9.5, 6.5], DARK_CLAY);
    court.frame(length, width, LINE);
    for (const end of [-1, 1]) court.mark(end * service, 0, LINE, 2 * width);
    court.mark(0, 0, 2 * service, LINE);
    court.net({ reach: NET.reach, low: 0, high: NET.top, tape: NET.tape, post: "#2a5a3a", thick: 0.1 });
  },
  parts: (stage) => [new HeldGear(stage, RACKET)],
};
