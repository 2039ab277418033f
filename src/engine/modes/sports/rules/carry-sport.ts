// What team games share in which an athlete can hold the ball. It decides who holds the ball, which athlete each
// player steers, and to whom a pass goes.
import { clamp } from "../../../core/maths";
import type { Athlete, AthleteInput } from "./athlete";
import { BallSport, type Spot } from "./ball-sport";
import type { Team } from "./match-host";

interface Player {
  /** The number of the player. */
  readonly input: number;
  readonly team: Team;
}

/** The signs of both ends of the court, for loops. */
export const ENDS = [1, -1] as const;

const SWITCH_SECONDS = 0.45;
/** By how much a mate must be nearer to the ball before a player's control moves to it. */
const CLEARLY_NEARER = 1;
/** Mates who are farther than this from every rival count as equally free. */
const FREE_DISTANCE = 9;
/** A stick points at somebody if it is pushed farther than this. */
const POINTS = 0.25;
/** A running machine stops this near to where it wants to go. */
const ARRIVED = 0.1;

export abstract class CarrySport extends BallSport {
  /** Seconds that the carrier has held the ball. */
  holdT = 0;
  /** Seconds for which nobody can take the loose ball. */
  protected lockT = 0;
  /** A standing machine sets off once it wants to go farther than this. If it did so at once, it would start and stop
   * in every step. */
  protected readonly setsOff: number = 0.35;

  private switchT = 0;
  private players: readonly Player[] | null = null;
  private readonly taken = new Set<Athlete>();
  private readonly spot: Spot = { x: 0, z: 0 };

  override step(dt: number, inputs: readonly Readonly<AthleteInput>[]): void {
    this.assignControl(dt);
    if (this.carrier) this.holdT += dt;
    super.step(dt, inputs);
  }

  override carries(player: number): boolean {
    return this.carrier?.human === player;
  }

  /** Gives the x that lies `x` in front of the middle, towards the end that a team attacks. */
  attackX(team: Team, x: number): number {
    return -this.side(team) * x;
  }

  /** Gives the athlete of a team who is nearest to the ball. */
  nearest(team: Team, machinesOnly = false): Athlete | null {
    let best: Athlete | null = null;
    for (const athlete of this.team(team)) {
      if (machinesOnly && athlete.human >= 0) continue;
      if (!best || this.distance(athlete) < this.distance(best)) best = athlete;
    }
    return best;
  }

  /** Gives the best mate for a pass: one who stands free and near `targetX`. */
  bestMate(athlete: Athlete, targetX: number): Athlete | null {
    let best: Athlete | null = null;
    let most = Number.NEGATIVE_INFINITY;
    for (const mate of this.team(athlete.team)) {
      if (mate === athlete) continue;
      let free = FREE_DISTANCE;
      for (const rival of this.rivals(athlete)) free = Math.min(free, this.distance(rival, mate));
      const score = free - 0.35 * Math.abs(targetX - mate.x);
      if (score <= most) continue;
      most = score;
      best = mate;
    }
    return best;
  }

  /** Steers a machine towards a point, and gives the distance to it. */
  goTo(athlete: Athlete, input: AthleteInput, x: number, z: number): number {
    const dx = x - athlete.x;
    const dz = z - athlete.z;
    const distance = Math.hypot(dx, dz);
    if (distance > (athlete.runs ? ARRIVED : this.setsOff)) {
      const push = (Math.min(1, 2.2 * distance) * (0.72 + 0.28 * athlete.skill)) / distance;
      input.x = dx * push;
      input.z = dz * push;
    }
    return distance;
  }

  /** Gives the point in front of an athlete at this distance. The next call changes the returned record. */
  protected heldSpot({ x, z, facing }: Athlete, ahead: number): Readonly<Spot> {
    const length = Math.hypot(facing.x, facing.z) || 1;
    this.spot.x = x + (facing.x / length) * ahead;
    this.spot.z = z + (facing.z / length) * ahead;
    return this.spot;
  }

  /** Gives the athlete at whom the player's stick points, or null when the stick rests. */
  protected pointedAt(athlete: Athlete, among: readonly Athlete[]): Athlete | null {
    const { x, z } = this.padOf(athlete);
    if (Math.hypot(x, z) <= POINTS) return null;
    let best: Athlete | null = null;
    let most = Number.NEGATIVE_INFINITY;
    for (const other of among) {
      if (other === athlete) continue;
      const along = (other.x - athlete.x) * x + (other.z - athlete.z) * z;
      const score = along / (this.distance(athlete, other) || 1);
      if (score <= most) continue;
      most = score;
      best = other;
    }
    return best;
  }

  /** Gives the mate at whom the player points, or else the best one. */
  protected passTarget(athlete: Athlete, targetX: number): Athlete | null {
    const pointed = athlete.human >= 0 ? this.pointedAt(athlete, this.team(athlete.team)) : null;
    return pointed ?? this.bestMate(athlete, targetX);
  }

  /** Gives the ball to an athlete. */
  protected give(athlete: Athlete): void {
    this.carrier = athlete;
    this.holdT = 0;
    this.touchedBy(athlete);
  }

  protected touchedBy(athlete: Athlete): void {
    this.lastTeam = athlete.team;
    this.last = athlete;
  }

  /** Takes the ball from its carrier. For `cooldown` seconds this athlete can't take it again, and for `lock` seconds
   * nobody can. */
  protected release(athlete: Athlete, cooldown: number, lock: number): void {
    this.carrier = null;
    this.touchedBy(athlete);
    athlete.cd = cooldown;
    this.lockT = lock;
  }

  /** Whether an athlete may take the loose ball if it is near enough. */
  protected abstract canTake(athlete: Athlete): boolean;

  /** Gives the athlete who takes a loose ball within this reach, or null. */
  protected taker(reach: number): Athlete | null {
    let best: Athlete | null = null;
    let least = reach;
    for (const athlete of this.athletes) {
      if (athlete.cd > 0 || !this.canTake(athlete)) continue;
      const distance = this.distance(athlete);
      if (distance >= least) continue;
      least = distance;
      best = athlete;
    }
    return best;
  }

  /** Puts an athlete in his place for a new round. He looks at the end that his team attacks. */
  protected lineUp(athlete: Athlete, x: number, z: number): void {
    Object.assign(athlete, { x, z, y: 0, vy: 0, dive: 0, winded: 0 });
    athlete.face(-this.side(athlete.team), 0);
    athlete.play("idle");
  }

  protected clampField(athlete: Athlete, x: number, z: number): void {
    athlete.x = clamp(athlete.x, -x, x);
    athlete.z = clamp(athlete.z, -z, z);
  }

  /** Turns an athlete to where his player points, and sends him off in that direction. If the player points nowhere,
   * the athlete goes where he looks. */
  protected dash(athlete: Athlete, input: Readonly<AthleteInput>, speed: number): void {
    const pushed = Math.hypot(input.x, input.z) > 0.2;
    const { x, z } = pushed ? input : athlete.facing;
    const length = Math.hypot(x, z) || 1;
    athlete.face(x / length, z / length);
    athlete.dvx = athlete.facing.x * speed;
    athlete.dvz = athlete.facing.z * speed;
  }

  /** Decides which athletes the players steer: the carrier of the team, or else the athlete who is clearly nearest to
   * the ball. */
  private assignControl(dt: number): void {
    this.players ??= this.athletes
      .filter(({ human }) => human >= 0)
      .map(({ human, team }) => ({ input: human, team }));
    this.switchT -= dt;
    this.taken.clear();
    for (const player of this.players) {
      const now = this.team(player.team).find(({ human }) => human === player.input) ?? null;
      const next = this.choose(player, now);
      if (!next) continue;
      this.taken.add(next);
      if (next === now) continue;
      if (now) now.human = -1;
      next.human = player.input;
      this.switchT = SWITCH_SECONDS;
    }
  }

  private choose({ input, team }: Player, now: Athlete | null): Athlete | null {
    let nearest: Athlete | null = null;
    for (const athlete of this.team(team)) {
      if (this.taken.has(athlete) || (athlete.human >= 0 && athlete.human !== input)) continue;
      if (athlete === this.carrier) return athlete;
      if (!nearest || this.distance(athlete) < this.distance(nearest)) nearest = athlete;
    }
    if (!nearest || !now) return nearest;
    const moves = this.switchT <= 0 && this.distance(nearest) < this.distance(now) - CLEARLY_NEARER;
    return moves ? nearest : now;
  }
}
