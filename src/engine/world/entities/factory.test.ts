import type { BufferGeometry } from "three";
import { afterAll, beforeAll, describe, expect, test, vi } from "vitest";
import type { EntityDef } from "../../level/level-def";
import { createEntities, createEntity } from "./factory";
import { Dirt } from "./fixtures";
import { Foe } from "./foe";

beforeAll(() => void vi.spyOn(console, "warn").mockImplementation(() => {}));
afterAll(() => vi.restoreAllMocks());

describe("entities", () => {
  test("unknown kinds and broken records leave no hole in the list", () => {
    const defs = ["crystal", "constructor", "moth", "heart"].map(
      (type): EntityDef => ({ type, pos: [1, 2, 3] }),
    );
    defs.push({ type: "star" } as EntityDef);
    const entities = createEntities(defs);
    expect(entities.map(({ def }) => def.type)).toEqual(["crystal", "heart"]);
    expect(entities[0].obj.position.toArray()).toEqual([1, 1.5, 3]);
    expect(createEntity(defs[2])).toBeUndefined();
  });

  test("a crystal of no known colour is a green one", () => {
    const crystal = createEntity({ type: "crystal", pos: [0, 0, 0], color: "mauve" });
    expect(crystal).toMatchObject({ color: "green" });
  });

  test("the same place always grows the same tree", () => {
    const [a, b, c] = [0, 0, 1].map((x) => {
      const tree = createEntity({ type: "deco", kind: "tree", pos: [x, 0, 0] })!;
      let corners = 0;
      tree.obj.traverse((part) => {
        if ("geometry" in part) corners = (part.geometry as BufferGeometry).getAttribute("position").count;
      });
      return corners;
    });
    expect(a).toBe(b);
    expect(a).not.toBe(c);
  });

  test("a patch of dirt shrinks, goes, and stays gone", () => {
    const dirt = new Dirt({ type: "dirt", pos: [0, 0, 0] });
    expect([dirt.sweep(), dirt.sweep(), dirt.sweep()]).toEqual([false, true, false]);
    expect(dirt.obj.visible).toBe(false);
  });

  test.each([
    [{ kind: "zombie" }, { hp: 20, height: 1.55, chase: 6, shot: null, shootRange: 8, fireRate: 0.55 }],
    [
      { kind: "zombie", boss: true },
      { hp: 250, height: 4.03, chase: 12, shot: "ring", shootRange: 13, fireRate: 0.55 },
    ],
    [
      { kind: "eye", boss: true, height: 2, hp: 9 },
      { hp: 9, height: 2, chase: 12, shot: "ring" },
    ],
    [
      { kind: "moth", shoot: "spiral" },
      { hp: 10, height: 0.68, shot: "spiral", fireRate: 9 },
    ],
  ] satisfies [Partial<EntityDef>, object][])("foe %o", (fields, wanted) => {
    const { hp, cfg, shot, shootRange, fireRate } = new Foe({ type: "foe", pos: [0, 0, 0], ...fields });
    const height = Math.round(cfg.height * 100) / 100;
    expect({ hp, height, chase: cfg.chase, shot, shootRange, fireRate }).toMatchObject(wanted);
  });

  test("a foe dies once and then fades", () => {
    const foe = new Foe({ type: "foe", kind: "bat", pos: [0, 0, 0] });
    expect([foe.hit(4), foe.hit(6), foe.hit(6)]).toEqual([false, true, false]);
    for (let t = 0; t < 0.4; t += 0.05) foe.update(0.05, 0);
    expect(foe.alive).toBe(false);
  });
});
