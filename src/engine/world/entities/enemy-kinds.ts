// The kinds of side-view enemies: their sizes, their pictures, and how the weather changes their colours.
import { type Color, type HSL, SRGBColorSpace } from "three";

export interface EnemySpec {
  /** How many pictures there are, named enemy_<kind>_0 and so on. */
  frames: number;
  /** The edge of one voxel in world units. */
  voxel: number;
  /** Half the width and half the height of the body. */
  hw: number;
  hh: number;
  hp: number;
  anchor: "bottom" | "center";
  /** The side to which the pictures look: 1 is right, -1 is left. */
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

/** Gives the kind of that name. An unknown kind becomes a blob, as an enemy without a kind is. */
export function enemyKind(kind = "blob"): EnemyKind {
  if (Object.hasOwn(ENEMY_SPECS, kind)) return kind as EnemyKind;
  console.warn("[entidades] inimigo desconhecido:", kind);
  return "blob";
}

/** How many seconds the brute shows each frame. The first six are its rest, the others its slam on the ground. */
export const BRUTE_FRAME_TIMES = [
  0.28, 0.28, 0.14, 0.28, 0.28, 0.14, 0.28, 0.07, 0.07, 0.07, 0.07, 0.07, 0.07, 0.07, 0.28,
] as const;

const WEATHER_SKINS: Readonly<Record<string, string>> = { snow: "snow", rain: "rain", embers: "fire" };

/** Gives the look that the level names, or the one that suits its weather. */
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

/** Gives a function that changes the colour of a voxel to suit a look. Greys, white and black stay. It is undefined
 * for a look that changes no colours. */
export function weatherRecolor(skin: string): ((color: Color) => void) | undefined {
  const rule = SKIN_RULES[skin];
  if (!rule) return undefined;
  const tone: HSL = { h: 0, s: 0, l: 0 };
  return (color) => {
    // The rules are written for display colours, as a painting program shows them.
    color.getHSL(tone, SRGBColorSpace);
    if (tone.s < 0.18) return;
    rule(tone);
    color.setHSL(tone.h, tone.s, tone.l, SRGBColorSpace);
  };
}
