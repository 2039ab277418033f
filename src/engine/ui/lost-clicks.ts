// Browsers send a click only for a finger that is alone on the screen. Players hold the stick with one thumb while the
// other one presses buttons, or tap with both at once, so the clicks that are missing are sent here.
import { BUTTONS } from "./fresh-view";
import { HOLD_MS, TAP_REACH } from "./touch-gestures";

/** A finger that stays for more milliseconds than this clicks nothing. */
const TAP_MS = 500;

interface Press {
  readonly pressed: Element | null;
  readonly x: number;
  readonly y: number;
  readonly time: number;
}

export function sendLostClicks(): void {
  /** The fingers on the screen. */
  const presses = new Map<number, Press>();
  let alone = true;
  const listen = (
    type: "touchstart" | "touchend" | "touchcancel",
    act: (touch: Touch, event: TouchEvent) => void,
  ) => {
    const each = (event: TouchEvent) => {
      for (const touch of Array.from(event.changedTouches)) act(touch, event);
    };
    window.addEventListener(type, each, { capture: true });
  };
  listen("touchstart", ({ clientX: x, clientY: y, identifier }, { timeStamp: time, touches }) => {
    alone = touches.length === 1;
    // The page isn't told of the end of a finger whose button is gone.
    if (alone) presses.clear();
    const holds = [...presses.values()].some((other) => time - other.time > HOLD_MS);
    const pressed = pressedAt(x, y);
    // Two fingers may pinch or scroll, unless one of them only holds the phone or the stick.
    const counts = holds || pressed?.matches(BUTTONS);
    presses.set(identifier, { pressed: counts ? pressed : null, x, y, time });
  });
  listen("touchcancel", ({ identifier }) => presses.delete(identifier));
  listen("touchend", ({ clientX, clientY, identifier }, event) => {
    const press = presses.get(identifier);
    presses.delete(identifier);
    if (alone || !press?.pressed || event.timeStamp - press.time > TAP_MS) return;
    // Browsers keep only their own clicks from disabled buttons.
    if (press.pressed.matches(":disabled")) return;
    if (Math.hypot(clientX - press.x, clientY - press.y) > TAP_REACH) return;
    // Something else may have opened there meanwhile.
    if (pressedAt(press.x, press.y) !== press.pressed) return;
    // Should the browser want to send the click after all, it must not press the button twice.
    if (event.cancelable) event.preventDefault();
    const about = { bubbles: true, cancelable: true, detail: 1, clientX, clientY, pointerType: "touch" };
    press.pressed.dispatchEvent(new PointerEvent("click", about));
  });
}

/** Gives the button at this place, or whatever else lies there. */
function pressedAt(x: number, y: number): Element | null {
  const element = document.elementFromPoint(x, y);
  return element?.closest(BUTTONS) ?? element;
}
