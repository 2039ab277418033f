// The base of everything that a level places besides its blocks. What touching it means is the play's matter.
import { Group } from "three";
import type { EntityDef, Vec3 } from "../../level/level-def";

interface Disposable {
  dispose(): void;
}

export class Entity {
  readonly obj = new Group();
  /** False once collected, defeated or swept; only living entities are updated. */
  alive = true;
  /** Flat figures turn to the camera. */
  billboard = false;
  /** The clock starts anywhere, so that like entities do not bob in step. */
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

  /** Frees what this entity alone made; shared pictures and figures stay. */
  dispose(): void {
    this.obj.removeFromParent();
    for (const resource of this.owned) resource.dispose();
    this.owned.length = 0;
  }

  /** Notes a geometry, material, texture or figure to free with the entity. */
  protected own<T extends Disposable>(resource: T): T {
    this.owned.push(resource);
    return resource;
  }
}
