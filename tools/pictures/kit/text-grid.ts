// Small pictures written as text: one letter for each pixel, a dot for a transparent one, and a legend with the
// letters' colours.
import type { Ink } from "./ink";
import { Picture } from "./picture";

export type Legend = Readonly<Record<string, Ink>>;

/** Draws the text. Its rows may be indented. */
export function textGrid(legend: Legend, text: string): Picture {
  const rows = text
    .trim()
    .split("\n")
    .map((row) => row.trim());
  const picture = new Picture(Math.max(...rows.map((row) => row.length)), rows.length);
  rows.forEach((row, y) => {
    [...row].forEach((letter, x) => {
      if (letter === ".") return;
      const ink = legend[letter];
      if (!ink) throw new Error(`The legend has no letter "${letter}", used in row "${row}".`);
      picture.set(x, y, ink);
    });
  });
  return picture;
}

export function textGrids(legend: Legend, texts: readonly string[]): Picture[] {
  return texts.map((text) => textGrid(legend, text));
}
