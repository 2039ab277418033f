// The settings page of the board games.
import { type BoardPrefs, boardPrefs, setBoardPrefs } from "../../../kit/board/board-prefs";
import { boardGameStats } from "../../../kit/board/board-stats";
import { STRENGTH_NAMES, WORDS } from "../../../kit/board/board-texts";
import { CHESS_SETTINGS } from "../../../kit/board/chess-settings";
import { STRENGTHS, type Strength } from "../../../kit/board/strength";
import {
  makeSettingsPage,
  type SettingsItem,
  type SettingsRecord,
  switchItem,
} from "../../../kit/settings-page";
import { translate } from "../../../texts/translate";
import type { SettingsPage } from "../../../ui/settings-hook";
import type { BoardsConfig } from "../boards-host";
import { CHECKERS_SETTINGS } from "../checkers/checkers-settings";
import { settingsOf } from "../game-settings";
import { LUDO_SETTINGS } from "../ludo/ludo-settings";

type Game = BoardsConfig["game"];
type Switch = { [K in keyof BoardPrefs]: BoardPrefs[K] extends boolean ? K : never }[keyof BoardPrefs];

const SPEEDS = [
  ["normal", "Normal"],
  ["fast", "Rápida"],
  ["turbo", "Muito rápida"],
] as const;

/** The preferences as the open game goes by them: its setup may have changed some for itself. */
function prefsIn(game: Game): Readonly<BoardPrefs> {
  const prefs = boardPrefs();
  if (game === "checkers") return { ...prefs, level: settingsOf(CHECKERS_SETTINGS).level };
  if (game === "ludo") return { ...prefs, level: settingsOf(LUDO_SETTINGS).level };
  if (game !== "chess") return prefs;
  const { level, mode, turnCamera, yourName } = CHESS_SETTINGS.get();
  return {
    ...prefs,
    name: yourName ?? prefs.name,
    level: (mode === "ai" && level) || prefs.level,
    turnCamera: turnCamera ?? prefs.turnCamera,
  };
}

/** Sets the strength of all machines, also in games that were set up before. */
function setStrength(level: Strength): void {
  setBoardPrefs({ level });
  if (CHECKERS_SETTINGS.kept) CHECKERS_SETTINGS.change((set) => ({ ...set, level }));
  if (LUDO_SETTINGS.kept) LUDO_SETTINGS.change((set) => ({ ...set, level }));
}

/** The settings that the open game goes by. The hub lists all. */
function buildBoardSettingsItems(game: Game): SettingsItem[] {
  const of = (games: readonly Game[], item: SettingsItem) =>
    game === "hub" || games.includes(game) ? [item] : [];
  const toggle = (key: Switch, label: string) =>
    switchItem(
      label,
      () => prefsIn(game)[key],
      (on) => setBoardPrefs({ [key]: on }),
    );
  return [
    ...of(["chess", "checkers", "ludo"], {
      kind: "name",
      label: "Seu nome",
      hint: WORDS.player,
      get: () => prefsIn(game).name,
      set: (name) => setBoardPrefs({ name }),
    }),
    ...of(["chess", "checkers", "ludo"], {
      kind: "choice",
      label: "Dificuldade da máquina",
      choices: STRENGTHS.map((level) => [level, STRENGTH_NAMES[level]] as const),
      get: () => prefsIn(game).level,
      set: (value) => setStrength(value as Strength),
    }),
    ...of(
      ["checkers", "ludo", "puzzles", "journey"],
      // Checkers always shows where the chosen piece can go.
      toggle("hints", game === "checkers" ? "Mostrar quem pode jogar" : "Mostrar lances possíveis"),
    ),
    ...of(["checkers", "ludo", "puzzles", "journey"], {
      kind: "choice",
      label: "Velocidade das peças",
      choices: SPEEDS,
      get: () => prefsIn(game).speed,
      set: (value) => setBoardPrefs({ speed: value as BoardPrefs["speed"] }),
    }),
    ...of(["chess", "checkers", "ludo"], toggle("turnCamera", "Girar o tabuleiro para quem joga")),
    ...of(["checkers"], toggle("confirmResign", "Pedir confirmação para desistir")),
    toggle("lockCamera", WORDS.lock),
    toggle("outline", "Contorno nas peças"),
    ...of(["chess", "checkers", "puzzles", "journey"], toggle("pieceIcons", "Ícone do tipo da peça")),
    ...of(["chess"], toggle("bigBoard", "Tabuleiro grande (xadrez)")),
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
    { value: wins("journey"), icon: "🧀", label: translate("Jornada do Rato") },
    { value: wins("puzzles"), icon: "🧩", label: translate("Enigmas resolvidos") },
    achievements,
  ];
}

export function boardSettings(game: Game): SettingsPage {
  return makeSettingsPage("", () => buildBoardSettingsItems(game), records, "icone_rei_claro");
}
