import { describe, expect, test, vi } from "vitest";
import { cellOf, viewDepth, viewToWorld, viewU, wrapView } from "./views";
import { worldOf } from "./world-for-tests";

describe("expansion", () => {
  test("blocks can name their corners in any order, later ones replace earlier ones, and air removes them", () => {
    const world = worldOf(
      { type: "stone", from: [2, 0, 5], to: [0, 1, 3], group: "g", skin: "s" },
      { type: "wood", at: [1, 0, 4], from: [9, 9, 9] },
      { type: "air", from: [0, 1, 3], to: [2, 1, 5] },
      { type: "sand", at: [0, 1, 3] },
    );
    expect(world.blocks).toHaveLength(10);
    expect(world.get(1, 0, 4)).toMatchObject({ type: "wood", group: undefined, skin: undefined });
    expect(world.blocks.at(-1)).toMatchObject({ x: 0, y: 1, z: 3, type: "sand" });
    expect(world.bounds).toEqual({ min: [0, 0, 3], max: [2, 1, 5] });
  });

  test("an entry without a position is skipped, a colour block without a colour is placed", () => {
    const warn = vi.spyOn(console, "warn").mockImplementation(() => {});
    const world = worldOf(
      { type: "stone", to: [1, 1, 1] },
      { type: "color", at: [0, 0, 0] },
      { type: "gate", at: [1, 0, 0] },
    );
    expect(warn).toHaveBeenCalledTimes(3);
    warn.mockRestore();
    expect([world.solid3(0, 0, 0), world.solid3(1, 0, 0)]).toEqual([false, true]);
  });

  test("null is a colour block without colour, and a block without a group", () => {
    vi.spyOn(console, "warn").mockImplementation(() => {});
    const nothing = null as unknown as undefined;
    const world = worldOf(
      { type: "color", color: nothing, at: [0, 0, 0] },
      { type: "gate", color: nothing, at: [1, 0, 0] },
      { type: "stone", group: nothing, at: [2, 0, 0] },
    );
    vi.restoreAllMocks();
    expect([world.solid3(0, 0, 0), world.solid3(1, 0, 0)]).toEqual([false, true]);
    expect(world.get(2, 0, 0)?.group).toBeUndefined();
  });

  test("a box that is too large for any page is refused, and the rest stays", () => {
    const warn = vi.spyOn(console, "warn").mockImplementation(() => {});
    const world = worldOf(
      { type: "stone", from: [0, 0, 0], to: [1, 0, 0] },
      { type: "air", from: [0, 0, 0], to: [999, 999, 999] },
    );
    expect(warn.mock.calls[0]?.[0]).toContain("test");
    warn.mockRestore();
    expect(world.blocks).toHaveLength(2);
  });

  test("an empty world has nothing anywhere", () => {
    const world = worldOf();
    expect(world.bounds).toEqual({ min: [0, 0, 0], max: [0, 0, 0] });
    expect(world.column(0, 0, 2)).toHaveLength(0);
    expect(world.floorBelow(0, 0, 9)).toBeNull();
    expect(world.boxSolid(0, 0, 3, 3, 1)).toBe(false);
  });
});

test("places between cells and outside the world are empty", () => {
  const world = worldOf({ type: "stone", from: [0, 0, 0], to: [3, 3, 3] });
  for (const [x, y, z] of [
    [4, 0, 0],
    [-1, 1, 1],
    [0, 0, 4],
    [2.5, 0, 0],
    [0.5, 0, 0.375],
    [0, 0.5, 0],
    [Number.NaN, 0, 0],
  ] as const) {
    expect(world.get(x, y, z)).toBeUndefined();
  }
  for (let view = 0; view < 4; view++) {
    expect([world.solidAt(4, 0, view), world.solidAt(-4, 0, view)]).toEqual([false, false]);
    expect(world.solidAt(0, 0.5, view)).toBe(false);
    expect(world.solidAt(0, 0, view)).toBe(true);
  }
});

test("in side views columns begin at the front, and places can be turned into the world's and back", () => {
  const world = worldOf({ type: "stone", at: [4, 0, -2] }, { type: "wood", at: [-3, 0, -2] });
  expect([viewU(4, -2, 1), viewDepth(4, -2, 1), viewToWorld(2, 4, 1)]).toEqual([2, 4, { x: 4, z: -2 }]);
  expect(world.column(2, 0, 1).map((block) => block.type)).toEqual(["stone", "wood"]);
  expect(world.column(-2, 0, 3).map((block) => block.type)).toEqual(["wood", "stone"]);
  expect([wrapView(-1), wrapView(5), cellOf(-0.5), cellOf(0.49), cellOf(0.5)]).toEqual([3, 1, 0, 0, 1]);
});

test("colour blocks and gates change places when their colour is switched on", () => {
  const world = worldOf(
    { type: "color", color: "red", at: [0, 0, 0] },
    { type: "gate", color: "red", at: [1, 0, 0] },
    { type: "stone", at: [0, 0, 1], hidden: true },
  );
  expect([world.solidAt(0, 0, 0), world.solidAt(1, 0, 0)]).toEqual([false, true]);
  expect(world.solidAt(0, 0, 0, { activeColor: "red" })).toBe(true);
  world.state.activeColor = "red";
  expect([world.solidAt(0, 0, 0), world.solidAt(1, 0, 0)]).toEqual([true, false]);
});

test("in the side view a solid cell hides a danger, but not in 3D, and touching its edge does no harm", () => {
  const world = worldOf(
    { type: "spikes", from: [0, 0, 0], to: [1, 0, 0] },
    { type: "stone", at: [1, 0, 5] },
    { type: "fire", at: [5, 0, 0], group: "f" },
  );
  expect([world.hazardAt(0, 0, 0), world.hazardAt(1, 0, 0), world.hazard3(1, 0, 0)]).toEqual([
    true,
    false,
    true,
  ]);
  expect([world.boxHazard(-0.75, 0, 0.3, 0.45, 0), world.boxHazard(-0.6, 0, 0.3, 0.45, 0)]).toEqual([
    false,
    true,
  ]);
  expect([world.extinguish(5, 0, 0), world.extinguish(5, 0, 0), world.hazard3(5, 0, 0)]).toEqual([
    true,
    false,
    false,
  ]);
  expect(world.setGroupHidden("f", false)).toHaveLength(1);
  expect(world.setGroupHidden("f", false)).toHaveLength(0);
});

test("boxes, spheres, rays and floors are found", () => {
  const world = worldOf({ type: "stone", at: [0, 0, 0] }, { type: "stone", at: [2, -5, 0] });
  expect([world.boxSolid(1, 0, 0.5, 0.5, 0), world.boxSolid(0.98, 0, 0.5, 0.5, 0)]).toEqual([false, true]);
  expect([world.sphereSolid(1, 0, 0, 0.5), world.sphereSolid(1, 0, 0, 0.51)]).toEqual([false, true]);
  expect(world.raycast(0, 0, 0, 1, 0, 0, 5)).toBe(0);
  expect(world.raycast(-3, 0, 0, 1, 0, 0, 5)).toBeCloseTo(2.5);
  expect(world.raycast(0, 3, 0, 1, 0, 0, 5)).toBe(5);
  expect([world.floorBelow(2, 0, 1e9), world.floorBelow(2, 0, -5.5)]).toEqual([-4.5, null]);
});
