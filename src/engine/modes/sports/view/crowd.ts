// The spectators on the stands. They are flat pictures, so they must be turned when the camera looks at the court
// from another side.
import type { ModeHost } from "../../../contracts/mode";

/** The spectators turn only if the camera has turned by more than this. It is half of the smallest step in which keys
 * turn the camera, so small drags don't make them turn all the time. */
const TURN = Math.PI / 8;

export class Crowd {
  private yaw = Number.NaN;

  constructor(private readonly host: Pick<ModeHost, "entities">) {}

  /** Turns the spectators. `yaw` is the direction that the camera is going to have. */
  face(yaw: number): void {
    if (Math.abs(yaw - this.yaw) < TURN) return;
    this.yaw = yaw;
    for (const { def, obj } of this.host.entities) {
      if (def.type !== "deco" || def.kind !== "sprite") continue;
      obj.rotation.y = yaw;
      // Adding an object again makes the renderer draw it together with its neighbours.
      obj.parent?.add(obj);
    }
  }
}
