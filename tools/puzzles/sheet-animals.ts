// The animals' contact sheet: large, as small as on a phone, and there in grey, since no two may be taken for one another.
import { mkdirSync } from "node:fs";
import { fileURLToPath } from "node:url";
import { html, raw } from "../../src/engine/core/markup";
import { openBrowser } from "../../tests/browser";
import { ANIMALS } from "./animals";
import { encodeSoftPng } from "./soft-png";

const STYLE = `
  body { margin: 0; padding: 12px; width: 1120px; background: #93c9d9; font: 12px sans-serif; color: #1d1430 }
  section { display: flex; flex-wrap: wrap; gap: 14px }
  figure { margin: 0; text-align: center }
  .large { display: block }
  .grey { filter: grayscale(1) }
`;

export async function sheetAnimals(): Promise<void> {
  const browser = await openBrowser();
  const page = await browser.newPage({ viewport: { width: 1144, height: 300 } });
  const out = fileURLToPath(new URL("../../out/sheets/", import.meta.url));
  mkdirSync(out, { recursive: true });
  const figures = ANIMALS.map(({ name, draw }) => {
    const address = `data:image/png;base64,${encodeSoftPng(draw()).toString("base64")}`;
    return html`<figure>
      <img class="large" src="${address}" width="144" height="144">
      <img src="${address}" width="39" height="39"> <img class="grey" src="${address}" width="39" height="39">
      <div>${name}</div>
    </figure>`;
  });
  await page.setContent(html`<style>${raw(STYLE)}</style><section>${figures}</section>`.text);
  await page.screenshot({ path: `${out}animals.png`, fullPage: true });
  await browser.close();
}
