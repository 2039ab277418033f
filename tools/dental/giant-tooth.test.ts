import { readFileSync } from "node:fs";
import { PerspectiveCamera, Vector3 } from "three";
import { expect, test } from "vitest";
import { findComponent } from "../../src/engine/level/components";
import type { LevelDef } from "../../src/engine/level/level-def";
import { frameTooth, toothMiddle } from "../../src/engine/modes/dental/block-frame";
import { BLOCKS_VIEW } from "../../src/engine/modes/dental/mouth/mouth-view";
import { raycastBlocks } from "../../src/engine/modes/dental/tool/block-ray";
import { type Block, World } from "../../src/engine/world/world";
import { GIANT_TOOTH_LEVEL, giantTooth } from "./giant-tooth";

const level = JSON.parse(readFileSync(GIANT_TOOTH_LEVEL, "utf8")) as LevelDef;

test("the level's blocks are what the recipe gives (else run npm run assets -- teeth)", () => {
  expect(giantTooth()).toEqual(level.blocks);
});

const start = new Vector3(...level.start.pos);
const UPRIGHT_PHONE = 390 / 844;

/** Gives an upright phone's camera in places all over the area where it can go. That phone shows least at the sides. */
function cameras(): PerspectiveCamera[] {
  const { distance, fov, height, pitchDown, pitchUp, yawLimit } = findComponent(
    level.components!,
    "cameraFollow",
  )!;
  const far = Math.hypot(distance, height);
  const radians = (degrees: number) => (degrees * Math.PI) / 180;
  const up = Math.atan2(height, distance);
  return [-1, -0.5, 0, 0.5, 1].flatMap((turn) =>
    [up - radians(pitchDown), up, up + radians(pitchUp) / 2, up + radians(pitchUp)].map((pitch) => {
      const yaw = radians(yawLimit) * turn;
      const camera = new PerspectiveCamera(BLOCKS_VIEW.playFov(fov, UPRIGHT_PHONE), UPRIGHT_PHONE);
      camera.position
        .set(Math.sin(yaw) * Math.cos(pitch), Math.sin(pitch), Math.cos(yaw) * Math.cos(pitch))
        .multiplyScalar(far)
        .add(start);
      camera.lookAt(start);
      camera.updateMatrixWorld();
      frameTooth(camera, toothMiddle(level));
      return camera;
    }),
  );
}

test("nothing stands in the camera's way, and from somewhere it sees each piece of dirt", () => {
  const world = new World(level);
  const places = cameras();
  for (const { position } of places) {
    const way = position.clone().sub(start);
    expect(raycastBlocks(world, start, way.clone().normalize(), way.length())).toBeNull();
  }
  const dirt = world.blocks.filter(({ group }) => group);
  // Other dirt may hide a piece, but can be cleaned away first. Where a stain or caries was, the tooth is whole again in
  // the end, so that these must be seen past their own kind.
  const goes = ({ group }: Block) => group !== "mancha" && group !== "carie";
  for (const block of dirt) block.hidden = goes(block);
  const unseen = dirt.filter((block) => {
    block.hidden = false;
    const seen = places.some((place) =>
      CORNERS.some((corner) => {
        const at = new Vector3(block.x, block.y, block.z).add(corner);
        const way = at.clone().sub(place.position).normalize();
        const { x, y } = at.project(place);
        if (Math.max(Math.abs(x), Math.abs(y)) > 0.95) return false;
        return raycastBlocks(world, place.position, way)?.cell.equals(new Vector3(block.x, block.y, block.z));
      }),
    );
    block.hidden = goes(block);
    return !seen;
  });
  expect(unseen.map(({ group, x, y, z }) => `${group} ${x} ${y} ${z}`)).toEqual([]);
});

/** Points a little inside a block's own corners. */
const CORNERS = [-0.35, 0.35].flatMap((x) =>
  [-0.35, 0.35].flatMap((y) => [-0.35, 0.35].map((z) => new Vector3(x, y, z))),
);
