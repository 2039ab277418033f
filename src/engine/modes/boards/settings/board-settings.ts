// The settings page of the board games.
import { type BoardPrefs, boardPrefs, setBoardPrefs } from "../../../kit/board/board-prefs";
import { boardGameStats } from "../../../kit/board/board-stats";
import { WORDS } from "../../../kit/board/board-texts";
import {
  makeSettingsPage,
  type SettingsItem,
  type SettingsRecord,
  switchItem,
} from "../../../kit/settings-page";
import { translate } from "../../../texts/translate";

type Switch = { [K in keyof BoardPrefs]: BoardPrefs[K] extends boolean ? K : never }[keyof BoardPrefs];

const LEVELS = [
  ["easy", "Fácil"],
  ["medium", "Médio"],
  ["hard", "Difícil"],
] as const;
const SPEEDS = [
  ["normal", "Normal"],
  ["fast", "Rápida"],
  ["turbo", "Muito rápida"],
] as const;

function choice<K extends "level" | "speed">(
  key: K,
  label: string,
  choices: readonly (readonly [BoardPrefs[K], string])[],
): SettingsItem {
  return {
    kind: "choice",
    label,
    choices,
    get: () => boardPrefs()[key],
    set: (value) => setBoardPrefs({ [key]: value }),
  };
}

function toggle(key: Switch, label: string): SettingsItem {
  return switchItem(
    label,
    () => boardPrefs()[key],
    (on) => setBoardPrefs({ [key]: on }),
  );
}

function items(): SettingsItem[] {
  return [
    {
      kind: "name",
      label: "Seu nome",
      hint: WORDS.player,
      get: () => boardPrefs().name,
      set: (name) => setBoardPrefs({ name }),
    },
    choice("level", "Dificuldade da máquina", LEVELS),
    toggle("hints", "Mostrar lances possíveis"),
    choice("speed", "Velocidade das peças", SPEEDS),
    toggle("turnCamera", "Girar o tabuleiro para quem joga"),
    toggle("confirmResign", "Pedir confirmação para desistir"),
    toggle("lockCamera", "Travar o tabuleiro (não gira)"),
    toggle("outline", "Contorno nas peças"),
    toggle("pieceIcons", "Ícone do tipo da peça"),
    toggle("bigBoard", "Tabuleiro grande (xadrez)"),
  ];
}

function records(achievements: SettingsRecord): SettingsRecord[] {
  const result = (game: string) => {
    const { played, wins, losses } = boardGameStats(game);
    return played > 0 ? `${wins}·${losses}` : "—";
  };
  const wins = (game: string) => String(boardGameStats(game).wins);
  return [
    { value: result("chess"), icon: "♚", label: translate("Xadrez") },
    { value: result("checkers"), icon: "⛀", label: translate("Damas") },
    { value: result("ludo"), icon: "🎲", label: translate("Ludo") },
    { value: wins("puzzles"), icon: "🧩", label: translate("Enigmas resolvidos") },
    { value: wins("journey"), icon: "🧀", label: translate("Jornada do Rato") },
    achievements,
  ];
}

export const BOARD_SETTINGS = makeSettingsPage("", items, records, "icone_rei_claro");
