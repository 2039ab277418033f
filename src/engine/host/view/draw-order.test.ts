import type { RenderItem } from "three/src/renderers/webgl/WebGLRenderLists.js";
import { expect, test } from "vitest";
import { clearOrder, solidOrder } from "./draw-order";

const item = (id: number, more: object): RenderItem =>
  ({
    id,
    groupOrder: 0,
    renderOrder: 0,
    material: { id: 1 },
    materialVariant: 0,
    z: 0,
    ...more,
  }) as RenderItem;

const ITEMS = [
  item(1, { z: 0.5 }),
  item(2, { z: 0.2 }),
  item(3, { z: 0.2 }),
  item(4, { z: 0.1, material: { id: 2 } }),
  item(5, { z: 0.9, renderOrder: -0.1 }),
  item(6, { z: 0.3, groupOrder: -1 }),
];
const ids = (order: (a: RenderItem, b: RenderItem) => number) => [...ITEMS].sort(order).map(({ id }) => id);

test("solid things are drawn by material and then from the front, see-through ones from behind", () => {
  expect(ids(solidOrder)).toEqual([6, 5, 2, 3, 1, 4]);
  expect(ids(clearOrder)).toEqual([6, 5, 1, 2, 3, 4]);
});
