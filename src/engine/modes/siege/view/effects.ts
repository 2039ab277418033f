// Keeps the effects of a battle that last for a moment: flying texts, dust, shaking, and the banner.
import { keepOnly } from "../../../core/keep-only";

export interface SiegeFloat {
  x: number;
  y: number;
  text: string;
  colour: string;
  t: number;
  big: boolean;
}

export interface SiegeParticle {
  x: number;
  y: number;
  vx: number;
  vy: number;
  life: number;
  max: number;
  colour: string;
  size: number;
}

export interface SiegeBanner {
  text: string;
  colour: string;
  t: number;
}

export const FLOAT_LIFE = 1.2;
export const BANNER_LIFE = 1.4;
export const HIT_LIFE = 0.35;
const DUST_SPECKS = 10;
const GRAVITY = 60;

export class SiegeEffects {
  readonly floats: SiegeFloat[] = [];
  readonly parts: SiegeParticle[] = [];
  banner: SiegeBanner | null = null;
  /** For how many more seconds the picture shakes. */
  shakeT = 0;
  /** For how many more seconds the boss flinches from a hit. */
  bossHit = 0;
  /** Seconds since the boss fell; 0 while he stands. */
  bossDead = 0;
  /** True once the castle's gate is broken. It stays open until the battle ends. */
  gateBroken = false;

  clear(): void {
    this.floats.length = 0;
    this.parts.length = 0;
    this.banner = null;
    this.shakeT = 0;
    this.bossHit = 0;
    this.bossDead = 0;
    this.gateBroken = false;
  }

  float(x: number, y: number, text: string, colour: string, big = false): void {
    this.floats.push({ x, y, text, colour, t: 0, big });
  }

  /** Throws up dust after `delay` seconds. A slab needs that time to land. */
  dust(x: number, y: number, colour = "#a07850", delay = 0): void {
    for (let i = 0; i < DUST_SPECKS; i++) {
      const angle = Math.random() * 2 * Math.PI;
      const speed = 10 + Math.random() * 25;
      this.parts.push({
        x,
        y,
        vx: Math.cos(angle) * speed,
        vy: Math.sin(angle) * speed - 10,
        life: -delay,
        max: 0.4 + Math.random() * 0.3,
        colour,
        size: Math.random() < 0.5 ? 1 : 2,
      });
    }
  }

  announce(text: string, colour: string): void {
    this.banner = { text, colour, t: 0 };
  }

  shake(seconds: number): void {
    this.shakeT = Math.max(this.shakeT, seconds);
  }

  update(dt: number): void {
    for (const float of this.floats) float.t += dt;
    for (const part of this.parts) {
      part.life += dt;
      if (part.life < 0) continue;
      part.x += part.vx * dt;
      part.y += part.vy * dt;
      part.vy += GRAVITY * dt;
    }
    keepOnly(this.floats, floats);
    keepOnly(this.parts, lives);
    if (this.banner) {
      this.banner.t += dt;
      if (this.banner.t >= BANNER_LIFE) this.banner = null;
    }
    this.shakeT = Math.max(0, this.shakeT - dt);
    this.bossHit = Math.max(0, this.bossHit - dt);
    if (this.bossDead > 0) this.bossDead += dt;
  }
}

const floats = ({ t }: SiegeFloat) => t < FLOAT_LIFE;
const lives = ({ life, max }: SiegeParticle) => life < max;
