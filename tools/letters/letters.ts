// Draws the capitals that the pixel fonts lack in a readable shape. They make a small font of their own.
import { writeFileSync } from "node:fs";
import { fileURLToPath } from "node:url";
import { encodeFont, type Letter } from "./font-file";

const C = [" ###", "#", "#", "#", " ###"];
const LETTERS: readonly Letter[] = [
  { char: "C", rows: C },
  { char: "Ç", rows: [...C, "  #", " #"] },
];

export const LETTERS_FILE = fileURLToPath(new URL("../../src/engine/assets/letters.ttf", import.meta.url));

export const lettersFont = (): Buffer => encodeFont("Letters", LETTERS);

export function makeLetters(): void {
  writeFileSync(LETTERS_FILE, lettersFont());
}
