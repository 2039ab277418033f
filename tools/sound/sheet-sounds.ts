// The sounds' contact sheet: a picture of each stored file's pitches, its measured values, and its faults in red.
import { readFileSync } from "node:fs";
import { html, type Markup } from "../../src/engine/core/markup";
import { pngAddress, writeSheets } from "../lib/contact-sheets";
import { SOUND_RECIPES, type SoundRecipe } from "./catalogue";
import { decodeOgg, drawSpectrogram } from "./kit/ogg";
import { SAMPLE_RATE } from "./kit/samples";
import { faultsOf, measure } from "./measure";

const HEIGHT = 160;
/** Pixels for each second of a sound. Sounds that are longer than the sheet fill its width. */
const PER_SECOND = 240;
const WIDEST = 1476;

const STYLE = `
  body { background: #fff }
  section { align-items: start; gap: 14px 12px }
  figure { min-width: 190px; text-align: left }
  img { margin: 0; image-rendering: auto }
  b { display: block; margin: 4px 0 2px; font-size: 13px }
  p { margin: 0 }
  .fault { color: #c00; font-weight: bold }
`;

export async function sheetSounds(): Promise<void> {
  const sounds = html`<section>${SOUND_RECIPES.map(figure)}</section>`;
  await writeSheets({ sounds }, { width: 1524, style: STYLE });
}

function figure({ key, file, channels, loop }: SoundRecipe): Markup {
  const ogg = readFileSync(file);
  const sound = decodeOgg(ogg, channels);
  const seconds = sound[0].length / SAMPLE_RATE;
  const width = Math.min(WIDEST, Math.max(20, Math.round(seconds * PER_SECOND)));
  const picture = pngAddress(drawSpectrogram(ogg, width, HEIGHT));
  const measures = measure(sound, loop);
  return html`<figure>
    <img src="${picture}" width="${width}" height="${HEIGHT}">
    <b>${key}, ${seconds.toFixed(2)} s, ${(ogg.length / 1000).toFixed(1)} kB</b>
    ${Object.entries(measures).map(([name, value]) => html`<p>${name}: ${value.toFixed(1)}</p>`)}
    ${faultsOf(measures).map((fault) => html`<p class="fault">${fault}</p>`)}
  </figure>`;
}
