// Where the host's camera stands and looks. This record alone has several writers: the host's states and the game
// modes steer the camera.
import { Vector3 } from "three";

export class CameraState {
  /** The angle about the vertical axis, in radians. At 0 the camera stands on the +z side of the target, at a quarter
   * turn on its +x side. */
  yaw = 0;
  /** Radians above the horizon. */
  pitch = 0;
  readonly target = new Vector3();

  constructor(
    /** World units visible in height. */
    public viewH = 0,
  ) {}

  copy(other: CameraState): this {
    this.yaw = other.yaw;
    this.pitch = other.pitch;
    this.viewH = other.viewH;
    this.target.copy(other.target);
    return this;
  }
}
