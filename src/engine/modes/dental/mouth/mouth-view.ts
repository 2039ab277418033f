// From where a mouth is seen, or a single tooth: close to it behind the title, and whole in a narrow window.
import { MathUtils, Vector3 } from "three";
import type { RoomView } from "../../../contracts/play-room";

const TITLE_FOV = 30;
const WIDEST_FOV = 80;
/** Closed lips are seen with their face; as they open the picture comes closer. */
const FACE = 1.4;
const CLOSE_FROM = 0.5;

const at = new Vector3();

/** `open` tells how wide the mouth is opened. */
export const mouthView = (open: () => number): RoomView => ({
  placeTitle(camera, aspect) {
    let far = 14.5;
    if (aspect < 1) {
      far = 13.5 / Math.max(0.42, aspect);
      at.set(0, -0.6 - 0.55 * far * Math.tan(MathUtils.degToRad(TITLE_FOV / 2)), 0);
    } else {
      at.set(-1.9 * Math.min(1.3, aspect / 1.5), -1.2, 0);
    }
    camera.position.set(at.x, at.y + 0.6, far);
    camera.lookAt(at);
    return TITLE_FOV;
  },

  playFov(own, aspect) {
    const face = MathUtils.lerp(FACE, 1, MathUtils.smoothstep(open(), 0, CLOSE_FROM));
    return wider(own, Math.max(face, 1.6 / aspect));
  },
});

/** A tooth of blocks is as high as it is wide. */
export const BLOCKS_VIEW: RoomView = { playFov: (own, aspect) => wider(own, 0.75 / aspect) };

/** In a narrow window a wider lens still shows the whole width. */
function wider(own: number, times: number): number {
  if (times <= 1) return own;
  const wide = 2 * Math.atan(Math.tan(MathUtils.degToRad(own) / 2) * times);
  return Math.min(WIDEST_FOV, MathUtils.radToDeg(wide));
}
