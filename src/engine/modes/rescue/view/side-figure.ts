// The voxel animal seen from the side: it looks along the level, a little toward the camera, and turns round quickly.
import { damp } from "../../../core/maths";
import { BlockChar } from "../../../kit/figures/block-char";
import type { Stage } from "./stage";

const SIDE_YAW = Math.PI / 2 - 0.5;
const TURN_RATE = 18;

export class SideFigure {
  readonly char: BlockChar;
  private yaw = 0;

  constructor(
    private readonly stage: Stage,
    sheet: string,
    height: number,
  ) {
    this.char = new BlockChar(sheet, height);
    stage.root.add(this.char.root);
  }

  update(dt: number, speed: number, side: number): void {
    this.yaw = damp(this.yaw, SIDE_YAW * side, TURN_RATE, dt);
    this.char.face(this.yaw);
    this.char.update(dt, speed);
  }

  place(x: number, y: number, z: number, shown: boolean): void {
    const { root } = this.char;
    root.position.set(this.stage.camera.near(x), y, z);
    root.visible = shown;
  }

  dispose(): void {
    this.char.dispose();
  }
}
