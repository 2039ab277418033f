// The domino siege's contact sheet: every picture three times as large, on the colour of its meadow.
import { html } from "../../src/engine/core/markup";
import { pngAddress, writeSheets } from "../lib/contact-sheets";
import { encodePng } from "../pictures/kit/png";
import { SIEGE } from "./siege";

export async function sheetSiege(): Promise<void> {
  const figures = SIEGE.map(
    ({ key, picture }) => html`<figure><img src="${pngAddress(encodePng(picture()))}">${key}</figure>`,
  );
  const style = "body { background: #58b34a } img { zoom: 3 }";
  await writeSheets({ siege: html`<section>${figures}</section>` }, { width: 1200, style });
}
