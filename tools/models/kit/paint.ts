// Colours of a model: palette tones, and tones mixed or varied from them.
import { Color } from "three";
import type { Rng } from "../../../src/engine/core/random";
import { type Tone, toneHex } from "../../lib/palette";

export type Paint = Tone | Color;

export function colorOf(paint: Paint): Color {
  return typeof paint === "string" ? new Color(toneHex(paint)) : paint;
}

export function mix(from: Paint, to: Paint, share: number): Color {
  return colorOf(from).clone().lerp(colorOf(to), share);
}

/** The same paint a little lighter or darker by chance, so that neighbours can be told apart. */
export function vary(random: Rng, paint: Paint, amount: number): Color {
  return colorOf(paint)
    .clone()
    .multiplyScalar(1 + (random() * 2 - 1) * 2 * amount);
}
