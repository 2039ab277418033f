// The bubble shooter's contact sheet: every picture four times as large, and as small as on a phone.
import { basename } from "node:path";
import { html } from "../../src/engine/core/markup";
import { pngAddress, writeSheets } from "../lib/contact-sheets";
import { BUBBLES } from "./bubbles";

const STYLE = `
  img { display: inline; margin: 0; zoom: 2 }
  .large { display: block; margin: auto; zoom: 4 }
`;

export async function sheetBubbles(): Promise<void> {
  const figures = BUBBLES.map(({ file, png }) => {
    const address = pngAddress(png());
    return html`<figure>
      <img class="large" src="${address}"><img src="${address}">
      <div>${basename(file, ".png")}</div>
    </figure>`;
  });
  await writeSheets({ bubbles: html`<section>${figures}</section>` }, { width: 1324, style: STYLE });
}
