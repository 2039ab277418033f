// The figures' contact sheets. They show each figure in its most important frames, and also in black, since players
// know it by its outline.
import { html, type Markup } from "../../src/engine/core/markup";
import { pngAddress, writeSheets } from "../lib/contact-sheets";
import { Picture } from "../pictures/kit/picture";
import { encodePng } from "../pictures/kit/png";
import { FIGURE_SHEETS } from "./catalogue";
import type { Figure } from "./kit/figure";
import type { View } from "./kit/pose";
import { frameOf } from "./sheet";

const ZOOM = 2;

/** Standing from all sides, running, a blow from the front and the side, and fallen. */
const TELLING: readonly (readonly [column: number, view: View])[] = [
  [0, 0],
  [0, 1],
  [0, 2],
  [0, 3],
  [8, 2],
  [17, 0],
  [16, 3],
  [28, 2],
];
const STANDING = 4;

const STYLE = `
  body { background: #7fa06a; font-size: 12px }
  section { align-items: normal; gap: 6px 24px }
  figure { text-align: left }
  img { margin: 0 }
`;

export async function sheetFigures(): Promise<void> {
  const sheets = Object.entries(FIGURE_SHEETS).map(([folder, figures]) => {
    const [, , place, mode] = folder.split("/");
    const content = Object.entries(figures).map(([key, draw]) => strips(key, draw()));
    return [`figures-${place === "kit" ? "kit" : mode}`, html`<section>${content}</section>`] as const;
  });
  await writeSheets(Object.fromEntries(sheets), { width: 1444, style: STYLE });
}

function strips(key: string, figure: Figure): Markup {
  const shown = new Picture(TELLING.length * figure.frame, figure.frame);
  const outlines = new Picture(STANDING * figure.frame, figure.frame);
  for (const [i, [column, view]] of TELLING.entries()) {
    const frame = frameOf(figure, column, view);
    shown.put(frame, i * figure.frame);
    if (i < STANDING)
      outlines.put(
        frame.repaint((ink) => ink && "night0"),
        i * figure.frame,
      );
  }
  return html`<figure>${key}${image(shown)}${image(outlines)}</figure>`;
}

function image(picture: Picture): Markup {
  return html`<img src="${pngAddress(encodePng(picture))}" width="${picture.width * ZOOM}" height="${picture.height * ZOOM}">`;
}
