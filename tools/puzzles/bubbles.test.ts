import { readdirSync, readFileSync } from "node:fs";
import { basename, dirname } from "node:path";
import { expect, test } from "vitest";
import { BUBBLES } from "./bubbles";

test("the bubble shooter's files are what their recipes give (else run npm run assets)", () => {
  const changed = BUBBLES.filter(({ file, png }) => !png().equals(readFileSync(file)));
  expect(changed.map(({ file }) => file)).toEqual([]);
  const files = readdirSync(dirname(BUBBLES[0].file));
  expect(files.sort()).toEqual(BUBBLES.map(({ file }) => basename(file)).sort());
});
