import { Vector3 } from "three";
import { describe, expect, test } from "vitest";
import type { Scene3dDef, TerrainDef } from "../level/level-def";
import { Scene3d } from "./scene3d";

const TERRAIN: TerrainDef = {
  type: "procedural",
  size: 40,
  height: 4,
  scale: 0.05,
  seed: 7,
  rocks: 5,
  pillars: 2,
  corals: 3,
};
const BOUNDS: Scene3dDef["bounds"] = { min: [-20, -9, -20], max: [20, 20, 20] };
const record = (terrain: Partial<TerrainDef> = {}, props?: Scene3dDef["props"]): Scene3dDef => ({
  terrain: { ...TERRAIN, ...terrain },
  bounds: BOUNDS,
  ...(props && { props }),
});

describe("sea floor scenery", () => {
  test("scattered props are written into the record, so that a reload shows the same ones", () => {
    const [first, second] = [record(), record()];
    new Scene3d(first);
    new Scene3d(second);
    expect(first.props).toHaveLength(10);
    expect(second.props).toEqual(first.props);
  });

  test("an empty list of props stays empty and loads", () => {
    const def = record({}, []);
    const sea = new Scene3d(def);
    expect(def.props).toEqual([]);
    expect(sea.group.children).toHaveLength(1);
  });

  test("a sphere is pushed out of the floor and kept within the bounds", () => {
    const sea = new Scene3d(record({}, []));
    const ground = sea.groundAt!(0, 0);
    const sunk = new Vector3(0, ground + 0.2, 0);
    expect(sea.collideSphere(sunk, 0.5)).toBe(true);
    expect(sunk.y - sea.groundBelow(sunk.x, 20, sunk.z)).toBeGreaterThan(0.4);

    const free = new Vector3(0, ground + 3, 0);
    expect(sea.collideSphere(free, 0.5)).toBe(false);
    const outside = new Vector3(0, 50, 0);
    expect(sea.collideSphere(outside, 0.5)).toBe(true);
    expect(outside.y).toBe(20);
  });

  test("nothing collides in an empty scenery", () => {
    const sea = new Scene3d(record({ type: "none" }, []));
    expect(sea.groundBelow(0, 5, 0)).toBe(Number.NEGATIVE_INFINITY);
    expect(sea.raycastDistance(new Vector3(0, 5, 0), new Vector3(0, -1, 0), 9)).toBe(9);
    expect(sea.collideSphere(new Vector3(), 0.5)).toBe(false);
  });

  test("a ray stops at the first face, or at its longest", () => {
    const sea = new Scene3d(record({}, []));
    const from = new Vector3(0, 15, 0);
    const down = new Vector3(0, -1, 0);
    expect(sea.raycastDistance(from, down, 100)).toBeCloseTo(15 - sea.groundBelow(0, 15, 0));
    expect(sea.raycastDistance(from, down, 2)).toBe(2);
  });
});
