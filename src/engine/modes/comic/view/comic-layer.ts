// The book's own layer over the game view and under the host's menus: one screen at a time, worked by its buttons.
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

  /** A button carries `data-act`, a picture that is tapped `data-tap`; `data-arg` goes along. */
  constructor(ui: HTMLElement, act: (action: string, argument: string, tapped: boolean) => void) {
    this.el.addEventListener("click", (event) => {
      const pressed = (event.target as Element).closest<HTMLElement>("[data-act], [data-tap]");
      if (!pressed) return;
      event.stopPropagation();
      // A pressed button must not hear the keys that turn the pages.
      pressed.blur();
      const { act: action, tap = "", arg = "" } = pressed.dataset;
      act(action ?? tap, arg, action === undefined);
    });
    // Whatever is fresh on it takes no press yet, the pages too.
    this.el.setAttribute("role", "dialog");
    ui.before(this.el);
  }

  set(mode: ScreenMode, content: () => Markup, classes = ""): void {
    this.mode = mode;
    this.content = content;
    this.el.className = `wg-ui k-pad-page wg-m-${mode} ${classes}`;
    this.redraw();
    // A little game is played from its first moment.
    if (mode !== "play") freshView();
  }

  /** The same screen with what it says now: the language has changed. */
  redraw(): void {
    if (!this.content) return;
    this.el.innerHTML = this.content().text;
    nameByHeading(this.el, translate(BOOK.meta.title));
  }

  find<T extends HTMLElement = HTMLElement>(selector: string): T {
    return this.el.querySelector<T>(selector)!;
  }

  dispose(): void {
    this.el.remove();
  }
}
