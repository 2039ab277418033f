import { Group, type InstancedMesh, Matrix4, Texture, Vector3 } from "three";
import { expect, test, vi } from "vitest";
import type { BlockEntry } from "../level/level-def";
import { BlockLook } from "./block-look";
import { SwitchingCells } from "./switching-cells";
import { World } from "./world";
import { levelOf } from "./world-for-tests";

vi.mock("../assets/art", async (original) => ({
  ...(await original<typeof import("../assets/art")>()),
  hasArt: () => true,
  artTexture: () => new Texture(),
}));

function switching(blocks: BlockEntry[]) {
  const world = new World(levelOf(blocks, { components: [{ type: "thinBlocks", skins: "dirt" }] }));
  const root = new Group();
  return { world, root, cells: new SwitchingCells(world, new BlockLook(world), root) };
}

/** Sizes of all blocks that are drawn. */
function sizes(root: Group): number[][] {
  const place = new Matrix4();
  return (root.children as InstancedMesh[]).flatMap((mesh) =>
    Array.from({ length: mesh.visible ? mesh.count : 0 }, (_, i) => {
      mesh.getMatrixAt(i, place);
      return new Vector3().setFromMatrixScale(place).toArray();
    }),
  );
}

test("a thin block that gets another picture stays thin", () => {
  const { world, root, cells } = switching([
    { type: "stone", at: [0, 0, 0] },
    { type: "stone", at: [1, 0, 0], group: "stains", skin: "dirt" },
  ]);
  const before = sizes(root);
  expect(before[0][0]).toBeCloseTo(0.22);
  const stain = world.get(1, 0, 0)!;
  stain.skin = "enamel";
  cells.setSkin(stain, "enamel");
  cells.update(0, 0);
  expect(sizes(root)).toEqual(before);
});

test("a hidden block of a group shrinks away, the others stay", () => {
  const { world, root, cells } = switching([
    { type: "stone", at: [0, 0, 0], group: "a" },
    { type: "stone", at: [2, 0, 0], group: "b" },
  ]);
  world.setGroupHidden("a", true);
  for (let i = 0; i < 100; i++) cells.update(0.05, 0);
  expect(sizes(root).map(([x]) => Math.round(x))).toEqual([0, 1]);
});

test("the barrier of a group is never seen", () => {
  const { root } = switching([{ type: "barrier", at: [0, 0, 0], group: "a" }]);
  expect(sizes(root)).toEqual([]);
});
