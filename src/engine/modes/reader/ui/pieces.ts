// Small pieces that several pages of the reader draw.
import { html, type Markup, raw } from "../../../core/markup";
import { isSingular, translate } from "../../../texts/translate";
import { lineIcon } from "./icons";

/** Words that the translation supplies stand in italics. */
export function verseMarkup(verse: string): Markup {
  return raw(html`${verse}`.text.replace(/\{([^{}]*)\}/g, "<i>$1</i>"));
}

/** A share from 0 to 1. */
export function bar(share: number): Markup {
  return html`<div class="bf-bar"><i style="width:${(100 * Math.min(1, share)).toFixed(1)}%"></i></div>`;
}

/** The number stands before or above it. */
export function plural(count: number, one: string, many: string): string {
  return translate(isSingular(count) ? one : many);
}

export function backButton(): Markup {
  return html`<button data-back aria-label="${translate("Voltar")}">${lineIcon("back")}</button>`;
}

export function doneButton(): Markup {
  return html`<button class="bf-main-button" data-close>${translate("Pronto")}</button>`;
}

/** Stands where a note was begun and not finished. */
export function draftSign(): Markup {
  return html`<em class="bf-draft">✏️ ${translate("Rascunho")}</em>`;
}
