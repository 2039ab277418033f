// Creates the scene for each kind of board game.
import type { ModeController } from "../../contracts/mode";
import type { BoardsConfig, BoardsHost } from "./boards-host";
import { CheckersMatch } from "./checkers/checkers-match";
import { ChessMatch } from "./chess/chess-match";
import { BoardHubScene } from "./hub/board-hub";
import { JourneyScene } from "./journey/journey-scene";
import { LudoMatch } from "./ludo/ludo-match";
import { PuzzlesScene } from "./puzzles/puzzles-scene";

/** `again` is true when the player wants another match with the same settings. */
type Scene = new (cfg: BoardsConfig, host: BoardsHost, again: boolean) => ModeController;

const SCENES: Partial<Record<BoardsConfig["game"], Scene>> = {
  chess: ChessMatch,
  checkers: CheckersMatch,
  ludo: LudoMatch,
  puzzles: PuzzlesScene,
  journey: JourneyScene,
  hub: BoardHubScene,
};

let again = false;

/** The next board game that is created begins at once, with the settings of the last match. */
export function queueBoardRestart(): void {
  again = true;
}

export function createBoardGame(cfg: BoardsConfig, host: BoardsHost): ModeController {
  const Scene = SCENES[cfg.game] ?? BoardHubScene;
  const scene = new Scene(cfg, host, again);
  again = false;
  return scene;
}
