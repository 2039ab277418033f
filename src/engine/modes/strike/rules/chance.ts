// Random numbers of a match. The same seed gives the same match.
import type { Rng } from "../../../core/random";

const FACTOR = 16807;
const MODULUS = 2147483647;

/** A simple generator of random numbers from 0 to 1. Seed 0 counts as 1, since it would give nothing but zeros. */
export function makeMatchRng(seed: number): Rng {
  let state = Math.trunc(seed) % MODULUS || 1;
  return () => {
    state = (state * FACTOR) % MODULUS;
    return (state - 1) / (MODULUS - 1);
  };
}
