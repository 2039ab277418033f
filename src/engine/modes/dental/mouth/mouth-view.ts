// From where a mouth is seen, or a single tooth: close to it behind the title, and whole in a narrow window.
import { MathUtils, Vector3 } from "three";
import type { RoomView } from "../../../contracts/play-room";

const TITLE_FOV = 30;
const WIDEST_FOV = 80;

const at = new Vector3();

export const MOUTH_VIEW: RoomView = {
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

  playFov: widerBelow(1.6),
};

/** A tooth of blocks is as high as it is wide. */
export const BLOCKS_VIEW: RoomView = { playFov: widerBelow(0.75) };

/** In a window narrower than this shape a wider lens still shows the whole width. */
function widerBelow(shape: number): RoomView["playFov"] {
  return (own, aspect) => {
    if (aspect >= shape) return own;
    const wide = 2 * Math.atan((Math.tan(MathUtils.degToRad(own) / 2) * shape) / aspect);
    return Math.min(WIDEST_FOV, MathUtils.radToDeg(wide));
  };
}
