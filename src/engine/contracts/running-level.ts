// The level that is loaded right now. Read it afresh where you need it: it can change in the middle of a frame.
import { Group, Vector3 } from "three";
import { type ComponentDef, type ComponentOf, type ComponentType, findComponent } from "../level/components";
import type { LevelDef } from "../level/level-def";
import type { Entity } from "../world/entities/entity";
import type { Scene3d } from "../world/scene3d";
import type { World } from "../world/world";
import type { WorldRenderer } from "../world/world-renderer";

export class RunningLevel {
  def!: LevelDef;
  /** Place in the campaign, -1 for a level outside it. */
  levelIndex = 0;
  comps: ComponentDef[] = [];
  world!: World;
  worldR!: WorldRenderer;
  entities: Entity[] = [];
  /** Parent of every scene object of the level; emptied on each load. */
  readonly levelRoot = new Group();
  sea: Scene3d | null = null;
  /** True while the level is being built, and if that fails, until the next one is. Nothing of it may be stored then,
   * since it may still hold the things of the last level. */
  incomplete = false;

  has(type: ComponentType): boolean {
    return this.comps.some((component) => component.type === type);
  }

  /** The level's first component of that type, laid over its catalogue defaults. */
  comp<T extends ComponentType>(type: T): ComponentOf<T> | null {
    return findComponent(this.comps, type);
  }

  levelCenter(into = new Vector3()): Vector3 {
    const { min, max } = this.world.bounds;
    return into.set((min[0] + max[0]) / 2, (min[1] + max[1]) / 2, (min[2] + max[2]) / 2);
  }
}
