import { expect, test, vi } from "vitest";
import type { RpgSkill } from "./data";
import { giveOrder } from "./hero-control";
import { firstHit, hitBy, skillDamage } from "./hits";
import { castSkill } from "./skills";
import { removeUnits, spawnMob } from "./spawn";
import { runWaits } from "./state";
import { leashOf } from "./units";
import { stepValley } from "./valley";
import { DATA, gridOf, valleyWith } from "./valley-for-tests";
import type { Valley } from "./valley-record";
import type { RpgUnit } from "./world";

type Options = NonNullable<Parameters<typeof valleyWith>[0]>;

/** Gives a valley whose hero knows the skill. Each of its rolls deals exactly 100 damage, and no hit is critical. */
function casterOf(id: string, skill: Partial<RpgSkill> = {}, { hero, ...options }: Options = {}) {
  const own: RpgSkill = { ...DATA.skills.get(id)!, dmg: [100, 100], weapon: 0, ...skill };
  const [cls] = [...DATA.classes].find(([, { skills }]) => skills.includes(id))!;
  const v = valleyWith({
    cls,
    data: { ...DATA, skills: new Map(DATA.skills).set(id, own) },
    hero: { ranks: { [id]: 1 }, ...hero },
    ...options,
  });
  Object.assign(v.st, { crit: 0, dmgPct: 0, ene: 0, leech: 0, maxRes: 1000 });
  v.res = 1000;
  return v;
}

/** Adds a monster with much life and no armour. */
function monster(v: Valley, x: number, z: number, mobId = "besouro"): RpgUnit {
  return Object.assign(spawnMob(v, mobId, x, z, 1)!, { hp: 10_000, maxHp: 10_000, armor: 0 });
}
const lost = (unit: RpgUnit) => 10_000 - unit.hp;

function play(v: Valley, seconds: number): void {
  for (let i = 0; i < Math.round(seconds * 60); i++) stepValley(v, 1 / 60);
}

test("armour, curses and holy skills change the damage", () => {
  const v = valleyWith({ hero: { level: 10 } });
  const hit = (
    el: Parameters<typeof hitBy>[3],
    change: Partial<RpgUnit> = {},
    mobId = "besouro",
    undead = 0,
  ) => {
    const unit = Object.assign(monster(v, 5, 0, mobId), change);
    hitBy(v, unit, { dmg: 100, crit: false, undead }, el);
    return lost(unit);
  };
  expect(hit("fisico", { armor: 60 })).toBe(70);
  expect(hit("raio", { armor: 60 })).toBe(100);
  expect(hit("raio", { curse: { t: 1, amp: 0.5 } })).toBe(150);
  expect(hit("sagrado", {}, "besouro", 0.6)).toBe(100);
  expect(hit("sagrado", {}, "arqueiro_osso", 0.6)).toBe(160);
});

test("a blow never pushes a monster off its ground, where it would go home and heal", () => {
  const v = valleyWith();
  const unit = Object.assign(monster(v, 1.2, 0), { spawnX: -10.7, stun: 99 });
  for (let i = 0; i < 8; i++) {
    castSkill(v, "golpe", { x: unit.x, z: unit.z, unit });
    play(v, 0.8);
  }
  expect(lost(unit)).toBeGreaterThan(0);
  expect(unit.x - unit.spawnX).toBeLessThan(leashOf(unit.def!));
});

test("burning begins by chance, and of two poisons the stronger one counts", () => {
  const v = valleyWith();
  const unit = monster(v, 5, 0);
  let burns = 0;
  for (let i = 0; i < 1000; i++) {
    unit.burn = { dps: 99, t: 9 };
    hitBy(v, unit, { dmg: 1, crit: false }, "fogo");
    if (unit.burn.t === 2) burns++;
  }
  expect(burns / 1000).toBeCloseTo(0.3, 1);
  hitBy(v, unit, { dmg: 100, crit: false }, "veneno");
  unit.poison.t = 1;
  hitBy(v, unit, { dmg: 10, crit: false }, "veneno");
  expect(unit.poison).toEqual({ dps: 20, t: 3 });
});

test("fire and poison do their damage over time, and their kills count for the hero", () => {
  const v = valleyWith();
  const unit = monster(v, 5, 0);
  unit.burn = { dps: 100, t: 2 };
  unit.poison = { dps: 10, t: 3 };
  Object.assign(unit, { stun: 9 });
  play(v, 4);
  expect(lost(unit)).toBeCloseTo(230, -1);
  unit.hp = 1;
  unit.poison.t = 1;
  play(v, 0.5);
  expect([unit.dead, v.hero.kills]).toEqual([true, 1]);
});

test("attack speed makes only the basic attack faster", () => {
  const v = casterOf("corte_largo", { cost: 0 }, { hero: { ranks: { golpe: 1, corte_largo: 1 } } });
  v.st.ias = 0.5;
  castSkill(v, "golpe");
  expect(v.cds.get("golpe")).toBeCloseTo(DATA.skills.get("golpe")!.cd / 1.5);
  v.heroUnit!.windup = 0;
  castSkill(v, "corte_largo");
  expect(v.cds.get("corte_largo")).toBe(DATA.skills.get("corte_largo")!.cd);
});

test("the hero strikes as often and rolls as far at any frame rate", () => {
  const play = (id: string, rate: number, seconds: number, begin: (v: Valley) => void) => {
    const v = casterOf(id);
    Object.assign(v.heroUnit!.pose, { facingX: 1, facingZ: 0 });
    const target = Object.assign(monster(v, 1, 0, "boneco"), { hp: 1e6, maxHp: 1e6 });
    begin(v);
    for (let i = 0; i < seconds * rate; i++) {
      stepValley(v, 1 / rate);
      v.commands.dodge = false;
    }
    return { hits: (1e6 - target.hp) / 100, x: v.heroUnit!.x };
  };
  for (const rate of [20, 60, 144]) {
    const { hits } = play("golpe", rate, 55, ({ commands }) => Object.assign(commands, { attack: true }));
    expect(Math.abs(hits - 100)).toBeLessThanOrEqual(1);
    expect(play("redemoinho", rate, 3, (v) => castSkill(v, "redemoinho")).hits).toBe(9);
    const { x } = play("golpe", rate, 0.2, ({ commands }) => Object.assign(commands, { dodge: true }));
    expect(x).toBeCloseTo(3.2);
  }
});

test("a skill that can't be cast changes nothing, and a held key doesn't repeat the reason", () => {
  const toast = vi.fn();
  const sound = vi.fn();
  const v = casterOf("erguer", {}, { stage: { sound, toast }, hero: { ranks: { erguer: 1 } } });
  const pose = { ...v.heroUnit!.pose };
  const hold = (id: string) => {
    for (let i = 0; i < 30; i++) {
      expect(castSkill(v, id)).toBe(false);
      for (const [key, left] of v.cds) v.cds.set(key, Math.max(0, left - 1 / 60));
    }
    const told = [toast.mock.calls.length, sound.mock.calls.length];
    toast.mockClear();
    sound.mockClear();
    return told;
  };
  sound.mockClear();
  expect(hold("nuvem")).toEqual([1, 0]);
  expect(hold("erguer")).toEqual([1, 1]);
  v.res = 0;
  expect(hold("erguer")).toEqual([0, 1]);
  expect([v.res, v.cds.get("erguer"), v.heroUnit!.pose]).toEqual([0, undefined, pose]);
});

test("a blow hits everything before the hero and everything that touches him", () => {
  const v = casterOf("golpe", { arc: 90, range: 1.6, gain: 5 });
  v.res = 0;
  const ahead = monster(v, 1.5, 0);
  const aside = monster(v, 0, 1.5);
  const behind = monster(v, -1.5, 0);
  const touching = monster(v, -0.5, 0);
  castSkill(v, "golpe", { x: 5, z: 0, unit: null });
  expect(castSkill(v, "golpe", { x: 5, z: 0, unit: null })).toBe(false);
  runWaits(v, 0.12);
  expect([ahead, aside, behind, touching].map(lost)).toEqual([100, 0, 0, 100]);
  expect(ahead.x).toBeCloseTo(1.875);
  expect(v.res).toBe(2 * 5 + (DATA.classes.get("cavaleiro")!.resource.perHit ?? 0));
});

test("lightning jumps from one monster to the next and gets weaker", () => {
  const v = casterOf("relampago", { jumps: 3, radius: 5 });
  const row = [3, 6, 9, 12, 15].map((x) => monster(v, x, 0));
  const far = monster(v, 3, 9);
  castSkill(v, "relampago", { x: 3, z: 0, unit: row[0]! });
  expect(row.map(lost)).toEqual([100, 85, 72, 61, 0]);
  expect(lost(far)).toBe(0);
});

test("a teleport ends where there is room for the hero", () => {
  const wall: [number, number][] = [];
  for (let z = -20; z <= 20; z++) wall.push([5, z]);
  const v = casterOf("piscar", {}, { grid: gridOf(20, wall) });
  const hero = v.heroUnit!;
  castSkill(v, "piscar", { x: 7, z: 0, unit: null });
  expect(hero.x).toBeGreaterThan(3);
  expect(v.grid.fits(hero.x, hero.z, 0.3)).toBe(true);
  expect(hero.x).toBeLessThan(5);

  const cell = [-1, 0, 1].flatMap((x) => [-1, 0, 1].map((z) => [x, z] as [number, number]));
  const shut = casterOf(
    "piscar",
    {},
    {
      grid: gridOf(
        20,
        cell.filter(([x, z]) => x !== 0 || z !== 0),
      ),
    },
  );
  castSkill(shut, "piscar", { x: 4, z: 0, unit: null });
  expect(shut.grid.fits(shut.heroUnit!.x, 0, 0.3)).toBe(true);
  expect(shut.heroUnit!.x).toBeLessThan(0.5);
});

test("a charge hits each monster once, is harder at its end, and stops at walls", () => {
  const wall: [number, number][] = [];
  for (let z = -20; z <= 20; z++) wall.push([6, z]);
  const v = casterOf("investida", { range: 7, radius: 1.8, stun: 1 }, { grid: gridOf(20, wall) });
  const passed = monster(v, 2, 0.5);
  const end = monster(v, 5, 1.7);
  for (const unit of [passed, end]) unit.stun = 9;
  castSkill(v, "investida", { x: 7, z: 0, unit: null });
  for (let i = 0; i < 40; i++) runWaits(v, 1 / 60);
  expect([lost(passed), lost(end), end.stun]).toEqual([70, 100, 1.05]);
  expect(v.heroUnit!.x).toBeGreaterThan(4.9);
  expect(v.heroUnit!.x).toBeLessThan(5.5);
});

test("a necromancer can lead only a certain number of undead", () => {
  const v = casterOf("erguer", { cd: 0, cost: 0 }, { hero: { ranks: { erguer: 2, chamado: 1 } } });
  const living = (fits: (unit: RpgUnit) => boolean) => v.units.filter((unit) => !unit.dead && fits(unit));
  const raise = () => {
    const corpse = monster(v, 2, 0);
    corpse.dead = true;
    v.cds.clear();
    expect(castSkill(v, "erguer", { x: 2, z: 0, unit: null })).toBe(true);
    expect(v.units).not.toContain(corpse);
  };
  for (let i = 0; i < 3; i++) raise();
  const [oldest, ...others] = living(({ raised }) => raised);
  raise();
  expect(oldest.dead).toBe(true);
  expect(living(({ raised }) => raised).slice(0, 2)).toEqual(others);
  expect(v.hero.kills).toBe(0);

  const servants = () => living(({ mobId }) => mobId === "servo_osso").length;
  castSkill(v, "chamado");
  expect(servants()).toBe(2);
  v.cds.clear();
  castSkill(v, "chamado");
  expect(servants()).toBe(3);
  removeUnits(v, ({ raised }) => raised);
  play(v, 43);
  expect(servants()).toBe(0);
});

test("a hero who runs away while he shoots is seen to shoot, and looks at his aim", () => {
  const v = valleyWith({ cls: "arqueira" });
  const { pose } = v.heroUnit!;
  v.commands.moveX = -1;
  castSkill(v, DATA.classes.get("arqueira")!.skills[0], { x: 5, z: 0, unit: null });
  play(v, 0.1);
  expect([pose.anim, pose.aimT > 0, pose.aimX, pose.facingX]).toEqual(["fight", true, 1, -1]);
  play(v, 0.3);
  expect([pose.anim, pose.aimT > 0]).toEqual(["run", false]);
});

test("without a mouse, whoever walks away from a monster blinks away from it", () => {
  const ways: ((v: Valley) => void)[] = [
    // A stick or keys.
    ({ commands }) => Object.assign(commands, { moveX: -0.3 }),
    // A tap on the ground, which the hero may have nearly reached.
    (v) => {
      giveOrder(v, { type: "move", x: -0.5, z: 0 }, true);
      stepValley(v, 0.02);
    },
  ];
  for (const flee of ways) {
    const v = casterOf("piscar");
    const { x, z } = monster(v, 2, 0);
    flee(v);
    // A click on the skill's button aims at the nearest monster.
    castSkill(v, "piscar", { x, z, unit: null });
    expect(v.heroUnit!.x).toBeLessThan(-3);
  }
});

test("who doesn't aim by mouse can raise a monster that fell beside the hero", () => {
  for (const x of [-1, 1, 4.5]) {
    const v = casterOf("erguer");
    monster(v, x, 0).dead = true;
    Object.assign(v.heroUnit!.pose, { facingX: 1, facingZ: 0 });
    expect(castSkill(v, "erguer")).toBe(true);
  }
});

test("the hero can walk while he whirls, but can't cast other skills", () => {
  const v = casterOf("redemoinho", { dur: 2.4, tick: 0.3, cost: 0, cd: 0 });
  v.hero.ranks.golpe = 1;
  const unit = Object.assign(monster(v, 1, 0), { stun: 99 });
  castSkill(v, "redemoinho");
  expect(castSkill(v, "golpe")).toBe(false);
  v.commands.moveZ = 0.1;
  const seen = new Set<number>();
  for (let i = 0; i < 20; i++) {
    stepValley(v, 1 / 60);
    seen.add(Math.round(4 * v.heroUnit!.pose.facingX));
  }
  expect(seen.size).toBeGreaterThan(6);
  expect(lost(unit)).toBe(200);
  play(v, 2.5);
  expect(v.whirl.t).toBeLessThanOrEqual(0);
});

test("a shout strengthens the hero for its time", () => {
  const v = casterOf("brado", { dur: 10, buff: { dmg: 0.3, armor: 0.5 } });
  const { armor, dmgPct } = valleyWith().st;
  castSkill(v, "brado");
  expect(v.st.armor).toBeGreaterThan(armor);
  expect(v.st.dmgPct).toBeCloseTo(dmgPct + 0.3);
  play(v, 10.6);
  expect([v.st.armor, v.st.dmgPct]).toEqual([armor, dmgPct]);
});

test("a skill's damage grows by a fifth for each rank", () => {
  const v = casterOf("golpe", {}, { hero: { ranks: { golpe: 4 } } });
  expect(skillDamage(v, "golpe").dmg).toBeCloseTo(160);
  expect(skillDamage(v, "golpe", 0.5).dmg).toBeCloseTo(80);
});

test("the damage that is told of a skill is what it deals, at every rank and with ranks from items", () => {
  for (const [id, skill] of DATA.skills) {
    if (!skill.dmg) continue;
    for (const learned of [1, 10]) {
      for (const end of [0, 1] as const) {
        const popup = vi.fn();
        const v = casterOf(id, skill, { hero: { ranks: { [id]: learned } }, stage: { popup } });
        v.st.skill = 2;
        // All rolls are the lowest or the highest possible.
        Object.assign(v, { random: () => 0.999999 * end });
        // A charge strikes hardest whom it reaches only at its end.
        const aside = skill.kind === "dash" && end === 1 ? 1.5 : 0;
        monster(v, 0.8, aside).stun = 99;
        castSkill(v, id, { x: 0.8, z: 0, unit: null });
        play(v, 1.5);
        const { own, weapon } = firstHit(v, id, skill);
        const told = own[end] + weapon[end] * v.st.dmg[end];
        expect(Math.abs(Number(popup.mock.calls[0]?.[3]) - told), `${id} ${learned}`).toBeLessThan(0.51);
      }
    }
  }
});
