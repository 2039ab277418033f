// Names over allies and health over enemies, as they stand in the picture.
import type { ScreenPlaces } from "../../../kit/screen-places";

interface Label {
  readonly el: HTMLElement;
  readonly bar: HTMLElement;
  text: string;
  colour: string;
  hp: number;
  shown: boolean;
}

/** Labels may stand half outside. */
const OUTSIDE = -400;

export class NameLabels {
  private readonly labels: Label[] = [];
  private used = 0;

  constructor(
    private readonly el: HTMLElement,
    private readonly places: ScreenPlaces,
  ) {}

  /** One more for this frame, its lower middle at this place of the world. Without `hp` there is no bar. */
  add(x: number, y: number, z: number, text: string, colour: string, hp = -1): void {
    const label = this.labels[this.used] ?? this.make();
    this.used++;
    this.fill(label, text, colour, Math.max(-1, Math.round(hp)));
    if (!label.shown) {
      label.shown = true;
      label.el.hidden = false;
    }
    this.places.pin(label.el, x, y, z, OUTSIDE, OUTSIDE);
  }

  /** After the last one of a frame: hides those that nobody needed. */
  finish(): void {
    for (let i = this.used; i < this.labels.length; i++) {
      const label = this.labels[i];
      if (!label.shown) continue;
      label.shown = false;
      label.el.hidden = true;
    }
    this.used = 0;
  }

  private make(): Label {
    const el = document.createElement("div");
    const bar = document.createElement("i");
    bar.append(document.createElement("u"));
    this.el.append(el);
    const label: Label = { el, bar, text: "", colour: "", hp: Number.NaN, shown: true };
    this.labels.push(label);
    return label;
  }

  private fill(label: Label, text: string, colour: string, hp: number): void {
    if (label.text === text && label.colour === colour && label.hp === hp) return;
    const { bar, el } = label;
    label.text = text;
    label.colour = colour;
    label.hp = hp;
    el.textContent = text;
    el.style.color = colour;
    if (hp < 0) return;
    (bar.firstChild as HTMLElement).style.width = `${hp}%`;
    el.append(bar);
  }
}
