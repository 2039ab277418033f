import { expect, test, vi } from "vitest";
import { updateUnits } from "./behaviour";
import { bossSkill } from "./boss-skills";
import { hurt } from "./harm";
import { hitBy } from "./hits";
import { spawnAlly, spawnMob } from "./spawn";
import { runWaits } from "./state";
import { dist, playAnim } from "./units";
import { stepValley } from "./valley";
import { DATA, gridOf, valleyWith } from "./valley-for-tests";
import type { Valley } from "./valley-record";
import type { RpgUnit } from "./world";

type Options = NonNullable<Parameters<typeof valleyWith>[0]>;

/** Gives a valley without towns, which monsters can't enter, and without monsters of its own. */
const field = (options: Options = {}) => valleyWith({ data: { ...DATA, zones: [], bosses: [] }, ...options });

function play(v: Valley, seconds: number): void {
  for (let i = 0; i < Math.round(seconds * 60); i++) stepValley(v, 1 / 60);
}

test("a monster that sees the hero calls its pack, and one that is only hit doesn't", () => {
  const v = field();
  // Only the first monster is close enough to see the hero.
  const [seer, near, far] = [6, 10.5, 15].map((x) => spawnMob(v, "besouro", x, 0, 1)!);
  updateUnits(v, 0.01);
  expect([seer.target, near.target, far.target]).toEqual([v.heroUnit, v.heroUnit, null]);

  const quiet = field();
  const [hit, other] = [15, 17].map((x) => spawnMob(quiet, "besouro", x, 0, 1)!);
  hitBy(quiet, hit, { dmg: 1, crit: false }, "raio");
  updateUnits(quiet, 0.01);
  expect([hit.target, other.target]).toEqual([quiet.heroUnit, null]);
});

test("a monster that strolls between walls or beside a town doesn't walk on the spot", () => {
  const walls = [-2, 0, 2].flatMap((z) => [14, 15, 16, 17].map((x): [number, number] => [x, z]));
  const town = { ...DATA, zones: DATA.zones.filter(({ safe }) => safe), bosses: [] };
  for (const v of [field({ grid: gridOf(20, walls) }), valleyWith({ data: town })]) {
    const unit = spawnMob(v, "besouro", 16, 1, 1)!;
    let spent = 0;
    for (let i = 0; i < 3600; i++) {
      const { x, z } = unit;
      play(v, 1 / 60);
      if (unit.pose.anim === "run" && Math.hypot(unit.x - x, unit.z - z) < 0.002) spent++;
    }
    expect(spent).toBeLessThan(60);
  }
});

test("monsters don't chase anybody for ever, and heal at home", () => {
  const v = field({ grid: gridOf(40) });
  const unit = spawnMob(v, "besouro", 25, 0, 1)!;
  Object.assign(unit, { x: 1, hp: 1, target: v.heroUnit, aggro: true });
  v.selected = unit;
  updateUnits(v, 0.01);
  expect([unit.target, unit.returning, v.selected]).toEqual([null, true, null]);
  play(v, 20);
  expect(unit.hp).toBe(unit.maxHp);
  expect(Math.abs(unit.x - 25)).toBeLessThan(7);
});

test("a hero who stands in its way doesn't keep a monster from going home", () => {
  const v = field({ grid: gridOf(40) });
  const unit = spawnMob(v, "besouro", -15, 0, 1)!;
  Object.assign(unit, { x: 1, returning: true });
  play(v, 4);
  expect(unit.x).toBeLessThan(-2);
});

test("archers keep their distance and shoot from there", () => {
  const v = field({ grid: gridOf(40) });
  v.cheat.god = true;
  const archer = spawnMob(v, "arqueiro_osso", 2, 0, 1)!;
  updateUnits(v, 0.1);
  expect(archer.x).toBeGreaterThan(2);
  expect(archer.windup).toBe(0);
  const { hp } = v;
  play(v, 6);
  expect(dist(archer, v.heroUnit!)).toBeGreaterThan(2.9);
  expect(v.hp).toBeLessThan(hp);
});

test("an archer who can't go farther back stays at the edge of his ground", () => {
  const v = field({ grid: gridOf(40) });
  const archer = spawnMob(v, "arqueiro_osso", 2, 0, 1)!;
  v.cheat.god = true;
  for (let i = 0; i < 1200; i++) {
    v.heroUnit!.x = archer.x - 1;
    v.heroUnit!.z = archer.z;
    stepValley(v, 1 / 60);
    expect(archer.returning).toBe(false);
  }
  expect(archer.x).toBeGreaterThan(12);
});

test("a badly hurt coward flees once, and comes back healed", () => {
  const [mobId, def] = [...DATA.monsters].find(([, { flee }]) => flee)!;
  const v = field();
  v.cheat.god = true;
  const unit = spawnMob(v, mobId, 3, 0, 1)!;
  unit.target = v.heroUnit;
  unit.hp = 0.9 * def.flee! * unit.maxHp;
  updateUnits(v, 0.01);
  expect(unit.fleeT).toBeGreaterThanOrEqual(3);
  for (let i = 0; i < 60; i++) updateUnits(v, 1 / 60);
  expect(unit.x).toBeGreaterThan(4);
  Object.assign(unit, { fleeT: 0, fled: true, target: v.heroUnit });
  updateUnits(v, 0.01);
  expect(unit.fleeT).toBe(0);
});

test("a slowed monster walks half as fast, but strikes as often", () => {
  const way = (slowK: number) => {
    const v = field();
    const unit = spawnMob(v, "besouro", 6, 0, 1)!;
    Object.assign(unit, { cd: 2, slow: slowK && 9, slowK, target: v.heroUnit });
    for (let i = 0; i < 30; i++) updateUnits(v, 1 / 60);
    expect(unit.cd).toBeCloseTo(1.5);
    return 6 - unit.x;
  };
  expect(way(0.5)).toBeCloseTo(way(0) / 2);
});

test("a boss calls up to six, and then only shouts", () => {
  const bossShout = vi.fn();
  const v = valleyWith({ stage: { bossShout } });
  const [mobId] = [...DATA.monsters].find(([, { boss, summon }]) => boss && summon)!;
  const boss = spawnMob(v, mobId, 5, 0, 3)!;
  Object.assign(boss, { def: { ...boss.def, skill: "summon" } });
  const helpers = () => v.units.filter(({ zone }) => zone === `boss:${boss.id}`);
  for (const count of [3, 6, 6]) {
    bossSkill(v, boss, v.heroUnit!);
    expect(helpers()).toHaveLength(count);
  }
  expect(bossShout).toHaveBeenCalledTimes(3);
  expect(helpers()[0]).toMatchObject({ lvl: 3, target: v.heroUnit });
});

test("a boss's charge strikes whoever stays in its red ring, and nobody beside it", () => {
  const charge = (aside: number) => {
    const ring = vi.fn();
    const v = field({ stage: { ring } });
    const boss = spawnMob(v, "lorde_sapo", 6, 0, 1)!;
    bossSkill(v, boss, v.heroUnit!);
    v.heroUnit!.z = aside * ring.mock.lastCall![2];
    for (let i = 0; i < 60; i++) runWaits(v, 1 / 60);
    return v.hp < v.st.maxHp;
  };
  expect([charge(0.95), charge(1.05)]).toEqual([true, false]);
});

test("a boss's charge stuns a hero whom it hits, and not one who has dodged it", () => {
  const charge = (dodging: boolean) => {
    const v = field();
    const [mobId] = [...DATA.monsters].find(([, { boss }]) => boss)!;
    const boss = spawnMob(v, mobId, 4, 0, 1)!;
    Object.assign(boss, { def: { ...boss.def, skill: "dash" } });
    v.cheat.god = true;
    v.dodgeT = dodging ? 9 : 0;
    bossSkill(v, boss, v.heroUnit!);
    for (let i = 0; i < 60; i++) runWaits(v, 1 / 60);
    expect(boss.x).toBeLessThan(0);
    return [v.heroUnit!.stun, v.hp < v.st.maxHp];
  };
  expect(charge(false)).toEqual([0.6, true]);
  expect(charge(true)).toEqual([0, false]);
});

test("a boss's charge doesn't leave its own ground", () => {
  const v = field({ grid: gridOf(40) });
  const [mobId] = [...DATA.monsters].find(([, { ai, chase }]) => ai === "boss" && !chase)!;
  const boss = spawnMob(v, mobId, 12, 0, 1)!;
  Object.assign(boss, { x: 4, def: { ...boss.def, skill: "dash" } });
  v.cheat.god = true;
  bossSkill(v, boss, v.heroUnit!);
  for (let i = 0; i < 60; i++) runWaits(v, 1 / 60);
  expect(boss.x).toBeLessThan(-1.6);
  expect(boss.x).toBeGreaterThan(-2.01);
});

test("a companion follows, fights beside the hero, and waits while he lies dead", () => {
  const v = field({ grid: gridOf(40) });
  const ally = spawnAlly(v, "bigodes")!;
  ally.x = 15;
  updateUnits(v, 0.01);
  expect(dist(ally, v.heroUnit!)).toBeLessThan(1.5);
  const foe: RpgUnit = Object.assign(spawnMob(v, "boneco", 4, 0, 1)!, { hp: 500, maxHp: 500 });
  play(v, 2);
  expect(foe.hp).toBeLessThan(500);
  hurt(v, v.heroUnit!, 9999, "fogo");
  ally.x = 3;
  playAnim(ally, "run");
  updateUnits(v, 0.5);
  expect([ally.x, ally.pose.anim]).toEqual([3, "idle"]);
});

test("a helper who shoots walks round a wall to hit what only the hero sees", () => {
  const wall = [1, 2, 3, 4].map((z): [number, number] => [3, z]);
  const v = field({ grid: gridOf(20, wall) });
  const archer = spawnAlly(v, "arqueiro_osso")!;
  Object.assign(archer, { x: 2, z: 3 });
  const foe = Object.assign(spawnMob(v, "boneco", 5, 0, 1)!, { hp: 500, maxHp: 500 });
  play(v, 3);
  expect(foe.hp).toBeLessThan(500);
});

test("a training dummy heals three seconds after the last blow", () => {
  const v = valleyWith({ test: true });
  const dummy = spawnMob(v, "boneco", 4, 0, 1)!;
  hitBy(v, dummy, { dmg: 1e6, crit: false }, "fisico");
  expect([dummy.dead, dummy.hp]).toEqual([false, 1]);
  play(v, 2.9);
  expect(dummy.hp).toBe(1);
  play(v, 0.2);
  expect(dummy.hp).toBe(dummy.maxHp);
});
