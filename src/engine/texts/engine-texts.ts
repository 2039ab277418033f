import type { TextEntries } from "./text-table";

export const ENGINE_TEXTS: TextEntries = {};
