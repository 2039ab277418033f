// Checks what can be told of the stored sounds without decoding them, and the tables from which they are made.
import { existsSync, readdirSync, readFileSync } from "node:fs";
import { dirname, join } from "node:path";
import { fileURLToPath } from "node:url";
import { expect, it, test } from "vitest";
import { SYNTH_SOUNDS } from "../../src/engine/audio/synth";
import { SOUND_RECIPES } from "./catalogue";
import { readLine, voicing } from "./kit/notes";
import { SAMPLE_RATE } from "./kit/samples";
import { faultsOf, measure } from "./measure";

const FILES = SOUND_RECIPES.map((recipe) => {
  if (existsSync(recipe.file)) return { ...recipe, ogg: readFileSync(recipe.file) };
  throw new Error(`${recipe.file} isn't there: npm run assets -- ${recipe.key}`);
});
const MUSIC = FILES.filter(({ loop }) => loop?.tune);
const EFFECTS = FILES.filter(({ loop }) => !loop);
const LOOPS = FILES.filter(({ loop }) => loop && !loop.tune);
const SHIPPED = FILES.filter(({ file }) => !/playground|modes/.test(file));

test("the folders hold just the sounds of the catalogue", () => {
  const folders = [...new Set(FILES.map(({ file }) => dirname(file)))];
  const found = folders.flatMap((folder) => readdirSync(folder).map((name) => join(folder, name)));
  expect(found.sort()).toEqual(FILES.map(({ file }) => file).sort());
});

test("every sound that the code names can be heard, or its fallback", () => {
  const keys = [...SOUND_RECIPES.map(({ key }) => key), ...SYNTH_SOUNDS, "thunder"];
  const heard = new RegExp(`"(${keys.join("|")})"`);
  const source = fileURLToPath(new URL("../../src", import.meta.url));
  const calls = readdirSync(source, { recursive: true, encoding: "utf8" })
    .filter((path) => /(?<!\.test)\.ts$/.test(path))
    .flatMap(
      (path) => readFileSync(`${source}/${path}`, "utf8").match(/\bsfx(\.(fx|play))?\(\s*"[^()]*/g) ?? [],
    );
  expect(calls.length).toBeGreaterThan(100);
  expect(calls.filter((call) => !heard.test(call))).toEqual([]);
});

test("the sounds stay light", () => {
  const weigh = (files: typeof FILES) => files.reduce((sum, { ogg }) => sum + ogg.length, 0);
  expect(weigh(SHIPPED.filter(({ loop }) => !loop))).toBeLessThan(190_000);
  expect(weigh(FILES.filter((sound) => !SHIPPED.includes(sound)))).toBeLessThan(2_950_000);
  expect(weigh(SHIPPED.filter(({ loop }) => loop))).toBeLessThan(1_460_000);
});

test.each(MUSIC)("$key is as long as its bars, to the sample", ({ key, ogg }) => {
  const beats = {
    music_bw_game: [72 * 2, 112],
    music_bw_menu: [32 * 2, 56],
    music_game: [32 * 4, 100],
    music_square: [32 * 4, 90],
    music_puzzle: [40 * 3, 90],
  }[key]!;
  const lastPage = ogg.subarray(ogg.lastIndexOf("OggS"));
  expect(Number(lastPage.readBigInt64LE(6))).toBe((beats[0] * 60 * SAMPLE_RATE) / beats[1]);
});

test.each([...EFFECTS, ...LOOPS])("$file is clean and can be heard on a phone", ({ play, loop }) => {
  expect(faultsOf(measure(play(), loop))).toEqual([]);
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
