// Small pieces of markup that HUD, cards and banners share, and how their numbers are written.
import { html, type Markup } from "../../../core/markup";
import { getLocale } from "../../../texts/translate";

/** Drawn by the theme; readers hear the emoji. */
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

export function coinTag(amount: number): Markup {
  return html`<span class="bw-price"><i class="bw-coin"></i>${grouped(amount)}</span>`;
}

/** Lets a line break at its dots before anywhere else. */
export function phrases(text: string): Markup {
  const parts = text.split(" · ");
  return html`${parts.map((part, i) => html`<span>${part}${i < parts.length - 1 ? " ·" : ""}</span> `)}`;
}
