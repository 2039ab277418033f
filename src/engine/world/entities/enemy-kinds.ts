// The side-view enemies' bodies and frames, and how the weather recolours them.
import { type Color, type HSL, SRGBColorSpace } from "three";

export interface EnemySpec {
  /** Pictures enemy_<kind>_0 and on. */
  frames: number;
  /** Edge of one voxel. */
  voxel: number;
  /** Half width and half height of the body. */
  hw: number;
  hh: number;
  hp: number;
  anchor: "bottom" | "center";
  /** The way the pictures look: 1 right, -1 left. */
  base: 1 | -1;
  range: number;
}

export const ENEMY_SPECS = {
  blob: { frames: 7, voxel: 1 / 52, hw: 0.36, hh: 0.32, hp: 1, anchor: "bottom", base: 1, range: 0 },
  slime: { frames: 9, voxel: 1 / 56, hw: 0.4, hh: 0.5, hp: 1, anchor: "bottom", base: 1, range: 2.4 },
  ghost: { frames: 4, voxel: 1 / 46, hw: 0.42, hh: 0.3, hp: 1, anchor: "center", base: 1, range: 3 },
  brute: { frames: 15, voxel: 1 / 28, hw: 0.75, hh: 1.05, hp: 3, anchor: "bottom", base: -1, range: 6 },
} as const satisfies Record<string, EnemySpec>;

export type EnemyKind = keyof typeof ENEMY_SPECS;

/** A kind that nobody drew walks as a blob. */
export function enemyKind(kind: string | undefined): EnemyKind {
  if (kind !== undefined && Object.hasOwn(ENEMY_SPECS, kind)) return kind as EnemyKind;
  console.warn("[entidades] inimigo desconhecido:", kind);
  return "blob";
}

/** Seconds that the brute shows each frame: six of rest, then the slam. */
export const BRUTE_FRAME_TIMES = [
  0.28, 0.28, 0.14, 0.28, 0.28, 0.14, 0.28, 0.07, 0.07, 0.07, 0.07, 0.07, 0.07, 0.07, 0.28,
] as const;

const WEATHER_SKINS: Readonly<Record<string, string>> = { snow: "snow", rain: "rain", embers: "fire" };

/** The look named by the level, or the one that suits its weather. */
export function enemySkin(skin: string | undefined, weather: string | undefined): string {
  if (skin && skin !== "auto") return skin;
  return WEATHER_SKINS[weather ?? ""] ?? "normal";
}

type HslRule = (tone: HSL) => void;

const SKIN_RULES: Readonly<Record<string, HslRule>> = {
  snow: (tone) => {
    tone.h = 0.55;
    tone.s *= 0.5;
    tone.l = 0.5 + 0.45 * tone.l;
  },
  rain: (tone) => {
    tone.h = 0.7;
    tone.s = Math.min(1, tone.s * 0.75);
    tone.l *= 0.8;
  },
  fire: (tone) => {
    tone.h = 0.015 + 0.11 * tone.l;
    tone.s = 1;
    tone.l = Math.min(0.62, tone.l * 1.05);
  },
};

/** Edits a voxel's colour in place; greys, white and black stay. Nothing for a look that changes no colour. */
export function weatherRecolor(skin: string): ((color: Color) => void) | undefined {
  const rule = SKIN_RULES[skin];
  if (!rule) return undefined;
  const tone: HSL = { h: 0, s: 0, l: 0 };
  return (color) => {
    // Tones as the eye and the picture know them.
    color.getHSL(tone, SRGBColorSpace);
    if (tone.s < 0.18) return;
    rule(tone);
    color.setHSL(tone.h, tone.s, tone.l, SRGBColorSpace);
  };
}
