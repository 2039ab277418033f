// Basketball on a court with two hoops. A random number decides whether a shot goes in, as soon as the ball leaves
// the hand. Then the ball flies where it must.
import { clamp } from "../../../core/maths";
import type { Athlete, AthleteInput } from "./athlete";
import { BasketMachine, keenness } from "./basket-machine";
import { CarrySport, ENDS } from "./carry-sport";
import { otherTeam, type Team } from "./match-host";

/** Half the length and half the width of the court. The marked zone before each hoop begins at the end of the court,
 * is `key` long, and `keyWidth` is half its width. */
export const COURT = { length: 8.5, width: 5, key: 4.3, keyWidth: 1.5 };
/** `x` is the hoop's distance from the middle of the court. Shots from farther than `three`, measured on the floor,
 * bring three points. */
export const HOOP = { x: 7.3, height: 2.6, radius: 0.36, three: 4.4 };
/** Where the ball bounces back. Even in a corner, somebody must be able to reach it. */
const WALLS = { x: 8.74, z: 5.24 };
const BOARD = { face: 7.69, half: 0.95, low: 2.45, high: 3.55 };

const BALL = 0.22;
const LEAP_GRAVITY = 26;
const DUNK_RANGE = 1.8;
/** The lowest probability that a throw goes in. Who throws from everywhere should seldom score. */
const LEAST = { ofPeople: 0.06, ofMachines: 0.25 };
const DRIBBLE = { ahead: 0.38, pace: 8.5, height: 0.85 };
const LUNGE = { seconds: 0.25, speed: 6.5, rest: 0.3, reach: 0.8 };
const SPRINT = { seconds: 0.5, factor: 1.35 };
/** The places of the athletes across the court at the beginning, by slot: of the team with the ball, and of the other
 * one. */
const LANES = { with: [0, -2.2, 2.2], without: [0, -1.8, 1.8] };

/** A shot that is in the air. */
export interface Flight {
  readonly team: Team;
  readonly shooter: Athlete;
  readonly value: 2 | 3;
  readonly dunk: boolean;
  /** True once the ball has scored, touched something, or was blocked. */
  done: boolean;
}

export class BasketSport extends CarrySport {
  flight: Flight | null = null;

  protected readonly R = BALL;
  protected readonly G = 12 * this.s ** 2;
  private dribbleT = 0;
  /** Seconds left of each athlete's sprint. */
  private readonly boost = new Map<Athlete, number>();
  private readonly machine = new BasketMachine(this, HOOP.x, this.host.random);

  resetServe(team: Team): void {
    for (const athlete of this.athletes) {
      const { slot } = athlete;
      const starts = athlete.team === team;
      athlete.ai.judged = -1;
      const x = starts ? HOOP.x - 2 * slot : 2.5 + 1.2 * slot;
      this.lineUp(athlete, this.side(athlete.team) * x, LANES[starts ? "with" : "without"][slot]);
    }
    const first = this.team(team)[0];
    const { x, z } = this.heldSpot(first, 0.35);
    this.placeBall(x, 0.9, z);
    this.give(first);
    this.flight = null;
    this.lockT = 0;
    this.rally = 0;
    this.state = "rally";
  }

  protected stepAthlete(athlete: Athlete, input: Readonly<AthleteInput>, dt: number): void {
    this.fall(athlete, dt);
    if (this.state === "dead") {
      this.move(athlete, 0, 0, dt);
      return;
    }
    if (athlete.dive > 0) {
      athlete.dive -= dt;
      athlete.x += athlete.dvx * dt;
      athlete.z += athlete.dvz * dt;
      this.trySteal(athlete);
      if (athlete.dive <= 0) athlete.dive = -LUNGE.rest;
    } else {
      athlete.dive = Math.min(0, athlete.dive + dt);
      this.play(athlete, input, dt);
    }
    this.clampField(athlete, 8.3, 4.8);
  }

  protected stepBall(dt: number): void {
    this.lockT = Math.max(0, this.lockT - dt);
    const { carrier } = this;
    if (carrier && this.state === "rally") {
      this.dribble(carrier, dt);
      this.steals(carrier, dt);
      return;
    }
    const { p } = this.ball;
    const { x, y } = p;
    this.fly(dt);
    this.meetBoards(x);
    this.meetBlockers();
    if (y > HOOP.height && p.y <= HOOP.height) for (const end of ENDS) this.meetHoop(end);
    if (p.y <= BALL) this.bounce(dt);
    this.meetWalls();
    if (this.state === "rally" && this.lockT === 0) this.pickup();
  }

  protected think(athlete: Athlete, dt: number): Readonly<AthleteInput> {
    const input = this.fresh(athlete);
    if (this.state === "rally") this.machine.steer(athlete, input, dt);
    return input;
  }

  protected canTake(athlete: Athlete): boolean {
    return this.ball.p.y < athlete.y + 1.9;
  }

  // Athletes.

  private jumpV({ char }: Athlete): number {
    return 6.8 + 0.3 * char.jump;
  }

  /** Moves an athlete who is in the air. This doesn't depend on the speed that the player has chosen for the ball. */
  private fall(athlete: Athlete, dt: number): void {
    if (athlete.y <= 0 && athlete.vy <= 0) return;
    athlete.y += athlete.vy * dt;
    athlete.vy -= LEAP_GRAVITY * dt;
    if (athlete.y <= 0) athlete.y = athlete.vy = 0;
  }

  private play(athlete: Athlete, input: Readonly<AthleteInput>, dt: number): void {
    const carries = this.carrier === athlete;
    const sprint = (this.boost.get(athlete) ?? 0) - dt;
    this.boost.set(athlete, sprint);
    const factor = (carries ? 0.88 : 1) * (sprint > 0 ? SPRINT.factor : 1);
    this.move(athlete, input.x, input.z, dt, factor);
    if (carries) {
      if (this.holdT <= 0.15 || athlete.airborne) return;
      if (input.hit) this.shoot(athlete);
      else if (input.jump) this.pass(athlete);
      else if (input.dive) this.boost.set(athlete, SPRINT.seconds);
      return;
    }
    if (input.jump && !athlete.airborne) {
      athlete.vy = this.jumpV(athlete);
      this.host.sfx("sp_jump", "jump", { vol: 0.4 });
    }
    if (athlete.dive === 0 && (input.dive || (input.hit && athlete.human >= 0))) this.lunge(athlete, input);
  }

  private lunge(athlete: Athlete, input: Readonly<AthleteInput>): void {
    this.dash(athlete, input, LUNGE.speed);
    athlete.dive = LUNGE.seconds;
    athlete.play("fight");
  }

  /** Tries to take the ball from its carrier. A lunge has only one try. */
  private trySteal(athlete: Athlete): void {
    const { carrier } = this;
    if (!carrier || carrier.team === athlete.team || carrier.airborne) return;
    if (this.distance(athlete) > LUNGE.reach) return;
    athlete.dive = -LUNGE.rest;
    const luck = athlete.human >= 0 ? 0.08 : 0.2 * (athlete.skill - 0.5);
    if (this.host.random() >= 0.3 + 0.05 * athlete.char.speed - 0.04 * carrier.control + luck) {
      athlete.cd = 0.4;
      return;
    }
    const { x, z } = this.ball.p;
    carrier.cd = 0.6;
    this.give(athlete);
    this.host.count("steal", athlete.team);
    this.host.sfx("sp_block", "hurt", { vol: 0.7 });
    this.host.burst(x, 0.9, z, "#ffe27a", 8);
  }

  private shoot(athlete: Athlete): void {
    const hoop = this.attackX(athlete.team, HOOP.x);
    const range = Math.hypot(hoop - athlete.x, athlete.z);
    const dunk = range < DUNK_RANGE;
    athlete.vy = this.jumpV(athlete) * (dunk ? 1.05 : 0.85);
    athlete.y = 0.01;
    athlete.play("fight");
    this.placeBall(athlete.x, 1.5, athlete.z);
    this.release(athlete, 0.5, 0);
    this.rally += 1;
    const defenders = this.rivals(athlete).filter((rival) => this.distance(rival, athlete) < 1.25);
    if (this.blockedAtRelease(athlete, defenders)) return;

    const goesIn = this.host.random() < this.chance(athlete, range, dunk, defenders.length);
    this.throwAt(hoop, range, dunk, goesIn);
    const value = range > HOOP.three ? 3 : 2;
    this.flight = { team: athlete.team, shooter: athlete, value, dunk, done: false };
    this.host.count("shot", athlete.team);
    this.host.sfx(dunk ? "sp_spike" : "sp_shoot", "dash", { vol: 0.8 });
  }

  private blockedAtRelease({ team }: Athlete, defenders: readonly Athlete[]): boolean {
    const blocker = defenders.find(({ y }) => y > 0.3);
    if (!blocker || this.host.random() >= 0.15 + 0.05 * blocker.char.jump) return false;
    const { v } = this.ball;
    v.x = this.side(team) * this.randomRange(3, 5);
    v.y = this.randomRange(-1, 1.5);
    v.z = this.randomRange(-3, 3);
    this.blocked(blocker, 1.6);
    return true;
  }

  /** Gives the probability that a shot goes in. */
  private chance(athlete: Athlete, range: number, dunk: boolean, defenders: number): number {
    if (dunk) return defenders > 0 ? 0.65 : 0.9;
    const person = athlete.human >= 0;
    const calm = person ? 0.06 : 2.2 * (athlete.skill - 0.78);
    const skilled = 0.05 * (athlete.control - 3) + calm;
    const least = person ? LEAST.ofPeople : LEAST.ofMachines;
    return clamp(0.96 - 0.075 * range + skilled - 0.18 * defenders, least, 0.9);
  }

  /** Throws the ball at the hoop. A shot that misses is aimed beside it, and a little behind it. */
  private throwAt(hoop: number, range: number, dunk: boolean, goesIn: boolean): void {
    const offset = goesIn ? 0 : this.randomRange(0.42, 0.75);
    const turn = this.randomRange(0, 2 * Math.PI);
    const beyond = goesIn ? 0 : 0.1 * Math.sign(hoop);
    const x = hoop + 0.7 * offset * Math.cos(turn) + beyond;
    const seconds = (dunk ? 0.32 : 0.55 + 0.065 * range) / this.s;
    const { p, v } = this.ball;
    Object.assign(v, this.aim(p, x, dunk ? 2.7 : 2.62, offset * Math.sin(turn), seconds));
  }

  private pass(athlete: Athlete): void {
    const mate = this.passTarget(athlete, this.attackX(athlete.team, HOOP.x));
    if (!mate) {
      this.shoot(athlete);
      return;
    }
    const error = 0.08 * (5 - athlete.control) + (athlete.human >= 0 ? 0 : 0.3 * (1 - athlete.skill));
    const seconds = clamp(this.distance(athlete, mate) / 9, 0.25, 0.7) / this.s;
    const x = mate.x + 0.4 * mate.facing.x + this.bellNoise() * error;
    const z = mate.z + 0.4 * mate.facing.z + this.bellNoise() * error;
    this.placeBall(athlete.x, 1.2, athlete.z);
    Object.assign(this.ball.v, this.aim(this.ball.p, x, 1.1, z, seconds));
    this.release(athlete, 0.3, 0.08);
    this.host.count("pass", athlete.team);
    this.host.sfx("sp_bump", "land", { vol: 0.6, pitch: 1.3 });
  }

  // The ball.

  private dribble(carrier: Athlete, dt: number): void {
    const before = Math.sin(this.dribbleT);
    this.dribbleT += DRIBBLE.pace * dt;
    const phase = Math.sin(this.dribbleT);
    const { x, z } = this.heldSpot(carrier, DRIBBLE.ahead);
    this.placeBall(x, Math.abs(phase) * DRIBBLE.height + BALL + carrier.y, z);
    if (before * phase < 0) this.host.sfx("sp_dribble", "land", { vol: 0.25 });
  }

  private steals(carrier: Athlete, dt: number): void {
    for (const rival of this.rivals(carrier)) {
      if (rival.cd > 0 || this.distance(rival) > 0.4) continue;
      const rate = keenness(rival) * (1.3 - 0.12 * carrier.control);
      if (this.host.random() >= dt * rate) continue;
      carrier.cd = 0.5;
      this.give(rival);
      this.host.count("steal", rival.team);
      return;
    }
  }

  private meetBoards(fromX: number): void {
    const { p, v } = this.ball;
    if (Math.abs(p.z) >= BOARD.half || p.y <= BOARD.low || p.y >= BOARD.high) return;
    for (const end of ENDS) {
      if (end * fromX >= BOARD.face || end * p.x < BOARD.face) continue;
      p.x = end * (BOARD.face - 0.01);
      v.x *= -0.55;
      this.host.sfx("sp_board", "land", { vol: 0.7 });
    }
  }

  /** Lets rivals in the air block the rising ball. They try in every step in which it is in reach. */
  private meetBlockers(): void {
    const { flight } = this;
    const { p, v } = this.ball;
    if (!flight || flight.done || flight.dunk || v.y <= 0) return;
    for (const rival of this.rivals(flight.shooter)) {
      const height = p.y - rival.y;
      if (!rival.airborne || this.distance(rival) >= 0.6 || height <= 1.2 || height >= 2.3) continue;
      if (this.host.random() >= 0.22 + 0.05 * rival.char.jump) return;
      flight.done = true;
      v.x = -0.4 * v.x + this.randomRange(-2, 2);
      v.y = -1;
      v.z = this.randomRange(-3, 3);
      this.blocked(rival, p.y);
      return;
    }
  }

  private blocked(blocker: Athlete, height: number): void {
    const { x, z } = this.ball.p;
    this.touchedBy(blocker);
    this.host.count("block", blocker.team);
    this.host.sfx("sp_block", "hurt", { vol: 0.9 });
    this.host.burst(x, height, z, "#ffffff", 12);
  }

  /** Decides what happens when the ball comes down to the height of the hoops. */
  private meetHoop(end: 1 | -1): void {
    const { p, v } = this.ball;
    const { flight } = this;
    const dx = p.x - end * HOOP.x;
    const distance = Math.hypot(dx, p.z);
    if (distance < 0.3) {
      if (flight && !flight.done && this.state === "rally") this.score(flight, end);
    } else if (distance < HOOP.radius + BALL + 0.08) {
      p.y = HOOP.height + 0.02;
      v.x = (dx / distance) * this.randomRange(1.5, 3) + 0.2 * v.x;
      v.y = 0.45 * Math.abs(v.y) + 1;
      v.z = (p.z / distance) * this.randomRange(1.5, 3) + 0.2 * v.z;
      if (flight) flight.done = true;
      this.host.sfx("sp_rim", "hurt", { vol: 0.7 });
    }
  }

  private score(flight: Flight, end: 1 | -1): void {
    const { host } = this;
    const { v } = this.ball;
    const { dunk, value } = flight;
    const ownHoop = this.side(flight.team) === end;
    const team = ownHoop ? otherTeam(flight.team) : flight.team;
    flight.done = true;
    v.x *= 0.2;
    v.z *= 0.2;
    this.state = "dead";
    if (dunk) host.count("dunk", team);
    else if (value === 3) host.count("three", team);
    host.count("goal", team);
    host.burst(end * HOOP.x, 2.3, 0, "#ffffff", 16);
    if (dunk) host.shake(0.2);
    host.sfx("sp_swish", "checkpoint", { vol: 0.9 });
    host.point(team, dunk ? "Enterrada!" : value === 3 ? "3 pontos!" : "Cesta!", ownHoop ? 2 : value);
  }

  private bounce(dt: number): void {
    const { p, v } = this.ball;
    if (v.y < -1) this.host.sfx("sp_dribble", "land", { vol: 0.35 });
    p.y = BALL;
    v.y = 0.62 * Math.abs(v.y);
    if (v.y < 0.8) v.y = 0;
    v.x *= 1 - 1.4 * dt;
    v.z *= 1 - 1.4 * dt;
    if (this.flight) this.flight.done = true;
  }

  private meetWalls(): void {
    const { p, v } = this.ball;
    if (Math.abs(p.x) > WALLS.x) {
      p.x = WALLS.x * Math.sign(p.x);
      v.x *= -0.5;
    }
    if (Math.abs(p.z) > WALLS.z) {
      p.z = WALLS.z * Math.sign(p.z);
      v.z *= -0.5;
    }
  }

  /** Lets an athlete take a loose ball. A shot must first have come well down. */
  private pickup(): void {
    const { p, v } = this.ball;
    if (this.flight && !this.flight.done && (v.y > -1 || p.y > 2.2)) return;
    const athlete = this.taker(0.65);
    if (!athlete) return;
    this.give(athlete);
    this.flight = null;
    this.host.sfx("sp_bump", "land", { vol: 0.35, pitch: 1.5 });
  }
}
