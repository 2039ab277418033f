// The pictures' contact sheet: each enlarged and at its size in the game, tiles also laid side by side.
import { mkdirSync } from "node:fs";
import { fileURLToPath } from "node:url";
import { html, type Markup, raw } from "../../src/engine/core/markup";
import { openBrowser } from "../../tests/browser";
import { gameSizes } from "./game-size";
import { type Picture, TILE } from "./kit/picture";
import { encodePng } from "./kit/png";
import { PICTURE_RECIPES } from "./make-pictures";

const ZOOM = 4;
const LAID = 4 * TILE;

const STYLE = `
  body { margin: 0; padding: 12px; width: 1500px; background: #93c9d9; font: 11px sans-serif; color: #1d1430 }
  h2 { margin: 14px 0 6px; font-size: 14px }
  section { display: flex; flex-wrap: wrap; align-items: end; gap: 10px 12px }
  figure { margin: 0; text-align: center }
  img { display: block; margin: 0 auto 2px; image-rendering: pixelated }
  .sizes { display: flex; gap: 3px; justify-content: center }
  .sizes img, .laid { margin: 0 }
  .laid { display: block }
`;

export async function sheetPictures(): Promise<void> {
  const browser = await openBrowser();
  const page = await browser.newPage({ viewport: { width: 1524, height: 300 } });
  const out = fileURLToPath(new URL("../../out/sheets/", import.meta.url));
  mkdirSync(out, { recursive: true });
  for (const folder of new Set(PICTURE_RECIPES.map((recipe) => recipe.folder))) {
    const figures = PICTURE_RECIPES.filter((recipe) => recipe.folder === folder).map(({ key, draw }) =>
      figure(key, draw()),
    );
    const content = html`<style>${raw(STYLE)}</style><h2>${folder}</h2><section>${figures}</section>`;
    await page.setContent(content.text);
    const name = folder.startsWith("assets") ? folder.slice(folder.lastIndexOf("/") + 1) : "playground";
    await page.screenshot({ path: `${out}pictures-${name}.png`, fullPage: true });
  }
  await browser.close();
}

function figure(key: string, picture: Picture): Markup {
  const sizes = gameSizes(key, picture).map((small) => image(small, 1));
  return html`<figure>
    ${image(picture, ZOOM)}
    <div class="sizes">${key.startsWith("tile_") || key === "box_gray_1" ? laid(picture) : sizes}</div>
    ${key}
  </figure>`;
}

function image(picture: Picture, zoom: number): Markup {
  return html`<img src="${address(picture)}" width="${picture.width * zoom}" height="${picture.height * zoom}">`;
}

function laid(tile: Picture): Markup {
  return html`<span class="laid" style="width: ${LAID}px; height: ${LAID}px; background: url(${address(tile)})"></span>`;
}

function address(picture: Picture): string {
  return `data:image/png;base64,${encodePng(picture).toString("base64")}`;
}
