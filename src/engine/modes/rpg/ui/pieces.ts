// Small parts of the valley's windows: icons, faces and marks.
import { html, type Markup } from "../../../core/markup";
import { artUrl } from "../../../ui/pieces";
import { RPG_SHEETS } from "../view/figure-pool";

/** What a movable window shows. */
export interface WindowView {
  readonly title: Markup;
  readonly body: Markup;
}

export function rpgIconHtml(key: string, classes = ""): Markup {
  const url = artUrl(key);
  return url
    ? html`<img class="rpg-ic ${classes}" src="${url}" alt="" draggable="false">`
    : html`<span class="rpg-ic ${classes}">?</span>`;
}

/** A figure's face: the first frame of its sheet. */
export function faceHtml(sheet: string, size = 48): Markup {
  return html`<i class="rpg-face" style="--size:${size}px;${sheetStyle(sheet)}"></i>`;
}

/** A face that breathes. The style sheet sets its size. */
export function livingFace(sheet: string): Markup {
  return html`<i class="rpg-face alive" style="${sheetStyle(sheet)}"></i>`;
}

function sheetStyle(sheet: string): string {
  return RPG_SHEETS.has(sheet) ? `background-image:url(${RPG_SHEETS.url(sheet)})` : "";
}

const MOUSE = html`<i class="rpg-mouse"></i>`;

/** Draws each 🖱 of a text as a picture, since few devices have this sign in a matching font. */
export function withMouse(text: string): Markup {
  return html`${text.split("🖱").map((part, i) => (i > 0 ? html`${MOUSE}${part}` : part))}`;
}

export const coin = () => rpgIconHtml("it_ouro", "coin");

/** Writes a share as a percentage, for example 0.123 as "12%". */
export function percent(share: number): string {
  return `${Math.round(share * 100)}%`;
}

/** Changes the text with which an element begins. A new text would be a new node, for which the browser styles the whole
 * page again. That is too much for what changes in a fight. A browser that translates the page may have wrapped the text
 * in an element. */
export function changeText(element: Element, text: number): void {
  element.firstChild!.textContent = String(text);
}
