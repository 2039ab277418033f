// Fingers and mouse on the campaign map: drag to move it, pinch or wheel to zoom, click to choose a stop.
import type { StateClock } from "../../contracts/game-state";
import { Wheel } from "../../input/wheel";
import { Fingers } from "../../ui/fingers";
import { TAP_REACH } from "../../ui/touch-gestures";
import type { CampaignMapFlow } from "./campaign-map-flow";

/** A press of a mouse that moves by more pixels than this is a drag, not a click. */
const CLICK_REACH = 6;

/** Steers the campaign map by pointer. The listeners stay as long as the canvas. */
export function steerMapWith(canvas: HTMLCanvasElement, flow: CampaignMapFlow, clock: StateClock): void {
  const fingers = new Fingers();
  const drag = { moved: false, x: 0, y: 0 };
  const wheel = new Wheel();

  const onMap = () => clock.state === "map";

  const point = ({ clientX, clientY }: MouseEvent) => {
    const { left, top, width, height } = canvas.getBoundingClientRect();
    flow.mouse.set(((clientX - left) / width) * 2 - 1, 1 - ((clientY - top) / height) * 2);
  };
  const pointNowhere = () => flow.mouse.set(9, 9);

  canvas.addEventListener("pointerdown", (event) => {
    if (!onMap()) return;
    fingers.press(event);
    if (fingers.count === 1) Object.assign(drag, { moved: false, x: event.clientX, y: event.clientY });
    else drag.moved = true;
    try {
      canvas.setPointerCapture(event.pointerId);
    } catch {
      // The pointer may be gone already. The drag works without capturing it.
    }
  });

  const letGo = (event: PointerEvent) => fingers.release(event);
  canvas.addEventListener("pointerup", letGo);
  canvas.addEventListener("pointercancel", letGo);

  canvas.addEventListener("pointermove", (event) => {
    if (!onMap()) return;
    point(event);
    const { clientX: x, clientY: y, pointerType } = event;
    const reach = pointerType === "touch" ? TAP_REACH : CLICK_REACH;
    const way = fingers.move(event, reach);
    if (!way) return;
    if (fingers.count > 1) flow.zoomMap(fingers.pinch());
    else {
      if (Math.hypot(x - drag.x, y - drag.y) > reach) drag.moved = true;
      if (drag.moved) flow.panMap(way.dx, way.dy);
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
