// Small effects, and the colours of the sky.
import { type Ink, inkHex } from "./kit/ink";
import { Picture } from "./kit/picture";
import { textGrid } from "./kit/text-grid";

export const sparkle = () =>
  textGrid(
    { a: "gold1", b: "gold2", c: "gold3", w: "sea5" },
    `
    .....a.....
    .....b.....
    ....aba....
    ....bcb....
    ..abcwcba..
    abbcwwwcbba
    ..abcwcba..
    ....bcb....
    ....aba....
    .....b.....
    .....a.....`,
  );

/** The shape of a particle. The game colours it. */
export const square = () => new Picture(8, 8, "sea5");

const SKY_HEIGHT = 16;
const SKY: readonly (readonly [row: number, ink: Ink])[] = [
  [0, "coat2"],
  [8, "sea3"],
  [15, "#b5ebf3"],
];

/** One column of pixels from the top of the sky to the horizon. */
export function sky(): Picture {
  return new Picture(1, SKY_HEIGHT).repaint((_, __, y) => {
    const below = Math.max(
      1,
      SKY.findIndex(([row]) => row >= y),
    );
    const [top, from] = SKY[below - 1];
    const [bottom, to] = SKY[below];
    return mix(from, to, (y - top) / (bottom - top));
  });
}

function mix(from: Ink, to: Ink, share: number): Ink {
  const channels = (ink: Ink) => [1, 3, 5].map((at) => Number.parseInt(inkHex(ink).slice(at, at + 2), 16));
  const end = channels(to);
  const mixed = channels(from).map((value, i) => Math.round(value + (end[i] - value) * share));
  return `#${mixed.map((value) => value.toString(16).padStart(2, "0")).join("")}`;
}
