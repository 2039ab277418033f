// The window of what the hero wears and carries.
import { html } from "../../../core/markup";
import type { Device } from "../../../input/input";
import { translate } from "../../../texts/translate";
import { padSign } from "../own-keys";
import { EQUIP_SLOTS, type Slot } from "../rules/data";
import type { RpgHero } from "../rules/hero-record";
import { SLOT_LABELS } from "../rules/items";
import type { Valley } from "../rules/valley-record";
import { itemCell, itemGrid } from "./item-cells";
import { rpgIconHtml, type WindowView } from "./pieces";

/** What a press on an item does, depending on the window beside the bag: none, a shop or the chest. */
const HINTS = {
  keys: {
    alone: "Clique: equipar/usar · botão direito: jogar no chão",
    shop: "Clique num item seu para vender",
    stash: "Clique para guardar no baú",
  },
  touch: {
    alone: "Toque: equipar/usar · segure: ver · arraste para fora: jogar no chão",
    shop: "Toque: ver · de novo: vender",
    stash: "Toque para guardar no baú",
  },
  pad: {
    alone: "{use}: equipar/usar · {drop}: jogar no chão",
    shop: "{use}: vender",
    stash: "{use}: guardar no baú",
  },
} as const;
/** The shadow that shows what belongs into an empty slot. On a phone its name would be too small to read. */
const EMPTY_SLOTS: Readonly<Record<Slot, string>> = {
  arma: "it_espada",
  cabeca: "it_elmo",
  corpo: "it_cota",
  maos: "it_luvas",
  pes: "it_botas",
  anel: "it_anel",
  amuleto: "it_amuleto",
};
const PAD_LABELS = { use: padSign("Pad0"), drop: padSign("Pad2") };

/** `beside` is the name of the window on the left. */
export function bagWindow(
  { data }: Valley,
  hero: RpgHero,
  beside: string | null,
  device: Device,
): WindowView {
  const doll = EQUIP_SLOTS.map((slot) => {
    const item = hero.equip[slot];
    if (!item) {
      const name = translate(SLOT_LABELS[slot]);
      return html`<button type="button" class="rpg-cell empty" data-act="doll:${slot}" tabindex="-1" title="${name}" aria-label="${name}">${rpgIconHtml(EMPTY_SLOTS[slot])}</button>`;
    }
    return itemCell(data, item, `doll:${slot}`, item.req > hero.level && html`<strong>!</strong>`);
  });
  const pocket = (icon: string, count: number) => html`<span>${rpgIconHtml(icon)} ${count}</span>`;
  const place = beside === "shop" || beside === "stash" ? beside : "alone";
  return {
    title: html`${rpgIconHtml("ui_bolsa")} ${translate("Inventário")}`,
    body: html`
      <div class="rpg-doll">${doll}</div>
      ${itemGrid(data, hero.inv, data.rules.invCols, "bag")}
      <footer>
        ${pocket("it_ouro", hero.gold)}${pocket("it_pocao_vida", hero.belt.hp)}
        ${pocket("it_pocao_mana", hero.belt.mp)}${pocket("it_pergaminho", hero.scrolls)}
      </footer>
      <p class="rpg-note">${translate(HINTS[device][place], PAD_LABELS)}</p>`,
  };
}
