// What all nine sports share: athletes, one ball, the court's axes, and steps of one length. x runs along the court
// from the net at 0, z runs across it, and y is the height above the ground. One unit is one block of the world.
import { clamp } from "../../../core/maths";
import { Athlete, type AthleteInput, NO_INPUT } from "./athlete";
import { type MatchHost, otherTeam, type Pair, type Team } from "./match-host";
import type { RosterChar } from "./roster";

export const SPORTS_STEP = 1 / 120;

/** A place or a speed. */
export interface Vector {
  x: number;
  y: number;
  z: number;
}

/** A place on the ground. */
export interface Spot {
  x: number;
  z: number;
}

/** The place and the speed of a ball, or of a copy that is used for a forecast. */
export interface Ball {
  readonly p: Vector;
  readonly v: Vector;
}

/** Where a person can meet the ball in the air, and in how many seconds he must jump. */
export interface LeapCue {
  x: number;
  z: number;
  seconds: number;
}

/** The score of a sport that needs more than one number for each side. `card` gives the running totals by frame. */
export interface ScoreCard {
  readonly turn: Team;
  readonly frames: number;
  frameNo(): number;
  totals(): Pair;
  marks(team: Team): readonly string[];
  card(team: Team): readonly (number | null)[];
}

/** Each machine makes its first plan at a random moment within this many seconds. If all planned in the same step, the
 * first team would always be a step ahead. */
const FIRST_PLANS = 0.2;
const APART = 0.55;
/** If the stick is pushed less than this, the athlete moves slowly without turning. */
const STEERED = 0.15;
const AIR_PACE = 0.75;

export abstract class BallSport {
  readonly athletes: readonly Athlete[];
  readonly ball = { p: { x: 0, y: 0, z: 0 }, v: { x: 0, y: 0, z: 0 }, was: { x: 0, y: 0, z: 0 } };
  /** "dead" is the time after a rally, until the next serve. */
  state: "serve" | "rally" | "dead" = "serve";
  server: Athlete | null = null;
  /** Seconds since the server has held the ball. */
  serveT = 0;
  /** The team that touched the ball last, or -1 after a new serve has begun. */
  lastTeam: Team | -1 = -1;
  last: Athlete | null = null;
  /** The athlete who runs with the ball, or null. Only some sports allow that. */
  carrier: Athlete | null = null;
  /** The number of touches in this rally, with the serve. */
  rally = 0;
  /** The half of the court from which the server serves: the sign of its z. */
  serveSide: 1 | -1 = 1;
  readonly scoreCard: ScoreCard | null = null;

  /** How strongly the ball is pulled down, in units/s². */
  protected abstract readonly G: number;
  /** The radius of the ball. */
  protected abstract readonly R: number;
  /** The speed of the ball that the player has chosen, as a factor. */
  protected readonly s: number;

  private readonly mark: Vector = { x: 0, y: 0, z: 0 };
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

  /** Puts all athletes and the ball in their places for a serve. `serverIndex` tells which athlete serves. If it is
   * larger than the team, counting begins again at the first athlete. */
  abstract resetServe(team: Team, serverIndex?: number, keepFaults?: boolean): void;
  protected abstract stepAthlete(athlete: Athlete, input: Readonly<AthleteInput>, dt: number): void;
  /** Moves the ball on, and decides what it touches. */
  protected abstract stepBall(dt: number): void;
  /** Gives what the machine wants an athlete to do in this step. It must be the record that `fresh` gives, or
   * NO_INPUT. */
  protected abstract think(athlete: Athlete, dt: number): Readonly<AthleteInput>;

  /** Gives where the ball will come down, for the mark on the ground, or null. It is calculated after each touch and
   * otherwise at every third call. */
  landing(): Readonly<Vector> | null {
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

  /** Calculates where the middle of the ball will be when it comes down. Gives null when there should be no mark. The
   * next forecast changes the returned record. */
  protected foreseeLanding(): Readonly<Vector> | null {
    return null;
  }

  /** Gives when and where a person should jump for the ball, or null. The next call changes the returned record. */
  leapCue(): Readonly<LeapCue> | null {
    return null;
  }

  /** Whether this player's athlete holds the ball. Only sports in which that changes the buttons answer it. */
  carries(_player: number): boolean {
    return false;
  }

  /** Whether a press of this player's hit button does something now. Only sports in which the players take turns answer
   * it. */
  awaitsHit(_player: number): boolean {
    return true;
  }

  /** Gives the height of what is below a point: a table, or the ground. */
  surfaceY(_x: number, _z: number): number {
    return 0;
  }

  /** Moves everything on by one step. `inputs` has one record for each player, and `human` is the index in it. */
  step(dt: number, inputs: readonly Readonly<AthleteInput>[]): void {
    this.inputs = inputs;
    const { carrier, rally } = this;
    Object.assign(this.ball.was, this.ball.p);
    for (const athlete of this.athletes) {
      athlete.tick(dt);
      const input = athlete.human >= 0 ? this.padOf(athlete) : this.think(athlete, dt);
      athlete.hitBuf = input.hit ? 0 : athlete.hitBuf + dt;
      this.stepAthlete(athlete, input, dt);
    }
    this.separate();
    // Somebody else may take the ball, or it may bounce back, within this step.
    this.showStrike(carrier, rally);
    const touches = this.rally;
    this.stepBall(dt);
    this.showStrike(null, touches);
  }

  /** Must be called after athletes or ball were put in new places. Otherwise they would be seen moving there. */
  settle(): void {
    Object.assign(this.ball.was, this.ball.p);
    for (const { was, x, y, z } of this.athletes) Object.assign(was, { x, y, z });
  }

  team(team: Team): readonly Athlete[] {
    return this.teams[team];
  }

  /** Gives the sign of x on this team's half. */
  side(team: Team): 1 | -1 {
    return team === 0 ? -1 : 1;
  }

  /** Lets the figure strike of whoever has thrown or struck the ball. `carrier` and `rally` are those of before. */
  private showStrike(carrier: Athlete | null, rally: number): void {
    const { ball, last } = this;
    const thrown = carrier !== null && carrier === last && this.carrier === null;
    if (!last || !(thrown || this.rally > rally)) return;
    const { p, v } = ball;
    last.strike(v.x, v.z);
    last.reachFor(p.x, p.y, p.z);
  }

  // What the single sports use.

  /** Gives the ball to the server. Nobody has touched it yet. */
  protected startServe(server: Athlete): void {
    this.server = server;
    this.state = "serve";
    this.serveT = 0;
    this.lastTeam = -1;
    this.last = null;
    this.rally = 0;
    this.holdBall(server);
  }

  /** Puts the ball into the server's hand. */
  protected holdBall(_server: Athlete): void {}

  /** Gives what the person who steers this athlete wants. For a machine, that is nothing. */
  protected padOf(athlete: Athlete): Readonly<AthleteInput> {
    return this.inputs[athlete.human] ?? NO_INPUT;
  }

  /** Gives the athlete's input record for the machine to fill. */
  protected fresh(athlete: Athlete): AthleteInput {
    return Object.assign(athlete.command, NO_INPUT);
  }

  protected randomRange(from: number, to: number): number {
    return from + (to - from) * this.host.random();
  }

  /** Gives a random number from -1 to 1, which is mostly near 0. Errors of strokes are multiplied by it. */
  protected bellNoise(): number {
    const { random } = this.host;
    return (random() + random() + random() - 1.5) / 1.5;
  }

  /** The side to which a standing athlete looks: -1 or 1. */
  protected ahead({ team }: Athlete): number {
    return -this.side(team);
  }

  /** Lets an athlete run. `factor` changes the usual speed. */
  protected move(athlete: Athlete, x: number, z: number, dt: number, factor = 1): void {
    const length = Math.hypot(x, z);
    const pace = (athlete.speed * factor * (athlete.airborne ? AIR_PACE : 1)) / Math.max(1, length);
    athlete.x += x * pace * dt;
    athlete.z += z * pace * dt;
    const steered = length > STEERED;
    if (steered) athlete.face(x, z);
    else athlete.face(this.ahead(athlete), 0);
    athlete.stride(steered && !athlete.airborne);
  }

  /** Gives the speed that brings the ball from `from` to a point in this many seconds. */
  protected aim(from: Readonly<Vector>, x: number, y: number, z: number, seconds: number): Vector {
    return {
      x: (x - from.x) / seconds,
      y: (y - from.y + (this.G * seconds * seconds) / 2) / seconds,
      z: (z - from.z) / seconds,
    };
  }

  /** Gives the height at which the ball will cross the net, or infinity when it won't cross it. */
  protected yAtNet(p: Readonly<Vector>, v: Readonly<Vector>): number {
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

  /** Gives the distance on the ground from the athlete to the ball or another point. */
  protected distance(athlete: Athlete, to: { readonly x: number; readonly z: number } = this.ball.p): number {
    return Math.hypot(athlete.x - to.x, athlete.z - to.z);
  }

  /** Ends the rally. `team` is the winner. A rally can end only once. */
  protected end(team: Team, text: string): void {
    if (this.state !== "rally") return;
    this.state = "dead";
    if (text === "Ace!") this.host.count("ace", team);
    this.host.point(team, text);
  }

  protected rivals(athlete: Athlete): readonly Athlete[] {
    return this.teams[otherTeam(athlete.team)];
  }

  /** Pushes athletes apart who stand in the same place. */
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

/** Keeps an athlete on one half, between two distances from the net, and near the middle. */
export function keepWithin(athlete: Athlete, side: 1 | -1, near: number, far: number, wide: number): void {
  athlete.x = side * clamp(side * athlete.x, near, far);
  athlete.z = clamp(athlete.z, -wide, wide);
}
