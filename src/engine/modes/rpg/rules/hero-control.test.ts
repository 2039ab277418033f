import { expect, test, vi } from "vitest";
import { useScroll } from "./consumables";
import { giveOrder, interactNear } from "./hero-control";
import { basicEquip, stackItem } from "./items";
import { spawnMob } from "./spawn";
import { stepValley } from "./valley";
import { DATA, gridOf, valleyWith } from "./valley-for-tests";
import type { Valley } from "./valley-record";

type Options = NonNullable<Parameters<typeof valleyWith>[0]>;

/** Gives a valley without towns, which monsters can't enter, and without monsters of its own. */
const field = (options: Options = {}) => valleyWith({ data: { ...DATA, zones: [], bosses: [] }, ...options });

function play(v: Valley, seconds: number): void {
  for (let i = 0; i < Math.round(seconds * 60); i++) stepValley(v, 1 / 60);
}
const wall = (x: number): [number, number][] => Array.from({ length: 41 }, (_, i) => [x, i - 20]);

test("a click on a wall ends where the wall is", () => {
  const v = field({ grid: gridOf(20, wall(5)) });
  giveOrder(v, { type: "move", x: 5, z: 0 }, true);
  play(v, 3);
  expect([v.order, v.heroUnit!.pose.anim]).toEqual([null, "idle"]);
  expect(v.heroUnit!.x).toBeGreaterThan(3.9);
  // The order is over, so it doesn't keep the hero from reading.
  useScroll(v);
  play(v, 1.2);
  expect(v.portals).not.toBeNull();
});

test("no steering leads through a wall, and the hero slides along it into the corner", () => {
  const ring = [-3, 3].flatMap((x) => [...wall(x), ...wall(x).map(([a, b]): [number, number] => [b, a])]);
  for (const [moveX, moveZ] of [
    [1, 0],
    [-1, 0],
    [0, 1],
    [0, -1],
    [0.6, -0.8],
  ]) {
    const v = field({ grid: gridOf(20, ring) });
    Object.assign(v.commands, { moveX, moveZ });
    play(v, 3);
    const { x, z } = v.heroUnit!;
    expect([Math.round(x), Math.round(z)]).toEqual([2 * Math.sign(moveX), 2 * Math.sign(moveZ)]);
  }
});

test("after a click into a thick wall the hero stands before it, and doesn't run on the spot", () => {
  const v = field({ grid: gridOf(20, [5, 6, 7].flatMap(wall)) });
  giveOrder(v, { type: "move", x: 5.8, z: 3.1 }, true);
  play(v, 3);
  const { pose, x, z } = v.heroUnit!;
  expect([v.order, pose.anim, Math.round(x), Math.round(z)]).toEqual([null, "idle", 4, 3]);
});

test("steering by keys ends an order, and the reading of a scroll", () => {
  const v = field();
  giveOrder(v, { type: "move", x: 9, z: 0 }, true);
  play(v, 0.5);
  v.commands.moveZ = 1;
  play(v, 0.1);
  expect([v.order, v.heroUnit!.path]).toEqual([null, []]);
  v.commands.moveZ = 0;
  useScroll(v);
  v.commands.moveZ = 1;
  play(v, 2);
  expect([v.portals, v.hero.scrolls]).toEqual([null, 1]);
});

test("the player's choice decides how long an attack lasts", () => {
  const fight = (auto: "off" | "target" | "chain") => {
    const v = field();
    Object.assign(v, { prefs: { ...v.prefs, auto } });
    const [first, second] = [2, 5].map((x) =>
      Object.assign(spawnMob(v, "besouro", x, 0, 1)!, { hp: 3, maxHp: 3, stun: 99 }),
    );
    const { x, z } = first;
    v.cheat.god = true;
    v.st.dmg = [0, 0];
    first.hp = 12;
    giveOrder(v, { type: "attack", x, z, unit: first! }, true);
    play(v, 8);
    return [first.dead, second.dead];
  };
  expect([fight("off"), fight("target"), fight("chain")]).toEqual([
    [false, false],
    [true, false],
    [true, true],
  ]);
});

test("the hero walks to a plant and picks it, and by a key he picks the ore beside him", () => {
  const nodes = ["erva", "minerio"].map((item, i) => ({ item, x: 5 - i, z: 0, ready: true, t: 0 }));
  const v = field({ places: { nodes } });
  giveOrder(v, { type: "gather", x: 5, z: 0, node: nodes[0] }, true);
  play(v, 3);
  interactNear(v);
  const bag = v.hero.inv.map((item) => item?.base);
  expect(bag).toEqual(expect.arrayContaining(["erva", "minerio"]));
  expect([v.order, ...nodes.map(({ ready }) => ready)]).toEqual([null, false, false]);
});

test("a roll ends at a wall, and the next one has to wait", () => {
  const v = valleyWith({ grid: gridOf(20, wall(2)) });
  v.heroUnit!.pose.facingX = 1;
  v.heroUnit!.pose.facingZ = 0;
  v.commands.dodge = true;
  stepValley(v, 1 / 60);
  expect(v.dodgeT).toBeGreaterThan(0.2);
  play(v, 0.5);
  expect(v.heroUnit!.x).toBeGreaterThan(0.8);
  expect(v.heroUnit!.x).toBeLessThan(1.21);
  expect(v.dodgeT).toBe(0);
  v.heroUnit!.pose.facingX = -1;
  play(v, 0.5);
  expect(v.heroUnit!.x).toBeGreaterThan(0);
  play(v, 0.5);
  expect(v.heroUnit!.x).toBeLessThan(-1);
});

test("the nearest thing is used, but people come before things", () => {
  const open = vi.fn();
  const npc = { id: "avela", x: 1, z: 0, facingX: 0, facingZ: 1, look: "", name: "" };
  const v = valleyWith({
    stage: { open },
    places: { npcs: [npc], stash: [-1, 0], waypoints: [{ name: "a", x: 0, z: 3 }] },
  });
  interactNear(v);
  expect(open).toHaveBeenLastCalledWith("dialog", "avela");
  v.heroUnit!.x = -0.2;
  interactNear(v);
  expect(open).toHaveBeenLastCalledWith("stash");
  const item = stackItem(v, "portal", 1);
  v.loot.push({ x: 0, z: 0, item, gold: 0, quest: "" });
  interactNear(v);
  expect([v.loot.length, v.hero.scrolls]).toEqual([0, 2]);
  // A sword that the full bag can't take doesn't come before the character beside it.
  const toast = vi.spyOn(v.stage, "toast");
  const sword = { x: 0.2, z: 0, item: basicEquip(v, "espada"), gold: 0, quest: "" };
  v.hero.inv.fill(stackItem(v, "minerio"));
  v.loot.push(sword);
  v.heroUnit!.x = 0.2;
  interactNear(v);
  expect(open).toHaveBeenLastCalledWith("dialog", "avela");
  expect(toast).not.toHaveBeenCalled();
  // Neither does a potion when the belt is full as well.
  const potion = { x: 0.2, z: 0, item: stackItem(v, "pocao_vida"), gold: 0, quest: "" };
  v.hero.belt.hp = DATA.rules.potionMax;
  v.loot.push(potion);
  open.mockClear();
  interactNear(v);
  expect(open).toHaveBeenLastCalledWith("dialog", "avela");
  v.loot.pop();
  sword.x = v.heroUnit!.x = 8;
  interactNear(v);
  expect(toast).toHaveBeenCalledOnce();
  v.heroUnit!.x = 0;
  v.heroUnit!.z = 1.5;
  interactNear(v);
  expect(open).toHaveBeenLastCalledWith("waypoints");
  open.mockClear();
  v.heroUnit!.z = 10;
  interactNear(v);
  expect(open).not.toHaveBeenCalled();
});
