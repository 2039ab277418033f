// Team games in which one athlete at a time holds the ball: who carries it, whom each player steers, how machines run and
// choose their mates.
import { clamp } from "../../../core/maths";
import type { Athlete, AthleteInput } from "./athlete";
import { BallSport } from "./ball-sport";
import type { Team } from "./match-host";

interface Player {
  /** Place of the input record. */
  readonly input: number;
  readonly team: Team;
}

export interface Spot {
  x: number;
  z: number;
}

/** Both ends of a court, for loops over them. */
export const ENDS = [1, -1] as const;

const SWITCH_SECONDS = 0.45;
/** By how much a mate must be nearer to the ball before a player's control moves to it. */
const CLEARLY_NEARER = 1;
/** Mates farther than this from every rival are equally free. */
const FREE_DISTANCE = 9;
/** A stick pushed further than this points at somebody. */
const POINTS = 0.25;

export abstract class CarrySport extends BallSport {
  carrier: Athlete | null = null;
  /** Seconds that the carrier has held the ball. */
  holdT = 0;
  /** While it runs nobody picks the loose ball up. */
  protected lockT = 0;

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

  /** The end that a team attacks, for half a length. */
  attackX(team: Team, x: number): number {
    return -this.side(team) * x;
  }

  /** Of a team, whoever is nearest to the ball. */
  nearest(team: Team, machinesOnly = false): Athlete | null {
    let best: Athlete | null = null;
    for (const athlete of this.team(team)) {
      if (machinesOnly && athlete.human >= 0) continue;
      if (!best || this.distance(athlete) < this.distance(best)) best = athlete;
    }
    return best;
  }

  /** Free, and far up the court. */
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

  /** Steers a machine toward a point; answers how far that is. */
  goTo(athlete: Athlete, input: AthleteInput, x: number, z: number): number {
    const dx = x - athlete.x;
    const dz = z - athlete.z;
    const distance = Math.hypot(dx, dz);
    if (distance > 0.1) {
      const push = (Math.min(1, 2.2 * distance) * (0.72 + 0.28 * athlete.skill)) / distance;
      input.x = dx * push;
      input.z = dz * push;
    }
    return distance;
  }

  /** The point so far ahead of an athlete. Good until the next question. */
  protected heldSpot({ x, z, facing }: Athlete, ahead: number): Readonly<Spot> {
    const length = Math.hypot(facing.x, facing.z) || 1;
    this.spot.x = x + (facing.x / length) * ahead;
    this.spot.z = z + (facing.z / length) * ahead;
    return this.spot;
  }

  /** Whom the player's stick points at; null when it rests. */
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

  protected passTarget(athlete: Athlete, targetX: number): Athlete | null {
    const pointed = athlete.human >= 0 ? this.pointedAt(athlete, this.team(athlete.team)) : null;
    return pointed ?? this.bestMate(athlete, targetX);
  }

  protected give(athlete: Athlete): void {
    this.carrier = athlete;
    this.holdT = 0;
    this.touchedBy(athlete);
  }

  protected touchedBy(athlete: Athlete): void {
    this.lastTeam = athlete.team;
    this.last = athlete;
  }

  /** `cooldown` is how long the athlete can't take the ball again, `lock` how long nobody can. */
  protected release(athlete: Athlete, cooldown: number, lock: number): void {
    this.carrier = null;
    this.touchedBy(athlete);
    athlete.cd = cooldown;
    this.lockT = lock;
  }

  /** Whether an athlete who is near enough may take the loose ball. */
  protected abstract canTake(athlete: Athlete): boolean;

  /** Who takes a loose ball that comes within reach. */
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

  /** To a place of a new round, looking at the end that is attacked. */
  protected lineUp(athlete: Athlete, x: number, z: number): void {
    Object.assign(athlete, { x, z, y: 0, vy: 0, dive: 0 });
    athlete.face(-this.side(athlete.team), 0);
    athlete.play("idle");
  }

  protected clampField(athlete: Athlete, x: number, z: number): void {
    athlete.x = clamp(athlete.x, -x, x);
    athlete.z = clamp(athlete.z, -z, z);
  }

  /** Turns an athlete to where its player points, or leaves it as it looks, and sends it off that way. */
  protected dash(athlete: Athlete, input: Readonly<AthleteInput>, speed: number): void {
    const pushed = Math.hypot(input.x, input.z) > 0.2;
    const { x, z } = pushed ? input : athlete.facing;
    const length = Math.hypot(x, z) || 1;
    athlete.face(x / length, z / length);
    athlete.dvx = athlete.facing.x * speed;
    athlete.dvz = athlete.facing.z * speed;
  }

  /** Each player steers the carrier of the team, or else whoever is clearly nearest to the ball. */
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
