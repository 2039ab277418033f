// What the parts of a journey ask of the whole.
import type { BoardScene } from "../../../kit/board/board-scene";
import type { BoardsHost } from "../boards-host";
import type { VariantBoard } from "../rules/variant";
import type { DarkKing, VariantBoardView } from "../variant/variant-board-view";
import type { JourneyStop } from "./rules/journey-file";
import type { JourneyOffer, JourneyRun } from "./rules/run";

/** Where the run stands. */
export interface Stage {
  readonly run: JourneyRun;
  readonly stop: JourneyStop;
}

export interface JourneyDoor {
  readonly host: BoardsHost;
  readonly scene: BoardScene;
  readonly view: VariantBoardView;
  /** How many stops the journey has. */
  readonly total: number;
  /** Seconds of the battle. */
  readonly seconds: number;
  /** Keeps the run as it is now. */
  save(): void;
  /** Leaves the trail for the board and puts this position up. */
  faceBoard(position: VariantBoard, darkKing?: DarkKing, fog?: boolean): void;
  afterAd(then: () => void): void;
  /** The same battle once more. */
  fightAgain(): void;
  showMap(): void;
  /** Writes the map's HUD anew, since the run has changed. */
  refreshMap(): void;
  showArmy(back: () => void): void;
  /** Shows what the player has just gained. */
  tellGain(gain: JourneyOffer): void;
  /** Ends the stop. The hero can walk on. */
  completeStop(): void;
  showRunEnd(): void;
}
