// The looks of table tennis: a table in the cellar of the tavern.
import { BoxGeometry } from "three";
import { NET, type PingPongSport, TABLE } from "../../rules/table-tennis";
import { type GearPlan, HeldGear } from "../held-gear";
import type { SportLook } from "../sport-look";

const IRON = "#2a2a34";
const BAND = 0.06;
/** A thin coat of the planks' own colour, which makes their joints paler, and the mat under the table. */
const COAT = { colour: "#b06c38", opacity: 0.55 };
const MAT = { colour: "#2c5c5e" };
const LEGS = [-2.6, 2.6].flatMap((x) => [-1.4, 1.4].map((z) => [x, z] as const));

const PADDLE: GearPlan = {
  pictures: ["raquete_vermelha", "raquete_preta"],
  size: [0.3, 0.45],
  swing: 0.25,
  ahead: [0.25, 0.35],
  aside: [0.42, -0.2],
  hand: 0.62,
  up: [0, 0.1],
  turn: [-0.5, 1.6],
};

export const TABLE_TENNIS_LOOK: SportLook<PingPongSport> = {
  viewH: 7,
  sheetKey: "bola_pingpong",
  ballSize: 0.22,
  ballFrames: 4,
  table: true,
  court(court) {
    const { length, width, top } = TABLE;
    const thick = 0.08;
    court.paint(0, 0, 17, 13, COAT);
    court.paint(0, 0, 10.8, 6.8, MAT);
    court.pictured(0, top - thick / 2, 0, [2 * length, thick, 2 * width], "mesa_lado");
    court.floor("mesa_tampo", 2 * length, 2 * width, { repeat: [1, 1], y: top + 0.004 });
    for (const [x, z] of LEGS) court.box(x, 0.36, z, [0.1, 0.72, 0.1], IRON);
    court.solid(new BoxGeometry(5.2, 0.06, 0.06).translate(0, 0.25, 0), IRON);
    const middle = (top + NET.top) / 2;
    court.sheet(0, middle, 0, 2 * NET.reach, NET.top - top, "rede_pingpong", [9, 1]);
    // The band has a body, so that the net is visible even straight from the side.
    court.box(0, NET.top - BAND / 2, 0, [BAND, BAND, 2 * NET.reach], "#fffaf0");
    for (const end of [-1, 1]) court.box(0, middle, end * NET.reach, [0.05, 0.3, 0.05], IRON);
  },
  parts: (stage) => [new HeldGear(stage, PADDLE)],
};
