// How machines play beach volleyball.
import { clamp } from "../../../core/maths";
import type { Rng } from "../../../core/random";
import type { Athlete, AthleteInput } from "./athlete";
import type { Spot } from "./ball-sport";
import { BALL_RADIUS, leapOf, makeForecast, NET } from "./beach-sport";
import { otherTeam } from "./match-host";
import type { VolleySport } from "./volley";

/** The points that an attack can choose: their distances from the net, and below, their places across the court. */
const DEPTHS = { spike: [2.5, 3.8, 5.2], ground: [1.8, 3.2, 4.6, 5.4] };
const ACROSS = [-2.4, -1.2, 0, 1.2, 2.4];
/** A good height for taking the ball. */
const ARMS = 1.25;
/** A ball that comes down outside these is surely out. */
const OUT = { x: 6.35, z: 3.35 };

export class VolleyMachine {
  /** The number of the touch after which a machine last decided whether the ball may fall, and below, what it
   * decided. */
  private judged = -1;
  private letGo = false;

  private readonly meets = makeForecast();
  private readonly lands = makeForecast();

  constructor(
    private readonly match: VolleySport,
    private readonly random: Rng,
    private readonly bellNoise: () => number,
  ) {}

  forget(): void {
    this.judged = -1;
    this.letGo = false;
  }

  think(athlete: Athlete, input: AthleteInput, dt: number): AthleteInput {
    const { match } = this;
    const { ai, skill } = athlete;
    ai.think -= dt;
    if (ai.think <= 0) {
      ai.think = 0.05 + (1 - skill) * 0.2;
      this.plan(athlete);
    }
    if (match.state === "serve" && athlete === match.server) {
      this.serve(athlete, input);
      return input;
    }
    if (this.stillReacts(athlete, dt)) return input;
    this.steer(athlete, input);
    if (match.state === "rally" && athlete.y === 0 && athlete.dive === 0) this.act(athlete, input);
    return input;
  }

  // Aims.

  /** Gives the place across the court at which to serve, from -1 to 1. It is away from the rivals. */
  serveAim(server: Athlete): number {
    const rivals = this.match.team(otherTeam(server.team));
    const middle = rivals.reduce((sum, { z }) => sum + z, 0) / rivals.length;
    const there = Math.sign(middle) || (this.random() < 0.5 ? 1 : -1);
    return -there * (0.4 + 0.6 * this.random());
  }

  /** Gives the point that is farthest from all rivals. Weak machines choose it less exactly. */
  attackAim(athlete: Athlete, spikes: boolean): Spot {
    const toward = -this.match.side(athlete.team);
    const rivals = this.match.team(otherTeam(athlete.team));
    let best: Spot = { x: toward * 3.5, z: 0 };
    let bestScore = Number.NEGATIVE_INFINITY;
    for (const depth of DEPTHS[spikes ? "spike" : "ground"]) {
      for (const z of ACROSS) {
        const x = toward * depth;
        const free = Math.min(...rivals.map((rival) => Math.hypot(rival.x - x, rival.z - z)));
        const score = free + this.random() * (1.4 - athlete.skill);
        if (score <= bestScore) continue;
        bestScore = score;
        best = { x, z };
      }
    }
    return best;
  }

  // Where to go.

  private plan(athlete: Athlete): void {
    const { match } = this;
    const { ai } = athlete;
    ai.chase = false;
    if (match.state === "serve" && athlete === match.server) {
      this.go(athlete, athlete);
    } else if (match.state !== "rally") {
      this.go(athlete, match.home(athlete));
    } else if (this.isOurs(athlete, 0)) {
      this.planReceive(athlete);
    } else {
      this.planBlock(athlete);
    }
  }

  private go({ ai }: Athlete, { x, z }: Spot): void {
    ai.tx = x;
    ai.tz = z;
  }

  private planReceive(athlete: Athlete): void {
    const { match, meets } = this;
    const side = match.side(athlete.team);
    const comesDown = match.predict(ARMS, meets) && meets.x * side > 0.1;
    this.judgeBall(athlete);
    if (!comesDown || this.letGo) {
      this.go(athlete, match.home(athlete));
      return;
    }
    if (this.nearestTo(meets, athlete) === athlete) {
      const slip = (1 - athlete.skill) * 0.45;
      athlete.ai.chase = true;
      this.go(athlete, {
        x: meets.x + side * 0.25 + this.bellNoise() * slip,
        z: meets.z + this.bellNoise() * slip,
      });
    } else if (match.lastTeam === athlete.team) {
      // The mate goes to the net for the attack.
      this.go(athlete, { x: side * 1.7, z: clamp(athlete.z, -2.4, 2.4) });
    } else {
      this.go(athlete, match.home(athlete));
    }
  }

  /** Decides whether the ball may fall, because it will be out. This is done only once for each touch. */
  private judgeBall(athlete: Athlete): void {
    const { match, lands } = this;
    if (this.judged === match.rally) return;
    this.judged = match.rally;
    const out =
      match.lastTeam !== athlete.team &&
      match.predict(BALL_RADIUS, lands) &&
      lands.x * match.side(athlete.team) > 0 &&
      (Math.abs(lands.x) > OUT.x || Math.abs(lands.z) > OUT.z);
    this.letGo = out && this.random() < 0.25 + 0.7 * athlete.skill;
  }

  /** Gives the athlete nearest to a place, of those who may touch the ball. */
  private nearestTo(spot: Spot, { team }: Athlete): Athlete | undefined {
    let nearest: Athlete | undefined;
    let least = Number.POSITIVE_INFINITY;
    for (const mate of this.match.team(team)) {
      const way = Math.hypot(mate.x - spot.x, mate.z - spot.z);
      if (way >= least || this.match.playedLast(mate)) continue;
      nearest = mate;
      least = way;
    }
    return nearest;
  }

  /** Sends the nearest athlete to the net before the rivals' third touch, and the others to their places. */
  private planBlock(athlete: Athlete): void {
    const { match } = this;
    const { z } = match.ball.p;
    const touches = match.lastTeam === otherTeam(athlete.team) ? match.touches : 0;
    const way = Math.abs(athlete.z - z);
    const nearest = match.team(athlete.team).every((mate) => Math.abs(mate.z - z) >= way);
    const blocks = touches >= 2 && nearest && athlete.skill > 0.35;
    this.go(
      athlete,
      blocks ? { x: match.side(athlete.team) * 0.6, z: clamp(z, -2.6, 2.6) } : match.home(athlete),
    );
  }

  /** Whether the ball is on this athlete's side, or on its way there. */
  private isOurs({ team }: Athlete, margin: number): boolean {
    const { p, v } = this.match.ball;
    const side = this.match.side(team);
    return p.x * side > -margin || v.x * side > 0;
  }

  // What to press.

  private serve(athlete: Athlete, input: AthleteInput): void {
    const { match } = this;
    const { ai, skill, slot } = athlete;
    const at = 1.1 + (1 - skill) * 0.6;
    const leaps = skill > 0.55 && (slot + match.rally + Math.floor(7 * Math.abs(athlete.x))) % 3 !== 0;
    if (leaps && match.serveT > at - 0.05 && athlete.y === 0 && athlete.vy === 0 && ai.jumpAt < 0) {
      ai.jumpAt = 1;
      input.jump = true;
    }
    if (match.serveT > at && (!leaps || (athlete.airborne && athlete.vy < 1))) {
      ai.jumpAt = -1;
      input.hit = true;
    }
    input.z = clamp((ai.tz - athlete.z) * 2, -1, 1);
  }

  /** Whether the machine still needs a moment to react. It does after each touch of its rivals. */
  private stillReacts({ ai, skill, team }: Athlete, dt: number): boolean {
    const { match } = this;
    if (ai.seen !== match.rally) {
      ai.seen = match.rally;
      const surprised = match.state === "rally" && match.lastTeam !== team;
      ai.wait = surprised ? 0.1 + (1 - skill) * 0.6 : 0;
    }
    if (ai.wait <= 0) return false;
    ai.wait -= dt;
    return true;
  }

  private steer({ ai, x, z, skill }: Athlete, input: AthleteInput): void {
    const way = Math.hypot(ai.tx - x, ai.tz - z);
    if (way <= 0.08) return;
    const push = (Math.min(1, 3 * way) * (0.72 + 0.28 * skill)) / way;
    input.x = (ai.tx - x) * push;
    input.z = (ai.tz - z) * push;
  }

  private act(athlete: Athlete, input: AthleteInput): void {
    if (!this.isOurs(athlete, 0.3)) {
      if (this.blocksNow(athlete)) input.jump = true;
    } else if (athlete.ai.chase) {
      if (this.attacksNow(athlete)) input.jump = true;
      this.maybeDive(athlete, input);
    }
  }

  /** Whether the athlete jumps to spike now. The ball must be above him at the highest point of his jump. */
  private attacksNow(athlete: Athlete): boolean {
    const { match, lands } = this;
    const { skill, team } = athlete;
    const touches = match.lastTeam === team ? match.touches : 0;
    const early = touches === 1 && skill > 0.8 && this.random() < 0.02;
    if (touches < 2 && match.team(team).length > 1 && !early) return false;
    const leap = leapOf(athlete);
    const ball = match.future(leap.seconds, lands);
    const above = Math.hypot(ball.x - athlete.x, ball.z - athlete.z) < 0.8;
    const near = ball.x * match.side(team) > 0 && Math.abs(ball.x) < 3.4;
    const high = ball.y > 1.85 && ball.y < leap.height + 1.5;
    return above && near && high && this.dares(athlete);
  }

  /** Whether he dares to jump for this ball, which is decided only once for each touch. Spikes win matches, so weak
   * machines seldom try them. */
  private dares({ ai, skill }: Athlete): boolean {
    const { rally } = this.match;
    if (ai.judged !== rally) {
      ai.judged = rally;
      ai.leaps = this.random() < 1.7 * skill - 0.84;
    }
    return ai.leaps;
  }

  /** Whether the athlete jumps to block, because a rival jumps at the net. */
  private blocksNow(athlete: Athlete): boolean {
    const { match } = this;
    if (Math.abs(athlete.x) >= 1.3 || match.ball.p.y <= NET.top) return false;
    const rises = match
      .team(otherTeam(athlete.team))
      .some(({ x, z, vy }) => vy > 0 && Math.abs(x) < 2.6 && Math.abs(z - athlete.z) < 1.2);
    return rises && this.random() < 0.08 + 0.3 * athlete.skill;
  }

  /** Lets an athlete dive for a ball that he can't reach by running. It is decided only once for each touch. */
  private maybeDive(athlete: Athlete, input: AthleteInput): void {
    const { match, lands } = this;
    const { ai, skill } = athlete;
    if (skill <= 0.3 || ai.dive === match.rally || !match.predict(BALL_RADIUS, lands)) return;
    const dx = lands.x - athlete.x;
    const dz = lands.z - athlete.z;
    const way = Math.hypot(dx, dz);
    const near = way > 1.1 && way < 3.2 && lands.x * match.side(athlete.team) > 0;
    if (!near || lands.t >= way / athlete.speed || lands.t <= 0.12) return;
    ai.dive = match.rally;
    if (this.random() >= 0.2 + 0.5 * skill) return;
    input.dive = true;
    input.x = dx / way;
    input.z = dz / way;
  }
}
