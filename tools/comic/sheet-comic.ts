// The contact sheet of the book: every page, and below it every picture enlarged.
import { html } from "../../src/engine/core/markup";
import { pngAddress, writeSheets } from "../lib/contact-sheets";
import { encodePng } from "../pictures/kit/png";
import { comicPictures } from "./make-comic";

const ZOOM = { pages: 1, sprites: 3, backgrounds: 1, pictures: 3 } as const;

export async function sheetComic(): Promise<void> {
  const drawn = comicPictures().map(({ folder, name, picture }) => {
    const width = picture.width * ZOOM[folder];
    const address = pngAddress(encodePng(picture));
    return { folder, figure: html`<figure><img src="${address}" width="${width}">${name}</figure>` };
  });
  const sections = Object.keys(ZOOM).map(
    (name) =>
      html`<section>${drawn.flatMap(({ folder, figure }) => (folder === name ? figure : []))}</section>`,
  );
  await writeSheets({ comic: html`${sections}` }, { width: 1524, style: "section { margin-bottom: 16px }" });
}
