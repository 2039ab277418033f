// What the mate puzzles and the board they are played on say.
import type { TextEntries } from "../../../texts/text-table";

export const TEXTS: TextEntries = {
  "Caiu na ratoeira!": {
    en: "Caught in a trap!",
    es: "¡Cayó en la ratonera!",
    fr: "Pris au piège !",
    zh: "掉进捕鼠夹了！",
  },
  "Ache o xeque-mate! Você joga com as brancas.": {
    en: "Find the checkmate! You play white.",
    es: "¡Encuentra el jaque mate! Juegas con blancas.",
    fr: "Trouve l’échec et mat ! Tu as les blancs.",
    zh: "找到将杀！你执白棋。",
  },
  "Enigma do dia": { en: "Puzzle of the day", es: "Enigma del día", fr: "Énigme du jour", zh: "每日谜题" },
  "Mate em {n}": { en: "Mate in {n}", es: "Mate en {n}", fr: "Mat en {n}", zh: "{n}步杀" },
  "igual para todo mundo": {
    en: "the same for everybody",
    es: "igual para todos",
    fr: "la même pour tous",
    zh: "所有人同一题",
  },
  "{n} dias seguidos": {
    pt: "{n} {n|dia seguido|dias seguidos}",
    en: "{n} {n|day|days} in a row",
    es: "{n} {n|día seguido|días seguidos}",
    fr: "{n} {n|jour|jours} de suite",
    zh: "连续{n}天",
  },
  "novo hoje!": { en: "new today!", es: "¡nuevo hoy!", fr: "nouvelle aujourd’hui !", zh: "今日新题！" },
  Resolvido: { en: "Solved", es: "Resuelto", fr: "Résolue", zh: "已解开" },
  "Nenhum enigma neste jogo.": {
    en: "No puzzles in this game.",
    es: "No hay enigmas en este juego.",
    fr: "Aucune énigme dans ce jeu.",
    zh: "这个游戏没有谜题。",
  },
  "Não é esse…": { en: "Not that one…", es: "Ese no es…", fr: "Ce n’est pas ça…", zh: "不是这一步……" },
  "Tente de novo": { en: "Try again", es: "Inténtalo de nuevo", fr: "Essaie encore", zh: "再试一次" },
  "Agora o mate!": {
    en: "Now the mate!",
    es: "¡Ahora el mate!",
    fr: "Et maintenant le mat !",
    zh: "现在将杀！",
  },
  "Xeque-mate!": { en: "Checkmate!", es: "¡Jaque mate!", fr: "Échec et mat !", zh: "将杀！" },
  "De primeira!": { en: "First try!", es: "¡A la primera!", fr: "Du premier coup !", zh: "一次成功！" },
  "Resolvido em {n} tentativas": {
    en: "Solved in {n} tries",
    es: "Resuelto en {n} intentos",
    fr: "Résolue en {n} essais",
    zh: "尝试{n}次后解开",
  },
  Próximo: { en: "Next", es: "Siguiente", fr: "Suivant", zh: "下一题" },
  "Enigma {n}": { en: "Puzzle {n}", es: "Enigma {n}", fr: "Énigme {n}", zh: "谜题{n}" },
  "As pretas respondem…": {
    en: "Black answers…",
    es: "Responden las negras…",
    fr: "Les noirs répondent…",
    zh: "黑方应对中……",
  },
  "Dê o xeque-mate!": {
    en: "Give checkmate!",
    es: "¡Da jaque mate!",
    fr: "Donne le mat !",
    zh: "将杀对方！",
  },
  "Brancas jogam e dão mate em {n}": {
    en: "White to move and mate in {n}",
    es: "Juegan blancas y dan mate en {n}",
    fr: "Les blancs jouent et matent en {n}",
    zh: "白先，{n}步杀",
  },
  Dica: { en: "Hint", es: "Pista", fr: "Indice", zh: "提示" },
  Recomeçar: { en: "Restart", es: "Reiniciar", fr: "Recommencer", zh: "重新开始" },
};
