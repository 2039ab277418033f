// What happens on the beach: how athletes run, jump and dive there, and how the ball flies, meets the net and falls
// into the sand.
import type { Athlete, AthleteInput } from "./athlete";
import { BallSport, keepWithin, type Vector } from "./ball-sport";

/** Half the length and half the width of the court. */
export const COURT = { length: 6, width: 3 };
export const NET = { top: 1.75, bottom: 0.95, reach: 3.75 };

export const BALL_RADIUS = 0.2;
const JUMP_GRAVITY = 26;
/** A ball that is higher than this rolls over the upper edge of the net. */
const TAPE_FROM = 1.63;
const DIVE = { seconds: 0.55, speed: 7.5, rising: 0.3 };
const FORECAST_STEP = 1 / 60;
const FORECAST_SECONDS = 3.5;
const SAND = "#f0d49a";

/** The place of the ball after `t` seconds. */
export interface Forecast extends Vector {
  t: number;
}

export function makeForecast(): Forecast {
  return { x: 0, y: 0, z: 0, t: 0 };
}

function leapSpeed({ char }: Athlete): number {
  return 6.8 + 0.3 * char.jump;
}

/** Gives the seconds to the highest point of a jump. */
export function leapSeconds(athlete: Athlete): number {
  return leapSpeed(athlete) / JUMP_GRAVITY;
}

/** Gives the seconds to the highest point of a jump, and its height. */
export function leapOf(athlete: Athlete): { readonly seconds: number; readonly height: number } {
  const speed = leapSpeed(athlete);
  return { seconds: leapSeconds(athlete), height: speed ** 2 / (2 * JUMP_GRAVITY) };
}

export abstract class BeachSport extends BallSport {
  protected readonly R = BALL_RADIUS;
  protected readonly G = 11 * this.s ** 2;

  private readonly lands = makeForecast();
  private readonly flown = { p: { x: 0, y: 0, z: 0 }, v: { x: 0, y: 0, z: 0 } };

  // Athletes.

  protected leap(athlete: Athlete): void {
    athlete.vy = leapSpeed(athlete);
    this.host.sfx("sp_jump", "jump", { vol: 0.5 });
  }

  protected fall(athlete: Athlete, dt: number): void {
    if (athlete.y <= 0 && athlete.vy <= 0) return;
    athlete.y += athlete.vy * dt;
    athlete.vy -= JUMP_GRAVITY * dt;
    if (athlete.y > 0) return;
    athlete.y = athlete.vy = 0;
    this.host.burst(athlete.x, 0.05, athlete.z, SAND, 4);
  }

  /** Lets an athlete run, jump and dive, on his half and around it. */
  protected roam(athlete: Athlete, input: Readonly<AthleteInput>, dt: number): void {
    if (athlete.dive > 0) {
      this.slide(athlete, dt);
    } else if (athlete.dive < 0) {
      athlete.dive = Math.min(0, athlete.dive + dt);
    } else if (input.dive && athlete.y === 0) {
      this.dive(athlete, input);
    } else {
      if (input.jump && athlete.y === 0) this.leap(athlete);
      this.move(athlete, input.x, input.z, dt);
    }
    this.fall(athlete, dt);
    keepWithin(athlete, this.side(athlete.team), 0.35, 9, 5.4);
  }

  private slide(athlete: Athlete, dt: number): void {
    athlete.dive -= dt;
    athlete.x += athlete.dvx * dt;
    athlete.z += athlete.dvz * dt;
    athlete.dvx *= 1 - 3 * dt;
    athlete.dvz *= 1 - 3 * dt;
    if (athlete.dive > 0) return;
    athlete.dive = -DIVE.rising;
    athlete.play("idle");
  }

  /** Lets an athlete dive in the direction of the stick, or where he looks. */
  private dive(athlete: Athlete, input: Readonly<AthleteInput>): void {
    const steered = Math.hypot(input.x, input.z) > 0.2;
    const { x, z } = steered ? input : athlete.facing;
    const length = Math.hypot(x, z);
    athlete.face(x / length, z / length);
    athlete.dive = DIVE.seconds;
    athlete.dvx = athlete.facing.x * DIVE.speed;
    athlete.dvz = athlete.facing.z * DIVE.speed;
    athlete.play("death");
    this.host.sfx("sp_dive", "dash", { vol: 0.7 });
    this.host.burst(athlete.x, 0.2, athlete.z, SAND, 8);
  }

  // The ball.

  protected meetNet(fromX: number): void {
    const { p, v } = this.ball;
    if (!this.touchesNet(fromX, p, NET.top)) return;
    if (p.y > TAPE_FROM) {
      v.x *= 0.35;
      v.y = Math.abs(v.y) * 0.3 + 1.4;
      this.host.sfx("sp_net", "land", { vol: 0.6 });
      return;
    }
    stopAtNet(fromX, p, v);
    this.host.sfx("sp_net", "land", { vol: 0.8 });
    this.host.burst(p.x, p.y, p.z, "#ffffff", 6);
  }

  protected meetSand(): void {
    const { p, v } = this.ball;
    if (v.y < -1.5) this.host.burst(p.x, 0.1, p.z, SAND, 12);
    v.y = Math.abs(v.y) * 0.3;
    v.x *= 0.45;
    v.z *= 0.45;
    if (v.y < 0.4) v.y = 0;
  }

  private touchesNet(fromX: number, p: Readonly<Vector>, top: number): boolean {
    const crossed = fromX * p.x <= 0 && fromX !== p.x;
    return crossed && Math.abs(p.z) <= NET.reach && p.y - this.R < top && p.y > 0;
  }

  // Looking ahead.

  /** Calculates where the ball will be when it has come down to this height, and writes it into `out`. Gives false if
   * that takes too long. */
  predict(height: number, out: Forecast): boolean {
    const { p, v } = this.flown;
    Object.assign(p, this.ball.p);
    Object.assign(v, this.ball.v);
    for (let t = FORECAST_STEP; t <= FORECAST_SECONDS; t += FORECAST_STEP) {
      const fromX = p.x;
      v.y -= this.G * FORECAST_STEP;
      p.x += v.x * FORECAST_STEP;
      p.y += v.y * FORECAST_STEP;
      p.z += v.z * FORECAST_STEP;
      if (this.touchesNet(fromX, p, TAPE_FROM)) stopAtNet(fromX, p, v);
      if ((v.y >= 0 || p.y > height) && p.y > this.R) continue;
      Object.assign(out, p);
      out.t = t;
      return true;
    }
    return false;
  }

  /** Gives the place of the ball after `t` seconds, if nothing is in its way. */
  future(t: number, out: Forecast): Forecast {
    const { p, v } = this.ball;
    out.x = p.x + v.x * t;
    out.y = p.y + v.y * t - (this.G * t * t) / 2;
    out.z = p.z + v.z * t;
    out.t = t;
    return out;
  }

  protected override foreseeLanding(): Readonly<Vector> | null {
    return this.predict(this.R, this.lands) ? this.lands : null;
  }
}

/** Sends the ball back to the side from which it came. */
function stopAtNet(fromX: number, p: Vector, v: Vector): void {
  p.x = fromX < 0 ? -0.06 : 0.06;
  v.x *= -0.22;
  v.z *= 0.5;
  v.y *= 0.4;
}
