// Fingers and mouse on the campaign map: drag to move it, pinch or wheel to zoom, click to choose a stop.
import type { StateClock } from "../../contracts/game-state";
import { Wheel } from "../../input/wheel";
import { HOLD_MS, TAP_REACH } from "../../ui/touch-gestures";
import type { CampaignMapFlow } from "./campaign-map-flow";

/** A press of a mouse that moves by more pixels than this is a drag, not a click. */
const CLICK_REACH = 6;

/** Steers the campaign map by pointer. The listeners stay as long as the canvas. */
export function steerMapWith(canvas: HTMLCanvasElement, flow: CampaignMapFlow, clock: StateClock): void {
  const touches = new Map<number, { x: number; y: number }>();
  const drag = { down: false, moved: false, x: 0, y: 0, time: 0 };
  const wheel = new Wheel();
  let pinchDist = 0;

  const onMap = () => clock.state === "map";
  const spread = () => {
    const [a, b] = [...touches.values()];
    return a && b ? Math.hypot(a.x - b.x, a.y - b.y) : 0;
  };

  const point = ({ clientX, clientY }: MouseEvent) => {
    const { left, top, width, height } = canvas.getBoundingClientRect();
    flow.mouse.set(((clientX - left) / width) * 2 - 1, 1 - ((clientY - top) / height) * 2);
  };
  const pointNowhere = () => flow.mouse.set(9, 9);

  canvas.addEventListener("pointerdown", (event) => {
    if (!onMap()) return;
    const { clientX: x, clientY: y, timeStamp: time } = event;
    // A hand that holds the phone neither pinches nor keeps other fingers from the map.
    if (time - drag.time > HOLD_MS) touches.clear();
    touches.set(event.pointerId, { x, y });
    if (touches.size === 1) Object.assign(drag, { down: true, moved: false, x, y, time });
    if (touches.size === 2) {
      pinchDist = spread();
      drag.moved = true;
    }
    try {
      canvas.setPointerCapture(event.pointerId);
    } catch {
      // The pointer may be gone already. The drag works without capturing it.
    }
  });

  const letGo = (event: PointerEvent) => {
    touches.delete(event.pointerId);
    if (touches.size === 0) drag.down = false;
  };
  canvas.addEventListener("pointerup", letGo);
  canvas.addEventListener("pointercancel", letGo);

  canvas.addEventListener("pointermove", (event) => {
    if (!onMap()) return;
    point(event);
    const touch = touches.get(event.pointerId);
    if (!touch) return;
    const { clientX: x, clientY: y } = event;
    const [dx, dy] = [x - touch.x, y - touch.y];
    Object.assign(touch, { x, y });
    if (drag.moved) drag.time = event.timeStamp;
    if (touches.size > 1) {
      const distance = spread();
      if (pinchDist > 0 && distance > 0) flow.zoomMap(pinchDist / distance);
      pinchDist = distance;
    } else if (drag.down) {
      const reach = event.pointerType === "touch" ? TAP_REACH : CLICK_REACH;
      if (Math.hypot(x - drag.x, y - drag.y) > reach) drag.moved = true;
      if (drag.moved) flow.panMap(dx, dy);
    }
  });
  canvas.addEventListener("pointerleave", pointNowhere);

  canvas.addEventListener(
    "wheel",
    (event) => {
      event.preventDefault();
      if (onMap()) flow.zoomMap(1.12 ** wheel.notches(event));
    },
    { passive: false },
  );

  canvas.addEventListener("click", (event) => {
    if (!onMap()) return;
    if (drag.moved) {
      drag.moved = false;
      return;
    }
    // A finger has left the canvas when its click arrives, so there is nothing that it could hover over.
    const byMouse = event instanceof PointerEvent && event.pointerType === "mouse";
    point(event);
    flow.choose();
    if (!byMouse) pointNowhere();
  });
}
