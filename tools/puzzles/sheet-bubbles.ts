// The bubble shooter's contact sheet: every picture four times as large, and as it is on a phone.
import { mkdirSync } from "node:fs";
import { basename } from "node:path";
import { fileURLToPath } from "node:url";
import { html, raw } from "../../src/engine/core/markup";
import { openBrowser } from "../../tests/browser";
import { BUBBLES } from "./bubbles";

const STYLE = `
  body { margin: 0; padding: 12px; width: 1300px; background: #93c9d9; font: 11px sans-serif; color: #1d1430 }
  section { display: flex; flex-wrap: wrap; align-items: end; gap: 12px }
  figure { margin: 0; text-align: center }
  img { image-rendering: pixelated; zoom: 2 }
  .large { display: block; margin: auto; zoom: 4 }
`;

export async function sheetBubbles(): Promise<void> {
  const browser = await openBrowser();
  const page = await browser.newPage({ viewport: { width: 1324, height: 300 } });
  const out = fileURLToPath(new URL("../../out/sheets/", import.meta.url));
  mkdirSync(out, { recursive: true });
  const figures = BUBBLES.map(({ file, png }) => {
    const address = `data:image/png;base64,${png().toString("base64")}`;
    return html`<figure>
      <img class="large" src="${address}"><img src="${address}">
      <div>${basename(file, ".png")}</div>
    </figure>`;
  });
  await page.setContent(html`<style>${raw(STYLE)}</style><section>${figures}</section>`.text);
  await page.screenshot({ path: `${out}bubbles.png`, fullPage: true });
  await browser.close();
}
