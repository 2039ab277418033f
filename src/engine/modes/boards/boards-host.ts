// The host's services that board games use, and what a level says about its board.
import type { ModeHost } from "../../contracts/mode";
import { BOARD_HOST } from "../../kit/board/board-scene";
import type { ComponentOf } from "../../level/components";

export const BOARDS_HOST = [
  ...BOARD_HOST,
  "pause",
  "toMenu",
  "goto",
  "hasLevel",
  "adBreak",
  "achieve",
  "markDone",
  "achievements",
  "onMatchEnd",
] as const satisfies readonly (keyof ModeHost)[];

export type BoardsHost = Pick<ModeHost, (typeof BOARDS_HOST)[number]>;
export type BoardsConfig = ComponentOf<"chess">;
