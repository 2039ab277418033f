// Every game mode: the level component that starts it, and its folder here. A build carries those that its game's
// levels name, and finds a mode as the export `mode` of the folder's file `<anything>-mode.ts`, or as `extension` of
// `<anything>-extension.ts` where it adds to the built-in play. Of two in one level the later one in this list plays.
import type { ComponentType } from "../level/components";

export const MODE_FOLDERS = {
  chess: "boards",
  rpg: "rpg",
  comic: "comic",
  sports: "sports",
  plat3d: "plat3d",
  rescue: "rescue",
  strike: "strike",
  match3: "match3",
  bubbleshooter: "bubbles",
  pirate: "pirate",
  keepstone: "siege",
  bible: "reader",
  pointer: "dental",
  figures: "figures",
} as const satisfies Partial<Record<ComponentType, string>>;
