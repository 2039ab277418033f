// Draws the pictures behind the verses of the feed: a village at night with a shepherd, and the moon.
import { mkdirSync, writeFileSync } from "node:fs";
import { fileURLToPath } from "node:url";
import { Drawing } from "../pictures/kit/drawing";
import type { Picture } from "../pictures/kit/picture";
import { encodePng } from "../pictures/kit/png";
import { textGrid } from "../pictures/kit/text-grid";

const WIDTH = 260;
const HEIGHT = 42;

/** The height of the ground. It is the same at both ends, because the picture is repeated side by side. */
const ground = (x: number) =>
  Math.round(34 + 2 * Math.sin((4 * Math.PI * x) / WIDTH) + 1.2 * Math.cos((10 * Math.PI * x) / WIDTH));

function house(drawing: Drawing, x: number, w: number, h: number, windows: readonly number[]): void {
  const foot = ground(x + w / 2) + 1;
  drawing
    .box(x, foot - h, w, h, "night1")
    .box(x, foot - h, w, 1, "night2")
    .box(x + w - 3, foot - h + 1, 3, h, "night0")
    .box(x - 1, foot - h - 1, w + 2, 1, "night0");
  for (const at of windows)
    drawing.box(x + at, foot - h + 4, 2, 3, "gold2").dot(x + at, foot - h + 4, "gold3");
}

function cypress(drawing: Drawing, x: number, h: number): void {
  const foot = ground(x) + 1;
  drawing
    .ball(x + 0.5, foot - h / 2 - 1, 2.6, h / 2, ["night0", "night0", "night0"], 1.7)
    .box(x - 1, foot - h + 3, 1, h - 7, "night1")
    .box(x, foot - 2, 1, 2, "night0");
}

function olive(drawing: Drawing, x: number): void {
  const foot = ground(x) + 1;
  drawing
    .box(x, foot - 6, 2, 6, "night0")
    .ball(x - 2, foot - 8, 4, 3.4, ["night0", "night0", "night1"])
    .ball(x + 4, foot - 9, 4.4, 3.8, ["night0", "night0", "night1"]);
}

/** Wool, and a face and legs that are light enough for the night. */
const SHEEP = textGrid(
  { W: "sail2", w: "sail1", h: "rock1", o: "night0" },
  `
  .WWWWW.h.
  WWWWWWhhh
  WWWWWWhoh
  wWWWWwwhh
  .wwwwww..
  .h...h...
  .h...h...
  `,
);

/** He looks at his flock, with the crook in his hand. */
const SHEPHERD = textGrid(
  { p: "wood3", c: "sail1", C: "sail2", s: "skin1", o: "night0", b: "wood1", r: "clay0", g: "gold1" },
  `
  .pp......
  p..CCCCC.
  p.CCCCCCc
  p.ssssscc
  p.sossscc
  p.ssssscc
  p..bbbbcc
  p..bbrrcc
  pssrrrrrc
  p..rrrrrr
  p..gggggg
  p..rrrrrr
  p..rrrrrr
  p..rrrrrr
  p..b...b.
  `,
);

/** Puts a figure on the ground. */
function stand(drawing: Drawing, x: number, figure: Picture): void {
  drawing.put(figure, x, ground(x + figure.width / 2) + 1 - figure.height);
}

function fire(drawing: Drawing, x: number): void {
  const foot = ground(x) + 1;
  drawing
    .box(x - 1, foot - 1, 7, 1, "wood2")
    .box(x, foot - 4, 5, 3, "red2")
    .box(x + 1, foot - 6, 3, 5, "gold1")
    .box(x + 2, foot - 7, 1, 5, "gold3");
}

function village(): Picture {
  const strip = new Drawing(WIDTH, HEIGHT);
  house(strip, 18, 15, 12, [3, 8]);
  house(strip, 42, 18, 17, [4, 10]);
  house(strip, 31, 13, 9, [4]);
  house(strip, 59, 12, 10, [4]);
  // A dome on the largest house, and a dark line below it.
  strip
    .ball(51, ground(51) - 17, 6, 4.5, ["night0", "night1", "night2"], 2)
    .box(42, ground(51) - 15, 18, 1, "night0");
  for (const [x, h] of [
    [10, 19],
    [14, 14],
    [77, 21],
    [82, 15],
    [157, 17],
    [232, 20],
    [238, 14],
    [243, 17],
  ])
    cypress(strip, x, h);
  for (const x of [96, 145, 214]) olive(strip, x);
  // On low phones held upright, the end of the strip lies behind today's goal: there stand only dark trees.
  stand(strip, 174, SHEPHERD);
  fire(strip, 187);
  stand(strip, 105, SHEEP);
  stand(strip, 116, SHEEP);
  stand(strip, 129, SHEEP.mirrored());
  stand(strip, 162, SHEEP);
  for (let x = 0; x < WIDTH; x++)
    strip.box(x, ground(x) + 1, 1, HEIGHT, "night0").dot(x, ground(x) + 1, x % 7 < 4 ? "night1" : "night0");
  return strip;
}

function moon(): Picture {
  return new Drawing(22, 22)
    .ball(11, 11, 10.5, 10.5, ["sail1", "sail2", "sail2"], 2)
    .ball(7, 8, 2.4, 2, ["sail1", "sail1", "sail1"], 2)
    .ball(14, 13, 3, 2.6, ["sail1", "sail1", "sail1"], 2)
    .ball(14, 5, 1.6, 1.4, ["sail1", "sail1", "sail1"], 2)
    .ball(8, 16, 1.6, 1.4, ["sail1", "sail1", "sail1"], 2);
}

export const VERSE_PICTURES = Object.entries({ village, moon }).map(([key, picture]) => ({
  key,
  file: fileURLToPath(new URL(`../../src/engine/modes/reader/assets/pixel/${key}.png`, import.meta.url)),
  picture,
}));

export function makeVersePictures(): void {
  mkdirSync(new URL("../../src/engine/modes/reader/assets/pixel/", import.meta.url), { recursive: true });
  for (const { file, picture } of VERSE_PICTURES) writeFileSync(file, encodePng(picture()));
}
