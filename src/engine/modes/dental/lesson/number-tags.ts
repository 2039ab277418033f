// The numbers of the teeth. They stand round both arches, each with a line that ends where its own tooth is seen.
import { type Camera, Vector3 } from "three";
import type { Mouth } from "../mouth/mouth";
import { SeenSpots, type SeenTooth } from "./seen-spots";
import { toothInfo } from "./tooth-names";

/** The numbers show once the mouth is open wider than this. */
const NUMBERS_FROM = 0.6;
/** From this place backwards one tooth hides the next, so their numbers stand beside the row. */
const BACK_TEETH = 4;
/** How far the numbers lie from the biting edge, in distances to the tooth's middle. The crown stays free for
 * problems. */
const TO_GUM = 2.2;
const TO_CHEEK = 1.5;
/** Pixels that stay free between two numbers, and between a number and the end of a line. */
const GAP = 4;
/** No view needs more rounds than this to part the numbers; else some overlap a little. */
const ROUNDS = 40;

interface NumberTag extends SeenTooth {
  readonly element: HTMLElement;
  readonly line: HTMLElement;
  shown: boolean;
  /** The number's middle and the end of its line, in pixels of the canvas. */
  x: number;
  y: number;
  tipX: number;
  tipY: number;
}

export class NumberTags {
  on = true;
  private readonly tags: readonly NumberTag[];
  private readonly spots: SeenSpots;
  private numbers = false;
  /** The size of the canvas. */
  private wide = 0;
  private high = 0;
  /** The size of a number. */
  private width = 0;
  private height = 0;
  private readonly at = new Vector3();

  constructor(
    parent: HTMLElement,
    private readonly mouth: Mouth,
  ) {
    const make = (classes: string, text = "") => {
      const element = document.createElement("div");
      element.className = classes;
      element.textContent = text;
      element.hidden = true;
      parent.append(element);
      return element;
    };
    this.tags = [...mouth.parts].flatMap(([part, mesh]) => {
      const tooth = toothInfo(part);
      if (!tooth) return [];
      mesh.geometry.computeBoundingSphere();
      const home = mesh.geometry.boundingSphere!.center.clone();
      if (tooth.n % 10 < BACK_TEETH) home.multiplyScalar(TO_GUM);
      else home.z += TO_CHEEK;
      return {
        mesh,
        home,
        spot: new Vector3(),
        seen: false,
        line: make(`edu-line q${tooth.quadrant}`),
        element: make(`edu-num q${tooth.quadrant}`, String(tooth.n)),
        shown: false,
        x: 0,
        y: 0,
        tipX: 0,
        tipY: 0,
      };
    });
    this.spots = new SeenSpots(mouth, this.tags);
  }

  /** Places all numbers, in each frame. */
  update(canvas: HTMLCanvasElement, camera: Camera): void {
    const { mouth, tags } = this;
    const numbers = this.on && mouth.open > NUMBERS_FROM;
    // Rays against moving lips are slow, so they wait.
    const looked = numbers && !mouth.moving && this.spots.update(camera);
    const resized = this.measure(canvas);
    if (numbers === this.numbers && !looked && !resized && !mouth.moving) return;
    this.numbers = numbers;
    for (const tag of tags) this.aim(tag, camera);
    for (let round = 0; round < ROUNDS && this.spread(); round++);
    for (const tag of tags) place(tag);
  }

  /** Reads how large the canvas and the numbers are drawn. Answers whether that has changed. */
  private measure({ clientHeight, clientWidth }: HTMLCanvasElement): boolean {
    const element = this.tags.find(isShown)?.element;
    const width = element?.offsetWidth ?? this.width;
    const height = element?.offsetHeight ?? this.height;
    const same =
      this.wide === clientWidth &&
      this.high === clientHeight &&
      this.width === width &&
      this.height === height;
    this.wide = clientWidth;
    this.high = clientHeight;
    this.width = width;
    this.height = height;
    return !same;
  }

  /** Finds where a number's line ends, and where the number would like to stand. */
  private aim(tag: NumberTag, camera: Camera): void {
    const { at, high, wide } = this;
    const { mesh } = tag;
    mesh.localToWorld(at.copy(tag.spot)).project(camera);
    const inView = Math.abs(at.x) <= 1 && Math.abs(at.y) <= 1 && Math.abs(at.z) <= 1;
    tag.shown = this.numbers && mesh.visible && tag.seen && inView;
    tag.tipX = ((at.x + 1) / 2) * wide;
    tag.tipY = ((1 - at.y) / 2) * high;
    mesh.localToWorld(at.copy(tag.home)).project(camera);
    tag.x = ((at.x + 1) / 2) * wide;
    tag.y = ((1 - at.y) / 2) * high;
  }

  /** Moves numbers off each other and off the ends of lines. Answers whether one had to move. */
  private spread(): boolean {
    const { height, tags, width } = this;
    let moved = false;
    for (let i = 0; i < tags.length; i++) {
      const tag = tags[i];
      if (!tag.shown) continue;
      for (let j = 0; j < tags.length; j++) {
        const other = tags[j];
        if (!other.shown) continue;
        if (j > i && part(tag, other, width + GAP, height + GAP)) moved = true;
        if (leave(tag, other, width / 2 + GAP, height / 2 + GAP)) moved = true;
      }
    }
    return moved;
  }
}

const isShown = ({ shown }: NumberTag) => shown;

/** Parts two numbers along the shorter way; each goes half of it. */
function part(a: NumberTag, b: NumberTag, width: number, height: number): boolean {
  const overX = width - Math.abs(a.x - b.x);
  const overY = height - Math.abs(a.y - b.y);
  if (overX <= 0.01 || overY <= 0.01) return false;
  if (overX < overY) {
    const way = (a.x < b.x ? -overX : overX) / 2;
    a.x += way;
    b.x -= way;
  } else {
    const way = (a.y < b.y ? -overY : overY) / 2;
    a.y += way;
    b.y -= way;
  }
  return true;
}

function leave(tag: NumberTag, { tipX, tipY }: NumberTag, width: number, height: number): boolean {
  const overX = width - Math.abs(tag.x - tipX);
  const overY = height - Math.abs(tag.y - tipY);
  if (overX <= 0.01 || overY <= 0.01) return false;
  if (overX < overY) tag.x += tag.x < tipX ? -overX : overX;
  else tag.y += tag.y < tipY ? -overY : overY;
  return true;
}

function place({ element, line, shown, tipX, tipY, x, y }: NumberTag): void {
  if (element.hidden === shown) element.hidden = line.hidden = !shown;
  if (!shown) return;
  element.style.translate = `${Math.round(x)}px ${Math.round(y)}px`;
  line.style.translate = `${tipX.toFixed(1)}px ${tipY.toFixed(1)}px`;
  line.style.rotate = `${Math.atan2(y - tipY, x - tipX).toFixed(3)}rad`;
  line.style.width = `${Math.hypot(x - tipX, y - tipY).toFixed(1)}px`;
}
