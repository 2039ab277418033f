// The playground runs the shipped game's modes, so it speaks with the shipped game's texts.

import type { TextTable } from "../../src/engine/texts/text-table";
import { GAME_TEXTS as SHIPPED } from "../brinewake/texts";

export const GAME_TEXTS: TextTable = { ...SHIPPED };
