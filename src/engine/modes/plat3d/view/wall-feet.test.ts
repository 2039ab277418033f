import { Box3, Vector3 } from "three";
import { expect, test } from "vitest";
import { Parts } from "./parts";
import { WallFeet } from "./wall-feet";

test("the foot of a wall that is cut open has a top, also after the hero has walked on", () => {
  const wall = (x: number, y: number, z: number) => y === 1 && z === 3 && (x === 4 || x === 5);
  const feet = new WallFeet({ solid3: wall, hazard3: () => false, floorBelow: () => 0.5 }, new Parts());
  const covered = (hero: Vector3) => {
    feet.update(hero, true);
    feet.mesh.updateMatrixWorld();
    feet.mesh.computeBoundingBox();
    return new Box3().copy(feet.mesh.boundingBox!).applyMatrix4(feet.mesh.matrixWorld);
  };
  expect(covered(new Vector3(0, 0.8, 0))).toEqual(
    new Box3(new Vector3(3.5, 0.8, 2.5), new Vector3(5.5, 0.8, 3.5)),
  );
  expect(covered(new Vector3(-1, 0.9, 0)).max.x).toBe(5.5);
  expect(covered(new Vector3(-2, 0.9, 0)).max.x).toBe(4.5);
});
