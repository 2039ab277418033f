// A voxel animal seen from the side. It looks along the level, a little towards the camera, and turns round quickly.
import { damp } from "../../../core/maths";
import { BlockChar } from "../../../kit/figures/block-char";
import type { Stage } from "./stage";

const SIDE_YAW = Math.PI / 2 - 0.5;
/** A figure that rests looks further towards the camera, so that its face is seen. */
const REST_YAW = SIDE_YAW - 0.5;
const TURN_RATE = 18;
/** How much nearer to the camera the figure stands. It is more than a wall's edge reaches out before somebody who
 * leans on the wall. */
const NEARER = 1.1;

export class SideFigure {
  readonly char: BlockChar;
  private yaw = 0;

  constructor(
    private readonly stage: Stage,
    sheet: string,
    height: number,
  ) {
    this.char = new BlockChar(sheet, height);
    this.char.drawOutline();
    // The disc below the figure is its shadow. The sun's shadow would fall beside its feet.
    this.char.skin.body.castShadow = false;
    stage.root.add(this.char.root);
  }

  update(dt: number, speed: number, side: number, resting = false): void {
    this.yaw = damp(this.yaw, (resting ? REST_YAW : SIDE_YAW) * side, TURN_RATE, dt);
    this.char.face(this.yaw);
    this.char.update(dt, speed);
  }

  /** Places the figure nearer to the camera and makes it smaller by as much. It looks the same, but no wall's edge
   * cuts it. */
  place(x: number, y: number, z: number, shown: boolean): void {
    const { root } = this.char;
    const { camera } = this.stage;
    const eye = camera.cam3d.position;
    root.position.set(camera.near(x), y, z);
    const share = NEARER / root.position.distanceTo(eye);
    root.position.lerp(eye, share);
    root.scale.setScalar(1 - share);
    root.visible = shown;
  }

  dispose(): void {
    this.char.dispose();
  }
}
