// The button that draws the mouth in another style.
import { translate } from "../../texts/translate";
import {
  GRAPHICS_STYLE_LABELS,
  GRAPHICS_STYLES,
  type GraphicsStyle,
  storedGraphicsStyle,
  storeGraphicsStyle,
} from "./graphics-choice";

export class StyleButton {
  private readonly element = document.createElement("button");
  private shown = false;

  /** `own` is how the level is drawn by itself. */
  constructor(
    parent: HTMLElement,
    private readonly own: () => GraphicsStyle,
    changed: (label: string) => void,
  ) {
    this.element.className = "gfx-btn hidden";
    this.element.addEventListener("pointerdown", (event) => {
      event.stopPropagation();
      // The pixelated look of a level itself counts as the real one.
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

  /** Another level may have another style of its own. */
  refresh(): void {
    this.element.textContent = labelOf(storedGraphicsStyle() ?? this.own());
  }

  dispose(): void {
    this.element.remove();
  }
}

function labelOf(style: GraphicsStyle): string {
  return `🎨 ${translate(GRAPHICS_STYLE_LABELS[style])}`;
}
