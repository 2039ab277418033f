// The contact sheet of the giant tooth's tiles: each laid three by three, since they must join.
import { mkdirSync } from "node:fs";
import { fileURLToPath } from "node:url";
import { html, raw } from "../../src/engine/core/markup";
import { openBrowser } from "../../tests/browser";
import { encodePng } from "../pictures/kit/png";
import { TOOTH_TILES } from "./tooth-tiles";

const SHOWN = 64;
const STYLE = `
  body { margin: 0; padding: 12px; background: #7fd3e8; font: 11px sans-serif; color: #1d1430 }
  section { display: flex; flex-wrap: wrap; gap: 14px }
  figure { margin: 0; text-align: center }
  div { width: ${3 * SHOWN}px; height: ${3 * SHOWN}px; background-size: ${SHOWN}px; image-rendering: pixelated }
`;

export async function sheetToothTiles(): Promise<void> {
  const browser = await openBrowser();
  const page = await browser.newPage({ viewport: { width: 860, height: 300 } });
  const out = fileURLToPath(new URL("../../out/sheets/", import.meta.url));
  mkdirSync(out, { recursive: true });
  const figures = TOOTH_TILES.map(({ key, picture }) => {
    const address = `data:image/png;base64,${encodePng(picture()).toString("base64")}`;
    return html`<figure><div style="background-image: url(${address})"></div>${key}</figure>`;
  });
  await page.setContent(html`<style>${raw(STYLE)}</style><section>${figures}</section>`.text);
  await page.screenshot({ path: `${out}tooth-tiles.png`, fullPage: true });
  await browser.close();
}
