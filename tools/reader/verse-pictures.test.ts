import { readFileSync } from "node:fs";
import { expect, test } from "vitest";
import { encodePng } from "../pictures/kit/png";
import { VERSE_PICTURES } from "./verse-pictures";

test("the reader's pictures are what their recipes give (else run npm run assets)", () => {
  const changed = VERSE_PICTURES.filter(
    ({ file, picture }) => !readFileSync(file).equals(encodePng(picture())),
  );
  expect(changed.map(({ key }) => key)).toEqual([]);
});
