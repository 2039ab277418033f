// What tennis and badminton share: the serve goes to the half across, people and machines aim their strokes alike, and a
// machine that runs has the same habits.
import { clamp } from "../../../core/maths";
import type { Athlete, AthleteInput } from "./athlete";
import type { Team } from "./match-host";
import { RacketSport } from "./racket-sport";

/** Where a stroke should land: how far from the net, and across. */
export interface Aim {
  depth: number;
  z: number;
}

const SWING = 0.3;
/** Share of the half width that a stick or a machine aims at. */
const WIDE = 0.8;
const WIDEST = 0.85;
/** What a master adds to the least that he plays away from his rival. */
const FARTHER = 0.5;

export abstract class DiagonalSport<Kind extends string> extends RacketSport<Kind> {
  /** Half of the court's width. */
  protected abstract readonly halfWidth: number;
  /** How far to the side a server may walk. */
  protected abstract readonly serveReach: number;

  /** Decides where the machine sends an athlete, and writes it into its notes. */
  protected abstract plan(athlete: Athlete): void;
  protected abstract serve(server: Athlete, input: Readonly<AthleteInput>): void;

  /** True while the athlete serves: then it only walks sideways in its half. */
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

  /** How wide a serve is meant to go, 0 to 1. */
  protected serveWidth(server: Athlete, input: Readonly<AthleteInput>): number {
    return server.human >= 0 ? Math.abs(input.z) : this.randomRange(0.2, 1);
  }

  /** Whether a ball lies in the half across from the server. */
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

  protected expectsBall(athlete: Athlete): boolean {
    return this.state === "rally" && this.lastTeam !== athlete.team;
  }

  /** How far a person pushes the stick toward the rival; below 0 when pulling back. */
  protected push(athlete: Athlete, { x }: Readonly<AthleteInput>): number {
    return clamp(-x * this.side(athlete.team), -1, 1);
  }

  protected aimedAcross(athlete: Athlete): number {
    return clamp(this.padOf(athlete).z, -1, 1) * this.halfWidth * WIDE;
  }

  /** Away from where the rival stands; a master plays farther away. */
  protected awayFrom(rival: Athlete, mastery = 0): number {
    const there = Math.sign(rival.z) || (this.host.random() < 0.5 ? 1 : -1);
    const edge = this.halfWidth * WIDEST;
    return clamp(-there * this.randomRange(0.35 + FARTHER * mastery, 1) * this.halfWidth * WIDE, -edge, edge);
  }

  protected scatter(aim: Aim, error: number): void {
    aim.depth += this.bellNoise() * error;
    aim.z += this.bellNoise() * error;
  }

  /** A machine may miss what comes; the harder the stroke, the likelier. */
  protected mayMiss(rival: Athlete, clumsy: number, force: number): void {
    if (rival.human >= 0) return;
    if (this.host.random() < (0.05 + (1 - rival.skill) * clumsy) * force) this.whiff.add(rival);
  }

  protected swung(athlete: Athlete, kind: Kind | "serve"): void {
    this.struck(athlete, kind, SWING);
  }
}
