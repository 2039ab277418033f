// The sports' contact sheet: every picture four times as large, on the colour of a court.
import { html } from "../../src/engine/core/markup";
import { pngAddress, writeSheets } from "../lib/contact-sheets";
import { encodePng } from "../pictures/kit/png";
import { SPORTS_PICTURES } from "./sports-pictures";

export async function sheetSports(): Promise<void> {
  const figures = SPORTS_PICTURES.map(
    ({ key, picture }) => html`<figure><img src="${pngAddress(encodePng(picture()))}">${key}</figure>`,
  );
  const style = "body { background: #c8783c } img { zoom: 4 }";
  await writeSheets({ sports: html`<section>${figures}</section>` }, { width: 1200, style });
}
