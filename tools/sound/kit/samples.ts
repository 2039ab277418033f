// Tools for a sound while it is made: a row of samples for each channel.
import type { Rng } from "../../../src/engine/core/random";

export const SAMPLE_RATE = 44_100;

export function samplesIn(seconds: number): number {
  return Math.round(seconds * SAMPLE_RATE);
}

/** The factor that changes a level by this many decibels. */
export function gain(decibels: number): number {
  return 10 ** (decibels / 20);
}

export function decibels(factor: number): number {
  return 20 * Math.log10(Math.max(factor, 1e-9));
}

export function highest(samples: Float32Array): number {
  return samples.reduce((high, sample) => Math.max(high, Math.abs(sample)), 0);
}

export function whiteNoise(length: number, random: Rng): Float32Array {
  return new Float32Array(length).map(() => random() * 2 - 1);
}

/** The share of a sound's level that is left after `seconds`, when it falls by 60 dB in `fall` seconds. */
export function fading(seconds: number, fall: number): number {
  return 10 ** ((-3 * seconds) / fall);
}
