import { expect, test } from "vitest";
import { shows } from "../figures/make-figures";
import { DENTAL_PICTURES } from "./make-teeth";

test("the dentist's tiles and signs are what their recipes give (else run npm run assets -- teeth)", () => {
  const changed = DENTAL_PICTURES.filter(({ file, picture }) => !shows(file, picture()));
  expect(changed.map(({ key }) => key)).toEqual([]);
});
