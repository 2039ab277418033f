// The gorge of a bridge duel: the evening sky with its mountains, the far wall with a waterfall, and the cliffs.
import { makeMulberryRng } from "../../src/engine/core/random";
import { Drawing } from "../pictures/kit/drawing";
import type { Ink } from "../pictures/kit/ink";
import type { Picture } from "../pictures/kit/picture";

/** The sky's picture is as wide as the scene. Its edges meet, since it is repeated in wide windows. */
const SKY_W = 216;
const SKY_H = 170;

const BANDS: readonly (readonly [below: number, ink: Ink])[] = [
  [34, "#4b4f96"],
  [58, "#6359a6"],
  [80, "#8a63ab"],
  [100, "#c0719f"],
  [122, "#e8906f"],
  [Number.POSITIVE_INFINITY, "#f7bd7c"],
];
/** How far the pixels of each column are shifted into the next band, in even and odd rows, so that two bands mix. */
const MIX = [
  [0, 3, 0, 1],
  [2, 0, 2, 0],
] as const;

interface Rocks {
  readonly shade: Ink;
  readonly face: Ink;
  readonly light: Ink;
  readonly snow?: Ink;
}

const FAR: Rocks = { shade: "#7a5a9c", face: "#8d6aa8", light: "#b184b4", snow: "#f3cfd2" };
const NEAR: Rocks = { shade: "#43397a", face: "#534689", light: "#705a9d" };

type Peak = readonly [x: number, top: number, slope: number];

const FAR_PEAKS: readonly Peak[] = [
  [6, 96, 1],
  [150, 88, 0.95],
  [112, 102, 1.1],
  [186, 104, 1.1],
  [44, 78, 0.9],
  [78, 100, 1.05],
];
const NEAR_PEAKS: readonly Peak[] = [
  [22, 124, 1.5],
  [92, 130, 1.7],
  [204, 120, 1.4],
  [134, 120, 1.35],
  [64, 134, 1.9],
  [170, 132, 1.8],
];

const wrap = (x: number) => ((x % SKY_W) + SKY_W) % SKY_W;

/** A mountain with light on its left side and broken edges. */
function mountain(drawing: Drawing, [x, top, slope]: Peak, { face, light, shade, snow }: Rocks): void {
  const rng = makeMulberryRng(x + top);
  let ridge = x;
  let left = x;
  let right = x;
  for (let y = top; y < SKY_H; y++) {
    left -= slope * (0.4 + 1.2 * rng());
    right += slope * (0.4 + 1.2 * rng());
    if (y % 3 === 0) ridge += Math.floor(rng() * 3) - (y % 2);
    for (let at = Math.round(left); at <= right; at++) {
      const high = snow && y - top < 9 + 4 * Math.abs(((((at - x) % 6) + 6) % 6) - 3) * 0.9;
      // Some light runs down the dark side, and some shade down the bright one.
      const vein = (at + 2 * y + x) % 17 < 2 && y % 9 < 6;
      const lit = at < ridge;
      const rock = lit ? (vein ? face : light) : vein ? face : shade;
      drawing.dot(wrap(at), y, high ? (lit ? snow : light) : rock);
    }
  }
}

const CLOUDS: readonly (readonly [x: number, y: number, w: number])[] = [
  [20, 58, 34],
  [120, 44, 46],
  [176, 70, 26],
  [78, 74, 22],
];

/** A long cloud with humps, lit from below by the evening. */
function cloud(drawing: Drawing, x: number, y: number, w: number): void {
  for (let at = 0; at < w; at++) {
    const along = at / w;
    const humps = Math.abs(Math.sin(along * 9 + x)) * 4 + 3;
    const top = Math.round(humps * Math.sin(Math.PI * along) ** 0.6);
    for (let row = -top; row <= 0; row++)
      drawing.dot(wrap(x + at), y + row, row === -top ? "#b98bc4" : row > -2 ? "#f0a79f" : "#cf8fb6");
  }
  drawing.box(wrap(x + 6), y + 2, Math.min(w / 2, SKY_W - wrap(x + 6)), 1, "#cf8fb6");
}

function pine(drawing: Drawing, x: number, foot: number, h: number): void {
  for (let row = 0; row < h; row++) {
    const half = Math.floor(((row % 4) + row / 2.4) / 2);
    for (let at = -half; at <= half; at++)
      drawing.dot(wrap(x + at), foot - h + row, at < 0 ? "#35406f" : "#272a56");
  }
}

function gorgeSky(): Picture {
  const sky = new Drawing(SKY_W, SKY_H).repaint((_, x, y) => {
    const depth = y + MIX[y % 2][x % 4];
    return BANDS.find(([below]) => depth < below)![1];
  });
  const rng = makeMulberryRng(5);
  for (let i = 0; i < 16; i++) sky.dot(Math.floor(rng() * SKY_W), 28 + Math.floor(rng() * 34), "gold3");
  for (const [x, y, w] of CLOUDS) cloud(sky, x, y, w);
  for (const peak of FAR_PEAKS) mountain(sky, peak, FAR);
  for (const peak of NEAR_PEAKS) mountain(sky, peak, NEAR);
  for (let x = 0; x < SKY_W; x += 4 + Math.floor(rng() * 4))
    pine(sky, x, SKY_H - 4, 9 + Math.floor(rng() * 11));
  return sky.box(0, SKY_H - 5, SKY_W, 5, "#272a56");
}

const DEEP_W = 160;
/** The gorge reaches to the foot of windows that are almost square. */
const DEEP_H = 218;
const RIVER_Y = 112;
const FALL = { x: 70, w: 15 } as const;

/** The far wall's colours at its top, where some light still falls, and further down. */
const DEPTHS: readonly (readonly [below: number, shade: Ink, face: Ink, light: Ink])[] = [
  [22, "#3a3169", "#4a3f7c", "#5f5192"],
  [54, "#302860", "#3d346e", "#4d4280"],
  [84, "#282153", "#332b61", "#40376f"],
  [Number.POSITIVE_INFINITY, "#211b47", "#2a2354", "#352d61"],
];

/** What lies between the cliffs: the far wall, the waterfall, and the river at the bottom. */
function gorgeDeep(): Picture {
  const deep = new Drawing(DEEP_W, DEEP_H);
  const rng = makeMulberryRng(21);
  for (let x = 0; x < DEEP_W; ) {
    const w = 6 + Math.floor(rng() * 9);
    const shift = Math.floor(rng() * 14) - 7;
    const step = 13 + Math.floor(rng() * 12);
    for (let y = 0; y < RIVER_Y + 6; y++) {
      const [, shade, face, light] = DEPTHS.find(([below]) => y + shift < below)!;
      const ledge = (y + 3 * shift + 60) % step;
      for (let at = 0; at < w; at++) {
        const ink = at === w - 1 || ledge === 0 ? shade : ledge === 1 || at === 0 ? light : face;
        deep.dot(x + at, y, ink);
      }
    }
    x += w;
  }
  river(deep);
  waterfall(deep);
  return deep;
}

function waterfall(deep: Drawing): void {
  const { w, x } = FALL;
  const rng = makeMulberryRng(3);
  for (let at = 0; at < w; at++) {
    const edge = at === 0 || at === w - 1;
    let ink: Ink = "#4f7fb8";
    for (let y = 0; y < RIVER_Y + 4; y++) {
      if (rng() < 0.16) ink = (["#3f68a6", "#4f7fb8", "#6ea3cf", "#9accdf"] as const)[Math.floor(rng() * 4)];
      deep.dot(x + at, y, edge ? "#34508c" : ink);
    }
  }
  for (let i = 0; i < 26; i++) {
    const away = (rng() - 0.5) * (w + 16);
    deep.ball(x + w / 2 + away, RIVER_Y + 3 + rng() * 4, 2.6, 1.8, ["#6ea3cf", "#9accdf", "#d5eef0"], 2);
  }
}

function river(deep: Drawing): void {
  const rng = makeMulberryRng(8);
  deep.box(0, RIVER_Y, DEEP_W, DEEP_H - RIVER_Y, "#2a5590").box(0, RIVER_Y, DEEP_W, 1, "#1c1740");
  for (let i = 0; i < 150; i++) {
    const y = RIVER_Y + 3 + Math.floor(rng() * (DEEP_H - RIVER_Y - 3));
    const x = Math.floor(rng() * DEEP_W);
    deep.box(
      x,
      y,
      4 + Math.floor(rng() * 8),
      1,
      rng() < 0.4 ? "#4f7fb8" : rng() < 0.5 ? "#234678" : "#3a6ba6",
    );
  }
  const stones = new Drawing(DEEP_W, DEEP_H);
  for (const [x, y, r] of [
    [8, 120, 8],
    [22, 126, 5],
    [48, 136, 5],
    [112, 122, 5],
    [150, 121, 9],
    [134, 134, 6],
    [20, 168, 7],
    [96, 160, 5],
    [140, 190, 8],
  ])
    stones.ball(x, y, r, r * 0.7, ["#352d61", "#4d4280", "#705a9d"], 2.6);
  deep.put(stones.rim("night0"));
}

const CLIFF_W = 64;
const GRASS_H = 4;

/** A cliff's layers of rock under its grass. Its left and right edges meet. */
function cliff(): Picture {
  const rocks = new Drawing(CLIFF_W, DEEP_H, "wood2");
  const rng = makeMulberryRng(14);
  const turn = (2 * Math.PI) / CLIFF_W;
  for (let y = GRASS_H + 4, layer = 0; y < DEEP_H; layer++) {
    const h = 7 + Math.floor(rng() * 9);
    const start = rng() * 6;
    const gap = 5 + Math.floor(rng() * 7);
    for (let x = 0; x < CLIFF_W; x++) {
      const top = y + Math.round(1.3 * Math.sin(turn * x + start) + 1.1 * Math.sin(3 * turn * x + layer));
      const broken = (x + 9 * layer) % 16 < gap - 4;
      rocks.box(x, top, 1, DEEP_H - top, layer % 3 === 1 ? "soil0" : "wood2");
      if (!broken) rocks.dot(x, top - 1, "wood1").dot(x, top, "soil1");
    }
    for (let i = 0; i < 3; i++) {
      const x = Math.floor(rng() * CLIFF_W);
      const length = 3 + Math.floor(rng() * (h - 4));
      for (let row = 0; row < length; row++) {
        const at = x + (row >> 1) * (i % 2 ? 1 : -1) + CLIFF_W;
        rocks.dot(at % CLIFF_W, y + 2 + row, "wood1").dot((at + 1) % CLIFF_W, y + 2 + row, "soil1");
      }
    }
    y += h;
  }
  rocks.box(0, 0, CLIFF_W, GRASS_H, "grass2").box(0, 0, CLIFF_W, 1, "grass3");
  for (let x = 0; x < CLIFF_W; x++) {
    const hangs = [1, 3, 2, 0, 1, 4, 2, 1][(x * 5 + (x >> 3)) % 8];
    rocks.box(x, GRASS_H, 1, hangs, "grass2").dot(x, GRASS_H + hangs, "grass1");
  }
  return rocks;
}

/** The rocks by which the left cliff stands out into the gorge. */
function cliffEdge(): Picture {
  const rocks = new Drawing(8, DEEP_H);
  const rng = makeMulberryRng(6);
  for (let y = 3; y < DEEP_H; ) {
    const h = 5 + Math.floor(rng() * 9);
    const w = 1 + Math.floor(rng() * 5);
    rocks
      .box(0, y, w, h, "wood2")
      .box(0, y, w, 1, "soil1")
      .box(0, y + h - 1, w, 1, "wood1");
    y += h;
  }
  return rocks.put(new Drawing(8, DEEP_H).box(0, 0, 5, 3, "grass2").box(0, 0, 5, 1, "grass3")).rim("night0");
}

/** One cell of the bridge: three planks on a beam. */
function deck(): Picture {
  const planks = new Drawing(16, 16).box(0, 0, 16, 16, "night0").box(0, 13, 16, 2, "wood1");
  [0, 5, 10].forEach((x, i) => {
    const w = i === 2 ? 5 : 4;
    planks
      .box(x, 1 + (i % 2), w, 11, "wood3")
      .box(x, 1 + (i % 2), w, 1, "wood4")
      .box(x + w - 1, 2 + (i % 2), 1, 10, "wood2")
      .box(x, 11 + (i % 2), w, 1, "wood2");
  });
  return planks;
}

/** The pictures by their keys without the prefix. */
export const GORGE = { sky: gorgeSky, deep: gorgeDeep, cliff, edge: cliffEdge, deck };
