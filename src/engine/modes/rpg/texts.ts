// All texts of the mode. Those of its design data lie in the game's folder.
import type { TextEntries } from "../../texts/text-table";
import { TEXTS as RULES } from "./rules/texts";
import { TEXTS as UI } from "./ui/texts";

export const TEXTS: TextEntries = { ...RULES, ...UI };
