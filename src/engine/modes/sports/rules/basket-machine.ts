// How machines play basketball. With the ball they look for a free shot, and without it each of them guards one
// rival.
import type { Rng } from "../../../core/random";
import type { Athlete, AthleteInput } from "./athlete";
import type { BasketSport } from "./basket";
import { otherTeam } from "./match-host";

/** Where mates wait for a pass: how far in front of the hoop, and how far to the side. */
const SPOTS = [
  [4, 3],
  [4, -3],
  [1.2, 4.2],
  [1.2, -4.2],
] as const;
/** A rival at this distance disturbs an athlete. */
const PRESS = 1.3;

/** Tells how much a machine tries to take the ball. Weak ones seldom take it from its carrier. */
export function keenness({ skill }: Athlete): number {
  return Math.max(0.05, skill - 0.5);
}

export class BasketMachine {
  constructor(
    private readonly match: BasketSport,
    /** How far each hoop is from the middle of the court. */
    private readonly hoop: number,
    private readonly random: Rng,
  ) {}

  steer(athlete: Athlete, input: AthleteInput, dt: number): void {
    const { ai, skill } = athlete;
    const { carrier } = this.match;
    ai.think -= dt;
    const plans = ai.think <= 0;
    if (plans) ai.think = 0.07 + 0.45 * (1 - skill);
    if (carrier === athlete) {
      if (plans && this.match.holdT > 0.35 && !athlete.airborne) this.decide(athlete, input);
      this.run(athlete, input);
      return;
    }
    if (plans) {
      if (!carrier) this.rebound(athlete, input);
      else if (carrier.team === athlete.team) this.waitForPass(athlete, carrier);
      else if (this.guard(athlete, carrier, input)) return;
    }
    if (!athlete.airborne && this.contests(athlete)) input.jump = true;
    this.match.goTo(athlete, input, ai.tx, ai.tz);
  }

  // With the ball.

  private decide(athlete: Athlete, input: AthleteInput): void {
    const { match, random } = this;
    const { skill, team } = athlete;
    const distance = Math.hypot(match.attackX(team, this.hoop) - athlete.x, athlete.z);
    const range = 3 + 0.45 * athlete.control + skill;
    const pressed = match.team(otherTeam(team)).some((rival) => between(rival, athlete) < PRESS);
    const passes = pressed && match.team(team).length > 1 && match.holdT > 0.9;
    if (distance < 1.7) input.hit = true;
    else if (distance < range && (!pressed || random() < 0.3)) input.hit = random() < 0.35 + 0.4 * skill;
    else if (passes && random() < 0.1 + 0.12 * skill) input.jump = true;
    else input.hit = match.holdT > 6 || (match.holdT > 3.5 && distance < range + 2);
  }

  /** Runs to the hoop, and around rivals who are near. */
  private run(athlete: Athlete, input: AthleteInput): void {
    const x = this.match.attackX(athlete.team, this.hoop) - athlete.x;
    let z = -0.8 * athlete.z;
    for (const rival of this.match.team(otherTeam(athlete.team))) {
      const distance = between(rival, athlete);
      if (distance < PRESS) z -= (1.4 * (rival.z - athlete.z)) / (distance || 1);
    }
    const push = (0.7 + 0.3 * athlete.skill) / (Math.hypot(x, z) || 1);
    input.x = x * push;
    input.z = z * push;
  }

  // Without it.

  private waitForPass({ ai, slot, team }: Athlete, carrier: Athlete): void {
    const place = carrier.slot < slot ? slot + 1 : slot;
    const [ahead, z] = SPOTS[place % SPOTS.length];
    ai.tx = this.match.attackX(team, this.hoop - ahead);
    ai.tz = z;
  }

  /** Goes between a rival and the hoop that the team defends. Gives true if the athlete lunges at the carrier. */
  private guard(athlete: Athlete, carrier: Athlete, input: AthleteInput): boolean {
    const { ai, slot, team } = athlete;
    const rivals = this.match.team(carrier.team);
    const alone = this.match.team(team).length === 1;
    const man = alone ? carrier : rivals[slot % rivals.length];
    const home = -this.match.attackX(team, this.hoop);
    const share = (man === carrier ? 0.9 : 1.4) / (Math.hypot(home - man.x, man.z) || 1);
    ai.tx = man.x + (home - man.x) * share;
    ai.tz = man.z * (1 - share);
    const distance = between(athlete, carrier) || 1;
    if (man !== carrier || distance >= 1.1 || athlete.dive !== 0) return false;
    if (this.random() >= 0.2 * keenness(athlete)) return false;
    input.dive = true;
    input.x = (carrier.x - athlete.x) / distance;
    input.z = (carrier.z - athlete.z) / distance;
    return true;
  }

  /** Runs to a loose ball, or waits for it. */
  private rebound(athlete: Athlete, input: AthleteInput): void {
    const { ai, team, skill } = athlete;
    const { p, v } = this.match.ball;
    if (this.match.nearest(team, true) === athlete) {
      ai.tx = p.x + 0.2 * v.x;
      ai.tz = p.z + 0.2 * v.z;
    } else {
      ai.tx = -0.6 * this.match.attackX(team, this.hoop) + 0.4 * p.x;
      ai.tz = 0.5 * p.z;
    }
    const comes = v.y < 0 && p.y > 2 && p.y < 3.6 && between(athlete, p) < 1;
    if (comes && !athlete.airborne) input.jump = this.random() < 0.3 + 0.5 * skill;
  }

  /** Whether the athlete jumps to block a shot. It decides that only once for each shot. */
  private contests(athlete: Athlete): boolean {
    const { flight, carrier, rally } = this.match;
    const other = flight && !flight.done ? flight.shooter : carrier;
    if (!other || other.team === athlete.team || !other.airborne) return false;
    if (between(other, athlete) >= PRESS) return false;
    const { ai } = athlete;
    if (ai.judged !== rally) {
      ai.judged = rally;
      ai.leaps = this.random() < 2 * keenness(athlete);
    }
    return ai.leaps;
  }
}

function between(a: Readonly<{ x: number; z: number }>, b: Readonly<{ x: number; z: number }>): number {
  return Math.hypot(a.x - b.x, a.z - b.z);
}
