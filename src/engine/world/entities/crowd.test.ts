import { BoxGeometry, Group, MeshBasicMaterial, Scene } from "three";
import { expect, test } from "vitest";
import { Crowd, crowdFigure } from "./crowd";

test("a crowd draws the figures that are shown in its scene", () => {
  const scene = new Scene();
  const crowd = new Crowd(new BoxGeometry(), new MeshBasicMaterial());
  const [one, two, three] = [1, 2, 3].map(() => {
    const owner = new Group().add(crowdFigure("test", () => crowd));
    scene.add(owner);
    return owner;
  });
  // The first figures bring the crowd into the scene.
  scene.updateMatrixWorld();
  const drawn = () => {
    scene.updateMatrixWorld();
    return crowd.count;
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
