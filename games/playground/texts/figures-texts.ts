// The texts of the level that shows all figures. The Portuguese text is the key.
import type { TextEntries } from "../../../src/engine/texts/text-table";

export const TEXTS: TextEntries = {
  "Todas as figuras": {
    en: "All the figures",
    es: "Todas las figuras",
    fr: "Toutes les figures",
    zh: "全部角色",
  },
};
