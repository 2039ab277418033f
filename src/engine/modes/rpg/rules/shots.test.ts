import { expect, test } from "vitest";
import { addArea, shoot, updateAreas, updateProjs } from "./shots";
import { spawnMob } from "./spawn";
import { DATA, gridOf, valleyWith } from "./valley-for-tests";
import type { Valley } from "./valley-record";
import type { RpgUnit } from "./world";

const FRAME = 1 / 60;

function monster(v: Valley, x: number, z: number): RpgUnit {
  return Object.assign(spawnMob(v, "besouro", x, z, 1)!, { hp: 10_000, maxHp: 10_000, armor: 0 });
}
const lost = (unit: RpgUnit) => 10_000 - unit.hp;

const arrow = (from: RpgUnit) =>
  ({
    from,
    dirX: 1,
    dirZ: 0,
    speed: 12,
    range: 10,
    dmg: { dmg: 100, crit: false },
    faction: from.faction,
    color: "#ffffff",
    el: "raio",
  }) as const;

/** Lets all shots fly to their end, and gives the seconds that it took. */
function fly(v: Valley): number {
  let frames = 0;
  for (; v.projs.length > 0; frames++) updateProjs(v, FRAME);
  return frames * FRAME;
}

test("a shot hits the first body, and a piercing one hits all of them once", () => {
  const v = valleyWith();
  const row = [2, 2.3, 4].map((x) => monster(v, x, 0));
  shoot(v, arrow(v.heroUnit!));
  fly(v);
  expect(row.map(lost)).toEqual([100, 0, 0]);
  shoot(v, { ...arrow(v.heroUnit!), pierce: true });
  expect(fly(v)).toBeCloseTo(10 / 12, 1);
  expect(row.map(lost)).toEqual([200, 100, 100]);
  shoot(v, { ...arrow(v.heroUnit!), range: 0 });
  updateProjs(v, FRAME);
  expect(v.projs).toEqual([]);
});

test("a fast shot hits everybody whom it grazes, in slow frames too", () => {
  const v = valleyWith();
  const row = [2, 2.3, 2.6, 2.9, 3.2].map((x) => monster(v, x, 0.4));
  shoot(v, { ...arrow(v.heroUnit!), speed: 18, pierce: true });
  while (v.projs.length > 0) updateProjs(v, 1 / 20);
  expect(row.map(lost)).toEqual([100, 100, 100, 100, 100]);
});

test("a blast doesn't hit the target of its shot again, and walls stop it", () => {
  const v = valleyWith({ grid: gridOf(20, [[6, 5]]) });
  const [struck, near, far] = [monster(v, 3, 0), monster(v, 4, 1), monster(v, 8, 0)];
  const skill = { ...DATA.skills.get("bola_fogo")!, explode: 2 };
  shoot(v, { ...arrow(v.heroUnit!), skill });
  fly(v);
  expect([struck, near, far].map(lost)).toEqual([100, 60, 0]);
  const behind = monster(v, 8, 5);
  v.heroUnit!.z = 5;
  shoot(v, arrow(v.heroUnit!));
  fly(v);
  expect(lost(behind)).toBe(0);
});

test("shots of monsters stop at the town, and the hero's shots don't", () => {
  const town = { ...DATA.zones[0], safe: true, count: 0, rect: [0, -9, 6, 9] as const };
  const v = valleyWith({ data: { ...DATA, zones: [town], bosses: [] }, places: { startX: 3 } });
  const archer = monster(v, 8, 0);
  const end = (from: RpgUnit, dirX: number) => {
    shoot(v, { ...arrow(from), dirX, range: 9 });
    const [shot] = v.projs;
    fly(v);
    return shot.x;
  };
  expect(end(archer, -1)).toBeCloseTo(6.5, 0);
  v.heroUnit!.x = 1;
  archer.z = 9;
  expect(end(v.heroUnit!, 1)).toBeCloseTo(10.4, 0);
});

test("damaging areas strike at once and then regularly, but a trap must first become active", () => {
  const v = valleyWith();
  const place = { x: 3, z: 0, dmg: 10, faction: 0, color: "#ffffff" } as const;
  const unit = monster(v, 3, 0);
  addArea(v, { ...place, r: 3, life: 3, tick: 0.25, el: "fisico", kind: "rain" });
  while (v.areas.length > 0) updateAreas(v, FRAME);
  expect(lost(unit)).toBe(120);

  const aside = monster(v, 3, 2);
  addArea(v, { ...place, r: 0.9, life: 8, tick: 0, el: "raio", kind: "trap" });
  for (let t = 0; t < 0.28; t += FRAME) updateAreas(v, FRAME);
  expect(lost(aside)).toBe(0);
  for (let t = 0; t < 0.1; t += FRAME) updateAreas(v, FRAME);
  expect([lost(unit), lost(aside), v.areas.length]).toEqual([130, 10, 0]);
});
