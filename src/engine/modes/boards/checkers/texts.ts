// What checkers says beside what it shares with chess.
import type { TextEntries } from "../../../texts/text-table";

export const TEXTS: TextEntries = {
  "Regra brasileira: captura obrigatória pela maioria, dama voadora, a pedra captura para trás.": {
    en: "Brazilian rules: you must take the most you can, kings fly, and men also take backwards.",
    es: "Reglas brasileñas: captura obligatoria por mayoría, dama voladora y el peón captura hacia atrás.",
    fr: "Règles brésiliennes : prise majoritaire obligatoire, dame volante, le pion prend aussi en arrière.",
    zh: "巴西规则：必须吃最多的子，王可斜走任意多格，兵也能向后吃。",
  },
  "Regra brasileira: dama voadora, a pedra captura para trás.": {
    en: "Brazilian rules: kings fly, and men also take backwards.",
    es: "Reglas brasileñas: dama voladora y el peón captura hacia atrás.",
    fr: "Règles brésiliennes : dame volante, le pion prend aussi en arrière.",
    zh: "巴西规则：王可斜走任意多格，兵也能向后吃。",
  },
  "Captura obrigatória": {
    en: "Captures",
    es: "Captura obligatoria",
    fr: "Prise obligatoire",
    zh: "强制吃子",
  },
  "Sim (oficial)": {
    en: "Compulsory (official)",
    es: "Sí (oficial)",
    fr: "Oui (officiel)",
    zh: "是（正式规则）",
  },
  "Não (livre)": { en: "Free", es: "No (libre)", fr: "Non (libre)", zh: "否（自由）" },
  "Captura obrigatória!": {
    en: "You must capture!",
    es: "¡Captura obligatoria!",
    fr: "Prise obligatoire !",
    zh: "必须吃子！",
  },
  "Dama!": { en: "King!", es: "¡Dama!", fr: "Dame !", zh: "升王！" },
  "{n} de uma vez!": {
    en: "{n} at once!",
    es: "¡{n} de una vez!",
    fr: "{n} d’un coup !",
    zh: "一次吃掉{n}个！",
  },
  "20 lances só com damas, sem captura": {
    en: "20 moves of kings alone, without a capture",
    es: "20 jugadas solo de damas, sin capturas",
    fr: "20 coups de dames seules, sans prise",
    zh: "连续20回合只走王且无吃子",
  },
  "o adversário ficou sem lances": {
    en: "the opponent had no moves left",
    es: "el rival se quedó sin jugadas",
    fr: "l’adversaire n’avait plus de coup",
    zh: "对手无子可走",
  },
  "você ficou sem lances": {
    en: "you had no moves left",
    es: "te quedaste sin jugadas",
    fr: "tu n’avais plus de coup",
    zh: "你无子可走",
  },
  "Peças restantes": { en: "Pieces left", es: "Piezas restantes", fr: "Pièces restantes", zh: "剩余棋子" },
};
