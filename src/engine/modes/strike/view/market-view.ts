// The market for players who can only watch: the camera moves slowly round it, above the roofs.
import type { PerspectiveCamera, Vector3 } from "three";
import type { StrikeArena } from "../rules/arena";

const FOV = 40;
const ELEVATION = 0.6;
/** Distance of the camera, as a share of the market's longer side. */
const DISTANCE = { wide: 0.72, upright: 1.05 };
/** Speed in radians a second. */
const SPEED = 0.06;

export class MarketView {
  private angle = 0.7;

  constructor(
    private readonly camera: PerspectiveCamera,
    private readonly focus: Vector3,
    private readonly arena: StrikeArena,
  ) {}

  update(dt: number): void {
    const { camera, focus } = this;
    const { depth, minX, minZ, width } = this.arena;
    const distance = DISTANCE[camera.aspect < 1 ? "upright" : "wide"] * Math.max(width, depth);
    this.angle += SPEED * dt;
    focus.set(minX + width / 2, 0, minZ + depth / 2);
    camera.position
      .set(
        Math.sin(this.angle) * Math.cos(ELEVATION),
        Math.sin(ELEVATION),
        Math.cos(this.angle) * Math.cos(ELEVATION),
      )
      .multiplyScalar(distance)
      .add(focus);
    camera.fov = FOV;
    camera.lookAt(focus);
    camera.updateProjectionMatrix();
  }
}
