// Labels over agents in the picture: names over allies and below the badges of beaten agents, and health over
// enemies.
import type { Vector3 } from "three";
import { html } from "../../../core/markup";
import { icon } from "../../../kit/cards/pieces";
import type { ScreenPlaces } from "../../../kit/screen-places";
import { makeDiv } from "../../../ui/pieces";
import "./name-labels.css";

interface StrikeLabel extends Area {
  readonly el: HTMLElement;
  readonly bar: HTMLElement;
  text: string;
  colour: string;
  hp: number;
  carries: boolean;
  /** The name of a beaten agent is below its place, every other label above. */
  beaten: boolean;
  shown: boolean;
  /** Whether the label must show in this frame. */
  wanted: boolean;
  measured: boolean;
}

/** The part of the picture that a label or a figure takes up. `x` and `y` are its middle. */
interface Area {
  x: number;
  y: number;
  width: number;
  height: number;
}

interface FigureArea extends Area {
  id: number;
}

/** Distance from the window's sides in pixels. It is negative, so labels may be partly outside. */
const OUTSIDE = -400;
/** Share of their sizes at which a name is too close to another label or to a figure, so that it is hidden. It comes
 * back only when they are fully apart, since it would flicker otherwise. */
const TOUCHING = 0.75;
const APART = 1.25;

const place = { x: 0, y: 0 };
const edge = { x: 0, y: 0 };

export class NameLabels {
  /** The labels by the agents' numbers. */
  private readonly labels: StrikeLabel[] = [];
  /** Where figures are that no other agent's name may cover. The first `figureCount` are those of this frame. */
  private readonly figures: FigureArea[] = [];
  private figureCount = 0;

  constructor(
    private readonly el: HTMLElement,
    private readonly places: ScreenPlaces,
  ) {}

  /** Whether this agent's label showed in the last frame. */
  shows(id: number): boolean {
    return this.labels[id]?.shown ?? false;
  }

  /** Tells where an agent's figure is, before any label is added: its middle, and a place beside its head. */
  keepOff(id: number, middle: Vector3, corner: Vector3): void {
    if (this.figureCount === this.figures.length)
      this.figures.push({ id: 0, x: 0, y: 0, width: 0, height: 0 });
    const figure = this.figures[this.figureCount++];
    this.places.find(middle.x, middle.y, middle.z, place);
    this.places.find(corner.x, corner.y, corner.z, edge);
    figure.id = id;
    figure.x = place.x;
    figure.y = place.y;
    figure.width = 2 * Math.abs(edge.x - place.x);
    figure.height = 2 * Math.abs(edge.y - place.y);
  }

  // Labels are added again in each frame, the nearest first. A name that would cover an earlier label or another
  // agent's figure is left out.

  /** Adds the name of an ally above his head. `carries` tells whether he has the cheesebomb. */
  addFriend(id: number, head: Vector3, name: string, colour: string, carries: boolean): void {
    this.add(id, this.fill(id, name, colour, 0, carries, false), head);
  }

  addEnemy(id: number, at: Vector3, colour: string, hp: number): void {
    this.add(id, this.fill(id, "", colour, Math.max(0, Math.round(hp)), false, false), at);
  }

  /** Adds the name of a beaten agent. The middle of its upper edge is at this place. */
  addBeaten(id: number, at: Vector3, name: string, colour: string): void {
    this.add(id, this.fill(id, name, colour, 0, false, true), at);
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
    this.figureCount = 0;
  }

  private add(id: number, label: StrikeLabel, { x, y, z }: Vector3): void {
    // Measuring is free for what the page has drawn already.
    if (label.shown && !label.measured) {
      label.measured = true;
      label.width = label.el.offsetWidth;
      label.height = label.el.offsetHeight;
    }
    this.places.find(x, y, z, place);
    label.x = place.x;
    label.y = place.y + (label.beaten ? 0.5 : -0.5) * label.height;
    // The team must always see who carries the bomb.
    if (label.text && !label.carries && this.covers(id, label)) return;
    label.wanted = true;
    this.places.pin(label.el, x, y, z, OUTSIDE, OUTSIDE);
  }

  private covers(id: number, label: StrikeLabel): boolean {
    const share = (label.shown ? TOUCHING : APART) / 2;
    for (const other of this.labels) if (other.wanted && meet(label, other, share)) return true;
    for (let i = 0; i < this.figureCount; i++)
      if (this.figures[i].id !== id && meet(label, this.figures[i], share)) return true;
    return false;
  }

  private make(): StrikeLabel {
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
  ): StrikeLabel {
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

/** Whether the middles of two areas are nearer than this share of their sizes. */
function meet(a: Area, b: Area, share: number): boolean {
  return (
    Math.abs(a.x - b.x) < share * (a.width + b.width) && Math.abs(a.y - b.y) < share * (a.height + b.height)
  );
}
