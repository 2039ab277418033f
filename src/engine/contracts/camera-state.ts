// Where the host looks. The one record with several writers: the host's states and the game modes steer it.
import { Vector3 } from "three";

export class CameraState {
  /** Radians about the vertical axis; the camera sits toward (sin yaw, ·, cos yaw) from the target. */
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
