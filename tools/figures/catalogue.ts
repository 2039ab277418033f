// Every picture that the figures give, by folder and key. To add a figure, write an entry in the list of its game.
import { trimmed } from "../pictures/kit/drawing";
import type { Picture } from "../pictures/kit/picture";
import { CHESS_FIGURES } from "./armies";
import { ATHLETES } from "./athletes";
import { BOARD_FIGURES } from "./board-folk";
import type { FigureList } from "./dressed";
import { armyPortrait, cheering, standing } from "./portraits";
import { RESCUE_FIGURES } from "./rescue-folk";
import { VALLEY_FIGURES } from "./valley";

/** Figures that two modes need are in the kit's folder. */
const { peao_claro, gato_rei, ...boardFigures } = { ...CHESS_FIGURES, ...BOARD_FIGURES };

export const FIGURE_SHEETS: Readonly<Record<string, FigureList>> = {
  "src/engine/kit/board/figures": { peao_claro, gato_rei },
  "src/engine/modes/boards/assets/board-figures": boardFigures,
  "src/engine/modes/sports/assets/board-figures": ATHLETES,
  "src/engine/modes/rescue/assets/figures": RESCUE_FIGURES,
  "src/engine/modes/rpg/assets/figures": VALLEY_FIGURES,
};

/** The spectators: two frames of each athlete. */
function spectators(): Record<string, () => Picture> {
  return Object.fromEntries(
    Object.entries(ATHLETES).flatMap(([key, draw]) => {
      const name = `torcida_${key.replace("_atleta", "")}`;
      return [
        [name, () => trimmed(standing(draw()))],
        [`${name}_2`, () => trimmed(cheering(draw()))],
      ];
    }),
  );
}

export const FIGURE_PICTURES: Readonly<Record<string, Readonly<Record<string, () => Picture>>>> = {
  "src/engine/modes/boards/assets/pictures": {
    claro: () => armyPortrait("claro"),
    escuro: () => armyPortrait("escuro"),
  },
  "src/engine/modes/boards/assets/pixel": { icone_rei_claro: () => standing(CHESS_FIGURES.rei_claro()) },
  "src/engine/modes/sports/assets/pixel": spectators(),
};
