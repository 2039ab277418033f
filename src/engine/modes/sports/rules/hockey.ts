// Ice hockey on a pond. Skaters glide, nobody may skate into the half circle before a goal, and the puck also moves
// behind the goals.
import { clamp } from "../../../core/maths";
import type { Athlete, AthleteInput } from "./athlete";
import { ENDS } from "./carry-sport";
import type { Tactics } from "./goal-machine";
import { clumsy, type GoalRules, GoalSport } from "./goal-sport";
import type { Team } from "./match-host";

/** The distance from the middle to the goal lines, the radius of the centre circle, and the radius of the crease,
 * which is the half circle before a goal. */
export const RINK = { line: 7, circle: 1.23, crease: 1 };
export const GOAL = { mouth: 0.65, high: 0.5, deep: 0.5 };
/** Seconds for which a stick moves in a stroke. */
export const SWING = 0.3;

const ICE = "#e8f4ff";
const BOARDS = { x: 7.92, z: 4.22 };
/** Where a goal's frame stops skaters: in front of its line, behind it, and to each side. */
const FRAME = { front: -0.2, back: 0.7, half: 0.85 };
/** A player who pushes the stick to the side aims this far from the middle of the goal. */
const CORNER = 0.455;
/** A player aims when he pushes the stick at least this far to the side, and when at least this share of his push goes
 * there. A key that skates straight at the goal also pushes a little to the side, since the court isn't parallel to
 * the picture. */
const AIMS = { least: 0.25, share: 0.6 };
const CHECK = { seconds: 0.3, speed: 1.7, rest: 0.4, reach: 0.7, puck: 0.6 };
const FALL_SECONDS = 0.5;
const STEERED = 0.15;

/** `dvx` and `dvz` of an athlete are his speed on the ice. */
export class HockeySport extends GoalSport {
  protected readonly R = 0.08;
  protected readonly G = 14 * this.s ** 2;
  protected readonly rules = RULES;
  protected readonly tactics = TACTICS;
  /** Skaters glide to a halt. */
  protected override readonly setsOff = 0.1;
  /** Seconds until skaters who were knocked down get up. */
  private readonly falls = new Map<Athlete, number>();
  /** The end whose net holds the puck after a goal, or 0 during play. */
  private scored: 1 | 0 | -1 = 0;

  override resetServe(team: Team): void {
    super.resetServe(team);
    this.falls.clear();
    this.scored = 0;
    for (const athlete of this.athletes) athlete.dvx = athlete.dvz = 0;
  }

  protected stepAthlete(athlete: Athlete, input: Readonly<AthleteInput>, dt: number): void {
    this.getUp(athlete, dt);
    if (this.state === "dead") {
      this.skate(athlete, 0, 0, dt);
    } else if (athlete.dive > 0) {
      athlete.dive -= dt;
      athlete.x += athlete.dvx * dt;
      athlete.z += athlete.dvz * dt;
      this.tryCheck(athlete);
      if (athlete.dive <= 0) this.endLunge(athlete, CHECK.rest);
    } else if (this.lies(athlete, dt)) {
      this.skate(athlete, 0, 0, dt);
    } else {
      athlete.dive = Math.min(0, athlete.dive + dt);
      const carries = this.carrier === athlete;
      this.skate(athlete, input.x, input.z, dt, carries ? 0.9 : 1);
      if (athlete.dive === 0) this.act(athlete, input, carries);
    }
    this.stayOnIce(athlete);
  }

  protected shoot(athlete: Athlete, input: Readonly<AthleteInput>): void {
    const goal = this.attackX(athlete.team, RINK.line);
    const distance = Math.hypot(goal - athlete.x, athlete.z);
    const spread =
      0.26 + 0.08 * (5 - athlete.control) + clumsy(athlete, 0.4) + this.wildness(athlete) + 0.07 * distance;
    const z = this.aimZ(athlete, input) + this.bellNoise() * spread;
    const up = Math.max(0, 2 * spread * this.bellNoise() + (distance > 5 ? 1.2 : 0.4));
    this.kick(goal, z, (12 + 1.4 * athlete.power) * this.s, up);
    this.letGo(athlete, 0.35);
    athlete.swing = SWING;
    athlete.play("fight");
    this.host.count("shot", athlete.team);
    this.host.sfx("sp_slap", "dash", { vol: 1 });
    this.host.shake(0.05);
  }

  protected moveLoose(dt: number): void {
    const { p, v, was } = this.ball;
    this.fly(dt);
    if (p.y <= this.R) {
      p.y = this.R;
      v.y = Math.abs(v.y) > 2 ? 0.2 * Math.abs(v.y) : 0;
    }
    v.x *= 1 - 0.45 * dt;
    v.z *= 1 - 0.45 * dt;
    for (const axis of ["x", "z"] as const) {
      if (Math.abs(p[axis]) <= BOARDS[axis]) continue;
      p[axis] = BOARDS[axis] * Math.sign(p[axis]);
      v[axis] *= -0.7;
      this.host.sfx("sp_board", "land", { vol: clamp(Math.abs(v[axis]) / 10, 0.15, 0.6), pitch: 1.2 });
    }
    if (this.scored !== 0) this.stayInNet(this.scored);
    else for (const end of ENDS) if (inNet(p, end)) this.meetNet(end, was);
  }

  /** Moves a carried puck out of the net by the shortest way. It must be shot in, and it can't get lost there. */
  protected keepCarried(): void {
    const { p } = this.ball;
    p.x = clamp(p.x, -7.9, 7.9);
    p.z = clamp(p.z, -4.2, 4.2);
    for (const end of ENDS) {
      if (!inNet(p, end)) continue;
      const depth = end * p.x - RINK.line;
      const aside = GOAL.mouth - Math.abs(p.z);
      const gap = 0.01;
      if (aside < Math.min(depth, GOAL.deep - depth)) p.z = (p.z < 0 ? -1 : 1) * (GOAL.mouth + gap);
      else if (depth <= GOAL.deep / 2) p.x = end * (RINK.line - gap);
      else p.x = end * (RINK.line + GOAL.deep + gap);
    }
  }

  protected canTake(athlete: Athlete): boolean {
    return athlete.dive <= 0 && athlete.winded === 0 && this.ball.p.y < 0.6;
  }

  protected bounceOff(): void {
    const { v } = this.ball;
    v.x *= -0.3;
    v.y *= -0.3;
    v.z = -0.3 * v.z + this.randomRange(-2, 2);
  }

  // Skaters.

  private act(athlete: Athlete, input: Readonly<AthleteInput>, carries: boolean): void {
    if (!carries) {
      if (input.dive || (input.hit && athlete.human >= 0)) this.check(athlete, input);
    } else if (this.holdT > 0.12) {
      if (input.hit) this.shoot(athlete, input);
      else if (input.jump) this.pass(athlete);
    }
  }

  /** Moves a skater. He changes his speed slowly, so he must brake early. */
  private skate(athlete: Athlete, x: number, z: number, dt: number, factor = 1): void {
    const length = Math.hypot(x, z);
    const steered = length > STEERED;
    const top = (athlete.speed * 1.12 * factor) / Math.max(1, length);
    const grip = 1 - Math.exp(-dt * (steered ? 2.6 + 0.25 * athlete.control : 1.1));
    athlete.dvx += (x * top - athlete.dvx) * grip;
    athlete.dvz += (z * top - athlete.dvz) * grip;
    athlete.x += athlete.dvx * dt;
    athlete.z += athlete.dvz * dt;
    const speed = Math.hypot(athlete.dvx, athlete.dvz);
    // A machine without the puck often brakes and pushes by turns, so its skater looks where he glides.
    const steady = athlete.human >= 0 || this.carrier === athlete;
    if (steered && (steady || speed <= 0.6)) athlete.face(x, z);
    else if (speed > 0.6) athlete.face(athlete.dvx, athlete.dvz);
    athlete.stride(speed > 0.7);
  }

  private stayOnIce(athlete: Athlete): void {
    if (Math.abs(athlete.x) > 7.7) {
      athlete.x = 7.7 * Math.sign(athlete.x);
      athlete.dvx *= -0.3;
    }
    if (Math.abs(athlete.z) > 4) {
      athlete.z = 4 * Math.sign(athlete.z);
      athlete.dvz *= -0.3;
    }
    const end = athlete.x < 0 ? -1 : 1;
    leaveCrease(athlete, end);
    leaveFrame(athlete, end);
  }

  /** Lets a skater run into the carrier. */
  private check(athlete: Athlete, input: Readonly<AthleteInput>): void {
    this.lunge(athlete, input, athlete.speed * CHECK.speed, CHECK.seconds);
    athlete.swing = SWING;
    athlete.play("fight");
    this.host.sfx("sp_dive", "dash", { vol: 0.5, pitch: 1.3 });
    this.host.burst(athlete.x, 0.1, athlete.z, ICE, 5);
  }

  private tryCheck(athlete: Athlete): void {
    const { carrier } = this;
    if (carrier && (carrier.team === athlete.team || this.kickoffT > 0)) return;
    if (carrier) {
      if (this.distance(athlete, carrier) > CHECK.reach) return;
      this.knockDown(carrier, athlete);
    } else {
      // Who loses his breath falls over the puck.
      if (athlete.winded > 0 || this.distance(athlete) >= CHECK.puck) return;
      this.carrier = athlete;
      this.holdT = 0;
    }
    this.touchedBy(athlete);
    athlete.dive = Math.min(athlete.dive, 0.05);
    this.lockT = 0.12;
  }

  private knockDown(carrier: Athlete, { team, dvx, dvz }: Athlete): void {
    const { v } = this.ball;
    this.carrier = null;
    carrier.cd = 0.7;
    carrier.dvx += 0.6 * dvx;
    carrier.dvz += 0.6 * dvz;
    carrier.play("death");
    this.falls.set(carrier, FALL_SECONDS);
    v.x = 0.5 * dvx + this.randomRange(-1.5, 1.5);
    v.y = 0;
    v.z = 0.5 * dvz + this.randomRange(-1.5, 1.5);
    this.host.count("tackle", team);
    this.host.sfx("sp_block", "hurt", { vol: 0.7 });
    this.host.shake(0.08);
  }

  private getUp(athlete: Athlete, dt: number): void {
    const left = this.falls.get(athlete);
    if (left === undefined) return;
    if (left > dt) {
      this.falls.set(athlete, left - dt);
      return;
    }
    this.falls.delete(athlete);
    // Who was knocked down can already lie on the ice again after a tackle of his own.
    if (athlete.anim === "death" && athlete.winded === 0) athlete.play("idle");
  }

  private pass(athlete: Athlete): void {
    const mate = this.passTarget(athlete, this.attackX(athlete.team, RINK.line));
    if (!mate) {
      this.shoot(athlete, this.padOf(athlete));
      return;
    }
    const distance = this.distance(mate);
    const speed = clamp(2 * distance, 6, 12) * this.s;
    const seconds = distance / speed;
    const to = { x: mate.x + mate.dvx * seconds, z: mate.z + mate.dvz * seconds };
    this.passTo(athlete, to, speed, 0, 0.035 * (5 - athlete.control) + clumsy(athlete, 0.12));
    athlete.swing = 0.2;
    this.touchSound({ vol: 0.7 });
  }

  /** Gives the place in the goal at which an athlete aims. */
  private aimZ(athlete: Athlete, input: Readonly<AthleteInput>): number {
    if (athlete.human < 0) {
      return this.openSide(athlete, 0.2 * athlete.z) * GOAL.mouth * this.randomRange(0.35, 0.75);
    }
    const across = Math.abs(input.z);
    const aims = across > AIMS.least && across > AIMS.share * Math.hypot(input.x, input.z);
    return aims ? Math.sign(input.z) * CORNER : 0.15 * athlete.z;
  }

  /** Decides what happens when the puck reaches a net: it is a goal if it comes from the front, and otherwise the puck
   * bounces off. */
  private meetNet(end: 1 | -1, from: Readonly<{ x: number; y: number; z: number }>): void {
    const { p, v } = this.ball;
    if (p.y >= GOAL.high) return;
    const aside = Math.abs(from.z) > GOAL.mouth;
    if (end * from.x < RINK.line && !aside) {
      if (this.state === "rally") this.goal(end);
      v.x *= 0.15;
      v.y *= 0.15;
      v.z *= 0.15;
      this.scored = end;
    } else if (from.y >= GOAL.high) {
      this.slideOff(end);
    } else if (this.state !== "dead") {
      Object.assign(p, from);
      if (aside) v.z *= -0.5;
      else v.x *= -0.5;
      this.host.sfx("sp_rim", "hurt", { vol: 0.4, pitch: 1.3 });
    }
  }

  /** Keeps the puck in the net after a goal. */
  private stayInNet(end: 1 | -1): void {
    const { p, v } = this.ball;
    const back = RINK.line + GOAL.deep - this.R;
    const side = GOAL.mouth - this.R;
    if (end * p.x > back) {
      p.x = end * back;
      v.x = 0;
    }
    if (Math.abs(p.z) > side) {
      p.z = side * Math.sign(p.z);
      v.z = 0;
    }
  }

  /** Lets the puck slide off the top of a net, where no skater could reach it. */
  private slideOff(end: 1 | -1): void {
    const { p, v } = this.ball;
    p.y = GOAL.high;
    v.y = 0;
    if (Math.abs(v.x) < 1) v.x = end;
  }
}

function inNet(p: Readonly<{ x: number; z: number }>, end: 1 | -1): boolean {
  const depth = end * p.x - RINK.line;
  return depth >= 0 && depth <= GOAL.deep && Math.abs(p.z) <= GOAL.mouth;
}

/** Keeps skaters out of the crease. They slide along its edge. */
function leaveCrease(athlete: Athlete, end: 1 | -1): void {
  const goal = end * RINK.line;
  const dx = athlete.x - goal;
  const distance = Math.hypot(dx, athlete.z);
  if (end * dx > 0 || distance >= RINK.crease || distance < 1e-6) return;
  const nx = dx / distance;
  const nz = athlete.z / distance;
  athlete.x = goal + nx * RINK.crease;
  athlete.z = nz * RINK.crease;
  const inward = Math.min(0, athlete.dvx * nx + athlete.dvz * nz);
  athlete.dvx -= inward * nx;
  athlete.dvz -= inward * nz;
}

/** Keeps skaters out of the goal's frame. */
function leaveFrame(athlete: Athlete, end: 1 | -1): void {
  const depth = end * athlete.x - RINK.line;
  const aside = FRAME.half - Math.abs(athlete.z);
  if (depth <= FRAME.front || depth >= FRAME.back || aside <= 0) return;
  const face = depth < 0.25 ? FRAME.front : FRAME.back;
  if (Math.abs(face - depth) < aside) {
    athlete.x = end * (RINK.line + face);
    athlete.dvx = 0;
  } else {
    athlete.z = athlete.z < 0 ? -FRAME.half : FRAME.half;
    athlete.dvz = 0;
  }
}

const RULES: GoalRules = {
  line: RINK.line,
  protection: 2.2,
  circle: RINK.circle,
  kicker: [0.5, 0],
  places: [
    [[2.2, 0]],
    [
      [2.2, 0.5],
      [4.6, -1],
    ],
    [
      [2.2, 0.5],
      [3.4, -2.2],
      [5.4, 0.8],
    ],
  ],
  lead: { ahead: 0.5, follow: 20 },
  steal: { reach: 0.5, person: 2, machine: 0.5, bySkill: 1.4 },
  pickup: { reach: 0.6, fast: 12, hold: 0.3 },
  touchSound: "sp_puck",
  cheer: { colour: ICE, height: 0.4 },
};

const TACTICS: Tactics = {
  press: 1.5,
  inFront: 0.6,
  lane: { half: 0.6, behind: Number.POSITIVE_INFINITY },
  firstPass: 0.7,
  range: [3.6, 0.4],
  close: 2.4,
  slot: 2.2,
  dodge: 1.5,
  behindGoal: 1.2,
  guard: 0.7,
  defender: 0.5,
  support: [3, 1.4],
  supportX: 5.8,
  flank: [2, 0.3],
  foresee: 0.3,
  wide: 1.8,
  tackle: { reach: 1.3, base: 0.08, bySkill: 0.1 },
  brake: 0.35,
};
