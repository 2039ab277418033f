// What the board games say. Each game has a table of its own.
import { BOARD_TEXTS } from "../../kit/board/board-texts";
import type { TextEntries } from "../../texts/text-table";
import { TEXTS as CHECKERS } from "./checkers/texts";
import { TEXTS as CHESS } from "./chess/texts";
import { TEXTS as HUB } from "./hub/texts";
import { TEXTS as JOURNEY } from "./journey/texts";
import { TEXTS as LUDO } from "./ludo/texts";
import { TEXTS as PUZZLES } from "./puzzles/texts";
import { TEXTS as SETTINGS } from "./settings/texts";

export const TEXTS: TextEntries = {
  ...BOARD_TEXTS,
  ...CHESS,
  ...CHECKERS,
  ...LUDO,
  ...PUZZLES,
  ...JOURNEY,
  ...HUB,
  ...SETTINGS,
  "Recomeçar partida (tabuleiro)": {
    pt: "Recomeçar partida",
    en: "Restart game",
    es: "Reiniciar partida",
    fr: "Recommencer la partie",
    zh: "重新开始对局",
  },
};
