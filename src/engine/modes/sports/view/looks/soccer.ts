// The looks of soccer: a field of grass below stone stands.
import { FIELD, GOAL, type SoccerSport } from "../../rules/soccer";
import type { SportLook } from "../sport-look";

const LINE = 0.1;
const BOX = { line: 6.6, width: 3 };

export const SOCCER_LOOK: SportLook<SoccerSport> = {
  viewH: 12,
  sheetKey: "bola_futebol",
  ballSize: 0.5,
  ballFrames: 4,
  ballOnTop: true,
  court(court) {
    const { length, width, circle } = FIELD;
    const depth = length - BOX.line;
    court.frame(length, width, LINE);
    court.mark(0, 0, LINE, 2 * width);
    court.ring(0, 0, circle - LINE, circle);
    for (const end of [-1, 1]) {
      court.mark(end * BOX.line, 0, LINE, 2 * BOX.width);
      for (const side of [-1, 1]) court.mark(end * (BOX.line + depth / 2), side * BOX.width, depth, LINE);
    }
    const { post, high, deep } = GOAL;
    court.goals({ x: length, half: post, high, deep, thick: 0.12, colour: "#ffffff", cell: 0.3 });
    // The end walls stand where the ball bounces back beside the goals, so the nets reach out behind them.
    court.walls(9.4, 6.1, "mureta", post);
  },
};
