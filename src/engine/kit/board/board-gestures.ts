// The pointer over a board: dragging turns the view, two fingers or the wheel zoom, any other press is a click.
import { Vector2 } from "three";
import { Wheel } from "../../input/wheel";
import { Fingers } from "../../ui/fingers";

/** Pixels that a pointer may move during a press that still counts as a click. */
const SLACK = { touch: 14, other: 8 };
const AWAY = 9;

/** What the pointer's gestures do. */
interface PointerActs {
  /** Whether a press on the board counts at this moment. */
  presses(): boolean;
  zooms(): boolean;
  /** Turns the view by a drag of this many pixels. */
  turn(dx: number, dy: number): void;
  /** Zooms by a factor. Above 1 the player sees more of the world. */
  zoom(factor: number): void;
  click(): void;
  /** Called when the player has moved the pointer or pressed. */
  used(): void;
}

type Listen = <E extends Event>(
  target: EventTarget,
  type: string,
  fn: (event: E) => void,
  options?: AddEventListenerOptions,
) => void;

export class BoardGestures {
  /** The pointer's place, from -1 to 1 over the canvas. It is (9, 9) when there is no pointer. */
  readonly mouse = new Vector2(AWAY, AWAY);
  private readonly drag = { moved: false, x: 0, y: 0, button: 0 };
  private readonly fingers = new Fingers();
  private readonly turned = new Wheel();

  constructor(
    private readonly dom: HTMLElement,
    on: Listen,
    private readonly acts: PointerActs,
  ) {
    on<PointerEvent>(dom, "pointerdown", (event) => this.press(event));
    on<PointerEvent>(window, "pointermove", (event) => this.move(event));
    // This listener comes first, since a card that has opened under the pointer during the press would stop the
    // event.
    on<PointerEvent>(window, "pointerup", (event) => this.release(event), { capture: true });
    on<PointerEvent>(window, "pointercancel", (event) => this.release(event), { capture: true });
    on(dom, "pointerleave", () => this.leave());
    on<WheelEvent>(dom, "wheel", (event) => this.wheel(event), { passive: false });
  }

  /** Forgets where the pointer was. */
  leave(): void {
    this.mouse.set(AWAY, AWAY);
  }

  private press(event: PointerEvent): void {
    if (!this.acts.presses()) return;
    this.place(event);
    this.fingers.press(event);
    const { clientX: x, clientY: y, button } = event;
    if (this.fingers.count === 1) Object.assign(this.drag, { moved: false, x, y, button });
    else this.drag.moved = true;
  }

  private move(event: PointerEvent): void {
    const { clientX: x, clientY: y, pointerType } = event;
    const slack = pointerType === "touch" ? SLACK.touch : SLACK.other;
    const way = this.fingers.move(event, slack);
    // While the mouse is over a card or a button, it isn't over the board.
    if (way || (pointerType === "mouse" && event.target === this.dom)) this.place(event);
    if (!way) return;
    if (this.fingers.count > 1) {
      this.acts.zoom(this.fingers.pinch());
      return;
    }
    if (Math.hypot(x - this.drag.x, y - this.drag.y) > slack) this.drag.moved = true;
    if (this.drag.moved) this.acts.turn(way.dx, way.dy);
  }

  private release(event: PointerEvent): void {
    if (!this.fingers.release(event) || this.fingers.count > 0) return;
    if (!this.drag.moved && this.drag.button === 0 && event.type !== "pointercancel") {
      this.place(event);
      this.acts.click();
    }
    if (event.pointerType === "touch") this.leave();
  }

  private wheel(event: WheelEvent): void {
    if (!this.acts.zooms()) return;
    event.preventDefault();
    this.acts.zoom(1.1 ** this.turned.notches(event));
  }

  private place(event: PointerEvent): void {
    const box = this.dom.getBoundingClientRect();
    this.mouse.set(
      ((event.clientX - box.left) / box.width) * 2 - 1,
      1 - ((event.clientY - box.top) / box.height) * 2,
    );
    this.acts.used();
  }
}
