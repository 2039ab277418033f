// Gives a top to what is left of walls that were cut open. Blocks have no faces where they touch, so without it one
// would look through the feet of the walls, and through the ground below them, into the sky.
import { InstancedMesh, Matrix4, PlaneGeometry, type Vector3 } from "three";
import { cellOf } from "../../../world/views";
import type { Plat3dRun } from "../rules/run";
import type { Parts } from "./parts";

const COLOUR = "#6b4a48";
/** How far from the hero a cut can reach the floor, in blocks. */
const REACH = 6;

export class WallFeet {
  readonly mesh: InstancedMesh;
  private readonly place = new Matrix4();
  /** The cell for which the tops were placed. */
  private x = Number.NaN;
  private y = Number.NaN;
  private z = Number.NaN;

  constructor(
    private readonly world: Plat3dRun["world"],
    parts: Parts,
  ) {
    const top = parts.own(new PlaneGeometry(1, 1).rotateX(-Math.PI / 2));
    this.mesh = parts.own(new InstancedMesh(top, parts.toon({ color: COLOUR }), (2 * REACH + 1) ** 2));
    this.mesh.frustumCulled = false;
  }

  /** Call it in every frame. `cut` is where the cut begins, `open` tells whether there is one. */
  update(cut: Vector3, open: boolean): void {
    this.mesh.visible = open;
    if (!open) return;
    this.mesh.position.y = cut.y;
    const x = cellOf(cut.x);
    const y = cellOf(cut.y);
    const z = cellOf(cut.z);
    if (x === this.x && y === this.y && z === this.z) return;
    this.x = x;
    this.y = y;
    this.z = z;
    this.placeTops();
  }

  private placeTops(): void {
    const { mesh, place, world, x, y, z } = this;
    let count = 0;
    for (let i = x - REACH; i <= x + REACH; i++) {
      for (let k = z - REACH; k <= z + REACH; k++) {
        if (world.solid3(i, y, k)) mesh.setMatrixAt(count++, place.makeTranslation(i, 0, k));
      }
    }
    mesh.count = count;
    mesh.instanceMatrix.needsUpdate = true;
  }
}
