// Opens a hole in the houses and walls that hide the hero.
import { Vector3 } from "three";
import { damp } from "../../../core/maths";
import { CUTAWAY_UNIFORMS } from "../../../world/cutaway";
import type { World } from "../../../world/world";
import type { Valley } from "../rules/valley-record";
import { RPG_GROUND_Y } from "../rules/world";

const FADE_RATE = 9;
/** Seconds for which the hole stays open when the hero is in sight again. Along a wall of uneven height it would
 * otherwise open and shut all the time. */
const STAYS = 0.6;
/** The radius of the hole. */
const RADIUS = 2.2;
/** The height above the ground at which the hole begins, so that the floor before the hero stays. */
const FLOOR = 0.3;
/** The height above the ground at which the hero has to stay visible. Low walls hide only his feet. */
const CHEST = 1;
/** The highest block of a level may stand this far above the ground. */
const HIGHEST = 10;
const STRIDE = 0.25;
/** The search looks past both sides of the hero's middle. A single line could slip between two blocks that only touch at
 * their corners, and that hide him together. */
const ASIDE = 0.15;

export class SeeThroughWalls {
  private strength = 0;
  /** Seconds until the hole begins to close. */
  private stays = 0;
  /** The direction from the hero to the camera. */
  private readonly toCamera = new Vector3();
  private readonly before = { radius: CUTAWAY_UNIFORMS.radius.value, toward: new Vector3() };

  constructor(
    private readonly valley: Pick<Valley, "heroUnit">,
    private readonly world: Pick<World, "solidPoint">,
  ) {
    this.before.toward.copy(CUTAWAY_UNIFORMS.toward.value);
  }

  /** `yaw` and `pitch` are the camera's angles. */
  update(dt: number, yaw: number, pitch: number): void {
    const hero = this.valley.heroUnit;
    const { center, on, radius, toward } = CUTAWAY_UNIFORMS;
    const flat = Math.cos(pitch);
    this.toCamera.set(Math.sin(yaw) * flat, Math.sin(pitch), Math.cos(yaw) * flat);
    this.stays = hero && this.isHidden(hero) ? STAYS : this.stays - dt;
    this.strength = damp(this.strength, this.stays > 0 ? 1 : 0, FADE_RATE, dt);
    on.value = this.strength < 0.02 ? 0 : this.strength;
    radius.value = RADIUS;
    toward.value.copy(this.toCamera);
    if (hero) center.value.set(hero.x, RPG_GROUND_Y + FLOOR, hero.z);
  }

  dispose(): void {
    const { on, radius, toward } = CUTAWAY_UNIFORMS;
    on.value = 0;
    radius.value = this.before.radius;
    toward.value.copy(this.before.toward);
  }

  private isHidden({ x, z }: { x: number; z: number }): boolean {
    const acrossX = ASIDE * this.toCamera.z;
    const acrossZ = -ASIDE * this.toCamera.x;
    return this.isBlocked(x + acrossX, z + acrossZ) || this.isBlocked(x - acrossX, z - acrossZ);
  }

  private isBlocked(x: number, z: number): boolean {
    const { toCamera, world } = this;
    const y = RPG_GROUND_Y + CHEST;
    for (let far = STRIDE; far * toCamera.y < HIGHEST; far += STRIDE) {
      if (world.solidPoint(x + toCamera.x * far, y + toCamera.y * far, z + toCamera.z * far)) return true;
    }
    return false;
  }
}
