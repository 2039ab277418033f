// The colours of pictures.
import { type Tone, toneHex } from "../../lib/palette";

/** A tone of the palette. Only wide, calm grounds such as the sky and paving mix colours of their own. */
export type Ink = Tone | `#${string}`;

export function inkHex(ink: Ink): string {
  return isMixed(ink) ? ink : toneHex(ink);
}

function isMixed(ink: Ink): ink is `#${string}` {
  return ink.startsWith("#");
}

/** The colour's brightness, from 0 to 255. */
export function brightness(ink: Ink): number {
  const hex = Number.parseInt(inkHex(ink).slice(1), 16);
  return 0.3 * (hex >> 16) + 0.59 * ((hex >> 8) & 255) + 0.11 * (hex & 255);
}
