// What the valley says. Its data's texts lie with the game.
import type { TextEntries } from "../../texts/text-table";
import { TEXTS as RULES } from "./rules/texts";
import { TEXTS as UI } from "./ui/texts";

export const TEXTS: TextEntries = { ...RULES, ...UI };
