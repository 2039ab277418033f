import { BoxGeometry, Group, type Material, Mesh, MeshToonMaterial, Vector3 } from "three";
import { expect, test } from "vitest";
import { valleyWith } from "../rules/valley-for-tests";
import { SeeThroughTrees } from "./see-through-trees";

test("a tree thins out while somebody stands behind it, and no other tree does", () => {
  const v = valleyWith();
  const hero = v.heroUnit!;
  const shared = new MeshToonMaterial();
  const plant = (x: number) => {
    const mesh = new Mesh(new BoxGeometry(2, 3, 2), shared);
    mesh.position.set(x, 2, 0);
    return new Group().add(mesh);
  };
  const trees = [plant(0), plant(8)];
  const seeThroughTrees = new SeeThroughTrees(v, trees);
  const opacities = () => trees.map(({ children: [mesh] }) => ((mesh as Mesh).material as Material).opacity);
  const look = (x: number, z: number) => {
    Object.assign(hero, { x, z });
    for (let i = 0; i < 60; i++) seeThroughTrees.update(1 / 60, Math.PI / 4, 0.84, new Vector3(x, 1, z));
    return opacities().map((opacity) => Math.round(10 * opacity) / 10);
  };
  expect(look(1.5, 1.5)).toEqual([1, 1]);
  expect(look(-1.2, -1.2)).toEqual([0.3, 1]);
  expect(look(1.5, 1.5)).toEqual([1, 1]);
  expect(shared.opacity).toBe(1);
});
