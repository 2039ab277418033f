import { DirectionalLight, OrthographicCamera, Sphere, Vector3 } from "three";
import { expect, test } from "vitest";
import { SeenShadows } from "./seen-shadows";

test("only things whose shadow falls into the picture are drawn for it", () => {
  // The camera looks down on a square with sides of 10, and the sun stands in the west, half-way up.
  const camera = new OrthographicCamera(-5, 5, 5, -5, 0, 100);
  camera.position.y = 50;
  camera.lookAt(0, 0, 0);
  camera.updateMatrixWorld();
  const sun = new DirectionalLight();
  sun.position.set(-20, 20, 0);
  sun.updateMatrixWorld();
  const shadow = new SeenShadows();
  Object.assign(shadow.camera, { left: -20, right: 20, top: 20, bottom: -20, far: 100 });
  shadow.camera.updateProjectionMatrix();
  shadow.lowest = 0;
  shadow.updateMatrices(sun, camera);

  const isDrawn = (x: number, y: number, z: number) =>
    shadow.getFrustum().intersectsSphere(new Sphere(new Vector3(x, y, z), 0.5));
  expect(isDrawn(0, 1, 0)).toBe(true);
  expect(isDrawn(-10, 1, 0)).toBe(false);
  expect(isDrawn(-10, 8, 0)).toBe(true);
  expect(isDrawn(10, 8, 0)).toBe(false);
  expect(isDrawn(0, 8, 10)).toBe(false);
});
