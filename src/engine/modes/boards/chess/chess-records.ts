// The finished games of chess on this device, and the players in the order of their wins.
import { amount, fields, listOf, moment, oneOf } from "../../../core/checks";
import { STRENGTHS } from "../../../kit/board/strength";
import { storageKey } from "../../../platform/config";
import { StoredRecord } from "../../../platform/stored-record";
import { chessText } from "./chess-text";

export interface ChessMatchRecord {
  /** When the game ended, in milliseconds. */
  date: number;
  /** "2p", or "ai-" and the level. */
  mode: string;
  light: string;
  dark: string;
  winner: 1 | -1 | 0;
  /** The reason as it was shown, in the language of that day. */
  reason: string;
  /** Length of the game in seconds. */
  time: number;
  /** Moves as players count them: a light and a dark one together are one. */
  moves: number;
  /** Minutes on each clock at the start; 0 for no clocks. */
  clock: number;
  /** Whether the loser gave up. */
  resigned: boolean;
}

const KEPT = 300;
const RANKED = 10;

const NOBODY: ChessMatchRecord = {
  date: 0,
  mode: "2p",
  light: "",
  dark: "",
  winner: 0,
  reason: "",
  time: 0,
  moves: 0,
  clock: 0,
  resigned: false,
};
const count = amount(0);

const CHESS_MATCHES = new StoredRecord(
  storageKey("chess.matches"),
  "earned",
  listOf(
    fields(NOBODY, { date: moment, winner: oneOf([0, 1, -1]), time: count, moves: count, clock: count }),
  ),
);

/** All stored games, oldest first. */
export function loadMatches(): readonly ChessMatchRecord[] {
  return CHESS_MATCHES.get();
}

/** Stores a game. Returns its place among the fastest wins, 1 to 10, or 0. */
export function recordMatch(record: ChessMatchRecord): number {
  let place = 0;
  CHESS_MATCHES.change((list) => {
    const all = [...list, record];
    place = fastestWins(all).indexOf(record) + 1;
    return all.slice(-KEPT);
  });
  return place <= RANKED ? place : 0;
}

export function clearMatches(): void {
  CHESS_MATCHES.erase();
}

/** Whether a win may count among the fastest ones. A win because the other player gave up doesn't. */
function isEarned({ resigned, winner }: ChessMatchRecord): boolean {
  return winner !== 0 && !resigned;
}

export function fastestWins(list: readonly ChessMatchRecord[]): ChessMatchRecord[] {
  return list.filter(isEarned).sort((a, b) => a.time - b.time || a.moves - b.moves);
}

export interface PlayerScore {
  readonly name: string;
  wins: number;
  losses: number;
  draws: number;
  /** Seconds of the fastest win. */
  best: number | null;
}

/** The players in the order of their wins. Of two with equal wins, the one with fewer losses comes first. */
export function playerScores(list: readonly ChessMatchRecord[]): PlayerScore[] {
  const players = new Map<string, PlayerScore>();
  const of = (name: string): PlayerScore => {
    const known = players.get(name) ?? { name, wins: 0, losses: 0, draws: 0, best: null };
    players.set(name, known);
    return known;
  };
  for (const match of list) {
    if (match.winner === 0) {
      of(match.light).draws++;
      of(match.dark).draws++;
    } else {
      const winner = of(winnerName(match));
      winner.wins++;
      if (isEarned(match)) winner.best = Math.min(winner.best ?? match.time, match.time);
      of(loserName(match)).losses++;
    }
  }
  return [...players.values()].sort((a, b) => b.wins - a.wins || a.losses - b.losses);
}

export function winnerName({ winner, light, dark }: ChessMatchRecord): string {
  return winner > 0 ? light : dark;
}

export function loserName({ winner, light, dark }: ChessMatchRecord): string {
  return winner > 0 ? dark : light;
}

export function matchModeLabel(mode: string): string {
  if (mode === "2p") return chessText("mode2p");
  const level = STRENGTHS.find((strength) => mode === `ai-${strength}`) ?? "medium";
  return `${chessText("modeAi")} · ${chessText(level)}`;
}
