import { expect, test, vi } from "vitest";
import { updateUnits } from "./behaviour";
import { hurt, kill, respawnHero } from "./harm";
import { travel } from "./hero-control";
import type { RpgHero } from "./hero-record";
import { gainXp } from "./heroes";
import { castSkill } from "./skills";
import { spawnMob } from "./spawn";
import { runWaits } from "./state";
import { startHero, stepValley } from "./valley";
import { DATA, valleyWith } from "./valley-for-tests";

test("armour, dodging and allies change the damage of a blow", () => {
  const popup = vi.fn();
  const v = valleyWith({ stage: { popup } });
  v.st.armor = 100;
  v.st.maxHp = 500;
  v.hp = 500;
  const hero = v.heroUnit!;
  const attacker = spawnMob(v, "besouro", 2, 0, 5)!;
  const suffered = (el: "fisico" | "fogo") => {
    const before = v.hp;
    hurt(v, hero, 30, el, attacker);
    return before - v.hp;
  };
  expect([suffered("fisico"), suffered("fogo")]).toEqual([15, 30]);
  v.dodgeT = 0.2;
  expect([suffered("fogo"), popup.mock.calls.length]).toEqual([0, 2]);
  const ally = spawnMob(v, "bigodes", 2, 0, 5)!;
  const { hp } = ally;
  hurt(v, ally, 30, "fisico", attacker);
  expect(hp - ally.hp).toBe(24);
});

test("who begins, wakes or travels to a place beside a monster has a moment to look round", () => {
  // Outside the town, where monsters may strike.
  const v = valleyWith({ places: { startX: 18, fixedMobs: [{ mob: "lorde_sapo", x: 19, z: 0 }] } });
  const expectAMoment = () => {
    const pass = (seconds: number) => {
      for (let i = 0; i < 60 * seconds; i++) stepValley(v, 1 / 60);
    };
    v.hp = v.st.maxHp;
    pass(2.5);
    expect(v.hp).toBe(v.st.maxHp);
    expect(v.units.filter(({ target }) => target)).toEqual([]);
    pass(4);
    expect(v.hp).toBeLessThan(v.st.maxHp);
  };
  startHero(v, v.hero);
  expectAMoment();
  hurt(v, v.heroUnit!, 1e6, "fogo");
  respawnHero(v);
  expectAMoment();
  travel(v, { name: "gate", x: 16.5, z: -1.5 });
  expectAMoment();
});

test("poison ends a potion's healing", () => {
  const v = valleyWith();
  v.potHeal = { t: 1, rate: 5 };
  hurt(v, v.heroUnit!, 1, "fogo");
  expect(v.potHeal.t).toBe(1);
  hurt(v, v.heroUnit!, 1, "veneno");
  expect(v.potHeal.t).toBe(0);
});

test("a monster gives less experience, the higher the hero's level is", () => {
  const learned = (heroLevel: number, level: number, champion = false) => {
    const monsters = new Map(DATA.monsters).set("besouro", { ...DATA.monsters.get("besouro")!, xp: 10 });
    const v = valleyWith({ data: { ...DATA, monsters }, hero: { level: heroLevel } });
    const unit = spawnMob(v, "besouro", 5, 0, level, { champion })!;
    kill(v, unit);
    kill(v, unit);
    expect(v.hero.kills).toBe(1);
    return v.hero.xp;
  };
  expect(learned(8, 3, true)).toBe(43);
  expect(learned(9, 1)).toBe(Math.round(10 * 0.55));
  expect(learned(12, 1)).toBe(1);
  expect(learned(25, 1)).toBe(1);
});

test("an open window shows each kill, and a shout while it lasts", () => {
  const changed = vi.fn();
  const v = valleyWith({ hero: { ranks: { brado: 1 } }, stage: { changed } });
  const redrawn = (act: () => void) => {
    changed.mockClear();
    act();
    return changed.mock.calls.length > 0;
  };
  v.res = 100;
  expect(redrawn(() => kill(v, spawnMob(v, "besouro", 5, 0, 1)!))).toBe(true);
  expect(redrawn(() => castSkill(v, "brado"))).toBe(true);
  v.buff.t = 0.01;
  expect(redrawn(() => stepValley(v, 0.02))).toBe(true);
});

test("a boss that dies by fire also ends its dungeon", () => {
  const [cellar] = DATA.dungeons;
  const v = valleyWith({ places: { level: cellar.level, bossSpot: { mob: cellar.boss, x: 5, z: 0 } } });
  const boss = v.units.find((unit) => unit.boss)!;
  Object.assign(boss, { hp: 0.01, burn: { dps: 9, t: 1 } });
  updateUnits(v, 0.1);
  expect([boss.dead, v.hero.dungeons![cellar.id].done]).toEqual([true, true]);
});

test("death costs gold, and only coming back heals a dead hero", () => {
  const toast = vi.fn();
  const open = vi.fn();
  const fall = (gold: number) => {
    const v = valleyWith({ hero: { gold }, stage: { open, toast }, places: { startX: 9 } });
    const { ring } = v.heroUnit!.pose;
    const chaser = spawnMob(v, "besouro", 1, 0, 1)!;
    chaser.target = v.heroUnit;
    v.selected = chaser;
    hurt(v, v.heroUnit!, 9999, "fogo");
    hurt(v, v.heroUnit!, 9999, "fogo");
    expect([v.phase, v.hero.deaths]).toEqual(["dead", 1]);
    for (let i = 0; i < 100; i++) stepValley(v, 0.05);
    gainXp(v, 100);
    expect([v.hero.level, v.hp]).toEqual([2, 0]);
    toast.mockClear();
    respawnHero(v);
    respawnHero(v);
    expect([v.phase, v.hp, chaser.target, v.selected]).toEqual(["play", v.st.maxHp, null, null]);
    expect(v.heroUnit!.pose.ring).toBe(ring);
    return v.hero.gold;
  };
  expect(fall(99)).toBe(90);
  expect([open.mock.calls, toast.mock.calls.length]).toEqual([[["death"]], 1]);
  expect(fall(5)).toBe(5);
  expect(toast).not.toHaveBeenCalled();
});

test("a player who leaves the game while his hero is dead pays when he comes back, but only once", () => {
  let stored: RpgHero | undefined;
  const places = { waypoints: [{ name: "Town", x: 10, z: 10 }] };
  const stage = { save: (hero: RpgHero) => (stored = structuredClone(hero)) };
  const v = valleyWith({ hero: { gold: 100 }, places, stage });
  hurt(v, v.heroUnit!, 9999, "fogo");
  for (const _ of ["reloaded", "and once more"]) {
    startHero(v, stored!);
    expect([v.hero.gold, v.heroUnit!.x, v.phase]).toEqual([90, 11.5, "play"]);
  }
});

test("a hero can't die in training", () => {
  const v = valleyWith();
  v.cheat.god = true;
  hurt(v, v.heroUnit!, 9999, "fogo");
  runWaits(v, 9);
  expect([v.hp, v.phase]).toEqual([1, "play"]);
});
