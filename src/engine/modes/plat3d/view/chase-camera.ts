// The camera behind the hero's shoulder. It looks a little ahead of him, and keeps its height while he hops.
import { PerspectiveCamera, Vector3 } from "three";
import { damp } from "../../../core/maths";
import type { ComponentOf } from "../../../level/components";
import { cellOf } from "../../../world/views";
import type { Plat3dRun } from "../rules/run";

const TURN = Math.PI / 4;
const DEGREE = Math.PI / 180;
const GOAL = { closer: 0.65, higher: 18 };
/** Blocks that the hero must fall or climb before the camera follows him in the air. */
const DROP = 1.5;
const CLIMB = 3.5;
/** How fast the camera follows the hero's height. Off a spring it is faster, since he must see where to land. */
const HEIGHT_RATE = { usual: 4, spring: 10 };

/** The view is tilted up from the hero. So he is in the lower third, and the way ahead and the sky are above him. */
const TILT = 8 * DEGREE;
/** An upright window is narrow, and shows more of the level from farther away. */
const UPRIGHT_ZOOM = 0.8;

type Lens = Pick<ComponentOf<"plat3d">, "camDistance" | "camElevation" | "camFov" | "camYaw">;

export class ChaseCamera {
  readonly cam3d: PerspectiveCamera;
  private camYaw: number;
  private camYawT: number;
  private camY: number;
  private idleT = 0;
  private readonly look = new Vector3();
  private readonly back = new Vector3();

  constructor(
    private readonly run: Plat3dRun,
    private readonly lens: Lens,
  ) {
    this.cam3d = new PerspectiveCamera(lens.camFov, 16 / 9, 0.1, 600);
    this.camYaw = this.camYawT = lens.camYaw * DEGREE;
    this.camY = run.hero.pos[1];
    this.placeCamera(new Vector3().fromArray(run.hero.pos), 0, false, true);
  }

  turn(steps: number): void {
    this.camYawT += steps * TURN;
  }

  /** Moves the camera to the hero at once, who was put at another place. */
  jumpToHero(): void {
    this.camY = this.run.hero.pos[1];
  }

  /** Moves the camera. `at` is where the hero is drawn. Returns the camera's yaw, which the sunlight and the steering
   * need. */
  placeCamera(at: Vector3, dt: number, playing: boolean, atOnce = false): number {
    const { back, cam3d, look, run } = this;
    cam3d.zoom = cam3d.aspect < 1 ? UPRIGHT_ZOOM : 1;
    const { boost, goal, yaw } = run.hero;
    if (playing) this.camYaw = damp(this.camYaw, this.camYawT, 8, dt);
    else {
      this.idleT += dt;
      this.camYaw = this.camYawT + 0.6 * Math.sin(0.15 * this.idleT);
    }
    const rate = HEIGHT_RATE[boost ? "spring" : "usual"];
    if (this.followsHeight(playing)) this.camY = damp(this.camY, at.y, rate, dt);
    look.set(at.x + 0.8 * Math.sin(yaw), this.camY + 0.6, at.z + 0.5 * Math.cos(yaw));
    const rise = (this.lens.camElevation + (goal > 0 ? GOAL.higher : 0)) * DEGREE;
    const distance = this.lens.camDistance * (goal > 0 ? GOAL.closer : 1);
    back.set(Math.sin(this.camYaw) * Math.cos(rise), Math.sin(rise), Math.cos(this.camYaw) * Math.cos(rise));
    look.addScaledVector(back, distance);
    if (atOnce) cam3d.position.copy(look);
    else cam3d.position.lerp(look, 1 - Math.exp(-6 * dt));
    // The camera follows the hero with a delay, but keeps its direction.
    cam3d.lookAt(look.copy(cam3d.position).sub(back));
    cam3d.rotateX(TILT);
    return this.camYaw;
  }

  private followsHeight(playing: boolean): boolean {
    const { boost, dead, goal, grounded, pos } = this.run.hero;
    // The body of a dead hero falls through the ground. The camera stays above it.
    if (dead > 0) return false;
    const above = pos[1] - this.camY;
    if (!playing || grounded || boost || goal > 0 || above > CLIMB) return true;
    return above < -DROP && this.landsSomewhere();
  }

  /** Whether there is ground below the falling hero. If not, the camera stays up, since below it would see nothing but
   * the edge that he fell from. */
  private landsSomewhere(): boolean {
    const { hero, objects, world } = this.run;
    const [x, y, z] = hero.pos;
    if (world.floorBelow(cellOf(x), cellOf(z), cellOf(y)) !== null) return true;
    for (const { max, min } of objects.boxes) {
      if (max[1] < y && x > min[0] && x < max[0] && z > min[2] && z < max[2]) return true;
    }
    return false;
  }
}
