import { expect, test } from "vitest";
import type { Vec3 } from "../../../level/level-def";
import { fullGun, type StrikeAgent } from "./agent";
import { spreadOf } from "./firing";
import { place, testArena, testMatch } from "./match-for-tests";
import type { WeaponId } from "./weapons";

/** A shooter and an enemy at this distance in a long lane, with the given things between them. */
function duel(id: WeaponId, distance: number, between: Readonly<Record<string, [number, number]>> = {}) {
  const stage = testMatch(testArena(`${".".repeat(80)}\n`, between), 4);
  stage.goLive();
  // Without randomness, every shot goes exactly where it is aimed.
  Object.assign(stage.match, { rnd: () => 0 });
  const [shooter, friend, victim, other] = stage.match.agents;
  other.alive = friend.alive = false;
  if (id !== "pistola") shooter.primary = fullGun(id);
  shooter.slot = id === "pistola" ? 2 : 1;
  place(shooter, 0, 0);
  place(victim, distance, 0);
  const head = victim.pos[1] + 1.3;
  const chest = victim.pos[1] + 0.6;
  const shootAt = (height: number) => {
    const aimDir: Vec3 = [victim.pos[0] - shooter.pos[0], height - shooter.pos[1] - shooter.eyeH, 0];
    stage.order(shooter, { fire: true, firePress: true, aimDir });
    stage.play(1 / 60);
    stage.order(shooter, {});
  };
  return { ...stage, shooter, friend, victim, other, body: () => shootAt(chest), head: () => shootAt(head) };
}

test.each([
  ["pistola", 10, "body", 26],
  ["pistola", 10, "head", 78],
  ["smg", 50, "body", 17],
  ["escopeta", 5, "body", 9 * 15],
  ["escopeta", 20, "body", 9 * 5],
  ["rifle", 10, "body", 38],
  ["rifle", 60, "body", 36],
  ["rifle", 10, "head", 152],
  ["sniper", 70, "body", 150],
] as const)("%s at %d in the %s takes %d", (id, distance, part, damage) => {
  const fight = duel(id, distance);
  fight.victim.hp = 1000;
  fight[part]();
  expect(1000 - fight.victim.hp).toBe(damage);
});

test("armour takes damage before health does", () => {
  const fight = duel("rifle", 10);
  fight.victim.armor = 50;
  fight.body();
  expect([fight.victim.hp, fight.victim.armor]).toEqual([100, 12]);
  fight.shooter.cooldown = 0;
  fight.body();
  expect([fight.victim.hp, fight.victim.armor]).toEqual([74, 0]);
  const sniper = duel("sniper", 10);
  sniper.victim.armor = 50;
  sniper.body();
  expect(sniper.victim.alive).toBe(false);
});

test("a bullet breaks a pane and flies on, stops at a crate, and passes friends", () => {
  const glass = duel("rifle", 10, { "quebra:vidro:2": [5, 0] });
  glass.friend.alive = true;
  place(glass.friend, 3, 0);
  glass.body();
  expect([glass.victim.hp, glass.friend.hp]).toEqual([62, 100]);
  expect(glass.told.slice(-2)).toEqual(["broke vidro", "shot agent"]);
  const crate = duel("rifle", 10, { "quebra:caixa:2": [5, 0] });
  crate.body();
  expect([crate.victim.hp, crate.told.at(-1)]).toEqual([100, "shot break"]);
});

test("one press fires a pistol once, and a held button fires a rifle ten times a second until it is empty", () => {
  const pistol = duel("pistola", 10);
  pistol.order(pistol.shooter, { fire: true, firePress: true });
  pistol.play(1);
  expect(pistol.shooter.pistol).toMatchObject({ mag: 11, reserve: 36 });
  const { order, play, shooter } = duel("rifle", 10);
  // The shot passes beside the other agent.
  shooter.yaw = 0;
  order(shooter, { fire: true });
  play(0.95);
  expect(shooter.primary?.mag).toBe(15);
  play(1.6);
  expect([shooter.primary?.mag, shooter.reloading > 0]).toEqual([0, true]);
  order(shooter, {});
  play(2.5);
  expect(shooter.primary).toMatchObject({ mag: 25, reserve: 50 });
});

test("nobody fires before the round begins or while he plants", () => {
  const { body, match, shooter, victim } = duel("rifle", 10);
  match.phase = "buy";
  body();
  match.phase = "live";
  shooter.useT = 1;
  body();
  expect(victim.hp).toBe(100);
  body();
  expect(victim.hp).toBeLessThan(100);
});

test("changing the weapon ends a reload, and the new weapon can't fire at once", () => {
  const { order, play, shooter } = duel("rifle", 10);
  shooter.primary!.mag = 3;
  order(shooter, { reload: true });
  play(0.1);
  expect(shooter.reloading).toBeGreaterThan(2);
  // The agent has no grenade.
  order(shooter, { slot: 3 });
  play(0.1);
  expect(shooter.slot).toBe(1);
  order(shooter, { slot: 2, fire: true, firePress: true });
  play(1 / 60);
  expect([shooter.slot, shooter.reloading, shooter.pistol.mag]).toEqual([2, 0, 12]);
  expect(shooter.cooldown).toBeCloseTo(0.35);
  expect(shooter.primary).toMatchObject({ mag: 3, reserve: 75 });
  shooter.pistol = { id: "pistola", mag: 0, reserve: 0 };
  play(0.5);
  order(shooter, { fire: true, firePress: true });
  play(0.5);
  expect([shooter.reloading, shooter.pistol.mag]).toEqual([0, 0]);
});

test("shots are less exact while running, in the air and in quick succession, and more exact while aiming or crouching", () => {
  const { shooter } = duel("rifle", 10);
  const spread = (change: Partial<StrikeAgent>) => {
    Object.assign(shooter, { aiming: false, crouching: false, grounded: true, bloom: 0 }, change);
    return spreadOf(shooter);
  };
  expect(spread({})).toBeCloseTo(0.004);
  expect(spread({ aiming: true })).toBeCloseTo(0.0024);
  expect(spread({ bloom: 0.09, crouching: true })).toBeCloseTo(0.0705);
  expect(spread({ grounded: false })).toBeCloseTo(0.124);
  shooter.vel[0] = 2.5;
  expect(spread({})).toBeCloseTo(0.034);
  shooter.primary = fullGun("sniper");
  expect(spread({ bloom: 0.09, grounded: false })).toBeCloseTo(0.12);
  expect(spread({ aiming: true })).toBeCloseTo(0.0608);
});

test("an agent who has done 40 damage gets an assist, whoever kills the enemy", () => {
  const { match, other, shooter, friend, victim } = duel("rifle", 10);
  friend.alive = other.alive = true;
  match.damage(victim, other, 50, false, "rifle");
  expect(victim.hp).toBe(100);
  match.damage(victim, friend, 40, false, "rifle");
  match.damage(victim, shooter, 60, false, "rifle");
  match.damage(other, friend, 39, false, "rifle");
  match.damage(other, shooter, 61, false, "rifle");
  expect([shooter.kills, shooter.money, shooter.assists]).toEqual([2, 1200, 0]);
  expect([friend.kills, friend.assists]).toEqual([0, 1]);
});
