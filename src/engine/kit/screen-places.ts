// Finds where a place in the world is on the screen, in the overlay's pixels, and pins page elements there.
import { type Camera, Vector3 } from "three";
import { CanvasBox } from "./canvas-box";

/** Pixels by which an element must move before the player can notice it. */
const SEEN = 0.25;

const point = new Vector3();

export interface ScreenPlace {
  x: number;
  y: number;
}

export class ScreenPlaces {
  private readonly box: CanvasBox;
  private zoom = 1;
  /** Where each element was put last. */
  private readonly pinned = new WeakMap<HTMLElement, ScreenPlace>();

  constructor(
    canvas: HTMLCanvasElement,
    private readonly overlay: HTMLElement,
    private readonly camera: () => Camera,
  ) {
    this.box = new CanvasBox(canvas);
  }

  update(dt: number): void {
    if (this.box.update(dt)) this.zoom = Number.parseFloat(this.overlay.style.getPropertyValue("--z")) || 1;
  }

  find(x: number, y: number, z: number, into: ScreenPlace): ScreenPlace {
    const { box, zoom } = this;
    point.set(x, y, z).project(this.camera());
    into.x = (box.left + ((point.x + 1) / 2) * box.width) / zoom;
    into.y = (box.top + ((1 - point.y) / 2) * box.height) / zoom;
    return into;
  }

  /** Puts an element over a place in the world. It stays at least `aside` pixels from the window's sides and `below`
   * from its top. */
  pin(element: HTMLElement, x: number, y: number, z: number, aside = 0, below = 0): void {
    const { zoom } = this;
    const { left, top, width } = this.box;
    const place = this.find(x, y, z, found);
    const px = Math.min((left + width - aside) / zoom, Math.max(aside / zoom, place.x));
    const py = Math.max((top + below) / zoom, place.y);
    let shown = this.pinned.get(element);
    if (!shown) {
      shown = { x: Number.NaN, y: Number.NaN };
      this.pinned.set(element, shown);
    }
    // An element that has hardly moved isn't touched, since each change makes the page compute its layout.
    if (Math.abs(px - shown.x) < SEEN && Math.abs(py - shown.y) < SEEN) return;
    shown.x = px;
    shown.y = py;
    element.style.left = `${px.toFixed(1)}px`;
    element.style.top = `${py.toFixed(1)}px`;
  }
}

const found: ScreenPlace = { x: 0, y: 0 };
