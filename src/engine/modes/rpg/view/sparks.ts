// Throws particles. One record serves for all of them, so that no frame makes garbage.
import { Vector3 } from "three";
import type { ModeHost } from "../../../contracts/mode";
import type { ParticleSpec } from "../../../world/particles";
import type { Burst } from "../rules/stage";
import { FX_PIXEL } from "./flat-shapes";

const DEFAULT_LIFE = 0.5;
const DEFAULT_SIZE = 3;

export class Sparks {
  private readonly pos = new Vector3();
  private readonly vel = new Vector3();
  private readonly spec: ParticleSpec = { pos: this.pos, vel: this.vel };

  constructor(private readonly host: Pick<ModeHost, "fx">) {}

  /** Throws a burst of particles. `y` is the world height. */
  throw(x: number, y: number, z: number, burst: Burst): void {
    const { around = 0, count, rise = 0, size = DEFAULT_SIZE, spread = 0 } = burst;
    const { pos, spec, vel } = this;
    const [from, to] = typeof size === "number" ? [size, size] : size;
    spec.color = burst.colour;
    // The host spreads particles only for worlds that are seen from the side, so this class does it itself.
    spec.spread = 0;
    spec.life = burst.life ?? DEFAULT_LIFE;
    spec.size = from * FX_PIXEL;
    spec.sizeEnd = to * FX_PIXEL;
    spec.gravity = burst.gravity ?? 0;
    spec.drag = burst.drag ?? 0;
    spec.alpha = 1;
    for (let i = 0; i < count; i++) {
      vel.set(scatter(spread), rise + scatter(0.5 * spread), scatter(spread));
      pos.set(x + scatter(around), y, z + scatter(around));
      this.host.fx(spec, 1);
    }
  }

  /** Throws one particle, for trails and flames. */
  particle(
    x: number,
    y: number,
    z: number,
    colour: string,
    rise: number,
    life: number,
    size: number,
    sizeEnd = size,
    alpha = 1,
    spread = 0,
  ): void {
    const { spec } = this;
    spec.color = colour;
    spec.spread = spread;
    spec.life = life;
    spec.size = size * FX_PIXEL;
    spec.sizeEnd = sizeEnd * FX_PIXEL;
    spec.gravity = 0;
    spec.drag = 0;
    spec.alpha = alpha;
    this.vel.set(0, rise, 0);
    this.pos.set(x, y, z);
    this.host.fx(spec, 1);
  }
}

/** Gives a random number from -most to most. */
export function scatter(most: number): number {
  return (Math.random() * 2 - 1) * most;
}
