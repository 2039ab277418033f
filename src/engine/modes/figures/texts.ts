// What the show says. The Portuguese text is the key.
import type { TextEntries } from "../../texts/text-table";

export const TEXTS: TextEntries = {
  Corrida: { en: "Run", es: "Carrera", fr: "Course", zh: "奔跑" },
  Pulo: { en: "Jump", es: "Salto", fr: "Saut", zh: "跳跃" },
  Festa: { en: "Cheer", es: "Fiesta", fr: "Fête", zh: "欢呼" },
};
