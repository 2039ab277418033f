// Notices that come and go by themselves over everything else: short messages, unlocked achievements, the flash and
// the fade.
import { html } from "../../core/markup";
import { readingTime, SHORT_MESSAGE } from "../../core/reading-time";
import { iconHtml, makeDiv } from "../pieces";
import { uiConfig, uiText } from "../screens-config";

const POPUP_OUT_MS = 3800;
const POPUP_GONE_MS = 4400;

export class Notices {
  readonly toasts = makeDiv("toast");
  readonly popups = makeDiv("ach-pop");
  readonly flash = makeDiv("flash");

  constructor(private readonly root: HTMLElement) {
    this.toasts.setAttribute("role", "status");
    this.popups.setAttribute("role", "status");
  }

  /** Shows a short message. The text must be translated already. One that comes only `once` stays longer. */
  toast(text: string, colour = "#fff", once = false): void {
    const item = makeDiv(text.length > SHORT_MESSAGE ? "toast-item long" : "toast-item");
    const time = readingTime(text, once);
    item.textContent = text;
    item.style.setProperty("--c", colour);
    item.style.animationDuration = `${time}ms`;
    // Whoever presses in vain again and again would cover the picture with the same words.
    for (const shown of [...this.toasts.children]) if (shown.textContent === text) shown.remove();
    this.toasts.append(item);
    setTimeout(() => item.remove(), time);
  }

  /** Removes all short messages, since they belong to a place that the player leaves. */
  clearToasts(): void {
    this.toasts.replaceChildren();
  }

  achievementPopup(item: { name: string; icon: string }): void {
    const popup = makeDiv("ach-toast");
    const caption = uiText(uiConfig.hud.achievementPopup);
    popup.innerHTML = html`${iconHtml(item.icon)}<span>${caption}<b>${uiText(item.name)}</b></span>`.text;
    this.popups.append(popup);
    setTimeout(() => popup.classList.add("out"), POPUP_OUT_MS);
    setTimeout(() => popup.remove(), POPUP_GONE_MS);
  }

  flashScreen(colour: string, opacity = 0.5): void {
    const { style } = this.flash;
    style.background = `radial-gradient(ellipse at center, transparent 30%, ${colour})`;
    style.transition = "none";
    style.opacity = String(opacity);
    void this.flash.offsetWidth;
    style.transition = "opacity 0.6s steps(6)";
    style.opacity = "0";
  }

  /** `loads` tells that a level is built in the dark, which takes long on slow devices. */
  fade(on: boolean, loads = false): void {
    this.root.classList.toggle("faded", on);
    this.root.classList.toggle("loading", on && loads);
  }
}
