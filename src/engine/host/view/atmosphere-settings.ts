// The atmosphere of a level as numbers and colours: the list of settings, the presets, and how both are put together.
import { type ComponentOf, componentDefaults } from "../../level/components";
import type { AtmosphereDef } from "../../level/level-def";

export const ATMOSPHERE_NUMERIC_KEYS = [
  "mist",
  "haze",
  "motes",
  "vignette",
  "grain",
  "tilt",
  "bloom",
  "chroma",
  "contrast",
  "saturation",
  "warmth",
  "brightness",
  "scanlines",
  "letterbox",
  "outline",
  "water",
  "waterY",
] as const;

export const ATMOSPHERE_COLOR_KEYS = [
  "mistColor",
  "hazeColor",
  "moteColor",
  "vignetteColor",
  "outlineColor",
  "waterColor",
] as const;

export type NumericKey = (typeof ATMOSPHERE_NUMERIC_KEYS)[number];
export type ColorKey = (typeof ATMOSPHERE_COLOR_KEYS)[number];

/** Colours are texts such as "#rrggbb". */
export type AtmosphereSettings = Record<NumericKey, number> & Record<ColorKey, string>;

type PresetName = Exclude<ComponentOf<"atmosphere">["preset"], "custom">;

const { type: _type, preset: _preset, ...defaults } = componentDefaults("atmosphere");

export const ATMOSPHERE_DEFAULTS: Readonly<AtmosphereSettings> = defaults;

const TINTMERE: Partial<AtmosphereSettings> = {
  mist: 0.05,
  mistColor: "#949699",
  haze: 0,
  hazeColor: "#9fb4d8",
  motes: 21,
  moteColor: "#fff2a8",
  vignette: 0,
  vignetteColor: "#1a1030",
  grain: 0.02,
  tilt: 0,
  bloom: 0.3,
  chroma: 0.2,
  contrast: 0.92,
  saturation: 0.75,
  warmth: 0,
  brightness: 0.9,
  scanlines: 0,
  letterbox: 0,
};

interface Preset {
  readonly label: string;
  readonly settings: Partial<AtmosphereSettings>;
}

export const ATMOSPHERE_PRESETS: Readonly<Record<PresetName, Preset>> = {
  tintmere: { label: "Tintmere", settings: TINTMERE },
  tintmere_cinema: { label: "Tintmere + cinema", settings: { ...TINTMERE, letterbox: 0.12 } },
  misterio: {
    label: "Mistério",
    settings: {
      mist: 0.55,
      haze: 0.62,
      motes: 40,
      vignette: 0.85,
      grain: 0.05,
      tilt: 0.45,
      bloom: 0.3,
      chroma: 0.2,
      contrast: 1.08,
      saturation: 0.9,
      warmth: -0.1,
      brightness: 0.96,
    },
  },
  sonho: {
    label: "Sonho",
    settings: {
      mist: 0.6,
      mistColor: "#ffd8f0",
      haze: 0.55,
      hazeColor: "#e0c8f0",
      motes: 60,
      moteColor: "#ffffff",
      vignette: 0.6,
      vignetteColor: "#3a1840",
      grain: 0.02,
      tilt: 0.65,
      bloom: 0.45,
      chroma: 0.1,
      contrast: 0.92,
      saturation: 1.05,
      warmth: 0.05,
      brightness: 0.98,
    },
  },
  cinema: {
    label: "Cinema",
    settings: {
      mist: 0.25,
      haze: 0.6,
      motes: 12,
      vignette: 1,
      vignetteColor: "#000000",
      grain: 0.07,
      tilt: 0.3,
      bloom: 0.3,
      chroma: 0.2,
      contrast: 1.18,
      saturation: 0.88,
      warmth: 0.12,
      letterbox: 0.1,
    },
  },
  noite: {
    label: "Noite",
    settings: {
      mist: 0.45,
      mistColor: "#7a88c8",
      haze: 0.8,
      hazeColor: "#141c38",
      motes: 70,
      moteColor: "#c8ff80",
      vignette: 1.2,
      vignetteColor: "#02020c",
      grain: 0.06,
      tilt: 0.35,
      bloom: 0.6,
      chroma: 0.15,
      contrast: 1.1,
      saturation: 0.72,
      warmth: -0.45,
      brightness: 0.72,
    },
  },
  retro: {
    label: "Retrô (TV)",
    settings: {
      mist: 0.2,
      haze: 0.4,
      motes: 20,
      vignette: 0.9,
      vignetteColor: "#000000",
      grain: 0.09,
      tilt: 0,
      bloom: 0.45,
      chroma: 0.75,
      contrast: 1.12,
      saturation: 1.2,
      scanlines: 0.55,
    },
  },
  diorama: {
    label: "Diorama (miniatura)",
    settings: {
      mist: 0.15,
      haze: 0.35,
      motes: 10,
      vignette: 0.45,
      grain: 0.02,
      tilt: 1,
      bloom: 0.2,
      chroma: 0,
      contrast: 1.12,
      saturation: 1.28,
      warmth: 0.05,
      brightness: 1.05,
    },
  },
  nevoa: {
    label: "Névoa densa",
    settings: {
      mist: 0.95,
      mistColor: "#eef2ff",
      haze: 1,
      hazeColor: "#c8d0e0",
      motes: 18,
      vignette: 0.7,
      vignetteColor: "#202838",
      grain: 0.04,
      tilt: 0.45,
      bloom: 0.35,
      contrast: 0.95,
      saturation: 0.8,
      warmth: -0.1,
    },
  },
  sol: {
    label: "Sol quente",
    settings: {
      mist: 0.15,
      mistColor: "#fff0c8",
      haze: 0.45,
      hazeColor: "#f0d8a8",
      motes: 35,
      moteColor: "#fff8d0",
      vignette: 0.5,
      vignetteColor: "#402010",
      grain: 0.03,
      tilt: 0.3,
      bloom: 0.55,
      chroma: 0.1,
      contrast: 1.08,
      saturation: 1.15,
      warmth: 0.45,
      brightness: 1.08,
    },
  },
  lagoa: {
    label: "Lagoa (referência)",
    settings: {
      mist: 0.3,
      mistColor: "#b8f0f4",
      haze: 0.45,
      hazeColor: "#2a8ba0",
      motes: 64,
      moteColor: "#d8ffff",
      vignette: 0.6,
      vignetteColor: "#06303c",
      grain: 0.025,
      tilt: 0.55,
      bloom: 0.4,
      chroma: 0.1,
      contrast: 1,
      saturation: 1.05,
      warmth: -0.12,
      brightness: 1.08,
      water: 1,
      waterY: -6,
      waterColor: "#2e94a8",
    },
  },
  nenhum: {
    label: "Sem efeitos",
    settings: {
      mist: 0,
      haze: 0,
      motes: 0,
      vignette: 0.25,
      vignetteColor: "#000000",
      grain: 0,
      tilt: 0,
      bloom: 0,
      chroma: 0,
      contrast: 1,
      saturation: 1,
      warmth: 0,
      brightness: 1,
      scanlines: 0,
      letterbox: 0,
    },
  },
};

export const ATMOSPHERE_PRESET_NAMES = Object.keys(ATMOSPHERE_PRESETS) as PresetName[];

function presetSettings(name: string | undefined): AtmosphereSettings | null {
  if (name === undefined || !Object.hasOwn(ATMOSPHERE_PRESETS, name)) return null;
  return { ...ATMOSPHERE_DEFAULTS, ...ATMOSPHERE_PRESETS[name as PresetName].settings };
}

/** Picks the atmosphere settings out of a record and leaves out its other members. */
function ownSettings(record: AtmosphereDef): Partial<AtmosphereSettings> {
  const known = [...ATMOSPHERE_NUMERIC_KEYS, ...ATMOSPHERE_COLOR_KEYS];
  return Object.fromEntries(
    known.filter((key) => record[key] !== undefined).map((key) => [key, record[key]]),
  );
}

/** Gives a component's settings: those of the preset that it names, or else its own. */
export function resolveAtmosphere(config: AtmosphereDef): AtmosphereSettings {
  return presetSettings(config.preset) ?? { ...ATMOSPHERE_DEFAULTS, ...ownSettings(config) };
}

/** Gives a region's settings: its own values over those of its preset, or over the level's. */
export function overlayAtmosphere(
  base: AtmosphereSettings,
  atmo: AtmosphereDef | null | undefined,
): AtmosphereSettings {
  if (!atmo) return base;
  const below = atmo.preset === undefined ? base : resolveAtmosphere({ preset: atmo.preset });
  return { ...below, ...ownSettings(atmo) };
}
