// The texts of the scripture reader. The Portuguese text is the key.
import type { TextEntries } from "../../../src/engine/texts/text-table";

export const TEXTS: TextEntries = {
  Amor: {
    en: "Love",
    es: "Amor",
    fr: "Amour",
    zh: "爱",
  },
  Esperança: {
    en: "Hope",
    es: "Esperanza",
    fr: "Espérance",
    zh: "盼望",
  },
  Perdão: {
    en: "Forgiveness",
    es: "Perdón",
    fr: "Pardon",
    zh: "宽恕",
  },
  Paz: {
    en: "Peace",
    es: "Paz",
    fr: "Paix",
    zh: "平安",
  },
  Sabedoria: {
    en: "Wisdom",
    es: "Sabiduría",
    fr: "Sagesse",
    zh: "智慧",
  },
  Família: {
    en: "Family",
    es: "Familia",
    fr: "Famille",
    zh: "家庭",
  },
  Trabalho: {
    en: "Work",
    es: "Trabajo",
    fr: "Travail",
    zh: "工作",
  },
  Generosidade: {
    en: "Generosity",
    es: "Generosidad",
    fr: "Générosité",
    zh: "慷慨",
  },
  Criação: {
    en: "Creation",
    es: "Creación",
    fr: "Création",
    zh: "创造",
  },
  "Um versículo por dia": {
    en: "A verse a day",
    es: "Un versículo al día",
    fr: "Un verset par jour",
    zh: "每天一节",
  },
};
