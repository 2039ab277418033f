// Potions, food and healing, and the scrolls that open a way home and back.
import { translate } from "../../../texts/translate";
import { beltRoom, pocketOf, takeFrom } from "./bag";
import { refreshStats } from "./heroes";
import type { RpgItem } from "./items";
import { heroClass, teleport } from "./state";
import type { Valley } from "./valley-record";
import type { Point } from "./world";
import { zoneAt } from "./zones";

const BAD = "#ff8a8a";
const DRAUGHT = 1.5;
const READING = 1.1;

/** From the belt. */
export function drinkPotion(v: Valley, kind: "hp" | "mp"): void {
  const { data, hero, heroUnit, stage, st } = v;
  if (!hero || !heroUnit || heroUnit.dead) return;
  const life = kind === "hp";
  if (hero.belt[kind] <= 0) {
    stage.toast(translate(life ? "Sem poções de vida" : "Sem poções de energia"), BAD);
    return;
  }
  hero.belt[kind]--;
  if (life) healOver(v, data.rules.potionHeal, DRAUGHT);
  else v.res = Math.min(st.maxRes, v.res + st.maxRes * data.rules.potionMana);
  stage.sound("rpg_potion", "heart");
  stage.burst(heroUnit.x, 0.4, heroUnit.z, {
    count: 16,
    colour: life ? "#ff5a5a" : "#5a8aff",
    rise: 1.6,
    spread: 0.4,
    life: 0.7,
    around: 0.4,
  });
  stage.changed();
}

/** Heals a part of the whole life in that time. The rest of an earlier healing is lost. */
function healOver(v: Valley, part: number, seconds: number): void {
  v.potHeal = { t: seconds, rate: (v.st.maxHp * part) / seconds };
}

/** One of a stack in the bag. */
export function useConsumable(v: Valley, item: RpgItem): void {
  const { hero } = v;
  if (!hero) return;
  if (item.kind === "food" ? !eat(v, item) : !stow(v, item)) return;
  takeFrom(hero, item, 1);
  v.stage.changed();
}

function eat(v: Valley, { base }: RpgItem): boolean {
  const { heal, mana, time = 5 } = v.data.consumables.get(base) ?? {};
  if (!heal && !mana) {
    v.stage.toast(translate("Isto é material: guarde para uma missão"), "#e8e2d4");
    return false;
  }
  if (heal) healOver(v, heal, time);
  if (mana) v.res = Math.min(v.st.maxRes, v.res + v.st.maxRes * mana);
  v.stage.sound("rpg_potion", "heart", { pitch: 0.8 });
  return true;
}

/** Puts a potion or a scroll where the hero has it at hand. */
function stow(v: Valley, item: RpgItem): boolean {
  const { hero } = v;
  if (!hero) return false;
  if (item.kind === "scroll") hero.scrolls++;
  else if (beltRoom(v, item) > 0) hero.belt[pocketOf(item.base)]++;
  else return false;
  return true;
}

/** Begins to read. The hero's step ends it, or what the player does instead. */
export function useScroll(v: Valley): void {
  const { dungeon, hero, heroUnit, stage } = v;
  if (v.phase !== "play" || !hero || !heroUnit || heroUnit.dead) return;
  if (zoneAt(v, heroUnit.x, heroUnit.z)?.safe) {
    stage.toast(translate("Você já está na vila"), "#ffd84a");
  } else if (dungeon) {
    stage.toast(translate("Na masmorra, use a saída (portal azul)"), "#9ac4ff");
  } else if (hero.scrolls <= 0) {
    stage.toast(translate("Sem pergaminhos de portal (compre com a Dona Avelã)"), BAD);
  } else {
    v.portalCast = READING;
    v.order = null;
    stage.sound("rpg_portal", "portal", { volume: 0.5 });
  }
}

export function openTownPortal(v: Valley): void {
  const { hero, heroUnit, places, stage } = v;
  if (!hero || !heroUnit || hero.scrolls <= 0) return;
  hero.scrolls--;
  const { facingX, facingZ } = heroUnit.pose;
  const { x = 0, z = 0 } = places.waypoints[0] ?? {};
  const town: Point = [x + 2.5, z - 1];
  v.portals = { field: onThisSide(v, heroUnit, facingX, facingZ), town };
  teleport(v, town[0] + 1, town[1] + 1);
  stage.sound("rpg_portal", "portal");
  stage.changed();
}

/** The place beside it, or the very place when a wall lies between: nobody comes out behind a gate. */
function onThisSide({ grid }: Valley, { x, z }: { x: number; z: number }, dx: number, dz: number): Point {
  const free = grid.walkable(x + dx, z + dz) && grid.los(x, z, x + dx, z + dz, false);
  return free ? [x + dx, z + dz] : [x, z];
}

/** `which` is the one he steps into. The way back closes both. */
export function usePortal(v: Valley, which: "field" | "town"): void {
  if (!v.portals) return;
  const [x, z] = which === "field" ? v.portals.town : v.portals.field;
  teleport(v, ...onThisSide(v, { x, z }, 1, 1));
  if (which === "field") return;
  v.portals = null;
  v.stage.sound("rpg_portal", "portal");
}

/** By the healer. What fills by fighting stays as it is. */
export function healAll(v: Valley): void {
  const { heroUnit, stage } = v;
  if (!heroUnit) return;
  refreshStats(v);
  v.hp = v.st.maxHp;
  if (heroClass(v).resource.regen > 0) v.res = v.st.maxRes;
  stage.sound("rpg_potion", "heart", { pitch: 1.2 });
  stage.ring(heroUnit.x, heroUnit.z, 1.5, "#7aff9a", 0.6);
}
