import {
  Group,
  InstancedMesh,
  Matrix4,
  Mesh,
  MeshBasicMaterial,
  PlaneGeometry,
  Texture,
  Vector3,
} from "three";
import { expect, test, vi } from "vitest";
import { joinCrowds } from "./crowd";

const shape = new PlaneGeometry();
const sheet = new Texture();

function makeFigure(x: number, map: Texture | null = null) {
  const part = new Mesh(shape, new MeshBasicMaterial({ map, transparent: true }));
  const root = new Group().add(part);
  root.position.x = x;
  const figure = { nearness: 0, part, parts: [part], root };
  joinCrowds(figure);
  return figure;
}

/** The meshes that the renderer draws, each in one call. */
function drawnTogether(ground: Group): InstancedMesh[] {
  const found: InstancedMesh[] = [];
  ground.updateMatrixWorld();
  ground.traverseVisible((part) => part instanceof InstancedMesh && found.push(part));
  return found;
}

function placesOf(mesh: InstancedMesh): number[] {
  const at = new Matrix4();
  return Array.from({ length: mesh.count }, (_, i) => {
    mesh.getMatrixAt(i, at);
    return new Vector3().setFromMatrixPosition(at).x;
  });
}

test("figures that look alike take one draw call, each with its own colour and frame", () => {
  const ground = new Group();
  const figures = Array.from({ length: 20 }, (_, x) => {
    const window = new Texture();
    window.source = sheet.source;
    window.offset.set(x / 32, 0.5);
    return makeFigure(x, window);
  });
  ground.add(...figures.map(({ root }) => root), makeFigure(50).root);
  figures[3].part.material.color.set("#ff0000");
  const [alike, other, ...more] = drawnTogether(ground);
  expect(more).toEqual([]);
  expect(placesOf(alike)).toEqual(figures.map((_, x) => x));
  expect(placesOf(other)).toEqual([50]);
  const { frame, tint } = alike.geometry.attributes;
  expect([tint.getX(3), tint.getY(3), tint.getY(4)]).toEqual([1, 0, 1]);
  expect([frame.getX(19), frame.getY(19)]).toEqual([19 / 32, 0.5]);
});

test("the farthest are drawn first", () => {
  const ground = new Group();
  const [near, far] = [makeFigure(1), makeFigure(2)];
  ground.add(near.root, far.root);
  near.nearness = 1;
  expect(drawnTogether(ground).map(placesOf)).toEqual([[2, 1]]);
});

test("a hidden figure isn't drawn, and one that fades is drawn by itself", () => {
  const ground = new Group();
  const [hidden, fading, plain] = [1, 2, 3].map((x) => makeFigure(x));
  hidden.root.visible = false;
  fading.part.material.opacity = 0.5;
  ground.add(fading.root, hidden.root, plain.root);
  expect(drawnTogether(ground).map(placesOf)).toEqual([[3]]);
  expect([fading.part.material.visible, plain.part.material.visible]).toEqual([true, false]);
  fading.part.material.opacity = 1;
  const [all] = drawnTogether(ground);
  expect([placesOf(all), (all.material as MeshBasicMaterial).opacity]).toEqual([[2, 3], 1]);
});

test("a figure that has moved is drawn in its new place, and the last one leaves nothing behind", () => {
  const [here, there] = [new Group(), new Group()];
  const [one, two] = [makeFigure(1), makeFigure(2)];
  here.add(one.root, two.root);
  const [mesh] = drawnTogether(here);
  const freed = vi.fn();
  mesh.addEventListener("dispose", freed);
  mesh.geometry.addEventListener("dispose", freed);
  (mesh.material as MeshBasicMaterial).addEventListener("dispose", freed);
  there.add(one.root);
  expect([here, there].map((ground) => drawnTogether(ground).map(placesOf))).toEqual([[[2]], [[1]]]);
  expect(freed).not.toHaveBeenCalled();
  two.root.removeFromParent();
  expect(here.children).toEqual([]);
  expect(freed).toHaveBeenCalledTimes(3);
});
