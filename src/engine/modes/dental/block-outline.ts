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

/** The colour of the lines round teeth made of blocks, and of the shadow that a tool throws on them. */
export const DARK = "#541a40";
/** Moves a thing away from the eye along the lines of sight, so that it looks the same, but a tooth hides all of its line
 * except the rim. What is near moves farthest, and beyond 100 blocks from the eye this no longer works. */
const farther = (slope: number, share: number) =>
  new Matrix4().set(1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, -slope, share);

interface Outlined {
  readonly skins: RegExp;
  /** How far the line reaches beyond the blocks, in blocks. */
  readonly width: number;
  readonly farther: Matrix4;
}

export const OUTLINED: readonly Outlined[] = [
  // The skins of the near tooth, and of dirt that has eaten its way into it. Other dirt only lies on it.
  { skins: /^tooth_(enamel|groove|stain|caries)/, width: 1.1, farther: farther(0.0045, 0.53) },
  // Close behind the teeth farther back are the cheeks, which would hide a line that is moved as far.
  { skins: /^tooth_(far|upper)/, width: 0.7, farther: farther(0.0024, 0.725) },
];

/** Draws the boxes of some teeth again, a little larger, in one dark colour and farther away. */
export class BlockOutline extends InstancedMesh<BoxGeometry, MeshBasicMaterial> {
  constructor(
    { blocks }: LevelDef,
    private readonly outlined: Outlined,
  ) {
    const boxes = blocks.filter(({ from, skin, to }) => from && to && outlined.skins.test(skin ?? ""));
    super(new BoxGeometry(), new MeshBasicMaterial({ color: DARK }), boxes.length);
    this.frustumCulled = false;
    this.matrixAutoUpdate = this.matrixWorldAutoUpdate = false;
    const [place, low, high, turn] = [new Matrix4(), new Vector3(), new Vector3(), new Quaternion()];
    for (const [i, { from, to }] of boxes.entries()) {
      low.fromArray(from!);
      high.fromArray(to!);
      const size = high
        .clone()
        .sub(low)
        .addScalar(1 + 2 * outlined.width);
      this.setMatrixAt(i, place.compose(low.lerp(high, 0.5), turn, size));
    }
  }

  override onBeforeRender(_renderer: WebGLRenderer, _scene: Scene, camera: Camera): void {
    this.matrixWorld
      .copy(camera.matrixWorld)
      .multiply(this.outlined.farther)
      .multiply(camera.matrixWorldInverse);
  }

  override dispose(): void {
    this.geometry.dispose();
    this.material.dispose();
    super.dispose();
  }
}
