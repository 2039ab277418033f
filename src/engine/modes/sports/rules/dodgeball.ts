// Dodgeball with graveyards. An athlete who was hit goes on from the graveyard behind the other team, and comes back
// when he hits a rival.
import { clamp } from "../../../core/maths";
import { anyOf } from "../../../core/random";
import type { Athlete, AthleteInput } from "./athlete";
import { CarrySport } from "./carry-sport";
import { DodgeballMachine } from "./dodgeball-machine";
import { otherTeam, type Team } from "./match-host";

/** Half the length and half the width of the court. The halves of the teams end at `half`, where the graveyards
 * begin. */
export const COURT = { length: 9, half: 7, width: 4 };

/** Where an athlete may run: the side of the middle, and the nearest and farthest distance from it. */
interface Zone {
  readonly side: 1 | -1;
  readonly near: number;
  readonly far: number;
}

const HALF = { near: 0.3, far: 6.8 };
const GRAVEYARD = { near: 7.25, far: 8.8 };
/** The zone of each team. */
const HALVES: readonly Zone[] = [
  { side: -1, ...HALF },
  { side: 1, ...HALF },
];
const GRAVEYARDS: readonly Zone[] = [
  { side: 1, ...GRAVEYARD },
  { side: -1, ...GRAVEYARD },
];
const ZONE_WIDTH = 3.75;
/** Athletes reach this far over the ends of their zone. */
const OVER = 0.45;
const BALL = 0.22;
const DODGE = { seconds: 0.22, speed: 9, rest: 0.35, safe: 0.3 };
/** How long raised hands can catch, and how long they then rest. Otherwise, whoever hammered the button would catch nearly
 * every throw. */
const CATCH = { seconds: 0.25, rest: 0.25 };
const STUCK_SECONDS = 0.8;

interface Notes {
  /** Seconds for which a throw passes by. */
  dodging: number;
  /** Seconds for which the athlete can catch a throw. Below 0, his hands rest. */
  catching: number;
  /** The athlete's average speed. A thrower aims ahead of him by it. */
  vx: number;
  vz: number;
  fromX: number;
  fromZ: number;
}

/** An athlete who was hit is `faded`. */
export class DodgeballSport extends CarrySport {
  /** True while a throw is in the air that can hit somebody. */
  live = false;
  liveTeam: Team = 0;
  target: Athlete | null = null;

  protected readonly R = BALL;
  protected readonly G = 14 * this.s ** 2;
  private thrower: Athlete | null = null;
  /** Seconds for which the ball has been lying. They count less where somebody should be able to take it. */
  private stuckT = 0;
  private readonly notes = new Map<Athlete, Notes>();
  private readonly machine = new DodgeballMachine(this, this.host.random, () => this.bellNoise());

  resetServe(team: Team): void {
    for (const athlete of this.athletes) {
      const { slot } = athlete;
      const size = this.team(athlete.team).length;
      const z = size === 1 ? 0 : (slot - (size - 1) / 2) * 2.4;
      athlete.faded = false;
      athlete.cd = 0;
      athlete.ai.seen = -1;
      this.lineUp(athlete, this.side(athlete.team) * (2.2 + 2.4 * (slot % 2)), z);
      this.forget(athlete);
    }
    const first = this.team(team)[0];
    this.placeBall(first.x, 1, first.z);
    this.give(first);
    this.live = false;
    this.thrower = null;
    this.target = null;
    this.lockT = 0;
    this.stuckT = 0;
    this.rally = 0;
    this.state = "rally";
  }

  isOut(athlete: Athlete): boolean {
    return athlete.faded;
  }

  /** Gives where this athlete may run. */
  zone({ team, faded }: Athlete): Zone {
    return (faded ? GRAVEYARDS : HALVES)[team];
  }

  /** Gives the middle of the athlete's zone. */
  middle(athlete: Athlete): number {
    const { side, near, far } = this.zone(athlete);
    return (side * (near + far)) / 2;
  }

  inZone(athlete: Athlete, x: number): boolean {
    const { side, near, far } = this.zone(athlete);
    return side * x >= near - OVER && side * x <= far + OVER;
  }

  protected stepAthlete(athlete: Athlete, input: Readonly<AthleteInput>, dt: number): void {
    const notes = this.notes.get(athlete)!;
    this.note(athlete, notes, dt);
    if (this.state === "dead") {
      this.move(athlete, 0, 0, dt);
      return;
    }
    if (athlete.dive > 0) {
      athlete.dive -= dt;
      athlete.x += athlete.dvx * dt;
      athlete.z += athlete.dvz * dt;
      if (athlete.dive <= 0) {
        athlete.dive = -DODGE.rest;
        athlete.play("idle");
      }
    } else {
      athlete.dive = Math.min(0, athlete.dive + dt);
      this.play(athlete, notes, input, dt);
    }
    this.clampZone(athlete);
  }

  protected stepBall(dt: number): void {
    this.lockT = Math.max(0, this.lockT - dt);
    const { carrier } = this;
    if (carrier && this.state === "rally") {
      const { x, z } = this.heldSpot(carrier, 0.3);
      this.placeBall(x, 0.57 * this.host.athleteH + carrier.y, z);
      return;
    }
    this.fly(dt);
    this.meetGround(dt);
    if (this.state !== "rally") return;
    if (this.live) this.meetRivals();
    else if (!this.pickup()) this.freeStuckBall(dt);
  }

  protected think(athlete: Athlete, dt: number): Readonly<AthleteInput> {
    const input = this.fresh(athlete);
    if (this.state === "rally") this.machine.steer(athlete, input, dt);
    return input;
  }

  protected canTake(athlete: Athlete): boolean {
    const { x, y } = this.ball.p;
    return athlete.dive <= 0 && y < athlete.y + 1.3 && this.inZone(athlete, x);
  }

  // Athletes.

  private note(athlete: Athlete, notes: Notes, dt: number): void {
    notes.vx += ((athlete.x - notes.fromX) / dt - notes.vx) / 5;
    notes.vz += ((athlete.z - notes.fromZ) / dt - notes.vz) / 5;
    notes.fromX = athlete.x;
    notes.fromZ = athlete.z;
    notes.dodging = Math.max(0, notes.dodging - dt);
    notes.catching = Math.max(-CATCH.rest, notes.catching - dt);
  }

  /** Forgets the speed of an athlete who was put in another place. */
  private forget(athlete: Athlete): void {
    const { x, z } = athlete;
    this.notes.set(athlete, { dodging: 0, catching: -CATCH.rest, vx: 0, vz: 0, fromX: x, fromZ: z });
  }

  /** Whoever was hit stands behind the rivals and looks back at them. */
  protected override ahead(athlete: Athlete): number {
    return athlete.faded ? -super.ahead(athlete) : super.ahead(athlete);
  }

  private clampZone(athlete: Athlete): void {
    const { side, near, far } = this.zone(athlete);
    athlete.x = side * clamp(side * athlete.x, near, far);
    athlete.z = clamp(athlete.z, -ZONE_WIDTH, ZONE_WIDTH);
  }

  private play(athlete: Athlete, notes: Notes, input: Readonly<AthleteInput>, dt: number): void {
    const carries = this.carrier === athlete;
    // Who was hit plays on behind the court.
    if (athlete.anim === "death" && athlete.cd === 0) athlete.play("idle");
    this.move(athlete, input.x, input.z, dt, carries ? 0.8 : 1);
    if (carries) {
      if (this.holdT <= 0.15) return;
      if (input.hit) this.throwAt(athlete);
      else if (input.jump) this.pass(athlete);
      return;
    }
    if ((input.hit || input.jump) && notes.catching === -CATCH.rest) notes.catching = CATCH.seconds;
    if (input.dive && athlete.dive === 0) this.dodge(athlete, notes, input);
  }

  private dodge(athlete: Athlete, notes: Notes, input: Readonly<AthleteInput>): void {
    if (Math.hypot(input.x, input.z) <= 0.2) athlete.face(0, athlete.z > this.ball.p.z ? 1 : -1);
    this.dash(athlete, input, DODGE.speed);
    athlete.dive = DODGE.seconds;
    notes.dodging = DODGE.safe;
    athlete.play("death");
    this.host.count("dodge", athlete.team);
    this.host.sfx("sp_dive", "dash", { vol: 0.5, pitch: 1.4 });
  }

  /** Throws the ball at a rival, if one is left. */
  private throwAt(athlete: Athlete): void {
    const target = this.pickTarget(athlete);
    if (!target) return;
    const { vx, vz } = this.notes.get(target)!;
    const distance = this.distance(athlete, target);
    const seconds = distance / ((11 + 1.3 * athlete.power) * this.s);
    const clumsy = athlete.human >= 0 ? 0 : Math.max(0, 0.85 - athlete.skill);
    const spread = 0.08 + 0.04 * (5 - athlete.control) + clumsy + 0.015 * distance;
    const x = target.x + vx * seconds + this.bellNoise() * 0.5 * spread;
    const z = target.z + vz * seconds + this.bellNoise() * spread;
    const { p, v } = this.ball;
    Object.assign(v, this.aim(p, x, 0.8, z, Math.max(0.12, seconds)));
    this.letGo(athlete, 0.4);
    this.live = true;
    this.liveTeam = athlete.team;
    this.thrower = athlete;
    this.target = target;
    athlete.play("fight");
    this.host.count("shot", athlete.team);
    this.host.sfx("sp_throw", "dash", { vol: 0.9 });
  }

  /** Gives the rival at whom the stick points, or else one who is near and doesn't dodge. */
  private pickTarget(athlete: Athlete): Athlete | null {
    const standing = this.rivals(athlete).filter((rival) => !rival.faded);
    const pointed = athlete.human >= 0 ? this.pointedAt(athlete, standing) : null;
    if (pointed) return pointed;
    let best: Athlete | null = null;
    let least = Number.POSITIVE_INFINITY;
    for (const rival of standing) {
      const score = this.distance(athlete, rival) + (rival.dive === 0 ? 0 : 3) + this.randomRange(0, 1.5);
      if (score >= least) continue;
      least = score;
      best = rival;
    }
    return best;
  }

  /** Passes the ball into the graveyard or back, unless the stick points at somebody. */
  private pass(athlete: Athlete): void {
    const mates = this.team(athlete.team).filter((mate) => mate !== athlete);
    if (mates.length === 0) {
      this.throwAt(athlete);
      return;
    }
    const across = mates.filter((mate) => mate.faded !== athlete.faded);
    const among = across.length > 0 ? across : mates;
    const pointed = athlete.human >= 0 ? this.pointedAt(athlete, mates) : null;
    const mate = pointed ?? anyOf(among, this.host.random);
    const seconds = clamp(this.distance(athlete, mate) / 9, 0.45, 1.3);
    const { p, v } = this.ball;
    Object.assign(v, this.aim(p, mate.x, 1.1, mate.z, seconds));
    this.letGo(athlete, 0.3);
    this.live = false;
    this.host.count("pass", athlete.team);
    this.host.sfx("sp_bump", "land", { vol: 0.6, pitch: 1.2 });
  }

  private letGo(athlete: Athlete, cooldown: number): void {
    this.release(athlete, cooldown, 0.12);
    this.rally += 1;
  }

  // The ball.

  /** Lets the ball bounce off floor and walls. After that it can't hit anybody. */
  private meetGround(dt: number): void {
    const { p, v } = this.ball;
    if (p.y <= BALL) {
      if (v.y < -1.5) this.host.sfx("sp_land", "land", { vol: 0.35 });
      p.y = BALL;
      v.y = 0.5 * Math.abs(v.y);
      if (v.y < 0.6) v.y = 0;
      v.x *= 1 - 1.4 * dt;
      v.z *= 1 - 1.4 * dt;
      this.live = false;
    }
    if (Math.abs(p.x) > 9.3) {
      p.x = 9.3 * Math.sign(p.x);
      v.x *= -0.5;
      this.live = false;
    }
    if (Math.abs(p.z) > 4.3) {
      p.z = 4.3 * Math.sign(p.z);
      v.z *= -0.5;
      this.live = false;
    }
  }

  private meetRivals(): void {
    const reached = this.team(otherTeam(this.liveTeam)).find((rival) => this.reaches(rival));
    if (!reached) return;
    if (!this.catches(reached)) {
      this.burn(reached);
      return;
    }
    this.live = false;
    this.give(reached);
    reached.play("fight");
    this.host.count("catch", reached.team);
    this.host.sfx("sp_catch", "land", { vol: 0.9 });
  }

  private reaches(rival: Athlete): boolean {
    const high = rival.y + 1.45 * 0.75 * this.host.athleteH;
    const near = this.distance(rival) < 0.5 && this.ball.p.y <= high;
    return near && !rival.faded && this.notes.get(rival)!.dodging === 0;
  }

  private catches(athlete: Athlete): boolean {
    const { random } = this.host;
    const { control, skill } = athlete;
    if (athlete.human >= 0) return this.notes.get(athlete)!.catching > 0 && random() < 0.55 + 0.06 * control;
    const { v } = this.ball;
    const fast = Math.hypot(v.x, v.y, v.z) / this.s > 13;
    return random() < (0.3 * skill + 0.06 * control) * (fast ? 0.6 : 1);
  }

  /** Sends an athlete who was hit to the graveyard. A thrower who was there himself comes back. */
  private burn(athlete: Athlete): void {
    const { host, thrower } = this;
    const { v } = this.ball;
    host.count("burn", this.liveTeam);
    host.burst(athlete.x, 0.9, athlete.z, "#ff7a3a", 14);
    host.shake(0.12);
    host.sfx("sp_burn", "hurt", { vol: 1 });
    v.x = -0.25 * v.x + this.randomRange(-1, 1);
    v.y = 2.5;
    v.z = -0.25 * v.z + this.randomRange(-1.5, 1.5);
    this.live = false;

    athlete.faded = true;
    athlete.cd = 0.6;
    athlete.play("death");
    athlete.x = this.middle(athlete);
    athlete.z = clamp(athlete.z, -3.5, 3.5);
    this.forget(athlete);
    if (thrower?.faded) {
      thrower.faded = false;
      thrower.x = this.middle(thrower);
      this.forget(thrower);
      host.count("back", thrower.team);
    }
    if (this.team(athlete.team).every(({ faded }) => faded)) {
      this.end(otherTeam(athlete.team), "Queimou todo mundo!");
    }
  }

  private pickup(): boolean {
    const athlete = this.lockT === 0 ? this.taker(0.6) : null;
    if (!athlete) return false;
    this.give(athlete);
    this.stuckT = 0;
    this.host.sfx("sp_bump", "land", { vol: 0.35, pitch: 1.3 });
    return true;
  }

  /** Gives a ball that nobody can reach to the team on whose half it lies. */
  private freeStuckBall(dt: number): void {
    const { p, v } = this.ball;
    const lies = p.y <= BALL + 0.01 && Math.hypot(v.x, v.y, v.z) < 0.8;
    // Athletes usually take a ball that lies in their zone, but a few places at its edge are out of their reach.
    const share = this.athletes.some((athlete) => this.inZone(athlete, p.x)) ? 0.2 : 1;
    this.stuckT = lies ? this.stuckT + share * dt : 0;
    if (this.stuckT <= STUCK_SECONDS) return;
    const side = this.team(p.x < 0 ? 0 : 1);
    this.give(side.find(({ faded }) => !faded) ?? side[0]);
    this.stuckT = 0;
  }
}
