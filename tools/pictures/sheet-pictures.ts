// The pictures' contact sheets. They show each picture enlarged and at its size in the game, and tiles also side by side.
// The games' other pictures and sprite sheets are shown as their files have them.
import { readdirSync, readFileSync } from "node:fs";
import { basename, join } from "node:path";
import { fileURLToPath } from "node:url";
import { html, type Markup } from "../../src/engine/core/markup";
import { pngAddress, writeSheets } from "../lib/contact-sheets";
import { gameSizes } from "./game-size";
import { type Picture, TILE } from "./kit/picture";
import { encodePng } from "./kit/png";
import { PICTURE_RECIPES } from "./make-pictures";

/**
 * Builds one contact sheet for each folder of recipes and one more for the games' remaining
 * pictures, then hands them all to `writeSheets`. Recipes are drawn afresh and put into the markup
 * as encoded PNGs, so these sheets show what the tools draw now, even if the stored files are
 * older. The games' own files are read from disk instead.
 */
const ZOOM = 4;
const LAID = 4 * TILE;

const GAMES = fileURLToPath(new URL("../../games", import.meta.url));

const STYLE = `
  h2 { margin: 14px 0 6px; font-size: 14px }
  section { gap: 10px 12px }
  .sizes { display: flex; gap: 3px; justify-content: center }
  .sizes img, .laid { margin: 0 }
  .laid { display: block; image-rendering: pixelated }
  .file { zoom: 2 }
`;

export async function sheetPictures(): Promise<void> {
  const folders = [...new Set(PICTURE_RECIPES.map((recipe) => recipe.folder))];
  const sheets = folders.map((folder) => {
    // `assets/pixel/x` becomes `x`. The names end up as object keys, so two asset folders with the
    // same last part would leave only the later sheet.
    const name = folder.startsWith("assets") ? folder.slice(folder.lastIndexOf("/") + 1) : "playground";
    const figures = PICTURE_RECIPES.filter((recipe) => recipe.folder === folder).map(({ key, draw }) =>
      figure(key, draw()),
    );
    return [`pictures-${name}`, html`<h2>${folder}</h2><section>${figures}</section>`] as const;
  });
  await writeSheets(
    { ...Object.fromEntries(sheets), "pictures-games": gameFiles() },
    { width: 1524, style: STYLE },
  );
}

/** The pictures of the games that no recipe draws. */
function gameFiles(): Markup {
  // Full paths, so that they can be compared with `GAMES` joined to each name found below.
  const drawn = new Set(PICTURE_RECIPES.map(({ file }) => file));
  // The bare dots round `assets` in the pattern stand for either kind of path separator.
  const figures = readdirSync(GAMES, { recursive: true, encoding: "utf8" })
    .filter((name) => /^[^\\/]+.assets.(pixel|sheets).*\.png$/.test(name) && !drawn.has(join(GAMES, name)))
    .map((name) => {
      const key = basename(name, ".png");
      const label = /[\\/]sheets[\\/]/.test(name) ? `sheet:${key}` : key;
      const address = pngAddress(readFileSync(join(GAMES, name)));
      return html`<figure><img class="file" src="${address}">${label}</figure>`;
    });
  return html`<section>${figures}</section>`;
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
  return html`<img src="${pngAddress(encodePng(picture))}" width="${picture.width * zoom}" height="${picture.height * zoom}">`;
}

function laid(tile: Picture): Markup {
  // The background repeats by default, so a picture of TILE pixels shows four times each way, and
  // its seams become visible.
  return html`<span class="laid" style="width: ${LAID}px; height: ${LAID}px; background: url(${pngAddress(encodePng(tile))})"></span>`;
}
