// A simulated person who plays a sport: sees late, runs to slightly wrong places, and presses when a beginner or a
// practised player would.
import type { Rng } from "../../../src/engine/core/random";
import { toCourt } from "../../../src/engine/modes/sports/match/court-fit";
import { type Athlete, type AthleteInput, makeInput } from "../../../src/engine/modes/sports/rules/athlete";
import type { BallSport } from "../../../src/engine/modes/sports/rules/ball-sport";
import type { Team } from "../../../src/engine/modes/sports/rules/match-host";
import type { MatchPilot } from "../../../src/engine/modes/sports/rules/play-match";

export interface Habits {
  /** Seconds until the person sees what happens. */
  readonly late: number;
  /** How far places are misjudged, in units. */
  readonly slip: number;
  /** Share of the balls for which the person presses the button. */
  readonly press: number;
  /** Whether the person holds the button down all the time. */
  readonly holds?: boolean;
  /** Share of the balls that the person catches or jumps for. */
  readonly grab: number;
  /** Whether the person aims with the stick. */
  readonly aims: boolean;
  /** Seconds between two decisions. */
  readonly think: number;
}

const PEOPLE = {
  beginner: { late: 0.4, slip: 0.45, press: 0.1, grab: 0.4, aims: false, think: 0.3 },
  player: { late: 0.25, slip: 0.2, press: 0.6, grab: 0.7, aims: true, think: 0.15 },
  expert: { late: 0.18, slip: 0.08, press: 0.95, grab: 0.95, aims: true, think: 0.08 },
  /** A beginner who has found out that the button may be held down. */
  holder: { late: 0.4, slip: 0.45, press: 0, grab: 0.4, aims: false, think: 0.3, holds: true },
} satisfies Record<string, Habits>;
export type PersonKind = keyof typeof PEOPLE;

/** What the person steers with. Keys push fully or not at all, in the eight directions of the screen. */
export const HANDS = ["stick", "keys"] as const;
export type Hands = (typeof HANDS)[number];

/** Least seconds for which a finger stays on the same keys. */
const KEY_SECONDS = 0.08;
/** A weaker push than this leads to no key. */
const LEAST_PUSH = 0.4;
const EIGHTH = Math.PI / 4;

interface Spot {
  readonly x: number;
  readonly z: number;
}

/** How people play one sport. It fills the person's input, which is empty at first. */
export type Tactics<M extends BallSport = BallSport> = {
  play(match: M, me: Athlete, person: Person, input: AthleteInput, dt: number): void;
}["play"];

export class Person implements MatchPilot {
  readonly how: Habits;
  /** Seconds since anybody has touched the ball. */
  since = 0;
  /** How far this ball is misjudged along x, and below, along z. */
  slipX = 0;
  slipZ = 0;
  /** Whether the person presses the button for this ball, and below, whether he catches it. */
  ready = false;
  grabs = false;
  /** Where the person aims, from -1 to 1. It is drawn again for each ball. */
  aim = 0;
  /** The place to which the person runs until the next decision. */
  goal: Spot | null = null;

  private plan = 0;
  private seen = -1;
  /** The keys that are held, to the right and up on the screen, and the time since they were pressed. */
  private readonly keys = { x: 0, z: 0, since: 0 };
  private readonly input = makeInput();
  private readonly memory: { x: number; y: number; z: number }[] = [];

  constructor(
    kind: PersonKind,
    private readonly tactics: Tactics,
    readonly random: Rng,
    private readonly hands: Hands,
    /** The camera's yaw. */
    private readonly yaw: number,
    private readonly player: Team,
  ) {
    this.how = PEOPLE[kind];
  }

  read(match: BallSport, dt: number): Readonly<AthleteInput> {
    const input = Object.assign(this.input, makeInput());
    const me = match.athletes.find(({ human }) => human === this.player);
    if (!me) return input;
    if (match.rally !== this.seen) this.judge(match.rally);
    this.since += dt;
    this.plan -= dt;
    this.tactics(match, me, this, input, dt);
    if (this.hands === "keys") this.pressKeys(input, dt);
    return input;
  }

  /** Whether it is time for a new decision where to run. */
  plans(): boolean {
    if (this.plan > 0) return false;
    this.plan = this.how.think;
    return true;
  }

  /** The ball as it was when the person saw it. Call it once in each step. */
  eye({ ball }: BallSport, dt: number): Readonly<{ x: number; y: number; z: number }> {
    this.memory.push({ ...ball.p });
    return this.memory.length > Math.max(1, Math.round(this.how.late / dt))
      ? this.memory.shift()!
      : this.memory[0];
  }

  /** Whether to press now, for a person who presses `rate` times a second. */
  taps(rate: number, dt: number): boolean {
    return this.random() < rate * dt;
  }

  run(me: Athlete, input: AthleteInput, to: Spot | null): void {
    if (!to) return;
    const dx = to.x - me.x;
    const dz = to.z - me.z;
    const distance = Math.hypot(dx, dz);
    if (distance <= 0.12) return;
    const push = Math.min(1, 3 * distance) / distance;
    input.x = dx * push;
    input.z = dz * push;
  }

  bell(): number {
    return (this.random() + this.random() + this.random() - 1.5) / 1.5;
  }

  private pressKeys(input: AthleteInput, dt: number): void {
    const { keys, yaw } = this;
    keys.since += dt;
    if (keys.since >= KEY_SECONDS) {
      toCourt(input, yaw);
      const pushes = Math.hypot(input.x, input.z) > LEAST_PUSH;
      const angle = Math.round(Math.atan2(input.z, input.x) / EIGHTH) * EIGHTH;
      const x = pushes ? Math.round(Math.cos(angle)) : 0;
      const z = pushes ? Math.round(Math.sin(angle)) : 0;
      if (x !== keys.x || z !== keys.z) Object.assign(keys, { x, z, since: 0 });
    }
    input.x = keys.x;
    input.z = keys.z;
    toCourt(input, yaw);
  }

  private judge(rally: number): void {
    this.seen = rally;
    this.since = 0;
    this.slipX = this.bell() * this.how.slip;
    this.slipZ = this.bell() * this.how.slip;
    this.ready = this.random() < this.how.press;
    this.grabs = this.random() < this.how.grab;
    this.aim = this.random() * 2 - 1;
  }
}

export function far(from: Spot, to: Spot): number {
  return Math.hypot(from.x - to.x, from.z - to.z);
}
