// Small pieces that every part of the interface builds from.
import { ART_URLS } from "../assets/art";
import { html, type Markup, raw } from "../core/markup";

export function makeDiv(classes: string): HTMLDivElement {
  const element = document.createElement("div");
  element.className = classes;
  return element;
}

/** Gives the address of a picture, or an empty text if there is none. */
export function artUrl(key: string | undefined): string {
  return key && Object.hasOwn(ART_URLS, key) ? (ART_URLS[key] ?? "") : "";
}

/** Makes an image of a picture, or nothing if there is none. */
export function picture(key: string | undefined, classes = ""): Markup {
  const url = artUrl(key);
  return url ? html`<img class="${classes}" src="${url}" alt="" draggable="false">` : raw("");
}

/** Makes an icon from the name of a picture or from an emoji. Some emoji have pictures of their own. */
export function iconHtml(icon: string): Markup {
  return artUrl(icon)
    ? picture(icon)
    : html`<span class="emo" data-icon="${icon}" aria-hidden="true">${icon}</span>`;
}

/** Makes screen readers call a dialog by its heading, or by `otherwise` if it has none. */
export function nameByHeading(dialog: HTMLElement, otherwise = ""): void {
  const heading = dialog.querySelector("h1, h2, [role='heading']")?.textContent?.trim();
  dialog.setAttribute("aria-label", heading || otherwise);
}

/** Gives a row of stars such as "★★☆". */
export function starText(got: number, total: number): string {
  const all = Math.max(0, Math.floor(total) || 0);
  const full = Math.min(all, Math.max(0, Math.floor(got) || 0));
  return "★".repeat(full) + "☆".repeat(all - full);
}

/** Answers whether the element's content can be scrolled up and down. */
export function isScroller(element: Element): boolean {
  return (
    element.scrollHeight > element.clientHeight && /auto|scroll/.test(getComputedStyle(element).overflowY)
  );
}

const written = new WeakMap<Element, string>();

/** Writes markup into an element unless the same markup was written there last. */
export function setMarkup(element: Element, markup: Markup): void {
  if (written.get(element) === markup.text) return;
  written.set(element, markup.text);
  element.innerHTML = markup.text;
}

/** Starts the CSS animation of a class again. */
export function restartAnimation(element: HTMLElement, name: string): void {
  element.classList.remove(name);
  void element.offsetWidth;
  element.classList.add(name);
}

/** The host's menu input reacts to Enter and Space, so the browser must not press the focused button as well. Some
 * browsers do so only when the key goes up. */
export function hostHandlesEnter(layer: HTMLElement): void {
  for (const type of ["keydown", "keyup"] as const) {
    layer.addEventListener(type, (event) => {
      const pressed = event.key === "Enter" || event.key === " ";
      if (pressed && (event.target as Element).matches("button, a")) event.preventDefault();
    });
  }
}
