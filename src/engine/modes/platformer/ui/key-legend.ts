// Which keys or buttons do what, for the first seconds of a level.
import { html, type Markup } from "../../../core/markup";
import { keyLabel, padLabel } from "../../../input/bindings";
import { translate } from "../../../texts/translate";
import { KEYS, PAD } from "../codes";

const ENTRIES = [
  { codes: ["run"], text: "Correr" },
  { codes: ["jump"], text: "Pular (salto)" },
  { codes: ["pound"], text: "Pisão" },
  { codes: ["turnLeft", "turnRight"], text: "Câmera" },
] as const;

export function keyLegend(device: "keys" | "pad"): Markup {
  const labelOf = (code: keyof typeof KEYS) =>
    device === "pad" ? padLabel(PAD[code][0]) : keyLabel(KEYS[code][0]);
  return html`${ENTRIES.map(
    ({ codes, text }) =>
      html`<span>${codes.map((code) => html`<kbd>${labelOf(code)}</kbd>`)} ${translate(text)}</span>`,
  )}`;
}
