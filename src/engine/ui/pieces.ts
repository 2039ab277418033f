// Small pieces that every part of the interface builds from.
import { ART_URLS } from "../assets/art";
import { html, type Markup, raw } from "../core/markup";

export function makeDiv(classes: string): HTMLDivElement {
  const element = document.createElement("div");
  element.className = classes;
  return element;
}

/** Address of a picture, or the empty text. */
export function artUrl(key: string | undefined): string {
  return key && Object.hasOwn(ART_URLS, key) ? (ART_URLS[key] ?? "") : "";
}

/** The picture of an art key, or nothing when there is none. */
export function picture(key: string | undefined, classes = ""): Markup {
  const url = artUrl(key);
  return url ? html`<img class="${classes}" src="${url}" alt="" draggable="false">` : raw("");
}

/** An icon that is either an art key or an emoji; themes may draw the emoji they know. */
export function iconHtml(icon: string): Markup {
  return artUrl(icon)
    ? picture(icon)
    : html`<span class="emo" data-icon="${icon}" aria-hidden="true">${icon}</span>`;
}

/** Screen readers call a dialog by its heading, or else by this name. */
export function nameByHeading(dialog: HTMLElement, otherwise = ""): void {
  const heading = dialog.querySelector("h1, h2, [role='heading']")?.textContent?.trim();
  dialog.setAttribute("aria-label", heading || otherwise);
}

/** "★★☆", for any pair of numbers. */
export function starRow(got: number, total: number): string {
  const all = Math.max(0, Math.floor(total) || 0);
  const full = Math.min(all, Math.max(0, Math.floor(got) || 0));
  return "★".repeat(full) + "☆".repeat(all - full);
}

/** What is in it may be scrolled up and down. */
export function isScroller(element: Element): boolean {
  return (
    element.scrollHeight > element.clientHeight && /auto|scroll/.test(getComputedStyle(element).overflowY)
  );
}

const written = new WeakMap<Element, string>();

/** Writes markup into an element, unless that is what was written there last. */
export function setMarkup(element: Element, markup: Markup): void {
  if (written.get(element) === markup.text) return;
  written.set(element, markup.text);
  element.innerHTML = markup.text;
}

/** Starts a CSS animation again that a class carries. */
export function restartAnimation(element: HTMLElement, name: string): void {
  element.classList.remove(name);
  void element.offsetWidth;
  element.classList.add(name);
}

/** Enter and Space reach the host's menu input anyway, so the browser must not press the focused button too. Some
 * press it when the key goes up. */
export function hostHandlesEnter(layer: HTMLElement): void {
  for (const type of ["keydown", "keyup"] as const) {
    layer.addEventListener(type, (event) => {
      const pressed = event.key === "Enter" || event.key === " ";
      if (pressed && (event.target as Element).matches("button, a")) event.preventDefault();
    });
  }
}
