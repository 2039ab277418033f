// Things that look alike, such as all crates. They take one drawing call together.
import { type BufferGeometry, InstancedMesh, type Material, Matrix4 } from "three";
import { shareShadowMaterial } from "../../../world/instanced-shadows";

const place = new Matrix4();

export class Copies extends InstancedMesh<BufferGeometry, Material | Material[]> {
  constructor(shape: BufferGeometry, look: Material | Material[], most: number) {
    super(shape, look, most);
    this.count = 0;
    this.castShadow = this.receiveShadow = true;
    // They are all over the level, and some of them move.
    this.frustumCulled = false;
    shareShadowMaterial(this);
  }

  /** Takes all copies away, so that those that move can be put at their new places. */
  takeAway(): void {
    this.count = 0;
  }

  put(x: number, y: number, z: number): void {
    this.setMatrixAt(this.count++, place.makeTranslation(x, y, z));
    this.instanceMatrix.needsUpdate = true;
  }
}
