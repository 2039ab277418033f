// What lies under a point of the window: a place on the board's top, and a figure.
import { type Camera, type Mesh, Plane, Raycaster, type Vector2, Vector3 } from "three";
import type { BoardSprite } from "./board-sprite";

export interface Picked {
  /** On the board's top. */
  readonly floor: Vector3 | null;
  readonly sprite: BoardSprite | null;
}

const NOTHING: Picked = { floor: null, sprite: null };
/** The middle of a figure's frame; the rest of it is air. */
const BODY = { left: 0.25, right: 0.75, top: 0.85 };

export class BoardPicking {
  private readonly ray = new Raycaster();
  private readonly ground: Plane;
  private readonly floor = new Vector3();
  private readonly meshes: Mesh[] = [];

  constructor(height: number) {
    this.ground = new Plane(new Vector3(0, 1, 0), -height);
  }

  /** `mouse` from -1 to 1 both ways; outside there is nothing. The point is good until the next call. */
  pick(mouse: Vector2, camera: Camera, sprites: readonly BoardSprite[]): Picked {
    if (Math.abs(mouse.x) > 1 || Math.abs(mouse.y) > 1) return NOTHING;
    this.ray.setFromCamera(mouse, camera);
    return { floor: this.ray.ray.intersectPlane(this.ground, this.floor), sprite: this.nearest(sprites) };
  }

  /** The air of a near figure hides the ones behind it. */
  private nearest(sprites: readonly BoardSprite[]): BoardSprite | null {
    this.meshes.length = 0;
    for (const { dying, root, pickMesh } of sprites) if (!dying && root.visible) this.meshes.push(pickMesh);
    const [hit] = this.ray.intersectObjects(this.meshes, false);
    const uv = hit?.uv;
    if (!uv || uv.x <= BODY.left || uv.x >= BODY.right || uv.y >= BODY.top) return null;
    return sprites.find((sprite) => sprite.pickMesh === hit.object) ?? null;
  }
}
