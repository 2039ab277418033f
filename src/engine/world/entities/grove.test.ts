import { BoxGeometry, Group, InstancedMesh, Mesh } from "three";
import { expect, test, vi } from "vitest";
import { joinGrove } from "./grove";

const bush = new BoxGeometry();

function plant(ground: Group, x: number, shape = new BoxGeometry()): { root: Group; part: Mesh } {
  const part = new Mesh(shape);
  const root = new Group().add(part);
  root.position.x = x;
  joinGrove(root, part, shape);
  ground.add(root);
  return { part, root };
}

/** Gives a line for each draw call: the number of copies, or the number of corners of a merged mesh. */
function drawn(ground: Group): string[] {
  const found: string[] = [];
  ground.updateMatrixWorld();
  ground.traverseVisible((part) => {
    if (part instanceof InstancedMesh) found.push(`${part.count} alike`);
    else if (part instanceof Mesh) found.push(`${part.geometry.getAttribute("position").count} corners`);
  });
  return found;
}

test("all plants of a stretch of ground take two draw calls, and a far one takes its own", () => {
  const ground = new Group();
  for (let x = 0; x < 9; x++) plant(ground, x, bush);
  plant(ground, 9);
  plant(ground, 10);
  plant(ground, 90);
  expect(drawn(ground)).toEqual(["9 alike", "48 corners", "24 corners"]);
});

test("a dense field is drawn in smaller squares than a stretch", () => {
  const ground = new Group();
  const fine = new BoxGeometry(1, 1, 1, 60, 60, 1);
  for (const x of [1, 2, 12]) plant(ground, x, fine);
  const corners = fine.getAttribute("position").count;
  expect(drawn(ground)).toEqual([`${2 * corners} corners`, `${corners} corners`]);
});

test("a plant that is hidden or moved is drawn on its own from then on", () => {
  const ground = new Group();
  const [one, two] = [plant(ground, 1), plant(ground, 2)];
  plant(ground, 3);
  expect(drawn(ground)).toEqual(["72 corners"]);
  one.root.visible = false;
  expect(drawn(ground)).toEqual(["48 corners"]);
  one.root.visible = true;
  two.root.position.y = 1;
  expect(drawn(ground).sort()).toEqual(["24 corners", "24 corners", "24 corners"]);
});

test("when the last plant has gone, its meshes are freed", () => {
  const ground = new Group();
  const plants = [plant(ground, 1), plant(ground, 2)];
  drawn(ground);
  const freed = vi.fn();
  ground.traverseVisible((part) => part instanceof Mesh && part.geometry.addEventListener("dispose", freed));
  // Hidden plants are members of the grove, too.
  plants[0].root.visible = false;
  drawn(ground);
  for (const { root } of plants) root.removeFromParent();
  expect(ground.children).toEqual([]);
  expect(freed).toHaveBeenCalled();
});
