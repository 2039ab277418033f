import { expect, test } from "vitest";
import { makeMulberryRng, makeRng } from "./random";

test("seed 1 gives the published sequence, and seed 0 the same", () => {
  for (const seed of [1, 0]) {
    const next = makeRng(seed);
    expect([next(), next(), next()].map((value) => value * 2 ** 32)).toEqual([270369, 67634689, 2647435461]);
  }
});

test("the second generator gives its published sequence", () => {
  const next = makeMulberryRng(1);
  expect([next(), next()].map((value) => value * 2 ** 32)).toEqual([2693262067, 11749833]);
});
