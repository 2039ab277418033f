// Random-looking numbers that are always the same for the same place.

/** Gives a number from 0 to 1 for up to four whole numbers. */
export function hash4(a: number, b: number, c = 0, d = 0): number {
  let h =
    Math.imul(a, 374761393) ^ Math.imul(b, 668265263) ^ Math.imul(c, 2147483647) ^ Math.imul(d, 1274126177);
  h = Math.imul(h ^ (h >>> 13), 1274126177);
  return ((h ^ (h >>> 16)) >>> 0) / 4294967296;
}
