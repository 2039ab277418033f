// Small pieces of markup that cards and HUDs share, and numbers as players write them.
import { html, type Markup } from "../../core/markup";
import { getLocale } from "../../texts/translate";

/** An emoji that a dressed page shows as an icon. Screen readers speak the emoji. */
export function icon(emoji: string): Markup {
  return html`<i data-icon="${emoji}">${emoji}</i>`;
}

let format = new Intl.NumberFormat(getLocale());
let formatLocale = getLocale();

/** The number with its digits grouped as in the player's language: "12.345", "12,345" or "12 345". */
export function grouped(amount: number): string {
  if (formatLocale !== getLocale()) {
    formatLocale = getLocale();
    format = new Intl.NumberFormat(formatLocale);
  }
  return format.format(amount);
}

/** Three stars, `won` of them golden. */
export function starRow(won: number): Markup {
  const stars = [0, 1, 2].map((n) => html`<i class="${n < won ? "on" : ""}" style="--n:${n}"></i>`);
  return html`<div class="k-stars" role="img" aria-label="${won} / 3">${stars}</div>`;
}
