import { expect, test } from "vitest";
import { gainXp, heroStats, newHero, packBits, skillBar, unpackBits, xpToLevel } from "./heroes";
import { basicEquip, stackItem } from "./items";
import { DATA, valleyWith } from "./valley-for-tests";

test("each level needs its amount of experience", () => {
  const levels = [1, 2, 3, 5, 10, 20];
  expect(levels.map(xpToLevel)).toEqual([70, 220, 429, 996, 3127, 9813]);
});

test("several levels can be reached together, and they fill the hero's life but not his fury", () => {
  const told: string[] = [];
  const v = valleyWith({
    stage: { banner: (_, line) => told.push(line), toast: (text) => told.push(text) },
  });
  told.length = 0;
  v.hp = 3;
  v.res = 12;
  gainXp(v, 70 + 220 + 5);
  expect(v.hero).toMatchObject({ level: 3, xp: 5, statPts: 8, skillPts: 2 });
  expect(told).toEqual([
    "+8 pontos de atributo · +2 de habilidade",
    "Nova habilidade disponível: Corte Largo",
    "Nova habilidade disponível: Investida",
  ]);
  expect([v.hp, v.res]).toEqual([v.st.maxHp, 12]);
  v.hero.level = DATA.rules.maxLevel;
  gainXp(v, 1e6);
  expect(v.hero.xp).toBe(5);
});

test("equipment counts only if the hero may use it and the data knows it", () => {
  const v = valleyWith();
  const { hero } = v;
  const bare = heroStats(DATA, { ...hero, equip: {} });
  expect(bare.dmg).toEqual([1, 3]);
  const boots = { ...basicEquip(v, "botas"), stats: { ms: 0.5, vit: 10 }, armor: 7 };
  const ring = { ...basicEquip(v, "guizo"), stats: { ms: 0.5 } };
  const dressed = heroStats(DATA, { ...hero, equip: { pes: boots, anel: ring } });
  expect(dressed.ms).toBe(0.6);
  expect(dressed.armor).toBe(bare.armor + 7);
  expect(dressed.maxHp).toBe(bare.maxHp + 32);
  for (const useless of [
    { ...boots, req: 2 },
    { ...boots, base: "lost" },
  ]) {
    expect(heroStats(DATA, { ...hero, equip: { pes: useless } })).toEqual(bare);
  }
  expect(heroStats(DATA, hero, { dmg: 0.3, armor: 1 })).toMatchObject({
    armor: Math.round(((hero.add.des + 8) / 3) * 2),
    dmgPct: expect.closeTo(0.44),
  });
});

test("the player's own keys have priority", () => {
  const hero = newHero({ data: DATA, random: Math.random }, "Tico", "cavaleiro", 0);
  expect(skillBar(DATA, hero)).toEqual(["corte_largo", "investida", "brado", "redemoinho"]);
  hero.bar = ["abalo", "lost", "investida"];
  expect(skillBar(DATA, hero)).toEqual(["abalo", "investida", "corte_largo", "brado"]);
  expect(stackItem({ data: DATA, random: Math.random }, "queijo", 3)).toMatchObject({ kind: "food", n: 3 });
});

test("the explored part of the map can be packed and unpacked", () => {
  const cells = Uint8Array.from({ length: 21 }, (_, i) => (i % 3 === 0 ? 1 : 0));
  expect(unpackBits(packBits(cells), 21)).toEqual(cells);
  expect(unpackBits(btoa("\xff\xff\xff"), 20)).toEqual(new Uint8Array(20).fill(1));
  expect(unpackBits("?", 4)).toEqual(new Uint8Array(4));
});
