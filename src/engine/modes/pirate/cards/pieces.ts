// Small pieces of markup that the pirate game's HUD, cards and banners share.
import { html, type Markup } from "../../../core/markup";
import { grouped } from "../../../kit/cards/pieces";

export function coinTag(amount: number): Markup {
  return html`<span class="k-price"><i class="k-coin"></i>${grouped(amount)}</span>`;
}

/** Lets a line break at its dots before anywhere else. */
export function phrases(text: string): Markup {
  const parts = text.split(" · ");
  return html`${parts.map((part, i) => html`<span>${part}${i < parts.length - 1 ? " ·" : ""}</span> `)}`;
}
