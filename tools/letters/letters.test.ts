import { readFileSync } from "node:fs";
import { expect, test } from "vitest";
import { LETTERS_FILE, lettersFont } from "./letters";

test("the font of letters is what its recipe gives (else run npm run assets -- letters)", () => {
  expect(readFileSync(LETTERS_FILE).equals(lettersFont())).toBe(true);
});
