// Shows what somebody says, in a box at the bottom or in a balloon over the speaker's head.

import { html } from "../../core/markup";
import { clamp } from "../../core/maths";
import { TICK } from "../../core/signs";
import { actionGlyph, escapeKbd, glyphMode } from "../glyphs";
import { makeDiv, setMarkup } from "../pieces";
import type { DialogView, ScreenPoint } from "../screen-data";
import { windowBox } from "../window-box";

/** A press within this many milliseconds doesn't count: it was the second half of a double tap that opened the
 * dialog. */
const FRESH_MS = 300;
/** A balloon stays this many pixels away from the window's edge. */
const MARGIN = 6;
/** How far from the middle a balloon's tail may be, as a share of half its width. */
const TAIL_REACH = 0.8;

export class DialogBox {
  private dialogEl: HTMLElement | null = null;
  private view: DialogView | null = null;
  private openedAt = 0;
  private width = 0;
  private height = 0;

  /** `zoom` gives the overlay's zoom. `onTap` is called for each press on the page that hits no button. */
  constructor(
    private readonly parent: HTMLElement,
    private readonly zoom: () => number,
    private readonly onTap: () => void,
  ) {
    // The dialog hears a press first, since the controls under the finger may keep it to themselves.
    window.addEventListener("pointerdown", (event) => this.tap(event), { capture: true });
    window.addEventListener("resize", () => this.measure());
  }

  show(view: DialogView | null): void {
    if (view && !this.view) this.openedAt = performance.now();
    this.view = view;
    this.dialogEl?.classList.toggle("hidden", view === null);
    if (!view) return;
    if (!this.dialogEl) {
      this.dialogEl = makeDiv("dialog");
      this.dialogEl.setAttribute("role", "status");
      this.parent.append(this.dialogEl);
    }
    this.dialogEl.classList.toggle("balloon", Boolean(view.at));
    this.redraw();
    if (view.at) this.move(view.at);
    else this.dialogEl.removeAttribute("style");
  }

  /** Draws the text again, since its key signs may have changed. */
  redraw(): void {
    if (!this.dialogEl || !this.view) return;
    const { name, text, more } = this.view;
    setMarkup(
      this.dialogEl,
      html`${name ? html`<b>${name}</b>` : ""}<p>${escapeKbd(text)}</p><small>${more ? "▼" : TICK} ${glyphMode === "touch" ? "" : actionGlyph("interact")}</small>`,
    );
    this.measure();
  }

  /** Moves a balloon over a point. A box stays where the style sheet puts it. */
  move(point: ScreenPoint): void {
    if (!this.dialogEl?.classList.contains("balloon")) return;
    const zoom = this.zoom();
    const half = this.width / 2;
    const x = clamp(point.x, half + MARGIN, Math.max(half + MARGIN, window.innerWidth - half - MARGIN));
    const y = clamp(point.y, this.height + MARGIN, window.innerHeight);
    const { style } = this.dialogEl;
    style.left = `${x / zoom}px`;
    style.top = `${y / zoom}px`;
    // The tail points at the speaker, even when the balloon had to move aside.
    style.setProperty("--tail", `${clamp(point.x - x, -half * TAIL_REACH, half * TAIL_REACH) / zoom}px`);
  }

  /** Measures the balloon with its tail in window pixels, to hang it over its point. */
  private measure(): void {
    if (!this.view?.at || !this.dialogEl) return;
    this.dialogEl.style.top = "0";
    const { top, width } = windowBox(this.dialogEl);
    this.width = width;
    this.height = -top;
  }

  /** A press on the controls for moving continues the dialog, since they do nothing now. Other buttons do what they
   * always do. */
  private tap({ target }: PointerEvent): void {
    if (!this.view || performance.now() - this.openedAt < FRESH_MS) return;
    const button = target instanceof Element ? target.closest<HTMLElement>("button, a") : null;
    if (!button || (button.dataset.touch && button.dataset.touch !== "pause")) this.onTap();
  }
}
