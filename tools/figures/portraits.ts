// Single pictures of figures: the portraits of the chess armies, a king for the settings, and spectators in the stands.
import { Picture } from "../pictures/kit/picture";
import { CHESS_FIGURES } from "./armies";
import type { Figure } from "./kit/figure";
import { frameOf } from "./sheet";

/** The number of a frame in which figures cheer. */
const CHEER = 16;

/** The figures of the group. Later ones stand in front. */
const GROUP = [
  { piece: "torre", x: 26, y: 1 },
  { piece: "dama", x: -5, y: 1 },
  { piece: "peao", x: 29, y: 2 },
  { piece: "rei", x: 11, y: 1 },
];

export function armyPortrait(team: string): Picture {
  const portrait = new Picture(64, 40);
  for (const { piece, x, y } of GROUP) {
    portrait.put(frameOf(CHESS_FIGURES[`${piece}_${team}`](), 0, 0), x, y);
  }
  return portrait;
}

export function standing(figure: Figure): Picture {
  return frameOf(figure, 0, 0);
}

export function cheering(figure: Figure): Picture {
  return frameOf(figure, CHEER, 0);
}
