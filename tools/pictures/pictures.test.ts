// The stored pictures are those that the tools draw, and have no seams, specks or lost faces, which could only be
// seen in the game.
import { readdirSync, readFileSync } from "node:fs";
import { dirname } from "node:path";
import { describe, expect, it, test } from "vitest";
import { ENEMY_SPECS } from "../../src/engine/world/entities/enemy-kinds";
import { gameSizes } from "./game-size";
import { unevenness } from "./kit/ground";
import { brightness, type Ink } from "./kit/ink";
import { type Picture, SIDES, TILE, Tile } from "./kit/picture";
import { encodePng } from "./kit/png";
import { PICTURE_RECIPES } from "./make-pictures";

/**
 * Draws every recipe once, when the tests are collected, and all checks share these results. One
 * test compares them with the stored files; the others measure the pixels themselves: edges, lone
 * pixels and evenness of tiles, canvas and ground of enemy frames, and whether eyes survive at the
 * sizes of the game.
 */
const PICTURES = PICTURE_RECIPES.map((recipe) => ({ ...recipe, picture: recipe.draw() }));

/**
 * An unknown key throws here, so an enemy kind with fewer drawn frames than its spec says fails
 * while tests are collected.
 */
function picture(key: string): Picture {
  return PICTURES.find((drawn) => drawn.key === key)!.picture;
}

test("the files are what their recipes give (else run npm run assets)", () => {
  const changed = PICTURES.filter(({ file, picture }) => !encodePng(picture).equals(readFileSync(file)));
  expect(changed.map(({ key }) => key)).toEqual([]);
  // This also catches files left behind by a removed or renamed recipe, which the comparison above
  // can't see. Both lists are sorted because folder order and recipe order differ.
  const files = [...new Set(PICTURES.map(({ file }) => dirname(file)))].flatMap((folder) =>
    readdirSync(folder).filter((name) => name.endsWith(".png")),
  );
  expect(files.sort()).toEqual(PICTURES.map(({ key }) => `${key}.png`).sort());
});

const TILES = PICTURES.filter(({ key }) => key.startsWith("tile_")).map(({ key, picture }) => {
  const tile = new Tile();
  tile.put(picture);
  return { key, tile };
});
/** Tiles whose edges are at a joint, which players shall see. */
const JOINTED = ["tile_brick", "tile_wood"];

describe.each(TILES)("$key", ({ key, tile }) => {
  it.skipIf(JOINTED.includes(key))("has no visible seam", () => {
    expect(seam(tile, 1, 0)).toBeLessThan(2);
    // A cap ends at the upper edge of a side, so that edge may be visible.
    if (!key.endsWith("_side")) expect(seam(tile, 0, 1)).toBeLessThan(2);
  });

  it("has no specks", () => {
    const lone = tile.pixels.filter((ink, place) => {
      const [x, y] = [place % TILE, Math.floor(place / TILE)];
      return SIDES.every(([dx, dy]) => tile.get(x + dx, y + dy) !== ink);
    });
    expect(lone.length / tile.pixels.length).toBeLessThan(0.03);
  });
});

test.each(["grass_top", "snow_top", "ash_top", "ash_side", "dirt", "sand", "water"])(
  "tile_%s shows neither bands nor patches when laid",
  (name) => {
    // The name must exist among the tiles; otherwise `find` gives undefined and the test throws.
    expect(unevenness(TILES.find(({ key }) => key === `tile_${name}`)!.tile)).toBeLessThan(7);
  },
);

/** The mean difference in brightness across an edge, divided by that inside the tile. */
function seam(tile: Tile, dx: number, dy: number): number {
  const sums = { edge: 0, inside: 0 };
  for (let y = 0; y < TILE; y++) {
    for (let x = 0; x < TILE; x++) {
      const step = Math.abs(brightness(tile.get(x, y)!) - brightness(tile.get(x + dx, y + dy)!));
      sums[(dx ? x : y) === TILE - 1 ? "edge" : "inside"] += step;
    }
  }
  // There are TILE steps across the edge and TILE * (TILE - 1) inside, so the ratio of the two
  // means shortens to this. A value of 1 means the edge looks like the rest. A tile of one flat
  // colour gives 0 / 0, and NaN fails the check.
  return (sums.edge * (TILE - 1)) / sums.inside;
}

describe.each(Object.entries(ENEMY_SPECS))("enemy_%s", (kind, { frames, anchor }) => {
  const drawn = Array.from({ length: frames }, (_, i) => picture(`enemy_${kind}_${i}`));

  it("has one canvas size for all frames", () => {
    expect(new Set(drawn.map(({ width, height }) => `${width} x ${height}`)).size).toBe(1);
  });

  it.runIf(anchor === "bottom")("stands on the same ground in every frame", () => {
    // Pixels run row by row, so the last one that isn't transparent gives the lowest drawn row:
    // place 70 at width 32 is row 2.
    const grounds = drawn.map(({ width, pixels }) =>
      Math.floor(pixels.findLastIndex((ink) => ink !== null) / width),
    );
    expect(new Set(grounds).size).toBe(1);
  });
});

test.each<[key: string, eye: Ink]>([
  ["enemy_blob_0", "sea5"],
  ["enemy_blob_1", "sea5"],
  ["enemy_slime_4", "gold2"],
  ["enemy_slime_5", "gold2"],
])("%s keeps both eyes in the game's coarser pixels", (key, eye) => {
  for (const small of gameSizes(key, picture(key))) {
    const columns = Array.from({ length: small.width }, (_, x) => x).filter((x) =>
      Array.from({ length: small.height }, (_, y) => small.get(x, y)).includes(eye),
    );
    // A jump of more than one column separates two eyes. Columns 5, 6 and 10 give one gap; eyes
    // that have merged, or a single one left, give none.
    const gaps = columns.filter((x, i) => i > 0 && x - columns[i - 1] > 1);
    expect(gaps.length).toBeGreaterThanOrEqual(1);
  }
});
