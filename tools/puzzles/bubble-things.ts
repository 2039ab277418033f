// The other pictures of the bubble shooter: stone, cheese bomb, ice, the map's two bosses, and the wood of its rooms.
import type { Ink } from "../pictures/kit/ink";
import type { Ramp } from "../pictures/kit/light";
import { Picture, SIDES, TILE } from "../pictures/kit/picture";
import { textGrid } from "../pictures/kit/text-grid";
import { BALL, ball, mirroredGrid, onBall } from "./bubble-heads";

export function stone(): Picture {
  const cracks = textGrid(
    { d: "stone1", k: "stone0", l: "stone3", m: "stone4" },
    `
    ..................
    ..................
    .....mml..........
    ....mll....ddd....
    ...ml....dd.......
    ...l....kl........
    ........kl........
    .......kkl...ll...
    ......kl.kk.......
    .....kl....kk.....
    ............kl....
    ..ll...........d..
    ....d....ll.......
    ...dd......dd.....`,
  );
  return ball(["stone0", "stone1", "stone2", "stone3"]).put(cracks);
}

export function cheeseBomb(): Picture {
  const holes = textGrid(
    { k: "wood1", o: "soil1", f: "wood1", w: "sea5", r: "red2", n: "night0" },
    `
    .........nffn.....
    ........nfnnwr....
    ..........n.wwr...
    ...........rwr....
    .....kkk..........
    ....koook....kk...
    ....kooook..kook..
    .....kkkk...kook..
    .............kk...
    ..kk..............
    .kook....kkkk.....
    .kook...koooook...
    ..kk....koooook...
    ...kk....kkkkk....
    ..kook............
    ...kk.....kk......`,
  );
  return ball(["wood0", "clay0", "gold1", "gold2"]).put(holes);
}

/** The bomb as a hood. Its fuse sprays in another direction at each step. */
export function bombHood(step: number): Picture {
  const hood = cheeseBomb();
  const odd = step % 2 === 1;
  hood.fill(11, 0, 5, 4, null);
  hood.set(12, 1, odd ? "sea5" : "gold3");
  hood.set(13, 0, "red2");
  hood.set(13, 2, odd ? "red2" : "sea5");
  hood.set(14, 1, "gold2");
  hood.set(12 + (step % 3), 0, "gold3");
  return hood;
}

const BANDS: readonly Ink[] = ["heart1", "gold1", "gold2", "gem1", "coat2", "violet1"];

/** The rainbow as a hood. Its bands move on from step to step. */
export function rainbowHood(step: number): Picture {
  return ball(["night0", "night0", "sea5", "sea5"]).repaint((ink, x, y) =>
    ink === "sea5" ? BANDS[(Math.floor((x + y) / 3) + step) % BANDS.length] : ink,
  );
}

/** A shell of ice. Its inside is left transparent here and becomes a thin layer later, so that the animal's face can
 * be seen. */
export function iceShell(): Picture {
  const shell = new Picture(BALL, BALL).repaint((_, x, y) => {
    const away = Math.hypot(x - 8.5, y - 8.5);
    if (!onBall(x, y) || away <= 6.8) return null;
    return away > 8.2 ? "coat2" : "sea4";
  });
  const glints = textGrid(
    { w: "sea5", s: "sea3", c: "coat2" },
    `
    ..................
    ......www.........
    ....wwww....s.....
    ...www.....ss.....
    ..www.....s.s...c.
    ..ww.....s...s....
    .www..............
    .ww............w..
    .w.............ww.
    ...............w..
    ..............ww..
    ..s..........ww...
    ..ss........ww....
    ...s.ss....w......
    ....ss............
    ......s...........`,
  );
  return shell.put(glints);
}

const BOSS = 30;

interface Lump {
  readonly x: number;
  readonly y: number;
  readonly width: number;
  readonly height: number;
  readonly ramp: Ramp;
  /** The shape's power: 2 is an ellipse, more is squarer. */
  readonly power?: number;
}

function lump(picture: Picture, { x: cx, y: cy, width, height, ramp, power = 2.3 }: Lump): void {
  const [shade, face, light] = ramp;
  picture.repaint((ink, x, y) => {
    const u = (x + 0.5 - cx) / width;
    const v = (y + 0.5 - cy) / height;
    if (Math.abs(u) ** power + Math.abs(v) ** power > 1) return ink;
    if (Math.hypot(u + 0.22, v + 0.25) > 1) return shade;
    return ((u + 0.32) / 0.5) ** 2 + ((v + 0.4) / 0.42) ** 2 < 1 ? light : face;
  });
}

/** Gives each transparent pixel beside the figure the outline's colour. */
function rimmed(picture: Picture): Picture {
  return picture.repaint(
    (ink, x, y) => ink ?? (SIDES.some(([dx, dy]) => picture.get(x + dx, y + dy)) ? "night0" : null),
  );
}

export function beaverKing(): Picture {
  const picture = new Picture(BOSS, BOSS);
  for (const x of [6, 24]) {
    lump(picture, { x, y: 8, width: 5, height: 5, ramp: ["wood0", "wood1", "wood2"] });
  }
  lump(picture, { x: 15, y: 17, width: 13, height: 11.5, ramp: ["wood1", "wood2", "wood3"], power: 2.8 });
  const face = mirroredGrid(
    { k: "night0", w: "sea5", t: "rock4", o: "wood1", y: "gold2", z: "gold3", g: "gold1", r: "red2" },
    `
    .....z....z...
    .....yg..zyg.y
    .....yyggyyygy
    .....ryyyryyyr
    .....ggggggggg
    ..............
    ..............
    ....kkkk......
    .....wkkk.....
    .....wkkk.....
    ......kk...kkk
    ........tttkkk
    .......ttttttk
    ......ttotttkk
    ......ttttkktt
    .......tttkwww
    ........ttkwww
    ..........kwww
    ..........kwwk
    ...........kk.`,
  );
  return rimmed(picture.put(face, 1, 1));
}

export function lordToad(): Picture {
  const ramp: Ramp = ["grass0", "gem0", "gem1"];
  const picture = new Picture(BOSS, BOSS);
  for (const x of [7, 23]) lump(picture, { x, y: 10, width: 6, height: 6, ramp });
  lump(picture, { x: 15, y: 19, width: 14, height: 9.5, ramp, power: 2.6 });
  const face = mirroredGrid(
    { k: "night0", w: "sea5", y: "gold2", z: "gold3", v: "violet0", u: "violet1", d: "grass0", l: "gem2" },
    `
    ..........vvvv
    ..........vuuu
    ..........vuuu
    ..........vuuu
    ..........zyyy
    ...kkkk.vvvvvv
    ..wwwwww......
    ..wwkkkw......
    ..wwkkkw......
    ...wwww.......
    ..............
    ............d.
    ..............
    .l............
    ...kk.........
    ....kkkkkkkkkk
    ......wk......
    .......w......
    ..............
    .......dd..ddd`,
  );
  return rimmed(picture.put(face, 1, 1));
}

const PANEL: Ink = "#571a26";
const WORN: Ink = "#7a452a";
const POST: readonly Ink[] = [
  "wood1",
  "wood3",
  "wood2",
  "wood2",
  "wood2",
  WORN,
  WORN,
  "wood1",
  "wood1",
  "wood0",
];
const BEAM: readonly Ink[] = ["wood3", "wood2", "wood2", "wood2", WORN, WORN, "wood1", "wood0"];
const GRAIN = [
  [14, 3],
  [15, 3],
  [16, 3],
  [23, 4],
  [24, 4],
  [3, 15],
  [3, 16],
  [3, 17],
  [5, 24],
  [5, 25],
] as const;

/** A lattice. The game cuts the beams of a frame from its top rows and left columns, and uses the whole tile as the
 * dark wall behind. */
export function lattice(): Picture {
  const tile = new Picture(TILE, TILE, PANEL).repaint((_, x, y) => {
    if (y < BEAM.length) return BEAM[y];
    if (x < POST.length) return POST[x];
    if (y < 10) return "#43131f";
    const away = Math.abs(x - 21) + Math.abs(y - 20.5);
    return away < 3 ? "#7e2b30" : away < 8 ? "#651f2b" : PANEL;
  });
  for (const [x, y] of GRAIN) tile.set(x, y, "wood1");
  const nail = textGrid(
    { k: "wood0", g: "gold0", y: "gold1", z: "gold2" },
    ".kkkk.\nkzyygk\nkyyygk\nkygggk\n.kkkk.",
  );
  return tile.put(nail, 2, 1);
}

const PLANK = 8;

interface Boards {
  readonly face: Ink;
  readonly joint: Ink;
  readonly edge: Ink;
  /** How far the joint of the first board is moved. */
  readonly shift: number;
}

function boards({ face, joint, edge, shift }: Boards): Picture {
  const tile = new Picture(TILE, TILE, face);
  for (let row = 0; row < TILE / PLANK; row++) {
    const y = row * PLANK;
    const x = (row * 13 + shift) % TILE;
    tile.fill(0, y, TILE, 1, edge);
    tile.fill(0, y + PLANK - 1, TILE, 1, joint);
    tile.fill(x, y, 1, PLANK, joint);
    tile.fill((x + 9) % TILE, y + 3, 5, 1, joint);
    tile.fill((x + 20) % TILE, y + 5, 4, 1, joint);
  }
  return tile;
}

export const lightFloor = () => boards({ face: "#e6cfa2", joint: "#dcc293", edge: "#eedbb4", shift: 0 });
export const darkFloor = () => boards({ face: "#d9bd8a", joint: "#cfb17c", edge: "#e3ca9b", shift: 5 });
