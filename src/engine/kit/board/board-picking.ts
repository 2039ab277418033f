// Finds what is under a point of the window: a place on the board's top, and a figure.
import { type Camera, type Mesh, Plane, Raycaster, type Vector2, Vector3 } from "three";
import type { BoardSprite } from "./board-sprite";

export interface Picked {
  /** The point on the board's top, or null beside it. */
  readonly floor: Vector3 | null;
  readonly sprite: BoardSprite | null;
}

const NOTHING: Picked = { floor: null, sprite: null };
/** Share of a frame's height above which a press isn't meant for its figure. */
const HIGHEST = 0.85;

export class BoardPicking {
  private readonly ray = new Raycaster();
  private readonly ground: Plane;
  private readonly floor = new Vector3();
  private readonly meshes: Mesh[] = [];

  /** `middle` is the share of a frame's width that its figure takes. The rest is air. */
  constructor(
    height: number,
    private readonly middle: number,
  ) {
    this.ground = new Plane(new Vector3(0, 1, 0), -height);
  }

  /** `mouse` goes from -1 to 1 in both directions; outside of that nothing is found. The returned point changes at the
   * next call. */
  pick(mouse: Vector2, camera: Camera, sprites: readonly BoardSprite[]): Picked {
    if (Math.abs(mouse.x) > 1 || Math.abs(mouse.y) > 1) return NOTHING;
    this.ray.setFromCamera(mouse, camera);
    return { floor: this.ray.ray.intersectPlane(this.ground, this.floor), sprite: this.nearest(sprites) };
  }

  /** The figure that is visible under the pointer, also through the empty part of a nearer frame. Where none is, a
   * figure right beside the pointer counts. */
  private nearest(sprites: readonly BoardSprite[]): BoardSprite | null {
    this.meshes.length = 0;
    for (const { dying, root, pickMesh } of sprites) if (!dying && root.visible) this.meshes.push(pickMesh);
    let beside: BoardSprite | null = null;
    for (const { object, uv } of this.ray.intersectObjects(this.meshes, false)) {
      const sprite = sprites.find(({ pickMesh }) => pickMesh === object);
      if (!sprite || !uv) continue;
      if (sprite.covers(uv)) return sprite;
      const close = uv.y < Math.min(HIGHEST, sprite.top) && Math.abs(uv.x - 0.5) < this.middle / 2;
      if (close) beside ??= sprite;
    }
    return beside;
  }
}
