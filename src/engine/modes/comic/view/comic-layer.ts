// The page element that covers the 3D picture and lies below the host's menus. It shows one screen of the book at a
// time.
import type { Markup } from "../../../core/markup";
import { translate } from "../../../texts/translate";
import { freshView } from "../../../ui/fresh-view";
import { makeDiv, nameByHeading } from "../../../ui/pieces";
import { BOOK } from "../content";

export type ScreenMode =
  "cover" | "home" | "list" | "read" | "intro" | "play" | "result" | "choice" | "scene" | "end";

export class ComicLayer {
  readonly el = makeDiv("wg-ui");
  mode: ScreenMode = "cover";
  private content: (() => Markup) | null = null;
  /** Finds the button that was pressed last by keys, for what builds each screen. */
  private readonly pressed = new Map<() => Markup, string>();

  /** `act` runs the action of a pressed element. Buttons have it in `data-act`, pictures in `data-tap`, and `data-arg`
   * is its argument. */
  constructor(ui: HTMLElement, act: (action: string, argument: string, tapped: boolean) => void) {
    this.el.addEventListener("click", (event) => {
      const pressed = (event.target as Element).closest<HTMLElement>("[data-act], [data-tap]");
      if (!pressed) return;
      event.stopPropagation();
      const { act: action, tap = "", arg = "" } = pressed.dataset;
      if (!pressed.matches(":focus-visible")) this.pressed.clear();
      else if (this.content) this.pressed.set(this.content, `[data-act="${action}"][data-arg="${arg}"]`);
      // A button that keeps the focus would also react to the keys that turn the pages.
      pressed.blur();
      act(action ?? tap, arg, action === undefined);
    });
    // The role makes the whole layer, and not only its buttons, ignore presses for a moment after a screen has
    // changed.
    this.el.setAttribute("role", "dialog");
    ui.before(this.el);
  }

  /** Shows a screen. `content` builds it, and builds it again when the language changes. */
  set(mode: ScreenMode, content: () => Markup, classes = ""): void {
    this.mode = mode;
    this.content = content;
    this.el.className = `wg-ui k-pad-page wg-m-${mode} ${classes}`;
    this.redraw();
    // What the menu opens begins anew. Otherwise Enter, pressed again and again, could erase the progress.
    if (mode === "cover" || mode === "home") this.pressed.clear();
    // A little game must react from its first moment.
    if (mode !== "play") freshView();
  }

  /** Builds the open screen again, since the language has changed. */
  redraw(): void {
    if (!this.content) return;
    this.el.innerHTML = this.content().text;
    nameByHeading(this.el, translate(BOOK.meta.title));
    // Whoever comes back to a menu or list goes on from the button that led away. Elsewhere keys have other uses.
    const again = this.pressed.get(this.content);
    if (again && (this.mode === "home" || this.mode === "list")) this.find(again)?.focus();
  }

  find<T extends HTMLElement = HTMLElement>(selector: string): T {
    return this.el.querySelector<T>(selector)!;
  }

  dispose(): void {
    this.el.remove();
  }
}
