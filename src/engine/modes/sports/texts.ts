// What the sports say.
import { BOARD_TEXTS } from "../../kit/board/board-texts";
import type { TextEntries } from "../../texts/text-table";
import { TEXTS as SCREENS } from "./screens/texts";
import { TEXTS as SPORTS } from "./sport-texts";

export const TEXTS: TextEntries = { ...BOARD_TEXTS, ...SPORTS, ...SCREENS };
