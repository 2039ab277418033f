// Controls for thumbs: buttons that any number of fingers can hold, and a stick that appears where the finger goes
// down. Whoever makes them must release them when they vanish under the fingers.
import { type SendAction, withinReach } from "./touch-gestures";
import { windowBox } from "./window-box";

const POINTER_ENDS = ["pointerup", "pointercancel", "lostpointercapture"] as const;

/** Makes this element get all of the finger's events, even when the finger slides off it. */
export function capture(element: Element, event: PointerEvent): void {
  event.preventDefault();
  event.stopPropagation();
  try {
    element.setPointerCapture(event.pointerId);
  } catch {
    // The pointer may be gone already. The control works without capturing it.
  }
}

/** On Android, a long press on a button's picture would open a menu for it, which ends the touch. */
const keepMenuShut = (event: Event) => event.preventDefault();

/** Runs `act` when the finger of a captured pointer is gone, in whatever way it went. */
export function onPointerEnd(element: HTMLElement, act: (event: PointerEvent) => void): void {
  for (const end of POINTER_ENDS) element.addEventListener(end, act);
}

/** Makes the buttons in `parent` work that name an action in `data-touch`, and gives a function that releases them
 * all. Between buttons with the same `data-slide` a thumb may slide, and the nearest one is held. All other buttons
 * stay held until the finger leaves the screen, since what lies beside them does something else. */
export function wireThumbButtons(parent: HTMLElement, touch: SendAction): () => void {
  const elements = [...parent.querySelectorAll<HTMLElement>("[data-touch]")];
  const buttons = elements.map((element) => new ThumbButton(element, touch));
  parent.addEventListener("contextmenu", keepMenuShut);
  for (const button of buttons) {
    const { element } = button;
    const { slide } = element.dataset;
    const reached = slide ? buttons.filter((other) => other.element.dataset.slide === slide) : [button];
    element.addEventListener("pointerdown", (event) => {
      capture(element, event);
      button.press(event.pointerId);
    });
    if (slide) element.addEventListener("pointermove", (event) => slideTo(reached, event));
    onPointerEnd(element, ({ pointerId }) => {
      for (const each of reached) each.leave(pointerId);
    });
  }
  return () => {
    for (const button of buttons) button.release();
  };
}

class ThumbButton {
  private readonly fingers = new Set<number>();

  constructor(
    readonly element: HTMLElement,
    private readonly touch: SendAction,
  ) {}

  holds(finger: number): boolean {
    return this.fingers.has(finger);
  }

  press(finger: number): void {
    this.fingers.add(finger);
    this.send(true);
  }

  leave(finger: number): void {
    if (this.fingers.delete(finger) && this.fingers.size === 0) this.send(false);
  }

  release(): void {
    if (this.fingers.size === 0) return;
    this.fingers.clear();
    this.send(false);
  }

  private send(down: boolean): void {
    this.element.classList.toggle("on", down);
    this.touch(this.element.dataset.touch!, down);
  }
}

function slideTo(buttons: readonly ThumbButton[], { clientX, clientY, pointerId }: PointerEvent): void {
  const from = buttons.find((button) => button.holds(pointerId));
  if (!from) return;
  let nearest = from;
  let least = Number.POSITIVE_INFINITY;
  for (const button of buttons) {
    const { height, width, x, y } = windowBox(button.element);
    const far = Math.hypot(x + width / 2 - clientX, y + height / 2 - clientY);
    if (far >= least) continue;
    nearest = button;
    least = far;
  }
  if (nearest === from) return;
  from.leave(pointerId);
  nearest.press(pointerId);
}

export class ThumbStick {
  /** The stick's position to the right and down, from -1 to 1. */
  x = 0;
  y = 0;
  held = false;
  /** The finger's distance in pixels from where it went down. It may be longer than the stick reaches. */
  dx = 0;
  dy = 0;
  private finger: number | null = null;
  private fromX = 0;
  private fromY = 0;

  /** Style sheets get the place where the finger went down as --from-x and --from-y, the knob's offset as --knob-x
   * and --knob-y (all in pixels), and the class `held`, on `zone`. `changed` is called after every move and at the
   * end. */
  constructor(
    private readonly zone: HTMLElement,
    private readonly reach: number,
    private readonly changed: () => void = () => {},
  ) {
    zone.addEventListener("pointerdown", (event) => {
      if (this.finger !== null) return;
      capture(zone, event);
      this.finger = event.pointerId;
      this.held = true;
      this.fromX = event.clientX;
      this.fromY = event.clientY;
      const bounds = windowBox(zone);
      zone.classList.add("held");
      zone.style.setProperty("--from-x", `${event.clientX - bounds.left}px`);
      zone.style.setProperty("--from-y", `${event.clientY - bounds.top}px`);
      this.follow(event.clientX, event.clientY);
    });
    zone.addEventListener("pointermove", (event) => {
      if (event.pointerId === this.finger) this.follow(event.clientX, event.clientY);
    });
    onPointerEnd(zone, (event) => {
      if (event.pointerId === this.finger) this.letGo();
    });
  }

  letGo(): void {
    if (this.finger === null) return;
    this.finger = null;
    this.held = false;
    this.zone.classList.remove("held");
    this.follow(this.fromX, this.fromY);
  }

  private follow(x: number, y: number): void {
    this.dx = x - this.fromX;
    this.dy = y - this.fromY;
    const share = withinReach(Math.hypot(this.dx, this.dy), this.reach) / this.reach;
    this.x = this.dx * share;
    this.y = this.dy * share;
    this.zone.style.setProperty("--knob-x", `${this.x * this.reach}px`);
    this.zone.style.setProperty("--knob-y", `${this.y * this.reach}px`);
    this.changed();
  }
}
