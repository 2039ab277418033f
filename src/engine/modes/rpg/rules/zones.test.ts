import { expect, test } from "vitest";
import { removeUnits, spawnMob } from "./spawn";
import { DATA, gridOf, valleyWith } from "./valley-for-tests";
import { updateZones, zoneAlive } from "./zones";

test("a thinned-out zone fills again once the hero is elsewhere", () => {
  const zone = { ...DATA.zones[1]!, rect: [-48, -20, -10, 20] as const, count: 10 };
  const home = { ...DATA.zones[0]!, rect: [10, -20, 48, 20] as const };
  const v = valleyWith({
    data: { ...DATA, zones: [zone, home], bosses: [] },
    grid: gridOf(48),
    places: { startX: 40 },
  });
  expect(zoneAlive(v, zone.id)).toBe(10);
  removeUnits(v, (unit) => unit.faction === 1);
  const wait = () => {
    for (let t = 0; t <= DATA.rules.respawnTime + 1; t++) updateZones(v, 1);
  };
  v.heroUnit!.x = -30;
  wait();
  expect(zoneAlive(v, zone.id)).toBe(0);
  v.heroUnit!.x = 40;
  updateZones(v, 1);
  expect(zoneAlive(v, zone.id)).toBe(10);
  // Nobody comes into being near him or near the town.
  for (const unit of v.units) if (unit.faction === 1) expect(unit.x).toBeLessThan(10);
});

test("the dead fade and go", () => {
  const v = valleyWith();
  const mob = spawnMob(v, "besouro", 5, 5, 1)!;
  mob.dead = true;
  updateZones(v, 13.25);
  expect(mob.pose.fade).toBe(0.5);
  updateZones(v, 0.75);
  expect(v.units).not.toContain(mob);
});
