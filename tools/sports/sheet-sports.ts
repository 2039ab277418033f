// The sports' contact sheet: every picture four times as large, on the colour of a court.
import { mkdirSync } from "node:fs";
import { fileURLToPath } from "node:url";
import { html, raw } from "../../src/engine/core/markup";
import { openBrowser } from "../../tests/browser";
import { encodePng } from "../pictures/kit/png";
import { SPORTS_PICTURES } from "./sports-pictures";

const WIDTH = 1200;
const STYLE = `
  body { margin: 0; padding: 12px; background: #c8783c; font: 11px sans-serif; color: #1d1430 }
  section { display: flex; flex-wrap: wrap; align-items: end; gap: 14px }
  figure { margin: 0; text-align: center }
  img { display: block; margin: 0 auto 2px; image-rendering: pixelated; zoom: 4 }
`;

export async function sheetSports(): Promise<void> {
  const browser = await openBrowser();
  const page = await browser.newPage({ viewport: { width: WIDTH, height: 300 } });
  const out = fileURLToPath(new URL("../../out/sheets/", import.meta.url));
  mkdirSync(out, { recursive: true });
  const figures = SPORTS_PICTURES.map(({ key, picture }) => {
    const address = `data:image/png;base64,${encodePng(picture()).toString("base64")}`;
    return html`<figure><img src="${address}">${key}</figure>`;
  });
  await page.setContent(html`<style>${raw(STYLE)}</style><section>${figures}</section>`.text);
  await page.screenshot({ path: `${out}sports.png`, fullPage: true });
  await browser.close();
}
