import { expect, test } from "vitest";
import type { BlockEntry, DecorDef, EntityDef, LevelDef } from "../level/level-def";
import { readLevel } from "../level/level-reader";
import { BlockLook } from "./block-look";
import { BoxFaces } from "./box-faces";
import { Decor } from "./decor";
import { Underside } from "./underside";
import { World } from "./world";
import { levelOf, worldOf } from "./world-for-tests";

function planned(blocks: BlockEntry[], decor: DecorDef = { density: 100 }, entities: EntityDef[] = []) {
  // The player starts away from the tested block, since nothing grows where the player starts.
  const start: LevelDef["start"] = { pos: [0, 0, 0], view: 0 };
  const world = new World(levelOf(blocks, { decor, entities, start }));
  return new Decor(world, new BlockLook(world), () => false).plan(world.blocks);
}

function undersideFaces(blocks: BlockEntry[], detail: number): number {
  const world = worldOf(...blocks);
  const faces = new BoxFaces("color");
  new Underside(world, new BlockLook(world), () => false, detail).addTo(faces, world.blocks, world.blocks);
  return faces.count;
}

test("decor grows only on open ground that stays, never below something or at the place of an entity", () => {
  const grass: BlockEntry = { type: "grass", at: [0, 0, 0] };
  expect(planned([grass]).map((item) => item.kind)).toEqual(["tuft", "flower", "rock"]);
  expect(planned([{ ...grass, hidden: true }])).toEqual([]);
  expect(planned([{ ...grass, group: "bridge" }])).toEqual([]);
  expect(planned([grass, { type: "stone", at: [0, 1, 0], hidden: true }])).toEqual([]);
  expect(planned([grass], {}, [{ type: "star", pos: [0, 1, 0] }])).toEqual([]);
  expect(planned([{ ...grass, at: [0, -1, 0] }])).toEqual([]);
  expect(planned([{ type: "ash", at: [0, 0, 0] }]).map((item) => item.kind)).toEqual(["rock"]);
});

test("trees stand away from the coast and from the level's own trees, and in the same places after each load", () => {
  const field: BlockEntry[] = [{ type: "grass", from: [0, 0, 0], to: [8, 0, 8] }];
  const items = planned(field);
  expect(items.filter((item) => item.kind === "tree")).toHaveLength(49);
  expect(planned(field)).toEqual(items);
  const besideOak = planned(field, { density: 100 }, [{ type: "deco", kind: "tree", pos: [4, 1, 4] }]);
  expect(besideOak.filter((item) => item.kind === "tree")).toHaveLength(24);
});

test("what decorates a level stands on a block or hangs on one", () => {
  const touching = [
    [0, -1, 0],
    [0, 0, 0],
    [0, 1, 0],
    [1, 0, 0],
    [-1, 0, 0],
    [0, 0, 1],
    [0, 0, -1],
  ];
  const levels = import.meta.glob("/games/playground/levels/*.json", { eager: true, import: "default" });
  const inTheAir = Object.entries(levels).flatMap(([file, level]) => {
    const def = readLevel(level, file)!;
    const pieces = def.scene3d ? [] : def.entities.filter(({ type }) => type === "deco");
    if (pieces.length === 0) return [];
    const world = new World(def);
    return pieces
      .map(({ pos }) => pos.map(Math.round))
      .filter(([x, y, z]) => !touching.some(([dx, dy, dz]) => world.get(x + dx, y + dy, z + dz)))
      .map((place) => `${file} ${place}`);
  });
  expect(inTheAir).toEqual([]);
});

test("the ground's underside hangs only where there is room for it", () => {
  const island: BlockEntry = { type: "grass", from: [0, 5, 0], to: [8, 5, 8] };
  expect(undersideFaces([{ type: "wood", from: [0, 5, 0], to: [8, 5, 8] }], 1)).toBe(0);
  expect(undersideFaces([island, { ...island, type: "wood", from: [0, 4, 0], to: [8, 4, 8] }], 1)).toBe(0);
  const free = undersideFaces([island], 4);
  const overFloor = undersideFaces([island, { type: "wood", from: [0, 3, 0], to: [8, 3, 8] }], 4);
  expect(overFloor).toBeGreaterThan(0);
  expect(overFloor).toBeLessThan(free);
});
