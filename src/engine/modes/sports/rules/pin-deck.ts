// The ten pins of bowling, which are pushed by the ball and by each other.
import type { Rng } from "../../../core/random";
import type { Ball } from "./ball-sport";

export interface Pin {
  x: number;
  z: number;
  vx: number;
  vz: number;
  up: boolean;
  /** True when the pin was taken away or has left the deck. */
  gone: boolean;
  /** The angle at which a fallen pin lies. */
  rot: number;
}

const HEAD = 5.5;
const SPACING = 0.33;
const ROW = SPACING * 0.866;
/** The end of the deck. */
export const DECK_END = 6.8;
const DECK_WIDTH = 0.92;

const BALL_MASS = 3.2;
const PIN_MASS = 1.5;
const BALL_TOUCH = 0.2;
const TOUCH = { standing: 0.14, lying: 0.22 };
/** A pin falls if it is hit by another one, or slides, at more than these speeds. */
const FALLS = { bumped: 0.95, sliding: 1.7 };
const STILL = 0.08;

export class PinDeck {
  readonly pins: readonly Pin[] = Array.from({ length: 10 }, () => ({
    x: 0,
    z: 0,
    vx: 0,
    vz: 0,
    up: true,
    gone: false,
    rot: 0,
  }));

  constructor(
    private readonly random: Rng,
    /** Called for each pin that falls. It learns how hard the pin was hit. */
    private readonly onFall: (force: number) => void,
  ) {
    this.rack();
  }

  /** Puts all ten pins on their places. */
  rack(): void {
    let next = 0;
    for (let row = 0; row < 4; row++) {
      for (let n = 0; n <= row; n++) {
        const place = { x: HEAD + row * ROW, z: (n - row / 2) * SPACING };
        Object.assign(this.pins[next++], place, { vx: 0, vz: 0, up: true, gone: false, rot: 0 });
      }
    }
  }

  standing(): number {
    return this.pins.reduce((count, pin) => count + (isStanding(pin) ? 1 : 0), 0);
  }

  /** Gives the middle of the pins that are still standing. */
  targetZ(): number {
    const left = this.standing();
    if (left === 0 || left === this.pins.length) return 0;
    return this.pins.reduce((sum, pin) => sum + (isStanding(pin) ? pin.z : 0), 0) / left;
  }

  /** Removes the fallen pins. */
  sweep(): void {
    for (const pin of this.pins) {
      pin.vx = pin.vz = 0;
      if (!pin.up) pin.gone = true;
    }
  }

  /** Moves ball and pins on. `ball` is null when it isn't on the deck. Gives true when no pin moves. */
  step(ball: Ball | null, dt: number): boolean {
    const { pins } = this;
    if (ball) for (const pin of pins) if (!pin.gone) this.meetBall(pin, ball);
    for (let i = 0; i < pins.length; i++) {
      for (let j = i + 1; j < pins.length; j++) {
        if (!pins[i].gone && !pins[j].gone) this.meetPin(pins[i], pins[j]);
      }
    }
    let still = true;
    for (const pin of pins) if (!pin.gone && this.slide(pin, dt) >= STILL) still = false;
    return still;
  }

  private meetBall(pin: Pin, { p, v }: Ball): void {
    const distance = Math.hypot(pin.x - p.x, pin.z - p.z);
    if (distance >= BALL_TOUCH || distance === 0) return;
    const nx = (pin.x - p.x) / distance;
    const nz = (pin.z - p.z) / distance;
    const closing = (v.x - pin.vx) * nx + (v.z - pin.vz) * nz;
    if (closing > 0) {
      const impulse = (2 * closing) / (1 / BALL_MASS + 1 / PIN_MASS);
      v.x -= (impulse / BALL_MASS) * nx;
      v.z -= (impulse / BALL_MASS) * nz;
      pin.vx += (impulse / PIN_MASS) * nx + this.kick(0.4);
      pin.vz += (impulse / PIN_MASS) * nz + this.kick(0.6);
      this.knock(pin, closing);
    }
    pin.x = p.x + nx * BALL_TOUCH;
    pin.z = p.z + nz * BALL_TOUCH;
  }

  private meetPin(a: Pin, b: Pin): void {
    const distance = Math.hypot(b.x - a.x, b.z - a.z);
    const touch = a.up && b.up ? TOUCH.standing : TOUCH.lying;
    if (distance >= touch || distance === 0) return;
    const nx = (b.x - a.x) / distance;
    const nz = (b.z - a.z) / distance;
    const closing = (a.vx - b.vx) * nx + (a.vz - b.vz) * nz;
    if (closing > 0) {
      const passed = 0.9 * closing;
      a.vx -= passed * nx;
      a.vz -= passed * nz;
      b.vx += passed * nx;
      b.vz += passed * nz;
    }
    if (closing > FALLS.bumped) {
      this.knock(a, closing);
      this.knock(b, closing);
    }
    const apart = (touch - distance) / 2;
    a.x -= nx * apart;
    a.z -= nz * apart;
    b.x += nx * apart;
    b.z += nz * apart;
  }

  /** Moves a sliding pin, and gives its speed. */
  private slide(pin: Pin, dt: number): number {
    const speed = Math.hypot(pin.vx, pin.vz);
    const left = 1 - (pin.up ? 6 : 2.2) * dt;
    pin.x += pin.vx * dt;
    pin.z += pin.vz * dt;
    pin.vx *= left;
    pin.vz *= left;
    if (!pin.up) pin.rot += speed * dt * 3;
    if (pin.x > DECK_END || Math.abs(pin.z) > DECK_WIDTH) {
      this.knock(pin, 1);
      pin.gone = true;
    } else if (speed > FALLS.sliding) {
      this.knock(pin, FALLS.sliding);
    }
    return speed;
  }

  private knock(pin: Pin, force: number): void {
    if (!pin.up) return;
    pin.up = false;
    pin.rot = this.kick(0.3);
    this.onFall(force);
  }

  private kick(most: number): number {
    return (2 * this.random() - 1) * most;
  }
}

function isStanding({ up, gone }: Pin): boolean {
  return up && !gone;
}
