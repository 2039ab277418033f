// The figures' contact sheets: each in its most telling frames, and in black, since a figure is known by its outline.
import { mkdirSync } from "node:fs";
import { fileURLToPath } from "node:url";
import { html, type Markup, raw } from "../../src/engine/core/markup";
import { openBrowser } from "../../tests/browser";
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
  body { margin: 0; padding: 12px; width: 1420px; background: #7fa06a; font: 12px sans-serif; color: #1d1430 }
  section { display: flex; flex-wrap: wrap; gap: 6px 24px }
  figure { margin: 0 }
  img { display: block; image-rendering: pixelated }
`;

export async function sheetFigures(): Promise<void> {
  const browser = await openBrowser();
  const page = await browser.newPage({ viewport: { width: 1444, height: 300 } });
  const out = fileURLToPath(new URL("../../out/sheets/", import.meta.url));
  mkdirSync(out, { recursive: true });
  for (const [folder, figures] of Object.entries(FIGURE_SHEETS)) {
    const content = Object.entries(figures).map(([key, draw]) => strips(key, draw()));
    await page.setContent(html`<style>${raw(STYLE)}</style><section>${content}</section>`.text);
    const [, , place, mode] = folder.split("/");
    await page.screenshot({ path: `${out}figures-${place === "kit" ? "kit" : mode}.png`, fullPage: true });
  }
  await browser.close();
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
  const address = `data:image/png;base64,${encodePng(picture).toString("base64")}`;
  return html`<img src="${address}" width="${picture.width * ZOOM}" height="${picture.height * ZOOM}">`;
}
