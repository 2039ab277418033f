// The contact sheet of the book: every page, and under it every picture enlarged.
import { mkdirSync } from "node:fs";
import { fileURLToPath } from "node:url";
import { html, raw } from "../../src/engine/core/markup";
import { openBrowser } from "../../tests/browser";
import { encodePng } from "../pictures/kit/png";
import { comicPictures } from "./make-comic";

const STYLE = `
  body { margin: 0; padding: 12px; width: 1500px; background: #93c9d9; font: 11px sans-serif; color: #1d1430 }
  section { display: flex; flex-wrap: wrap; align-items: end; gap: 10px 12px; margin-bottom: 16px }
  figure { margin: 0; text-align: center }
  img { display: block; margin: 0 auto 2px; image-rendering: pixelated }
`;

const ZOOM = { pages: 1, sprites: 3, backgrounds: 1, pictures: 3 } as const;

export async function sheetComic(): Promise<void> {
  const drawn = comicPictures().map(({ folder, name, picture }) => {
    const address = `data:image/png;base64,${encodePng(picture).toString("base64")}`;
    const width = picture.width * ZOOM[folder];
    return { folder, figure: html`<figure><img src="${address}" width="${width}">${name}</figure>` };
  });
  const sections = Object.keys(ZOOM).map(
    (name) =>
      html`<section>${drawn.flatMap(({ folder, figure }) => (folder === name ? figure : []))}</section>`,
  );
  const out = fileURLToPath(new URL("../../out/sheets/", import.meta.url));
  mkdirSync(out, { recursive: true });
  const browser = await openBrowser();
  const page = await browser.newPage({ viewport: { width: 1524, height: 300 } });
  await page.setContent(html`<style>${raw(STYLE)}</style>${sections}`.text);
  await page.screenshot({ path: `${out}comic.png`, fullPage: true });
  await browser.close();
}
