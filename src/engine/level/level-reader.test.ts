import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { readLevel } from "./level-reader";

const warnings: string[] = [];
beforeEach(() => {
  warnings.length = 0;
  vi.spyOn(console, "warn").mockImplementation((text) => warnings.push(text));
});
afterEach(() => vi.restoreAllMocks());

const sound = {
  blocks: [{ type: "grass", from: [0, 0, 0], to: [2, 0, 2] }],
  entities: [{ type: "star", pos: [1, 1.5, 1] }],
  start: { pos: [0, 1, 0], view: 2 },
  requiredCrystals: ["red"],
  components: [{ type: "isoFree", speed: 0 }],
};

test("a correct level is read without changes, under the name of its file", () => {
  expect(readLevel({ ...sound, id: "other", ofNoUse: 1 }, "here")).toEqual({
    ...sound,
    id: "here",
    ofNoUse: 1,
  });
  expect(warnings).toEqual([]);
});

test.each([null, [], "level", { ...sound, blocks: undefined }, { ...sound, start: { pos: [0, "up", 0] } }])(
  "%j is no level",
  (file) => {
    expect(readLevel(file, "here")).toBeNull();
    expect(warnings[0]).toContain("here");
  },
);

test("wrong parts are left out and reported, and the rest stays", () => {
  const level = readLevel(
    {
      start: { pos: [0, 1, 0], view: 9 },
      blocks: [...sound.blocks, { type: "grass", at: [0, 0.5, 0] }, { type: 7 }, null],
      entities: [
        { type: "star", pos: [0, 1, 0], tag: { a: 1 } },
        { type: "star", pos: [1, 1, 0], tag: 7 },
        7,
      ],
      requiredCrystals: "none",
      biome: "moon",
      killY: "deep",
      next: null,
      requiredItems: [{ item: "key", n: 1 }, { item: "key" }],
      rules: [{ when: { type: "start" }, do: [{ n: 1 }] }, { when: { type: "start" } }],
      components: [{ type: "cameraIso", height: "tall", yaw: "15" }, { type: "match3", goal1Piece: 2 }, 7],
    },
    "here",
  );
  expect(level).toEqual({
    id: "here",
    start: { pos: [0, 1, 0], view: 0 },
    blocks: sound.blocks,
    entities: [
      { type: "star", pos: [0, 1, 0] },
      { type: "star", pos: [1, 1, 0], tag: "7" },
    ],
    requiredCrystals: [],
    requiredItems: [{ item: "key", n: 1 }],
    rules: [{ when: { type: "start" } }],
    components: [
      { type: "cameraIso", yaw: 15 },
      { type: "match3", goal1Piece: "2" },
    ],
  });
  expect(warnings.map((text) => text.split("sem efeito: ")[1])).toEqual([
    "blocks[1]",
    "blocks[2]",
    "blocks[3]",
    "entities[0].tag",
    "entities[2]",
    "cameraIso.height",
    "components[2]",
    "killY",
    "biome",
    "requiredCrystals",
    "requiredItems[1]",
    "rules[0]",
  ]);
});

test("numbers written as text, 0 and 1 for a switch, and false for a number are read as meant", () => {
  const meant = {
    start: { pos: ["0", 1, 0], view: "2" },
    requiredStars: "3",
    requiredItems: [{ item: "key", n: "1" }],
    weather: { type: "rain", lightning: 0 },
    decor: { auto: 0, density: "0.5" },
    components: [
      { type: "cameraIso", rotate: 0, fov: false },
      { type: "swim", dash: null, gravity: 1 },
    ],
  };
  expect(readLevel({ ...sound, ...meant }, "here")).toEqual({
    ...sound,
    id: "here",
    start: { pos: [0, 1, 0], view: 2 },
    requiredStars: 3,
    requiredItems: [{ item: "key", n: 1 }],
    weather: { type: "rain", lightning: false },
    decor: { auto: false, density: 0.5 },
    components: [
      { type: "cameraIso", rotate: false, fov: 0 },
      { type: "swim", dash: false, gravity: true },
    ],
  });
  expect(warnings).toEqual([]);
});

test("scenery needs no bounds, and loses only its wrong entries", () => {
  const school = {
    center: [0, 2, 0],
    spawnBounds: [6, 2, 6],
    size: 9,
    minSpeed: 0.3,
    maxSpeed: 1,
    radius: 10,
  };
  const terrain = { type: "none" };
  const read = (scene3d: object) => readLevel({ ...sound, scene3d }, "here")?.scene3d;
  expect(read({ terrain })).toEqual({ terrain });
  expect(warnings).toEqual([]);
  expect(
    read({
      terrain,
      bounds: { min: [0, 0, 0] },
      props: [{ type: "rock", pos: [0, 0, 0] }, { type: "rock" }],
      flocks: [{ ...school, radius: undefined }, school],
      bubbles: [
        [1, 2],
        [1, 2, 3],
      ],
    }),
  ).toEqual({ terrain, props: [{ type: "rock", pos: [0, 0, 0] }], flocks: [school], bubbles: [[1, 2, 3]] });
  expect(warnings.map((text) => text.split("sem efeito: ")[1])).toEqual([
    "scene3d.bounds",
    "scene3d.props[1]",
    "scene3d.flocks[0]",
    "scene3d.bubbles[0]",
  ]);
});

test("the levels of all games are correct", () => {
  const files = import.meta.glob("/games/*/levels/*.json", { eager: true, import: "default" });
  expect(Object.keys(files).length).toBeGreaterThan(0);
  for (const [path, file] of Object.entries(files)) expect(readLevel(file, path), path).not.toBeNull();
  expect(warnings).toEqual([]);
});
