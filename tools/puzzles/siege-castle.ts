// The besieged castle: the sky with the keep and its towers, the front wall with the gate, a fallen tower, and the
// rats' camp.
import { makeMulberryRng } from "../../src/engine/core/random";
import { Drawing } from "../pictures/kit/drawing";
import type { Ink } from "../pictures/kit/ink";
import type { Picture } from "../pictures/kit/picture";
import { textGrid } from "../pictures/kit/text-grid";
import { mirroredGrid } from "./bubble-heads";

const VIEW_W = 216;

interface Stones {
  readonly shade: Ink;
  readonly face: Ink;
  readonly light: Ink;
  readonly joint: Ink;
}

const NEAR: Stones = { shade: "stone2", face: "stone3", light: "stone4", joint: "stone1" };
const FAR: Stones = { shade: "#5c6a85", face: "#6d7b95", light: "#8593a9", joint: "#4a566d" };
const COURSE = 7;

interface Rect {
  readonly x: number;
  readonly y: number;
  readonly w: number;
  readonly h: number;
}

/** Rows of cut stones, each light at its upper left and dark at its lower right. */
function wall(drawing: Drawing, { h, w, x: left, y: top }: Rect, stones: Stones, seed: number): Drawing {
  const rng = makeMulberryRng(seed);
  const { face, joint, light, shade } = stones;
  for (let y = top, course = 0; y < top + h; y += COURSE, course++) {
    let x = left - (course % 2 ? 6 : 0);
    while (x < left + w) {
      const length = 10 + Math.floor(rng() * 5);
      const cut = rng() < 0.16 ? light : rng() < 0.2 ? shade : face;
      for (let row = 0; row < COURSE; row++) {
        for (let column = 0; column < length; column++) {
          if (x + column < left || x + column >= left + w || y + row >= top + h) continue;
          const edge = row === COURSE - 1 || column === length - 1;
          const lit = row === 0 && column < length - 3;
          const dim = row === COURSE - 2 && column > 2;
          drawing.dot(x + column, y + row, edge ? joint : lit ? light : dim ? shade : cut);
        }
      }
      x += length;
    }
  }
  return drawing;
}

interface Crenels {
  readonly from: number;
  readonly to: number;
  readonly y: number;
  readonly step: number;
  readonly w: number;
  readonly h: number;
}

function crenels(
  drawing: Drawing,
  { from, h, step, to, w, y }: Crenels,
  { face, light, shade }: Stones,
): void {
  for (let x = from; x + w <= to + 1; x += step) {
    drawing
      .box(x, y, w, h, face)
      .box(x, y, w, 2, light)
      .box(x + w - 1, y + 1, 1, h - 1, shade)
      .box(x - 1, y, 1, h, "night0")
      .box(x + w, y, 1, h, "night0")
      .box(x, y - 1, w, 1, "night0");
  }
}

/** Colours of the sky, from the dusk at the top, where the title picture continues, down to the last light. */
const SKY: readonly (readonly [below: number, ink: Ink])[] = [
  [16, "#4b4f96"],
  [28, "#6359a6"],
  [42, "#8a63ab"],
  [58, "#c0719f"],
  [Number.POSITIVE_INFINITY, "#e8906f"],
];

function redBanner(drawing: Drawing, x: number): void {
  const y = 40;
  const h = 22;
  const crown = textGrid(
    { y: "gold2", o: "gold1" },
    `
    ....yy
    ..yyyy
    yyyoyy
    yoyyyy
    yyyyoy`,
  );
  drawing
    .box(x - 1, y - 2, 14, 2, "gold1")
    .box(x - 1, y - 2, 14, 1, "gold2")
    .box(x, y, 12, h, "red1")
    .box(x, y, 2, h, "red2")
    .box(x + 10, y, 2, h, "red0")
    .shape(
      [
        [x, y + h],
        [x + 12, y + h],
        [x + 12, y + h + 5],
        [x + 6, y + h + 1],
        [x, y + h + 5],
      ],
      "red1",
    )
    .put(crown, x + 3, y + 7);
}

function sideTower(drawing: Drawing, x: number): void {
  const atLeft = x < VIEW_W / 2;
  wall(drawing, { x, y: 28, w: 32, h: 58 }, NEAR, 20 + x)
    .box(atLeft ? 0 : 214, 28, 2, 58, "stone1")
    .box(atLeft ? 34 : 181, 28, 1, 58, "night0")
    .box(x - 2, 24, 36, 5, "stone3")
    .box(x - 2, 24, 36, 1, "stone4")
    .box(x - 2, 28, 36, 1, "stone1")
    .box(x - 3, 24, 1, 5, "night0")
    .box(x + 34, 24, 1, 5, "night0");
  crenels(drawing, { from: x - 1, to: x + 33, y: 19, step: 9, w: 6, h: 6 }, NEAR);
  drawing
    .box(x + 13, 44, 6, 11, "night0")
    .box(x + 14, 43, 4, 1, "night0")
    .box(x + 14, 45, 4, 9, "gold1")
    .box(x + 14, 45, 2, 9, "gold2")
    .box(x + 15, 45, 1, 9, "night0");
}

export function castleBack(): Picture {
  const drawing = new Drawing(VIEW_W, 86).repaint((_, x, y) => {
    const depth = y + ((x * 7 + y * 3) % 5);
    return SKY.find(([below]) => depth < below)![1];
  });
  const rng = makeMulberryRng(5);
  for (let i = 0; i < 9; i++) {
    const x = 38 + Math.floor(rng() * 140);
    drawing.dot(x, 1 + Math.floor(rng() * 12), "gold3");
  }
  wall(drawing, { x: 44, y: 30, w: 128, h: 56 }, FAR, 8);
  crenels(drawing, { from: 46, to: 170, y: 23, step: 12, w: 8, h: 8 }, FAR);
  drawing.box(44, 30, 128, 1, FAR.light);
  for (const x of [53, 151]) redBanner(drawing, x);
  for (const x of [2, 182]) sideTower(drawing, x);
  return drawing;
}

const cheeseSign = () =>
  mirroredGrid(
    { a: "gold2", b: "gold1", k: "wood0", l: "gold3" },
    `
    ...lll
    ..laaa
    .laaba
    laaaaa
    labaab
    bbbbbb`,
  );

export function castleFront(): Picture {
  const drawing = wall(new Drawing(VIEW_W, 42), { x: 0, y: 8, w: VIEW_W, h: 34 }, NEAR, 31);
  // None stand over the gate, since the boss looks over it.
  for (const [from, to] of [
    [3, 68],
    [157, 214],
  ])
    crenels(drawing, { from, to, y: 1, step: 14, w: 9, h: 8 }, NEAR);
  drawing.box(0, 8, VIEW_W, 1, "stone4").box(0, 15, VIEW_W, 2, "stone1").box(0, 15, VIEW_W, 1, "stone2");
  for (const x of [20, 178]) {
    drawing
      .box(x, 22, 18, 14, "night0")
      .box(x + 1, 23, 16, 12, "wood1")
      .put(cheeseSign(), x + 3, 26);
  }
  gateway(drawing);
  return drawing;
}

/** Stones in an arch round a dark way in. */
function gateway(drawing: Drawing): void {
  drawing.box(62, 12, 92, 30, "stone1");
  for (let i = 0; i < 15; i++) {
    const x = Math.round(62 + i * 6.2);
    const keystone = i === 7;
    drawing.box(x, 9, 5, 4, keystone ? "gold2" : "stone4").box(x, 11, 5, 2, keystone ? "gold1" : "stone3");
  }
  drawing.box(61, 9, 1, 33, "night0").box(154, 9, 1, 33, "night0").box(61, 8, 94, 1, "night0");
  for (const x of [62, 149]) {
    for (let y = 13; y < 42; y += 7)
      drawing
        .box(x, y, 5, 6, "stone3")
        .box(x, y, 5, 1, "stone4")
        .box(x, y + 5, 5, 1, "stone2");
  }
  drawing.box(67, 13, 82, 29, "night0").box(69, 16, 78, 26, "#120c20");
  for (let x = 74; x < 144; x += 14) drawing.box(x, 34 + (x % 4), 8, 1, "night1");
  drawing.box(67, 39, 82, 3, "wood1").box(67, 39, 82, 1, "wood2");
}

export function gateBars(): Picture {
  const drawing = new Drawing(80, 30);
  for (let x = 1; x < 80; x += 10) {
    drawing
      .box(x, 0, 6, 28, "wood2")
      .box(x, 0, 2, 28, "wood3")
      .box(x + 5, 0, 1, 28, "wood1")
      .shape(
        [
          [x, 28],
          [x + 6, 28],
          [x + 3, 31],
        ],
        "stone3",
      )
      .box(x - 1, 0, 1, 28, "night0")
      .box(x + 6, 0, 1, 28, "night0");
  }
  for (const y of [4, 15]) {
    drawing
      .box(0, y, 80, 5, "stone2")
      .box(0, y, 80, 1, "stone3")
      .box(0, y + 4, 80, 1, "stone0")
      .box(0, y - 1, 80, 1, "night0");
    for (let x = 3; x < 80; x += 10) drawing.box(x, y + 1, 2, 2, "stone4");
  }
  const lock = mirroredGrid(
    { k: "night0", y: "gold2", o: "gold1", l: "gold3" },
    `
    ..kkkkk
    .klllly
    klyyyyy
    klyykky
    kyyyyky
    kyyyyyy
    .kooooo
    ..kkkkk`,
  );
  return drawing.put(lock, 33, 7);
}

export function brokenTower(): Picture {
  const stones = wall(new Drawing(32, 34), { x: 0, y: 0, w: 32, h: 34 }, NEAR, 4);
  const smoke = textGrid(
    { a: "ash1", b: "ash2" },
    `
    ..aa..
    .abba.
    abba..
    .aa...`,
  );
  return new Drawing(32, 34)
    .shape(
      [
        [1, 8],
        [6, 3],
        [10, 9],
        [15, 6],
        [20, 13],
        [26, 9],
        [31, 15],
        [31, 34],
        [1, 34],
      ],
      "stone2",
    )
    .repaint((ink, x, y) => ink && stones.get(x, y))
    .rim("night0")
    .put(smoke, 12, 16);
}

// The rats' camp.

export function camp(): Picture {
  const drawing = new Drawing(VIEW_W, 22).repaint((_, x, y) => {
    if (y < 2) return "soil0";
    return (x * 5 + y * 11) % 37 === 0 ? "wood2" : "soil1";
  });
  const rng = makeMulberryRng(9);
  for (let i = 0; i < 40; i++) {
    const x = Math.floor(rng() * VIEW_W);
    const y = 3 + Math.floor(rng() * 18);
    drawing.box(x, y, 3, 1, rng() < 0.5 ? "wood3" : "soil0");
  }
  palisade(drawing);
  tent(drawing, 116, ["coat0", "coat0", "coat1"]);
  tent(drawing, 176, ["red1", "red0", "red2"]);
  const fire = textGrid(
    { k: "night0", y: "gold2", l: "gold3", o: "gold1", r: "red2", w: "wood2", v: "wood1" },
    `
    ....y....
    ...yly...
    ..ryllr..
    ..rylyr..
    .ryllyyr.
    .rrylyrr.
    vwwwwwwwv
    .vwvwvwv.`,
  );
  return drawing.put(fire, 154, 12);
}

/** The fence round the camp, with a gap where the rats set out. */
function palisade(drawing: Drawing): void {
  for (let x = 2; x < VIEW_W; x += 9) {
    if (x > 82 && x < 112) continue;
    drawing
      .shape(
        [
          [x, 3],
          [x + 3, -1],
          [x + 6, 3],
        ],
        "wood4",
      )
      .box(x, 2, 6, 6, "wood3")
      .box(x, 2, 1, 6, "wood4")
      .box(x + 5, 2, 1, 6, "wood1")
      .box(x + 6, 2, 1, 6, "night0")
      .box(x - 1, 2, 1, 6, "night0");
  }
  drawing.box(0, 4, 83, 1, "wood1").box(112, 4, 104, 1, "wood1");
}

function tent(drawing: Drawing, x: number, [face, fold, light]: readonly [Ink, Ink, Ink]): void {
  const triangle = (left: number, top: number, right: number, foot: number, ink: Ink) =>
    drawing.shape(
      [
        [x + left, foot],
        [x + 14, top],
        [x + right, foot],
      ],
      ink,
    );
  triangle(0, 1, 28, 22, "night0");
  triangle(2, 3, 14, 21, light);
  drawing.shape(
    [
      [x + 14, 3],
      [x + 26, 21],
      [x + 14, 21],
    ],
    face,
  );
  triangle(10, 9, 18, 21, "wood0");
  drawing.box(x + 14, 0, 1, 2, "gold2");
  for (let i = 0; i < 3; i++) drawing.stroke([x + 6, 16 + i], [x + 9, 16 + i], fold);
}
