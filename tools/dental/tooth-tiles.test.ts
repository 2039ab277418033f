import { expect, test } from "vitest";
import { shows } from "../figures/make-figures";
import { TOOTH_TILES } from "./tooth-tiles";

test("the giant tooth's tiles are what their recipes give (else run npm run assets)", () => {
  const changed = TOOTH_TILES.filter(({ file, picture }) => !shows(file, picture()));
  expect(changed.map(({ key }) => key)).toEqual([]);
});
