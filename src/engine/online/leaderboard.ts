// This build's leaderboard. It is off unless the game's folder has a leaderboard.json.
import { inNativeApp } from "../platform/native-app";
import {
  LeaderboardClient,
  type LeaderboardConfig,
  type ScoreEntry,
  type ScoreRow,
} from "./leaderboard-client";

const CONFIG_FILES = import.meta.glob<LeaderboardConfig>("@game/leaderboard.json", {
  eager: true,
  import: "default",
});

const client = new LeaderboardClient(Object.values(CONFIG_FILES)[0] ?? {});

export const leaderboardEnabled = client.enabled;

export function submitScore(entry: ScoreEntry): Promise<boolean> {
  return client.submitScore(entry);
}

export function fetchTopScores(limit?: number, day?: string): Promise<ScoreRow[]> {
  return client.fetchTopScores(limit, day);
}

export function platformKind(): "steam" | "android" | "mobile" | "web" {
  if ("steam" in window) return "steam";
  if (/android/i.test(navigator.userAgent)) return "android";
  return inNativeApp() ? "mobile" : "web";
}

/** Today's local date as "yyyymmdd", which is also the name of the daily challenge. */
export function todayStamp(): string {
  const now = new Date();
  const two = (part: number) => String(part).padStart(2, "0");
  return `${now.getFullYear()}${two(now.getMonth() + 1)}${two(now.getDate())}`;
}
