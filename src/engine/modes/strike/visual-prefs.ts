// How the player wants the scene, outlines, crosshair and beams to look. It is stored for the next time.
import { type Check, fields, oneOf } from "../../core/checks";
import { storageKey } from "../../platform/config";
import { StoredRecord } from "../../platform/stored-record";
import { amountWithin } from "./strike-prefs";

export interface StrikeVisualPrefs {
  /** 0 leaves the scene as it is, 1 makes it greyest and darkest. */
  tone: number;
  enemy: string;
  ally: string;
  cross: string;
  /** Colour of the beams; empty for each weapon's own colour. */
  tracer: string;
  cb: "off" | keyof typeof COLORBLIND_PRESETS;
}

export const STRIKE_VISUAL_DEFAULTS: Readonly<StrikeVisualPrefs> = {
  tone: 0,
  enemy: "#ff3b3b",
  ally: "#9fe0ff",
  cross: "#ffffff",
  tracer: "",
  cb: "off",
};

const COLORBLIND_PRESETS = {
  protan: { enemy: "#ffd400", ally: "#4aa8ff" },
  deutan: { enemy: "#ffd400", ally: "#4aa8ff" },
  tritan: { enemy: "#ff3b8a", ally: "#3affd8" },
} as const;

export const VISUAL_SWATCHES = {
  enemy: ["#ff3b3b", "#ffd400", "#ff3bd4", "#ff8a00", "#ffffff"],
  ally: ["#9fe0ff", "#3aff8a", "#4aa8ff", "#ffffff", "#c89aff"],
  cross: ["#ffffff", "#3aff8a", "#ffd400", "#ff3bd4", "#3affff", "#ff3b3b"],
  tracer: ["", "#ffe9a0", "#ff6a3a", "#3affff", "#ff3bd4", "#3aff8a"],
} as const;

export type SwatchField = keyof typeof VISUAL_SWATCHES;

export const TONE_PRESETS = [
  { name: "Original", tone: 0 },
  { name: "Médio", tone: 0.5 },
  { name: "Escuro", tone: 1 },
] as const;

const HEX = /^#[0-9a-f]{6}$/i;
const colour =
  (fallback: string): Check<string> =>
  (value = fallback) =>
    typeof value === "string" && (value === fallback || HEX.test(value)) ? value : undefined;

const { ally, cross, enemy, tone, tracer } = STRIKE_VISUAL_DEFAULTS;

export const strikeVisualCheck = fields<StrikeVisualPrefs>(STRIKE_VISUAL_DEFAULTS, {
  tone: amountWithin(tone, 0, 1),
  enemy: colour(enemy),
  ally: colour(ally),
  cross: colour(cross),
  tracer: colour(tracer),
  cb: oneOf(["off", "protan", "deutan", "tritan"]),
});

export const STRIKE_VISUAL = new StoredRecord(storageKey("strike.visual"), "own", strikeVisualCheck);

/** Chooses a preset for colour-blind players. It sets a pair of colours; "off" restores the usual ones. */
export function chooseColorblind(prefs: StrikeVisualPrefs, cb: StrikeVisualPrefs["cb"]): StrikeVisualPrefs {
  const pair = cb === "off" ? { enemy, ally } : COLORBLIND_PRESETS[cb];
  return { ...prefs, ...pair, cb };
}

/** Chooses a colour. An outline colour of the player's own belongs to no preset. */
export function chooseSwatch(prefs: StrikeVisualPrefs, field: SwatchField, value: string): StrikeVisualPrefs {
  const free = field === "enemy" || field === "ally";
  return { ...prefs, [field]: value, cb: free ? "off" : prefs.cb };
}
