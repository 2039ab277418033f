// What table tennis, tennis and badminton share: who wants to strike, how firmly, who will miss, and how a stroke is
// lifted over the net.
import { clamp } from "../../../core/maths";
import type { Athlete, AthleteInput } from "./athlete";
import { BallSport, type Point } from "./ball-sport";

/** Seconds before the ball arrives in which a press still counts. */
const EARLY_PRESS = 0.25;
/** Machines miss now and then, which ends most rallies. Two people would play on for minutes, and a patient one sometimes
 * does against a master. So after some touches a person's strokes stray, by this share more from touch to touch. */
const LONG_RALLY = { ofPeople: 5, withMachine: 16, stray: 1 };
/** Skill from which a machine plays like a master. */
const MASTER = { from: 0.7, over: 0.2 };

/** How a stroke is lifted that would end in the net. */
interface Lift {
  readonly netTop: number;
  readonly shrink: number;
  readonly rise: number;
  readonly times: number;
}

/** How a machine runs: the slope up to full pace, its least pace, what skill adds, and how near is there. */
interface Stride {
  readonly gain: number;
  readonly least: number;
  readonly bySkill: number;
  readonly near: number;
}

export abstract class RacketSport<Kind extends string> extends BallSport {
  /** Bounces on the receiver's side since the last stroke. */
  bounces = 0;
  lastKind: Kind | "serve" = "serve";

  /** Machines that will miss the ball on its way. */
  protected readonly whiff = new Set<Athlete>();
  protected abstract readonly lift: Lift;
  protected abstract readonly stride: Stride;

  /** Where an athlete can meet the ball on its way; null when it can't. Valid until the next question. */
  abstract meet(athlete: Athlete): Readonly<Point> | null;
  protected abstract canHit(athlete: Athlete): boolean;
  protected abstract hit(athlete: Athlete): void;

  protected override startServe(server: Athlete): void {
    this.bounces = 0;
    this.lastKind = "serve";
    this.whiff.clear();
    super.startServe(server);
  }

  /** Lets the first athlete strike who can and wants to. Call it in a rally after the ball has moved. */
  protected strokes(): void {
    for (const athlete of this.athletes) {
      if (!this.canHit(athlete) || !this.wantsTo(athlete)) continue;
      this.hit(athlete);
      return;
    }
  }

  /** A person's stroke is firm when the press was meant for this ball: a button that stays down earns nothing. */
  protected isFirm(athlete: Athlete): boolean {
    return athlete.human >= 0 ? athlete.hitBuf < EARLY_PRESS : this.host.random() < 0.3 + 0.6 * athlete.skill;
  }

  /** 0 to 1: how far a machine plays like a master, who seldom misses and sends people all over the court. */
  protected mastery({ human, skill }: Athlete): number {
    return human >= 0 ? 0 : clamp((skill - MASTER.from) / MASTER.over, 0, 1);
  }

  /** How much a stroke's error grows in a long rally: it is multiplied by this. */
  protected stray(athlete: Athlete): number {
    if (athlete.human < 0) return 1;
    const { ofPeople, withMachine, stray } = LONG_RALLY;
    const from = this.rivals(athlete)[0].human >= 0 ? ofPeople : withMachine;
    return 1 + stray * Math.max(0, this.rally - from);
  }

  /** Notes who has struck and how. `swing` is how long the racket is seen to move. */
  protected struck(athlete: Athlete, kind: Kind | "serve", swing: number): void {
    this.lastTeam = athlete.team;
    this.last = athlete;
    this.lastKind = kind;
    this.bounces = 0;
    this.rally += 1;
    athlete.cd = 0.3;
    athlete.swing = swing;
    athlete.face(-this.side(athlete.team), 0);
    athlete.play("fight");
    this.whiff.clear();
  }

  /** Makes a stroke shorter and higher until it passes the net by this much. */
  protected clearNet(v: Point, margin: number): void {
    const { netTop, shrink, rise, times } = this.lift;
    for (let i = 0; i < times && this.yAtNet(this.ball.p, v) < netTop + this.R + margin; i++) {
      v.x *= shrink;
      v.z *= shrink;
      v.y += rise;
    }
  }

  /** Leads a machine to the spot in its notes. */
  protected steer(athlete: Athlete): AthleteInput {
    const { gain, least, bySkill, near } = this.stride;
    const input = this.fresh(athlete);
    const dx = athlete.ai.tx - athlete.x;
    const dz = athlete.ai.tz - athlete.z;
    const distance = Math.hypot(dx, dz);
    if (distance <= near) return input;
    const push = (Math.min(1, gain * distance) * (least + bySkill * athlete.skill)) / distance;
    input.x = dx * push;
    input.z = dz * push;
    return input;
  }

  private wantsTo(athlete: Athlete): boolean {
    if (athlete.human < 0) return !this.whiff.has(athlete);
    return this.host.autoHit || athlete.hitBuf < EARLY_PRESS || this.padOf(athlete).hitHeld;
  }
}
