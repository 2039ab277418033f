// Small questions about the valley's record, and small changes to it, that many rules share.
import type { ClassDef, DifficultyDef } from "./data";
import { halfWidth } from "./units";
import type { Valley } from "./valley-record";
import { RPG_GROUND_Y, type RpgUnit } from "./world";

/** How far the hero sees. His map keeps what he has seen. */
export const SIGHT = 11;

/** Places farther from the hero than this are out of the picture. Monsters appear only there. */
export const OUT_OF_SIGHT = 26;

/** For this many seconds after a hero has come or woken, nothing hurts him, and monsters notice him only if he strikes
 * them. A boss whom he had beaten there may stand beside him again, or the monsters that he had left. */
export const SAFE_AT_FIRST = 3;

/** Gives the hero's difficulty, or the first one when there is no hero or the data doesn't know his. */
export function difficulty({ data, hero }: Valley): DifficultyDef {
  return data.difficulties[hero?.diff ?? 0] ?? data.difficulties[0];
}

/** Gives the hero's class. It may be called only while there is a hero. */
export function heroClass({ data, hero }: Valley): ClassDef {
  const found = hero && data.classes.get(hero.cls);
  if (!found) throw new Error("The valley has no hero whose class is known");
  return found;
}

/** Answers whether a point lies in a town. No monster steps, aims or shoots there. */
export function inSafe({ grid, safe }: Valley, x: number, z: number): boolean {
  return safe[grid.idx(x, z)] === 1;
}

/** Counts for an achievement, except in training. */
export function achieve(v: Valley, id: string, value: number, mode: "add" | "max"): void {
  if (!v.test) v.stage.achieve(id, value, mode);
}

/** Shakes the picture, if the player likes that. */
export function shake(v: Valley, amount: number): void {
  if (v.prefs.shake) v.stage.shake(amount);
}

/** Runs an action after this many seconds, unless the world is cleared before. The action is told how many seconds late
 * it comes. */
export function after({ waits }: Valley, seconds: number, action: (late: number) => void): void {
  waits.push({ t: seconds, f: action });
}

/** Runs the delayed actions that are due. Actions that these add wait for the next step at least. */
export function runWaits(v: Valley, dt: number): void {
  const { waits } = v;
  let left = waits.length;
  for (let i = 0; i < left; i++) waits[i].t -= dt;
  for (let i = 0; left > 0 && v.waits === waits; left--) {
    if (waits[i].t > 0) i++;
    else {
      const [{ f, t }] = waits.splice(i, 1);
      f(-t);
    }
  }
}

/** Gives the world height at which a unit's bar and numbers show. Figures stand upright before a camera that looks
 * down, so their heads appear higher than they are. */
export function headOf({ height }: RpgUnit): number {
  return RPG_GROUND_Y + 1.2 * height;
}

/** Marks the cells of a circle as seen. */
export function reveal({ explored, grid }: Valley, x: number, z: number, radius: number): void {
  const most = Math.floor(radius);
  for (let dz = -most; dz <= most; dz++) {
    for (let dx = -most; dx <= most; dx++) {
      if (dx * dx + dz * dz > radius * radius) continue;
      const i = grid.idx(x + dx, z + dz);
      if (i >= 0) explored[i] = 1;
    }
  }
}

/** Heals the hero, unless he is dead. */
export function heal(v: Valley, amount: number): void {
  if (v.phase !== "dead") v.hp = Math.min(v.st.maxHp, v.hp + amount);
}

/** Fills the hero's resource by this amount, if it has room. */
export function gainResource(v: Valley, amount: number): void {
  v.res = Math.min(v.st.maxRes, v.res + amount);
}

/** Puts a unit at the nearest point where it has room. */
export function place({ grid }: Valley, unit: RpgUnit, x: number, z: number): void {
  [unit.x, unit.z] = grid.roomNear(x, z, halfWidth(unit));
}

/** Puts the hero and his companions somewhere else at once. Monsters that were after him let go. */
export function teleport(v: Valley, x: number, z: number): void {
  const { heroUnit, random, units } = v;
  if (!heroUnit) return;
  place(v, heroUnit, x, z);
  heroUnit.path = [];
  v.dodgeT = SAFE_AT_FIRST;
  v.order = null;
  v.selected = null;
  for (const unit of units) {
    if (unit.target === heroUnit) unit.target = null;
    if (unit !== heroUnit && unit.faction === 0 && !unit.dead) {
      place(v, unit, heroUnit.x + random() * 2 - 1, heroUnit.z + random() * 2 - 1);
      unit.path = [];
    }
  }
  reveal(v, heroUnit.x, heroUnit.z, SIGHT);
  v.stage.teleported();
}
