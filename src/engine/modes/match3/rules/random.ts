// The random numbers of the board. They are cut to six decimals, since the seeds of levels were chosen for the boards
// that these numbers give.
import type { Rng } from "../../../core/random";

const STEPS = 1_000_000;

/** The method is xorshift32. Seed 0 counts as 1, since it would give only zeros. */
export function makeMatch3Rng(seed: number): Rng {
  let state = seed >>> 0 || 1;
  return () => {
    state ^= state << 13;
    state ^= state >>> 17;
    state ^= state << 5;
    state >>>= 0;
    return (state % STEPS) / STEPS;
  };
}
