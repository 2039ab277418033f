// The player's figure as a flat sprite that turns to the camera and chooses its picture by the pose.
import {
  Color,
  DoubleSide,
  GreaterDepth,
  Group,
  Mesh,
  MeshBasicMaterial,
  PlaneGeometry,
  SRGBColorSpace,
  Vector3,
} from "three";
import { artImage, artPixels, artTexture, hasArt } from "../assets/art";
import { clamp } from "../core/maths";
import { PIXELS_PER_UNIT } from "../level/constants";

export type Pose = "idle" | "run" | "jump" | "fall" | "wall" | "hurt" | "swim" | "float";

export interface SpritePose {
  pose: Pose;
  /** The side to which the player looks: -1 or 1. */
  facing: number;
  /** The horizontal speed. */
  speed: number;
  vy: number;
  /** For how many more seconds nothing can hurt the player. */
  invuln: number;
  camYaw: number;
}

export interface ShatterPoint {
  pos: Vector3;
  color: Color;
}

const RUN_FRAMES = ["w1", "w2", "w3", "w4", "w5", "w6"] as const;
const SWIM_FRAMES = ["s1", "s2"] as const;
const FLOAT_FRAMES = ["f1", "f2"] as const;
type Frame =
  | (typeof RUN_FRAMES | typeof SWIM_FRAMES | typeof FLOAT_FRAMES)[number]
  | "idle"
  | "j1"
  | "j2"
  | "j3"
  | "wall"
  | "a1"
  | "a2";

/** The pictures of a figure that was drawn without any for the water. */
const ON_LAND: Partial<Record<Frame, Frame>> = { s1: "w1", s2: "w4", f1: "idle", f2: "idle" };

/** How many pictures a swimmer shows while a runner shows one, on her way and on the spot. */
const KICKS = 0.8;
const PADDLES = 0.25;

const HURT_TIME = 0.45;
const SWING_TIME = 0.22;
/** When so much of a swing's time is left, its second picture is shown. */
const SWING_TURN = 0.13;

/** This picture is shown when the game lacks the wanted one. It was drawn small, for menus, so it is enlarged. */
const PLAIN_KEY = "icon_player";
const PLAIN_SCALE = 1.4;

/** A wall behind the player can push the camera close to her back. She pales from the first distance on, and at the
 * second she is gone, so that she doesn't fill the picture. */
const PALES_AT = 3;
const GONE_AT = 1.8;

export class PlayerSprite {
  readonly root = new Group();
  readonly mat = new MeshBasicMaterial({
    transparent: true,
    alphaTest: 0.5,
    side: DoubleSide,
    forceSinglePass: true,
    depthTest: false,
    depthWrite: false,
    fog: false,
  });
  /** Draws the figure only where something in front covers it. */
  readonly ghostMat = new MeshBasicMaterial({
    transparent: true,
    alphaTest: 0.15,
    opacity: 0.7,
    side: DoubleSide,
    forceSinglePass: true,
    depthFunc: GreaterDepth,
    depthWrite: false,
    fog: false,
  });
  readonly mesh = new Mesh(new PlaneGeometry(1, 1), this.mat);
  readonly ghost = new Mesh(this.mesh.geometry, this.ghostMat);
  color = "basic";
  frame: Frame = "idle";
  tool: string | null = null;
  dead = false;

  /** How many pictures of the run have gone by. Counted step by step, the run stays smooth while the speed changes. */
  private stride = 0;
  private flash = 0;
  private atkT = 0;
  private readonly place = new Vector3();

  constructor(readonly halfH: number) {
    this.mesh.castShadow = true;
    this.mesh.renderOrder = 100;
    this.ghost.renderOrder = 101;
    this.ghost.visible = false;
    this.mesh.add(this.ghost);
    this.mesh.onBeforeRender = (_renderer, _scene, { position }) => {
      const far = this.place.setFromMatrixPosition(this.mesh.matrixWorld).distanceTo(position);
      // The figure's material drops all that is less than half opaque.
      this.mat.opacity = clamp(0.5 + (0.5 * (far - GONE_AT)) / (PALES_AT - GONE_AT), 0, 1);
    };
    this.root.add(this.mesh);
    this.setFrame("idle", true);
  }

  /** Gives the picture of the current frame: with the tool in hand, else without it, else the plain one. */
  get key(): string {
    const { tool, color, frame } = this;
    const bare = frame === "a1" || frame === "a2" ? "idle" : frame;
    const wanted = [`lumo_${color}_${bare}`, `lumo_basic_${bare}`];
    const dry = ON_LAND[frame];
    if (dry) wanted.push(`lumo_${color}_${dry}`, `lumo_basic_${dry}`);
    if (tool) wanted.unshift(`lumo_${tool}_${color}_${frame}`, `lumo_${tool}_basic_${frame}`);
    return wanted.find(hasArt) ?? PLAIN_KEY;
  }

  setColor(color: string | null): void {
    const next = color ?? "basic";
    if (next === this.color) return;
    this.color = next;
    this.setFrame(this.frame, true);
  }

  setTool(tool: string | null): void {
    if (tool === this.tool) return;
    this.tool = tool;
    this.setFrame(this.frame, true);
  }

  attack(): void {
    this.atkT = SWING_TIME;
  }

  hurtFlash(): void {
    this.flash = HURT_TIME;
  }

  /** `true` lets the world cover the figure, which then shines through. `false` draws the figure over everything. */
  setOcclusion(on: boolean): void {
    this.mat.depthTest = on;
    this.mesh.renderOrder = on ? 10 : 100;
    this.ghost.visible = on;
  }

  reset(): void {
    this.dead = false;
    this.root.visible = true;
    this.root.scale.setScalar(1);
    this.root.rotation.z = 0;
  }

  setFrame(frame: Frame, force = false): void {
    if (frame === this.frame && !force) return;
    this.frame = frame;
    const { key } = this;
    const drawn = hasArt(key);
    this.mat.visible = drawn;
    this.ghostMat.visible = drawn;
    if (!drawn) return;
    this.mat.map = artTexture(key);
    this.ghostMat.map = this.mat.map;
    const { width, height } = artImage(key);
    const unit = (key === PLAIN_KEY ? PLAIN_SCALE : 1) / PIXELS_PER_UNIT;
    this.mesh.scale.set(width * unit * (this.mesh.scale.x < 0 ? -1 : 1), height * unit, 1);
    this.mesh.position.y = (height * unit) / 2 - this.halfH;
  }

  update(dt: number, pose: SpritePose): void {
    this.stride += dt * (7 + 1.4 * pose.speed);
    this.root.rotation.y = pose.camYaw;
    this.root.visible = !this.dead;
    if (this.dead) return;

    let frame = this.poseFrame(pose);
    if (this.atkT > 0) {
      this.atkT -= dt;
      if (this.tool) frame = this.atkT > SWING_TURN ? "a1" : "a2";
    }
    this.setFrame(frame);
    // While sliding down a wall, the figure looks away from it.
    const side = pose.pose === "wall" ? -pose.facing : pose.facing;
    this.mesh.scale.x = Math.abs(this.mesh.scale.x) * (side < 0 ? -1 : 1);
    this.flash = Math.max(0, this.flash - dt);
    const pale = Math.max(0, 1 - 1.6 * this.flash);
    this.mat.color.setRGB(1, pale, pale);
    this.mesh.visible = pose.invuln <= 0 || Math.floor(pose.invuln * 12) % 2 === 0;
  }

  /** Gives the solid pixels of the figure as coloured points in the world. */
  shatterPoints(step = 2): ShatterPoint[] {
    const { key } = this;
    if (!hasArt(key)) return [];
    const { width, height, data } = artPixels(key);
    this.mesh.updateWorldMatrix(true, false);
    const points: ShatterPoint[] = [];
    for (let row = 0; row < height; row += step) {
      for (let column = 0; column < width; column += step) {
        const at = (row * width + column) * 4;
        if (data[at + 3] < 128) continue;
        const pos = new Vector3(column / width - 0.5, 0.5 - row / height, 0);
        const color = new Color().setRGB(
          data[at] / 255,
          data[at + 1] / 255,
          data[at + 2] / 255,
          SRGBColorSpace,
        );
        points.push({ pos: pos.applyMatrix4(this.mesh.matrixWorld), color });
      }
    }
    return points;
  }

  dispose(): void {
    this.root.removeFromParent();
    this.mesh.geometry.dispose();
    this.mat.dispose();
    this.ghostMat.dispose();
  }

  private poseFrame({ pose, vy }: SpritePose): Frame {
    switch (pose) {
      case "run":
        return RUN_FRAMES[Math.floor(this.stride) % RUN_FRAMES.length];
      case "jump":
        return vy > 4 ? "j1" : "j2";
      case "fall":
        return vy < -4 ? "j3" : "j2";
      case "wall":
        return "wall";
      case "hurt":
        return "j2";
      case "swim":
        return SWIM_FRAMES[Math.floor(this.stride * KICKS) % SWIM_FRAMES.length];
      case "float":
        return FLOAT_FRAMES[Math.floor(this.stride * PADDLES) % FLOAT_FRAMES.length];
      default:
        return "idle";
    }
  }
}
