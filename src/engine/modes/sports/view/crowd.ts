// The spectators on the stands. They are flat pictures, so they must be turned when the camera looks at the court
// from another side.
import type { Vector3 } from "three";
import type { Entity } from "../../../world/entities/entity";

/** While the player drags the camera, the spectators turn only after each turn by this much, since each time costs some
 * work. Once it rests, they turn fully. */
const TURN = Math.PI / 8;

export class Crowd {
  private readonly spectators: readonly Entity[];
  private yaw = Number.NaN;
  private before = Number.NaN;

  constructor(entities: readonly Entity[]) {
    this.spectators = entities.filter(({ def }) => def.type === "deco" && def.kind === "sprite");
  }

  /** Gives the spectators' places in the coordinates of a court. `origin` is the middle of the court. */
  places(origin: Vector3): Vector3[] {
    return this.spectators.map(({ obj }) => obj.position.clone().sub(origin));
  }

  /** Turns the spectators. `yaw` is the direction that the camera is going to have. */
  face(yaw: number): void {
    const rests = yaw === this.before;
    this.before = yaw;
    if (yaw === this.yaw || (!rests && Math.abs(yaw - this.yaw) < TURN)) return;
    this.yaw = yaw;
    for (const { obj } of this.spectators) {
      obj.rotation.y = yaw;
      // Adding an object again makes the renderer draw it together with its neighbours.
      obj.parent?.add(obj);
    }
  }
}
