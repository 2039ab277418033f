import { Group, Vector3 } from "three";
import { afterAll, beforeAll, expect, test, vi } from "vitest";
import type { EntityDef } from "../../level/level-def";
import { levelOf } from "../../world/world-for-tests";
import { CampaignMap, type MapLevel } from "./campaign-map";
import { dropUnusedIslands, MAP_LEVEL } from "./map-level";

// The ground is drawn on canvases, which exist only in a browser.
vi.mock("../../world/world-renderer", () => ({
  WorldRenderer: class {
    readonly root = new Group();
    update(): void {}
  },
}));

const level = (index: number, locked: boolean): MapLevel => ({
  def: levelOf([]),
  index,
  locked,
  stars: 0,
  starsTotal: 0,
});
const campaign = (...locks: boolean[]) => locks.map((locked, i) => level(i, locked));

// No pictures are loaded here, so each figure is a plain block and warns about it.
beforeAll(() => void vi.spyOn(console, "warn").mockImplementation(() => {}));
afterAll(() => vi.restoreAllMocks());

test("islands without a place in the map's level lie in a zigzag", () => {
  const map = new CampaignMap(campaign(false, true, false), 7, MAP_LEVEL);
  expect(map.centers).toEqual([new Vector3(0, 0.5, 3), new Vector3(9, 0.5, -4), new Vector3(18, 0.5, 3)]);
  expect(map.selected).toBe(2);
  expect(map.lumo.root.position).toEqual(map.top(2));
});

test("the hero walks over every island on the way, and never to a locked one", () => {
  const map = new CampaignMap(campaign(false, false, false, true), 0, MAP_LEVEL);
  expect([map.go(3), map.go(4), map.go(-1), map.go(0), map.walking]).toEqual([
    false,
    false,
    false,
    true,
    false,
  ]);
  expect(map.go(2)).toBe(true);
  let nearest = Infinity;
  let seconds = 0;
  for (; map.walking; seconds += 0.01) {
    // While the hero walks, another goal is ignored.
    expect(map.go(0)).toBe(true);
    map.update(0.01, 0);
    nearest = Math.min(nearest, map.lumo.root.position.distanceTo(map.top(1)));
  }
  expect(nearest).toBeLessThan(0.1);
  expect([map.selected, map.at]).toEqual([2, 2]);
  expect(map.lumo.root.position).toEqual(map.top(2));
  expect(seconds).toBeGreaterThan(3);
  expect(seconds).toBeLessThan(4);
});

test("islands without a level lose their ground and props, but keep their place, and the others keep their look", () => {
  const node = (number: number, x: number): EntityDef => ({ type: "node", level: number, pos: [x, 1, 0] });
  const nodes = [node(1, 0), node(2, 12)];
  const map = levelOf([{ from: [-1, 0, 0], to: [14, 0, 0], type: "grass", skin: "sand" }], {
    entities: [...nodes, { type: "deco", pos: [1, 1, 0] }, { type: "deco", pos: [11, 1, 0] }],
  });
  const { blocks, entities } = dropUnusedIslands(map, nodes, [nodes[1]]);
  expect(blocks.map(({ at }) => at?.[0])).toEqual([-1, 0, 1, 2, 3, 4, 5, 6]);
  expect(blocks[0]).toMatchObject({ type: "grass", skin: "sand" });
  expect(entities.map(({ type, pos }) => [type, pos[0]])).toEqual([
    ["node", 0],
    ["node", 12],
    ["deco", 1],
  ]);
});
