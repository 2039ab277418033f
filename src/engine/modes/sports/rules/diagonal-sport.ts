// What tennis and badminton share: the serve goes diagonally to the other half, and strokes are aimed in the same
// way.
import { clamp } from "../../../core/maths";
import type { Athlete, AthleteInput } from "./athlete";
import type { Team } from "./match-host";
import { RacketSport } from "./racket-sport";

/** Where a stroke should land: its distance from the net, and its place across the court. */
export interface Aim {
  depth: number;
  z: number;
}

/** A stick or a machine aims at most at this share of the half width. */
const WIDE = 0.8;
const WIDEST = 0.85;
/** A weak machine plays at least 0.35 of the way from the middle to the side. A master adds this. */
const FARTHER = 0.5;

export abstract class DiagonalSport<Kind extends string> extends RacketSport<Kind> {
  /** Half the width of the court. */
  protected abstract readonly halfWidth: number;
  /** How far to the side a server may walk. */
  protected abstract readonly serveReach: number;
  protected readonly swing = 0.3;

  /** Decides where the machine sends an athlete, and notes it in `ai`. */
  protected abstract plan(athlete: Athlete): void;
  protected abstract serve(server: Athlete, input: Readonly<AthleteInput>): void;

  /** Moves an athlete who serves. He only walks sideways in his half. Gives false for all others. */
  protected stepServer(athlete: Athlete, input: Readonly<AthleteInput>, dt: number): boolean {
    if (this.state !== "serve" || athlete !== this.server) return false;
    const { serveSide } = this;
    this.serveT += dt;
    this.move(athlete, 0, input.z * 0.4, dt, 0.7);
    athlete.z = serveSide * clamp(serveSide * athlete.z, 0.3, this.serveReach);
    this.holdBall(athlete);
    if (input.hit) this.serve(athlete, input);
    return true;
  }

  /** Gives how far to the side a serve is meant to go, from 0 to 1. */
  protected serveWidth(server: Athlete, input: Readonly<AthleteInput>): number {
    return server.human >= 0 ? Math.abs(input.z) : this.randomRange(0.2, 1);
  }

  /** Whether the ball is in the half to which the server must play. */
  protected isAcross(half: Team): boolean {
    return half !== this.lastTeam && Math.sign(this.ball.p.z) === -this.serveSide;
  }

  protected think(athlete: Athlete, dt: number): Readonly<AthleteInput> {
    const { ai, skill } = athlete;
    ai.think -= dt;
    if (ai.think <= 0) {
      ai.think = 0.07 + (1 - skill) * 0.2;
      this.plan(athlete);
    }
    if (this.state !== "serve") return this.steer(athlete);
    const input = this.fresh(athlete);
    input.hit = athlete === this.server && this.serveT > 1 + (1 - skill) * 0.6;
    return input;
  }

  /** Whether the ball comes to this athlete. */
  protected expectsBall(athlete: Athlete): boolean {
    return this.state === "rally" && this.lastTeam !== athlete.team;
  }

  /** Gives how far a person pushes the stick towards the rival. It is below 0 when he pulls it back. */
  protected push(athlete: Athlete, { x }: Readonly<AthleteInput>): number {
    return clamp(-x * this.side(athlete.team), -1, 1);
  }

  /** Gives the place across the court at which a person aims. */
  protected aimedAcross(athlete: Athlete): number {
    return clamp(this.padOf(athlete).z, -1, 1) * this.halfWidth * WIDE;
  }

  /** Gives a place across the court that is away from the rival. A master plays farther away. */
  protected awayFrom(rival: Athlete, mastery = 0): number {
    const there = Math.sign(rival.z) || (this.host.random() < 0.5 ? 1 : -1);
    const edge = this.halfWidth * WIDEST;
    return clamp(-there * this.randomRange(0.35 + FARTHER * mastery, 1) * this.halfWidth * WIDE, -edge, edge);
  }

  /** Moves the aim by a random error. */
  protected scatter(aim: Aim, error: number): void {
    aim.depth += this.bellNoise() * error;
    aim.z += this.bellNoise() * error;
  }

  /** Decides whether a machine will miss this ball. A hard stroke makes that more likely. */
  protected mayMiss(rival: Athlete, clumsy: number, force: number): void {
    if (rival.human >= 0) return;
    if (this.host.random() < (0.05 + (1 - rival.skill) * clumsy) * force) this.whiff.add(rival);
  }
}
