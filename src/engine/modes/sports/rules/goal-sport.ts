// What soccer and ice hockey share: the kickoff, running with the ball, passes, and shots at a goal without a
// goalkeeper.
import type { Athlete, AthleteInput } from "./athlete";
import type { Spot } from "./ball-sport";
import { CarrySport } from "./carry-sport";
import { GoalMachine, type Tactics } from "./goal-machine";
import type { SoundOptions, Team } from "./match-host";

type Place = readonly [x: number, z: number];

export interface GoalRules {
  /** Half the distance between the goal lines. */
  readonly line: number;
  /** Seconds after a kickoff for which nobody can take the ball from its carrier. */
  readonly protection: number;
  /** The radius of the centre circle. Rivals wait until the ball has left it. */
  readonly circle: number;
  /** The places of team 1, by the size of the team; team 0 has the same on the other side. The first athlete stands at
   * `kicker` if his team kicks off. */
  readonly kicker: Place;
  readonly places: readonly (readonly Place[])[];
  /** How a carrier leads the ball: how far in front of him, and how fast it follows. */
  readonly lead: { readonly ahead: number; readonly follow: number };
  readonly steal: {
    readonly reach: number;
    /** The chance to take the ball in each second: that of a person, and that of a machine by its skill. */
    readonly person: number;
    readonly machine: number;
    readonly bySkill: number;
  };
  /** A ball that is faster than `fast` bounces off an athlete, unless luck and his control let him hold it. */
  readonly pickup: { readonly reach: number; readonly fast: number; readonly hold: number };
  /** The sound of a ball that is touched, taken or stolen. */
  readonly touchSound: string;
  /** The sparks at a goal. */
  readonly cheer: { readonly colour: string; readonly height: number };
}

/** A person who makes one tackle after the other loses his breath. Otherwise, whoever hammered the button would beat
 * everybody. A tackle puts him on the ground for `lie` seconds for each one that he has made before it, except the first
 * `free`. From the second one on, each also makes his shots `wild` metres less exact. `back` is how many are forgotten in
 * each second, and `most` how many count. */
const BREATH = { free: 2, most: 4.5, lie: 0.4, wild: 1.5, back: 0.4 };

export abstract class GoalSport extends CarrySport {
  /** Seconds for which nobody can take the ball from the athlete who kicked off. */
  kickoffT = 0;
  /** True until the ball has left the centre circle. */
  kickoffWaits = false;

  protected abstract readonly rules: GoalRules;
  protected abstract readonly tactics: Tactics;
  private machine: GoalMachine | undefined;
  /** How many tackles each player has made lately. */
  private readonly tackles = [0, 0];

  resetServe(team: Team): void {
    const { kicker, places, protection } = this.rules;
    for (const athlete of this.athletes) {
      const kicks = athlete.team === team && athlete.slot === 0;
      const [x, z] = kicks ? kicker : places[this.team(athlete.team).length - 1][athlete.slot];
      this.lineUp(athlete, this.side(athlete.team) * x, z);
    }
    this.placeBall(0, this.R, 0);
    this.give(this.team(team)[0]);
    this.kickoffT = protection;
    this.kickoffWaits = true;
    this.lockT = 0;
    this.rally = 0;
    this.state = "rally";
  }

  /** Lets the athlete shoot at the goal. */
  protected abstract shoot(athlete: Athlete, input: Readonly<AthleteInput>): void;
  /** Moves a ball that nobody carries. */
  protected abstract moveLoose(dt: number): void;
  /** Lets the ball bounce off an athlete. */
  protected abstract bounceOff(): void;
  /** Keeps a carried ball out of places where it may not be. */
  protected abstract keepCarried(): void;

  protected stepBall(dt: number): void {
    this.tackles.forEach((made, player) => {
      this.tackles[player] = Math.max(0, made - BREATH.back * dt);
    });
    this.lockT = Math.max(0, this.lockT - dt);
    if (this.state === "rally") this.kickoffT = Math.max(0, this.kickoffT - dt);
    const { carrier } = this;
    if (carrier && this.state === "rally") {
      this.lead(carrier, dt);
      this.steals(carrier, dt);
    } else {
      this.moveLoose(dt);
      if (this.state === "rally") this.pickup();
    }
    const { x, z } = this.ball.p;
    if (Math.hypot(x, z) > this.rules.circle) this.kickoffWaits = false;
  }

  protected think(athlete: Athlete, dt: number): Readonly<AthleteInput> {
    const input = this.fresh(athlete);
    if (this.state !== "rally") return input;
    this.machine ??= new GoalMachine(this, this.rules.line, this.tactics, this.host.random, () =>
      this.bellNoise(),
    );
    this.machine.steer(athlete, input, dt);
    return input;
  }

  /** Passes the ball. A pass is never quite exact: `error` is a share of its speed. */
  protected passTo(
    athlete: Athlete,
    { x, z }: Readonly<Spot>,
    speed: number,
    up: number,
    error: number,
  ): void {
    const { v } = this.ball;
    this.kick(x, z, speed, up);
    v.x += this.bellNoise() * error * speed;
    v.z += this.bellNoise() * error * speed;
    this.letGo(athlete, 0.3);
    this.host.count("pass", athlete.team);
  }

  protected letGo(athlete: Athlete, cooldown: number): void {
    this.kickoffT = 0;
    this.release(athlete, cooldown, 0.1);
    this.rally += 1;
  }

  /** Sends the ball towards a point on the ground. `up` is its speed upwards. */
  protected kick(x: number, z: number, speed: number, up: number): void {
    const { p, v } = this.ball;
    const distance = Math.hypot(x - p.x, z - p.z) || 1;
    v.x = ((x - p.x) / distance) * speed;
    v.y = up;
    v.z = ((z - p.z) / distance) * speed;
  }

  /** Tells on which side the goal is open: -1 or 1. It is the side away from the rival who stands nearest to the
   * goal. */
  protected openSide(athlete: Athlete, middle = 0): 1 | -1 {
    const goal = this.attackX(athlete.team, this.rules.line);
    let keeper: Athlete | null = null;
    for (const rival of this.rivals(athlete)) {
      if (!keeper || Math.abs(rival.x - goal) < Math.abs(keeper.x - goal)) keeper = rival;
    }
    if (!keeper) return this.host.random() < 0.5 ? 1 : -1;
    return keeper.z >= middle ? -1 : 1;
  }

  /** Counts a goal at this end. */
  protected goal(end: 1 | -1): void {
    const { x, z } = this.ball.p;
    const { colour, height } = this.rules.cheer;
    const team = end > 0 ? 0 : 1;
    this.host.count("goal", team);
    this.host.burst(x, height, z, colour, 20);
    this.host.shake(0.2);
    this.host.sfx("sp_net", "land", { vol: 1 });
    this.end(team, "Gol!");
  }

  /** Sends an athlete off for a tackle. */
  protected lunge(athlete: Athlete, input: Readonly<AthleteInput>, speed: number, seconds: number): void {
    const { human } = athlete;
    this.dash(athlete, input, speed);
    athlete.dive = seconds;
    athlete.winded = 0;
    if (human < 0) return;
    athlete.winded = BREATH.lie * Math.max(0, this.tackles[human] - BREATH.free);
    this.tackles[human] = Math.min(BREATH.most, this.tackles[human] + 1);
  }

  /** By how many metres a player who is out of breath shoots less exactly. */
  protected wildness({ human }: Athlete): number {
    return human < 0 ? 0 : BREATH.wild * Math.max(0, this.tackles[human] - 1);
  }

  /** Ends a tackle. The athlete gets up at once, or stays on the ground without breath. */
  protected endLunge(athlete: Athlete, rest: number): void {
    athlete.dive = -rest;
    athlete.play(athlete.winded > 0 ? "death" : "idle");
  }

  /** Whether an athlete without breath still lies on the ground after a tackle. */
  protected lies(athlete: Athlete, dt: number): boolean {
    if (athlete.winded === 0) return false;
    athlete.winded = Math.max(0, athlete.winded - dt);
    if (athlete.winded === 0) athlete.play("idle");
    return true;
  }

  protected touchSound(options: SoundOptions): void {
    this.host.sfx(this.rules.touchSound, "land", options);
  }

  private lead(carrier: Athlete, dt: number): void {
    const { ahead, follow } = this.rules.lead;
    const { p, v } = this.ball;
    const spot = this.heldSpot(carrier, ahead);
    const share = 1 - Math.exp(-follow * dt);
    const fromX = p.x;
    const fromZ = p.z;
    p.x += (spot.x - p.x) * share;
    p.z += (spot.z - p.z) * share;
    p.y = this.R;
    this.keepCarried();
    v.x = (p.x - fromX) / dt;
    v.y = 0;
    v.z = (p.z - fromZ) / dt;
  }

  private steals(carrier: Athlete, dt: number): void {
    if (this.kickoffT > 0) return;
    const { reach, person, machine, bySkill } = this.rules.steal;
    for (const rival of this.rivals(carrier)) {
      if (rival.cd > 0 || rival.dive !== 0 || this.distance(rival) > reach) continue;
      const rate = rival.human >= 0 ? person : machine + bySkill * rival.skill;
      if (this.host.random() >= dt * rate * (1.2 - 0.1 * carrier.control)) continue;
      carrier.cd = 0.5;
      this.give(rival);
      this.host.count("steal", rival.team);
      this.touchSound({ vol: 0.5, pitch: 0.8 });
      return;
    }
  }

  /** Whether a rival stands in the way of a ball that has just been kicked. */
  private bars({ team, x, z }: Athlete): boolean {
    const { p, v } = this.ball;
    return team !== this.lastTeam && (x - p.x) * v.x + (z - p.z) * v.z > 0;
  }

  private pickup(): void {
    const { reach, fast, hold } = this.rules.pickup;
    const { v } = this.ball;
    const athlete = this.taker(reach);
    if (!athlete || (this.lockT > 0 && !this.bars(athlete))) return;
    const hard = Math.hypot(v.x, v.y, v.z) / this.s > fast && athlete.team !== this.lastTeam;
    if (hard && this.host.random() > hold + 0.1 * athlete.control) {
      this.bounceOff();
      athlete.cd = 0.3;
      this.touchSound({ vol: 0.6 });
      return;
    }
    this.give(athlete);
    this.touchSound({ vol: 0.35, pitch: 1.4 });
  }
}

/** Gives how much worse a machine is than a person with the same athlete. */
export function clumsy({ human, skill }: Athlete, size: number): number {
  return human >= 0 ? 0 : size * (1 - skill);
}
