// The stick for the thumb: a ring that stays in its place. The hero walks the way in which the thumb lies from its
// middle.
import { capture, onPointerEnd } from "../../../ui/thumbs";
import { windowBox } from "../../../ui/window-box";

/** How far the knob can move from the middle, in percent of its own size. */
const KNOB_WAY = 40;

/** The direction, at most 1 long: `x` points to the right, `y` up. */
export interface StickState {
  x: number;
  y: number;
}

/** Lets the ring write into `stick`. Gives a function that releases the thumb. */
export function bindJoystick(ring: HTMLElement, stick: StickState): () => void {
  const knob = ring.querySelector<HTMLElement>("i")!;
  let finger: number | null = null;
  const set = (x: number, y: number) => {
    const length = Math.max(1, Math.hypot(x, y));
    stick.x = x / length;
    stick.y = -y / length;
    knob.style.transform = `translate(${KNOB_WAY * stick.x}%, ${-KNOB_WAY * stick.y}%)`;
  };
  const follow = (event: PointerEvent) => {
    if (event.pointerId !== finger) return;
    const { height, left, top, width } = windowBox(ring);
    set((2 * (event.clientX - left)) / width - 1, (2 * (event.clientY - top)) / height - 1);
  };
  const letGo = () => {
    finger = null;
    set(0, 0);
  };
  ring.addEventListener("pointerdown", (event) => {
    if (finger !== null) return;
    finger = event.pointerId;
    capture(ring, event);
    follow(event);
  });
  ring.addEventListener("pointermove", follow);
  onPointerEnd(ring, ({ pointerId }) => {
    if (pointerId === finger) letGo();
  });
  return letGo;
}
