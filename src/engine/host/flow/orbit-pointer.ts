// The player turns the third-person camera by dragging with the right mouse button, or with a finger on the right
// half of the screen.
import type { PlayerRigFace } from "../../contracts/play";
import type { GameClock } from "../game-clock";
import type { CameraRig } from "../view/camera-rig";

const YAW_PER_PIXEL = 0.006;
const TILT_PER_PIXEL = 0.005;
const PRIMARY = 1;
const SECONDARY = 2;

/** The listeners stay as long as the canvas. */
export function steerOrbitWith(
  canvas: HTMLCanvasElement,
  rig: CameraRig,
  clock: GameClock,
  player: () => PlayerRigFace,
): void {
  const places = new Map<number, { x: number; y: number }>();
  /** Gives how far the pointer has moved. Older iPhones don't tell it for a finger. */
  const follow = ({ clientX: x, clientY: y, movementX, movementY, pointerId: id }: PointerEvent) => {
    const last = places.get(id) ?? { x, y };
    places.set(id, { x, y });
    return { dx: movementX ?? x - last.x, dy: movementY ?? y - last.y };
  };
  /** Fingers whose press has ended on the glass, as when the phone is turned. Where they lie now says nothing. */
  const ended = new Set<number>();
  canvas.addEventListener("contextmenu", (event) => event.preventDefault());
  canvas.addEventListener("pointerdown", (event) => {
    ended.delete(event.pointerId);
    follow(event);
  });
  // A lifted finger never comes back: the next one has another number.
  canvas.addEventListener("pointerup", ({ pointerId }) => places.delete(pointerId));
  canvas.addEventListener("pointercancel", ({ pointerId }) => ended.add(pointerId));
  canvas.addEventListener("pointermove", (event) => {
    if (ended.has(event.pointerId)) return;
    const { dx, dy } = follow(event);
    if (rig.camKind !== "cameraFollow" || clock.state !== "playing") return;
    const byFinger =
      event.pointerType === "touch" &&
      player().ctrl !== "pointer" &&
      event.clientX > window.innerWidth / 2 &&
      (event.buttons & PRIMARY) !== 0;
    if (!byFinger && (event.buttons & SECONDARY) === 0) return;
    rig.orbit(-dx * YAW_PER_PIXEL, dy * TILT_PER_PIXEL);
  });
}
