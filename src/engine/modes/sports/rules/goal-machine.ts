// How machines play soccer and ice hockey. Both sports use the same decisions with different numbers.
import { clamp } from "../../../core/maths";
import type { Rng } from "../../../core/random";
import type { Athlete, AthleteInput } from "./athlete";
import type { GoalSport } from "./goal-sport";
import { otherTeam } from "./match-host";

export interface Tactics {
  /** Rivals at this distance disturb the carrier. */
  readonly press: number;
  /** The carrier must be at least this far in front of the goal line for a shot. */
  readonly inFront: number;
  /** A way to the goal is free if no rival is in it. `half` is half its width, and `behind` is how far behind the goal
   * line rivals still count. */
  readonly lane: { readonly half: number; readonly behind: number };
  /** The probability that the athlete who kicks off passes the ball. */
  readonly firstPass: number;
  /** The distance from which a machine shoots: a base, and more for each point of the athlete's power. */
  readonly range: readonly [base: number, byPower: number];
  readonly close: number;
  /** How far in front of the goal the carrier runs to. */
  readonly slot: number;
  readonly dodge: number;
  /** Defenders stand between the ball and a point this far behind their goal line. */
  readonly behindGoal: number;
  readonly guard: number;
  readonly defender: number;
  /** How far in front of the carrier the attacker runs, and how far the others. */
  readonly support: readonly [attacker: number, others: number];
  readonly supportX: number;
  readonly flank: readonly [base: number, bySlot: number];
  /** How many seconds ahead a machine foresees the way of a loose ball. */
  readonly foresee: number;
  readonly wide: number;
  readonly tackle: { readonly reach: number; readonly base: number; readonly bySkill: number };
  /** Gliding athletes must brake early. This is how many seconds ahead they do so. */
  readonly brake: number;
}

/** For this many touches after the kickoff, all machines react quickly. */
const AWAKE = 2;

type Role = "all" | "attacker" | "middle" | "defender";

export class GoalMachine {
  constructor(
    private readonly match: GoalSport,
    private readonly line: number,
    private readonly tactics: Tactics,
    private readonly random: Rng,
    private readonly bell: () => number,
  ) {}

  steer(athlete: Athlete, input: AthleteInput, dt: number): void {
    const { ai } = athlete;
    const { carrier } = this.match;
    ai.think -= dt;
    const plans = ai.think <= 0;
    if (plans) ai.think = this.pause(athlete);
    if (carrier === athlete) {
      if (plans) this.decide(athlete, input);
      this.run(athlete, input);
      return;
    }
    const theirs = carrier !== null && carrier.team !== athlete.team;
    if (theirs && this.match.kickoffT > 0 && this.match.kickoffWaits) {
      ai.tx = athlete.x;
      ai.tz = athlete.z;
      return;
    }
    if (plans) {
      this.choosePlace(athlete);
      if (theirs && this.tackles(athlete, carrier)) {
        const distance = between(athlete, carrier) || 1;
        input.dive = true;
        input.x = (carrier.x - athlete.x) / distance;
        input.z = (carrier.z - athlete.z) / distance;
        return;
      }
    }
    const brake = this.tactics.brake;
    this.match.goTo(athlete, input, ai.tx - brake * athlete.dvx, ai.tz - brake * athlete.dvz);
  }

  /** Gives the seconds until the machine looks at the game again. Some time after the kickoff, weak machines take
   * longer. */
  private pause({ skill }: Athlete): number {
    return 0.06 + (this.match.rally < AWAKE ? 0.22 * (1 - skill) : 0.9 * Math.max(0, 0.85 - skill));
  }

  // With the ball.

  private decide(athlete: Athlete, input: AthleteInput): void {
    const { tactics, random, match } = this;
    const goal = match.attackX(athlete.team, this.line);
    const distance = Math.hypot(goal - athlete.x, athlete.z);
    const mates = match.team(athlete.team).length > 1;
    const inFront = (goal - athlete.x) * Math.sign(goal) >= tactics.inFront;
    const inRange = inFront && distance < tactics.range[0] + tactics.range[1] * athlete.power;
    if (match.rally === 0 && mates && match.holdT > 0.25 && random() < tactics.firstPass) input.jump = true;
    else if (inRange && (this.laneClear(athlete, goal) || random() < 0.25) && match.holdT > 0.2)
      input.hit = true;
    else if (mates && this.isPressed(athlete) && random() < 0.35 + 0.4 * athlete.skill) input.jump = true;
    else if (inFront && distance < tactics.close) input.hit = true;
  }

  private laneClear(athlete: Athlete, goal: number): boolean {
    const { half, behind } = this.tactics.lane;
    const distance = Math.hypot(goal - athlete.x, athlete.z) || 1;
    for (const rival of this.match.team(otherTeam(athlete.team))) {
      const ahead = (rival.x - athlete.x) * Math.sign(goal) > 0;
      const nearer = Math.abs(goal - rival.x) < Math.abs(goal - athlete.x);
      const laneZ = athlete.z * (1 - Math.abs(rival.x - athlete.x) / distance);
      const onField = Math.abs(rival.x) < Math.abs(goal) + behind;
      if (ahead && nearer && onField && Math.abs(rival.z - laneZ) < half) return false;
    }
    return true;
  }

  private presses(rival: Athlete, athlete: Athlete): boolean {
    const ahead = (rival.x - athlete.x) * this.match.attackX(athlete.team, 1);
    return ahead > -0.3 && between(rival, athlete) < this.tactics.press;
  }

  private isPressed(athlete: Athlete): boolean {
    for (const rival of this.match.team(otherTeam(athlete.team)))
      if (this.presses(rival, athlete)) return true;
    return false;
  }

  /** Runs to the goal, and around rivals who are near. */
  private run(athlete: Athlete, input: AthleteInput): void {
    const { slot, dodge } = this.tactics;
    let x = this.match.attackX(athlete.team, this.line - slot) - athlete.x;
    let z = -0.6 * athlete.z;
    for (const rival of this.match.team(otherTeam(athlete.team))) {
      if (!this.presses(rival, athlete)) continue;
      const dx = rival.x - athlete.x;
      const dz = rival.z - athlete.z;
      const distance = Math.hypot(dx, dz) || 1;
      x -= (0.3 * dx) / distance;
      z -= (dodge * dz) / distance;
      if (dz === 0) z += 1;
    }
    const push = (0.75 + 0.25 * athlete.skill) / (Math.hypot(x, z) || 1);
    input.x = x * push;
    input.z = z * push;
  }

  // Without it.

  /** Decides where an athlete without the ball should run. */
  private choosePlace(athlete: Athlete): void {
    const { carrier } = this.match;
    if (!carrier) this.chase(athlete);
    else if (carrier.team === athlete.team) this.support(athlete, carrier);
    else this.defend(athlete, carrier);
    athlete.ai.tx += this.bell() * 0.4 * (1 - athlete.skill);
  }

  private defend(athlete: Athlete, carrier: Athlete): void {
    const { ai, team } = athlete;
    const { p } = this.match.ball;
    const home = -this.match.attackX(team, this.line + this.tactics.behindGoal);
    if (this.match.nearest(team, true) === athlete) {
      const share = this.tactics.guard / (Math.hypot(home - carrier.x, carrier.z) || 1);
      ai.tx = carrier.x + (home - carrier.x) * share;
      ai.tz = carrier.z * (1 - share);
      return;
    }
    const share = this.roleOf(athlete) === "defender" ? 0.6 : 0.45;
    ai.tx = p.x + (home - p.x) * share;
    ai.tz = p.z * (1 - share);
  }

  private support(athlete: Athlete, carrier: Athlete): void {
    const { ai, team, slot } = athlete;
    const { defender, support, supportX, flank } = this.tactics;
    const { p } = this.match.ball;
    const role = this.roleOf(athlete);
    if (role === "defender") {
      ai.tx = -defender * this.match.attackX(team, this.line) + 0.2 * p.x;
      ai.tz = 0.3 * p.z;
      return;
    }
    const ahead = this.match.attackX(team, support[role === "attacker" ? 0 : 1]);
    const wide = flank[0] - flank[1] * slot;
    ai.tx = clamp(carrier.x + ahead, -supportX, supportX);
    ai.tz = carrier.z > 0 ? -wide : wide;
  }

  private chase(athlete: Athlete): void {
    const { ai, team } = athlete;
    const { p, v } = this.match.ball;
    const { foresee, wide } = this.tactics;
    const defends = this.roleOf(athlete) === "defender";
    if (this.match.nearest(team, true) === athlete || (!defends && this.random() < 0.2)) {
      ai.tx = p.x + foresee * v.x;
      ai.tz = p.z + foresee * v.z;
    } else if (defends) {
      ai.tx = -0.6 * this.match.attackX(team, this.line) + 0.3 * p.x;
      ai.tz = 0.4 * p.z;
    } else {
      ai.tx = p.x + this.match.attackX(team, 2);
      ai.tz = p.z > 0 ? -wide : wide;
    }
  }

  private tackles(athlete: Athlete, carrier: Athlete): boolean {
    const { reach, base, bySkill } = this.tactics.tackle;
    if (athlete.dive !== 0 || between(athlete, carrier) >= reach) return false;
    return this.random() < base + bySkill * athlete.skill;
  }

  private roleOf({ team, slot }: Athlete): Role {
    const size = this.match.team(team).length;
    if (size === 1) return "all";
    if (slot === 0) return "attacker";
    return size >= 3 && slot === size - 1 ? "defender" : "middle";
  }
}

function between(a: Athlete, b: Athlete): number {
  return Math.hypot(a.x - b.x, a.z - b.z);
}
