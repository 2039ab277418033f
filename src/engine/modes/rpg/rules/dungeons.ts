// Dungeons: their monsters, their doors, and the chest at their end.
import { lengthOf } from "../../../core/maths";
import { translate } from "../../../texts/translate";
import { addLoot } from "./bag";
import { GOLD, REFUSED } from "./colours";
import type { DungeonDef } from "./data";
import { saveNow } from "./heroes";
import { randInt, randomItem } from "./items";
import { CHAMPION_ODDS, roomyPlace, spawnMob, spawnPack } from "./spawn";
import { difficulty } from "./state";
import type { Valley } from "./valley-record";
import type { Prop } from "./world";

const ATTEMPTS = 400;
/** New packs keep this distance from where a hero arrives: at the start, or where he left the dungeon. */
const CLEAR_OF_HERO = 9;

/** Answers whether the hero has beaten this dungeon. It then stays beaten on every difficulty. */
export function dungeonDone({ hero }: Valley, id: string): boolean {
  return hero?.dungeons?.[id]?.done ?? false;
}

export function markDungeonDone(v: Valley, id: string): void {
  const record = recordOf(v, id);
  if (record) record.done = true;
}

function recordOf({ hero }: Valley, id: string) {
  if (!hero) return undefined;
  hero.dungeons ??= {};
  hero.dungeons[id] ??= {};
  return hero.dungeons[id];
}

/** Creates the dungeon's monsters and its boss, and hides the chest if it has been opened. */
export function fillDungeon(v: Valley, dungeon: DungeonDef): void {
  const { grid, heroUnit, places, random } = v;
  const start = { x: places.startX, z: places.startZ };
  const arrivals = [start, heroUnit ?? start];
  for (let attempt = 0, placed = 0; attempt < ATTEMPTS && placed < dungeon.count; attempt++) {
    const place = roomyPlace(
      v,
      () => [grid.x0 + randInt(random, 1, grid.W - 2), grid.z0 + randInt(random, 1, grid.H - 2)],
      (x, z) => grid.walkable(x, z) && arrivals.every((at) => lengthOf(x - at.x, z - at.z) >= CLEAR_OF_HERO),
    );
    if (!place) continue;
    const [x, z] = place;
    const champion = random() < CHAMPION_ODDS;
    const { mlevel, mobs } = dungeon;
    placed += spawnPack(
      v,
      { mobs, x, z, spread: 1.5, level: mlevel, champion, zone: "dungeon" },
      (member) => member < (champion ? 2 : randInt(random, 2, 4)),
    );
  }
  const { bossSpot, props } = places;
  if (bossSpot && !dungeonDone(v, dungeon.id)) {
    const { mob, x, z } = bossSpot;
    spawnMob(v, mob, x, z, dungeon.mlevel + 2, { boss: true, zone: "dungeon" });
  }
  for (const prop of props) {
    if (prop.kind === "chest") prop.hidden = v.hero?.dungeons?.[dungeon.id]?.chest ?? false;
  }
}

export function useProp(v: Valley, prop: Prop): void {
  if (prop.kind === "door") enterDungeon(v, prop.id);
  else if (prop.kind === "exit") leaveDungeon(v);
  else openChest(v, prop);
}

/** Saves the hero for the dungeon's level and goes there. */
export function enterDungeon(v: Valley, id: string): void {
  const dungeon = v.data.dungeons.find((each) => each.id === id);
  if (!dungeon || !v.hero) return;
  saveNow(v);
  v.hero.where = dungeon.level;
  v.hero.pos = [0, 0];
  if (!v.test) v.stage.save(v.hero);
  goTo(v, dungeon.level);
}

/** Leads back to the level with the dungeon's door. The hero is saved inside the dungeon, so the next level knows
 * through which door he comes. */
function leaveDungeon(v: Valley): void {
  if (!v.dungeon || !v.hero) return;
  saveNow(v);
  goTo(v, v.dungeon.from);
}

function goTo({ stage }: Valley, level: string): void {
  stage.sound("rpg_portal", "portal");
  stage.goToLevel(level);
}

function openChest(v: Valley, prop: Prop): void {
  const { dungeon, hero, stage } = v;
  const record = dungeon && recordOf(v, dungeon.id);
  if (!dungeon || !hero || !record) return;
  if (record.chest) {
    stage.toast(translate("O baú está vazio"), "#e8e2d4");
    return;
  }
  if (!record.done) {
    stage.toast(translate("Trancado: derrote o chefe da masmorra"), REFUSED);
    return;
  }
  record.chest = true;
  prop.hidden = true;
  spillChest(v, prop, dungeon.mlevel + difficulty(v).lvl + 2);
  stage.explosion(prop.x, prop.z, 1.6, GOLD);
  stage.sound("rpg_legendary", "crystal");
  saveNow(v);
}

/** Lays four items round the chest, the first of them the best, and a pile of gold. They stay until the hero takes
 * them, since the chest gives them only once. */
function spillChest(v: Valley, { x, z }: Prop, level: number): void {
  const { grid, hero, random } = v;
  for (let i = 0; i < 4; i++) {
    const angle = (i * Math.PI) / 2;
    const [itemX, itemZ] = grid.nearestWalkable(x + 1.3 * Math.cos(angle), z + 1.3 * Math.sin(angle));
    const minRarity = i > 0 ? 1 : random() < 0.35 ? 3 : 2;
    const item = randomItem(v, level, { luck: 2, minRarity, cls: hero?.cls, bonus: difficulty(v).lvl });
    addLoot(v, itemX, itemZ, item, { earned: true });
  }
  addLoot(v, x, z + 1, null, { gold: Math.round(level * 40 * difficulty(v).gold), earned: true });
}
