// A mode's own drawing canvas over the whole window, with room for a HUD and cards over it. Everything here is in
// window pixels, whatever the overlay's zoom.
import { GRIP_WIDTH, HOLD_MS, TAP_REACH } from "../ui/touch-gestures";
import { CardLayer } from "./cards/card-layer";
import "./canvas-layer.css";

/** One finger or the mouse; a second finger is ignored while the first is down, unless that one only holds the phone. */
export interface CanvasPointer {
  down(x: number, y: number): void;
  /** Called without a press, too, when a mouse moves. */
  move(x: number, y: number): void;
  up(x: number, y: number): void;
  /** The press ends without having meant anything: a call, a gesture of the system. */
  cancel(): void;
}

interface Press {
  readonly id: number;
  readonly x: number;
  readonly y: number;
  readonly time: number;
  /** True for a finger that may only hold the phone. */
  grips: boolean;
}

export class CanvasLayer {
  readonly el = document.createElement("div");
  readonly hud = document.createElement("div");
  readonly cards: CardLayer;
  readonly context: CanvasRenderingContext2D;
  /** The window's size. */
  width = 0;
  height = 0;
  /** Canvas pixels per window pixel. */
  ratio = 1;
  /** The room that notches take at the top, and notches and the ad banner at the bottom. */
  top = 0;
  bottom = 0;

  private readonly canvas = document.createElement("canvas");
  private readonly listeners = new AbortController();
  /** The page around the overlay. A phone that has just been turned may still tell the window's old size. */
  private readonly page: HTMLElement;
  private resized = true;
  private pressed: Press | null = null;

  constructor(
    uiEl: HTMLElement,
    classes: string,
    private readonly highestRatio: number,
    private readonly pointer: CanvasPointer,
    sound: (name: string, act?: string) => void,
  ) {
    this.el.className = `k-layer hidden ${classes}`;
    this.hud.className = "k-layer-hud";
    this.context = this.canvas.getContext("2d")!;
    this.el.append(this.canvas, this.hud);
    this.cards = new CardLayer(this.el, sound);
    uiEl.append(this.el);
    this.page = uiEl.parentElement!;
    this.listen();
  }

  /** Called in every frame. Returns true when window, banner or pixel ratio have changed. The canvas is empty then. */
  fit(): boolean {
    const ratio = Math.min(this.highestRatio, window.devicePixelRatio || 1);
    // A window that is moved to a sharper screen may keep its size.
    if (!this.resized && ratio === this.ratio) return false;
    this.resized = false;
    this.width = this.page.clientWidth;
    this.height = this.page.clientHeight;
    this.ratio = ratio;
    this.canvas.width = Math.round(this.width * this.ratio);
    this.canvas.height = Math.round(this.height * this.ratio);
    // Only the page can work out these lengths, so its style sheet writes them into two unused properties of the
    // canvas.
    const style = getComputedStyle(this.canvas);
    this.top = Number.parseFloat(style.scrollMarginTop) || 0;
    this.bottom = Number.parseFloat(style.scrollMarginBottom) || 0;
    return true;
  }

  /** Where something on this layer ends, in window pixels. */
  edgesOf(element: Element): { readonly right: number; readonly bottom: number } {
    // Browsers disagree on whether the overlay's zoom is in a measured box.
    const scale = this.height / (this.el.getBoundingClientRect().height || this.height);
    const { right, bottom } = element.getBoundingClientRect();
    return { right: right * scale, bottom: bottom * scale };
  }

  show(on: boolean): void {
    this.el.classList.toggle("hidden", !on);
    if (!on) this.letGo();
  }

  dispose(): void {
    this.listeners.abort();
    this.cards.dispose();
    this.el.remove();
  }

  private listen(): void {
    const { signal } = this.listeners;
    const on = (type: "pointerdown" | "pointermove" | "pointerup", act: (event: PointerEvent) => void) =>
      this.canvas.addEventListener(type, act, { signal });
    // The banner's height comes with a resize, too.
    window.addEventListener("resize", () => (this.resized = true), { signal });
    window.addEventListener("blur", () => this.letGo(), { signal });
    this.canvas.addEventListener("contextmenu", (event) => event.preventDefault(), { signal });
    on("pointerdown", (event) => {
      const { button, clientX: x, clientY: y, pointerId: id, timeStamp: time } = event;
      const grips = Math.min(x, this.width - x) < GRIP_WIDTH;
      const { pressed } = this;
      // Of two fingers at the sides, the first one plays, unless it has stayed there for long.
      const yields = pressed?.grips && (!grips || time - pressed.time > HOLD_MS);
      if (button !== 0 || (pressed && !yields)) return;
      this.letGo();
      this.pressed = { id, x, y, time, grips };
      // Without capture the press still works, as long as it stays on the canvas.
      if (event.isTrusted) this.canvas.setPointerCapture(event.pointerId);
      this.pointer.down(x, y);
    });
    on("pointermove", (event) => {
      const { clientX: x, clientY: y, pointerId, pointerType } = event;
      const { pressed } = this;
      if (pressed ? pressed.id !== pointerId : pointerType === "touch") return;
      if (pressed && Math.hypot(x - pressed.x, y - pressed.y) > TAP_REACH) pressed.grips = false;
      this.pointer.move(x, y);
    });
    on("pointerup", (event) => {
      if (this.pressed?.id !== event.pointerId) return;
      this.pressed = null;
      this.pointer.up(event.clientX, event.clientY);
    });
    for (const end of ["pointercancel", "lostpointercapture"] as const) {
      this.canvas.addEventListener(end, (event) => this.pressed?.id === event.pointerId && this.letGo(), {
        signal,
      });
    }
  }

  private letGo(): void {
    if (this.pressed === null) return;
    this.pressed = null;
    this.pointer.cancel();
  }
}
