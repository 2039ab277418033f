// The palette of everything that is drawn. A colour is named by its row and its place there from dark to light:
// "wood3".
import palette from "../palette.json";

export type Tone = `${keyof typeof palette}${number}`;

const TONES = new Map<string, string>(
  Object.entries(palette).flatMap(([row, tones]) =>
    tones.map((hex, place) => [`${row}${place}`, hex] as const),
  ),
);

/** The colour as "#rrggbb". */
export function toneHex(tone: Tone): string {
  const hex = TONES.get(tone);
  if (!hex)
    throw new Error(`tools/palette.json has no "${tone}"; its rows are ${Object.keys(palette).join(", ")}.`);
  return hex;
}
