// The button that draws the mouth in another style.
import { html } from "../../core/markup";
import { translate } from "../../texts/translate";
import { picture } from "../../ui/pieces";
import {
  GRAPHICS_STYLE_LABELS,
  GRAPHICS_STYLES,
  type GraphicsStyle,
  storedGraphicsStyle,
  storeGraphicsStyle,
} from "./graphics-choice";

/** The question stands this long. A double tap doesn't answer it. */
const ASK_MS = 6000;
const ANSWER_FROM_MS = 500;

export class StyleButton {
  private readonly element = document.createElement("button");
  private shown = false;
  private askedAt = -Infinity;
  private timer = 0;

  /** `own` gives the level's own style. A new style starts the patient over, so `works` tells whether something would
   * be lost. */
  constructor(
    parent: HTMLElement,
    private readonly own: () => GraphicsStyle,
    works: () => boolean,
    changed: (label: string) => void,
  ) {
    this.element.className = "gfx-btn hidden";
    this.element.addEventListener("pointerdown", (event) => {
      event.stopPropagation();
      const since = event.timeStamp - this.askedAt;
      if (since < ANSWER_FROM_MS) return;
      if (since > ASK_MS && works()) {
        this.ask(event.timeStamp);
        return;
      }
      // A level that is pixelated by itself counts as realistic here.
      const current = storedGraphicsStyle() ?? (own() === "cartoon" ? "cartoon" : "real");
      const next = GRAPHICS_STYLES[(GRAPHICS_STYLES.indexOf(current) + 1) % GRAPHICS_STYLES.length];
      storeGraphicsStyle(next);
      this.refresh();
      changed(labelOf(next));
    });
    parent.append(this.element);
  }

  setVisible(show: boolean): void {
    if (show === this.shown) return;
    this.shown = show;
    this.element.classList.toggle("hidden", !show);
    if (show) this.refresh();
  }

  private ask(now: number): void {
    this.askedAt = now;
    this.element.textContent = translate("Mudar o estilo recomeça o tratamento. Aperte de novo para mudar.");
    this.element.classList.add("asks");
    this.timer = window.setTimeout(() => this.refresh(), ASK_MS);
  }

  /** Shows the label again, since another level may have another style of its own. */
  refresh(): void {
    window.clearTimeout(this.timer);
    this.askedAt = -Infinity;
    this.element.classList.remove("asks");
    const label = labelOf(storedGraphicsStyle() ?? this.own());
    this.element.innerHTML = html`${picture("style_palette")} ${label}`.text;
  }

  dispose(): void {
    window.clearTimeout(this.timer);
    this.element.remove();
  }
}

function labelOf(style: GraphicsStyle): string {
  return translate(GRAPHICS_STYLE_LABELS[style]);
}
