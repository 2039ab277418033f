// Names over allies and health over enemies, as they stand in the picture.
import { html } from "../../../core/markup";
import { icon } from "../../../kit/cards/pieces";
import type { ScreenPlaces } from "../../../kit/screen-places";
import { makeDiv } from "../../../ui/pieces";

interface Label {
  readonly el: HTMLElement;
  readonly bar: HTMLElement;
  text: string;
  colour: string;
  hp: number;
  carries: boolean;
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

  /** One more for this frame, its lower middle at this place of the world. `carries`: the cheesebomb. */
  addFriend(x: number, y: number, z: number, name: string, colour: string, carries: boolean): void {
    this.place(x, y, z, name, colour, -1, carries);
  }

  addEnemy(x: number, y: number, z: number, colour: string, hp: number): void {
    this.place(x, y, z, "", colour, Math.max(0, Math.round(hp)), false);
  }

  /** Without `hp` there is no bar. */
  private place(
    x: number,
    y: number,
    z: number,
    text: string,
    colour: string,
    hp: number,
    carries: boolean,
  ): void {
    const label = this.labels[this.used] ?? this.make();
    this.used++;
    this.fill(label, text, colour, hp, carries);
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
    const bar = makeDiv("rf-health");
    bar.append(document.createElement("u"));
    this.el.append(el);
    const label: Label = { el, bar, text: "", colour: "", hp: Number.NaN, carries: false, shown: true };
    this.labels.push(label);
    return label;
  }

  private fill(label: Label, text: string, colour: string, hp: number, carries: boolean): void {
    if (label.text === text && label.colour === colour && label.hp === hp && label.carries === carries)
      return;
    const { bar, el } = label;
    label.text = text;
    label.colour = colour;
    label.hp = hp;
    label.carries = carries;
    el.innerHTML = text && html`<b>${text} ${carries && icon("🧀")}</b>`.text;
    el.style.color = colour;
    if (hp < 0) return;
    (bar.firstChild as HTMLElement).style.width = `${hp}%`;
    el.append(bar);
  }
}
