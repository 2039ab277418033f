// Draws the cannon balls of both sides with the pale wakes behind them, and the smoke where they leave the gun.
import { BackSide, Color, CylinderGeometry, IcosahedronGeometry, Matrix4, MeshBasicMaterial } from "three";
import type { SeaThing } from "../rules/state";
import type { Debris } from "./debris";
import { at, pose, type Stamp, type Stamps } from "./stamps";

const OWN_TRACER = new Color("#fff2b0");
/** Foes' balls glow, so that players see which balls to avoid. */
const FOE_BALL = new Color(12, 1.6, 0.5);
const FOE_TRACER = new Color("#ff7a4a");

/** Colour of the rim. It is darker than water, sand and sky, so that a ball is visible on all of them. */
const RIM = "#1d1430";
/** Radius of the rim, where the ball's is 0.5. A thinner rim can't be seen round a ball that is far away. */
const RIM_RADIUS = 0.64;
/** How many times larger than in the rules balls are drawn, for small screens. */
const LARGER = 1.5;

const matrix = new Matrix4();

export class Gunfire {
  private readonly tracers: Stamp;
  private readonly rims: Stamp;
  /** The highest id drawn so far. New things have rising ids, so a ball above it has just been fired. */
  private lastId = 0;

  constructor(
    private readonly stamps: Stamps,
    private readonly debris: Debris,
  ) {
    const flat = { castShadow: false, receiveShadow: false };
    const pale = new MeshBasicMaterial({ transparent: true, opacity: 0.75, depthWrite: false });
    this.tracers = stamps.add(wake(0.3, 1.9), pale, flat);
    const rim = new MeshBasicMaterial({ color: RIM, side: BackSide, fog: false });
    this.rims = stamps.add(new IcosahedronGeometry(RIM_RADIUS, 2), rim, flat);
  }

  draw({ id, kind, model, x, z, vx, vz, yaw, size }: SeaThing): void {
    if (id > this.lastId) {
      this.lastId = id;
      this.debris.smoke(x, z, 0.1 * vx, 0.1 * vz);
    }
    const own = kind === "shot";
    const across = LARGER * size;
    this.stamps.model(model).put(pose(matrix, at(x, 1.2, z, across, yaw)), own ? undefined : FOE_BALL);
    pose(matrix, at(x, 1.2 + across / 2, z, across, yaw));
    this.rims.put(matrix);
    this.tracers.put(matrix, own ? OWN_TRACER : FOE_TRACER);
  }
}

/** The wake behind a ball that flies toward +z. */
function wake(radius: number, length: number): CylinderGeometry {
  return new CylinderGeometry(radius, 0, length, 8).rotateX(Math.PI / 2).translate(0, 0, -0.3 - length / 2);
}
