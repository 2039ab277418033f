import { expect, test } from "vitest";
import { spawnMob } from "./spawn";
import { DATA, valleyWith } from "./valley-for-tests";

test("champions and higher difficulties make monsters stronger", () => {
  const v = valleyWith({ hero: { diff: 1 } });
  const { hp, speed } = DATA.monsters.get("besouro")!;
  const { dmg, hp: harder, lvl } = DATA.difficulties[1];
  const mob = spawnMob(v, "besouro", 5, 5, 2, { champion: true })!;
  expect(mob).toMatchObject({ lvl: 2 + lvl, armor: 3 * (2 + lvl), speed: speed * 1.15 });
  expect(mob.maxHp).toBe(Math.round(hp * (1 + 0.3 * (1 + lvl)) * harder * 3));
  expect(mob.dmg[0]).toBeCloseTo(3 * (1 + 0.16 * (1 + lvl)) * dmg * 1.5);
  expect(spawnMob(v, "bigodes", 5, 5, 2)).toMatchObject({ kind: "ally", faction: 0, lvl: 2 });
  expect(spawnMob(v, "lost", 5, 5, 2)).toBeNull();
});
