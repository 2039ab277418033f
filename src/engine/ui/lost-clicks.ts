// Browsers send a click only for a finger that is alone on the screen. A player holds the stick with one thumb while the
// other one presses buttons, so the clicks that are missing are sent here.
import { BUTTONS } from "./fresh-view";
import { HOLD_MS, TAP_REACH } from "./touch-gestures";

/** Also pages and verses, which fill the screen. They are pressed only while the first finger holds the phone, since two
 * fingers there may pinch or scroll. */
const PRESSED = `${BUTTONS}, [data-tap], [role="button"]`;
/** A finger that stays for more milliseconds than this clicks nothing. */
const TAP_MS = 500;

interface Press {
  readonly button: Element | null;
  readonly x: number;
  readonly y: number;
  readonly time: number;
}

export function sendLostClicks(): void {
  /** The fingers that came while another one was on the screen. The first one holds the stick, or begins to pinch. */
  const presses = new Map<number, Press>();
  let firstTime = 0;
  const listen = (
    type: "touchstart" | "touchend" | "touchcancel",
    act: (touch: Touch, event: TouchEvent) => void,
  ) => {
    const each = (event: TouchEvent) => {
      for (const touch of Array.from(event.changedTouches)) act(touch, event);
    };
    window.addEventListener(type, each, { capture: true });
  };
  listen("touchstart", ({ clientX: x, clientY: y, identifier, target }, { timeStamp: time, touches }) => {
    if (touches.length === 1) {
      presses.clear();
      firstTime = time;
      return;
    }
    const pressed = (target as Element).closest(PRESSED);
    const counts = time - firstTime > HOLD_MS || pressed?.matches(BUTTONS);
    presses.set(identifier, { button: counts ? pressed : null, x, y, time });
  });
  listen("touchcancel", ({ identifier }) => presses.delete(identifier));
  listen("touchend", ({ clientX, clientY, identifier }, event) => {
    const press = presses.get(identifier);
    presses.delete(identifier);
    if (!press?.button || event.timeStamp - press.time > TAP_MS) return;
    // Browsers keep only their own clicks from disabled buttons.
    if (press.button.matches(":disabled")) return;
    if (Math.hypot(clientX - press.x, clientY - press.y) > TAP_REACH) return;
    if (document.elementFromPoint(clientX, clientY)?.closest(PRESSED) !== press.button) return;
    // Should the browser want to send the click after all, it must not press the button twice.
    if (event.cancelable) event.preventDefault();
    const about = { bubbles: true, cancelable: true, detail: 1, clientX, clientY, pointerType: "touch" };
    press.button.dispatchEvent(new PointerEvent("click", about));
  });
}
