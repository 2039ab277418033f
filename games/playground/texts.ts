// The playground runs the shipped game's modes, so it adds its own texts to the shipped game's. The Portuguese text
// is the key.
import type { TextTable } from "../../src/engine/texts/text-table";
import { GAME_TEXTS as SHIPPED } from "../brinewake/texts";

export const GAME_TEXTS: TextTable = {
  ...SHIPPED,
  strings: {
    ...SHIPPED.strings,

    // Achievements
    "Primeiro cristal": {
      en: "First crystal",
      es: "Primer cristal",
      fr: "Premier cristal",
      zh: "第一块水晶",
    },
    "Pegue um cristal.": {
      en: "Take a crystal.",
      es: "Consigue un cristal.",
      fr: "Prends un cristal.",
      zh: "获得一块水晶。",
    },
    "Mundo redondo": { en: "Round world", es: "Mundo redondo", fr: "Monde rond", zh: "圆圆的世界" },
    "Gire o mundo 10 vezes.": {
      en: "Turn the world 10 times.",
      es: "Gira el mundo 10 veces.",
      fr: "Tourne le monde 10 fois.",
      zh: "旋转世界10次。",
    },
    "Até o fim": { en: "To the end", es: "Hasta el final", fr: "Jusqu’au bout", zh: "坚持到底" },
    "Complete uma fase.": {
      en: "Complete a level.",
      es: "Completa un nivel.",
      fr: "Termine un niveau.",
      zh: "完成一个关卡。",
    },
    "Caça-estrelas": { en: "Star hunter", es: "Cazaestrellas", fr: "Chasseur d’étoiles", zh: "追星者" },
    "Junte 5 estrelas.": {
      en: "Collect 5 stars.",
      es: "Reúne 5 estrellas.",
      fr: "Ramasse 5 étoiles.",
      zh: "收集5颗星星。",
    },
    "Tudo!": { en: "Everything!", es: "¡Todo!", fr: "Tout !", zh: "大满贯！" },
    "Desbloqueie todas as outras conquistas.": {
      en: "Unlock all other achievements.",
      es: "Desbloquea todos los demás logros.",
      fr: "Débloque tous les autres succès.",
      zh: "解锁其他所有成就。",
    },

    // Levels
    Mostruário: { en: "Showcase", es: "Muestrario", fr: "Vitrine", zh: "展示厅" },
    Marujo: { en: "Sailor", es: "Marinero", fr: "Matelot", zh: "水手" },
    Toco: { en: "Stump", es: "Tocón", fr: "Souche", zh: "树桩" },
    "Aqui está tudo o que uma fase pode ter.": {
      en: "Here is everything that a level can hold.",
      es: "Aquí está todo lo que puede tener un nivel.",
      fr: "Voici tout ce qu’un niveau peut contenir.",
      zh: "关卡里能有的东西，这里全都有。",
    },
    "Coletar, ler, acionar": {
      en: "Collect, read, switch",
      es: "Recoger, leer, accionar",
      fr: "Ramasser, lire, actionner",
      zh: "收集、阅读、触发",
    },
    "Fundo do mar": { en: "Sea floor", es: "Fondo del mar", fr: "Fond de la mer", zh: "海底" },
    "Lugar nenhum": { en: "Nowhere", es: "Ningún lugar", fr: "Nulle part", zh: "无处可去" },
    Campina: { en: "Meadow", es: "Pradera", fr: "Prairie", zh: "草地" },
    "Ilhas em fila": { en: "Islands in a row", es: "Islas en fila", fr: "Îles en file", zh: "一排小岛" },
    "Vila no alto": {
      en: "Village on the hill",
      es: "Aldea en lo alto",
      fr: "Village perché",
      zh: "高处的村庄",
    },
    "Bem-vindo à vila!": {
      en: "Welcome to the village!",
      es: "¡Te damos la bienvenida a la aldea!",
      fr: "Bienvenue au village !",
      zh: "欢迎来到村子！",
    },
    "Pegue o cristal e acenda a ponte da sua cor.": {
      en: "Take the crystal and light the bridge of its colour.",
      es: "Toma el cristal y enciende el puente de su color.",
      fr: "Prends le cristal et allume le pont de sa couleur.",
      zh: "拿到水晶，点亮同色的桥。",
    },
  },
};
