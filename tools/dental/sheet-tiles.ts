// The contact sheet of the dentist's tiles and signs: each laid three by three, since tiles must join.
import { html } from "../../src/engine/core/markup";
import { pngAddress, writeSheets } from "../lib/contact-sheets";
import { encodePng } from "../pictures/kit/png";
import { SIGNS } from "./signs";
import { TOOTH_TILES } from "./tooth-tiles";

const SHOWN = 64;
const STYLE = `
  div { width: ${3 * SHOWN}px; height: ${3 * SHOWN}px; background-size: ${SHOWN}px; image-rendering: pixelated }
`;

export async function sheetToothTiles(): Promise<void> {
  const figures = Object.entries({ ...TOOTH_TILES, ...SIGNS }).map(([key, picture]) => {
    const address = pngAddress(encodePng(picture()));
    return html`<figure><div style="background-image: url(${address})"></div>${key}</figure>`;
  });
  await writeSheets({ "tooth-tiles": html`<section>${figures}</section>` }, { width: 860, style: STYLE });
}
