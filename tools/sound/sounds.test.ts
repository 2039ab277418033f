// Checks the committed sounds as far as their files tell without a decoder, and what the tables would play.
import { readdirSync, readFileSync } from "node:fs";
import { dirname } from "node:path";
import { expect, it, test } from "vitest";
import { SOUND_RECIPES } from "./catalogue";
import { readLine, voicing } from "./kit/notes";
import { SAMPLE_RATE } from "./kit/samples";
import { faultsOf, measure } from "./measure";

const FILES = SOUND_RECIPES.map((recipe) => ({ ...recipe, ogg: readFileSync(recipe.file) }));
const MUSIC = FILES.filter(({ music }) => music);
const EFFECTS = FILES.filter(({ music }) => !music);

test("the folders hold just the sounds of the catalogue", () => {
  const folders = [...new Set(FILES.map(({ file }) => dirname(file)))];
  const found = folders.flatMap((folder) => readdirSync(folder).map((name) => `${folder}/${name}`));
  expect(found.sort()).toEqual(FILES.map(({ file }) => file).sort());
});

test("the sounds stay light", () => {
  const weigh = (files: typeof FILES) => files.reduce((sum, { ogg }) => sum + ogg.length, 0);
  expect(weigh(EFFECTS)).toBeLessThan(190_000);
  expect(weigh(MUSIC)).toBeLessThan(1_460_000);
});

test.each(MUSIC)("$key is as long as its bars, to the sample", ({ key, ogg }) => {
  const beats = { music_bw_game: [72 * 2, 112], music_bw_menu: [32 * 2, 56] }[key]!;
  const lastPage = ogg.subarray(ogg.lastIndexOf("OggS"));
  expect(Number(lastPage.readBigInt64LE(6))).toBe((beats[0]! * 60 * SAMPLE_RATE) / beats[1]!);
});

test.each(EFFECTS)("$file is clean and can be heard on a phone", ({ play }) => {
  expect(faultsOf(measure(play(), undefined))).toEqual([]);
});

it("refuses a bar that is not full", () => {
  expect(() => readLine("D4 3 - 3 | D4 2 E4 3")).toThrow("Bar 2 has 5 eighths");
});

it("leaves the root of a seventh chord to the bass", () => {
  expect([voicing("D"), voicing("A7"), voicing("Bm", 5)]).toEqual([
    [57, 62, 66],
    [61, 64, 67],
    [59, 64, 67],
  ]);
});
