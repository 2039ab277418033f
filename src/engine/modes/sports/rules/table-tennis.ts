// Table tennis. A serve bounces on both halves of the table, and every return is struck after exactly one bounce.
import { clamp } from "../../../core/maths";
import type { Athlete, AthleteInput } from "./athlete";
import { type Ball, keepWithin, type Vector } from "./ball-sport";
import { otherTeam, type Team } from "./match-host";
import { RacketSport } from "./racket-sport";

/** Half the length and half the width of the table, and the height of its top. Below are the height of the net's upper
 * edge, and how far the net reaches to each side. */
export const TABLE = { length: 3, width: 1.7, top: 0.8 };
export const NET = { top: 1.05, reach: 1.85 };

type Stroke = "hit" | "smash" | "slice";

const FORECAST_STEP = 1 / 90;
const FORECAST_SECONDS = 2.5;
/** Where the athletes wait, behind the end of the table. */
const HOME = 3.9;
/** A ball that is higher than this can be smashed. */
const SMASH_HEIGHT = 1.35;
/** The height of a ball that is just bouncing on the table. */
const REST = 0.87;
/** A player who runs towards the net also pushes the stick there, which aims a short ball. If his racket strikes by
 * itself, he doesn't mean that. So that the rival can't smash this ball at once, it stays low: the shorter it is, the
 * faster it flies. For each unit that it is shorter than `depth`, its time gets smaller by `share`. */
const LOW = { depth: 0.62 * TABLE.length, share: 0.12 };
/** The share of a machine's strokes that are slices. */
const SLICES = 0.12;
/** A master's best stroke is so fast and short that the ball leaves the table at its side. `strokes` is how often he
 * plays it, `depth` and `width` are shares of the table's half length and half width, and `time` is a share of the
 * usual time. His other strokes take longer by the share `SOFTER`. */
const SHARP = { strokes: 0.4, depth: 0.4, width: 0.7, time: 0.5 };
const SOFTER = 0.2;

export class PingPongSport extends RacketSport<Stroke> {
  protected readonly R = 0.07;
  protected readonly G = 9.5 * this.s ** 2;
  protected readonly lift = { netTop: NET.top, shrink: 0.95, rise: 0.25, times: 14 };
  protected readonly stride = { gain: 4, least: 0.7, bySkill: 0.3, near: 0.05 };
  protected readonly swing = 0.25;

  /** 1 after a serve was struck, until its first bounce; otherwise 0. */
  private serveStep = 0;
  private readonly forecast: Ball = { p: { x: 0, y: 0, z: 0 }, v: { x: 0, y: 0, z: 0 } };

  override surfaceY(x: number, z: number): number {
    return onTable(x, z) ? TABLE.top : 0;
  }

  resetServe(team: Team): void {
    for (const athlete of this.athletes) {
      athlete.x = this.side(athlete.team) * HOME;
      athlete.z = 0;
      athlete.play("idle");
    }
    const server = this.team(team)[0];
    server.z = this.randomRange(-0.6, 0.6);
    this.serveStep = 0;
    this.startServe(server);
  }

  protected stepAthlete(athlete: Athlete, input: Readonly<AthleteInput>, dt: number): void {
    if (this.state === "serve" && athlete === this.server) {
      this.serveT += dt;
      this.move(athlete, 0, input.z * 0.5, dt, 0.8);
      athlete.z = clamp(athlete.z, -1.4, 1.4);
      this.holdBall(athlete);
      if (input.hit) this.serve(athlete, input);
      return;
    }
    this.move(athlete, input.x, input.z, dt, 0.82);
    keepWithin(athlete, this.side(athlete.team), 3.25, 7.2, 4.3);
  }

  protected stepBall(dt: number): void {
    if (this.state === "serve") return;
    const { p, v } = this.ball;
    const fromX = p.x;
    const fromY = p.y;
    this.fly(dt);
    this.meetNet(fromX);
    if (this.bounceOnTable(this.ball, fromY)) {
      this.host.sfx("sp_table", "land", { vol: 0.8, pitch: this.randomRange(0.95, 1.08) });
      if (this.state === "rally") this.onBounce(p.x < 0 ? 0 : 1);
    }
    if (this.state === "rally") this.strokes();
    if (p.y <= this.R) this.meetFloor();
    if (this.state === "dead") {
      v.x *= 1 - dt;
      v.z *= 1 - dt;
    }
  }

  protected canHit(athlete: Athlete): boolean {
    const { p, v } = this.ball;
    const theirs = athlete.cd === 0 && this.lastTeam !== athlete.team && this.serveStep === 0;
    const comes = v.x * this.side(athlete.team) > 0 && this.bounces >= 1;
    return theirs && comes && this.distance(athlete) <= 1 && p.y >= 0.65 && p.y <= 2.05;
  }

  protected hit(athlete: Athlete): void {
    const { p, v } = this.ball;
    const { random } = this.host;
    const human = athlete.human >= 0;
    const firm = this.isFirm(athlete);
    const sharp = random() < SHARP.strokes * this.mastery(athlete);
    const slice = human ? this.padOf(athlete).special : !sharp && random() < SLICES;
    const kind = strokeKind(p.y, firm, slice);
    const target = human ? this.aimOfPerson(athlete) : this.aimOfMachine(athlete, sharp);
    if (slice) target.depth = TABLE.length * 0.35;

    const risk = (kind === "smash" ? 0.16 : 0) + (human && !firm ? 0.05 : 0);
    const error = this.stray(athlete) * (this.err(athlete) + 0.12 * this.distance(athlete) + risk);
    const depth = target.depth + this.bellNoise() * error;
    const z = target.z + this.bellNoise() * error;
    const low = human && !firm && kind === "hit" ? LOW.share * Math.max(0, LOW.depth - target.depth) : 0;
    const pace = sharp ? SHARP.time : 1 + SOFTER * this.mastery(athlete) - low;
    const seconds = this.flightTime(athlete, kind, firm) * pace;
    const shot = this.aim(p, -this.side(athlete.team) * depth, REST, z, seconds);
    if (kind !== "smash") this.clearNet(shot, kind === "slice" ? 0.02 : 0.06);
    Object.assign(v, shot);

    this.struck(athlete, kind);
    this.maybeMissed(athlete, kind, firm);
    this.soundStroke(athlete, kind);
  }

  protected override foreseeLanding(): Readonly<Vector> | null {
    return this.sim((_p, bounces) => bounces > 0) && this.forecast.p;
  }

  protected think(athlete: Athlete, dt: number): Readonly<AthleteInput> {
    const { ai, skill } = athlete;
    const serving = this.state === "serve" && athlete === this.server;
    ai.think -= dt;
    if (ai.think <= 0) {
      ai.think = 0.06 + (1 - skill) * 0.18;
      ai.tx = this.side(athlete.team) * 4;
      ai.tz = serving ? athlete.z : 0;
      this.planReturn(athlete);
    }
    if (!serving) return this.steer(athlete);
    const input = this.fresh(athlete);
    input.hit = this.serveT > 1 + (1 - skill) * 0.5;
    input.z = clamp((ai.tz - athlete.z) * 2, -1, 1);
    return input;
  }

  /** Gives where an athlete can meet the ball after its bounce, or null. */
  meet(athlete: Athlete): Readonly<Vector> | null {
    const side = this.side(athlete.team);
    const bounced = this.bounces >= 1 && this.serveStep === 0;
    const end = this.sim((p, bounces) => (bounces >= 1 || bounced) && p.x * side >= 2.8 && p.y < 1.7);
    return end === "stopped" ? this.forecast.p : null;
  }

  // The serve.

  protected override holdBall(server: Athlete): void {
    this.placeBall(server.x - this.side(server.team) * 0.45, 1.2, server.z + 0.2);
  }

  /** Strikes the ball onto the server's half. Its bounce there sends it over the net. */
  private serve(server: Athlete, input: Readonly<AthleteInput>): void {
    const { p, v } = this.ball;
    p.y = 1.25;
    const z = clamp(server.z + input.z * 0.4, -1.5, 1.5);
    Object.assign(v, this.aim(p, this.side(server.team) * 1.5, REST, z, 0.4 / this.s));
    this.state = "rally";
    this.serveStep = 1;
    this.lastTeam = server.team;
    this.last = server;
    this.rally = 1;
    this.lastKind = "serve";
    this.bounces = 0;
    server.cd = 0.3;
    server.swing = this.swing;
    server.play("fight");
    this.host.sfx("sp_paddle", "land", { vol: 0.9 });
  }

  /** Sends a serve over the net, after its first bounce. */
  private serveCrosses(): void {
    const server = this.last!;
    const { p, v } = this.ball;
    this.serveStep = 0;
    const aimed = server.human >= 0 ? clamp(this.padOf(server).z, -1, 1) : this.randomRange(-1, 1);
    const z = aimed * TABLE.width * 0.7 + this.bellNoise() * this.err(server) * 0.5;
    const x = -this.side(server.team) * TABLE.length * this.randomRange(0.45, 0.8);
    const shot = this.aim(p, x, REST, clamp(z, -1.6, 1.6), (0.6 - 0.02 * server.power) / this.s);
    this.clearNet(shot, 0.04);
    Object.assign(v, shot);
    this.bounces = 0;
  }

  // The ball among table, net and floor.

  private meetNet(fromX: number): void {
    const { p, v } = this.ball;
    const crossed = fromX * p.x <= 0 && fromX !== p.x;
    if (!crossed || Math.abs(p.z) > NET.reach || p.y - this.R >= NET.top || p.y <= TABLE.top) return;
    if (p.y > 1.01) {
      v.x *= 0.4;
      v.y = Math.abs(v.y) * 0.3 + 0.6;
    } else {
      p.x = fromX < 0 ? -0.03 : 0.03;
      v.x *= -0.15;
      v.y *= 0.3;
    }
    this.host.sfx("sp_net", "land", { vol: 0.5, pitch: 1.5 });
  }

  /** Lets a ball bounce on the table. Gives true if it has. `fromY` is its height a step ago. */
  private bounceOnTable({ p, v }: Ball, fromY: number): boolean {
    const { R } = this;
    if (v.y >= 0 || p.y - R > TABLE.top || fromY - R < 0.75 || !onTable(p.x, p.z)) return false;
    p.y = REST;
    v.y *= -0.86;
    v.x *= 0.985;
    return true;
  }

  private onBounce(half: Team): void {
    const hitter = this.lastTeam as Team;
    const receiver = otherTeam(hitter);
    if (this.serveStep === 1) {
      if (half === hitter) this.serveCrosses();
      else this.end(receiver, "Erro no saque!");
    } else if (half === hitter) {
      this.end(receiver, "Quicou do seu lado!");
    } else if (++this.bounces >= 2) {
      this.end(hitter, this.wonBy());
    }
  }

  private meetFloor(): void {
    const { p, v } = this.ball;
    p.y = this.R;
    if (this.state === "rally") this.onFloor();
    v.y = Math.abs(v.y) * 0.5;
    v.x *= 0.6;
    v.z *= 0.6;
    if (v.y < 0.3) v.y = 0;
    else this.host.sfx("sp_table", "land", { vol: 0.35, pitch: 0.8 });
  }

  private onFloor(): void {
    const hitter = this.lastTeam as Team;
    if (this.serveStep === 1) this.end(otherTeam(hitter), "Erro no saque!");
    else if (this.bounces === 0) this.end(otherTeam(hitter), "Fora!");
    else this.end(hitter, this.lastKind === "smash" ? "Cortada!" : this.wonBy());
  }

  private wonBy(): string {
    return this.rally === 1 && this.lastKind === "serve" ? "Ace!" : "Ponto!";
  }

  // Strokes.

  /** Gives where a person aims. A stick towards the rival means a short stroke, and one that is pulled back a deep
   * one. */
  private aimOfPerson(athlete: Athlete): { depth: number; z: number } {
    const { x, z } = this.padOf(athlete);
    const push = clamp(-x * this.side(athlete.team), -1, 1);
    return { depth: LOW.depth - 0.27 * TABLE.length * push, z: clamp(z, -1, 1) * TABLE.width * 0.78 };
  }

  /** Gives where a machine aims: away from the rival. */
  private aimOfMachine(athlete: Athlete, sharp: boolean): { depth: number; z: number } {
    const rival = this.rivals(athlete)[0];
    const there = Math.sign(rival.z) || (this.host.random() < 0.5 ? 1 : -1);
    if (sharp) return { depth: TABLE.length * SHARP.depth, z: -there * TABLE.width * SHARP.width };
    const z = -there * this.randomRange(0.4, 1) * TABLE.width * 0.8;
    const edge = TABLE.width * 0.85;
    return { depth: TABLE.length * this.randomRange(0.45, 0.85), z: clamp(z, -edge, edge) };
  }

  private flightTime({ power }: Athlete, kind: Stroke, firm: boolean): number {
    const seconds = {
      smash: 0.42 - 0.03 * power,
      slice: 1.05,
      hit: (0.86 - 0.04 * power) * (firm ? 0.86 : 1),
    };
    return seconds[kind] / this.s;
  }

  private err({ control, human, skill }: Athlete): number {
    return 0.05 + (5 - control) * 0.045 + (human < 0 ? (1 - skill) * 0.3 : 0);
  }

  private maybeMissed(athlete: Athlete, kind: Stroke, firm: boolean): void {
    const rival = this.rivals(athlete)[0];
    if (rival.human >= 0) return;
    const force = (kind === "smash" ? 3 : firm ? 1.4 : 1) * (1 - 0.8 * this.mastery(rival));
    if (this.host.random() < (0.04 + (1 - rival.skill) * 0.18) * force) this.whiff.add(rival);
  }

  private soundStroke({ team }: Athlete, kind: Stroke): void {
    const { host } = this;
    if (kind === "smash") {
      const { x, y, z } = this.ball.p;
      host.count("smash", team);
      host.shake(0.1);
      host.sfx("sp_smash", "dash", { vol: 1 });
      host.burst(x, y, z, "#ffffff", 10);
    } else if (kind === "slice") {
      host.sfx("sp_paddle", "land", { vol: 0.6, pitch: 0.8 });
    } else {
      host.sfx("sp_paddle", "land", { vol: 0.9, pitch: this.randomRange(0.95, 1.1) });
    }
  }

  // Looking ahead.

  private planReturn(athlete: Athlete): void {
    const { ai, skill, team } = athlete;
    const side = this.side(team);
    if (this.state !== "rally" || this.lastTeam === team || this.ball.v.x * side <= 0) return;
    const point = this.meet(athlete);
    if (!point) return;
    const slip = (1 - skill) * 0.4;
    ai.tx = point.x + side * 0.35 + this.bellNoise() * slip * 0.5;
    ai.tz = point.z + this.bellNoise() * slip;
  }

  /** Moves a copy of the ball on, as if there were no net, until `stop` says so or it is on the floor. `forecast` then
   * holds its place. */
  private sim(stop: (p: Readonly<Vector>, bounces: number) => boolean): "stopped" | "floor" | null {
    const { p, v } = this.forecast;
    Object.assign(p, this.ball.p);
    Object.assign(v, this.ball.v);
    let bounces = 0;
    for (let t = 0; t < FORECAST_SECONDS; t += FORECAST_STEP) {
      const fromY = p.y;
      v.y -= this.G * FORECAST_STEP;
      p.x += v.x * FORECAST_STEP;
      p.y += v.y * FORECAST_STEP;
      p.z += v.z * FORECAST_STEP;
      if (this.bounceOnTable(this.forecast, fromY)) bounces++;
      if (p.y <= this.R) return "floor";
      if (stop(p, bounces)) return "stopped";
    }
    return null;
  }
}

function onTable(x: number, z: number): boolean {
  return Math.abs(x) <= TABLE.length && Math.abs(z) <= TABLE.width;
}

function strokeKind(height: number, firm: boolean, slice: boolean): Stroke {
  if (slice) return "slice";
  return height > SMASH_HEIGHT && firm ? "smash" : "hit";
}
