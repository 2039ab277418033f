// The texts that boards, sports and their settings page share. Both modes add this table to their own; a game without
// them doesn't carry it.
import type { TextEntries } from "../../texts/text-table";
import type { Strength } from "./strength";

export const WORDS = {
  yes: "Sim",
  no: "Não",
  player: "Jogador",
  lock: "Travar o tabuleiro (só gira por botão)",
  unlock: "Tabuleiro travado (toque para destravar)",
  locked: "Tabuleiro travado: só gira por botão",
  unlocked: "Tabuleiro destravado",
  settings: "Configurações",
  game: "Jogo",
  controls: "Controles",
  music: "Música",
  effects: "Efeitos",
  keyboard: "Teclado",
  pad: "Controle",
  achievements: "Conquistas",
  saveLast: "Último save",
  back: "Voltar",
  restore: "Restaurar teclas",
  restored: "Teclas e botões voltaram ao padrão",
  resetDone: "Progresso apagado",
} as const;

export const STRENGTH_NAMES: Readonly<Record<Strength, keyof typeof BOARD_TEXTS>> = {
  easy: "Fácil",
  medium: "Médio",
  hard: "Difícil",
};

export const BOARD_TEXTS = {
  Fácil: { en: "Easy", es: "Fácil", fr: "Facile", zh: "简单" },
  Médio: { en: "Medium", es: "Medio", fr: "Moyen", zh: "中等" },
  Difícil: { en: "Hard", es: "Difícil", fr: "Difficile", zh: "困难" },
  Sim: { en: "Yes", es: "Sí", fr: "Oui", zh: "是" },
  Não: { en: "No", es: "No", fr: "Non", zh: "否" },
  Jogador: { en: "Player", es: "Jugador", fr: "Joueur", zh: "玩家" },
  "Travar o tabuleiro (só gira por botão)": {
    en: "Lock the board (only buttons turn it)",
    es: "Bloquear el tablero (solo gira con botones)",
    fr: "Bloquer le plateau (sauf boutons)",
    zh: "锁定棋盘（只能用按键转动）",
  },
  "Tabuleiro travado (toque para destravar)": {
    en: "The board is locked (press to unlock)",
    es: "Tablero bloqueado (pulsa para desbloquear)",
    fr: "Plateau bloqué (appuie pour le débloquer)",
    zh: "棋盘已锁定（点按解锁）",
  },
  "Tabuleiro travado: só gira por botão": {
    en: "Board locked: only buttons turn it",
    es: "Tablero bloqueado: solo gira con botones",
    fr: "Plateau bloqué : seuls les boutons le tournent",
    zh: "棋盘已锁定，只能用按键转动",
  },
  "Tabuleiro destravado": {
    en: "Board unlocked",
    es: "Tablero desbloqueado",
    fr: "Plateau débloqué",
    zh: "棋盘已解锁",
  },
  Configurações: { en: "Settings", es: "Ajustes", fr: "Réglages", zh: "设置" },
  Jogo: { en: "Game", es: "Juego", fr: "Jeu", zh: "游戏" },
  Controles: { en: "Controls", es: "Controles", fr: "Commandes", zh: "操作" },
} satisfies TextEntries;
