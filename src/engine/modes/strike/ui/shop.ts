// The shop's card, and the card for choosing the next weapon in matches without buying.
import { html, type Markup } from "../../../core/markup";
import { translate } from "../../../texts/translate";
import type { StrikeAgent } from "../rules/agent";
import type { StrikeMatch } from "../rules/match";
import { canBuy } from "../rules/shop";
import { STRIKE_SHOP, STRIKE_WEAPONS } from "../rules/weapons";
import { keyText } from "./key-text";

/** The weapons in the order of their keys. */
export const MAYHEM_PICKS = ["smg", "escopeta", "rifle", "sniper"] as const;

type Goods = (typeof STRIKE_SHOP)[number]["id"];

function owns({ armor, nades, primary }: StrikeAgent, id: Goods): boolean {
  if (id === "colete") return armor >= 25;
  if (id === "colete_pesado") return armor >= 50;
  return id === "granada" ? nades > 0 : primary?.id === id;
}

/** An item of the shop. `first` is true for the one that keys and gamepad select at first. */
function ware(human: StrikeAgent, i: number, buyable: boolean, first: boolean): Markup {
  const { id, info, name, price } = STRIKE_SHOP[i];
  const own = owns(human, id);
  return html`
    <button type="button" class="k-paper rf-ware ${own && "own"} ${first && "k-main"}" data-act="${id}" ${!buyable && "disabled"}>
      <kbd>${i + 1}</kbd><b>${translate(name)}</b><small>${translate(info)}</small>
      <span>${own ? "✓" : `¢ ${price}`}</span>
    </button>`;
}

export function shopCard(match: StrikeMatch, human: StrikeAgent): Markup {
  const open = canBuy(match, human);
  const buyable = STRIKE_SHOP.map(({ id, price }) => open && !owns(human, id) && human.money >= price);
  return html`
    <div class="k-panel rf-shop">
      <header><b role="heading" aria-level="2">${translate("Loja")}</b><strong>¢ ${human.money}</strong></header>
      ${!open && html`<p class="rf-warning">${translate("Só dá para comprar no nascer, durante a fase de compra")}</p>`}
      <div class="k-list">${buyable.map((can, i) => ware(human, i, can, i === buyable.indexOf(true)))}</div>
      <p>${keyText("B ou Esc fecha · as armas são iguais para todos")}</p>
    </div>`;
}

export function pickCard({ mayhemPick }: StrikeMatch): Markup {
  const picks = MAYHEM_PICKS.map(
    (id, i) => html`
      <button type="button" class="k-paper rf-ware ${id === mayhemPick && "own"}" data-act="${id}">
        <kbd>${i + 1}</kbd><b>${translate(STRIKE_WEAPONS[id].name)}</b>${id === mayhemPick && html`<span>✓</span>`}
      </button>`,
  );
  return html`
    <div class="k-panel rf-shop">
      <header><b role="heading" aria-level="2">${translate("Arma ao renascer")}</b></header>
      <div class="k-list">${picks}</div>
      <p>${keyText("B ou Esc fecha")}</p>
    </div>`;
}
