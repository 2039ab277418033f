import { expect, test, vi } from "vitest";
import type { PlayerRigFace } from "../../contracts/play";
import type { GameClock } from "../game-clock";
import type { CameraRig } from "../view/camera-rig";
import { steerOrbitWith } from "./orbit-pointer";

test("on phones that don't tell a finger's movement, one finger turns the camera while others tremble", () => {
  vi.stubGlobal("window", { innerWidth: 800 });
  const canvas = new EventTarget() as HTMLCanvasElement;
  let yaw = 0;
  const rig = { camKind: "cameraFollow", orbit: (turn: number) => (yaw += turn) } as unknown as CameraRig;
  steerOrbitWith(
    canvas,
    rig,
    { state: "playing" } as GameClock,
    () => ({ ctrl: "keys" }) as unknown as PlayerRigFace,
  );
  const touch = (type: string, pointerId: number, clientX: number) => {
    const place = { pointerId, clientX, clientY: 100, pointerType: "touch", buttons: 1 };
    canvas.dispatchEvent(Object.assign(new Event(type), place));
  };
  const [turning, resting, cancelled] = [1, 2, 3];
  touch("pointerdown", turning, 500);
  touch("pointerdown", resting, 700);
  touch("pointerdown", cancelled, 600);
  touch("pointercancel", cancelled, 600);
  for (let step = 1; step <= 20; step++) {
    touch("pointermove", turning, 500 + 5 * step);
    touch("pointermove", resting, 700 + (step % 2));
    touch("pointermove", cancelled, 600 + 9 * step);
  }
  expect(yaw).toBeCloseTo(-0.6);
});
