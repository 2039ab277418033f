// The level designer's panel: presets, sliders and colours of the atmosphere, to be copied into a level.
import { html } from "../../core/markup";
import { componentDefaults } from "../../level/components";
import {
  ATMOSPHERE_DEFAULTS,
  ATMOSPHERE_PRESET_NAMES,
  ATMOSPHERE_PRESETS,
  type AtmosphereSettings,
  type ColorKey,
  type NumericKey,
  resolveAtmosphere,
} from "./atmosphere-settings";
import "./atmosphere-panel.css";

type SliderRow = readonly [key: NumericKey, label: string, min: number, max: number, step: number];

const ATMOSPHERE_SLIDERS: readonly SliderRow[] = [
  ["mist", "Névoa baixa", 0, 1, 0.05],
  ["haze", "Bruma ao longe", 0, 1, 0.05],
  ["motes", "Vagalumes", 0, 80, 1],
  ["vignette", "Vinheta", 0, 1.5, 0.05],
  ["grain", "Granulado", 0, 0.2, 0.01],
  ["tilt", "Miniatura (tilt-shift)", 0, 1, 0.05],
  ["bloom", "Brilho", 0, 1, 0.05],
  ["chroma", "Cor nas bordas", 0, 1, 0.05],
  ["contrast", "Contraste", 0.6, 1.6, 0.02],
  ["saturation", "Saturação", 0, 2, 0.05],
  ["warmth", "Temperatura", -1, 1, 0.05],
  ["brightness", "Brilho geral", 0.4, 1.6, 0.02],
  ["scanlines", "Linhas de TV", 0, 1, 0.05],
  ["letterbox", "Faixas de cinema", 0, 0.2, 0.01],
  ["outline", "Destaque dos personagens", 0, 1, 0.05],
];

const COLORS: readonly (readonly [key: ColorKey, label: string])[] = [
  ["mistColor", "mist"],
  ["hazeColor", "haze"],
  ["moteColor", "mote"],
  ["vignetteColor", "vignette"],
  ["outlineColor", "destaque"],
];

/** The level component that gives exactly these settings. */
export function atmosphereComponent(settings: AtmosphereSettings): string {
  const keys = Object.keys(ATMOSPHERE_DEFAULTS) as (keyof AtmosphereSettings)[];
  const values = Object.fromEntries(keys.map((key) => [key, settings[key]]));
  return JSON.stringify({ type: componentDefaults("atmosphere").type, preset: "custom", ...values });
}

export class AtmospherePanel {
  private box: HTMLElement | null = null;
  private settings: AtmosphereSettings;

  constructor(
    private readonly parent: HTMLElement,
    private readonly get: () => AtmosphereSettings,
    private readonly apply: (settings: AtmosphereSettings) => void,
  ) {
    this.settings = { ...get() };
  }

  toggle(): void {
    if (this.box) {
      this.box.remove();
      this.box = null;
      return;
    }
    this.settings = { ...this.get() };
    this.box = this.build();
    this.parent.append(this.box);
  }

  /** Shows settings that were chosen elsewhere, such as by a key. */
  refresh(): void {
    if (!this.box) return;
    this.toggle();
    this.toggle();
  }

  private build(): HTMLElement {
    const box = document.createElement("div");
    box.className = "atmo-panel";
    box.innerHTML = this.markup().text;
    // Presses inside the panel must not steer the game, except for the keys that the panel's title names.
    box.addEventListener("pointerdown", (event) => event.stopPropagation());
    box.addEventListener("keydown", (event) => {
      event.stopPropagation();
      const { code } = event;
      if (code === "F4" || code === "F9") window.dispatchEvent(new KeyboardEvent("keydown", { code }));
    });
    box.addEventListener("input", (event) => this.onInput(event.target as HTMLInputElement));
    box.addEventListener("click", (event) => {
      const { preset, copy } = (event.target as HTMLElement).dataset;
      if (preset !== undefined) this.choose(preset);
      if (copy !== undefined) this.copy();
    });
    return box;
  }

  private markup() {
    const { settings } = this;
    return html`
      <b>Atmosfera (F9 fecha · F4 próximo estilo)</b>
      <div class="atmo-presets">
        ${ATMOSPHERE_PRESET_NAMES.map(
          (name) =>
            html`<button type="button" data-preset="${name}">${ATMOSPHERE_PRESETS[name].label}</button>`,
        )}
      </div>
      ${ATMOSPHERE_SLIDERS.map(
        ([key, label, min, max, step]) => html`
          <label>${label} <output>${settings[key].toFixed(2)}</output>
            <input type="range" name="${key}" min="${min}" max="${max}" step="${step}" value="${settings[key]}">
          </label>`,
      )}
      <div class="atmo-colors">
        ${COLORS.map(
          ([key, label]) =>
            html`<label>${label} <input type="color" name="${key}" value="${settings[key]}"></label>`,
        )}
      </div>
      <button type="button" data-copy>📋 Copiar valores (colar no componente)</button>`;
  }

  private onInput({ name, type, value, labels }: HTMLInputElement): void {
    if (type === "range") {
      this.settings[name as NumericKey] = Number(value);
      const output = labels?.[0]?.querySelector("output");
      if (output) output.value = Number(value).toFixed(2);
    } else {
      this.settings[name as ColorKey] = value;
    }
    this.apply({ ...this.settings });
  }

  private choose(preset: string): void {
    const name = ATMOSPHERE_PRESET_NAMES.find((candidate) => candidate === preset);
    this.apply(resolveAtmosphere({ preset: name }));
    this.refresh();
  }

  private copy(): void {
    const text = atmosphereComponent(this.settings);
    console.info("[atmosfera]", text);
    // The browser may forbid writing to the clipboard. The text stands in the console too.
    navigator.clipboard?.writeText(text).catch(() => {});
  }
}
