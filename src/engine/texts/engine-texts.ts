// The engine's own player texts; a game's table lies over them.
import { MENU_TEXTS } from "./menu-texts";
import { PLAY_TEXTS } from "./play-texts";
import type { TextEntries } from "./text-table";

export const ENGINE_TEXTS: TextEntries = { ...MENU_TEXTS, ...PLAY_TEXTS };
