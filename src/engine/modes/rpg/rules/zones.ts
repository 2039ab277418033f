// The valley's zones: which zone a place belongs to, and how zones keep their number of monsters.
import { lengthOf } from "../../../core/maths";
import { translate } from "../../../texts/translate";
import type { BossDef, ZoneDef } from "./data";
import { fillDungeon } from "./dungeons";
import { randInt } from "./items";
import { isWanted } from "./quests";
import { CHAMPION_ODDS, COMPANION, removeUnits, roomyPlace, spawnAlly, spawnMob, spawnPack } from "./spawn";
import { difficulty, OUT_OF_SIGHT } from "./state";
import type { Valley } from "./valley-record";
import { CORPSE_TIME, type RpgUnit } from "./world";

const ATTEMPTS = 200;
/** New packs keep these distances: from the town, from waypoints and from an arriving hero. Later packs appear out of
 * the hero's sight. */
const CLEAR_OF_TOWN = 4;
const CLEAR_OF_WAYPOINTS = 6;
const CLEAR_OF_HERO = 12;
/** Seconds until a beaten boss comes back although no quest asks for him. */
const BOSS_REST = 300;
/** A zone with less than this share of its monsters is refilled. */
const THINNED_OUT = 0.55;
/** A zone's bounds are the middles of its outermost cells, so the zone reaches this much farther. */
const HALF_CELL = 0.5;
/** Seconds for which a corpse fades at the end. */
const FADING = 1.5;

function holds({ rect }: ZoneDef, x: number, z: number, margin: number): boolean {
  return x >= rect[0] - margin && x <= rect[2] + margin && z >= rect[1] - margin && z <= rect[3] + margin;
}

function hasZones({ dungeon, test }: Valley): boolean {
  return !test && !dungeon;
}

/** Gives the zone at this point, or null where there is none. */
export function zoneAt(v: Valley, x: number, z: number): ZoneDef | null {
  if (!hasZones(v)) return null;
  for (const zone of v.data.zones) if (holds(zone, x, z, HALF_CELL)) return zone;
  return null;
}

function nearTown({ data }: Valley, x: number, z: number, margin: number): boolean {
  return data.zones.some((zone) => zone.safe && holds(zone, x, z, margin));
}

/** Marks the cells of the towns with 1. Units and shots ask for towns hundreds of times a step, and a look at a cell
 * is fast. */
export function safeCells({ data, grid: { H, W, x0, z0 } }: Pick<Valley, "data" | "grid">): Uint8Array {
  const cells = new Uint8Array(W * H);
  for (const { rect, safe } of data.zones) {
    if (!safe) continue;
    for (let z = Math.max(z0, rect[1]); z <= Math.min(z0 + H - 1, rect[3]); z++) {
      for (let x = Math.max(x0, rect[0]); x <= Math.min(x0 + W - 1, rect[2]); x++) {
        cells[x - x0 + (z - z0) * W] = 1;
      }
    }
  }
  return cells;
}

/** Counts the living monsters of a zone. */
export function zoneAlive({ units }: Valley, id: string): number {
  let alive = 0;
  for (const unit of units) if (unit.zone === id && !unit.dead) alive++;
  return alive;
}

/** Creates all monsters that are there when a hero arrives. */
export function spawnAll(v: Valley): void {
  if (v.dungeon) fillDungeon(v, v.dungeon);
  else if (!v.test) {
    for (const zone of v.data.zones) fillZone(v, zone, zone.count, false);
    for (const { level, mob, pos } of v.data.bosses) spawnMob(v, mob, ...pos, level, { boss: true });
  }
  spawnFixed(v);
  v.respawn.clear();
}

/** Creates the monsters to which the level gives places of their own. */
export function spawnFixed(v: Valley): void {
  for (const { mob, x, z } of v.places.fixedMobs) {
    const level = v.test ? v.hero?.level : zoneAt(v, x, z)?.level;
    spawnMob(v, mob, x, z, level ?? 1, { zone: "fixed" });
  }
}

/** Adds about `count` monsters in packs. With `far`, they appear out of the hero's sight. */
function fillZone(v: Valley, zone: ZoneDef, count: number, far: boolean): void {
  const { grid, random } = v;
  const [x0, z0, x1, z1] = zone.rect;
  for (let attempt = 0, placed = 0; attempt < ATTEMPTS && placed < count; attempt++) {
    const place = roomyPlace(
      v,
      () => [randInt(random, x0 + 2, x1 - 2), randInt(random, z0 + 2, z1 - 2)],
      (x, z) => grid.walkable(x, z) && freeForPack(v, x, z, far ? OUT_OF_SIGHT : CLEAR_OF_HERO),
    );
    if (!place) continue;
    const [x, z] = place;
    const champion = random() < CHAMPION_ODDS;
    const size = champion ? randInt(random, 2, 3) : randInt(random, 3, 5);
    const before = placed;
    placed += spawnPack(
      v,
      { mobs: zone.mobs, x, z, spread: 2, level: zone.level, champion, zone: zone.id },
      (member, standing) => member < size && before + standing < count,
    );
  }
}

function freeForPack(v: Valley, x: number, z: number, fromHero: number): boolean {
  const { heroUnit, places } = v;
  if (nearTown(v, x, z, CLEAR_OF_TOWN)) return false;
  if (places.waypoints.some((wp) => lengthOf(wp.x - x, wp.z - z) < CLEAR_OF_WAYPOINTS)) return false;
  return !heroUnit || lengthOf(heroUnit.x - x, heroUnit.z - z) >= fromHero;
}

export function updateZones(v: Valley, dt: number): void {
  const { heroUnit } = v;
  if (!heroUnit) return;
  const zone = zoneAt(v, heroUnit.x, heroUnit.z);
  if (zone !== v.zoneNow) {
    v.zoneNow = zone;
    if (zone) enterZone(v, zone);
  }
  if (hasZones(v)) {
    for (const each of v.data.zones) if (each.count > 0) refill(v, each, dt);
    for (const each of v.data.bosses) bringBack(v, each, heroUnit, dt);
  }
  buryDead(v, dt);
}

function enterZone(v: Valley, zone: ZoneDef): void {
  const line = zone.safe
    ? translate("Lugar seguro")
    : translate("Nível {n}", { n: zone.level + difficulty(v).lvl });
  v.stage.banner(translate(zone.name), line, "");
  v.stage.changed();
  if (zone.safe && v.hero?.ally) spawnAlly(v, COMPANION);
}

function refill(v: Valley, zone: ZoneDef, dt: number): void {
  const alive = zoneAlive(v, zone.id);
  const waited = alive >= THINNED_OUT * zone.count ? 0 : (v.respawn.get(zone.id) ?? 0) + dt;
  v.respawn.set(zone.id, waited);
  if (waited <= v.data.rules.respawnTime || v.zoneNow === zone) return;
  v.respawn.set(zone.id, 0);
  fillZone(v, zone, zone.count - alive, true);
}

/** Brings a beaten boss back after a while, or as soon as a quest asks for him, since the hero may have killed him
 * before accepting it. */
function bringBack(v: Valley, { level, mob, pos }: BossDef, { x, z }: RpgUnit, dt: number): void {
  const waited = bossLives(v, mob) ? 0 : (v.respawn.get(mob) ?? 0) + dt;
  v.respawn.set(mob, waited);
  if (waited === 0 || (waited <= BOSS_REST && !isWanted(v, mob))) return;
  if (lengthOf(pos[0] - x, pos[1] - z) >= OUT_OF_SIGHT) spawnMob(v, mob, ...pos, level, { boss: true });
}

function bossLives({ units }: Valley, mobId: string): boolean {
  for (const unit of units) if (unit.mobId === mobId && unit.faction === 1 && !unit.dead) return true;
  return false;
}

/** Lets corpses lie for a while, then fade and vanish. The hero's own body stays. */
function buryDead(v: Valley, dt: number): void {
  let gone = false;
  for (const unit of v.units) {
    if (!unit.dead || unit === v.heroUnit) continue;
    unit.deadT += dt;
    if (unit.deadT > CORPSE_TIME - FADING) unit.pose.fade = Math.max(0, (CORPSE_TIME - unit.deadT) / FADING);
    gone ||= unit.deadT >= CORPSE_TIME;
  }
  if (gone) removeUnits(v, isGone);
}

const isGone = (unit: RpgUnit) => unit.deadT >= CORPSE_TIME;
