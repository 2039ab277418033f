import type { TextEntries } from "../../texts/text-table";
export const TEXTS: TextEntries = {};
