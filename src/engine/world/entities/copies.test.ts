import { BoxGeometry, Group, MeshBasicMaterial, Scene } from "three";
import { expect, test } from "vitest";
import { Copies, copyOf } from "./copies";

test("copies are drawn where they are shown in the scene", () => {
  const scene = new Scene();
  const copies = new Copies(new BoxGeometry(), new MeshBasicMaterial());
  const [one, two, three] = [1, 2, 3].map(() => {
    const owner = new Group().add(copyOf("test", () => copies));
    scene.add(owner);
    return owner;
  });
  // The first of them bring their mesh into the scene.
  scene.updateMatrixWorld();
  const drawn = () => {
    scene.updateMatrixWorld();
    return copies.count;
  };
  expect(drawn()).toBe(3);
  one.visible = false;
  expect(drawn()).toBe(2);
  // Game modes take things out of the scene that they draw themselves.
  two.removeFromParent();
  expect(drawn()).toBe(1);
  three.children[0].dispose();
  expect(drawn()).toBe(0);
});
