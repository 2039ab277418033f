// Makes walls see-through that hide the hero. Players can turn the camera so that a wall is between it and him.
import { Vector3 } from "three";
import { damp } from "../../../core/maths";
import { CUTAWAY_UNIFORMS } from "../../../world/cutaway";
import { cellOf } from "../../../world/views";
import { PLAT3D_PHYSICS } from "../rules/physics";
import type { Plat3dRun } from "../rules/run";

interface Level extends Pick<Plat3dRun, "world"> {
  readonly hero: Pick<Plat3dRun["hero"], "dead">;
  readonly objects: Pick<Plat3dRun["objects"], "boxes">;
}

const FADE_RATE = 9;
/** Radius of the hole in the wall. */
const RADIUS = 2.6;
/** Height above the hero's feet at which the hole begins, so that the floor before him stays. */
const FLOOR = 0.3;
/** How far beside the hero's middle the search also looks, and below, the distance between two points of it. */
const ASIDE = 0.25;
const STRIDE = 0.5;

export class SightLine {
  private strength = 0;
  /** The direction from the hero to the camera. */
  private readonly way = new Vector3();
  private readonly before = { radius: CUTAWAY_UNIFORMS.radius.value, toward: new Vector3() };

  constructor(private readonly level: Level) {
    this.before.toward.copy(CUTAWAY_UNIFORMS.toward.value);
  }

  /** Where the cut begins, and below, whether there is one. */
  get cut(): Vector3 {
    return CUTAWAY_UNIFORMS.center.value;
  }

  get open(): boolean {
    return CUTAWAY_UNIFORMS.on.value > 0;
  }

  /** Call it in every frame. `hero` is the middle of his box. */
  update(camera: Vector3, hero: Vector3, dt: number): void {
    const distance = this.way.subVectors(camera, hero).length();
    this.way.divideScalar(distance);
    this.strength = damp(this.strength, this.isHidden(hero, distance) ? 1 : 0, FADE_RATE, dt);
    const { center, on, radius, toward } = CUTAWAY_UNIFORMS;
    on.value = this.strength < 0.02 ? 0 : this.strength;
    radius.value = RADIUS;
    toward.value.copy(this.way);
    center.value.set(hero.x, hero.y - PLAT3D_PHYSICS.hh + FLOOR, hero.z);
  }

  dispose(): void {
    const { on, radius, toward } = CUTAWAY_UNIFORMS;
    on.value = 0;
    radius.value = this.before.radius;
    toward.value.copy(this.before.toward);
  }

  /** Whether something hides the hero. A dead one falls through the ground, which hides him rightly. */
  private isHidden(hero: Vector3, distance: number): boolean {
    if (this.level.hero.dead > 0) return false;
    return this.isBlocked(hero, distance, ASIDE) || this.isBlocked(hero, distance, -ASIDE);
  }

  private isBlocked(hero: Vector3, distance: number, aside: number): boolean {
    const { way } = this;
    const across = aside / Math.hypot(way.x, way.z);
    const x = hero.x + way.z * across;
    const z = hero.z - way.x * across;
    for (let far = STRIDE; far < distance; far += STRIDE) {
      if (this.isSolid(x + way.x * far, hero.y + way.y * far, z + way.z * far)) return true;
    }
    return false;
  }

  private isSolid(x: number, y: number, z: number): boolean {
    const { objects, world } = this.level;
    if (world.solid3(cellOf(x), cellOf(y), cellOf(z))) return true;
    for (const { max, min } of objects.boxes) {
      if (x > min[0] && x < max[0] && y > min[1] && y < max[1] && z > min[2] && z < max[2]) return true;
    }
    return false;
  }
}
