// Badminton. The air slows the shuttle down, and it may not bounce: a rally ends on the floor.
import { clamp } from "../../../core/maths";
import type { Athlete, AthleteInput } from "./athlete";
import { keepWithin, type Vector } from "./ball-sport";
import { type Aim, DiagonalSport } from "./diagonal-sport";
import { otherTeam, type Team } from "./match-host";

/** Half the length and half the width of the court, and how far the short service line is from the net. */
export const COURT = { length: 4.4, width: 2.5, service: 1.3 };
export const NET = { top: 1.45, bottom: 0.75, reach: 2.8 };

type Stroke = "hit" | "tip" | "lob" | "smash";

/** How a stroke leaves the racket: its angle in degrees, and how far above the net it must pass. */
interface Launch {
  readonly angle: number;
  readonly margin: number;
}

const SERVE: Launch = { angle: 38, margin: 0.25 };
const LAUNCHES = {
  lob: { angle: 55, margin: 0.15 },
  tip: { angle: 30, margin: 0.05 },
  firm: { angle: 12, margin: 0.15 },
  hit: { angle: 26, margin: 0.15 },
  /** This stroke replaces a smash that would end in the net. */
  flat: { angle: 10, margin: 0.1 },
} as const satisfies Record<string, Launch>;

const REACH = 1.15;
const SMASH_HEIGHT = 1.75;
/** How steeply a smash goes down, as shares of its speed. The first one that passes the net is used. */
const SMASH_SLOPES = [0.18, 0.14, 0.1, 0.06, 0.02, -0.02, -0.06];
const SMASH_CLEARS = 1.55;

/** Where a master aims, as shares of the court's half length and half width. */
const CORNERS = { near: 0.2, far: 0.85, wide: 0.8 };

const SEARCH = { step: 1 / 60, steps: 400, halvings: 18, fastest: 60 };
const NET_STEP = 1 / 90;
const FORECAST_SECONDS = 3.5;
const HOP = { speed: 4, gravity: 26 };

export class BadmintonSport extends DiagonalSport<Stroke> {
  protected readonly R = 0.08;
  protected readonly G = 11 * this.s ** 2;
  /** No formula gives the flight of a shuttle. So a stroke is made steeper by `rise` degrees, and tried out, until it
   * passes the net. */
  protected readonly lift = { netTop: NET.top, shrink: 1, rise: 7, times: 8 };
  protected readonly stride = { gain: 3.5, least: 0.72, bySkill: 0.28, near: 0.06 };
  protected readonly halfWidth = COURT.width;
  protected readonly serveReach = 2.2;

  /** True while a serve is in the air that nobody has returned yet. */
  private serving = false;
  private readonly drag = 0.42 / this.s;
  private readonly forecast = { p: { x: 0, y: 0, z: 0 }, v: { x: 0, y: 0, z: 0 } };

  resetServe(team: Team): void {
    this.serving = false;
    for (const athlete of this.athletes) {
      const serves = athlete.team === team;
      athlete.x = this.side(athlete.team) * (serves ? 2.5 : 2.9);
      athlete.z = this.serveSide * (serves ? 0.9 : -0.9);
      athlete.y = athlete.vy = 0;
      athlete.play("idle");
    }
    this.startServe(this.team(team)[0]);
  }

  protected stepAthlete(athlete: Athlete, input: Readonly<AthleteInput>, dt: number): void {
    this.land(athlete, dt);
    if (this.stepServer(athlete, input, dt)) return;
    this.move(athlete, input.x, input.z, dt);
    keepWithin(athlete, this.side(athlete.team), 0.4, 5.9, 3.7);
  }

  /** Lets an athlete fall after the small jump of a smash. */
  private land(athlete: Athlete, dt: number): void {
    if (athlete.y <= 0 && athlete.vy <= 0) return;
    athlete.y += athlete.vy * dt;
    athlete.vy -= HOP.gravity * dt;
    if (athlete.y <= 0) athlete.y = athlete.vy = 0;
  }

  protected stepBall(dt: number): void {
    if (this.state === "serve") return;
    const { p, v } = this.ball;
    const fromX = p.x;
    if (p.y > this.R) this.glide(p, v, dt);
    if (this.state === "rally") {
      this.meetNet(fromX);
      this.strokes();
    }
    if (p.y > this.R) return;
    this.placeBall(p.x, this.R, p.z);
    if (this.state !== "rally") return;
    this.host.sfx("sp_tennis_bounce", "land", { vol: 0.35, pitch: 1.4 });
    this.judge();
  }

  protected canHit(athlete: Athlete): boolean {
    const { p } = this.ball;
    const theirs = athlete.cd === 0 && this.lastTeam !== athlete.team;
    const here = p.x * this.side(athlete.team) >= -0.1;
    return theirs && here && this.distance(athlete) <= REACH && p.y >= 0.15 && p.y <= 2.2 + athlete.y;
  }

  protected hit(athlete: Athlete): void {
    const rival = this.rivals(athlete)[0];
    const firm = this.isFirm(athlete);
    const kind = this.strokeKind(athlete, firm, this.clears(athlete, rival));
    const aim = athlete.human >= 0 ? this.aimOfPerson(athlete) : this.aimOfMachine(athlete, rival);
    if (kind === "lob") aim.depth = COURT.length * 0.85;
    if (kind === "tip") aim.depth = this.randomRange(0.6, 1.4);
    this.scatter(aim, this.strokeError(athlete, kind, firm));

    const x = -this.side(athlete.team) * aim.depth;
    if (kind === "smash") this.smash(athlete, x, aim.z);
    else this.shoot(x, aim.z, LAUNCHES[kind === "hit" && firm ? "firm" : kind]);

    this.serving = false;
    this.struck(athlete, kind);
    this.mayMiss(rival, 0.21, kind === "smash" ? 2.2 : firm ? 1.3 : 1);
    if (kind === "smash") return;
    const pitch = this.randomRange(0.95, 1.1);
    this.host.sfx("sp_shuttle", "land", { vol: kind === "tip" ? 0.5 : 0.85, pitch });
  }

  protected override foreseeLanding(): Readonly<Vector> | null {
    return this.sim(() => false) ? this.forecast.p : null;
  }

  /** Gives where an athlete can meet the shuttle in time, or else where it falls. */
  meet(athlete: Athlete): Readonly<Vector> | null {
    const side = this.side(athlete.team);
    const met = this.sim(
      (p, t) =>
        p.x * side > 0.4 && p.y > 0.4 && p.y < 2 && this.distance(athlete, p) / athlete.speed < t + 0.1,
    );
    return met ? this.forecast.p : null;
  }

  protected plan(athlete: Athlete): void {
    const { ai, skill, team } = athlete;
    const side = this.side(team);
    const serving = this.state === "serve";
    ai.tx = serving ? athlete.x : side * COURT.length * 0.55;
    ai.tz = serving ? athlete.z : 0;
    const point = this.expectsBall(athlete) ? this.meet(athlete) : null;
    if (!point) return;
    const slip = (1 - skill) * 0.45;
    const depth = point.x * side + 0.25 + this.bellNoise() * slip * 0.4;
    ai.tx = side * clamp(depth, 0.5, 5.4);
    ai.tz = point.z + this.bellNoise() * slip;
  }

  // The serve.

  protected override holdBall(server: Athlete): void {
    this.placeBall(server.x - this.side(server.team) * 0.35, 0.75, server.z + 0.15);
  }

  protected serve(server: Athlete, input: Readonly<AthleteInput>): void {
    if (this.serveT < 0.3) return;
    const human = server.human >= 0;
    const aim: Aim = {
      depth: human ? clamp(2.7 + 1.2 * this.push(server, input), 1.7, 3.5) : this.randomRange(1.9, 3.9),
      z: -this.serveSide * clamp(this.serveWidth(server, input) * 1.6 + 0.5, 0.4, 1.8),
    };
    this.scatter(aim, 0.7 * this.err(server));
    this.shoot(-this.side(server.team) * aim.depth, aim.z, SERVE);
    this.state = "rally";
    this.serving = true;
    this.struck(server, "serve");
    this.host.sfx("sp_shuttle", "land", { vol: 0.8 });
  }

  // Net and floor.

  private meetNet(fromX: number): void {
    const { p, v } = this.ball;
    const crossed = fromX * p.x <= 0 && fromX !== p.x;
    if (!crossed || Math.abs(p.z) > NET.reach || p.y <= NET.bottom || p.y >= NET.top) return;
    p.x = fromX < 0 ? -0.05 : 0.05;
    v.x *= -0.1;
    v.y = 0;
    v.z *= 0.2;
    this.host.sfx("sp_net", "land", { vol: 0.5 });
  }

  /** Decides who has won, when the shuttle is on the floor. */
  private judge(): void {
    const { x, z } = this.ball.p;
    const half: Team = x < 0 ? 0 : 1;
    const hitter = this.lastTeam as Team;
    const receiver = otherTeam(hitter);
    const inside = Math.abs(x) <= COURT.length + this.R && Math.abs(z) <= COURT.width + this.R;
    if (this.serving) {
      const good = inside && Math.abs(x) >= COURT.service - this.R && this.isAcross(half);
      if (good) this.end(hitter, "Ace!");
      else this.end(receiver, "Erro no saque!");
    } else if (half === hitter) {
      this.end(receiver, "Erro!");
    } else if (!inside) {
      this.end(receiver, "Fora!");
    } else {
      this.end(hitter, this.lastKind === "smash" ? "Smash!" : "Ponto!");
    }
  }

  // Strokes.

  /** Whether a stroke goes high over the rival. Machines like to do that when he stands at the net. */
  private clears(athlete: Athlete, rival: Athlete): boolean {
    if (athlete.human >= 0) return this.padOf(athlete).special;
    return this.host.random() < 0.15 + (Math.abs(rival.x) < 2 ? 0.35 : 0);
  }

  private strokeKind({ x }: Athlete, firm: boolean, clears: boolean): Stroke {
    if (clears) return "lob";
    if (firm) return this.ball.p.y > SMASH_HEIGHT ? "smash" : "hit";
    return Math.abs(x) < 1.6 ? "tip" : "hit";
  }

  /** Gives where a person aims. A stick towards the rival means a short stroke, and one that is pulled back a deep
   * one. */
  private aimOfPerson(athlete: Athlete): Aim {
    const push = this.push(athlete, this.padOf(athlete));
    // A deep stroke flies farther than it is aimed, and must not leave the court.
    const most = push < 0 ? 0.2 : 0.3;
    return { depth: COURT.length * (0.6 - most * push), z: this.aimedAcross(athlete) };
  }

  /** Gives where a machine aims. It plays short when its rival stands far back. A master aims at the corner that is
   * farthest from him. */
  private aimOfMachine(athlete: Athlete, rival: Athlete): Aim {
    const z = this.awayFrom(rival);
    if (this.host.random() < this.mastery(athlete)) {
      const share = Math.abs(rival.x) > COURT.length / 2 ? CORNERS.near : CORNERS.far;
      return { depth: COURT.length * share, z: Math.sign(z) * COURT.width * CORNERS.wide };
    }
    const share = Math.abs(rival.x) > 3 ? this.randomRange(0.25, 0.5) : this.randomRange(0.6, 0.9);
    return { depth: COURT.length * share, z };
  }

  private strokeError(athlete: Athlete, kind: Stroke, firm: boolean): number {
    const loose = athlete.human >= 0 && !firm ? 0.06 : 0;
    const risk = kind === "smash" ? 0.2 : 0;
    return this.stray(athlete) * (this.err(athlete) + 0.2 * (this.distance(athlete) / REACH) + risk + loose);
  }

  private err({ control, human, skill }: Athlete): number {
    return 0.1 + (5 - control) * 0.07 + (human < 0 ? (1 - skill) * 0.45 : 0);
  }

  /** Strikes the shuttle down, as steeply as the net allows. */
  private smash(athlete: Athlete, x: number, z: number): void {
    const { host } = this;
    const { p, v } = this.ball;
    const speed = (22 + 2 * athlete.power) * this.s;
    const way = Math.hypot(x - p.x, z - p.z) || 1;
    v.x = (0.95 * speed * (x - p.x)) / way;
    v.z = (0.95 * speed * (z - p.z)) / way;
    const passes = SMASH_SLOPES.some((slope) => {
      v.y = -speed * slope;
      return this.netY() >= SMASH_CLEARS;
    });
    if (!passes) this.shoot(x, z, LAUNCHES.flat);
    if (athlete.y === 0) athlete.vy = HOP.speed;
    host.count("smash", athlete.team);
    host.shake(0.1);
    host.sfx("sp_smash", "dash", { vol: 1 });
  }

  // The flight of the shuttle.

  /** Moves a shuttle on by one step. It can be the real one, or a copy that is used for a forecast. */
  private glide(p: Vector, v: Vector, dt: number): void {
    const drag = this.drag * Math.sqrt(v.x * v.x + v.y * v.y + v.z * v.z) * dt;
    v.x -= drag * v.x;
    v.y -= drag * v.y + this.G * dt;
    v.z -= drag * v.z;
    p.x += v.x * dt;
    p.y += v.y * dt;
    p.z += v.z * dt;
  }

  /** Sends the shuttle to a point on the floor, at a steeper angle if it wouldn't pass the net. */
  private shoot(x: number, z: number, { angle, margin }: Launch): void {
    const { netTop, rise, times } = this.lift;
    this.solve(x, z, angle);
    for (let i = 1; i <= times && this.netY() < netTop + margin; i++) this.solve(x, z, angle + i * rise);
  }

  /** Finds the speed at which the shuttle flies to this point at an angle. It tries a speed in the middle between two
   * others, again and again. */
  private solve(x: number, z: number, degrees: number): void {
    const { p, v } = this.ball;
    const distance = Math.hypot(x - p.x, z - p.z) || 1;
    const angle = (degrees * Math.PI) / 180;
    let slow = 1;
    let fast = SEARCH.fastest * this.s;
    for (let i = 0; i < SEARCH.halvings; i++) {
      const speed = (slow + fast) / 2;
      if (this.reaches(distance, speed * Math.cos(angle), speed * Math.sin(angle))) fast = speed;
      else slow = speed;
    }
    const speed = (slow + fast) / 2;
    v.x = (speed * Math.cos(angle) * (x - p.x)) / distance;
    v.y = speed * Math.sin(angle);
    v.z = (speed * Math.cos(angle) * (z - p.z)) / distance;
  }

  /** Whether the shuttle flies this far. Only two directions matter, since the air never turns it to the side. */
  private reaches(distance: number, along: number, up: number): boolean {
    const { p, v } = this.forecast;
    Object.assign(p, { x: 0, y: this.ball.p.y, z: 0 });
    Object.assign(v, { x: along, y: up, z: 0 });
    for (let i = 0; i < SEARCH.steps && p.x < distance; i++) {
      this.glide(p, v, SEARCH.step);
      if (p.y <= this.R) break;
    }
    return p.x >= distance;
  }

  /** Gives the height at which the shuttle will cross the net. It is -1 when the shuttle falls short of the net or is
   * already behind it. */
  private netY(): number {
    const { p, v } = this.forecast;
    Object.assign(p, this.ball.p);
    Object.assign(v, this.ball.v);
    for (let i = 0; i < SEARCH.steps; i++) {
      const fromX = p.x;
      this.glide(p, v, NET_STEP);
      if (fromX * p.x <= 0) return p.y;
      if (p.y <= this.R) return -1;
    }
    return -1;
  }

  /** Moves a copy of the shuttle on, as if there were no net, until `stop` says so or it is on the floor. `forecast`
   * then holds its place. */
  private sim(stop: (p: Readonly<Vector>, t: number) => boolean): boolean {
    const { p, v } = this.forecast;
    Object.assign(p, this.ball.p);
    Object.assign(v, this.ball.v);
    for (let t = 0; t < FORECAST_SECONDS; t += SEARCH.step) {
      this.glide(p, v, SEARCH.step);
      if (p.y <= this.R || stop(p, t)) return true;
    }
    return false;
  }
}
