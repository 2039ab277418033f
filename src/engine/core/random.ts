// Random numbers from a seed: the same seed always gives the same numbers, and so the same tree.

export type Rng = () => number;

/** Picks an entry of a list that isn't empty. */
export function anyOf<T>(list: readonly T[], random: Rng): T {
  return list[Math.floor(random() * list.length)];
}

/** The xorshift32 generator. Seed 0 counts as 1, since it would give zeros for ever. */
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

/** The mulberry32 generator, for shapes whose stored seeds were first used with it. Seed 0 counts as 1. */
export function makeMulberryRng(seed: number): Rng {
  return mulberryFrom(seed >>> 0 || 1);
}

/** The same generator from any starting number, also 0. */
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
