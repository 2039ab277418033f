// The match's own dice: one seed gives one match.
import type { Rng } from "../../../core/random";

const FACTOR = 16807;
const MODULUS = 2147483647;

/** The minimal standard generator. Seed 0 counts as 1, since zero would stay zero. */
export function makeMatchRng(seed: number): Rng {
  let state = Math.trunc(seed) % MODULUS || 1;
  return () => {
    state = (state * FACTOR) % MODULUS;
    return (state - 1) / (MODULUS - 1);
  };
}
