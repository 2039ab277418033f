// Small pieces of markup that the pirate game's HUD, cards and banners share.
import { html, type Markup } from "../../../core/markup";
import { grouped } from "../../../kit/cards/pieces";

export function coinTag(amount: number): Markup {
  return html`<span class="k-price"><i class="k-coin"></i>${grouped(amount)}</span>`;
}

/** Splits a text at its dots and puts each phrase on a line of its own, since a dot would hang at the end of a narrow
 * line. */
export function phrases(text: string): Markup {
  return html`${text.split(" · ").map((part) => html`<span class="bw-phrase">${part}</span> `)}`;
}
