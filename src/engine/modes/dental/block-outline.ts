// The dark line round teeth of blocks, from wherever one looks at them.
import {
  BoxGeometry,
  type Camera,
  InstancedMesh,
  Matrix4,
  MeshBasicMaterial,
  Quaternion,
  type Scene,
  Vector3,
  type WebGLRenderer,
} from "three";
import type { LevelDef } from "../../level/level-def";

/** The skins of a tooth, and of dirt that has eaten its way into it. Other dirt only lies on it. */
const TOOTH = /^tooth_(enamel|groove|far|stain|caries)/;
/** How far the line reaches beyond its tooth, in blocks. It is thinner round the teeth farther back. */
const WIDTH = 1.1;
const FAR_WIDTH = 0.7;
/** Moves a thing away from the eye along the lines of sight, so that it looks the same, but a tooth hides all of its
 * line except the rim. What is near moves farthest, and beyond 100 blocks from the eye this no longer works. */
const FARTHER = new Matrix4().set(1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, -0.0045, 0.53);

/** Draws the boxes of all teeth again, a little larger, in one dark colour and farther away. */
export class BlockOutline extends InstancedMesh<BoxGeometry, MeshBasicMaterial> {
  constructor({ blocks }: LevelDef) {
    const boxes = blocks.filter(({ from, skin, to }) => from && to && TOOTH.test(skin ?? ""));
    super(new BoxGeometry(), new MeshBasicMaterial({ color: "#541a40" }), boxes.length);
    this.frustumCulled = false;
    this.matrixAutoUpdate = this.matrixWorldAutoUpdate = false;
    const [place, low, high, turn] = [new Matrix4(), new Vector3(), new Vector3(), new Quaternion()];
    for (const [i, { from, skin, to }] of boxes.entries()) {
      low.fromArray(from!);
      high.fromArray(to!);
      const size = high
        .clone()
        .sub(low)
        .addScalar(1 + 2 * (skin!.startsWith("tooth_far") ? FAR_WIDTH : WIDTH));
      this.setMatrixAt(i, place.compose(low.lerp(high, 0.5), turn, size));
    }
  }

  override onBeforeRender(_renderer: WebGLRenderer, _scene: Scene, camera: Camera): void {
    this.matrixWorld.copy(camera.matrixWorld).multiply(FARTHER).multiply(camera.matrixWorldInverse);
  }

  override dispose(): void {
    this.geometry.dispose();
    this.material.dispose();
    super.dispose();
  }
}
