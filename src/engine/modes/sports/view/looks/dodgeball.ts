// The looks of dodgeball: the floor of a foundry, with sand in the graveyards.
import { COURT, type DodgeballSport } from "../../rules/dodgeball";
import type { SportLook } from "../sport-look";

const LINE = 0.1;
const SAND = { colour: "#f0d27a", opacity: 0.32, y: 0.009 };

export const DODGEBALL_LOOK: SportLook<DodgeballSport> = {
  viewH: 11,
  sheetKey: "bola_queimada",
  ballSize: 0.46,
  ballFrames: 4,
  court(court) {
    const { length, half, width } = COURT;
    court.floor("quadra_queimada", 18.4, 8.4, { repeat: [9.2, 4.2] });
    for (const end of [-1, 1]) {
      court.mark((end * (length + half)) / 2, 0, length - half - LINE, 2 * width - LINE, SAND);
      court.mark(0, end * width, 2 * length, LINE);
      court.mark(end * half, 0, LINE, 2 * width);
      court.mark(end * length, 0, LINE, 2 * width);
    }
    court.mark(0, 0, 0.16, 2 * width);
    court.walls(9.5, 4.5, "mureta");
  },
};
