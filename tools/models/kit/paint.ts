// The colours of a model: those of the palette, and mixtures of them.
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

/** The colour, a little lighter or darker at random, so that neighbouring parts can be told apart. */
export function vary(random: Rng, paint: Paint, amount: number): Color {
  return colorOf(paint)
    .clone()
    .multiplyScalar(1 + (random() * 2 - 1) * 2 * amount);
}
