// What a match tells while it is played, and what it is told at its start. The rules know nothing else of the game.
import type { Rng } from "../../../core/random";

/** 0 plays on the negative x half and is the player's side, 1 is the other. */
export type Team = 0 | 1;
/** Team 0's and team 1's. */
export type Pair<T = number> = [T, T];

export function otherTeam(team: Team): Team {
  return team === 0 ? 1 : 0;
}

export interface SoundOptions {
  readonly vol?: number;
  readonly pitch?: number;
}

/** What the results table and the awards count. */
export type CountKind =
  | "ace"
  | "back"
  | "block"
  | "burn"
  | "catch"
  | "dive"
  | "dodge"
  | "dunk"
  | "goal"
  | "gutter"
  | "pass"
  | "shot"
  | "smash"
  | "spare"
  | "spike"
  | "steal"
  | "strike"
  | "tackle"
  | "three"
  | "turkey";

export interface MatchHost {
  /** All chance of a match: the same seed plays the same match again. */
  readonly random: Rng;
  /** Speed of the ball that the player likes: 0.8, 1 or 1.2. */
  readonly speed: number;
  /** Rackets of people strike by themselves when the ball is in reach. */
  readonly autoHit: boolean;
  /** Points, games, goals or frames to play. */
  readonly target: number;
  /** Of an athlete of the usual size. */
  readonly athleteH: number;
  sfx(name: string, fallback: string, options?: SoundOptions): void;
  /** Particles, in court coordinates. */
  burst(x: number, y: number, z: number, colour: string, count: number): void;
  shake(amount: number): void;
  /** A rally, goal or round ended, or a whole game of bowling. Team -1 is a fault that costs nothing. */
  point(team: Team | -1, text: string, value?: number): void;
  count(kind: CountKind, team: Team): void;
  /** A banner in the colour of whoever touched the ball last. */
  say(text: string, sub?: string, vars?: Readonly<Record<string, string | number>>): void;
  /** In seconds of the match's time. Ask whether your match still goes on. */
  waitThen(seconds: number, action: () => void): void;
}
