// Damage to the hero and his allies, and what a death means: a reward when a monster dies, a price when the hero
// does.
import { translate } from "../../../texts/translate";
import { GOLD, HERO_RING } from "./colours";
import type { Element } from "./data";
import { markDungeonDone } from "./dungeons";
import { gainXp, refreshStats, saveInTime, saveNow } from "./heroes";
import { dropLoot } from "./loot";
import { isWanted, questEvent } from "./quests";
import { achieve, after, difficulty, gainResource, headOf, heroClass, shake, teleport } from "./state";
import { playAnim } from "./units";
import type { Valley } from "./valley-record";
import type { Point, RpgUnit } from "./world";

/** Seconds between the hero's death and the screen that tells of it. */
const DEATH_SCREEN_AFTER = 1.4;
/** Monsters more than `levels` levels below the hero give less experience. Each further level takes away the share
 * `loss`, until only `least` is left. */
const TOO_EASY = { levels: 5, loss: 0.15, least: 0.1 };

/** Damages the hero or an ally. Answers whether the blow landed. */
export function hurt(
  v: Valley,
  unit: RpgUnit,
  amount: number,
  el: Element,
  source: RpgUnit | null = null,
): boolean {
  if (unit.dead) return false;
  if (unit === v.heroUnit) {
    if (v.phase !== "play" || v.dodgeT > 0) return false;
    hurtHero(v, unit, amount, el, source);
    return true;
  }
  unit.hp -= Math.max(1, Math.round(0.8 * amount));
  unit.pose.flash = 1;
  if (unit.hp <= 0) kill(v, unit);
  return true;
}

function hurtHero(v: Valley, unit: RpgUnit, amount: number, el: Element, source: RpgUnit | null): void {
  const { armor, maxHp } = v.st;
  const kept = el === "fisico" ? 1 - armor / (armor + 40 + 12 * (source?.lvl ?? 1)) : 1;
  const damage = Math.max(1, Math.round(amount * kept));
  v.hp -= damage;
  if (v.cheat.god) v.hp = Math.max(1, v.hp);
  unit.pose.flash = 1;
  v.stage.popup(unit.x, headOf(unit), unit.z, String(damage), "#ff4a4a");
  const { perHit, regen } = heroClass(v).resource;
  if (perHit && regen < 0) gainResource(v, 2);
  v.stage.sound("rpg_hurt", "hurt", { volume: 0.6, pitch: 0.9 + 0.2 * v.random() });
  shake(v, Math.min(0.25, 0.05 + damage / maxHp));
  if (el === "veneno" && v.potHeal.t > 0) {
    v.potHeal.t = 0;
    v.stage.popup(unit.x, headOf(unit) + 0.5, unit.z, translate("Cura cortada"), "#b8f890", true);
  }
  if (v.hp > 0) return;
  v.felledBy = source?.mobId ?? "";
  heroDie(v, unit);
}

function heroDie(v: Valley, unit: RpgUnit): void {
  v.hp = 0;
  v.phase = "dead";
  unit.dead = true;
  if (v.whirl.t > 0) v.stage.whirling(false);
  v.whirl.t = 0;
  v.portalCast = 0;
  playAnim(unit, "death", true);
  v.hero!.deaths++;
  v.hero!.fallen = true;
  saveNow(v);
  v.stage.sound("rpg_hero_die", "death");
  after(v, DEATH_SCREEN_AFTER, () => v.stage.open("death"));
}

/** Gives where a dead hero wakes: at the first waypoint, which stands in town, or at the start of a level without
 * waypoints. */
export function wakingPlace({ places: { startX, startZ, waypoints } }: Valley): Point {
  const [waypoint] = waypoints;
  return waypoint ? [waypoint.x + 1.5, waypoint.z + 1.5] : [startX, startZ];
}

/** Gives the gold that a death costs. */
export function deathPrice({ data, hero }: Valley): number {
  return Math.floor((hero?.gold ?? 0) * data.rules.deathGoldLoss);
}

/** Takes the price of the hero's last death, once: when he wakes, or when the player comes back after leaving a dead
 * hero. */
export function payForDeath(v: Valley): void {
  const { hero, stage } = v;
  if (!hero?.fallen) return;
  const loss = deathPrice(v);
  hero.gold -= loss;
  hero.fallen = undefined;
  if (loss > 0) stage.toast(translate("Você perdeu {n} de ouro", { n: loss }), "#ffb0a0");
}

/** Wakes a dead hero. */
export function respawnHero(v: Valley): void {
  const { hero, heroUnit } = v;
  if (!hero || !heroUnit?.dead) return;
  heroUnit.dead = false;
  heroUnit.pose.ring = HERO_RING;
  playAnim(heroUnit, "idle", true);
  refreshStats(v);
  v.hp = v.st.maxHp;
  v.res = heroClass(v).resource.start ? v.st.maxRes : 0;
  teleport(v, ...wakingPlace(v));
  v.phase = "play";
  payForDeath(v);
  v.stage.changed();
  saveNow(v);
}

/** Kills a unit. The hero is rewarded for every monster that dies, whoever struck it. */
export function kill(v: Valley, unit: RpgUnit): void {
  if (unit.dead) return;
  unit.dead = true;
  unit.hp = 0;
  unit.deadT = 0;
  playAnim(unit, "death", true);
  unit.pose.ring = null;
  unit.pose.tint = unit.baseTint;
  if (v.bossNear === unit) v.bossNear = null;
  if (unit.faction !== 1) return;
  v.stage.sound(cryOf(unit), "death", { volume: 0.7, pitch: 0.85 + 0.3 * v.random() });
  reward(v, unit);
}

function cryOf({ def, mobId }: RpgUnit): string {
  if (def?.undead) return "rpg_bone";
  if (mobId.startsWith("gato")) return "rpg_meow";
  return mobId.startsWith("sapo") || mobId === "lorde_sapo" ? "rpg_croak" : "rpg_mob_die";
}

function reward(v: Valley, unit: RpgUnit): void {
  const { hero } = v;
  if (!hero) return;
  gainXp(v, xpFor(v, unit, hero.level));
  hero.kills++;
  achieve(v, "rpg_kills", 1, "add");
  questEvent(v, "kill", unit.mobId);
  v.stage.changed();
  saveInTime(v);
  if (!unit.boss) {
    dropLoot(v, unit);
    return;
  }
  const once = v.dungeon !== null || isWanted(v, unit.mobId);
  rewardBoss(v, unit);
  dropLoot(v, unit, once);
  saveNow(v);
}

function xpFor(v: Valley, { champion, def, lvl }: RpgUnit, heroLevel: number): number {
  const easy = heroLevel - lvl - TOO_EASY.levels;
  const taught = easy > 0 ? Math.max(TOO_EASY.least, 1 - TOO_EASY.loss * easy) : 1;
  return (def?.xp ?? 5) * (1 + 0.22 * (lvl - 1)) * difficulty(v).xp * (champion ? 3 : 1) * taught;
}

function rewardBoss(v: Valley, unit: RpgUnit): void {
  if (v.dungeon?.boss === unit.mobId) markDungeonDone(v, v.dungeon.id);
  questEvent(v, "boss", unit.mobId);
  achieve(v, `rpg_boss_${unit.mobId}`, 1, "add");
  v.stage.banner(translate("{n} derrotado!", { n: translate(unit.name) }), "", "#ffb040");
  shake(v, 0.5);
  v.stage.explosion(unit.x, unit.z, 3, GOLD);
}
