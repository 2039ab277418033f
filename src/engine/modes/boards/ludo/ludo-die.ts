// The die: it drops onto the board, bounces twice, and shows its value.
import { BoxGeometry, Mesh, MeshLambertMaterial, Quaternion, Vector3 } from "three";
import type { Rng } from "../../../core/random";
import { dieFaceTexture } from "./ludo-pictures";

/** Values on the faces +x, -x, +y, -y, +z and -z. Opposite faces add up to 7. */
const DIE_FACE_VALUES: readonly number[] = [3, 4, 1, 6, 2, 5];
const DIE_FACE_NORMALS = [
  new Vector3(1, 0, 0),
  new Vector3(-1, 0, 0),
  new Vector3(0, 1, 0),
  new Vector3(0, -1, 0),
  new Vector3(0, 0, 1),
  new Vector3(0, 0, -1),
] as const;
const UP = new Vector3(0, 1, 0);
const EDGE = 0.8;
const SECONDS = 0.75;
/** In this last share of its time the die turns until its value lies on top. */
const SETTLING = 0.45;
const DROP = 1.4;

export class LudoDie {
  readonly mesh: Mesh<BoxGeometry, MeshLambertMaterial[]>;
  private left = 0;
  private time = 0;
  private readonly spin = new Vector3();
  private readonly settled = new Quaternion();

  constructor(private readonly rest: Vector3) {
    const faces = DIE_FACE_VALUES.map(
      (value) => new MeshLambertMaterial({ map: dieFaceTexture(value), emissive: "#554433" }),
    );
    this.mesh = new Mesh(new BoxGeometry(EDGE, EDGE, EDGE), faces);
    this.mesh.castShadow = true;
    this.mesh.visible = false;
    this.mesh.position.copy(rest);
  }

  roll(value: number, random: Rng): void {
    this.left = SECONDS;
    const face = DIE_FACE_NORMALS[DIE_FACE_VALUES.indexOf(value)];
    this.settled.setFromAxisAngle(UP, random() * 2 * Math.PI);
    this.settled.multiply(new Quaternion().setFromUnitVectors(face, UP));
    this.spin.set(random(), random(), random()).multiplyScalar(20).subScalar(10);
  }

  /** Moves the die. True in the frame in which it comes to rest. While `waiting`, the die floats up and down to be
   * rolled. */
  update(dt: number, waiting: boolean): boolean {
    const { mesh, rest, spin } = this;
    this.time += dt;
    mesh.position.copy(rest);
    if (this.left <= 0) {
      if (waiting) mesh.position.y += Math.sin(this.time / 0.3) * 0.08;
      return false;
    }
    this.left = Math.max(0, this.left - dt);
    const share = this.left / SECONDS;
    mesh.rotation.x += spin.x * dt * share;
    mesh.rotation.y += spin.y * dt * share;
    mesh.rotation.z += spin.z * dt * share;
    if (share < SETTLING) mesh.quaternion.slerp(this.settled, 1 - share / SETTLING);
    mesh.position.y += Math.abs(Math.sin(2.5 * Math.PI * share)) * DROP * share;
    return this.left === 0;
  }

  dispose(): void {
    this.mesh.geometry.dispose();
    for (const material of this.mesh.material) {
      material.map?.dispose();
      material.dispose();
    }
  }
}
