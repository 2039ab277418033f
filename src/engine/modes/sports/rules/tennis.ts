// Tennis. A serve must bounce in the marked field diagonally across. All other balls are struck in the air or after
// one bounce.
import { clamp } from "../../../core/maths";
import type { Athlete, AthleteInput } from "./athlete";
import { type Ball, keepWithin, type Vector } from "./ball-sport";
import { type Aim, DiagonalSport } from "./diagonal-sport";
import { otherTeam, type Team } from "./match-host";

/** Half the length and half the width of the court, and how far the service line is from the net. */
export const COURT = { length: 6.5, width: 2.75, service: 3.6 };
export const NET = { top: 0.75, reach: 3.25, tape: 0.08 };

type Stroke = "hit" | "volley" | "lob" | "smash";

const FORECAST_STEP = 1 / 90;
const FORECAST_SECONDS = 3;
const HOME = 7.3;
const REACH = 1.15;
/** A ball that is higher than this can be smashed. */
const SMASH_HEIGHT = 1.55;
/** A ball that is higher than this only touches the net's upper edge, and flies on. */
const TAPE_FROM = 0.69;
/** A master plays a short ball if his rival stands at least this far back. */
const LURED_FROM = 5;
const CLAY = "#d8784a";

export class TennisSport extends DiagonalSport<Stroke> {
  protected readonly R = 0.1;
  protected readonly G = 11 * this.s ** 2;
  protected readonly lift = { netTop: NET.top, shrink: 0.95, rise: 0.35, times: 14 };
  protected readonly stride = { gain: 3.5, least: 0.7, bySkill: 0.3, near: 0.06 };
  protected readonly halfWidth = COURT.width;
  protected readonly serveReach = 2.45;

  /** The number of faulty serves for this point. */
  private faults = 0;
  /** True until the serve has bounced. */
  private serving = false;
  private readonly forecast: Ball = { p: { x: 0, y: 0, z: 0 }, v: { x: 0, y: 0, z: 0 } };

  resetServe(team: Team, _serverIndex = 0, keepFaults = false): void {
    if (!keepFaults) this.faults = 0;
    this.serving = false;
    for (const athlete of this.athletes) {
      const serves = athlete.team === team;
      athlete.x = this.side(athlete.team) * (serves ? 6.8 : 7.1);
      athlete.z = this.serveSide * (serves ? 1 : -1.4);
      athlete.play("idle");
    }
    this.startServe(this.team(team)[0]);
  }

  protected stepAthlete(athlete: Athlete, input: Readonly<AthleteInput>, dt: number): void {
    if (this.stepServer(athlete, input, dt)) return;
    this.move(athlete, input.x, input.z, dt, 0.95);
    keepWithin(athlete, this.side(athlete.team), 0.5, 9.7, 5.35);
  }

  protected stepBall(dt: number): void {
    if (this.state === "serve") return;
    const { p, v } = this.ball;
    const fromX = p.x;
    this.fly(dt);
    this.meetNet(fromX);
    if (this.state === "rally") this.strokes();
    if (p.y <= this.R && v.y < 0) this.meetGround();
    if (this.state === "dead") {
      v.x *= 1 - dt;
      v.z *= 1 - dt;
    }
  }

  protected canHit(athlete: Athlete): boolean {
    const { p, v } = this.ball;
    const side = this.side(athlete.team);
    const theirs = athlete.cd === 0 && this.lastTeam !== athlete.team && !this.serving && this.bounces < 2;
    const comes = v.x * side > 0 || p.x * side > 0;
    return theirs && comes && this.distance(athlete) <= REACH && p.y >= 0.12 && p.y <= 2.2;
  }

  protected hit(athlete: Athlete): void {
    const { p, v } = this.ball;
    const rival = this.rivals(athlete)[0];
    const firm = this.isFirm(athlete);
    const kind = this.strokeKind(firm, this.lobs(athlete, rival));
    const aim = athlete.human >= 0 ? this.aimOfPerson(athlete) : this.aimOfMachine(athlete, rival);
    if (kind === "lob") aim.depth = COURT.length * 0.8;
    this.scatter(aim, this.strokeError(athlete, kind, firm));

    const x = -this.side(athlete.team) * aim.depth;
    const shot = this.aim(
      p,
      x,
      this.R,
      aim.z,
      this.flightTime(athlete, kind, firm) * (1 - 0.2 * this.mastery(athlete)),
    );
    if (kind !== "smash") this.clearNet(shot, kind === "lob" ? 0.8 : 0.15);
    Object.assign(v, shot);

    this.struck(athlete, kind);
    this.mayMiss(rival, 0.2, kind === "smash" ? 3 : firm ? 1.3 : 1);
    this.soundStroke(athlete, kind);
  }

  protected override foreseeLanding(): Readonly<Vector> | null {
    const { bounces } = this;
    return this.sim((_p, _v, after) => after > bounces) && this.forecast.p;
  }

  /** Gives where an athlete can meet the ball after its bounce, or null. */
  meet(athlete: Athlete): Readonly<Vector> | null {
    const side = this.side(athlete.team);
    const end = this.sim(
      (p, v, bounces) => bounces >= 1 && p.x * side > 0.5 && v.y < 0.5 && p.y > 0.3 && p.y < 1.3,
    );
    return end === "stopped" ? this.forecast.p : null;
  }

  protected plan(athlete: Athlete): void {
    const { ai, skill, team } = athlete;
    const side = this.side(team);
    const serving = this.state === "serve";
    ai.tx = serving && athlete !== this.server ? athlete.x : side * HOME;
    ai.tz = serving ? athlete.z : 0;
    if (!this.expectsBall(athlete) || this.ball.v.x * side <= 0) return;
    const point = this.meet(athlete);
    if (!point) return;
    const slip = (1 - skill) * 0.5;
    ai.tx = point.x + side * 0.4 + this.bellNoise() * slip * 0.4;
    ai.tz = point.z + this.bellNoise() * slip;
  }

  // The serve.

  /** Holds the ball. It is thrown up once, and comes back into the hand. */
  protected override holdBall(server: Athlete): void {
    const toss = this.serveT > 0.3 ? 0.9 * Math.sin(Math.min(1, (this.serveT - 0.3) * 1.6) * Math.PI) : 0;
    this.placeBall(server.x - this.side(server.team) * 0.3, 1.3 + toss, server.z + 0.15);
  }

  protected serve(server: Athlete, input: Readonly<AthleteInput>): void {
    if (this.serveT < 0.35) return;
    const { p, v } = this.ball;
    const second = this.faults > 0;
    const aim: Aim = {
      depth: this.randomRange(1.8, 3.35),
      z: -this.serveSide * clamp(this.serveWidth(server, input) * 2.2 + 0.3, 0.3, 2.1),
    };
    this.scatter(aim, this.err(server) * (second ? 0.6 : 1));
    p.y = 2;
    const seconds = ((second ? 0.95 : 0.72) - 0.03 * server.power) / this.s;
    const shot = this.aim(p, -this.side(server.team) * aim.depth, this.R, aim.z, seconds);
    this.clearNet(shot, 0.05);
    Object.assign(v, shot);
    this.state = "rally";
    this.serving = true;
    this.struck(server, "serve");
    this.host.sfx("sp_racket", "land", { vol: 1 });
  }

  private fault(): void {
    const receiver = otherTeam(this.lastTeam as Team);
    this.faults += 1;
    if (this.faults >= 2) {
      this.end(receiver, "Dupla falta!");
      return;
    }
    this.state = "dead";
    this.host.sfx("sp_out", "land", { vol: 0.6 });
    this.host.point(-1, "Falta!");
  }

  // The ball among net and ground.

  private meetNet(fromX: number): void {
    const { p, v } = this.ball;
    const crossed = fromX * p.x <= 0 && fromX !== p.x;
    if (!crossed || Math.abs(p.z) > NET.reach || p.y - this.R >= NET.top || p.y <= 0) return;
    if (p.y > TAPE_FROM) {
      v.x *= 0.4;
      v.y = Math.abs(v.y) * 0.3 + 0.8;
    } else {
      p.x = fromX < 0 ? -0.04 : 0.04;
      v.x *= -0.12;
      v.y *= 0.3;
    }
    this.host.sfx("sp_net", "land", { vol: 0.5 });
  }

  private meetGround(): void {
    const { p, v } = this.ball;
    const hard = v.y < -1.2;
    if (this.state === "rally") this.onBounce(p.x < 0 ? 0 : 1);
    this.bounce(this.ball);
    if (!hard) return;
    this.host.sfx("sp_tennis_bounce", "land", { vol: 0.5 });
    this.host.burst(p.x, 0.05, p.z, CLAY, 4);
  }

  private bounce({ p, v }: Ball): void {
    p.y = this.R;
    v.y = Math.abs(v.y) * 0.72;
    v.x *= 0.85;
    v.z *= 0.85;
    if (v.y < 0.5) v.y = 0;
  }

  private onBounce(half: Team): void {
    const hitter = this.lastTeam as Team;
    const receiver = otherTeam(hitter);
    if (this.serving) {
      if (!this.isWithin(COURT.service) || !this.isAcross(half)) {
        this.fault();
        return;
      }
      this.serving = false;
      this.bounces = 1;
    } else if (this.bounces > 0) {
      this.end(hitter, this.wonBy());
    } else if (half === hitter) {
      this.end(receiver, "Erro!");
    } else if (!this.isWithin(COURT.length)) {
      this.end(receiver, "Fora!");
    } else {
      this.bounces = 1;
    }
  }

  private isWithin(length: number): boolean {
    const { x, z } = this.ball.p;
    return Math.abs(x) <= length + this.R && Math.abs(z) <= COURT.width + this.R;
  }

  private wonBy(): string {
    if (this.rally === 1) return "Ace!";
    return this.lastKind === "smash" ? "Smash!" : "Ponto!";
  }

  // Strokes.

  /** Whether a stroke goes high over the rival. Machines like to do that when he stands at the net. */
  private lobs(athlete: Athlete, rival: Athlete): boolean {
    if (athlete.human >= 0) return this.padOf(athlete).special;
    return this.host.random() < 0.08 + (Math.abs(rival.x) < 3 ? 0.35 : 0);
  }

  private strokeKind(firm: boolean, lob: boolean): Stroke {
    if (lob) return "lob";
    if (firm && this.ball.p.y > SMASH_HEIGHT) return "smash";
    return this.bounces === 0 ? "volley" : "hit";
  }

  /** Gives where a person aims. A stick towards the rival means a short stroke, and one that is pulled back a deep
   * one. */
  private aimOfPerson(athlete: Athlete): Aim {
    const push = this.push(athlete, this.padOf(athlete));
    return { depth: COURT.length * (0.62 - 0.25 * push), z: this.aimedAcross(athlete) };
  }

  private aimOfMachine(athlete: Athlete, rival: Athlete): Aim {
    const lured = Math.abs(rival.x) > LURED_FROM && this.host.random() < this.mastery(athlete);
    const share = lured ? this.randomRange(0.2, 0.35) : this.randomRange(0.5, 0.85);
    return { z: this.awayFrom(rival, this.mastery(athlete)), depth: COURT.length * share };
  }

  private strokeError(athlete: Athlete, kind: Stroke, firm: boolean): number {
    const risk = { smash: 0.25, volley: 0.1, lob: 0, hit: 0 }[kind];
    const loose = athlete.human >= 0 && !firm ? 0.08 : 0;
    return this.stray(athlete) * (this.err(athlete) + 0.2 * (this.distance(athlete) / REACH) + risk + loose);
  }

  private flightTime({ power }: Athlete, kind: Stroke, firm: boolean): number {
    if (kind === "lob") return 1.7 / this.s;
    if (kind === "smash") return (0.5 - 0.03 * power) / this.s;
    return ((1.15 - 0.05 * power) * (firm && kind === "hit" ? 0.85 : 1)) / this.s;
  }

  private err({ control, human, skill }: Athlete): number {
    return 0.12 + (5 - control) * 0.08 + (human < 0 ? (1 - skill) * 0.5 : 0);
  }

  private soundStroke({ team }: Athlete, kind: Stroke): void {
    const { host } = this;
    if (kind === "smash") {
      host.count("smash", team);
      host.shake(0.1);
      host.sfx("sp_smash", "dash", { vol: 1 });
      return;
    }
    host.sfx("sp_racket", "land", { vol: kind === "lob" ? 0.6 : 0.9, pitch: this.randomRange(0.95, 1.08) });
  }

  /** Moves a copy of the ball on, as if there were no net, until `stop` says so or it bounces twice. `forecast` then
   * holds its place. */
  private sim(
    stop: (p: Readonly<Vector>, v: Readonly<Vector>, bounces: number) => boolean,
  ): "stopped" | "end" | null {
    const { p, v } = this.forecast;
    Object.assign(p, this.ball.p);
    Object.assign(v, this.ball.v);
    let { bounces } = this;
    for (let t = 0; t < FORECAST_SECONDS; t += FORECAST_STEP) {
      v.y -= this.G * FORECAST_STEP;
      p.x += v.x * FORECAST_STEP;
      p.y += v.y * FORECAST_STEP;
      p.z += v.z * FORECAST_STEP;
      if (p.y <= this.R && v.y < 0) {
        this.bounce(this.forecast);
        if (++bounces >= 2) return "end";
      }
      if (stop(p, v, bounces)) return "stopped";
    }
    return null;
  }
}
