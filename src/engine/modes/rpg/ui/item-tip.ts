// The description of an item.
import { html, type Markup } from "../../../core/markup";
import { quoted, translate } from "../../../texts/translate";
import type { RpgData } from "../rules/data";
import {
  itemBase,
  itemIcon,
  itemName,
  RARITY_COLORS,
  RARITY_NAMES,
  type RpgItem,
  stackBase,
  statText,
  usableBy,
} from "../rules/items";
import { rpgIconHtml } from "./pieces";

/** The hero who looks at the item, and its price if there is one. */
interface Viewer {
  readonly level?: number;
  readonly cls?: string;
  /** The line with the price. */
  readonly price?: Markup;
}

export function itemTipHtml(data: RpgData, item: RpgItem, viewer: Viewer = {}): Markup {
  const colour = RARITY_COLORS[item.rarity];
  return html`
    <div class="rpg-tip-body" style="border-color:${colour}">
      ${rpgIconHtml(itemIcon(data, item), "big")}
      <b style="color:${colour}">${itemName(data, item)}</b>
      ${item.kind === "equip" ? equipLines(data, item, viewer) : stackLines(data, item)}
      ${viewer.price && html`<em>${viewer.price}</em>`}
    </div>`;
}

function equipLines(data: RpgData, item: RpgItem, { cls, level }: Viewer): Markup {
  const base = itemBase(data, item);
  const unique = data.uniques.find(({ id }) => id === item.unique);
  const stats = Object.entries(item.stats).map(([stat, value]) => statText(data, stat, value));
  const classes = base?.cls?.map((id) => translate(data.classes.get(id)?.name ?? id)).join(", ");
  return html`
    <small>${translate(RARITY_NAMES[item.rarity])} · ${translate(base?.name ?? item.base)}</small>
    ${item.dmg && html`<p>${translate("Dano: {a}–{b}", { a: item.dmg[0], b: item.dmg[1] })}</p>`}
    ${Boolean(item.armor) && html`<p>${translate("Armadura: {n}", { n: item.armor! })}</p>`}
    ${stats.filter(Boolean).map((text) => html`<p class="mod">${text}</p>`)}
    ${classes && html`<p class="${base && usableBy(base, cls) ? "" : "bad"}">${translate("Classe: {c}", { c: classes })}</p>`}
    ${
      item.req > 1 &&
      html`<p class="${level !== undefined && level < item.req ? "bad" : ""}">${translate("Nível necessário: {n}", { n: item.req })}</p>`
    }
    ${unique && html`<i>${quoted(translate(unique.lore))}</i>`}`;
}

function stackLines(data: RpgData, item: RpgItem): Markup {
  const desc = stackBase(data, item)?.desc;
  const count = item.n ?? 1;
  return html`${desc && html`<p>${translate(desc)}</p>`}${count > 1 && html`<small>×${count}</small>`}`;
}
