// The board games' entry in the table of modes.
import "./boards.css";
import { defineMode } from "../../contracts/mode";
import { createBoardGame, queueBoardRestart } from "./board-games";
import { BOARDS_HOST } from "./boards-host";
import { showChessRanking } from "./chess/ranking";
import { hasWonBoard } from "./hub/games";

export const mode = defineMode({
  type: "chess",
  upright: true,
  forTwo: true,
  host: BOARDS_HOST,
  sounds: "same-name",
  kind: ({ game }) => game,
  build: createBoardGame,
  hasWon: ({ game }) => hasWonBoard(game),
  queueRestart: queueBoardRestart,
  openRanking: showChessRanking,
});
