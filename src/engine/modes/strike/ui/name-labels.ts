// Names over allies and under the badges of the beaten, and health over enemies, as they stand in the picture.
import type { Vector3 } from "three";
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
  beaten: boolean;
  shown: boolean;
  /** Asked for in this frame, and not in anybody's way. */
  wanted: boolean;
  measured: boolean;
  width: number;
  height: number;
  /** Its middle. */
  x: number;
  y: number;
}

/** Labels may stand half outside. */
const OUTSIDE = -400;
/** Of their size: nearer to each other one of two names goes, and comes back once they are apart. In between nothing
 * changes, else they would flicker. */
const TOUCHING = 0.75;
const APART = 1.25;

const place = { x: 0, y: 0 };

export class NameLabels {
  /** By the agent's number. */
  private readonly labels: Label[] = [];

  constructor(
    private readonly el: HTMLElement,
    private readonly places: ScreenPlaces,
  ) {}

  /** Since the last frame. */
  shows(id: number): boolean {
    return this.labels[id]?.shown ?? false;
  }

  // Each frame adds them anew, the nearest first: a name that would cover an earlier one is left out.

  /** Its lower middle stands at this place of the world. `carries`: the cheesebomb. */
  addFriend(id: number, at: Vector3, name: string, colour: string, carries: boolean): void {
    this.add(this.fill(id, name, colour, 0, carries, false), at);
  }

  addEnemy(id: number, at: Vector3, colour: string, hp: number): void {
    this.add(this.fill(id, "", colour, Math.max(0, Math.round(hp)), false, false), at);
  }

  /** Its upper middle stands there. */
  addBeaten(id: number, at: Vector3, name: string, colour: string): void {
    this.add(this.fill(id, name, colour, 0, false, true), at);
  }

  /** After the last one of a frame: hides those that nobody needed. */
  finish(): void {
    for (const label of this.labels) {
      if (label.wanted !== label.shown) {
        label.shown = label.wanted;
        label.measured = false;
        label.el.hidden = !label.shown;
      }
      label.wanted = false;
    }
  }

  private add(label: Label, { x, y, z }: Vector3): void {
    // What the page has drawn already costs nothing to measure.
    if (label.shown && !label.measured) {
      label.measured = true;
      label.width = label.el.offsetWidth;
      label.height = label.el.offsetHeight;
    }
    this.places.find(x, y, z, place);
    label.x = place.x;
    label.y = place.y + (label.beaten ? 0.5 : -0.5) * label.height;
    if (label.text && this.covers(label)) return;
    label.wanted = true;
    this.places.pin(label.el, x, y, z, OUTSIDE, OUTSIDE);
  }

  private covers(label: Label): boolean {
    const share = (label.shown ? TOUCHING : APART) / 2;
    for (const other of this.labels) {
      if (
        other.wanted &&
        Math.abs(other.x - label.x) < share * (other.width + label.width) &&
        Math.abs(other.y - label.y) < share * (other.height + label.height)
      )
        return true;
    }
    return false;
  }

  private make(): Label {
    const el = document.createElement("div");
    const bar = makeDiv("rf-health");
    el.hidden = true;
    bar.append(document.createElement("u"));
    this.el.append(el);
    return {
      el,
      bar,
      text: "",
      colour: "",
      hp: Number.NaN,
      carries: false,
      beaten: false,
      shown: false,
      wanted: false,
      measured: false,
      width: 0,
      height: 0,
      x: 0,
      y: 0,
    };
  }

  /** Without a text there is a bar. */
  private fill(
    id: number,
    text: string,
    colour: string,
    hp: number,
    carries: boolean,
    beaten: boolean,
  ): Label {
    while (id >= this.labels.length) this.labels.push(this.make());
    const label = this.labels[id];
    const { bar, el } = label;
    if (label.hp !== hp) {
      label.hp = hp;
      (bar.firstChild as HTMLElement).style.width = `${hp}%`;
    }
    if (
      label.text === text &&
      label.colour === colour &&
      label.carries === carries &&
      label.beaten === beaten
    )
      return label;
    if (label.text !== text || label.carries !== carries) label.measured = false;
    label.text = text;
    label.colour = colour;
    label.carries = carries;
    label.beaten = beaten;
    if (text) el.innerHTML = html`<b>${text} ${carries && icon("🧀")}</b>`.text;
    else el.replaceChildren(bar);
    el.style.color = colour;
    el.classList.toggle("beaten", beaten);
    return label;
  }
}
