// A voxel animal seen from the side. It looks along the level, a little towards the camera, and turns round quickly.
import {
  BoxGeometry,
  type BufferGeometry,
  Color,
  Mesh,
  MeshBasicMaterial,
  type MeshLambertMaterial,
  type SkinnedMesh,
} from "three";
import { mergeGeometries } from "three/addons/utils/BufferGeometryUtils.js";
import { damp } from "../../../core/maths";
import { BlockChar } from "../../../kit/figures/block-char";
import { drawLine } from "./figure-line";
import type { Stage } from "./stage";

const SIDE_YAW = Math.PI / 2 - 0.5;
/** A figure that rests looks further towards the camera, so that its face is seen. */
const REST_YAW = SIDE_YAW - 0.5;
/** How much of a figure's colour needs no sun, which stands behind the figures and leaves their faces dark. */
const OWN_LIGHT = 0.55;
const PLAIN = new Color(1, 1, 1);
const TURN_RATE = 18;
/** How much nearer to the camera the figure stands. It is more than a wall's edge reaches out before somebody who
 * leans on the wall. */
const NEARER = 1.1;
/** All figures share their eyes. Their sizes are those of a mouse's head. */
const EYES = mergeGeometries([-1.7, 1.7].map((x) => new BoxGeometry(1.5, 2.5, 0.3).translate(x, 3.4, 3.05)));
const DARK_EYES = new MeshBasicMaterial({ color: "#1a1214" });
export const LIT_EYES = new MeshBasicMaterial({ color: "#ffd23a" });

export class SideFigure {
  readonly char: BlockChar;
  private readonly line: ReturnType<typeof drawLine>;
  private readonly material: MeshLambertMaterial;
  private yaw = 0;

  constructor(
    private readonly stage: Stage,
    sheet: string,
    height: number,
    lineColour?: string,
  ) {
    this.char = new BlockChar(sheet, height);
    const body = this.char.skin.body as SkinnedMesh<BufferGeometry, MeshLambertMaterial>;
    this.line = drawLine(body, lineColour);
    this.material = body.material;
    this.material.emissiveMap = this.material.map;
    this.tint(PLAIN);
    // The disc below the figure is its shadow. The sun's shadow would fall beside its feet.
    this.char.skin.body.castShadow = false;
    stage.root.add(this.char.root);
  }

  /** Multiplies all colours of the figure. */
  tint(colour: Color): void {
    this.material.color.copy(colour).multiplyScalar(1 - OWN_LIGHT);
    this.material.emissive.copy(colour).multiplyScalar(OWN_LIGHT);
  }

  /** Gives the figure large eyes, which are seen from afar. */
  openEyes(look = DARK_EYES): void {
    this.char.joints.neck.add(new Mesh(EYES, look));
  }

  update(dt: number, speed: number, side: number, resting = false): void {
    this.yaw = damp(this.yaw, (resting ? REST_YAW : SIDE_YAW) * side, TURN_RATE, dt);
    this.char.update(dt, speed);
  }

  /** Places the figure nearer to the camera and makes it smaller by as much. It looks the same, but no wall's edge
   * cuts it. At the picture's edges it turns with the line of sight, so that its face is seen there, too. */
  place(x: number, y: number, z: number, shown: boolean): void {
    const { root } = this.char;
    const { camera } = this.stage;
    const eye = camera.cam3d.position;
    root.position.set(camera.near(x), y, z);
    this.char.face(this.yaw + Math.atan2(eye.x - root.position.x, eye.z - z));
    const share = NEARER / root.position.distanceTo(eye);
    root.position.lerp(eye, share);
    root.scale.setScalar(1 - share);
    root.visible = shown;
  }

  dispose(): void {
    this.char.dispose();
    this.line.material.dispose();
  }
}
