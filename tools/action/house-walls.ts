// The walls of the houses below the roof gardens, and the paving between them.
import { plainStone } from "../pictures/blocks";
import type { Ink } from "../pictures/kit/ink";
import { Picture, TILE, type Tile } from "../pictures/kit/picture";
import { textGrid } from "../pictures/kit/text-grid";
import { brick } from "../pictures/terrain/masonry";

/** Joints, shades and lights that are nearer to the bricks' own colour, so that figures stand out from the wall. */
const CALM = new Map<Ink | null, Ink>([
  ["wood2", "#a35433"],
  ["red1", "#b14a39"],
  ["skin1", "#cf7149"],
]);

const SHUTTERS = [3, 23] as const;
const FLOWERS = [
  [8, "gold3"],
  [12, "sail2"],
  [15, "gold3"],
  [19, "sail2"],
  [22, "gold3"],
] as const;

/** Where the ivy's leaves are. The lowest go on in the block below. */
const LEAVES = [
  [12, 0],
  [19, 1],
  [6, 2],
  [15, 4],
  [9, 6],
  [21, 7],
  [4, 10],
  [16, 9],
  [11, 12],
  [20, 14],
  [6, 16],
  [14, 17],
  [22, 20],
  [9, 21],
  [17, 23],
  [5, 25],
  [12, 26],
  [21, 26],
  [8, 30],
  [16, 29],
] as const;
const BLOSSOMS = [
  [8, 8],
  [19, 18],
] as const;

export function houseWall(): Tile {
  return brick().repaint((ink) => CALM.get(ink) ?? ink);
}

/** Paving with a dark gutter on the side where it meets a house. */
export function gutter(side: "left" | "right"): Picture {
  const paving = plainStone();
  paving.fill(side === "left" ? 0 : TILE - 3, 0, 3, TILE, "night0");
  return paving;
}

/** A wall with ivy, which goes on in the blocks above and below. */
export function ivyWall(): Tile {
  const wall = houseWall();
  const leaf = textGrid(
    { o: "grass0", a: "grass1", b: "grass2", c: "grass3" },
    `
    .oooo.
    occbbo
    ocbbao
    obbaao
    .obao.
    ..oo..`,
  );
  for (const [x, y] of LEAVES) wall.put(leaf, x, y);
  for (const [x, y] of BLOSSOMS) {
    wall.fill(x, y, 3, 3, "sail2");
    wall.fill(x + 1, y + 1, 1, 1, "gold2");
  }
  return wall;
}

/** A window with shutters and a box of flowers, in a wall that goes on round it. */
export function houseWindow(): Picture {
  const wall = new Picture(TILE, TILE).put(houseWall());
  wall.fill(8, 3, 16, 22, "wood0");
  wall.fill(9, 4, 14, 20, "sail2");
  for (const x of [11, 17]) {
    for (const y of [6, 15]) {
      wall.fill(x, y, 4, 7, "coat1");
      wall.fill(x, y, 4, 1, "night1");
      wall.fill(x + 1, y + 2, 1, 3, "sea4");
    }
  }
  for (const x of SHUTTERS) {
    wall.fill(x, 4, 6, 20, "grass0");
    wall.fill(x + 1, 5, 4, 18, "grass2");
    for (let y = 7; y < 22; y += 3) wall.fill(x + 1, y, 4, 1, "grass1");
  }
  wall.fill(6, 21, 20, 3, "grass2");
  for (const [x, ink] of FLOWERS) wall.fill(x, 20, 2, 2, ink);
  wall.fill(5, 24, 22, 4, "wood0");
  wall.fill(6, 24, 20, 3, "wood3");
  wall.fill(6, 24, 20, 1, "wood4");
  return wall;
}
