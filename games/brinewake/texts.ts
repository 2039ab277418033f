// The shipped game's own texts. The Portuguese text is the key.
import type { TextTable } from "../../src/engine/texts/text-table";

export const GAME_TEXTS: TextTable = {
  languages: { pt: "Português", en: "English", es: "Español", fr: "Français", zh: "中文" },
  default: "en",
  strings: {},
};
