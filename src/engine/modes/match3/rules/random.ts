// The board's own generator. Its values are cut to six decimals: the seeds of levels were chosen by the boards that
// these give.
import type { Rng } from "../../../core/random";

const STEPS = 1_000_000;

/** Xorshift32. Seed 0 counts as 1, since zero would stay zero. */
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
