// What all nine sports share: athletes, one ball, court coordinates, steps of one length. x runs along the court with the
// net at 0, z across, y up from the ground; one unit is one block.
import { clamp } from "../../../core/maths";
import { Athlete, type AthleteInput, NO_INPUT } from "./athlete";
import { type MatchHost, otherTeam, type Pair, type Team } from "./match-host";
import type { RosterChar } from "./roster";

export const SPORTS_STEP = 1 / 120;

export interface Point {
  x: number;
  y: number;
  z: number;
}

/** Where a person meets the ball in the air, and in how many seconds to leap. */
export interface LeapCue {
  x: number;
  z: number;
  seconds: number;
}

/** The score of a sport in which it is more than a number a side. */
export interface ScoreCard {
  readonly turn: Team;
  readonly frames: number;
  frameNo(): number;
  totals(): Pair;
  marks(team: Team): readonly string[];
  card(team: Team): readonly (number | null)[];
}

/** Machines make their first plans within so many seconds, each at a moment of its own: if all planned in the same step,
 * the first team would always be a step ahead. */
const FIRST_PLANS = 0.2;
const APART = 0.55;
/** Sticks pushed less than this creep without turning the figure. */
const STEERED = 0.15;
const AIR_PACE = 0.75;

export abstract class BallSport {
  readonly athletes: readonly Athlete[];
  readonly ball = { p: { x: 0, y: 0, z: 0 }, v: { x: 0, y: 0, z: 0 }, was: { x: 0, y: 0, z: 0 } };
  state: "serve" | "rally" | "dead" = "serve";
  server: Athlete | null = null;
  /** Seconds since the server took the ball. */
  serveT = 0;
  lastTeam: Team | -1 = -1;
  last: Athlete | null = null;
  /** Touches since the serve, which counts. */
  rally = 0;
  /** The half of the court to serve from. */
  serveSide: 1 | -1 = 1;
  readonly scoreCard: ScoreCard | null = null;

  /** How strongly the ball is pulled down, in units/s². */
  protected abstract readonly G: number;
  /** Radius of the ball. */
  protected abstract readonly R: number;
  /** Speed factor of the ball. */
  protected readonly s: number;

  private readonly mark: Point = { x: 0, y: 0, z: 0 };
  private marked = false;
  private markAge = 0;
  private markRally = -1;
  private inputs: readonly Readonly<AthleteInput>[] = [];
  private readonly teams: Pair<readonly Athlete[]>;

  constructor(
    protected readonly host: MatchHost,
    chars: Readonly<Pair<readonly RosterChar[]>>,
  ) {
    this.s = host.speed;
    const side = (team: Team) => chars[team].map((char, slot) => new Athlete(char, team, slot));
    this.teams = [side(0), side(1)];
    this.athletes = this.teams.flat();
    for (const { ai } of this.athletes) ai.think = FIRST_PLANS * host.random();
  }

  /** Puts everybody and the ball on their places. A server's index beyond the team counts on from its first athlete. */
  abstract resetServe(team: Team, serverIndex?: number, keepFaults?: boolean): void;
  protected abstract stepAthlete(athlete: Athlete, input: Readonly<AthleteInput>, dt: number): void;
  protected abstract stepBall(dt: number): void;
  /** What the machine does with an athlete in this step: `this.fresh(athlete)`, filled, or NO_INPUT. */
  protected abstract think(athlete: Athlete, dt: number): Readonly<AthleteInput>;

  /** Where the ball will come down, for the mark on the ground. Worked out at each stroke and at every third question. */
  landing(): Readonly<Point> | null {
    if (this.state !== "rally") return null;
    if (this.markAge-- <= 0 || this.markRally !== this.rally) {
      this.markAge = 2;
      this.markRally = this.rally;
      const lands = this.foreseeLanding();
      this.marked = lands !== null;
      if (lands) {
        this.mark.x = lands.x;
        this.mark.y = Math.max(0, lands.y - this.R);
        this.mark.z = lands.z;
      }
    }
    return this.marked ? this.mark : null;
  }

  /** The ball's middle as it will come down; null when nothing is to be marked. Good until the next forecast. */
  protected foreseeLanding(): Readonly<Point> | null {
    return null;
  }

  /** While the ball waits for a person's leap; good until the next question. */
  leapCue(): Readonly<LeapCue> | null {
    return null;
  }

  /** Whether a player's athlete has the ball in hand, where that makes a difference. */
  carries(_player: number): boolean {
    return false;
  }

  /** Height of what lies under a point: a table, or the ground. */
  surfaceY(_x: number, _z: number): number {
    return 0;
  }

  /** `inputs` by the place that `human` names. */
  step(dt: number, inputs: readonly Readonly<AthleteInput>[]): void {
    this.inputs = inputs;
    Object.assign(this.ball.was, this.ball.p);
    for (const athlete of this.athletes) {
      athlete.tick(dt);
      const input = athlete.human >= 0 ? this.padOf(athlete) : this.think(athlete, dt);
      athlete.hitBuf = input.hit ? 0 : athlete.hitBuf + dt;
      this.stepAthlete(athlete, input, dt);
    }
    this.separate();
    this.stepBall(dt);
  }

  /** After a jump to new places, so that no picture shows the way there. */
  settle(): void {
    Object.assign(this.ball.was, this.ball.p);
    for (const { was, x, y, z } of this.athletes) Object.assign(was, { x, y, z });
  }

  team(team: Team): readonly Athlete[] {
    return this.teams[team];
  }

  /** The sign of x on a team's half. */
  side(team: Team): 1 | -1 {
    return team === 0 ? -1 : 1;
  }

  // For the sports.

  /** The ball goes to whoever serves, and nobody has touched it yet. */
  protected startServe(server: Athlete): void {
    this.server = server;
    this.state = "serve";
    this.serveT = 0;
    this.lastTeam = -1;
    this.last = null;
    this.rally = 0;
    this.holdBall(server);
  }

  /** Puts the ball into a server's hand. */
  protected holdBall(_server: Athlete): void {}

  /** What a person asks for now; nothing for the machine. */
  protected padOf(athlete: Athlete): Readonly<AthleteInput> {
    return this.inputs[athlete.human] ?? NO_INPUT;
  }

  /** The machine's record of an athlete, empty. */
  protected fresh(athlete: Athlete): AthleteInput {
    return Object.assign(athlete.command, NO_INPUT);
  }

  protected randomRange(from: number, to: number): number {
    return from + (to - from) * this.host.random();
  }

  /** -1 to 1, mostly near 0: every miss is this times its size. */
  protected bellNoise(): number {
    const { random } = this.host;
    return (random() + random() + random() - 1.5) / 1.5;
  }

  protected move(athlete: Athlete, x: number, z: number, dt: number, factor = 1): void {
    const length = Math.hypot(x, z);
    const pace = (athlete.speed * factor * (athlete.airborne ? AIR_PACE : 1)) / Math.max(1, length);
    athlete.x += x * pace * dt;
    athlete.z += z * pace * dt;
    const steered = length > STEERED;
    if (steered) athlete.face(x, z);
    else athlete.face(-this.side(athlete.team), 0);
    if (athlete.anim === "fight" || athlete.anim === "death") return;
    athlete.play(steered && !athlete.airborne ? "run" : "idle");
  }

  /** The speed that brings the ball from here to a point in so many seconds. */
  protected aim(from: Readonly<Point>, x: number, y: number, z: number, seconds: number): Point {
    return {
      x: (x - from.x) / seconds,
      y: (y - from.y + (this.G * seconds * seconds) / 2) / seconds,
      z: (z - from.z) / seconds,
    };
  }

  /** Height at which the ball will cross the net; infinite when it won't. */
  protected yAtNet(p: Readonly<Point>, v: Readonly<Point>): number {
    if (Math.abs(v.x) < 0.001 || Math.sign(-p.x) !== Math.sign(v.x)) return Number.POSITIVE_INFINITY;
    const seconds = -p.x / v.x;
    return p.y + v.y * seconds - (this.G * seconds * seconds) / 2;
  }

  /** Moves the ball on by one step and lets it fall. */
  protected fly(dt: number): void {
    const { p, v } = this.ball;
    v.y -= this.G * dt;
    p.x += v.x * dt;
    p.y += v.y * dt;
    p.z += v.z * dt;
  }

  protected placeBall(x: number, y: number, z: number): void {
    const { p, v } = this.ball;
    p.x = x;
    p.y = y;
    p.z = z;
    v.x = v.y = v.z = 0;
  }

  /** On the ground, from the athlete to the ball or another point. */
  protected distance(athlete: Athlete, to: { readonly x: number; readonly z: number } = this.ball.p): number {
    return Math.hypot(athlete.x - to.x, athlete.z - to.z);
  }

  /** Ends a rally, once. */
  protected end(team: Team, text: string): void {
    if (this.state !== "rally") return;
    this.state = "dead";
    if (text === "Ace!") this.host.count("ace", team);
    this.host.point(team, text);
  }

  protected rivals(athlete: Athlete): readonly Athlete[] {
    return this.teams[otherTeam(athlete.team)];
  }

  private separate(): void {
    const { athletes } = this;
    for (let i = 0; i < athletes.length; i++) {
      for (let j = i + 1; j < athletes.length; j++) {
        const a = athletes[i];
        const b = athletes[j];
        const distance = this.distance(a, b);
        if (distance <= 0.0001 || distance >= APART) continue;
        const push = (APART - distance) / 2 / distance;
        const dx = (b.x - a.x) * push;
        const dz = (b.z - a.z) * push;
        a.x -= dx;
        a.z -= dz;
        b.x += dx;
        b.z += dz;
      }
    }
  }
}

/** Keeps an athlete on its half, between two distances from the net. */
export function keepWithin(athlete: Athlete, side: 1 | -1, near: number, far: number, wide: number): void {
  athlete.x = side * clamp(side * athlete.x, near, far);
  athlete.z = clamp(athlete.z, -wide, wide);
}
