// The texts of the game and its levels. The Portuguese text is the key.
import type { TextTable } from "../../src/engine/texts/text-table";
import { TEXTS as LEVEL_TEXTS } from "../playground/texts/puzzles-texts";

export const GAME_TEXTS: TextTable = {
  languages: { pt: "Português", en: "English", es: "Español", fr: "Français", zh: "中文" },
  default: "en",
  strings: {
    ...LEVEL_TEXTS,

    // Title
    Bicharada: { en: "Menagerie", es: "Animalitos", fr: "Ménagerie", zh: "动物乐园" },
    "3 em linha": { en: "3 in a row", es: "3 en línea", fr: "3 en ligne", zh: "三消" },

    // Menus
    Cima: { en: "Up", es: "Arriba", fr: "Haut", zh: "上" },
    Baixo: { en: "Down", es: "Abajo", fr: "Bas", zh: "下" },
    "Todos os bichos agradecem!": {
      en: "All the animals say thank you!",
      es: "¡Todos los animales te dan las gracias!",
      fr: "Tous les animaux te disent merci !",
      zh: "所有动物都谢谢你！",
    },

    "Todas as ★": { en: "All ★", es: "Todas las ★", fr: "Toutes les ★", zh: "全部★" },

    // Achievements
    "Primeira fase": { en: "First level", es: "Primer nivel", fr: "Premier niveau", zh: "第一关" },
    "Termine uma fase.": {
      en: "Finish a level.",
      es: "Termina un nivel.",
      fr: "Termine un niveau.",
      zh: "通过一关。",
    },
    "Fábrica de especiais": {
      en: "Specials factory",
      es: "Fábrica de especiales",
      fr: "Fabrique de bonus",
      zh: "特殊动物工厂",
    },
    "Crie 100 especiais.": {
      en: "Make 100 specials.",
      es: "Crea 100 especiales.",
      fr: "Crée 100 bonus.",
      zh: "制造100只特殊动物。",
    },
    "Arco-íris": { en: "Rainbow", es: "Arcoíris", fr: "Arc-en-ciel", zh: "彩虹" },
    "Solte 10 arco-íris.": {
      en: "Set off 10 rainbows.",
      es: "Suelta 10 arcoíris.",
      fr: "Déclenche 10 arcs-en-ciel.",
      zh: "释放10道彩虹。",
    },
    Cascata: { en: "Chain", es: "Cascada", fr: "Réaction en chaîne", zh: "连锁" },
    "Faça uma cascata de 6 passos.": {
      en: "Make a chain of 6 steps.",
      es: "Haz una cascada de 6 pasos.",
      fr: "Fais une chaîne de 6 étapes.",
      zh: "完成一次6连锁。",
    },
    Queijeiro: { en: "Cheesemonger", es: "Quesero", fr: "Fromager", zh: "奶酪商" },
    "Leve 20 queijos até embaixo.": {
      en: "Bring 20 cheeses down.",
      es: "Lleva 20 quesos hasta abajo.",
      fr: "Fais descendre 20 fromages.",
      zh: "把20块奶酪送到底部。",
    },
    "Placar cheio": { en: "High score", es: "Marcador lleno", fr: "Gros score", zh: "高分" },
    "Faça 20.000 pontos numa fase.": {
      en: "Score 20,000 points in a level.",
      es: "Consigue 20.000 puntos en un nivel.",
      fr: "Marque 20 000 points dans un niveau.",
      zh: "在一关里得到20,000分。",
    },
    "Três estrelas": { en: "Three stars", es: "Tres estrellas", fr: "Trois étoiles", zh: "三颗星" },
    "Ganhe três estrelas 10 vezes.": {
      en: "Win three stars 10 times.",
      es: "Gana tres estrellas 10 veces.",
      fr: "Gagne trois étoiles 10 fois.",
      zh: "十次赢得三颗星。",
    },
    "Amigo dos bichos": {
      en: "Friend of the animals",
      es: "Amigo de los animales",
      fr: "Ami des animaux",
      zh: "动物之友",
    },
    "Vença 30 vezes.": { en: "Win 30 times.", es: "Gana 30 veces.", fr: "Gagne 30 fois.", zh: "获胜30次。" },
  },
};
