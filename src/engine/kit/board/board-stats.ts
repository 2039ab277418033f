// Won and lost games of each board game.
import { amount, fields, tableOf } from "../../core/checks";
import { storageKey } from "../../platform/config";
import { StoredRecord } from "../../platform/stored-record";

export interface GameStats {
  played: number;
  wins: number;
  losses: number;
  draws: number;
}

/** How a game ended. "played" is one that nobody won or lost for the records, such as a game between two people. */
export type Outcome = "win" | "loss" | "draw" | "played";

const NOTHING: GameStats = { played: 0, wins: 0, losses: 0, draws: 0 };
const COUNTERS = { win: "wins", loss: "losses", draw: "draws" } as const;
const count = amount(0);

const BOARD_STATS = new StoredRecord(
  storageKey("boardgames.stats"),
  "earned",
  tableOf(fields(NOTHING, { played: count, wins: count, losses: count, draws: count })),
);

export function boardGameStats(game: string): Readonly<GameStats> {
  return BOARD_STATS.get()[game] ?? NOTHING;
}

export function recordBoardResult(game: string, outcome: Outcome): void {
  BOARD_STATS.change((all) => {
    const stats = { ...NOTHING, ...all[game] };
    stats.played++;
    if (outcome !== "played") stats[COUNTERS[outcome]]++;
    return { ...all, [game]: stats };
  });
}
