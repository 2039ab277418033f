// Putting equipment on and taking it off.
import { translate } from "../../../texts/translate";
import { REFUSED } from "./colours";
import type { Slot } from "./data";
import { refreshStats, saveSoon } from "./heroes";
import { itemBase, usableBy } from "./items";
import type { Valley } from "./valley-record";

/** Puts on what lies in this cell of the bag, and puts what the hero wore there into the cell. Answers whether he can
 * wear it. */
export function wear(v: Valley, cell: number): boolean {
  const { data, hero, stage } = v;
  const item = hero?.inv[cell];
  const base = item && itemBase(data, item);
  if (!hero || !base) return false;
  if (!usableBy(base, hero.cls)) {
    stage.toast(translate("Sua classe não usa este item"), REFUSED);
    return false;
  }
  if (item.req > hero.level) {
    stage.toast(translate("Precisa do nível {n}", { n: item.req }), REFUSED);
    return false;
  }
  hero.inv[cell] = hero.equip[base.slot] ?? null;
  hero.equip[base.slot] = item;
  dressed(v);
  return true;
}

/** Moves what the hero wears there into his bag. Answers whether there was room. */
export function takeOff(v: Valley, slot: Slot): boolean {
  const { hero, stage } = v;
  const item = hero?.equip[slot];
  if (!hero || !item) return false;
  const free = hero.inv.indexOf(null);
  if (free < 0) {
    stage.toast(translate("Mochila cheia!"), REFUSED);
    return false;
  }
  hero.inv[free] = item;
  delete hero.equip[slot];
  dressed(v);
  return true;
}

function dressed(v: Valley): void {
  refreshStats(v);
  v.stage.sound("rpg_equip", "ui_move", { volume: 0.6 });
  v.stage.changed();
  saveSoon(v);
}
