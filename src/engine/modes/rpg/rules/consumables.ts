// Potions, food, the healer, and the scrolls that open a portal to town and back.
import { translate } from "../../../texts/translate";
import { stow, takeFrom } from "./bag";
import { GOLD, REFUSED } from "./colours";
import { refreshStats } from "./heroes";
import type { RpgItem } from "./items";
import { gainResource, heroClass, teleport } from "./state";
import type { Valley } from "./valley-record";
import type { Point } from "./world";
import { zoneAt } from "./zones";

/** The seconds over which a life potion heals. */
const POTION_SECONDS = 1.5;
/** The seconds that it takes to read a portal scroll. */
const READING_SECONDS = 1.1;

/** Drinks a potion from the belt. */
export function drinkPotion(v: Valley, kind: "hp" | "mp"): void {
  const { data, hero, heroUnit, stage, st } = v;
  if (!hero || !heroUnit || heroUnit.dead) return;
  const life = kind === "hp";
  if (hero.belt[kind] <= 0) {
    stage.toast(translate(life ? "Sem poções de vida" : "Sem poções de energia"), REFUSED);
    return;
  }
  hero.belt[kind]--;
  if (life) healOver(v, data.rules.potionHeal, POTION_SECONDS);
  else gainResource(v, st.maxRes * data.rules.potionMana);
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

/** Heals `part` of the full life over this many seconds. This replaces a healing that is still going on. */
function healOver(v: Valley, part: number, seconds: number): void {
  v.potHeal = { t: seconds, rate: (v.st.maxHp * part) / seconds };
}

/** Uses one item of a stack in the bag: the hero eats it, or puts it at hand. */
export function useConsumable(v: Valley, item: RpgItem): void {
  const { hero, heroUnit } = v;
  if (!hero || !heroUnit || heroUnit.dead) return;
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
  if (mana) gainResource(v, v.st.maxRes * mana);
  v.stage.sound("rpg_potion", "heart", { pitch: 0.8 });
  return true;
}

/** Begins to read a portal scroll. The hero stops reading when he walks or gets an order. */
export function useScroll(v: Valley): void {
  const { dungeon, hero, heroUnit, stage } = v;
  if (v.phase !== "play" || !hero || !heroUnit || heroUnit.dead) return;
  if (zoneAt(v, heroUnit.x, heroUnit.z)?.safe) {
    stage.toast(translate("Você já está na vila"), GOLD);
  } else if (dungeon) {
    stage.toast(translate("Na masmorra, use a saída (portal azul)"), "#9ac4ff");
  } else if (hero.scrolls <= 0) {
    stage.toast(translate("Sem pergaminhos de portal (compre com a Dona Avelã)"), REFUSED);
  } else {
    v.portalCast = READING_SECONDS;
    v.order = null;
    stage.sound("rpg_portal", "portal", { volume: 0.5 });
  }
}

/** Uses up a scroll, opens a portal here and one in town, and puts the hero beside the second. */
export function openTownPortal(v: Valley): void {
  const { hero, heroUnit, places, stage } = v;
  if (!hero || !heroUnit) return;
  hero.scrolls--;
  const { facingX, facingZ } = heroUnit.pose;
  const { x = 0, z = 0 } = places.waypoints[0] ?? {};
  const town: Point = [x + 2.5, z - 1];
  v.portals = { field: onThisSide(v, heroUnit, facingX, facingZ), town };
  teleport(v, town[0] + 1, town[1] + 1);
  stage.sound("rpg_portal", "portal");
  stage.changed();
}

/** Gives the place beside a point, or the point itself when a wall stands between them: a portal must not lead past a
 * gate. */
function onThisSide({ grid }: Valley, { x, z }: { x: number; z: number }, dx: number, dz: number): Point {
  const free = grid.walkable(x + dx, z + dz) && grid.los(x, z, x + dx, z + dz, false);
  return free ? [x + dx, z + dz] : [x, z];
}

/** `which` is the portal that the hero enters. The way back from town closes both portals. */
export function usePortal(v: Valley, which: "field" | "town"): void {
  if (!v.portals) return;
  const [x, z] = which === "field" ? v.portals.town : v.portals.field;
  teleport(v, ...onThisSide(v, { x, z }, 1, 1));
  if (which === "field") return;
  v.portals = null;
  v.stage.sound("rpg_portal", "portal");
}

/** Fills the hero's life, and his resource if it refills by itself. A resource that fills by fighting stays as
 * it is. */
export function healAll(v: Valley): void {
  const { heroUnit, stage } = v;
  if (!heroUnit) return;
  refreshStats(v);
  v.hp = v.st.maxHp;
  if (heroClass(v).resource.regen > 0) v.res = v.st.maxRes;
  stage.sound("rpg_potion", "heart", { pitch: 1.2 });
  stage.ring(heroUnit.x, heroUnit.z, 1.5, "#7aff9a", 0.6);
}
