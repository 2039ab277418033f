// A small animal made of textured boxes on joints. Poses that follow its speed move it. The 3D modes use it for
// heroes, foes and other people.
import { Bone, type ColorRepresentation, DoubleSide, Group, MeshLambertMaterial, Object3D } from "three";
import type { JointName } from "./char-builder";
import {
  type ArmSide,
  aimArms,
  cheer,
  hold,
  idle,
  knockedOut,
  makePose,
  POSE,
  type Pose,
  run,
  stand,
} from "./char-poses";
import { type CharShape, charShape } from "./char-shape";
import { CharSkin } from "./char-skin";

/** Height of every figure in model units. */
const CHAR_MODEL_HEIGHT = 17;
const MIDDLE = CHAR_MODEL_HEIGHT / 2;
const BLINK_SECONDS = 0.13;
const BLINKS_PER_SECOND = 0.3;

export class BlockChar {
  /** The figure's place in the scene. Its origin is at the feet. */
  readonly root = new Group();
  /** The part to scale for squashing the figure about its feet. */
  readonly body = new Group();
  /** Pitch in radians at which both arms point forward; null when the arms swing freely. */
  aim: number | null = null;
  /** Yaw in radians by which the head is turned from the body. Animations move it about this direction. */
  look = 0;
  /** How far the running cycle is, in radians. A foot lands at each half turn. */
  phase = 0;
  /** The animation: idle, run, fight or death. With any other name the figure stands still. */
  anim = "idle";
  readonly skin: CharSkin;

  private readonly shape: CharShape;
  private readonly unit: number;
  private readonly center = new Group();
  private readonly model = new Group();
  private readonly hand = new Group();
  readonly joints: Readonly<Record<JointName, Bone>>;
  private readonly lids: readonly Bone[];
  private readonly mat: MeshLambertMaterial;
  private held: number | null = null;
  private itemArm: ArmSide = "R";
  // Seconds of the breathing cycle. It starts at random, so that figures made together don't breathe in step.
  private clock = Math.random() * 10;
  private blink = 0;
  private posed = false;
  private readonly current = makePose();
  private readonly target = makePose();

  /** Every sheet name gives a figure, known or not. `height` is in world units. */
  constructor(
    readonly sheet: string,
    height = 1,
  ) {
    this.shape = charShape(sheet);
    this.unit = height / CHAR_MODEL_HEIGHT;
    this.mat = new MeshLambertMaterial({ map: this.shape.texture, alphaTest: 0.5, side: DoubleSide });
    this.root.add(this.body);
    this.body.add(this.center);
    this.center.add(this.model);
    this.center.position.y = MIDDLE * this.unit;
    this.model.position.y = -MIDDLE * this.unit;
    this.model.scale.setScalar(this.unit);
    this.joints = this.buildJoints();
    this.lids = this.shape.lids.map(({ at }) => {
      const lid = new Bone();
      lid.position.set(...at);
      lid.scale.setScalar(0);
      this.joints.neck.add(lid);
      return lid;
    });
    // The skin is a child of the body, so that light falls correctly on squashed figures too.
    const bones = [...this.shape.joints.map(({ name }) => this.joints[name]), ...this.lids];
    this.skin = new CharSkin(this.body, this.shape, bones, height, this.mat);
    // Held items are built in world units, so the hand undoes the model's scale.
    this.hand.position.set(0, -3.6, 0.2);
    this.hand.rotation.x = Math.PI / 2;
    this.hand.scale.setScalar(1 / this.unit);
  }

  play(name: string, restart = false): void {
    if (name !== this.anim || restart) this.clock = 0;
    this.anim = name;
    this.held = null;
  }

  /** Holds a pose until the next `play`: 1 tucked, 2 leaping, 3 arms up, 5 flailing. */
  pose(name: string, held: number): void {
    this.anim = name;
    this.held = held;
  }

  /** Turns the figure. At 0 it looks along +z. */
  face(yaw: number): void {
    this.root.rotation.y = yaw;
  }

  /** Turns the figure head first about its middle. */
  spin(angle: number): void {
    this.center.rotation.x = angle;
  }

  /** Multiplies all colours of the figure. */
  tint(colour: ColorRepresentation): void {
    this.mat.color.set(colour);
  }

  /** Draws a dark line round the figure, so that it stands out from ground of its own colour. */
  drawOutline(): void {
    this.skin.drawOutline(this.shape);
  }

  /** Puts an object into the figure's hand, or empties the hand with null. Whoever made the object disposes of it. */
  holdItem(item: Object3D | null, arm: ArmSide = "R"): void {
    this.itemArm = arm;
    this.joints[`arm${arm}`].add(this.hand);
    this.hand.clear();
    if (item) this.hand.add(item);
  }

  /** Call it once a frame. A `speed` of 1 is an easy run. */
  update(dt: number, speed = 1): void {
    this.clock += dt;
    this.aimAtPose(dt, speed);
    const running = this.anim === "run" && this.held === null;
    const share = this.posed ? 1 - Math.exp(-dt * (running ? 30 : 16)) : 1;
    this.posed = true;
    const { current, target } = this;
    for (let i = 0; i < current.length; i++) current[i] += (target[i] - current[i]) * share;
    this.applyPose(current);
    this.updateBlink(dt);
  }

  /** Geometry and texture stay, since all figures of the sheet share them. */
  dispose(): void {
    this.root.removeFromParent();
    this.skin.dispose();
    this.mat.dispose();
  }

  private buildJoints(): Record<JointName, Bone> {
    const joints = {} as Record<JointName, Bone>;
    for (const { name, parent, at } of this.shape.joints) {
      const joint = new Bone();
      joint.position.set(...at);
      (parent ? joints[parent] : this.model).add(joint);
      joints[name] = joint;
    }
    return joints;
  }

  private aimAtPose(dt: number, speed: number): void {
    const { target, clock } = this;
    const { kind } = this.shape.palette;
    if (this.held !== null) hold(target, kind, this.held, clock);
    else if (this.anim === "idle") idle(target, kind, clock);
    else if (this.anim === "run") {
      this.phase += dt * (9 + 5 * speed);
      run(target, kind, this.phase, speed);
    } else if (this.anim === "fight") cheer(target, kind, clock);
    else if (this.anim === "death") knockedOut(target, kind);
    else stand(target, kind);
    const free = this.anim === "death" && this.held === null;
    if (this.aim !== null && !free) aimArms(target, this.aim, this.itemArm);
  }

  private applyPose(pose: Pose): void {
    const { joints } = this;
    const spread = pose[POSE.legSpread];
    joints.hipL.rotation.set(pose[POSE.hipL], 0, -spread);
    joints.hipR.rotation.set(pose[POSE.hipR], 0, spread);
    joints.armL.rotation.set(pose[POSE.armLx], 0, -pose[POSE.armLz]);
    joints.armR.rotation.set(pose[POSE.armRx], 0, -pose[POSE.armRz]);
    joints.neck.rotation.set(pose[POSE.neck], pose[POSE.neckY] + this.look, 0);
    joints.earL.rotation.set(-pose[POSE.earL], 0, 0.2);
    joints.earR.rotation.set(-pose[POSE.earR], 0, -0.2);
    const wag = pose[POSE.tailY];
    joints.tail0.rotation.set(pose[POSE.tail0], wag, 0);
    // In spite of its name, this turns the tail about the torso's upright axis.
    joints.tail0.rotateOnWorldAxis(Object3D.DEFAULT_UP, pose[POSE.tailTurn]);
    joints.tail1.rotation.set(pose[POSE.tail1], 0.6 * wag, 0);
    joints.tail2.rotation.set(pose[POSE.tail2], 0.6 * wag, 0);
    joints.tail3.rotation.set(pose[POSE.tail3], 0.6 * wag, 0);
    joints.torso.rotation.x = pose[POSE.lean];
    this.model.position.y = (pose[POSE.bob] - MIDDLE) * this.unit;
  }

  private updateBlink(dt: number): void {
    this.blink = Math.max(0, this.blink - dt);
    if (this.anim !== "death" && Math.random() < dt * BLINKS_PER_SECOND) this.blink = BLINK_SECONDS;
    // A bone can't be hidden, so an eyelid is shrunk to nothing while the eye is open.
    for (const lid of this.lids) lid.scale.setScalar(this.blink > 0 ? 1 : 0);
  }
}
