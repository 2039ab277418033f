// Beach volleyball. A team may touch the ball three times, but no athlete twice in a row. An athlete plays every ball
// that reaches him. Whether he jumps, the button and the stick decide what becomes of it.
import { clamp } from "../../../core/maths";
import type { Athlete, AthleteInput } from "./athlete";
import type { LeapCue, Spot, Vector } from "./ball-sport";
import { BeachSport, COURT, leapSeconds, makeForecast, NET } from "./beach-sport";
import { otherTeam, type Team } from "./match-host";
import { VolleyMachine } from "./volley-machine";

type Contact = "pass" | "set" | "spike" | "tip" | "dive" | "hit";

/** A press makes a touch an attack if it comes at most this many seconds before it. */
const EARLY_PRESS = 0.28;
/** A ball that is higher than this can be spiked. */
const SPIKE_HEIGHT = 1.85;
/** The height at which a hand meets the ball best. */
const SPIKE_AT = 2.3;
/** The farthest distance from the net at which a spike is possible. */
const SPIKE_DISTANCE = 3.6;
/** A ball that is faster than this may slip off the arms. */
const HARD = 7;
/** After so many touches, two people who play alone begin to miss. */
const LONG_RALLY = 5;

export class VolleySport extends BeachSport {
  /** How often the team that played the ball last has touched it. */
  touches = 0;
  lastKind: Contact | "serve" | "block" = "serve";

  private readonly meets = makeForecast();
  private readonly cue: LeapCue = { x: 0, z: 0, seconds: 0 };
  private readonly machine = new VolleyMachine(this, this.host.random, () => this.bellNoise());

  /** Gives the place where an athlete waits. */
  home({ team, slot }: Athlete): Spot {
    const side = this.side(team);
    if (this.team(team).length === 1) return { x: side * 3.2, z: 0 };
    return { x: side * 3.4, z: slot === 0 ? -1.4 : 1.4 };
  }

  resetServe(team: Team, serverIndex = 0): void {
    for (const athlete of this.athletes) {
      Object.assign(athlete, this.home(athlete), { y: 0, vy: 0, dive: 0 });
      Object.assign(athlete.ai, { jumpAt: -1, seen: -1, dive: -1, judged: -1 });
      athlete.play("idle");
    }
    const mates = this.team(team);
    const server = mates[serverIndex % mates.length];
    server.x = this.side(team) * 6.8;
    server.z = mates.length === 1 ? this.randomRange(-1, 1) : server.slot === 0 ? -1 : 1;
    this.touches = 0;
    this.lastKind = "serve";
    this.machine.forget();
    this.startServe(server);
  }

  /** Gives where and when the person should jump to spike the ball that a mate has set up. */
  override leapCue(): Readonly<LeapCue> | null {
    const { cue, last, meets } = this;
    if (this.state !== "rally" || this.lastKind !== "set" || !last) return null;
    const mate = this.mateOf(last);
    if (!mate || mate.human < 0 || !this.predict(SPIKE_AT, meets)) return null;
    cue.x = meets.x;
    cue.z = meets.z;
    cue.seconds = meets.t - leapSeconds(mate);
    return mate.airborne ? null : cue;
  }

  protected stepAthlete(athlete: Athlete, input: Readonly<AthleteInput>, dt: number): void {
    if (this.state !== "serve" || athlete !== this.server) {
      this.roam(athlete, input, dt);
      return;
    }
    this.serveT += dt;
    if (input.jump && athlete.y === 0) this.leap(athlete);
    this.fall(athlete, dt);
    this.move(athlete, 0, input.z * 0.6, dt);
    athlete.z = clamp(athlete.z, -COURT.width, COURT.width);
    this.holdBall(athlete);
    if (input.hit) this.serve(athlete, input);
  }

  protected stepBall(dt: number): void {
    if (this.state === "serve") return;
    const { p, v } = this.ball;
    const fromX = p.x;
    this.fly(dt);
    this.meetNet(fromX);
    if (this.state === "rally") this.playBall();
    if (p.y <= this.R) {
      p.y = this.R;
      if (this.state === "rally") this.judge();
      this.meetSand();
    }
    if (this.state === "dead") {
      v.x *= 1 - 2 * dt;
      v.z *= 1 - 2 * dt;
    }
  }

  protected think(athlete: Athlete, dt: number): Readonly<AthleteInput> {
    return this.machine.think(athlete, this.fresh(athlete), dt);
  }

  /** Whether the athlete was the last to touch the ball, and must leave it to others. A block doesn't count. */
  playedLast(athlete: Athlete): boolean {
    return this.last === athlete && this.lastKind !== "block";
  }

  // The serve.

  protected override holdBall({ x, y, z, team }: Athlete): void {
    this.placeBall(x - this.side(team) * 0.3, y + 1.25, z);
  }

  private serve(server: Athlete, input: Readonly<AthleteInput>): void {
    const leaping = server.airborne;
    const { p, v } = this.ball;
    const aimed = server.human >= 0 ? input.z : this.machine.serveAim(server);
    const x = -this.side(server.team) * COURT.length * this.randomRange(0.55, 0.85);
    const z = aimed * COURT.width * 0.75 + this.bellNoise() * this.err(server) * 0.6;
    const seconds = leaping ? 0.95 - 0.04 * server.power : 1.5 - 0.05 * server.power;
    p.y = server.y + (leaping ? 1.7 : 1.4);
    const shot = this.aim(p, x, this.R, clamp(z, -2.8, 2.8), seconds / this.s);
    this.clearNet(shot, 0.25);
    Object.assign(v, shot);
    this.state = "rally";
    this.touched(server, "serve", 0.4);
    server.play("fight");
    this.host.sfx(leaping ? "sp_spike" : "sp_serve", "dash", { vol: 0.9 });
    if (leaping) this.host.shake(0.08);
  }

  // Who plays the ball.

  private playBall(): void {
    for (const athlete of this.athletes) if (this.tryBlock(athlete)) break;
    for (const athlete of this.athletes) {
      if (!this.canTouch(athlete) || !this.inReach(athlete)) continue;
      this.touch(athlete);
      return;
    }
  }

  private canTouch(athlete: Athlete): boolean {
    const here = this.ball.p.x * this.side(athlete.team) > -0.15;
    const fourth = this.lastTeam === athlete.team && this.touches >= 3;
    return here && athlete.cd === 0 && !fourth && !this.playedLast(athlete);
  }

  private inReach(athlete: Athlete): boolean {
    const distance = this.distance(athlete);
    const { y } = this.ball.p;
    if (athlete.dive > 0) return distance < 1.05 && y < 1;
    const near = distance < (athlete.airborne ? 0.85 : 0.72);
    return near && y - this.R <= athlete.y + 1.5 && y + this.R >= athlete.y + 0.15;
  }

  /** Lets an athlete in the air block an attack at the net. Gives true if he has. */
  private tryBlock(athlete: Athlete): boolean {
    const { p, v } = this.ball;
    const side = this.side(athlete.team);
    const ready = athlete.airborne && athlete.cd === 0 && Math.abs(athlete.x) <= 1.1;
    const comes = this.lastTeam !== athlete.team && v.x * side > 0 && Math.abs(p.x) <= 0.5;
    const inHands = p.y >= athlete.y + 1.05 && p.y <= athlete.y + 2 && Math.abs(p.z - athlete.z) <= 0.75;
    if (!ready || !comes || !inHands) return false;
    p.x = -side * 0.12;
    v.x = -0.45 * v.x - side * 1.2;
    v.y = Math.max(1.2, -0.25 * v.y);
    v.z *= 0.4;
    this.lastTeam = athlete.team;
    this.last = athlete;
    this.touches = 0;
    this.lastKind = "block";
    athlete.cd = 0.3;
    athlete.play("fight");
    this.host.count("block", athlete.team);
    this.host.sfx("sp_block", "hurt", { vol: 0.9 });
    this.host.burst(p.x, p.y, p.z, "#ffe27a", 14);
    this.host.shake(0.15);
    return true;
  }

  // One touch.

  private touch(athlete: Athlete): void {
    const slips = this.slips(athlete);
    if (this.lastTeam !== athlete.team) this.touches = 0;
    if (slips) {
      this.shank(athlete);
      return;
    }
    const kind = this.contactOf(athlete, this.touches + 1);
    this.touched(athlete, kind, 0.35);
    const shot = this.play(athlete, kind);
    Object.assign(this.ball.v, shot);
    athlete.swing = 0.25;
    athlete.face(shot.x, shot.z);
    if (kind === "dive") this.host.count("dive", athlete.team);
    else athlete.play("fight");
  }

  private touched(athlete: Athlete, kind: Contact | "serve", pause: number): void {
    this.lastTeam = athlete.team;
    this.last = athlete;
    this.lastKind = kind;
    this.touches += 1;
    this.rally += 1;
    athlete.cd = pause;
  }

  /** Whether a hard ball slips off the arms, because it wasn't taken exactly. */
  private slips(athlete: Athlete): boolean {
    const { x, y, z } = this.ball.v;
    const speed = Math.hypot(x, y, z) / this.s;
    if (speed <= HARD || this.lastTeam === athlete.team) return false;
    const diving = athlete.dive > 0;
    const centred = clamp(1 - this.distance(athlete) / (diving ? 1.05 : 0.8), 0, 1) * (diving ? 0.75 : 1);
    const clumsy = athlete.human >= 0 ? 0.8 : 1.15 - 0.4 * athlete.skill;
    const chance = clamp((speed - HARD) / 10, 0, 1) * (1 - 0.7 * centred);
    return this.host.random() < chance * (1.25 - 0.1 * athlete.control) * clumsy;
  }

  /** Lets the ball fly off in a random direction. */
  private shank(athlete: Athlete): void {
    const { v } = this.ball;
    const angle = this.randomRange(0, 2 * Math.PI);
    const speed = this.randomRange(2.5, 5.5);
    this.touched(athlete, "hit", 0.4);
    v.x = Math.cos(angle) * speed - this.side(athlete.team) * 1.2;
    v.y = this.randomRange(2.5, 5);
    v.z = Math.sin(angle) * speed;
    if (athlete.dive <= 0) athlete.play("fight");
    this.host.sfx("sp_bump", "land", { vol: 0.7, pitch: 0.8 });
  }

  /** Gives the kind of this touch. `touch` is its number in the team. */
  private contactOf(athlete: Athlete, touch: number): Contact {
    const { p } = this.ball;
    const human = athlete.human >= 0;
    const attacks = human ? athlete.hitBuf < EARLY_PRESS : athlete.ai.chase && athlete.airborne;
    if (athlete.dive > 0) return "dive";
    if (athlete.airborne && attacks) {
      return p.y > SPIKE_HEIGHT && Math.abs(p.x) < SPIKE_DISTANCE ? "spike" : "tip";
    }
    if (!this.mateOf(athlete) || touch > 2 || (human && attacks)) return "hit";
    return touch === 1 ? "pass" : "set";
  }

  /** Gives the speed that the ball gets from this touch. */
  private play(athlete: Athlete, kind: Contact): Vector {
    const mate = this.mateOf(athlete);
    if (kind === "pass" || kind === "set" || (kind === "dive" && mate && this.touches <= 2)) {
      return this.passTo(mate!, athlete, kind === "set");
    }
    const spot =
      athlete.human >= 0 ? this.aimPad(athlete) : this.machine.attackAim(athlete, kind === "spike");
    if (kind === "spike") return this.spike(athlete, spot);
    if (kind === "tip") return this.tip(athlete, spot);
    return this.sendOver(athlete, spot, kind === "dive" ? 1.6 : undefined);
  }

  private passTo(mate: Athlete, athlete: Athlete, setting: boolean): Vector {
    const error = this.err(athlete) * 0.4;
    const x = this.side(athlete.team) * (setting ? 0.9 : 2.4) + this.bellNoise() * error;
    const z = clamp(mate.z, -2.6, 2.6) + this.bellNoise() * error;
    this.host.sfx(setting ? "sp_set" : "sp_bump", "land", { vol: 0.8 });
    return this.aim(this.ball.p, x, setting ? 2.65 : 1.35, z, (setting ? 1.05 : 1.2) / this.s);
  }

  /** Gives the speed of a spike. It is aimed farther and farther until it passes the net, and then made slower. */
  private spike(athlete: Athlete, spot: Spot): Vector {
    const { p } = this.ball;
    const toward = -this.side(athlete.team);
    const error = this.err(athlete);
    let depth = clamp(toward * spot.x + this.bellNoise() * error, 1, 6);
    const z = clamp(spot.z + this.bellNoise() * error * 1.2, -3.4, 3.4);
    let seconds = (0.42 - 0.025 * athlete.power) / this.s;
    let shot = this.aim(p, toward * depth, this.R, z, seconds);
    for (let i = 0; i < 20 && this.yAtNet(p, shot) < NET.top + this.R + 0.05; i++) {
      if (depth <= 5.4) depth += 0.5;
      else seconds *= 1.12;
      shot = this.aim(p, toward * depth, this.R, z, seconds);
    }
    this.host.count("spike", athlete.team);
    this.host.shake(0.18);
    this.host.sfx("sp_spike", "dash", { vol: 1 });
    this.host.burst(p.x, p.y, p.z, "#ffffff", 16);
    return shot;
  }

  private tip(athlete: Athlete, spot: Spot): Vector {
    const x = -this.side(athlete.team) * this.randomRange(1.2, 2.4);
    const z = clamp(spot.z + this.bellNoise() * this.err(athlete), -3, 3);
    const shot = this.aim(this.ball.p, x, this.R, z, 0.8 / this.s);
    this.clearNet(shot, 0.15);
    this.host.sfx("sp_bump", "land", { vol: 0.7, pitch: 1.3 });
    return shot;
  }

  /** Gives the speed of a ball that is played over the net from the ground. */
  private sendOver(athlete: Athlete, spot: Spot, seconds = 1.45 - 0.06 * athlete.power): Vector {
    const toward = -this.side(athlete.team);
    const error = this.err(athlete) * this.stray(athlete);
    const depth = clamp(toward * spot.x + this.bellNoise() * error, 1, 6.3);
    const z = clamp(spot.z + this.bellNoise() * error * 1.2, -3.6, 3.6);
    const shot = this.aim(this.ball.p, toward * depth, this.R, z, seconds / this.s);
    this.clearNet(shot, 0.3);
    this.host.sfx("sp_bump", "land", { vol: 0.9 });
    return shot;
  }

  /** Gives where a person aims. A stick towards the rivals means a deep ball, and one that is pulled back a short
   * one. */
  private aimPad(athlete: Athlete): Spot {
    const { x, z } = this.padOf(athlete);
    const side = this.side(athlete.team);
    const push = clamp(-x * side, -1, 1);
    return {
      x: -side * COURT.length * (0.55 + 0.32 * push),
      z: clamp(z, -1, 1) * COURT.width * 0.8,
    };
  }

  private err({ control, human, skill }: Athlete): number {
    return 0.12 + (5 - control) * 0.07 + (human < 0 ? (1 - skill) * 0.55 : 0);
  }

  /** The factor for the error of a stroke from the ground. Two people alone would return nearly every ball, so it grows
   * in a long rally, and most for whoever barely reaches the ball. */
  private stray(athlete: Athlete): number {
    const alone = this.athletes.length === 2 && this.athletes.every(({ human }) => human >= 0);
    return alone ? 1 + (0.1 + 2 * this.distance(athlete)) * Math.max(0, this.rally - LONG_RALLY) : 1;
  }

  private clearNet(v: Vector, margin: number): void {
    for (let i = 0; i < 12 && this.yAtNet(this.ball.p, v) < NET.top + this.R + margin; i++) {
      v.x *= 0.92;
      v.z *= 0.92;
      v.y += 0.6;
    }
  }

  private mateOf(athlete: Athlete): Athlete | undefined {
    return this.team(athlete.team).find((mate) => mate !== athlete);
  }

  // On the sand.

  /** Decides who has won, when the ball is on the sand. A ball on the line is in. */
  private judge(): void {
    const { x, z } = this.ball.p;
    const edge = 0.6 * this.R;
    const inside = Math.abs(x) <= COURT.length + edge && Math.abs(z) <= COURT.width + edge;
    this.host.sfx("sp_land", "land");
    if (!inside) {
      this.end(otherTeam(this.lastTeam as Team), "Fora!");
      return;
    }
    const winner = x < 0 ? 1 : 0;
    this.end(winner, this.lastTeam === winner ? this.wonBy() : "Ponto!");
  }

  private wonBy(): string {
    if (this.rally === 1 && this.lastKind === "serve") return "Ace!";
    if (this.lastKind === "spike") return "Cortada! (vôlei)";
    return this.lastKind === "block" ? "Bloqueio!" : "Ponto!";
  }
}
