// Tiles with joints: rock, bricks, planks and roofs.
import { stamp } from "../kit/ground";
import type { Ink } from "../kit/ink";
import { Picture, TILE, Tile, wrap } from "../kit/picture";
import { carve, cutStones } from "../kit/stones";
import { textGrids } from "../kit/text-grid";

/** A few large stones. Seen from above, small ones with sharp lights would flicker. */
export const rock = () =>
  carve(
    cutStones({ count: 4, seed: 6, joint: 1.5, across: 0.8, upright: 1.1, variety: 2 }),
    { joint: "stone1", shade: "#667389", face: "stone2", light: "#8f9db0" },
    { light: 0.32, shade: -0.15 },
  );

const COURSE = 8;
const BRICK = 16;

function brickAt(x: number, y: number): number {
  const course = Math.floor(y / COURSE);
  const along = wrap(x + (course % 2) * (BRICK / 2));
  const joint = y % COURSE === COURSE - 1 || along % BRICK === BRICK - 1;
  return joint ? -1 : course * 2 + Math.floor(along / BRICK);
}

const CHIPS = [
  "aa",
  `
  a.
  .a`,
  "aaa",
];

export function brick(): Tile {
  const tile = carve(
    brickAt,
    { joint: "wood2", shade: "red1", face: "clay0", light: "skin1" },
    { light: 0.45, shade: -0.2 },
  );
  return stamp(tile, textGrids({ a: "red1" }, CHIPS), [
    [5, 3],
    [26, 10],
    [11, 19],
    [19, 27],
  ]);
}

/** The column at which a plank ends; null for planks that go on. */
const PLANK_ENDS = [6, null, 21, null];
const GRAIN = [
  { x: 3, y: 2, length: 9 },
  { x: 14, y: 4, length: 7 },
  { x: 25, y: 3, length: 5 },
  { x: 6, y: 5, length: 5 },
  { x: 20, y: 2, length: 6 },
];

/** Planks with quiet joints and short lights. Seen at a slant, long strong lines would look like stripes. */
export function planks(): Tile {
  const tile = new Tile("wood3");
  PLANK_ENDS.forEach((end, plank) => {
    const top = plank * COURSE;
    for (const { x, y, length } of GRAIN) {
      // Long lines bend down in their middle.
      const bend = length > 6 ? Math.floor(length / 2) + 1 : length;
      tile.fill(x + plank * 13, top + y, bend, 1, "soil1");
      tile.fill(x + plank * 13 + bend, top + y + 1, length - bend, 1, "soil1");
    }
    tile.fill(plank * 11, top, 13, 1, "wood4");
    tile.fill(plank * 11 + 18, top, 6, 1, "wood4");
    tile.fill(0, top + 6, TILE, 1, "soil1");
    tile.fill(0, top + 7, TILE, 1, "wood2");
    if (end === null) return;
    tile.fill(end, top, 1, 8, "wood1");
    for (const nail of [end - 4, end + 4]) tile.fill(nail, top + 2, 1, 2, "wood2");
  });
  return tile;
}

const ROOF_TILE = 16;

/** Large roof tiles with round lower corners. Roofs fill much of the view from above, so they have only two tones that
 * are close to each other. */
export const roofTiles = (face: Ink, seam: Ink) => () =>
  new Picture(TILE, TILE, face).repaint((under, x, y) => {
    const down = y % ROOF_TILE;
    const across = (x + (y < ROOF_TILE ? 0 : ROOF_TILE / 2)) % ROOF_TILE;
    const corner = Math.min(across, ROOF_TILE - 1 - across) + (ROOF_TILE - 1 - down) < 4;
    return across === 0 || down === ROOF_TILE - 1 || corner ? seam : under;
  });
