// Small parts that several pages of the reader use.
import { html, type Markup, raw } from "../../../core/markup";
import { isSingular, translate } from "../../../texts/translate";
import { lineIcon } from "./icons";

/** A verse with the words that the translation has added in italics. */
export function verseMarkup(verse: string): Markup {
  return raw(html`${verse}`.text.replace(/\{([^{}]*)\}/g, "<i>$1</i>"));
}

/** A bar that is filled to this share, from 0 to 1. */
export function bar(share: number): Markup {
  return html`<div class="bf-bar"><i style="width:${(100 * Math.min(1, share)).toFixed(1)}%"></i></div>`;
}

/** The word for a number that stands before or above it. */
export function plural(count: number, one: string, many: string): string {
  return translate(isSingular(count) ? one : many);
}

export function backButton(): Markup {
  return html`<button data-back aria-label="${translate("Voltar")}">${lineIcon("back")}</button>`;
}

/** The label of a verse whose note was begun but not finished. */
export function draftSign(): Markup {
  return html`<em class="bf-draft">✏️ ${translate("Rascunho")}</em>`;
}
