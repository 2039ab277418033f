import { readdirSync, readFileSync } from "node:fs";
import { basename, dirname } from "node:path";
import { expect, test } from "vitest";
import { encodePng } from "../pictures/kit/png";
import { SPORTS_PICTURES } from "./sports-pictures";

test("the sports' pictures are what their recipes give (else run npm run assets)", () => {
  const changed = SPORTS_PICTURES.filter(
    ({ file, picture }) => !readFileSync(file).equals(encodePng(picture())),
  );
  expect(changed.map(({ key }) => key)).toEqual([]);
  const files = readdirSync(dirname(SPORTS_PICTURES[0].file)).filter((name) => !name.startsWith("torcida_"));
  expect(files.sort()).toEqual(SPORTS_PICTURES.map(({ file }) => basename(file)).sort());
});
