// Lays all frames of a figure out as the engine reads them.
import {
  type FigureAnim,
  SHEET_COLUMNS,
  SHEET_ROWS,
  sheetAnims,
} from "../../src/engine/kit/figures/sheet-frames";
import { Picture } from "../pictures/kit/picture";
import type { Figure } from "./kit/figure";
import { paintFrame } from "./kit/painter";
import type { View } from "./kit/pose";

const STRIPS = Object.entries(sheetAnims(1, 1)) as [FigureAnim, { first: number; count: number }][];

export function frameOf(figure: Figure, column: number, view: View): Picture {
  const [anim, { first }] = STRIPS.findLast(([, strip]) => column >= strip.first)!;
  return paintFrame(figure, figure.pose(anim, column - first, figure.look, view), view);
}

export function sheetOf(figure: Figure): Picture {
  const sheet = new Picture(SHEET_COLUMNS * figure.frame, SHEET_ROWS * figure.frame);
  for (let view = 0; view < SHEET_ROWS; view++) {
    for (let column = 0; column < SHEET_COLUMNS; column++) {
      const { pixels, width } = frameOf(figure, column, view as View);
      const corner = view * width * sheet.width + column * width;
      for (const [place, ink] of pixels.entries()) {
        if (ink) sheet.pixels[corner + Math.floor(place / width) * sheet.width + (place % width)] = ink;
      }
    }
  }
  return sheet;
}
