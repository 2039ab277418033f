// The stored figures are those that the tool draws, every frame shows something, and every figure named in levels and
// data exists.
import { readdirSync, readFileSync } from "node:fs";
import { dirname, join } from "node:path";
import { expect, test } from "vitest";
import { SHEET_COLUMNS, SHEET_ROWS } from "../../src/engine/kit/figures/sheet-frames";
import type { Picture } from "../pictures/kit/picture";
import { PICTURE_RECIPES, SHEET_RECIPES, shows } from "./make-figures";

const SHEETS = SHEET_RECIPES.map((recipe) => ({ ...recipe, picture: recipe.draw() }));

test("the files are what their recipes give (else run npm run assets)", () => {
  const pictures = PICTURE_RECIPES.map((recipe) => ({ ...recipe, picture: recipe.draw() }));
  const changed = [...SHEETS, ...pictures].filter(({ file, picture }) => !shows(file, picture));
  expect(changed.map(({ key }) => key)).toEqual([]);
  const drawn = new Set(SHEETS.map(({ file }) => file));
  const folders = new Set(SHEETS.map(({ file }) => dirname(file)));
  const strange = [...folders].flatMap((folder) =>
    readdirSync(folder).filter((name) => !drawn.has(join(folder, name))),
  );
  expect(strange).toEqual([]);
});

interface Frames {
  readonly empty: string[];
  readonly touching: string[];
}

/** Empty frames, and frames that reach the edge, where the game's outline would include pixels of the neighbouring
 * frame. */
function faultsOf({ width, height, pixels }: Picture): Frames {
  const size = height / SHEET_ROWS;
  const faults: Frames = { empty: [], touching: [] };
  for (let row = 0; row < SHEET_ROWS; row++) {
    for (let column = 0; column < SHEET_COLUMNS; column++) {
      let painted = 0;
      let edge = 0;
      for (let y = 0; y < size; y++) {
        for (let x = 0; x < size; x++) {
          if (!pixels[(row * size + y) * width + column * size + x]) continue;
          painted++;
          if (x === 0 || y === 0 || x === size - 1 || y === size - 1) edge++;
        }
      }
      if (painted < size) faults.empty.push(`${column}/${row}`);
      if (edge > 0) faults.touching.push(`${column}/${row}`);
    }
  }
  return faults;
}

test("no frame is empty, and none reaches its edge", () => {
  const faults = SHEETS.map(({ key, picture }) => ({ key, ...faultsOf(picture) }));
  expect(faults.filter(({ empty, touching }) => empty.length + touching.length > 0)).toEqual([]);
});

const SETS = {
  board: ["src/engine/kit/board/figures", "boards/assets/board-figures", "sports/assets/board-figures"],
  rpg: ["rpg/assets/figures"],
  rescue: ["rescue/assets/figures"],
};

function keysOf(set: keyof typeof SETS): Set<string> {
  const recipes = SHEET_RECIPES.filter(({ folder }) => SETS[set].some((end) => folder.endsWith(end)));
  return new Set(recipes.map(({ key }) => key));
}

/** All texts of this member in the data, at any depth. */
function named(value: unknown, member: string): string[] {
  if (typeof value !== "object" || value === null) return [];
  return Object.entries(value).flatMap(([name, each]) =>
    name === member && typeof each === "string" ? [each] : named(each, member),
  );
}

const playground = new URL("../../games/playground/", import.meta.url);
const read = (path: string): unknown => JSON.parse(readFileSync(new URL(path, playground), "utf8"));

test.each([
  ["journey", "board"],
  ["sports", "board"],
  ["rpg", "rpg"],
] as const)("every sheet that design/%s.json names is drawn", (file, set) => {
  const sheets = named(read(`design/${file}.json`), "sheet");
  expect(sheets.length).toBeGreaterThan(0);
  expect(sheets.filter((sheet) => !keysOf(set).has(sheet))).toEqual([]);
});

test("every cat of the rescue levels is drawn", () => {
  const levels = readdirSync(new URL("levels", playground)).map((name) => read(`levels/${name}`));
  const cats = named(levels, "tag").flatMap((tag) => /^gato:(.+)/.exec(tag)?.[1] ?? []);
  expect(cats.length).toBeGreaterThan(0);
  expect(cats.filter((sheet) => !keysOf("rescue").has(sheet))).toEqual([]);
});
