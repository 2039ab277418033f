// The windows of shops and of the chest.
import { html } from "../../../core/markup";
import { colon, translate } from "../../../texts/translate";
import type { RpgHero } from "../rules/hero-record";
import { itemPrice } from "../rules/items";
import { SHOP_SHELF, type ShopKind } from "../rules/trade";
import type { Valley } from "../rules/valley-record";
import { itemCell, itemGrid } from "./item-cells";
import { coin, rpgIconHtml, type WindowView } from "./pieces";
import type { Shop } from "./shop";

const SHOPS: Readonly<Record<ShopKind, readonly [icon: string, name: string]>> = {
  shop: ["it_ouro", "Loja"],
  smith: ["ui_forja", "Forja do Castorino"],
  food: ["it_queijo", "Padaria do Moinho"],
};

export function shopWindow(
  { data }: Valley,
  { gold }: RpgHero,
  { kind, stock }: Shop,
  thumbs: boolean,
): WindowView {
  const [icon, name] = SHOPS[kind];
  const shelf = SHOP_SHELF[kind].flatMap((id) => {
    const thing = data.consumables.get(id);
    if (!thing) return [];
    return [
      html`
        <button type="button" class="rpg-cell r0" data-act="shelf:${id}" data-tip="shelf:${id}" data-once aria-label="${translate(thing.name)}">
          ${rpgIconHtml(thing.icon)}<u>${thing.price}</u>
        </button>`,
    ];
  });
  const things = stock.map((item, i) =>
    itemCell(data, item, `stock:${i}`, item !== null && html`<u>${itemPrice(data, item)}</u>`, true),
  );
  const grid = (cells: typeof things) =>
    cells.length > 0 && html`<div class="rpg-grid shop" style="--cols:5">${cells}</div>`;
  return {
    title: html`${rpgIconHtml(icon)} ${translate(name)}`,
    body: html`<p class="rpg-lead">${translate("Seu ouro")}${colon()}${coin()} ${gold}</p>${grid(shelf)}${grid(things)}
      ${thumbs && html`<p class="rpg-note">${translate("Toque: ver · de novo: comprar")}</p>`}`,
  };
}

export function stashWindow({ data }: Valley, { stash }: RpgHero, thumbs: boolean): WindowView {
  return {
    title: html`${rpgIconHtml("rpg_bau")} ${translate("Baú real")}`,
    body: html`
      ${itemGrid(data, stash, data.rules.stashCols, "stash")}
      <p class="rpg-note">${translate(thumbs ? "Toque para pegar de volta" : "Clique para pegar de volta")}</p>`,
  };
}
