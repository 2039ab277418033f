// Checks the built files in the way in which the game reads them.
import { readFileSync } from "node:fs";
import { validateBytes } from "gltf-validator";
import { Box3, type Group, Matrix3, type Mesh, Raycaster, Vector3 } from "three";
import { GLTFLoader } from "three/addons/loaders/GLTFLoader.js";
import { describe, expect, it } from "vitest";
import { FAMILIES } from "./catalogue";
import { buildModel, modelFile } from "./make-models";
import { FLEET } from "./ships/fleet";

/**
 * Pairs of key and build function, flattened as in makeModels, so a model added to FAMILIES is
 * tested without a change here.
 */
const RECIPES = Object.values(FAMILIES).flatMap((recipes) => Object.entries(recipes));

/** Ships whose crew walks on deck, and the number of people who need room there. */
const CREWS = [
  { key: "ship_light", crew: 7, plan: FLEET.shipLight },
  { key: "ship_dark", crew: 9, plan: FLEET.shipDark },
  { key: "boat_small", crew: 2, plan: FLEET.boatSmall },
  { key: "boat_large", crew: 3, plan: FLEET.boatLarge },
];

async function load(key: string): Promise<Group> {
  const file = readFileSync(modelFile(key));
  // A Buffer can be a view into a larger ArrayBuffer. Copying it into a new Uint8Array gives a
  // buffer that holds exactly the bytes of this file.
  const { scene } = await new GLTFLoader().parseAsync(new Uint8Array(file).buffer, "");
  return scene;
}

describe.each(RECIPES)("%s", (key, build) => {
  it("is what its recipe gives (else run npm run assets)", () => {
    // Compares byte for byte, so a recipe must give the same result on each run. Randomness has to
    // come from the modeller's seed.
    expect(Buffer.compare(buildModel(key, build), readFileSync(modelFile(key)))).toBe(0);
  });

  it("is a sound file with one painted mesh that stands on the ground", async () => {
    const { issues, info } = await validateBytes(new Uint8Array(readFileSync(modelFile(key))));
    // The messages include warnings and hints as well as errors, so any of them fails the test.
    expect(issues.messages).toEqual([]);
    expect(info.drawCallCount).toBe(1);
    const scene = await load(key);
    const mesh = scene.children[0] as Mesh;
    expect(mesh.geometry.getAttribute("color")).toBeDefined();
    expect(new Box3().setFromObject(scene).min.y).toBeCloseTo(0, 3);
  });
});

it.each(CREWS)("$key has room for its crew, all of it on deck", async ({ key, crew, plan }) => {
  const spots = deckSpots(await load(key));
  expect(spots.length).toBeGreaterThanOrEqual(crew);
  // A hatch may raise people a little. Rails, benches, guns and spars are higher above the planks.
  const onDeck = ({ y }: Vector3) => plan.decks.some(({ height }) => y > height - 0.01 && y < height + 0.1);
  // Comparing the misplaced spots with an empty list makes a failure print where they are.
  expect(spots.filter((spot) => !onDeck(spot))).toEqual([]);
});

/** Flat places with nothing above them, where the game lets the crew stand. */
function deckSpots(model: Group): Vector3[] {
  // The normal matrix and the raycaster both read matrixWorld, so it has to be up to date first.
  model.updateMatrixWorld(true);
  const mesh = model.children[0] as Mesh;
  const bounds = new Box3().setFromObject(model);
  const size = bounds.getSize(new Vector3());
  const turn = new Matrix3().getNormalMatrix(mesh.matrixWorld);
  const ray = new Raycaster();
  const spots: Vector3[] = [];
  for (let row = 0; row < 45; row++) {
    for (let column = 0; column < 5; column++) {
      // Five columns from 28% to 72% of the width, and 45 rows from 5% to 95% of the length.
      const x = bounds.min.x + (0.28 + 0.11 * column) * size.x;
      const z = bounds.min.z + (0.05 + (0.9 * row) / 44) * size.z;
      ray.set(new Vector3(x, bounds.max.y + 1, z), new Vector3(0, -1, 0));
      const flat = ray
        .intersectObject(mesh, false)
        .filter((hit) => hit.face!.normal.clone().applyMatrix3(turn).normalize().y > 0.75)
        .map((hit) => hit.point)
        .sort((a, b) => a.y - b.y);
      // Sorted by height, so this is the lowest flat surface under the ray. It is undefined if the
      // ray met none.
      const floor = flat[0];
      if (!floor || floor.y < bounds.min.y + 0.06 * size.y) continue;
      // Another flat surface higher up by more than a tenth of the model's height means that the
      // place is covered.
      if (flat.at(-1)!.y - floor.y > 0.1 * size.y) continue;
      // Spots are taken in the order of the scan, each at least 8% of the model's width from all
      // those already kept.
      if (spots.every((spot) => spot.distanceTo(floor) >= 0.08 * size.x)) spots.push(floor);
    }
  }
  return spots;
}
