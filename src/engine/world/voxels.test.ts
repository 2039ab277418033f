import { expect, test } from "vitest";
import { makeRng } from "../core/random";
import { addTree, VoxelBatch } from "./voxels";

test("faces between equal neighbours are left out, and the others stay", () => {
  const pair = new VoxelBatch();
  pair.add(0, 0, 0, 0.25, "#ff0000");
  pair.add(0, 0.25, 0, 0.25, "#00ff00");
  expect(pair.faces().count).toBe(10);
  pair.add(0.1875, 0, 0, 0.125, "#0000ff");
  expect(pair.faces().count).toBe(16);
  expect(new VoxelBatch().buildCulled().geometry.getIndex()!.count).toBe(0);
});

test("merged faces look outward", () => {
  const batch = new VoxelBatch();
  batch.add(1, 2, 3, [1, 2, 3], "#ffffff");
  const geometry = batch.buildCulled().geometry;
  const at = geometry.getAttribute("position");
  const normals = geometry.getAttribute("normal");
  const index = geometry.getIndex()!;
  for (let i = 0; i < index.count; i += 3) {
    const [a, b, c] = [0, 1, 2].map((k) => index.getX(i + k)) as [number, number, number];
    const ab = [at.getX(b) - at.getX(a), at.getY(b) - at.getY(a), at.getZ(b) - at.getZ(a)] as const;
    const ac = [at.getX(c) - at.getX(a), at.getY(c) - at.getY(a), at.getZ(c) - at.getZ(a)] as const;
    const turn = [
      ab[1] * ac[2] - ab[2] * ac[1],
      ab[2] * ac[0] - ab[0] * ac[2],
      ab[0] * ac[1] - ab[1] * ac[0],
    ] as const;
    const facing = turn[0] * normals.getX(a) + turn[1] * normals.getY(a) + turn[2] * normals.getZ(a);
    expect(facing).toBeGreaterThan(0);
  }
});

test("the same seed grows the same tree", () => {
  const [one, other] = [5, 5].map((seed) => {
    const batch = new VoxelBatch();
    addTree(batch, 0, 0, 0, makeRng(seed));
    return batch;
  });
  expect(one).toEqual(other);
});

test("the crown of a tree has no holes through which one can look in", () => {
  for (let seed = 1; seed <= 40; seed++) {
    const batch = new VoxelBatch();
    addTree(batch, 0, 0, 0, makeRng(seed));
    const normals = batch.faces().geometry().getAttribute("normal");
    // A closed shape has as many faces that look up as look down.
    let upward = 0;
    for (let i = 0; i < normals.count; i++) upward += Math.sign(normals.getY(i));
    expect(upward, `seed ${seed}`).toBe(0);
  }
});
