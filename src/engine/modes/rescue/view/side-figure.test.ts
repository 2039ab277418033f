import { Group, PerspectiveCamera, Vector3 } from "three";
import { expect, test } from "vitest";
import { SideFigure } from "./side-figure";
import type { Stage } from "./stage";

/** Walls end half a block before the line on which all beings stand. */
const WALL = 0.5;

test("a figure has its full size, and no part of it lies behind the edge of a wall", () => {
  const cam3d = new PerspectiveCamera(32, 1.6);
  cam3d.position.set(3, 6, 20);
  cam3d.lookAt(3, 1, 0);
  cam3d.updateMatrixWorld();
  const root = new Group();
  const figure = new SideFigure(
    { root, camera: { cam3d, near: (x: number) => x } } as unknown as Stage,
    "rato",
    1,
  );
  figure.place(5, 1, 0, true);
  figure.char.face(0);
  root.updateMatrixWorld(true);
  for (const part of [
    [0, 0, 0],
    [0, 1, 0],
    [0, 0.5, -0.4],
  ] as const) {
    const seen = figure.char.root.localToWorld(new Vector3(...part));
    expect(seen.z).toBeGreaterThan(WALL);
    const before = new Vector3(5, 1, 0).add(new Vector3(...part));
    expect(seen.project(cam3d).setZ(0).distanceTo(before.project(cam3d).setZ(0))).toBeLessThan(0.001);
  }
});
