// What table tennis, tennis and badminton share: who strikes the ball, who will miss it, and how a stroke is lifted
// over the net.
import { clamp } from "../../../core/maths";
import type { Athlete, AthleteInput } from "./athlete";
import { BallSport, type Vector } from "./ball-sport";

/** A press counts if it comes at most this many seconds before the ball. */
const EARLY_PRESS = 0.25;
/** Machines miss now and then, which ends most rallies. A rally between two people could last for minutes, and so
 * could that of a patient person against the best machine. So after this many touches, a person's strokes become less
 * exact with each touch. `stray` is how much their error grows each time. */
const LONG_RALLY = { ofPeople: 5, withMachine: 16, stray: 1 };
/** A stroke that misses goes this far above the ball. If it were nearer, the racket would seem to touch the ball. The
 * athlete only strikes at balls up to the height `below`, or he would have to reach too high. For the seconds of `rest`, he
 * doesn't try again. */
const MISS = { over: 0.7, below: 1.2, rest: 0.7 };
/** From the skill `from` on, a machine plays more and more like a master. `over` is how much more skill makes it a
 * full master. */
const MASTER = { from: 0.7, over: 0.2 };

/** How a stroke is lifted that would end in the net. It gets slower and higher, step by step. */
interface Lift {
  readonly netTop: number;
  readonly shrink: number;
  readonly rise: number;
  readonly times: number;
}

/** How a machine runs. It slows down near its goal by `gain` and stops at the distance `near`. `least` is the pace of
 * the weakest machine, and skill adds `bySkill`. */
interface Stride {
  readonly gain: number;
  readonly least: number;
  readonly bySkill: number;
  readonly near: number;
}

export abstract class RacketSport<Kind extends string> extends BallSport {
  /** The number of bounces on the receiver's side since the last stroke. */
  bounces = 0;
  lastKind: Kind | "serve" = "serve";

  /** The machines that will miss the ball that is on its way to them. */
  protected readonly whiff = new Set<Athlete>();
  protected abstract readonly lift: Lift;
  protected abstract readonly stride: Stride;
  /** How many seconds the racket moves in a stroke. */
  protected abstract readonly swing: number;

  /** Gives where an athlete can meet the ball on its way, or null. The next call changes the returned record. */
  abstract meet(athlete: Athlete): Readonly<Vector> | null;
  /** Whether the athlete could strike the ball now. */
  protected abstract canHit(athlete: Athlete): boolean;
  /** Lets the athlete strike the ball. */
  protected abstract hit(athlete: Athlete): void;

  protected override startServe(server: Athlete): void {
    this.bounces = 0;
    this.lastKind = "serve";
    this.whiff.clear();
    super.startServe(server);
  }

  /** Lets the first athlete strike who can and wants to. It must be called in a rally after the ball has moved. */
  protected strokes(): void {
    for (const athlete of this.athletes) {
      if (!this.canHit(athlete)) continue;
      if (this.wantsTo(athlete)) {
        this.hit(athlete);
        return;
      }
      if (this.whiff.has(athlete) && this.ball.p.y < MISS.below) this.swingOver(athlete);
    }
  }

  /** Lets a machine that misses the ball strike above it. Otherwise the ball would fly through an athlete who just
   * stands there. */
  private swingOver(athlete: Athlete): void {
    const { x, y, z } = this.ball.p;
    athlete.reachFor(x, y + MISS.over, z);
    athlete.cd = MISS.rest;
    athlete.swing = this.swing;
    athlete.strike(this.ahead(athlete), 0);
  }

  /** Whether a stroke is a firm one. A person must have pressed the button for this ball, and not just hold it
   * down. */
  protected isFirm(athlete: Athlete): boolean {
    return athlete.human >= 0 ? athlete.hitBuf < EARLY_PRESS : this.host.random() < 0.3 + 0.6 * athlete.skill;
  }

  /** Tells how much a machine plays like a master, from 0 to 1. A master seldom misses, and makes people run across
   * the whole court. */
  protected mastery({ human, skill }: Athlete): number {
    return human >= 0 ? 0 : clamp((skill - MASTER.from) / MASTER.over, 0, 1);
  }

  /** Gives the factor for the error of a stroke. It grows in a long rally. */
  protected stray(athlete: Athlete): number {
    if (athlete.human < 0) return 1;
    const { ofPeople, withMachine, stray } = LONG_RALLY;
    const from = this.rivals(athlete)[0].human >= 0 ? ofPeople : withMachine;
    return 1 + stray * Math.max(0, this.rally - from);
  }

  /** Notes who has struck the ball, and how. */
  protected struck(athlete: Athlete, kind: Kind | "serve"): void {
    this.lastTeam = athlete.team;
    this.last = athlete;
    this.lastKind = kind;
    this.bounces = 0;
    this.rally += 1;
    athlete.cd = 0.3;
    athlete.swing = this.swing;
    athlete.face(-this.side(athlete.team), 0);
    athlete.play("fight");
  }

  /** Makes a stroke shorter and higher until it passes the net by this margin. */
  protected clearNet(v: Vector, margin: number): void {
    const { netTop, shrink, rise, times } = this.lift;
    for (let i = 0; i < times && this.yAtNet(this.ball.p, v) < netTop + this.R + margin; i++) {
      v.x *= shrink;
      v.z *= shrink;
      v.y += rise;
    }
  }

  /** Steers a machine to the place that it has planned. */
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
    const { hitHeld, special } = this.padOf(athlete);
    return this.host.autoHit || athlete.hitBuf < EARLY_PRESS || hitHeld || special;
  }
}
