// Brings monsters and companions into the valley, one by one and in packs, and takes them out.
import { lengthOf } from "../../../core/maths";
import type { MonsterDef, Weights } from "./data";
import { pickWeighted, randInt } from "./items";
import { difficulty, place } from "./state";
import { makeUnit } from "./units";
import type { Valley } from "./valley-record";
import type { Faction, Point, RpgUnit } from "./world";

interface SpawnOptions {
  /** If it is missing, companions belong to the hero's side, and all others to the monsters. */
  faction?: Faction;
  champion?: boolean;
  boss?: boolean;
  /** Seconds that the unit lives. 0 means that it stays. */
  life?: number;
  zone?: string;
}

/** The monster id of the companion who joins the hero in a quest. */
export const COMPANION = "bigodes";
/** The chance that a pack consists of champions. */
export const CHAMPION_ODDS = 0.12;
/** The least distance of a new pack from the monsters that are there already. */
const LEAST_ROOM = 5;
/** How many places are drawn for each new pack. */
const PLACES_TRIED = 10;

/** Gives null when the data doesn't know the monster. */
export function spawnMob(
  v: Valley,
  mobId: string,
  x: number,
  z: number,
  level: number,
  options: SpawnOptions = {},
): RpgUnit | null {
  const def = v.data.monsters.get(mobId);
  if (!def) return null;
  const { champion = false, faction = def.ai === "ally" ? 0 : 1, life = 0, zone = "" } = options;
  const boss = Boolean(options.boss || def.boss);
  const unit = makeUnit(v.random, {
    kind: faction === 0 ? "ally" : "mob",
    faction,
    mobId,
    def,
    sheet: def.sheet,
    height: def.h * (champion ? 1.12 : 1),
    name: def.name,
    x,
    z,
  });
  Object.assign(unit, { champion, boss, life, zone });
  giveStrength(v, unit, def, level);
  unit.pose.ring = faction === 0 ? "#5fd07a" : boss ? "#ffb040" : champion ? "#5a8cff" : null;
  place(v, unit, x, z);
  unit.spawnX = unit.x;
  unit.spawnZ = unit.z;
  v.units.push(unit);
  return unit;
}

/** Sets a unit's life, damage and speed by its level. Only monsters grow with the difficulty. */
function giveStrength(v: Valley, unit: RpgUnit, def: MonsterDef, level: number): void {
  const { champion } = unit;
  const harder = unit.faction === 1 ? difficulty(v) : { lvl: 0, hp: 1, dmg: 1 };
  unit.lvl = level + harder.lvl;
  const grown = unit.lvl - 1;
  unit.maxHp = Math.round(def.hp * (1 + 0.3 * grown) * harder.hp * (champion ? 3 : 1));
  unit.hp = unit.maxHp;
  const power = (1 + 0.16 * grown) * harder.dmg * (champion ? 1.5 : 1);
  unit.dmg = [def.dmg[0] * power, def.dmg[1] * power];
  unit.speed = def.speed * (champion ? 1.15 : 1);
  unit.range = def.range;
  unit.atkCd = def.cd;
  unit.armor = unit.lvl * 3;
}

/** Gives the companion who is alive, or a new one beside the hero. */
export function spawnAlly(v: Valley, mobId: string): RpgUnit | null {
  const { data, hero, heroUnit, units } = v;
  const living = units.find((unit) => unit.mobId === mobId && !unit.dead);
  if (living || !hero || !heroUnit) return living ?? null;
  const ally = spawnMob(v, mobId, heroUnit.x + 1, heroUnit.z + 1, hero.level, { faction: 0 });
  const def = data.monsters.get(mobId);
  if (!ally || !def) return null;
  ally.maxHp = Math.round(def.hp * (1 + 0.25 * hero.level));
  ally.hp = ally.maxHp;
  const power = 1 + 0.2 * hero.level;
  ally.dmg = [def.dmg[0] * power, def.dmg[1] * power];
  return ally;
}

/** Draws some places and gives the free one with the most room round it. It gives null when there is a crowd
 * everywhere. */
export function roomyPlace(
  v: Valley,
  draw: () => Point,
  free: (x: number, z: number) => boolean,
): Point | null {
  let best: Point | null = null;
  let widest = LEAST_ROOM;
  for (let i = 0; i < PLACES_TRIED; i++) {
    const place = draw();
    if (!free(...place)) continue;
    const room = roomAt(v, ...place);
    if (room <= widest) continue;
    best = place;
    widest = room;
  }
  return best;
}

/** Gives the distance to the nearest monster. */
function roomAt({ units }: Valley, x: number, z: number): number {
  let room = Number.POSITIVE_INFINITY;
  for (const unit of units) {
    if (unit.faction === 1 && !unit.dead) room = Math.min(room, lengthOf(unit.x - x, unit.z - z));
  }
  return room;
}

interface Pack {
  mobs: Weights;
  x: number;
  z: number;
  /** How far members may stand from the pack's middle, on each axis. */
  spread: number;
  level: number;
  champion: boolean;
  zone: string;
}

/** Adds members as long as `more` allows it, and gives how many stand. A member whose place has no floor is
 * left out. */
export function spawnPack(v: Valley, pack: Pack, more: (member: number, placed: number) => boolean): number {
  const { grid, random } = v;
  const mobId = pickWeighted(random, pack.mobs);
  let placed = 0;
  for (let member = 0; mobId !== undefined && more(member, placed); member++) {
    const x = pack.x + (random() * 2 - 1) * pack.spread;
    const z = pack.z + (random() * 2 - 1) * pack.spread;
    if (!grid.walkable(x, z)) continue;
    const { champion, zone } = pack;
    if (spawnMob(v, mobId, x, z, pack.level + randInt(random, 0, 2), { champion, zone })) placed++;
  }
  return placed;
}

/** Takes units out of the world at once, without a corpse. They count as dead, so whoever was after one of them lets
 * go. */
export function removeUnits(v: Valley, gone: (unit: RpgUnit) => boolean): void {
  const { units } = v;
  let left = 0;
  for (const unit of units) {
    if (!gone(unit)) units[left++] = unit;
    else {
      unit.dead = true;
      if (v.bossNear === unit) v.bossNear = null;
      if (v.selected === unit) v.selected = null;
    }
  }
  units.length = left;
}
