// Labels over agents in the picture: names over allies and below the badges of beaten agents, and health over
// enemies.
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
  /** Whether the label is needed in this frame and covers no other. */
  wanted: boolean;
  measured: boolean;
  width: number;
  height: number;
  /** The middle of the label. */
  x: number;
  y: number;
}

/** Distance from the window's sides in pixels. It is negative, so labels may be partly outside. */
const OUTSIDE = -400;
/** Share of their size at which two names count as too close, so that one is hidden. It comes back only when they are
 * fully apart, since it would flicker otherwise. */
const TOUCHING = 0.75;
const APART = 1.25;

const place = { x: 0, y: 0 };

export class NameLabels {
  /** The labels by the agents' numbers. */
  private readonly labels: Label[] = [];

  constructor(
    private readonly el: HTMLElement,
    private readonly places: ScreenPlaces,
  ) {}

  /** Whether this agent's label showed in the last frame. */
  shows(id: number): boolean {
    return this.labels[id]?.shown ?? false;
  }

  // Labels are added again in each frame, the nearest first. A name that would cover an earlier one is left out.

  /** Adds the name of an ally. The middle of its lower edge is at this place of the world. `carries` tells whether he
   * has the cheesebomb. */
  addFriend(id: number, at: Vector3, name: string, colour: string, carries: boolean): void {
    this.add(this.fill(id, name, colour, 0, carries, false), at);
  }

  addEnemy(id: number, at: Vector3, colour: string, hp: number): void {
    this.add(this.fill(id, "", colour, Math.max(0, Math.round(hp)), false, false), at);
  }

  /** Adds the name of a beaten agent. The middle of its upper edge is at this place. */
  addBeaten(id: number, at: Vector3, name: string, colour: string): void {
    this.add(this.fill(id, name, colour, 0, false, true), at);
  }

  /** Call it after the last label of a frame. It hides the labels that weren't added. */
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
    // Measuring is free for what the page has drawn already.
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

  /** Writes a label's text, or shows a health bar when there is none. */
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
