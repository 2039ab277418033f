// Soccer between low walls and without goalkeepers.
import { clamp } from "../../../core/maths";
import type { Athlete, AthleteInput } from "./athlete";
import { ENDS } from "./carry-sport";
import type { Tactics } from "./goal-machine";
import { clumsy, type GoalRules, GoalSport } from "./goal-sport";
import type { SoundOptions } from "./match-host";

/** Half the length between the goal lines, half the width between the touchlines, and the radius of the centre
 * circle. */
export const FIELD = { length: 9, width: 5.5, circle: 1.85 };
/** The goal. A ball within `mouth` of its middle goes in, the posts stand at `post`, and `deep` is how far the net goes
 * back. */
export const GOAL = { mouth: 1.75, post: 1.8, high: 1.5, deep: 0.8 };

/** Where the ball is stopped: by the walls behind the goal lines, by the side walls, and by the net. */
const END = 8.99;
const SIDE = 5.95;
const NET = { x: 9.7, z: 1.6, high: 1.25 };
/** A player who pushes the stick to the side aims this far from the middle of the goal. */
const CORNER = 1.35;
/** Seconds that a ball must have been off walls and posts before it is heard there again. */
const THUD_REST = 0.1;
const SLIDE = { seconds: 0.42, speed: 8, slowing: 2.5, rest: 0.35, reach: 0.75, high: 0.7 };

export class SoccerSport extends GoalSport {
  protected readonly R = 0.24;
  protected readonly G = 14 * this.s ** 2;
  protected readonly rules = RULES;
  protected readonly tactics = TACTICS;
  private thudT = 0;

  protected stepAthlete(athlete: Athlete, input: Readonly<AthleteInput>, dt: number): void {
    if (this.state === "dead") {
      this.move(athlete, 0, 0, dt);
      return;
    }
    if (athlete.dive > 0) this.keepSliding(athlete, dt);
    else if (this.lies(athlete, dt)) return;
    else if (athlete.dive < 0) athlete.dive = Math.min(0, athlete.dive + dt);
    else this.play(athlete, input, dt);
    this.clampField(athlete, 9.15, 5.8);
  }

  protected shoot(athlete: Athlete, input: Readonly<AthleteInput>): void {
    const goal = this.attackX(athlete.team, FIELD.length);
    const spread =
      0.18 +
      0.12 * (5 - athlete.control) +
      clumsy(athlete, 0.6) +
      this.wildness(athlete) +
      0.03 * Math.abs(goal - athlete.x);
    const z = this.aimZ(athlete, input) + this.bellNoise() * spread;
    const up = this.randomRange(0.8, 3.2) + 2 * spread * this.bellNoise();
    this.kick(goal, z, (11 + 1.3 * athlete.power) * this.s, up);
    this.letGo(athlete, 0.35);
    athlete.play("fight");
    this.host.count("shot", athlete.team);
    this.host.sfx("sp_kick", "dash", { vol: 1 });
    this.host.shake(0.06);
  }

  protected moveLoose(dt: number): void {
    const { p, v } = this.ball;
    const fromX = p.x;
    this.thudT -= dt;
    this.fly(dt);
    if (p.y <= this.R) this.land(dt);
    for (const end of ENDS) {
      if (end * fromX < FIELD.length && end * p.x >= FIELD.length) this.meetEnd(end);
    }
    if (Math.abs(p.x) > FIELD.length) this.stayInNet(Math.abs(fromX) > FIELD.length);
    if (Math.abs(p.z) > SIDE) {
      p.z = SIDE * Math.sign(p.z);
      v.z *= -0.6;
      this.thud();
    }
  }

  /** Keeps a carried ball in front of the goal line. It must be shot in. */
  protected keepCarried(): void {
    const { p } = this.ball;
    p.x = clamp(p.x, -END, END);
    p.z = clamp(p.z, -SIDE, SIDE);
  }

  protected canTake(athlete: Athlete): boolean {
    return athlete.dive <= 0 && athlete.winded === 0 && this.ball.p.y < 1 + athlete.y;
  }

  protected bounceOff(): void {
    const { v } = this.ball;
    v.x *= -0.35;
    v.y = 2;
    v.z *= -0.35;
  }

  // Athletes.

  private play(athlete: Athlete, input: Readonly<AthleteInput>, dt: number): void {
    const carries = this.carrier === athlete;
    this.move(athlete, input.x, input.z, dt, carries ? 0.86 : 1);
    if (!carries) {
      if (input.dive || (input.hit && athlete.human >= 0)) this.slide(athlete, input);
    } else if (this.holdT > 0.12) {
      if (input.hit) this.shoot(athlete, input);
      else if (input.jump) this.pass(athlete);
      else if (input.dive) this.slide(athlete, input);
    }
  }

  private pass(athlete: Athlete): void {
    const mate = this.passTarget(athlete, this.attackX(athlete.team, FIELD.length));
    if (!mate) {
      this.shoot(athlete, this.padOf(athlete));
      return;
    }
    const to = this.heldSpot(mate, 0.6);
    const distance = Math.hypot(to.x - this.ball.p.x, to.z - this.ball.p.z);
    const speed = clamp(2.1 * distance, 6.5, 12) * this.s;
    const error = 0.04 * (5 - athlete.control) + clumsy(athlete, 0.15);
    this.passTo(athlete, to, speed, distance > 6 ? 2.5 : 0.4, error);
    this.touchSound({ vol: 0.7, pitch: 1.2 });
  }

  private slide(athlete: Athlete, input: Readonly<AthleteInput>): void {
    if (this.carrier === athlete) this.carrier = null;
    this.lunge(athlete, input, SLIDE.speed, SLIDE.seconds);
    athlete.play("death");
    this.host.sfx("sp_dive", "dash", { vol: 0.7 });
    this.host.burst(athlete.x, 0.2, athlete.z, "#6ab84a", 6);
  }

  private keepSliding(athlete: Athlete, dt: number): void {
    athlete.dive -= dt;
    athlete.x += athlete.dvx * dt;
    athlete.z += athlete.dvz * dt;
    athlete.dvx *= 1 - SLIDE.slowing * dt;
    athlete.dvz *= 1 - SLIDE.slowing * dt;
    this.tryTackle(athlete);
    if (athlete.dive <= 0) this.endLunge(athlete, SLIDE.rest);
  }

  /** Lets a sliding athlete kick the ball away. He never keeps it. */
  private tryTackle(athlete: Athlete): void {
    const { carrier } = this;
    if (this.distance(athlete) > SLIDE.reach || this.ball.p.y > SLIDE.high) return;
    if (carrier && (carrier.team === athlete.team || this.kickoffT > 0)) return;
    if (carrier) {
      carrier.cd = 0.6;
      this.carrier = null;
      this.host.count("tackle", athlete.team);
      this.host.sfx("sp_block", "hurt", { vol: 0.7 });
    }
    const { v } = this.ball;
    v.x = 0.7 * athlete.dvx + this.randomRange(-1, 1);
    v.y = 1.2;
    v.z = 0.7 * athlete.dvz + this.randomRange(-1, 1);
    this.touchedBy(athlete);
    athlete.cd = 0.25;
    this.lockT = 0.15;
  }

  /** Gives the place in the goal at which an athlete aims. */
  private aimZ(athlete: Athlete, input: Readonly<AthleteInput>): number {
    if (athlete.human < 0) return this.openSide(athlete) * GOAL.post * this.randomRange(0.45, 0.85);
    return Math.abs(input.z) > 0.25 ? Math.sign(input.z) * CORNER : 0.2 * athlete.z;
  }

  // The ball.

  private land(dt: number): void {
    const { p, v } = this.ball;
    if (v.y < -1.5) this.host.sfx("sp_land", "land", { vol: 0.35 });
    p.y = this.R;
    v.y = 0.45 * Math.abs(v.y);
    if (v.y < 0.6) v.y = 0;
    v.x *= 1 - 1.1 * dt;
    v.z *= 1 - 1.1 * dt;
  }

  /** Decides what happens when the ball has just reached a goal line. */
  private meetEnd(end: 1 | -1): void {
    const { p, v } = this.ball;
    const wide = Math.abs(p.z);
    if (wide < GOAL.mouth && p.y < GOAL.high) {
      if (this.state === "rally") this.goal(end);
      return;
    }
    p.x = END * end;
    if (wide < GOAL.mouth + 0.2 && p.y < GOAL.high + 0.2) {
      v.x *= -0.6;
      this.thud("sp_block", "hurt", { vol: 0.6, pitch: 1.4 });
    } else {
      v.x *= -0.55;
      this.thud();
    }
  }

  /** Keeps a ball behind the goal line in the net. `inside` is true if it was there a step ago. Such a ball can't
   * leave the net through its side, however long the step was. */
  private stayInNet(inside: boolean): void {
    const { p, v } = this.ball;
    const end = Math.sign(p.x);
    if (!inside && Math.abs(p.z) >= GOAL.post) {
      p.x = END * end;
      v.x = -0.55 * Math.abs(v.x) * end;
      return;
    }
    if (Math.abs(p.x) > NET.x) {
      p.x = NET.x * end;
      v.x *= -0.15;
    }
    if (Math.abs(p.z) > NET.z) {
      p.z = NET.z * Math.sign(p.z);
      v.z *= -0.15;
    }
    p.y = Math.min(NET.high, p.y);
  }

  /** A sliding player can press the ball against a wall or post in many steps. That is one thud. */
  private thud(name = "sp_land", fallback = "land", options: SoundOptions = { vol: 0.3, pitch: 1.3 }): void {
    if (this.thudT <= 0) this.host.sfx(name, fallback, options);
    this.thudT = THUD_REST;
  }
}

const RULES: GoalRules = {
  line: FIELD.length,
  protection: 2.5,
  circle: FIELD.circle,
  kicker: [0.6, 0],
  places: [
    [[2.5, 0]],
    [
      [2.5, 0.6],
      [5.5, -1.2],
    ],
    [
      [2.5, 0.6],
      [3.8, -2.6],
      [6.5, 0.6],
    ],
  ],
  lead: { ahead: 0.48, follow: 18 },
  steal: { reach: 0.42, person: 2.2, machine: 0.6, bySkill: 1.6 },
  pickup: { reach: 0.62, fast: 11, hold: 0.35 },
  touchSound: "sp_bump",
  cheer: { colour: "#ffffff", height: 0.8 },
};

const TACTICS: Tactics = {
  press: 1.6,
  inFront: Number.NEGATIVE_INFINITY,
  lane: { half: 0.7, behind: 0.5 },
  firstPass: 0.75,
  range: [4.2, 0.5],
  close: 3,
  slot: 0,
  dodge: 1.6,
  behindGoal: 0,
  guard: 0.75,
  defender: 0.55,
  support: [3.5, 1.5],
  supportX: 7.5,
  flank: [2.4, 0.4],
  foresee: 0.25,
  wide: 2,
  tackle: { reach: 1.4, base: 0.06, bySkill: 0.12 },
  brake: 0,
};
