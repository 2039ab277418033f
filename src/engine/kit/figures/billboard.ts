// A flat figure that always faces the camera: one frame of a sheet, chosen by what the figure does and by the side
// that the camera sees, over a shadow and, when it has one, a coloured ring.
import {
  type BufferGeometry,
  type Camera,
  CircleGeometry,
  type ColorRepresentation,
  DoubleSide,
  Float32BufferAttribute,
  Group,
  Mesh,
  MeshBasicMaterial,
  PlaneGeometry,
  RingGeometry,
  type Texture,
  Vector2,
  Vector3,
} from "three";
import { mergeGeometries } from "three/addons/utils/BufferGeometryUtils.js";
import { type CrowdPart, joinCrowds } from "./crowd";
import { SheetWindow } from "./figure-sheets";
import { type Anims, type FigureAnim, facingRow, frameAt, stripOf, stripSeconds } from "./sheet-frames";

/** What a figure stands on, in world units. */
export interface Footing {
  readonly shadow: number;
  readonly shadowOpacity: number;
  readonly ring: readonly [inner: number, outer: number];
  readonly ringOpacity: number;
  /** The dark edge on both sides of the ring. It makes the ring visible to players who can't tell its colour from the
   * ground's. */
  readonly edge?: { readonly width: number; readonly opacity: number };
  /** Share of the picture's height that is below the ground, since frames leave room under the feet. */
  readonly sink: number;
}

/** The shadow and ring of a figure on a board. */
export function boardFooting(height: number): Footing {
  return {
    shadow: 0.34 * (height / 1.5),
    shadowOpacity: 0.28,
    ring: [0.3, 0.4],
    ringOpacity: 0.9,
    sink: 0,
  };
}

const EDGE = { width: 0.04, opacity: 0.8 };

const toCamera = new Vector3();
const quads = new Map<number, PlaneGeometry>();
const grounds = new Map<string, BufferGeometry>();

/** A square with sides of 1, whose lower edge is `sink` below the origin. */
function quad(sink: number): PlaneGeometry {
  let shape = quads.get(sink);
  if (!shape) {
    shape = new PlaneGeometry(1, 1);
    shape.translate(0, 0.5 - sink, 0);
    quads.set(sink, shape);
  }
  return shape;
}

/** Shadow and ring in one shape. Its material has the ring's colour, which leaves the black shadow black. */
function ground(footing: Footing, ringed: boolean): BufferGeometry {
  const { edge = EDGE, ring, ringOpacity, shadow, shadowOpacity } = footing;
  const key = [shadow, shadowOpacity, ringed ? [ring, ringOpacity, edge.width, edge.opacity] : ""].join();
  let shape = grounds.get(key);
  if (!shape) {
    const parts = [flat(new CircleGeometry(shadow, 12), 0, shadowOpacity, 0.012)];
    if (ringed) {
      const [inner, outer] = ring;
      const { opacity, width } = edge;
      parts.push(flat(new RingGeometry(inner - width, outer + width, 20), 0, opacity, 0.014));
      parts.push(flat(new RingGeometry(inner, outer, 20), 1, ringOpacity, 0.016));
    }
    shape = mergeGeometries(parts);
    grounds.set(key, shape);
  }
  return shape;
}

function flat(shape: BufferGeometry, white: number, opacity: number, height: number): BufferGeometry {
  const corners = shape.getAttribute("position").count;
  const colours = Array.from({ length: corners }, () => [white, white, white, opacity]).flat();
  shape.setAttribute("color", new Float32BufferAttribute(colours, 4));
  return shape.rotateX(-Math.PI / 2).translate(0, height, 0);
}

export class Billboard {
  /** The figure's place in the scene. Its origin is on the ground between the feet. */
  readonly root = new Group();
  readonly mesh: Mesh<PlaneGeometry, MeshBasicMaterial>;
  /** The direction on the ground in which the figure looks, as (x, z). */
  readonly facing = new Vector2(0, 1);
  /** Height of the feet above the ground. */
  hop = 0;
  /** Opacity of the whole figure. */
  fade = 1;
  /** The parts that are drawn together with those of other figures. */
  readonly parts: CrowdPart[] = [];
  nearness = 0;

  /** Seconds since the animation began. It starts at random, so that figures made together don't move in step. */
  protected animT = Math.random() * 3;
  /** The row of the sheet that shows the side which the camera sees. */
  protected row = 0;
  private doing: FigureAnim = "idle";
  private window: SheetWindow;
  private hasRing = false;
  protected readonly ground: Mesh<BufferGeometry, MeshBasicMaterial>;

  /** A figure whose animation is missing in `anims` stands idle. */
  constructor(
    sheet: Texture,
    height: number,
    private readonly anims: Anims,
    private readonly footing = boardFooting(height),
  ) {
    this.window = new SheetWindow(sheet);
    const material = new MeshBasicMaterial({
      map: this.window.texture,
      transparent: true,
      alphaTest: 0.5,
      side: DoubleSide,
      forceSinglePass: true,
    });
    this.mesh = new Mesh(quad(footing.sink), material);
    this.height = height;
    this.mesh.renderOrder = 2;
    this.ground = new Mesh(
      ground(footing, false),
      new MeshBasicMaterial({ vertexColors: true, transparent: true, depthWrite: false }),
    );
    this.parts.push(this.ground, this.mesh);
    this.root.add(...this.parts);
    joinCrowds(this);
  }

  /** Height in world units. */
  get height(): number {
    return this.mesh.scale.y;
  }

  set height(height: number) {
    this.mesh.scale.setScalar(height);
  }

  get anim(): FigureAnim {
    return this.doing;
  }

  /** Whether the current animation has been shown once. */
  get done(): boolean {
    return this.animT >= this.length;
  }

  play(anim: FigureAnim, restart = false): void {
    if (anim === this.doing && !restart) return;
    this.doing = anim;
    this.animT = 0;
  }

  /** Gives the figure's ring this colour; null removes the ring. */
  setRing(colour: ColorRepresentation | null): void {
    const ringed = colour !== null;
    if (ringed !== this.ringed) this.ground.geometry = ground(this.footing, ringed);
    if (ringed) this.ground.material.color.set(colour);
    this.hasRing = ringed;
  }

  get ringed(): boolean {
    return this.hasRing;
  }

  /** Call it once a frame, with the camera's yaw. */
  update(dt: number, camera: Camera, yaw: number): void {
    this.animT += dt;
    if (this.doing === "fight" && this.done) this.play("idle");
    this.row = facingRow(this.facing.x, this.facing.y, yaw);
    this.window.show(frameAt(this.anims, this.doing, this.animT), this.row);
    this.mesh.quaternion.copy(camera.quaternion);
    this.mesh.position.y = this.hop;
    this.nearness = toCamera.set(0, 0, 1).applyQuaternion(camera.quaternion).dot(this.root.position);
    this.applyFade();
  }

  dispose(): void {
    this.root.removeFromParent();
    this.window.texture.dispose();
    this.mesh.material.dispose();
    this.ground.material.dispose();
  }

  /** Seconds that the current animation takes. */
  protected get length(): number {
    return stripSeconds(stripOf(this.anims, this.doing));
  }

  protected showSheet(sheet: Texture): void {
    this.window.texture.dispose();
    this.window = new SheetWindow(sheet);
    this.mesh.material.map = this.window.texture;
  }

  private applyFade(): void {
    const { material } = this.mesh;
    if (material.opacity === this.fade) return;
    material.opacity = this.fade;
    material.alphaTest = this.fade < 1 ? 0.01 : 0.5;
    this.ground.material.opacity = this.fade;
  }
}
