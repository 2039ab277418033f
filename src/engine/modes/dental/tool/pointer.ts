// The mouse or finger on the 3D view: where it is, and whether it presses.
import { Vector2 } from "three";
import { Wheel } from "../../../input/wheel";
import { GRIP_WIDTH } from "../../../ui/touch-gestures";

const MAIN_BUTTON = 0;

export class Pointer {
  /** The pointer's place in normalised device coordinates. At 9 it is off the view. */
  readonly at = new Vector2(9, 9);
  down = false;
  /** Grows with every move and press. */
  version = 0;
  private pressed = false;
  /** The finger that holds the tool. Other fingers turn the view meanwhile. */
  private finger = 0;
  private readonly listening = new AbortController();

  constructor(
    private readonly canvas: HTMLCanvasElement,
    onWheel: (step: number) => void,
  ) {
    const { signal } = this.listening;
    const isOther = ({ pointerId }: PointerEvent) => this.down && pointerId !== this.finger;
    canvas.addEventListener(
      "pointerdown",
      (event) => {
        // The first finger of a new touch always counts, in case the end of the last touch was lost. A finger at the side
        // of the screen may only hold the phone, so another one takes the tool from it.
        const counts = !isOther(event) || event.isPrimary || this.isAtSide;
        if (event.button !== MAIN_BUTTON || !counts) return;
        this.finger = event.pointerId;
        this.follow(event);
        this.down = this.pressed = true;
      },
      { signal },
    );
    canvas.addEventListener("pointermove", (event) => isOther(event) || this.follow(event), { signal });
    const letGo = (event: PointerEvent) => {
      if (!isOther(event)) this.down = false;
    };
    window.addEventListener("pointerup", letGo, { signal });
    window.addEventListener("pointercancel", letGo, { signal });
    canvas.addEventListener(
      "pointerleave",
      (event) => {
        if (isOther(event)) return;
        this.down = false;
        if (event.pointerType === "mouse") this.at.set(9, 9);
        this.version++;
      },
      { signal },
    );
    const wheel = new Wheel();
    canvas.addEventListener(
      "wheel",
      (event) => {
        const step = wheel.step(event);
        if (step !== 0) onWheel(step);
      },
      { signal, passive: true },
    );
  }

  get inside(): boolean {
    return Math.abs(this.at.x) <= 1 && Math.abs(this.at.y) <= 1;
  }

  /** Tells of each press once: either the tool hears of it, or an open dialog. */
  takePress(): boolean {
    const { pressed } = this;
    this.pressed = false;
    return pressed;
  }

  letGo(): void {
    this.down = this.pressed = false;
  }

  dispose(): void {
    this.listening.abort();
    this.canvas.style.cursor = "";
  }

  private get isAtSide(): boolean {
    return ((1 - Math.abs(this.at.x)) / 2) * this.canvas.clientWidth < GRIP_WIDTH;
  }

  private follow(event: PointerEvent): void {
    const { height, left, top, width } = this.canvas.getBoundingClientRect();
    const x = ((event.clientX - left) / width) * 2 - 1;
    this.at.set(x, 1 - ((event.clientY - top) / height) * 2);
    this.version++;
  }
}
