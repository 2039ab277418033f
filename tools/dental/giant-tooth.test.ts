import { readFileSync } from "node:fs";
import { Vector3 } from "three";
import { expect, test } from "vitest";
import { findComponent } from "../../src/engine/level/components";
import type { LevelDef } from "../../src/engine/level/level-def";
import { raycastBlocks } from "../../src/engine/modes/dental/tool/block-ray";
import { type Block, World } from "../../src/engine/world/world";
import { GIANT_TOOTH_LEVEL, giantTooth } from "./giant-tooth";

const level = JSON.parse(readFileSync(GIANT_TOOTH_LEVEL, "utf8")) as LevelDef;

test("the level's blocks are what the recipe gives (else run npm run assets -- teeth)", () => {
  expect(giantTooth()).toEqual(level.blocks);
});

/** Gives places all over the area where the camera can go. */
function cameras(): Vector3[] {
  const { distance, height, pitchDown, pitchUp, yawLimit } = findComponent(
    level.components!,
    "cameraFollow",
  )!;
  const far = Math.hypot(distance, height);
  const radians = (degrees: number) => (degrees * Math.PI) / 180;
  const up = Math.atan2(height, distance);
  return [-1, -0.5, 0, 0.5, 1].flatMap((turn) =>
    [up - radians(pitchDown), up, up + radians(pitchUp) / 2, up + radians(pitchUp)].map((pitch) => {
      const yaw = radians(yawLimit) * turn;
      return new Vector3(Math.sin(yaw) * Math.cos(pitch), Math.sin(pitch), Math.cos(yaw) * Math.cos(pitch))
        .multiplyScalar(far)
        .add(new Vector3(...level.start.pos));
    }),
  );
}

test("nothing stands in the camera's way, and from somewhere it sees each piece of dirt", () => {
  const world = new World(level);
  const start = new Vector3(...level.start.pos);
  const places = cameras();
  for (const place of places) {
    const way = place.clone().sub(start);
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
        const way = new Vector3(block.x, block.y, block.z).add(corner).sub(place).normalize();
        return raycastBlocks(world, place, way)?.cell.equals(new Vector3(block.x, block.y, block.z));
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
