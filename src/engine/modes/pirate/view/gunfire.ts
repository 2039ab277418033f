// Cannon balls of both sides with their tracers, and the smoke where they leave the gun.
import { Color, CylinderGeometry, Matrix4, MeshBasicMaterial } from "three";
import type { SeaThing } from "../rules/state";
import type { Debris } from "./debris";
import { at, pose, type Stamp, type Stamps } from "./stamps";

const OWN_TRACER = new Color("#fff2b0");
/** Still hot: the balls to keep clear of glow. */
const FOE_BALL = new Color(12, 1.6, 0.5);
const FOE_TRACER = new Color("#ff7a4a");

const matrix = new Matrix4();

export class Gunfire {
  private readonly tracers: Stamp;
  /** Things come with rising ids: what is above this has just been fired. */
  private lastId = 0;

  constructor(
    private readonly stamps: Stamps,
    private readonly debris: Debris,
  ) {
    const light = new MeshBasicMaterial({ transparent: true, opacity: 0.62, depthWrite: false });
    const tail = new CylinderGeometry(0.26, 0.05, 2.2, 6).rotateX(Math.PI / 2).translate(0, 0.15, -1.6);
    this.tracers = stamps.add(tail, light, { castShadow: false, receiveShadow: false });
  }

  draw({ id, kind, model, x, z, vx, vz, yaw, size }: SeaThing): void {
    if (id > this.lastId) {
      this.lastId = id;
      this.debris.smoke(x, z, 0.1 * vx, 0.1 * vz);
    }
    const own = kind === "shot";
    this.stamps.model(model).put(pose(matrix, at(x, 1.2, z, size, yaw)), own ? undefined : FOE_BALL);
    this.tracers.put(pose(matrix, at(x, 1.2 + size / 2, z, 1, yaw)), own ? OWN_TRACER : FOE_TRACER);
  }
}
