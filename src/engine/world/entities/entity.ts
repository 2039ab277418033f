// The base of everything that stands in a level besides its blocks. What happens when the player touches it is
// decided in play/.
import { Group } from "three";
import type { EntityDef, Vec3 } from "../../level/level-def";

interface Disposable {
  dispose(): void;
}

export class Entity {
  readonly obj = new Group();
  /** False once the entity was collected, defeated or swept away. Only living entities are updated. */
  alive = true;
  /** True while a rule hides the entity. It then doesn't come back by itself. */
  hiddenByRule = false;
  /** True if the figure turns to the camera. */
  billboard = false;
  /** A clock for movements. It starts at a random time, so that similar entities don't move in step. */
  t = Math.random() * 10;

  private readonly owned: Disposable[] = [];

  constructor(readonly def: EntityDef) {
    const [x, y, z] = def.pos;
    this.obj.position.set(x, y - 0.5, z);
  }

  get pos(): Vec3 {
    return this.def.pos;
  }

  update(dt: number, camYaw: number): void {
    this.t += dt;
    if (this.billboard) this.obj.rotation.y = camYaw;
  }

  /** Frees what only this entity uses. Shared pictures and figures stay. */
  dispose(): void {
    this.obj.removeFromParent();
    for (const resource of this.owned) resource.dispose();
    this.owned.length = 0;
  }

  /** Makes `dispose` free this geometry, material, texture or figure, too. */
  protected own<T extends Disposable>(resource: T): T {
    this.owned.push(resource);
    return resource;
  }
}
