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

/** Copies, or corners of what is one of a kind, for each call that draws something. */
function drawn(ground: Group): string[] {
  const found: string[] = [];
  ground.updateMatrixWorld();
  ground.traverseVisible((part) => {
    if (part instanceof InstancedMesh) found.push(`${part.count} alike`);
    else if (part instanceof Mesh) found.push(`${part.geometry.getAttribute("position").count} corners`);
  });
  return found;
}

test("plants of a stretch take two calls, and what is far away one of its own", () => {
  const ground = new Group();
  for (let x = 0; x < 9; x++) plant(ground, x, bush);
  plant(ground, 9);
  plant(ground, 10);
  plant(ground, 90);
  expect(drawn(ground)).toEqual(["9 alike", "48 corners", "24 corners"]);
});

test("whoever is hidden or moved is drawn by himself from then on", () => {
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

test("the last one to go leaves nothing behind", () => {
  const ground = new Group();
  const plants = [plant(ground, 1), plant(ground, 2)];
  drawn(ground);
  const freed = vi.fn();
  ground.traverseVisible((part) => part instanceof Mesh && part.geometry.addEventListener("dispose", freed));
  // Hidden ones count as well.
  plants[0].root.visible = false;
  drawn(ground);
  for (const { root } of plants) root.removeFromParent();
  expect(ground.children).toEqual([]);
  expect(freed).toHaveBeenCalled();
});
