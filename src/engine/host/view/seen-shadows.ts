// The sun's shadows. Only things whose shadow falls into the picture are drawn for them.
import {
  type Camera,
  Frustum,
  type Light,
  LightShadow,
  Matrix4,
  OrthographicCamera,
  type Sphere,
  Vector3,
} from "three";

/** Soft edges of shadows reach this far beyond the thing that casts them. */
const SOFT_EDGE = 0.1;

export class SeenShadows extends LightShadow<OrthographicCamera> {
  readonly isDirectionalLightShadow = true;
  /** Below this height nothing is shaded. */
  lowest = Number.NEGATIVE_INFINITY;
  private readonly casters = new Casters();

  constructor() {
    super(new OrthographicCamera());
  }

  /** The renderer calls this before each picture, with the camera that takes it. */
  override updateMatrices(light: Light, camera?: Camera): void {
    super.updateMatrices(light);
    this.casters.copy(super.getFrustum());
    if (camera) this.casters.aim(camera, this.camera, this.lowest);
  }

  override getFrustum(): Frustum {
    return this.casters;
  }
}

/** The room in which things cast shadows that are seen. */
class Casters extends Frustum {
  private readonly picture = new Frustum();
  private readonly toPicture = new Matrix4();
  private readonly sunRay = new Vector3();
  private longest = 0;
  private lowest = 0;

  aim(eye: Camera, sun: OrthographicCamera, lowest: number): void {
    this.toPicture.multiplyMatrices(eye.projectionMatrix, eye.matrixWorldInverse);
    this.picture.setFromProjectionMatrix(this.toPicture, eye.coordinateSystem, eye.reversedDepth);
    sun.getWorldDirection(this.sunRay);
    this.longest = sun.far;
    this.lowest = lowest;
  }

  override intersectsSphere(sphere: Sphere): boolean {
    return super.intersectsSphere(sphere) && this.shadesPicture(sphere);
  }

  /** Tells whether the sphere, or its shadow on the way to the ground, is inside of each of the picture's sides. */
  private shadesPicture({ center, radius }: Sphere): boolean {
    const { longest, lowest, picture, sunRay } = this;
    const way = Math.min(longest, Math.max(0, center.y + radius - lowest) / -sunRay.y);
    for (const side of picture.planes) {
      const inward = Math.max(0, side.normal.dot(sunRay) * way);
      if (side.distanceToPoint(center) + inward < -radius - SOFT_EDGE) return false;
    }
    return true;
  }
}
