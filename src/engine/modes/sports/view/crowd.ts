// The spectators on the stands. They are cut-out figures, thin as a board from the side, so they turn to the camera when it
// looks at the court from elsewhere.
import type { ModeHost } from "../../../contracts/mode";

/** Half of an eighth of a turn: the camera is turned by eighths, and a drag in between makes nobody turn all the time. */
const TURN = Math.PI / 8;

export class Crowd {
  private yaw = Number.NaN;

  constructor(private readonly host: Pick<ModeHost, "entities">) {}

  /** `yaw` is where the camera is going to stand. */
  face(yaw: number): void {
    if (Math.abs(yaw - this.yaw) < TURN) return;
    this.yaw = yaw;
    for (const { def, obj } of this.host.entities) {
      if (def.type !== "deco" || def.kind !== "sprite") continue;
      obj.rotation.y = yaw;
      // Whoever comes anew to a place is drawn together with his neighbours again.
      obj.parent?.add(obj);
    }
  }
}
