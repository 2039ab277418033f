// The places of the story, in any size.
import { makeMulberryRng } from "../../src/engine/core/random";
import { Drawing } from "../pictures/kit/drawing";
import type { Ink } from "../pictures/kit/ink";
import { bands, bush, cloud, farTree, fence, hills, mown, tree, turf } from "./kit/landscape";

export interface PlaceOptions {
  /** Where the ground begins, as a share of the height. */
  readonly ground?: number;
  readonly seed?: number;
  readonly clouds?: boolean;
}

type Place = (width: number, height: number, options: PlaceOptions) => Drawing;

const garden: Place = (width, height, { ground = 0.7, seed = 1, clouds = true }) => {
  const drawing = new Drawing(width, height);
  const y = Math.round(height * ground);
  bands(drawing, ["coat2", "sea3", "sea4", "sea4", "sail2"], 0, y);
  if (clouds) cloud(drawing, width * 0.1 - 10, y * 0.12);
  if (clouds && width > 130) cloud(drawing, width * 0.62, y * 0.24);
  const far = { y: y - 16, height: 8, length: 26 + (seed % 5) * 4, shift: seed * 31 };
  const near = { y: y - 7, height: 6, length: 19 + (seed % 3) * 6, shift: seed * 17 + 40 };
  hills(drawing, { ...far, face: "grass3", light: "grass4" });
  hills(drawing, { ...near, face: "turf1", light: "grass3" });
  fence(drawing, y);
  turf(drawing, y, seed + 3);
  mown(drawing, y);
  return drawing;
};

const bushes: Place = (width, height, { ground = 0.7, seed = 1 }) => {
  const drawing = new Drawing(width, height);
  const y = Math.round(height * ground);
  bands(drawing, ["night2", "violet1", "heart2", "skin2", "sail2"], 0, y);
  for (let x = -4; x < width + 12; x += 17)
    bush(drawing, x, y - 20 - ((x * 7 + seed) % 13), 15, "far", x + seed);
  for (let x = -9; x < width + 14; x += 21)
    bush(drawing, x, y - 4 - ((x * 5 + seed) % 7), 14, "near", x + seed + 9);
  turf(drawing, y, seed + 5);
  return drawing;
};

const forest: Place = (width, height, { ground = 0.7, seed = 1 }) => {
  const drawing = new Drawing(width, height);
  const y = Math.round(height * ground);
  const rng = makeMulberryRng(seed);
  bands(drawing, ["sea3", "sea4", "sail2", "grass4", "grass4"], 0, y);
  for (let x = rng() * 12; x < width + 12; x += 15 + rng() * 14)
    farTree(drawing, x, y, y * (0.5 + rng() * 0.3));
  for (let x = -6; x < width + 12; x += 19) bush(drawing, x, y - 6, 13, "far", x + seed);
  turf(drawing, y, seed + 7);
  for (let x = 6 + (seed % 9); x < width + 20; x += 56 + rng() * 26)
    tree(drawing, x, y + 3 + rng() * 5, x + seed, 1 + rng() * 0.45);
  return drawing;
};

const beach: Place = (width, height, { ground = 0.72, seed = 1 }) => {
  const drawing = new Drawing(width, height);
  const y = Math.round(height * ground);
  const sea = Math.round(y * 0.62);
  bands(drawing, ["coat2", "sea3", "sea4", "sail2"], 0, sea);
  cloud(drawing, width * 0.3, sea * 0.1);
  bands(drawing, ["sea2", "sea2", "sea1"], sea, y + 4);
  const rng = makeMulberryRng(seed);
  for (let i = 0; i < width / 5; i++) {
    drawing.box(rng() * width, sea + 2 + rng() * (y - sea - 3), 4 + rng() * 7, 1, i % 3 ? "sea3" : "sea5");
  }
  for (let x = 0; x < width; x++) {
    const shore = Math.round(y + Math.sin((x + seed * 9) / 13) * 2);
    drawing
      .box(x, shore, 1, height - shore, "sand2")
      .box(x, shore, 1, 4, "sand1")
      .box(x, shore, 1, 2, "sea5");
  }
  for (let i = 0; i < width / 7; i++) {
    drawing.box(rng() * width, y + 7 + rng() * (height - y - 8), 3, 1, i % 2 ? "sand3" : "sand1");
  }
  return drawing;
};

const SEA_FLOOR = 0.86;
/** The water's colours in a ray of light, by those without it. */
const LIT_WATER: Readonly<Partial<Record<Ink, Ink>>> = { sea1: "sea2", sea0: "sea1", coat0: "sea0" };
const CORAL = [
  [-5, 8],
  [0, 13],
  [5, 9],
] as const;

const sea: Place = (width, height, { seed = 1 }) => {
  const drawing = new Drawing(width, height);
  bands(drawing, ["sea2", "sea1", "sea1", "sea0", "sea0", "coat0"]);
  for (let i = 0; i < width / 45 + 1; i++) lightRay(drawing, (i * 61 + seed * 23) % (width + 30));
  const y = Math.round(height * SEA_FLOOR);
  reef(drawing, y, seed);
  for (let x = 0; x < width; x++) {
    const sand = y - Math.sin((x + seed * 30) / 21) * 3;
    for (let row = Math.round(sand); row < height; row++)
      drawing.set(x, row, row < sand + 2 ? "sand2" : "sand1");
  }
  const rng = makeMulberryRng(seed + 2);
  for (let i = 0; i < width / 22; i++) {
    const x = Math.round(rng() * width);
    const tall = 10 + rng() * height * 0.16;
    if (i % 3) weed(drawing, x, y, tall, i);
    else
      for (const [dx, up] of CORAL)
        drawing.stroke([x, y], [x + dx, y - up], "red2", 3).box(x + dx, y - up, 3, 2, "red3");
  }
  for (let i = 0; i < width / 14; i++) {
    drawing.typed(rng() * width, rng() * y * 0.9, i % 3 ? ".w.\nw.w\n.w." : "w", { w: "sea4" });
  }
  return drawing;
};

function lightRay(drawing: Drawing, x: number): void {
  for (let y = 0; y < drawing.height * 0.7; y++) {
    for (let k = 0; k < 9 + y * 0.1; k++) {
      const column = Math.round(x - y * 0.45 + k);
      const lit = LIT_WATER[drawing.get(column, y) ?? "sea5"];
      if (lit && column >= 0) drawing.set(column, y, lit);
    }
  }
}

/** Rocks far away, in the colour of the water. */
function reef(drawing: Drawing, y: number, seed: number): void {
  for (let x = 0; x < drawing.width; x++) {
    const wave = Math.sin((x + seed * 40) / 23) + Math.sin((x + seed * 9) / 9) * 0.5 + Math.sin(x / 61) * 1.4;
    const top = Math.round(y - drawing.height * 0.05 * (1.6 + wave));
    for (let row = top; row < y + 4; row++) drawing.set(x, row, row < top + 2 ? "sea0" : "#134b74");
  }
}

function weed(drawing: Drawing, x: number, y: number, tall: number, phase: number): void {
  for (let k = 0; k < tall; k++) {
    drawing.box(x + Math.sin(k / 4 + phase) * 2, y - k, 3, 1, k % 6 < 3 ? "grass1" : "turf0");
  }
}

const burrow: Place = (width, height, { ground = 0.78, seed = 1 }) => {
  const drawing = new Drawing(width, height, "wood1");
  const rng = makeMulberryRng(seed + 1);
  for (let i = 0; i < (width * height) / 160; i++) {
    const clod = i % 4 ? ".aa.\naaaa" : ".bb.\nbbcb\n.cc.";
    drawing.typed(rng() * width, rng() * height, clod, {
      a: i % 2 ? "soil0" : "wood0",
      b: "stone2",
      c: "stone1",
    });
  }
  const y = Math.round(height * ground);
  drawing.disc(width / 2, y - height * 0.2, width * 0.52, height * 0.36, (_, v) =>
    v < -0.75 ? "soil0" : "soil1",
  );
  drawing.box(0, y, width, 14, "wood3").box(0, y, width, 2, "wood4");
  for (let i = 0; i < 5; i++) root(drawing, width * (0.12 + 0.19 * i), height * 0.22, i, rng);
  const lamp = Math.round(width * 0.5);
  const light = height * 0.3 + 4;
  return drawing
    .stroke([lamp, height * 0.2], [lamp, height * 0.3], "wood0")
    .disc(lamp, light, 11, 9, "gold1")
    .disc(lamp, light, 8, 7, "gold2")
    .disc(lamp, light, 4, 4, "gold3");
};

function root(drawing: Drawing, x: number, y: number, phase: number, rng: () => number): void {
  for (let k = 0; k < 10 + rng() * 12; k++)
    drawing.box(x + Math.sin(k / 3 + phase) * 2, y + k, 2, 1, "wood4");
}

export const PLACES = {
  campo: garden,
  mato: bushes,
  floresta: forest,
  praia: beach,
  mar: sea,
  toca: burrow,
} as const satisfies Record<string, Place>;
