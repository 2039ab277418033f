// The journey as its battles, puzzles and cards know it: what they can ask the scene to do.
import type { BoardScene } from "../../../kit/board/board-scene";
import type { BoardsHost } from "../boards-host";
import type { VariantBoard } from "../rules/variant";
import type { DarkKing, VariantBoardView } from "../variant/variant-board-view";
import type { JourneyStop } from "./rules/journey-file";
import type { JourneyOffer, JourneyRun } from "./rules/run";

/** The run in progress, and the stop at which its hero is. */
export interface Visit {
  readonly run: JourneyRun;
  readonly stop: JourneyStop;
}

export interface Journey {
  readonly host: BoardsHost;
  readonly scene: BoardScene;
  readonly view: VariantBoardView;
  /** How many stops the journey has. */
  readonly total: number;
  /** Seconds of the battle. */
  readonly seconds: number;
  /** Stores the run. */
  save(): void;
  /** Turns the camera from the trail to the board, and shows this position. */
  faceBoard(position: VariantBoard, darkKing?: DarkKing, fog?: boolean): void;
  afterAd(then: () => void): void;
  /** Begins the same battle once more. */
  fightAgain(): void;
  showMap(): void;
  /** Writes the map's HUD again, since the run has changed. */
  refreshMap(): void;
  showArmy(back: () => void): void;
  /** Shows what the player has just gained. */
  tellGain(gain: JourneyOffer): void;
  /** Ends the stop, so that the hero can walk on. */
  completeStop(): void;
  /** Counts the run as won, unless it is counted already. */
  countWonRun(): void;
  showRunEnd(): void;
}
