// The rescue game's own texts. The Portuguese text is the key.
import type { TextEntries } from "../../texts/text-table";

export const TEXTS: TextEntries = {
  "Fila arrebentou!": {
    en: "The line broke!",
    es: "¡Se rompió la fila!",
    fr: "La file est rompue !",
    zh: "队伍散了！",
  },
  "Bônus de tempo": { en: "Time bonus", es: "Extra por tiempo", fr: "Bonus de temps", zh: "时间奖励" },
  fila: { en: "line", es: "fila", fr: "file", zh: "队伍" },
  Arremessar: { en: "Throw", es: "Lanzar", fr: "Lancer", zh: "投掷" },

  "Descer da prateleira": {
    en: "Drop through a shelf",
    es: "Bajar del estante",
    fr: "Descendre de l’étagère",
    zh: "从架子上下来",
  },

  // Results
  "Inimigos tontos": { en: "Dizzy foes", es: "Enemigos mareados", fr: "Ennemis sonnés", zh: "砸晕的敌人" },
  "Maior fila": { en: "Longest line", es: "Fila más larga", fr: "Plus longue file", zh: "最长队伍" },

  // After the last level
  "Todos em casa!": {
    en: "Everyone’s home!",
    es: "¡Todos en casa!",
    fr: "Tous rentrés !",
    zh: "全员到家！",
  },
  "Era a última fase. Filas maiores dão ainda mais pontos!": {
    en: "That was the last level. Longer lines score even more!",
    es: "Era el último nivel. ¡Las filas más largas dan aún más puntos!",
    fr: "C’était le dernier niveau. Des files plus longues rapportent davantage de points !",
    zh: "这是最后一关。队伍越长，得分越高！",
  },
  "Era a última fase, e vieram todos numa só fila!": {
    pt: "Era a última fase, e todos já estiveram juntos na sua fila!",
    en: "That was the last level, and your line once held them all!",
    es: "Era el último nivel, ¡y todos estuvieron juntos en tu fila!",
    fr: "C’était le dernier niveau, et ta file les a tous réunis !",
    zh: "这是最后一关，你的队伍一度集齐了所有幼崽！",
  },

  // The engine's own "Pular" means skipping a story.
  "Pular (salto)": { pt: "Pular", en: "Jump", es: "Saltar", fr: "Sauter", zh: "跳跃" },
};
