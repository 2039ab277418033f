// What the hub of the board games says. Names of levels stand with the levels.
import type { TextEntries } from "../../../texts/text-table";

export const TEXTS: TextEntries = {
  Jogos: {
    en: "Games",
    es: "Juegos",
    fr: "Jeux",
    zh: "游戏",
  },
  "novo!": { en: "new!", es: "¡nuevo!", fr: "nouveau !", zh: "新！" },
  Xadrez: { en: "Chess", es: "Ajedrez", fr: "Échecs", zh: "国际象棋" },
  "O clássico: 2 jogadores ou contra a máquina, com relógio e ranking.": {
    en: "The classic: for 2 players or against the computer, with a clock and a ranking.",
    es: "El clásico: 2 jugadores o contra la máquina, con reloj y ranking.",
    fr: "Le classique : à 2 ou contre la machine, avec pendule et classement.",
    zh: "经典玩法：双人或人机对战，有棋钟和排行榜。",
  },
  Damas: { en: "Checkers", es: "Damas", fr: "Dames", zh: "国际跳棋" },
  "Regra brasileira: captura obrigatória pela maioria e dama voadora.": {
    en: "Brazilian rules: you must take the most you can, and kings fly.",
    es: "Reglas brasileñas: captura obligatoria por mayoría y dama voladora.",
    fr: "Règles brésiliennes : prise majoritaire obligatoire et dame volante.",
    zh: "巴西规则：必须吃最多的子，王可斜走任意多格。",
  },
  Ludo: { en: "Ludo", es: "Parchís", fr: "Petits chevaux", zh: "飞行棋" },
  "De 2 a 4 jogadores (gente ou máquina): leve seus ratinhos até o centro.": {
    en: "2 to 4 players, people or the computer: bring your little mice to the centre.",
    es: "De 2 a 4 jugadores, personas o máquinas: lleva tus ratoncitos al centro.",
    fr: "De 2 à 4 joueurs, humains ou machines : mène tes souris au centre.",
    zh: "2至4名玩家（真人或电脑）：把你的小老鼠送到中心。",
  },
  Desafios: { en: "Puzzles", es: "Desafíos", fr: "Défis", zh: "挑战" },
  "Enigmas de mate em 1 e em 2 e o Enigma do dia.": {
    en: "Mate in 1 and in 2, and the puzzle of the day.",
    es: "Enigmas de mate en 1 y en 2, y el enigma del día.",
    fr: "Mats en 1 et en 2 coups, et l’énigme du jour.",
    zh: "一步杀和两步杀谜题，还有每日谜题。",
  },
  "Roguelike de xadrez: atravesse o reino, recrute peças estranhas e derrote o Gato Rei.": {
    en: "A chess roguelike: cross the kingdom, recruit odd pieces and beat the Cat King.",
    es: "Un roguelike de ajedrez: cruza el reino, recluta piezas extrañas y vence al Gato Rey.",
    fr: "Un roguelike d’échecs : traverse le royaume, recrute d’étranges pièces et bats le Chat Roi.",
    zh: "国际象棋肉鸽冒险：穿越王国，招募奇特棋子，击败猫国王。",
  },
  "Escolha o que jogar com os roedores do Vellmire.": {
    pt: "Escolha o que jogar com os roedores de Vellmire.",
    en: "Choose what to play with the rodents of Vellmire.",
    es: "Elige a qué jugar con los roedores de Vellmire.",
    fr: "Choisis à quoi jouer avec les rongeurs de Vellmire.",
    zh: "选一个游戏，和韦尔米尔的啮齿动物们一起玩。",
  },
};
