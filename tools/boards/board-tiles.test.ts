import { expect, test } from "vitest";
import { shows } from "../figures/make-figures";
import { BOARD_TILES } from "./board-tiles";

test("the boards' tiles are what their recipes give (else run npm run assets)", () => {
  const changed = BOARD_TILES.filter(({ file, picture }) => !shows(file, picture()));
  expect(changed.map(({ key }) => key)).toEqual([]);
});
