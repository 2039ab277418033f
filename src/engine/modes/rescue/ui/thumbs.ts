// The buttons for thumbs. When they are hidden, all of them are released.
import { html, type Markup } from "../../../core/markup";
import { getLanguage, translate } from "../../../texts/translate";
import { makeDiv, picture } from "../../../ui/pieces";
import { wireThumbButtons } from "../../../ui/thumbs";
import { windowBox } from "../../../ui/window-box";
import { THUMB_ACTIONS } from "../rescue-controls";
import { type CoveredEdges, NOTHING_COVERED } from "../view/side-camera";

function buttons(): Markup {
  const arrow = picture("rc_seta");
  const button = (wish: keyof typeof THUMB_ACTIONS, label: string | Markup, slide = "") =>
    html`<button type="button" tabindex="-1" class="rc-${wish}" data-touch="${THUMB_ACTIONS[wish]}" data-slide="${slide}">${label}</button>`;
  return html`
    ${button("left", arrow, "run")} ${button("right", arrow, "run")} ${button("down", arrow)}
    ${button("throw", translate("Arremessar"))} ${button("jump", translate("Pular (salto)"))}
    <button type="button" tabindex="-1" class="rc-pause">II</button>`;
}

export class RescueThumbs {
  covered: CoveredEdges = NOTHING_COVERED;
  private readonly el = makeDiv("rc-touch hidden");
  private readonly sizes = new ResizeObserver(() => this.measure());
  private shown = false;
  private language = "";
  private letGo: () => void = () => {};

  constructor(
    parent: HTMLElement,
    private readonly touch: (action: string, down: boolean) => void,
    private readonly pause: () => void,
  ) {
    parent.append(this.el);
    this.sizes.observe(this.el);
  }

  setVisible(on: boolean): void {
    if (on === this.shown) return;
    this.shown = on;
    if (on && this.language !== getLanguage()) this.build();
    this.el.classList.toggle("hidden", !on);
    if (!on) this.letGo();
  }

  dispose(): void {
    this.letGo();
    this.sizes.disconnect();
    this.el.remove();
  }

  /** Finds out what the buttons cover. Hidden buttons still count, so that the picture doesn't move behind a menu. */
  private measure(): void {
    if (!this.shown) return;
    const edges = (name: string) => windowBox(this.el.querySelector(`.rc-${name}`)!);
    this.covered = {
      left: edges("right").right / innerHeight,
      right: (innerWidth - edges("throw").left) / innerHeight,
      bottom: 1 - Math.min(...["down", "throw", "jump"].map((name) => edges(name).top)) / innerHeight,
    };
  }

  private build(): void {
    this.language = getLanguage();
    this.el.innerHTML = buttons().text;
    this.letGo = wireThumbButtons(this.el, this.touch);
    this.el.querySelector(".rc-pause")!.addEventListener("pointerdown", (event) => {
      event.preventDefault();
      this.pause();
    });
  }
}
