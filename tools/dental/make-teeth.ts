// Writes what the dental mode draws itself: the tiles of the giant tooth, the signs on its buttons, and the giant.
import { writeFileSync } from "node:fs";
import { fileURLToPath } from "node:url";
import { shows } from "../figures/make-figures";
import { encodePng } from "../pictures/kit/png";
import { makeGiantTooth } from "./giant-tooth";
import { SIGNS } from "./signs";
import { TOOTH_TILES } from "./tooth-tiles";

export const DENTAL_PICTURES = Object.entries({ ...TOOTH_TILES, ...SIGNS }).map(([key, picture]) => ({
  key,
  file: fileURLToPath(new URL(`../../src/engine/modes/dental/assets/pixel/${key}.png`, import.meta.url)),
  picture,
}));

export function makeTeeth(): void {
  for (const { file, picture } of DENTAL_PICTURES) {
    const drawn = picture();
    if (!shows(file, drawn)) writeFileSync(file, encodePng(drawn));
  }
  makeGiantTooth();
}
