// The engine's own texts together with those of the build's game modes. A game's texts replace them.
import { MENU_TEXTS } from "./menu-texts";
import { PLAY_TEXTS } from "./play-texts";
import type { TextEntries } from "./text-table";

const MODE_TEXTS = import.meta.glob<TextEntries>("@modes/texts.ts", { eager: true, import: "TEXTS" });

export const ENGINE_TEXTS: TextEntries = Object.assign(
  {},
  MENU_TEXTS,
  PLAY_TEXTS,
  ...Object.values(MODE_TEXTS),
);
