// What a window shows of the teeth in a level of blocks.
import { Box3, MathUtils, type PerspectiveCamera, Vector3 } from "three";
import type { LevelDef } from "../../level/level-def";

/** `size` says how much a window shows, as a share of what the lens alone would show, and `top` how far the tooth's
 * middle is below the window's top, as a share of its height. An upright phone shows a good part of the teeth beside it,
 * too. */
const FRAMES = { wide: { size: 1.08, top: 0.445 }, narrow: { size: 1.25, top: 0.56 } } as const;
const NARROW = 0.8;

const seen = new Vector3();

/** Finds the middle of the near tooth. A level without one is seen round its start. */
export function toothMiddle({ blocks, start }: LevelDef): Vector3 {
  const box = new Box3();
  for (const { from, skin, to } of blocks) {
    if (!from || !to || !skin?.startsWith("tooth_enamel")) continue;
    box.expandByPoint(seen.fromArray(from)).expandByPoint(seen.fromArray(to));
  }
  return box.isEmpty() ? new Vector3(...start.pos) : box.getCenter(new Vector3());
}

/** Moves the picture up or down so that a tooth stays at its height in the window, while the camera turns about the place
 * where the tool rests. */
export function frameTooth(camera: PerspectiveCamera, middle: Vector3): void {
  const { aspect, fov, view } = camera;
  const { size, top } = FRAMES[aspect < NARROW ? "narrow" : "wide"];
  // The camera has moved in this frame, and its matrices follow only when the picture is drawn.
  camera.updateMatrixWorld();
  seen.copy(middle).applyMatrix4(camera.matrixWorldInverse);
  seen.divideScalar(-2 * seen.z * Math.tan(MathUtils.degToRad(fov) / 2));
  const y = 0.5 - seen.y - size * top;
  if (view?.enabled && view.offsetY === y) return;
  camera.setViewOffset(aspect, 1, ((1 - size) / 2) * aspect, y, size * aspect, size);
}
