// Keeps the effects over the board that last for a moment. Places are in cells: x is the column, y the row.
import { keepOnly } from "../../../core/keep-only";
import type { Match3Tile } from "../rules/board-state";

interface Dying {
  readonly tile: Match3Tile;
  readonly x: number;
  readonly y: number;
  t: number;
}

interface Particle {
  x: number;
  y: number;
  vx: number;
  vy: number;
  life: number;
  readonly max: number;
  readonly color: string;
  readonly size: number;
  readonly star: boolean;
}

interface Float {
  readonly x: number;
  y: number;
  readonly text: string;
  t: number;
  readonly color: string;
  readonly big: boolean;
}

export interface Beam {
  readonly kind: "row" | "col" | "ring" | "bolt";
  readonly r: number;
  readonly c: number;
  t: number;
  /** Seconds that the beam lasts. */
  readonly max: number;
  readonly color: string;
  /** The width of the beam in cells. */
  readonly size: number;
  /** The cells that a bolt strikes. */
  readonly to?: readonly { readonly r: number; readonly c: number }[];
}

export const DYING_TIME = 0.22;
const PARTICLE_GRAVITY = 7;

export function floatTime({ big }: Pick<Float, "big">): number {
  return big ? 1.2 : 0.8;
}

export class Effects {
  readonly dying: Dying[] = [];
  readonly parts: Particle[] = [];
  readonly floats: Float[] = [];
  readonly beams: Beam[] = [];
  shakeT = 0;

  clear(): void {
    for (const list of [this.dying, this.parts, this.floats, this.beams]) list.length = 0;
    this.shakeT = 0;
  }

  /** Shows a removed tile that shrinks away. */
  fade(tile: Match3Tile, x: number, y: number): void {
    this.dying.push({ tile, x, y, t: 0 });
  }

  /** Throws sparks around. With `star`, every other spark is a star. */
  burst(x: number, y: number, color: string, count: number, star = false): void {
    for (let i = 0; i < count; i++) {
      const angle = 2 * Math.PI * Math.random();
      const speed = 1.5 + 3.5 * Math.random();
      const max = 0.4 + 0.4 * Math.random();
      this.parts.push({
        x,
        y,
        vx: Math.cos(angle) * speed,
        vy: Math.sin(angle) * speed - 1.5,
        life: max,
        max,
        color,
        size: 0.08 + 0.1 * Math.random(),
        star: star && i % 2 === 0,
      });
    }
  }

  float(x: number, y: number, text: string, color: string, big = false): void {
    this.floats.push({ x, y, text, color, big, t: 0 });
  }

  /** Removes large words from the board. */
  hush(): void {
    keepOnly(this.floats, ({ big }) => !big);
  }

  beam(beam: Omit<Beam, "t">): void {
    this.beams.push({ ...beam, t: 0 });
  }

  shake(amount: number): void {
    this.shakeT = Math.max(this.shakeT, amount);
  }

  update(dt: number): void {
    this.shakeT = Math.max(0, this.shakeT - dt);
    for (const each of this.dying) each.t += dt;
    for (const each of this.beams) each.t += dt;
    for (const each of this.floats) {
      each.t += dt;
      each.y -= (each.big ? 0.3 : 0.9) * dt;
    }
    for (const each of this.parts) {
      each.life -= dt;
      each.x += each.vx * dt;
      each.y += each.vy * dt;
      each.vy += PARTICLE_GRAVITY * dt;
    }
    keepOnly(this.dying, isFading);
    keepOnly(this.beams, isLit);
    keepOnly(this.floats, isRead);
    keepOnly(this.parts, isAlive);
  }
}

const isFading = ({ t }: Dying) => t < DYING_TIME;
const isLit = ({ t, max }: Beam) => t < max;
const isRead = (float: Float) => float.t < floatTime(float);
const isAlive = ({ life }: Particle) => life > 0;
