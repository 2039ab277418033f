// The animals' contact sheet: large, as small as on a phone, and there also in grey, since no two may look alike.
import { html } from "../../src/engine/core/markup";
import { pngAddress, writeSheets } from "../lib/contact-sheets";
import { ANIMALS } from "./animals";
import { encodeSoftPng } from "./soft-png";

const STYLE = `
  img { display: inline; margin: 0; image-rendering: auto }
  .large { display: block }
  .grey { filter: grayscale(1) }
`;

export async function sheetAnimals(): Promise<void> {
  const figures = ANIMALS.map(({ name, draw }) => {
    const address = pngAddress(encodeSoftPng(draw()));
    return html`<figure>
      <img class="large" src="${address}" width="144" height="144">
      <img src="${address}" width="39" height="39"> <img class="grey" src="${address}" width="39" height="39">
      <div>${name}</div>
    </figure>`;
  });
  await writeSheets({ animals: html`<section>${figures}</section>` }, { width: 1144, style: STYLE });
}
