// Seeded random numbers: the same seed always grows the same tree.

export type Rng = () => number;

/** Xorshift32. Seed 0 counts as 1, since zero would stay zero. */
export function makeRng(seed: number): Rng {
  let state = seed >>> 0 || 1;
  return () => {
    state ^= state << 13;
    state ^= state >>> 17;
    state ^= state << 5;
    state >>>= 0;
    return state / 4294967296;
  };
}
