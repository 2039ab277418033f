import { BoxGeometry, Group, Mesh, MeshBasicMaterial, type Vector3 } from "three";
import { describe, expect, test, vi } from "vitest";
import type { SchoolDef } from "../level/level-def";
import { FishFlocks } from "./fish-flocks";

vi.mock("../assets/models", () => ({
  hasModel: (key: string) => key === "FlocksFish",
  cloneModel: () => ({ root: new Group().add(new Mesh(new BoxGeometry(1, 2, 4), new MeshBasicMaterial())) }),
}));

const SCHOOL: SchoolDef = {
  center: [0, 5, 0],
  size: 30,
  spawnBounds: [6, 2, 6],
  minSpeed: 0.3,
  maxSpeed: 1,
  radius: 10,
};

function swim(flocks: FishFlocks, seconds: number, player?: Vector3): Vector3[] {
  for (let t = 0; t < seconds; t += 0.05) flocks.update(0.05, player);
  return flocks.schools.flatMap(({ fish }) => fish.map(({ pos }) => pos));
}

describe("fish", () => {
  test("a school of fish stays in its area, even after long frames", () => {
    const flocks = new FishFlocks([SCHOOL], {});
    for (let i = 0; i < 20; i++) flocks.update(5);
    for (const { x, y, z } of swim(flocks, 60)) {
      expect(Math.hypot(x, z)).toBeLessThan(15);
      expect(Math.abs(y - 5)).toBeLessThan(8);
    }
  });

  test("fish stay away from the player and out of obstacles", () => {
    const flocks = new FishFlocks([{ ...SCHOOL, spawnBounds: [1, 1, 1] }], {}, (point) => {
      point.y = Math.max(point.y, 4.5);
    });
    const player = flocks.schools[0].fish[0].pos.clone();
    const places = swim(flocks, 2, player);
    expect(Math.min(...places.map((pos) => pos.distanceTo(player)))).toBeGreaterThan(0.5);
    expect(Math.min(...places.map(({ y }) => y))).toBeGreaterThan(4);
  });

  test("a game without the model has no fish", () => {
    expect(swim(new FishFlocks([SCHOOL], { model: "squid" }), 0.1)).toEqual([]);
  });
});
