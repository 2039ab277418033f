// What somebody says: a box at the bottom, or a balloon over the speaker's head.
import { html } from "../../core/markup";
import { actionGlyph, escapeKbd } from "../glyphs";
import { makeDiv, setMarkup } from "../pieces";
import type { DialogView, ScreenPoint } from "../screen-data";

export class DialogBox {
  private dialogEl: HTMLElement | null = null;
  private view: DialogView | null = null;

  /** `zoom` gives the overlay's zoom factor. */
  constructor(
    private readonly parent: HTMLElement,
    private readonly zoom: () => number,
  ) {}

  show(view: DialogView | null): void {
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

  /** The glyphs of its keys may have changed. */
  redraw(): void {
    if (!this.dialogEl || !this.view) return;
    const { name, text, more } = this.view;
    setMarkup(
      this.dialogEl,
      html`${name ? html`<b>${name}</b>` : ""}<p>${escapeKbd(text)}</p><small>${more ? "▼" : "✔"} ${actionGlyph("interact")}</small>`,
    );
  }

  /** Moves a balloon; a box stays where the style sheet puts it. */
  move(point: ScreenPoint): void {
    if (!this.dialogEl?.classList.contains("balloon")) return;
    this.dialogEl.style.left = `${point.x / this.zoom()}px`;
    this.dialogEl.style.top = `${point.y / this.zoom()}px`;
  }
}
