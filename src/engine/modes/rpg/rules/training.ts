// The training ground: a ready-made hero, monsters at the player's call, and the damage that the hero deals in a
// second.
import { translate } from "../../../texts/translate";
import { EQUIP_SLOTS } from "./data";
import type { RpgHero } from "./hero-record";
import { newHero } from "./heroes";
import { itemBase, randomItem, usableBy } from "./items";
import { removeUnits, spawnMob } from "./spawn";
import { teleport } from "./state";
import { startHero } from "./valley";
import type { Valley } from "./valley-record";
import { spawnFixed } from "./zones";

const DPS_SECONDS = 5;
/** How far from the hero called monsters appear. */
const CALL_DISTANCE = 5;
/** How often a weapon is rolled at most, until the hero can use it. */
const WEAPON_ROLLS = 20;

/** Replaces the training hero by one of this class, level and skill rank. He stands where the last one stood. */
export function startTest(v: Valley, cls: string, level: number, rank: number): void {
  const stood = v.heroUnit && { x: v.heroUnit.x, z: v.heroUnit.z };
  startHero(v, trainee(v, cls, level, rank));
  if (stood) teleport(v, stood.x, stood.z);
  v.dmgLog = [];
  v.dmgTotal = 0;
  v.stage.changed();
}

function trainee(v: Valley, cls: string, level: number, rank: number): RpgHero {
  const { classes, rules, skills } = v.data;
  const def = classes.get(cls)!;
  const hero = newHero(v, `${translate("Treino")} ${translate(def.name)}`, cls, 0);
  const points = (level - 1) * rules.statPerLevel;
  hero.level = level;
  hero.introSeen = true;
  hero.gold = 9999;
  hero.belt = { hp: rules.potionMax, mp: rules.potionMax };
  hero.scrolls = 9;
  hero.add[def.main] += Math.ceil(points / 2);
  hero.add.vit += Math.floor(points / 2);
  for (const id of def.skills) {
    if ((skills.get(id)?.unlock ?? 0) <= level) hero.ranks[id] = Math.min(rules.maxRank, rank);
  }
  hero.rmb = def.skills.slice(1).find((id) => hero.ranks[id]) ?? def.skills[0];
  for (const slot of EQUIP_SLOTS) {
    const roll = () => randomItem(v, level, { minRarity: 1, cls, slot, luck: 0 });
    let item = roll();
    const fits = () => usableBy(itemBase(v.data, item)!, cls);
    for (let i = 0; slot === "arma" && i < WEAPON_ROLLS && !fits(); i++) item = roll();
    item.req = Math.min(item.req, level);
    hero.equip[slot] = item;
  }
  return hero;
}

export function spawnNear(v: Valley, mobId: string, count: number, champion = false): void {
  const { hero, heroUnit } = v;
  if (!hero || !heroUnit) return;
  for (let i = 0; i < count; i++) {
    const angle = v.random() * 2 * Math.PI;
    const x = heroUnit.x + CALL_DISTANCE * Math.cos(angle);
    const z = heroUnit.z + CALL_DISTANCE * Math.sin(angle);
    const unit = spawnMob(v, mobId, x, z, hero.level, { champion, zone: "test" });
    if (!unit) return;
    v.stage.burst(unit.x, 0.4, unit.z, { count: 10, colour: "#ffffff", spread: 1, life: 0.5, size: 3 });
  }
}

/** Removes all monsters but those that belong to the level. */
export function clearEnemies(v: Valley): void {
  removeUnits(v, ({ faction, zone }) => faction === 1 && zone !== "fixed");
}

export function respawnFixed(v: Valley): void {
  removeUnits(v, ({ zone }) => zone === "fixed");
  spawnFixed(v);
}

/** Gives the damage per second over the last five seconds. */
export function dps(v: Valley): number {
  v.dmgLog = v.dmgLog.filter(({ t }) => t >= v.time - DPS_SECONDS);
  const [oldest] = v.dmgLog;
  const seconds = oldest ? Math.max(1, Math.min(DPS_SECONDS, v.time - oldest.t)) : 1;
  return v.dmgLog.reduce((sum, { d }) => sum + d, 0) / seconds;
}
