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
  /** Whether the label is below its place, not above it. */
  below: boolean;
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
const edge = { x: 0, y: 0 };

export class NameLabels {
  /** The labels by the agents' numbers. */
  private readonly labels: Label[] = [];
  /** The square that the player's own figure takes up, by its middle. Names keep off it. */
  private readonly player = { x: 0, y: 0, size: 0 };

  constructor(
    private readonly el: HTMLElement,
    private readonly places: ScreenPlaces,
  ) {}

  /** Whether this agent's label showed in the last frame. */
  shows(id: number): boolean {
    return this.labels[id]?.shown ?? false;
  }

  /** Tells where the player's figure is, before any label is added: its middle, and a place at its side. */
  keepOff(middle: Vector3, side: Vector3): void {
    this.places.find(middle.x, middle.y, middle.z, place);
    this.places.find(side.x, side.y, side.z, edge);
    this.player.x = place.x;
    this.player.y = place.y;
    this.player.size = 2 * Math.abs(edge.x - place.x);
  }

  // Labels are added again in each frame, the nearest first. A name that would cover an earlier one is left out.

  /** Adds the name of an ally. It is above his head, or at his feet where it would cover the player's figure.
   * `carries` tells whether he has the cheesebomb. */
  addFriend(id: number, head: Vector3, feet: Vector3, name: string, colour: string, carries: boolean): void {
    const label = this.fill(id, name, colour, 0, carries, false);
    const below = this.coversPlayer(label, head);
    this.add(label, below ? feet : head, below);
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

  private add(label: Label, { x, y, z }: Vector3, below = label.beaten): void {
    if (label.below !== below) {
      label.below = below;
      label.el.classList.toggle("below", below);
    }
    // Measuring is free for what the page has drawn already.
    if (label.shown && !label.measured) {
      label.measured = true;
      label.width = label.el.offsetWidth;
      label.height = label.el.offsetHeight;
    }
    this.places.find(x, y, z, place);
    label.x = place.x;
    label.y = place.y + (below ? 0.5 : -0.5) * label.height;
    if (label.text && this.covers(label)) return;
    label.wanted = true;
    this.places.pin(label.el, x, y, z, OUTSIDE, OUTSIDE);
  }

  private coversPlayer({ below, height, width }: Label, { x, y, z }: Vector3): boolean {
    const { player } = this;
    if (player.size === 0) return false;
    this.places.find(x, y, z, place);
    // A name at somebody's feet stays there until there is more room above him. It would jump up and down otherwise.
    const share = (below ? APART : 1) / 2;
    return (
      Math.abs(place.x - player.x) < share * (player.size + width) &&
      Math.abs(place.y - height / 2 - player.y) < share * (player.size + height)
    );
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
      below: false,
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
