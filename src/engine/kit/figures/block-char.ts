// A small animal made of textured boxes on joints, moved by poses that follow its speed. Hero, foe and agent of the
// 3D modes.
import { Bone, type ColorRepresentation, DoubleSide, Group, MeshLambertMaterial, type Object3D } from "three";
import type { JointName } from "./char-builder";
import { aimArms, cheer, hold, idle, knockedOut, makePose, POSE, type Pose, run, stand } from "./char-poses";
import { type CharShape, charShape } from "./char-shape";
import { CharSkin } from "./char-skin";

/** Height of every figure in model units. */
const CHAR_MODEL_HEIGHT = 17;
const MIDDLE = CHAR_MODEL_HEIGHT / 2;
const BLINK_SECONDS = 0.13;
const BLINKS_PER_SECOND = 0.3;

export class BlockChar {
  /** Place it, show it, add it to a scene: its origin is at the feet. */
  readonly root = new Group();
  /** Scale it to squash the figure about its feet. */
  readonly body = new Group();
  /** Pitch at which both arms point forward; null when they are free. */
  aim: number | null = null;
  /** Running cycle in radians; a foot lands at each half turn. */
  phase = 0;
  /** What it is doing: idle, run, fight or death. Any other name is standing still. */
  anim = "idle";
  readonly skin: CharSkin;

  private readonly shape: CharShape;
  private readonly unit: number;
  private readonly center = new Group();
  private readonly model = new Group();
  private readonly hand = new Group();
  private readonly joints: Readonly<Record<JointName, Bone>>;
  private readonly lids: readonly Bone[];
  private readonly mat: MeshLambertMaterial;
  private held: number | null = null;
  // Figures made together don't breathe in step.
  private clock = Math.random() * 10;
  private blink = 0;
  private posed = false;
  private readonly current = makePose();
  private readonly target = makePose();

  /** Any sheet name has a figure. `height` is in world units. */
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
    // Below the body, so that the light falls as it should on squashed figures too.
    const bones = [...this.shape.joints.map(({ name }) => this.joints[name]), ...this.lids];
    this.skin = new CharSkin(this.body, this.shape, bones, height, this.mat);
    // What the hand holds is built in world units.
    this.hand.position.set(0, -3.6, 0.2);
    this.hand.rotation.x = Math.PI / 2;
    this.hand.scale.setScalar(1 / this.unit);
    this.joints.armR.add(this.hand);
  }

  play(name: string, restart = false): void {
    if (name !== this.anim || restart) this.clock = 0;
    this.anim = name;
    this.held = null;
  }

  /** Keeps a pose: 1 tucked, 2 leaping, 3 arms up, 5 flailing. The next `play` ends it. */
  pose(name: string, held: number): void {
    this.anim = name;
    this.held = held;
  }

  /** At 0 it looks along +z. */
  face(yaw: number): void {
    this.root.rotation.y = yaw;
  }

  /** Turns it about its middle, head forward. */
  spin(angle: number): void {
    this.center.rotation.x = angle;
  }

  /** Multiplies all its colours. */
  tint(colour: ColorRepresentation): void {
    this.mat.color.set(colour);
  }

  /** The object stays its owner's to dispose of. */
  holdItem(item: Object3D | null): void {
    this.hand.clear();
    if (item) this.hand.add(item);
  }

  /** Once a frame; `speed` 1 is an easy run. */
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

  /** Geometry and texture belong to all figures of the sheet and stay. */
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
    if (this.aim !== null && !free) aimArms(target, this.aim);
  }

  private applyPose(pose: Pose): void {
    const { joints } = this;
    const spread = pose[POSE.legSpread];
    joints.hipL.rotation.set(pose[POSE.hipL], 0, -spread);
    joints.hipR.rotation.set(pose[POSE.hipR], 0, spread);
    joints.armL.rotation.set(pose[POSE.armLx], 0, -pose[POSE.armLz]);
    joints.armR.rotation.set(pose[POSE.armRx], 0, -pose[POSE.armRz]);
    joints.neck.rotation.set(pose[POSE.neck], pose[POSE.neckY], 0);
    joints.earL.rotation.set(-pose[POSE.earL], 0, 0.2);
    joints.earR.rotation.set(-pose[POSE.earR], 0, -0.2);
    const wag = pose[POSE.tailY];
    joints.tail0.rotation.set(pose[POSE.tail0], wag, 0);
    joints.tail1.rotation.set(pose[POSE.tail1], 0.6 * wag, 0);
    joints.tail2.rotation.set(pose[POSE.tail2], 0.6 * wag, 0);
    joints.tail3.rotation.set(pose[POSE.tail3], 0.6 * wag, 0);
    joints.torso.rotation.x = pose[POSE.lean];
    this.model.position.y = (pose[POSE.bob] - MIDDLE) * this.unit;
  }

  private updateBlink(dt: number): void {
    this.blink = Math.max(0, this.blink - dt);
    if (this.anim !== "death" && Math.random() < dt * BLINKS_PER_SECOND) this.blink = BLINK_SECONDS;
    // Bones can't be hidden.
    for (const lid of this.lids) lid.scale.setScalar(this.blink > 0 ? 1 : 0);
  }
}
