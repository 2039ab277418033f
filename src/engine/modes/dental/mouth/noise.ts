// The seeded chance and the soft steps that every part of the mouth is shaped with.
import type { Vector3 } from "three";
import { clamp, lerp } from "../../../core/maths";

/** Gives a number from 0 to 1, always the same one for the same four numbers. */
export function mouthHash(a: number, b: number, c: number, d: number): number {
  const wave = Math.sin(127.1 * a + 311.7 * b + 74.7 * c + 17.17 * d) * 43758.5453;
  return wave - Math.floor(wave);
}

const ease = (share: number) => share * share * (3 - 2 * share);

export function latticeNoise(x: number, y: number, z: number, seed: number): number {
  const [i, j, k] = [Math.floor(x), Math.floor(y), Math.floor(z)];
  const [u, v, w] = [ease(x - i), ease(y - j), ease(z - k)];
  const row = (b: number, c: number) =>
    lerp(mouthHash(i, j + b, k + c, seed), mouthHash(i + 1, j + b, k + c, seed), u);
  return lerp(lerp(row(0, 0), row(1, 0), v), lerp(row(0, 1), row(1, 1), v), w);
}

export function detailNoise({ x, y, z }: Vector3, frequency: number, seed: number): number {
  const fine = 2.3 * frequency;
  return (
    0.65 * latticeNoise(x * frequency, y * frequency, z * frequency, seed) +
    0.35 * latticeNoise(x * fine, y * fine, z * fine, seed + 3)
  );
}

/** Rises from 0 at `from` to 1 at `to`, which may lie below it. */
export function smoothstep(from: number, to: number, x: number): number {
  return ease(clamp((x - from) / (to - from), 0, 1));
}

export function signedPow(x: number, power: number): number {
  return Math.sign(x) * Math.abs(x) ** power;
}

/** Gives a hill of height 1 round 0. */
export function bell(x: number): number {
  return Math.exp(-x * x);
}
