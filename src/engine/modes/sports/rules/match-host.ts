// What the rules of a sport get from the game at the start of a match, and what they report to it. They know nothing
// else of the game.
import type { Rng } from "../../../core/random";

/** Team 0 plays on the half with negative x, and is the player's side. */
export type Team = 0 | 1;
/** A value for team 0 and one for team 1. */
export type Pair<T = number> = [T, T];

export function otherTeam(team: Team): Team {
  return team === 0 ? 1 : 0;
}

export interface SoundOptions {
  readonly vol?: number;
  readonly pitch?: number;
}

/** The things that the results table and the achievements count. */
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
  /** All random numbers of a match. The same seed gives the same match. */
  readonly random: Rng;
  /** The speed of the ball that the player has chosen: 0.8, 1 or 1.2. */
  readonly speed: number;
  /** True when the rackets of people strike by themselves as soon as the ball is in reach. */
  readonly autoHit: boolean;
  /** The points, games, goals or frames that are needed. */
  readonly target: number;
  /** The height of an athlete of the usual size. */
  readonly athleteH: number;
  sfx(name: string, fallback: string, options?: SoundOptions): void;
  /** Shows sparks at a place on the court. */
  burst(x: number, y: number, z: number, colour: string, count: number): void;
  shake(amount: number): void;
  /** Reports that a rally, goal or round has ended, or a whole game of bowling. `team` is the winner, or -1 after a
   * fault that costs no point. */
  point(team: Team | -1, text: string, value?: number): void;
  /** Reports who has won a game of bowling, as soon as that is certain. `point` follows when the player has seen the last
   * ball's result. */
  decide(winner: Team): void;
  /** Counts something that a team has done. */
  count(kind: CountKind, team: Team): void;
  /** Shows a banner in the colour of the team that touched the ball last. */
  say(text: string, sub?: string, vars?: Readonly<Record<string, string | number>>): void;
  /** Runs the action after this many seconds of the match. The action must check whether it is still wanted. */
  waitThen(seconds: number, action: () => void): void;
}
