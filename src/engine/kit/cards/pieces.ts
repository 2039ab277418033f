// Small pieces of markup that cards and HUDs share, and how their numbers are written.
import { html, type Markup } from "../../core/markup";
import { getLocale } from "../../texts/translate";

/** Drawn on a dressed page; readers hear the emoji. */
export function icon(emoji: string): Markup {
  return html`<i data-icon="${emoji}">${emoji}</i>`;
}

let format = new Intl.NumberFormat(getLocale());
let formatLocale = getLocale();

/** 12345 as the player's language groups it: "12.345", "12,345" or "12 345". */
export function grouped(amount: number): string {
  if (formatLocale !== getLocale()) {
    formatLocale = getLocale();
    format = new Intl.NumberFormat(formatLocale);
  }
  return format.format(amount);
}

/** Three stars on a card, so many of them won. */
export function starRow(won: number): Markup {
  const stars = [0, 1, 2].map((n) => html`<i class="${n < won ? "on" : ""}" style="--n:${n}"></i>`);
  return html`<div class="k-stars" role="img" aria-label="${won} / 3">${stars}</div>`;
}
