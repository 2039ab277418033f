// The sounds' contact sheet: a spectrogram of each committed file, what is measured in it, and its faults in red.
import { mkdirSync, readFileSync } from "node:fs";
import { fileURLToPath } from "node:url";
import { html, type Markup, raw } from "../../src/engine/core/markup";
import { openBrowser } from "../../tests/browser";
import { SOUND_RECIPES, type SoundRecipe } from "./catalogue";
import { decodeOgg, drawSpectrogram } from "./kit/ogg";
import { SAMPLE_RATE } from "./kit/samples";
import { faultsOf, measure } from "./measure";

const HEIGHT = 160;
/** A picture is as wide as its sound is long; what is longer than the sheet fills it. */
const PER_SECOND = 240;
const WIDEST = 1476;

const STYLE = `
  body { margin: 0; padding: 12px; width: 1500px; background: #fff; font: 11px sans-serif; color: #1d1430 }
  section { display: flex; flex-wrap: wrap; align-items: start; gap: 14px 12px }
  figure { margin: 0; min-width: 190px }
  img { display: block }
  b { display: block; margin: 4px 0 2px; font-size: 13px }
  p { margin: 0 }
  .fault { color: #c00; font-weight: bold }
`;

export async function sheetSounds(): Promise<void> {
  const browser = await openBrowser();
  const page = await browser.newPage({ viewport: { width: 1524, height: 300 } });
  const out = fileURLToPath(new URL("../../out/sheets/", import.meta.url));
  mkdirSync(out, { recursive: true });
  const content = html`<style>${raw(STYLE)}</style><section>${SOUND_RECIPES.map(figure)}</section>`;
  await page.setContent(content.text);
  await page.screenshot({ path: `${out}sounds.png`, fullPage: true });
  await browser.close();
}

function figure({ key, file, channels, loop }: SoundRecipe): Markup {
  const ogg = readFileSync(file);
  const sound = decodeOgg(ogg, channels);
  const seconds = sound[0].length / SAMPLE_RATE;
  const width = Math.min(WIDEST, Math.max(20, Math.round(seconds * PER_SECOND)));
  const picture = drawSpectrogram(ogg, width, HEIGHT).toString("base64");
  const measures = measure(sound, loop);
  return html`<figure>
    <img src="data:image/png;base64,${picture}" width="${width}" height="${HEIGHT}">
    <b>${key}, ${seconds.toFixed(2)} s, ${(ogg.length / 1000).toFixed(1)} kB</b>
    ${Object.entries(measures).map(([name, value]) => html`<p>${name}: ${value.toFixed(1)}</p>`)}
    ${faultsOf(measures).map((fault) => html`<p class="fault">${fault}</p>`)}
  </figure>`;
}
