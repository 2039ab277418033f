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
  canvas.addEventListener("contextmenu", (event) => event.preventDefault());
  canvas.addEventListener("pointermove", (event) => {
    if (rig.camKind !== "cameraFollow" || clock.state !== "playing") return;
    const byFinger =
      event.pointerType === "touch" &&
      player().ctrl !== "pointer" &&
      event.clientX > window.innerWidth / 2 &&
      (event.buttons & PRIMARY) !== 0;
    if (!byFinger && (event.buttons & SECONDARY) === 0) return;
    rig.orbit(-event.movementX * YAW_PER_PIXEL, event.movementY * TILT_PER_PIXEL);
  });
}
