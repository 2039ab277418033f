// The die: it drops onto the board, bounces twice, and shows its value.
import { BoxGeometry, Euler, Matrix4, Mesh, MeshLambertMaterial, Quaternion, Vector3 } from "three";
import type { Rng } from "../../../core/random";
import { degrees } from "../../../kit/board/board-camera";
import type { BoardScene } from "../../../kit/board/board-scene";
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
/** The die is seen as wide as a square of the board, but never narrower than this many pixels: its pips would run
 * together. */
const LEAST_PIXELS = 36;
/** The die rests so high over the board that no mouse hides its value. */
const HEIGHT = 1.5;
/** The resting die leans until the player looks down on it by this angle. So its value always lies broad before him. */
const SEEN_FROM = degrees(78);
const SECONDS = 0.75;
/** In this last share of its time the die turns until its value lies on top. */
const SETTLING = 0.45;
const DROP = 1.4;

/** The rotation that lays a value on top. Before the player then lies a face with few pips: seen from high up, the rows
 * of the others would run together. */
function valueOnTop(value: number): Quaternion {
  const normalOf = (shown: number) => DIE_FACE_NORMALS[DIE_FACE_VALUES.indexOf(shown)];
  const top = normalOf(value);
  const front = normalOf(value === 1 || value === 6 ? 2 : 1);
  const axes = new Matrix4().makeBasis(new Vector3().crossVectors(top, front), top, front);
  return new Quaternion().setFromRotationMatrix(axes).invert();
}

export class LudoDie {
  readonly mesh: Mesh<BoxGeometry, MeshLambertMaterial[]>;
  private left = 0;
  private time = 0;
  private readonly spin = new Vector3();
  private onTop = valueOnTop(1);
  /** How the die lies at rest, as the camera stands now. */
  private readonly settled = new Quaternion();
  private readonly lean = new Euler(0, 0, 0, "YXZ");

  /** `middle` is the point of the board over which the die rests. */
  constructor(
    private readonly scene: BoardScene,
    private readonly middle: Vector3,
  ) {
    const faces = DIE_FACE_VALUES.map((value) => new MeshLambertMaterial({ map: dieFaceTexture(value) }));
    this.mesh = new Mesh(new BoxGeometry(), faces);
    this.mesh.castShadow = true;
    this.mesh.visible = false;
  }

  roll(value: number, random: Rng): void {
    this.left = SECONDS;
    this.onTop = valueOnTop(value);
    this.spin.set(random(), random(), random()).multiplyScalar(20).subScalar(10);
  }

  /** Ends a roll that is still under way. Nobody hears of its value any more. */
  rest(): void {
    this.left = 0;
  }

  /** Moves the die. True in the frame in which it comes to rest. While `waiting`, the die floats up and down to be
   * rolled. */
  update(dt: number, waiting: boolean): boolean {
    const { mesh, settled, spin } = this;
    this.time += dt;
    this.fit();
    if (this.left <= 0) {
      mesh.quaternion.copy(settled);
      if (waiting) mesh.position.y += Math.sin(this.time / 0.3) * 0.08;
      return false;
    }
    this.left = Math.max(0, this.left - dt);
    const share = this.left / SECONDS;
    mesh.rotation.x += spin.x * dt * share;
    mesh.rotation.y += spin.y * dt * share;
    mesh.rotation.z += spin.z * dt * share;
    if (share < SETTLING) mesh.quaternion.slerp(settled, 1 - share / SETTLING);
    mesh.position.y += Math.abs(Math.sin(2.5 * Math.PI * share)) * DROP * share;
    return this.left === 0;
  }

  /** Finds size, place and rest for the present view. The player sees the die right in the middle of the board. */
  private fit(): void {
    const { lean, mesh, middle, scene, settled } = this;
    const { cam, dom } = scene.host;
    const width = Math.max(1, (LEAST_PIXELS * scene.camera.viewH) / dom.clientHeight);
    const nearer = HEIGHT / Math.tan(cam.pitch);
    mesh.scale.setScalar(width);
    mesh.position.copy(middle);
    mesh.position.x += Math.sin(cam.yaw) * nearer;
    mesh.position.y += HEIGHT;
    mesh.position.z += Math.cos(cam.yaw) * nearer;
    settled.setFromEuler(lean.set(SEEN_FROM - cam.pitch, cam.yaw, 0)).multiply(this.onTop);
  }

  dispose(): void {
    this.mesh.geometry.dispose();
    for (const material of this.mesh.material) {
      material.map?.dispose();
      material.dispose();
    }
  }
}
