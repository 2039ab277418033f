// The animal heads of match-3. Each fills its square. Players can tell them apart by their outlines alone, also in
// grey.
import { mkdirSync, writeFileSync } from "node:fs";
import type { Ink } from "../pictures/kit/ink";
import type { Ramp } from "../pictures/kit/light";
import {
  common,
  drawFitted,
  ellipse,
  joined,
  pair,
  pebble,
  polygon,
  type SoftPicture,
  type SoftSheet,
  without,
} from "./soft-picture";
import { encodeSoftPng } from "./soft-png";

/** Size in pixels. It is the size of the largest cell on a screen of double density. */
const SIZE = 144;

const WHITE: Ink = "sea5";
const INK: Ink = "night0";

function eyes(sheet: SoftSheet, apart: number, y: number, rx: number, ry: number): void {
  sheet.eye(50 - apart, y, rx, ry);
  sheet.eye(50 + apart, y, rx, ry);
}

function cheeks(sheet: SoftSheet, apart: number, y: number, ink: Ink = "heart2", opacity = 0.75): void {
  sheet.flat(pair(ellipse(50 - apart, y, 6, 4)), ink, opacity);
}

/** A mouth: a disc that is cut open by a wider one above it. */
function smile(sheet: SoftSheet, x: number, y: number, width: number, height: number, ink: Ink = INK): void {
  sheet.flat(without(ellipse(x, y, width, height), ellipse(x, y - 0.62 * height, 1.08 * width, height)), ink);
}

const HEADS: Readonly<Record<string, (sheet: SoftSheet) => void>> = {
  frog(sheet) {
    const coat: Ramp = ["gem0", "gem1", "gem2"];
    sheet.part(pair(ellipse(25, 26, 16.5, 17)), coat);
    sheet.part(pebble(50, 58, 43, 32, 2.6), coat, { shade: 6 });
    sheet.flat(pair(ellipse(25, 29, 14, 13)), "gem1");
    sheet.flat(pair(ellipse(25, 25, 11.5, 12)), WHITE);
    sheet.eye(27, 26, 7, 8.4);
    sheet.eye(73, 26, 7, 8.4);
    sheet.flat(without(ellipse(50, 56, 32, 22), ellipse(50, 46, 36, 20)), INK);
    sheet.flat(
      common(without(ellipse(50, 56, 30, 20), ellipse(50, 48, 36, 20)), ellipse(50, 78, 17, 9)),
      "heart1",
    );
    sheet.flat(pair(ellipse(44, 48, 1.9, 2.6)), "gem0");
    cheeks(sheet, 33, 61, "gem2", 0.9);
  },
  chick(sheet) {
    const coat: Ramp = ["gold1", "gold2", "gold3"];
    sheet.part(
      joined(polygon([48, 22], [37, 4], [54, 13]), polygon([49, 22], [56, 1], [62, 18])),
      ["gold0", "gold1", "gold2"],
      { shade: 3, light: 2 },
    );
    sheet.part(pair(polygon([14, 48], [1, 60], [13, 74], [24, 68])), ["gold0", "gold1", "gold2"], {
      shade: 4,
    });
    sheet.part(pebble(50, 55, 39, 40, 2.3), coat, { shade: 7 });
    eyes(sheet, 18, 48, 7.2, 9);
    sheet.part(polygon([50, 51], [66, 61], [50, 75], [34, 61]), ["clay0", "gold1", "gold1"], {
      line: 2.6,
      shade: 0,
    });
    sheet.flat(polygon([34, 61], [50, 64], [66, 61], [50, 75]), "clay0");
    cheeks(sheet, 29, 64, "red3", 0.6);
  },
  pig(sheet) {
    const coat: Ramp = ["heart1", "heart2", "#ffbccb"];
    sheet.part(pair(polygon([8, 6], [40, 15], [17, 42])), ["red1", "heart1", "heart2"], { shade: 4 });
    sheet.part(pebble(50, 55, 41, 38, 3.2), coat, { shade: 6 });
    eyes(sheet, 22, 43, 6.4, 8);
    sheet.part(pebble(50, 65, 21, 15, 2.8), ["#f0708c", "#ffbccb", WHITE], {
      line: 2.6,
      shade: 4,
      light: 2.5,
    });
    sheet.flat(pair(ellipse(42, 65, 3.6, 6)), "red0");
    smile(sheet, 50, 81, 9, 6, "red0");
  },
  hippo(sheet) {
    const coat: Ramp = ["coat0", "coat1", "coat2"];
    sheet.part(pair(ellipse(23, 14, 9, 10)), coat, { shade: 3 });
    sheet.flat(pair(ellipse(24, 15, 4, 5)), "heart2");
    sheet.part(pebble(50, 39, 33, 31, 2.8), coat, { shade: 0 });
    eyes(sheet, 18, 34, 6.4, 8);
    sheet.part(pebble(50, 70, 46, 25, 2.7), coat, { shade: 7 });
    sheet.flat(pair(ellipse(33, 60, 4.4, 5.6)), "coat0");
    sheet.part(pair(polygon([31, 78], [42, 78], [41, 91], [32, 91])), ["sail1", WHITE, WHITE], {
      line: 2.4,
      shade: 2,
    });
    sheet.flat(pebble(50, 77, 29, 2.2, 4), INK);
  },
  parrot(sheet) {
    const coat: Ramp = ["red1", "red2", "red3"];
    sheet.part(
      joined(
        polygon([30, 25], [20, 2], [45, 15]),
        polygon([41, 20], [46, -1], [60, 17]),
        polygon([53, 20], [73, 3], [70, 27]),
      ),
      ["coat0", "coat1", "coat2"],
      { shade: 3 },
    );
    sheet.part(pebble(50, 56, 37, 41, 2.4), coat, { shade: 7 });
    sheet.flat(pair(ellipse(28, 48, 14.5, 16)), "sail2");
    eyes(sheet, 23, 47, 6.6, 8.2);
    sheet.part(
      polygon([50, 42], [64, 51], [63, 69], [54, 90], [45, 81], [36, 69], [36, 51]),
      ["gold0", "gold2", "gold3"],
      { line: 3, shade: 6 },
    );
    sheet.flat(pair(ellipse(44, 54, 1.9, 2.7)), "gold0");
  },
  panda(sheet) {
    sheet.part(pair(ellipse(19, 18, 15, 15)), ["night0", "night1", "night2"], { shade: 4 });
    sheet.part(pebble(50, 55, 43, 38, 2.5), ["snow0", WHITE, WHITE], { shade: 7 });
    sheet.flat(pair(ellipse(29, 51, 13, 16, 0.5)), "night1");
    sheet.flat(pair(ellipse(31, 49, 7, 8)), WHITE);
    eyes(sheet, 18, 50, 5.2, 6.4);
    sheet.part(pebble(50, 66, 8, 5.4, 2.4), ["night0", "night0", "night2"], { line: 0, shade: 0, light: 2 });
    smile(sheet, 43, 73, 7.6, 6.4);
    smile(sheet, 57, 73, 7.6, 6.4);
    cheeks(sheet, 31, 73);
  },
  monkey(sheet) {
    const coat: Ramp = ["wood1", "wood2", "wood3"];
    sheet.part(pair(ellipse(13, 52, 13, 15)), coat, { shade: 4 });
    sheet.flat(pair(ellipse(13, 53, 6.5, 8.5)), "wood4");
    sheet.part(
      joined(pebble(50, 50, 36, 40, 2.4), polygon([38, 16], [46, 2], [52, 10], [61, 3], [61, 17])),
      coat,
      { shade: 7 },
    );
    sheet.flat(joined(pair(ellipse(37, 44, 15.5, 17)), pebble(50, 70, 29, 19, 2.4)), "wood4");
    sheet.flat(pebble(50, 73, 23, 12, 2.4), "rock4", 0.55);
    eyes(sheet, 13, 45, 6.2, 8);
    sheet.flat(pair(ellipse(46, 60, 1.9, 2.6)), "wood1");
    sheet.flat(without(ellipse(50, 67, 18, 13), ellipse(50, 61, 20, 12)), "wood0");
  },
  rabbit(sheet) {
    const coat: Ramp = ["violet1", "violet2", WHITE];
    sheet.part(pair(ellipse(31, 24, 11.5, 26, -0.12)), coat, { shade: 4 });
    sheet.flat(pair(ellipse(31.5, 25, 5.2, 18, -0.12)), "heart2");
    sheet.part(pebble(50, 66, 37, 30, 2.5), coat, { shade: 6 });
    eyes(sheet, 18, 60, 6.4, 8.2);
    sheet.flat(polygon([44, 67], [56, 67], [50, 74]), "heart1");
    sheet.part(polygon([44, 80], [56, 80], [55, 91], [45, 91]), ["snow0", WHITE, WHITE], {
      line: 2.2,
      shade: 0,
    });
    sheet.flat(ellipse(50, 85.5, 0.9, 6), INK);
    smile(sheet, 43, 75.5, 7.4, 6.4);
    smile(sheet, 57, 75.5, 7.4, 6.4);
    cheeks(sheet, 30, 72);
  },
  penguin(sheet) {
    sheet.part(
      joined(pebble(50, 58, 40, 38, 2.4), polygon([27, 30], [50, 3], [73, 30])),
      ["night1", "coat0", "coat1"],
      { shade: 6 },
    );
    sheet.flat(joined(pair(ellipse(35, 53, 18, 20)), pebble(50, 69, 30, 22, 2.5)), WHITE);
    sheet.flat(
      common(
        joined(pair(ellipse(35, 53, 18, 20)), pebble(50, 69, 30, 22, 2.5)),
        without(pebble(50, 60, 60, 60, 2), pebble(46, 52, 32, 34, 2.4)),
      ),
      "snow0",
    );
    eyes(sheet, 15, 51, 6.4, 8.2);
    sheet.part(polygon([50, 55], [66, 64], [50, 76], [34, 64]), ["clay0", "gold1", "gold2"], {
      line: 2.6,
      shade: 4,
    });
    cheeks(sheet, 28, 68);
  },
  giraffe(sheet) {
    const coat: Ramp = ["gold1", "gold2", "gold3"];
    sheet.part(pair(polygon([31, 25], [34, 8], [41, 8], [42, 25])), ["wood1", "wood2", "wood3"], {
      shade: 2,
    });
    sheet.part(pair(ellipse(34, 8, 7.4, 7)), ["wood0", "wood2", "wood3"], { shade: 3 });
    sheet.part(pair(ellipse(13, 36, 14, 7.5, 0.35)), coat, { shade: 3 });
    sheet.part(joined(pebble(50, 44, 30, 27, 2.5), pebble(50, 66, 24, 30, 2.6)), coat, {
      shade: 5,
      marks: [
        [polygon([43, 17], [58, 17], [54, 31], [45, 29]), "soil1"],
        [polygon([20, 55], [33, 57], [31, 69], [22, 70]), "soil1"],
        [polygon([80, 55], [68, 58], [70, 69], [79, 70]), "soil1"],
      ],
    });
    eyes(sheet, 19, 42, 6.6, 8.4);
    sheet.part(pebble(50, 79, 25, 16, 2.6), ["rock3", "rock4", WHITE], { line: 2.6, shade: 4 });
    sheet.flat(pair(ellipse(41, 75, 2.8, 3.8)), "wood1");
    smile(sheet, 50, 83, 11, 6, "wood1");
  },
  cow(sheet) {
    sheet.part(pair(polygon([20, 22], [10, 2], [25, 5], [36, 19])), ["sail0", "sail2", WHITE], { shade: 3 });
    sheet.part(pair(ellipse(10, 37, 11, 7.5, 0.5)), ["wood0", "wood1", "wood2"], { shade: 3 });
    sheet.part(pebble(50, 48, 33, 37, 2.7), ["snow0", WHITE, WHITE], {
      shade: 0,
      marks: [[ellipse(72, 34, 21, 26, 0.2), "wood1"]],
    });
    sheet.eye(33, 42, 6.4, 8.2);
    sheet.flat(ellipse(67, 42, 8.4, 10), WHITE);
    sheet.eye(67, 42, 6.4, 8.2);
    sheet.part(pebble(50, 73, 36, 21, 2.6), ["heart2", "#ffbccb", WHITE], { shade: 5 });
    sheet.flat(pair(ellipse(37, 70, 4, 5.4)), "red0");
    smile(sheet, 50, 81, 13, 7, "red0");
  },
  owl(sheet) {
    const coat: Ramp = ["wood1", "soil1", "wood3"];
    sheet.part(joined(pebble(50, 56, 41, 39, 2.7), pair(polygon([10, 46], [9, 3], [44, 22]))), coat, {
      shade: 6,
    });
    sheet.flat(pair(polygon([14, 12], [32, 22], [18, 32])), "wood4");
    sheet.part(pair(ellipse(31, 48, 20, 20)), ["rock3", "rock4", WHITE], { line: 2.6, shade: 3 });
    sheet.flat(pair(ellipse(31, 48, 13.5, 13.5)), "gold2");
    sheet.eye(33, 48, 9, 10);
    sheet.eye(67, 48, 9, 10);
    sheet.part(polygon([50, 52], [59, 62], [50, 78], [41, 62]), ["clay0", "gold1", "gold2"], {
      line: 2.6,
      shade: 3,
    });
    sheet.flat(joined(...[30, 42, 54, 66].map((x) => polygon([x, 82], [x + 4, 87], [x + 8, 82]))), "wood4");
  },
  elephant(sheet) {
    const coat: Ramp = ["stone1", "stone2", "stone3"];
    sheet.part(pair(ellipse(17, 42, 18, 27, 0.1)), coat, { shade: 5 });
    sheet.flat(pair(ellipse(18, 43, 10, 18, 0.1)), "heart2", 0.8);
    sheet.part(pebble(50, 41, 29, 33, 2.5), coat, { shade: 0 });
    eyes(sheet, 16, 40, 6.2, 8);
    sheet.part(pair(polygon([31, 65], [38, 63], [39, 82], [33, 80])), ["sail1", WHITE, WHITE], {
      line: 2.4,
      shade: 0,
    });
    sheet.part(joined(pebble(50, 68, 11, 26, 3), ellipse(56, 88, 13, 8.5)), coat, { shade: 4 });
    for (const y of [60, 68, 76]) sheet.flat(pebble(50, y, 7, 1.2, 3), "stone1");
  },
  bear(sheet) {
    sheet.part(pair(ellipse(20, 20, 14, 14)), ["wood0", "soil0", "wood2"], { shade: 4 });
    sheet.flat(pair(ellipse(21, 21, 7, 7)), "wood4");
    sheet.part(pebble(50, 55, 42, 38, 2.8), ["wood0", "soil0", "wood2"], { shade: 6 });
    eyes(sheet, 21, 46, 6.2, 8);
    sheet.part(pebble(50, 69, 22, 17, 2.4), ["wood4", "rock4", WHITE], { line: 2.4, shade: 3 });
    sheet.part(pebble(50, 61, 9, 6, 2.4), [INK, INK, "night2"], { line: 0, shade: 0, light: 2 });
    sheet.flat(ellipse(50, 70, 1.2, 6), INK);
    smile(sheet, 44, 74, 7, 6);
    smile(sheet, 56, 74, 7, 6);
  },
};

const FOLDER = new URL("../../src/engine/modes/match3/assets/pictures/", import.meta.url);

export const ANIMALS: readonly { readonly name: string; readonly draw: () => SoftPicture }[] = Object.entries(
  HEADS,
).map(([name, draw]) => ({ name, draw: () => drawFitted(draw, SIZE) }));

export function makeAnimals(): void {
  mkdirSync(FOLDER, { recursive: true });
  for (const { name, draw } of ANIMALS) writeFileSync(new URL(`${name}.png`, FOLDER), encodeSoftPng(draw()));
}
