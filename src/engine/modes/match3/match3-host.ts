// The services that match-3 needs from the host.
import type { ModeHost } from "../../contracts/mode";

export const MATCH3_HOST = [
  "uiEl",
  "input",
  "menuKeys",
  "device",
  "sfx",
  "toast",
  "achieve",
  "pause",
  "keepWin",
  "complete",
  "gameover",
  "stars",
  "levelNo",
  "levelName",
  "def",
  "rewardReady",
  "rewarded",
  "banner",
] as const satisfies readonly (keyof ModeHost)[];

export type Match3Host = Pick<ModeHost, (typeof MATCH3_HOST)[number]>;
