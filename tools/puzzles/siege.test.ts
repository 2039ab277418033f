import { readdirSync } from "node:fs";
import { basename, dirname } from "node:path";
import { expect, test } from "vitest";
import { shows } from "../figures/make-figures";
import { SIEGE } from "./siege";

test("the siege's pictures are what their recipes give (else run npm run assets)", () => {
  const changed = SIEGE.filter(({ file, picture }) => !shows(file, picture()));
  expect(changed.map(({ key }) => key)).toEqual([]);
  const drawn = SIEGE.map(({ file }) => basename(file));
  expect(readdirSync(dirname(SIEGE[0].file)).sort()).toEqual(drawn.sort());
});
