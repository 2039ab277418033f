// The host's services that the pirate game uses.
import type { ModeHost } from "../../contracts/mode";

export const PIRATE_HOST = [
  "uiEl",
  "renderer",
  "input",
  "menuKeys",
  "keys",
  "device",
  "adsAllowed",
  "sfx",
  "achieve",
  "markDone",
  "pause",
  "adBreak",
  "rewardReady",
  "rewarded",
  "banner",
] as const satisfies readonly (keyof ModeHost)[];

export type PirateHost = Pick<ModeHost, (typeof PIRATE_HOST)[number]>;
