// The games that the hub offers, in its order, with what the player has done in each.
import type { Markup } from "../../../core/markup";
import { boardGameStats } from "../../../kit/board/board-stats";
import { translate } from "../../../texts/translate";
import type { BoardsConfig } from "../boards-host";
import { JOURNEY_META, journeyLine } from "../journey/records";
import { isDepthSolved, puzzlesLine } from "../puzzles/puzzles-store";

interface HubGame {
  readonly id: string;
  /** The id of the level with this game. */
  readonly level: string;
  readonly icon: string;
  readonly name: string;
  readonly desc: string;
  readonly sheet: string;
  /** The line that tells what the player has done in the game. */
  info(): string | Markup;
  /** Whether the records show a win that completes the level. */
  won(): boolean;
}

/** "12✓ 7✗ 2½" */
function boardStatsLine(game: string): string {
  const { played, wins, losses, draws } = boardGameStats(game);
  if (played === 0) return translate("novo!");
  return `${wins}✓ ${losses}✗${draws > 0 ? ` ${draws}½` : ""}`;
}

export const BOARD_GAMES: readonly HubGame[] = [
  {
    id: "chess",
    level: "tabuleiro",
    icon: "♚",
    name: "Xadrez",
    desc: "O clássico: 2 jogadores ou contra a máquina, com relógio e ranking.",
    sheet: "rei_claro",
    info: () => boardStatsLine("chess"),
    won: () => boardGameStats("chess").wins > 0,
  },
  {
    id: "checkers",
    level: "damas",
    icon: "⛀",
    name: "Damas",
    desc: "Regra brasileira: captura obrigatória pela maioria e dama voadora.",
    sheet: "dama_claro",
    info: () => boardStatsLine("checkers"),
    won: () => boardGameStats("checkers").wins > 0,
  },
  {
    id: "ludo",
    level: "ludo",
    icon: "🎲",
    name: "Ludo",
    desc: "De 2 a 4 jogadores (gente ou máquina): leve seus ratinhos até o centro.",
    sheet: "ludo_vermelho",
    info: () => boardStatsLine("ludo"),
    won: () => boardGameStats("ludo").wins > 0,
  },
  {
    id: "puzzles",
    level: "desafios",
    icon: "🧩",
    name: "Desafios",
    desc: "Enigmas de mate em 1 e em 2 e o Enigma do dia.",
    sheet: "bispo_claro",
    info: puzzlesLine,
    won: isDepthSolved,
  },
  {
    id: "journey",
    level: "jornada",
    icon: "🧀",
    name: "Jornada do Rato",
    desc: "Roguelike de xadrez: atravesse o reino, recrute peças estranhas e derrote o Gato Rei.",
    sheet: "ninja_claro",
    info: journeyLine,
    won: () => JOURNEY_META.get().wins > 0,
  },
];

/** Whether the player has won this game. The hub counts as won with any of its games. */
export function hasWonBoard(game: BoardsConfig["game"]): boolean {
  return BOARD_GAMES.some(({ id, won }) => (id === game || game === "hub") && won());
}
