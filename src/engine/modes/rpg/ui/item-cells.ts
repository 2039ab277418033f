// The cells of bag, chest and shops.
import { html, type Markup } from "../../../core/markup";
import type { RpgData } from "../rules/data";
import { itemIcon, itemName, type RpgItem } from "../rules/items";
import { rpgIconHtml } from "./pieces";

/** `mark` names the cell for presses and tooltips, for example "bag:3". */
export function itemCell(
  data: RpgData,
  item: RpgItem | null,
  mark: string,
  more?: Markup | false,
  forSale = false,
): Markup {
  if (!item) return html`<button type="button" class="rpg-cell" data-act="${mark}" tabindex="-1"></button>`;
  const count = item.n ?? 1;
  return html`
    <button type="button" class="rpg-cell r${item.rarity}" data-act="${mark}" data-tip="${mark}" ${forSale && html`data-once`} aria-label="${itemName(data, item)}">
      ${rpgIconHtml(itemIcon(data, item))}${count > 1 && html`<b>${count}</b>`}${more}
    </button>`;
}

export function itemGrid(
  data: RpgData,
  cells: readonly (RpgItem | null)[],
  columns: number,
  name: string,
): Markup {
  return html`<div class="rpg-grid" style="--cols:${columns}">${cells.map((item, i) => itemCell(data, item, `${name}:${i}`))}</div>`;
}
