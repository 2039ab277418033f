// Seeded random numbers: the same seed always grows the same tree.

export type Rng = () => number;

/** One entry of a list that has some. */
export function anyOf<T>(list: readonly T[], random: Rng): T {
  return list[Math.floor(random() * list.length)];
}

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

/** Mulberry32, for what was first grown by it: stored seeds keep their shapes. Seed 0 counts as 1. */
export function makeMulberryRng(seed: number): Rng {
  return mulberryFrom(seed >>> 0 || 1);
}

/** The same from any state, 0 too. */
export function mulberryFrom(start: number): Rng {
  let state = start;
  return () => {
    state = (state + 1831565813) >>> 0;
    let mixed = state;
    mixed = Math.imul(mixed ^ (mixed >>> 15), mixed | 1);
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61);
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4294967296;
  };
}
