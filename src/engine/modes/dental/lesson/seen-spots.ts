// Where each tooth is seen: back teeth stand behind others, and show only a part of themselves.
import { type Camera, Matrix4, type Mesh, Raycaster, Vector2, Vector3 } from "three";
import type { Mouth } from "../mouth/mouth";

const SAMPLES = 96;
/** The share of the time between two frames in which it looks at teeth. A machine that draws few frames looks at more
 * teeth in each, and so shows their numbers as soon as others. */
const LOOKING = 0.1;
/** Two spots are close to each other within this distance, in halves of the picture. */
const CLOSE_BY = 0.008;
const ROUND = 8;
/** With fewer seen spots close by than this, there is hardly a tooth to point at. */
const FEWEST = 2;

/** How far a line's end moves from the middle of what is seen towards the number. */
const TO_NUMBER = 0.3;

export interface SeenTooth {
  readonly mesh: Mesh;
  /** Where the tooth's number would like to stand, and the spot that its line points at, both from the tooth's own
   * middle. */
  readonly home: Vector3;
  readonly spot: Vector3;
  /** True if nothing hides that spot. */
  seen: boolean;
}

export class SeenSpots {
  private readonly caster = new Raycaster();
  private readonly eye = new Vector3();
  private readonly point = new Vector3();
  private readonly normal = new Vector3();
  private readonly place = new Vector2();
  /** Where the samples are that can be seen. */
  private readonly x = new Float32Array(SAMPLES);
  private readonly y = new Float32Array(SAMPLES);
  /** The camera's place before the head at the last look. Rays are sent only while camera, head or jaw moves, and then
   * until each tooth had its turn. */
  private readonly from = new Matrix4();
  private readonly now = new Matrix4();
  private open = -1;
  private left = 0;
  private last = 0;
  /** When it was last asked, in milliseconds. */
  private asked = 0;

  constructor(
    private readonly mouth: Mouth,
    private readonly teeth: readonly SeenTooth[],
  ) {}

  /** Looks at one tooth or some more in each frame until the view rests and all had their turn. Answers whether a spot
   * may have changed. */
  update(camera: Camera): boolean {
    const { mouth, now, teeth } = this;
    const time = performance.now();
    const until = time + LOOKING * (time - this.asked);
    this.asked = time;
    now.copy(mouth.group.matrixWorld).invert().multiply(camera.matrixWorld);
    if (!this.from.equals(now) || this.open !== mouth.open) {
      this.from.copy(now);
      this.open = mouth.open;
      this.left = teeth.length;
    }
    if (this.left === 0) return false;
    do {
      this.left--;
      this.last = (this.last + 1) % teeth.length;
      this.look(teeth[this.last], camera);
    } while (this.left > 0 && performance.now() < until);
    return true;
  }

  /** Finds a vertex that can be seen and lies well inside the tooth's visible part. */
  private look(tooth: SeenTooth, camera: Camera): void {
    const { eye, point, x, y } = this;
    const { mesh } = tooth;
    const positions = mesh.geometry.getAttribute("position");
    eye.setFromMatrixPosition(camera.matrixWorld);
    const step = positions.count / SAMPLES;
    let count = 0;
    let middleX = 0;
    let middleY = 0;
    for (let i = 0; i < SAMPLES; i++) {
      const vertex = Math.floor((i + 0.5) * step);
      if (!this.sees(mesh, vertex)) continue;
      mesh.localToWorld(point.fromBufferAttribute(positions, vertex)).project(camera);
      x[count] = point.x;
      y[count++] = point.y;
      middleX += point.x;
      middleY += point.y;
    }
    tooth.seen = count > 0;
    mesh.localToWorld(point.copy(tooth.home)).project(camera);
    middleX += TO_NUMBER * (point.x * count - middleX);
    middleY += TO_NUMBER * (point.y * count - middleY);
    let best = 0;
    let least = Infinity;
    for (let i = 0; i < count; i++) {
      const far = Math.hypot(x[i] - middleX / count, y[i] - middleY / count);
      if (far >= least) continue;
      least = far;
      best = i;
    }
    if (tooth.seen) this.findInside(tooth, x[best], y[best], camera);
  }

  /** Moves the spot to the middle of what is seen close by, since the vertex may lie on the very edge of a narrow
   * strip. */
  private findInside(tooth: SeenTooth, x: number, y: number, camera: Camera): void {
    const { mesh } = tooth;
    let count = 1;
    let right = 0;
    let up = 0;
    for (let i = 0; i < ROUND; i++) {
      const angle = (2 * Math.PI * i) / ROUND;
      const aside = CLOSE_BY * Math.cos(angle);
      const above = CLOSE_BY * Math.sin(angle);
      if (this.hit(mesh, x + aside, y + above, camera) === null) continue;
      count++;
      right += aside;
      up += above;
    }
    const point = this.hit(mesh, x + right / count, y + up / count, camera);
    tooth.seen = point !== null && count > FEWEST;
    if (point) mesh.worldToLocal(tooth.spot.copy(point));
  }

  private hit(mesh: Mesh, x: number, y: number, camera: Camera): Vector3 | null {
    this.caster.setFromCamera(this.place.set(x, y), camera);
    const found = this.mouth.paint.raycast(this.caster.ray);
    return found?.entry.mesh === mesh ? found.point : null;
  }

  private sees(mesh: Mesh, vertex: number): boolean {
    const { caster, eye, normal, point } = this;
    const { normal: normals, position } = mesh.geometry.attributes;
    mesh.localToWorld(point.fromBufferAttribute(position, vertex));
    point.sub(eye).normalize();
    normal.fromBufferAttribute(normals, vertex).transformDirection(mesh.matrixWorld);
    if (normal.dot(point) > -0.1) return false;
    caster.set(eye, point);
    return this.mouth.paint.raycast(caster.ray)?.entry.mesh === mesh;
  }
}
