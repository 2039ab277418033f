// The state of a match, and the calls by which it reports what happens. The files of the rules read and change the
// state; `StrikeMatch` steps it.
import type { Rng } from "../../../core/random";
import type { Vec3 } from "../../../level/level-def";
import type { StrikeAgent } from "./agent";
import type { StrikeArena } from "./arena";
import type { ArenaSite, Breakable, Side } from "./arena-things";
import type { KillerId, WeaponId } from "./weapons";

export const STRIKE_MODES = {
  bomb3: { name: "Cheesebomb 3x3", size: 3, bomb: true, info: "Primeiro a {n} rodadas" },
  bomb5: { name: "Cheesebomb 5x5", size: 5, bomb: true, info: "Primeiro a {n} rodadas" },
  mayhem: { name: "Mayhem 10x10", size: 10, bomb: false, info: "Mata-mata com renascer" },
} as const;

export interface StrikeMatchConfig {
  readonly mode: keyof typeof STRIKE_MODES;
  readonly roundsToWin: number;
  /** Seconds for buying. All times here are in seconds. */
  readonly buyTime: number;
  readonly roundTime: number;
  readonly bombTime: number;
  readonly plantTime: number;
  readonly defuseTime: number;
  readonly mayhemKills: number;
  readonly mayhemTime: number;
}

export type HitKind = "world" | "break" | "agent" | "head" | "none";

export interface StrikeGrenade {
  readonly pos: Vec3;
  readonly vel: Vec3;
  /** Seconds to the explosion. */
  t: number;
  readonly owner: StrikeAgent;
}

export interface StrikeBomb {
  state: "carried" | "dropped" | "planted" | "defused" | "exploded";
  carrier: StrikeAgent | null;
  readonly pos: Vec3;
  /** Seconds to the explosion, once the bomb is planted. */
  timer: number;
  site: ArenaSite | null;
  /** Seconds of defusing that are kept for the next attempt. */
  saved: number;
}

/** Called for what can be seen and heard of a match. Points are valid only during the call. Texts are source texts. */
export interface StrikeFx {
  shot(shooter: StrikeAgent, from: Vec3, to: Vec3, weapon: WeaponId, kind: HitKind): void;
  hurt(victim: StrikeAgent, attacker: StrikeAgent, amount: number, head: boolean): void;
  kill(killer: StrikeAgent | null, victim: StrikeAgent, weapon: KillerId, head: boolean): void;
  broke(breakable: Breakable): void;
  sound(key: string, at: Vec3 | null, volume: number, fallback: string): void;
  explode(center: Vec3, big: boolean): void;
  message(
    title: string,
    colour: string,
    sub?: string,
    vars?: Readonly<Record<string, string | number>>,
  ): void;
  roundEnd(team: 0 | 1, reason: string): void;
  matchEnd(team: 0 | 1): void;
  nade(grenade: StrikeGrenade, remove: boolean): void;
}

export interface MatchRecord {
  readonly cfg: StrikeMatchConfig;
  readonly arena: StrikeArena;
  readonly fx: StrikeFx;
  /** All agents, added before the start. The player is always in team 0. */
  readonly agents: StrikeAgent[];
  readonly bombMode: boolean;
  /** Rounds won by each team, or kills in the long fight. */
  readonly score: [number, number];
  readonly round: number;
  /** Number of the last round before the teams change sides. */
  readonly halfRound: number;
  readonly phase: "buy" | "live" | "post" | "end";
  readonly time: number;
  readonly winner: 0 | 1 | null;
  readonly bomb: StrikeBomb;
  readonly nades: StrikeGrenade[];
  /** Whether the bomb has been planted in this round, even if it was defused since. */
  planted: boolean;
  /** Seconds to the next check of who sees whom, and below, to the bomb's next beep. */
  visT: number;
  beepT: number;
  /** The weapon that the player gets when he comes back in the long fight. */
  readonly mayhemPick: WeaponId;
  readonly rnd: Rng;
  /** Random numbers for the bots' decisions alone. So the same commands give the same match. */
  readonly botRnd: Rng;
  sideOf(agent: StrikeAgent): Side;
  teamOf(side: Side): 0 | 1;
  /** The direction from this place towards the middle of the map. */
  yawInward(x: number, z: number): number;
  endRound(team: 0 | 1, reason: string): void;
}
