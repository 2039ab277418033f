// A whole mouth, one unit a centimetre: puts its parts together, moves the jaw, and knows each part by its id.
import {
  BackSide,
  Color,
  Float32BufferAttribute,
  Group,
  Mesh,
  MeshBasicMaterial,
  type Scene,
  SphereGeometry,
  type Texture,
  Vector3,
  type Vector3Tuple,
  type WebGLRenderer,
  type WebGLRenderTarget,
} from "three";
import { drawsBrightLight } from "../../../assets/light-target";
import { clamp, damp } from "../../../core/maths";
import type { DirtLayer } from "../dirt/dirt-kinds";
import { DirtLayers } from "../dirt/dirt-layers";
import { prune } from "../dirt/pruning";
import { LOWER, UPPER } from "./arches";
import { buildBraces, spot } from "./braces";
import { Face } from "./face";
import { gumShape, palateShape, tongueShape, uvulaShape } from "./inner-shapes";
import { type JoinedPieces, joinPieces } from "./joined-pieces";
import { MouthLights, studioReflections } from "./lights";
import { smoothstep } from "./noise";
import { type MouthDetail, type MouthOptions, mouthDetail, withKnownStyle } from "./options";
import { buildFood, paintDirt, paintLingual } from "./seeding";
import { Teeth } from "./teeth";
import { Tissues } from "./tissues";
import { addTreatmentRoom } from "./treatment-room";
import { Water } from "./water";

/** The jaw turns about this point, above and behind the last molars. */
const JAW_PIVOT = new Vector3(0, 0.9, -8);
const JAW_ANGLE = 0.42;
const PRUNE_REACH = 0.1;
const INNER_PLACES = [-4.2, -2.8, -1.4, 0, 1.4, 2.8, 4.2];

/** A problem painted on one part, in the part's own space. */
export interface MouthSpot {
  readonly part: string;
  readonly layer: DirtLayer;
  readonly p: Vector3Tuple;
  readonly r: number;
  readonly a: number;
}

export interface MouthSetting {
  /** What the mouth is drawn with. It is null where a level is played without a page. */
  readonly drawn: {
    readonly renderer: WebGLRenderer;
    readonly scene: Scene;
    readonly sky: string;
    /** The bands of light of the flat styles. */
    readonly toon: Texture;
  } | null;
  readonly coarsePointer: boolean;
  readonly viewpoints: readonly Vector3[];
  readonly spots: readonly MouthSpot[];
  readonly hasMirror: boolean;
  /** How wide the level ever opens the mouth. */
  readonly widest: number;
}

export class Mouth {
  readonly options: MouthOptions;
  readonly group = new Group();
  readonly paint = new DirtLayers();
  /** Teeth, gums and tongue by the ids that levels use. */
  readonly parts = new Map<string, Mesh>();
  readonly water: Water;
  open = 0;
  /** What the patient looks at, in the space of the head. */
  private readonly watched = new Vector3();
  private target = 0;
  private builtOpen = -1;
  private readonly jaw = new Group();
  private readonly detail: MouthDetail;
  private readonly tissues: Tissues;
  private readonly lights: MouthLights;
  private readonly teeth: Teeth;
  private readonly face: Face;
  private joined: readonly JoinedPieces[] = [];
  /** What lies round and behind the face. */
  private readonly surroundings = new Group();
  private reflections: WebGLRenderTarget | null = null;
  /** The dirt's version for which the lamp's shadows were drawn. */
  private shadowVersion = -1;

  constructor(
    wanted: MouthOptions,
    private readonly setting: MouthSetting,
  ) {
    const { drawn } = setting;
    const options = withKnownStyle(wanted);
    this.options = options;
    this.detail = mouthDetail(options.style, setting.coarsePointer);
    if (drawn && options.style === "real" && drawsBrightLight(drawn.renderer)) {
      this.reflections = studioReflections(drawn.renderer);
      drawn.scene.environment = this.reflections.texture;
    }
    this.tissues = new Tissues(options, this.reflections?.texture ?? null, drawn?.toon ?? null);
    this.group.add(this.jaw, this.surroundings);
    this.lights = new MouthLights(options.style, this.reflections !== null, this.group, this.jaw);
    this.teeth = new Teeth(this.group, this.jaw, options, this.detail, this.tissues, this.paint);
    for (const { id, mesh } of this.teeth.records) this.parts.set(id, mesh);
    const parents = { upper: this.group, lower: this.jaw };
    if (options.braces === "place" || options.braces === "remove") {
      buildBraces(this.teeth.records, options, parents, this.tissues, this.paint);
    }
    const tongue = this.buildInside();
    this.face = new Face(this.group, this.surroundings, options, this.detail, this.tissues, this.paint);
    if (drawn) {
      this.buildBackdrop(drawn.sky);
      if (options.style === "cartoon") addTreatmentRoom(this.surroundings, drawn.sky, this.tissues);
    }
    buildFood(options, parents, this.tissues, this.paint);
    if (options.auto) {
      paintDirt(this.teeth.records, tongue, options, this.paint);
      if (options.lingual > 0) paintLingual(this.teeth.records, options, this.paint);
    }
    // The jaw's parts were placed with the mouth closed; here they become its own.
    for (const child of this.jaw.children) child.position.sub(JAW_PIVOT);
    this.jaw.position.copy(JAW_PIVOT);
    this.water = new Water(this.jaw, JAW_PIVOT.y, JAW_PIVOT.z);
    this.pruneUnseen();
    for (const painted of setting.spots) this.applySpot(painted);
    this.paint.finish();
    if (drawn) {
      this.joined = joinPieces([this.group, this.jaw, this.surroundings], this.tissues.plainMaterials);
    }
    this.setOpenAtOnce(options.startOpen ? 1 : 0);
  }

  get moving(): boolean {
    return Math.abs(this.open - this.target) > 0.001;
  }

  get bleeding(): boolean {
    return this.teeth.bleeding;
  }

  setOpen(share: number): void {
    this.target = clamp(share, 0, 1);
  }

  setOpenAtOnce(share: number): void {
    this.setOpen(share);
    this.open = this.target;
    this.pose();
    this.face.setTrees(true);
  }

  /** Lets the patient's eyes follow a point of the world. */
  watch(at: Vector3): void {
    this.group.worldToLocal(this.watched.copy(at));
  }

  /** Moves the jaw and draws shadows again where needed. `toolMoved` tells whether something else stands in the lamp's
   * light. */
  update(dt: number, toolMoved = false): void {
    this.face.update(dt, this.open, this.watched);
    const flies = this.teeth.update(dt);
    const moves = this.moving;
    if (moves) {
      this.face.setTrees(false);
      this.open = damp(this.open, this.target, 3.2, dt);
      if (Math.abs(this.target - this.open) < 0.003) this.open = this.target;
      if (Math.abs(this.open - this.builtOpen) >= 0.002 || !this.moving) this.pose();
      this.paint.version++;
    }
    if (!this.moving) this.face.setTrees(true);
    this.tissues.whiten(this.paint.cleaned);
    if (!flies && !moves && !toolMoved && this.paint.version === this.shadowVersion) return;
    this.shadowVersion = this.paint.version;
    for (const pieces of this.joined) pieces.update();
    this.lights.redrawShadows();
  }

  /** Draws again what a lost graphics context took. The renderer brings back only what it draws in every frame. */
  restore(): void {
    const { drawn } = this.setting;
    if (drawn && this.reflections) {
      this.reflections.dispose();
      this.reflections = studioReflections(drawn.renderer);
      drawn.scene.environment = this.reflections.texture;
      this.tissues.reflect(this.reflections.texture);
    }
    this.lights.redrawShadows();
  }

  partOf(mesh: Mesh): string {
    const { part } = mesh.userData;
    return typeof part === "string" ? part : "";
  }

  /** Tells whether a mesh is the face or a lip. All else lies behind them. */
  isSkin(mesh: Mesh): boolean {
    return this.face.has(mesh);
  }

  applySpot({ a, layer, p, part, r }: MouthSpot): void {
    const mesh = this.parts.get(part);
    if (!mesh) return;
    const centre = new Vector3(...p);
    const radius = Math.max(0.03, r);
    this.paint.setLayer(mesh, layer, (at) => a * spot(at.distanceTo(centre) / radius, 1.5));
  }

  /** Gives the place from which the dental mirror looks at a point: it lies towards the middle of the mouth. */
  mirrorPose(point: Vector3): { pos: Vector3; look: Vector3 } {
    this.group.updateMatrixWorld(true);
    const at = this.group.worldToLocal(point.clone());
    const lower = this.jaw.localToWorld(new Vector3(0, 0.2, -0.3).sub(JAW_PIVOT));
    const middle = (0.05 + this.group.worldToLocal(lower).y) / 2;
    const back = new Vector3(-at.x, 0, -2.9 - at.z);
    if (back.lengthSq() < 0.01) back.set(0, 0, -1);
    const pos = at.clone().addScaledVector(back.normalize(), 1.55);
    pos.y = at.y + (middle - at.y) * 0.55;
    return { pos: this.group.localToWorld(pos), look: point.clone() };
  }

  /** Hides what a mirror can't show, or shows it again. The face covers its surroundings, and from `within` the mouth its
   * walls cover the face too. */
  showOutside(shown: boolean, within: boolean): void {
    this.surroundings.visible = shown;
    this.face.skin.visible = shown || !within;
  }

  /** Gives the places from which the mirror can look at the teeth. */
  innerViews(): Vector3[] {
    this.group.updateMatrixWorld(true);
    return INNER_PLACES.flatMap((far) => {
      const upper = UPPER.curve.at(far);
      const lower = LOWER.curve.at(far);
      return [
        this.group.localToWorld(upper.p.addScaledVector(upper.out, -1.5).setY(-0.9)),
        this.jaw.localToWorld(lower.p.addScaledVector(lower.out, -1.5).setY(1).sub(JAW_PIVOT)),
      ];
    });
  }

  dispose(): void {
    this.paint.dispose();
    const scene = this.setting.drawn?.scene;
    if (scene && this.reflections && scene.environment === this.reflections.texture) scene.environment = null;
    this.reflections?.dispose();
    this.lights.dispose();
    this.water.dispose();
    this.group.removeFromParent();
    this.group.traverse((object) => {
      if (object instanceof Mesh) object.geometry.dispose();
    });
    this.tissues.dispose();
  }

  private pose(): void {
    this.builtOpen = this.open;
    this.jaw.rotation.x = this.open * JAW_ANGLE;
    this.face.reshape(this.open);
    // Rays go through the mouth before it is first drawn, so its matrices are needed now.
    this.group.updateMatrixWorld(true);
  }

  private buildInside(): Mesh {
    const { detail, group, jaw, paint, parts, tissues } = this;
    const addPart = (id: string, mesh: Mesh) => {
      mesh.userData.part = id;
      parts.set(id, mesh);
      paint.add(mesh, { sensitive: true });
      return mesh;
    };
    const gum = tissues.of("gum", true);
    // Gums are thinner than a cartoon's outline is wide, so theirs would come through as dots.
    addPart("gengivaCima", tissues.mesh(gumShape(UPPER, detail), gum, group)).clear();
    addPart("gengivaBaixo", tissues.mesh(gumShape(LOWER, detail), gum, jaw)).clear();
    const { geometry, hook } = palateShape(detail);
    const palate = tissues.mesh(geometry, tissues.of("palate"), group);
    const uvula = tissues.mesh(uvulaShape(), tissues.of("uvula"), group);
    uvula.position.set(0, hook[0] - 0.55, hook[1] + 0.15);
    for (const mesh of [palate, uvula]) paint.add(mesh, { sensitive: true, blocker: true });
    const tongue = tissues.mesh(tongueShape(detail), tissues.of("tongue", true), jaw);
    tongue.position.set(0, -0.9, -3.55);
    return addPart("lingua", tongue);
  }

  /** Puts a shell in the level's sky colour behind the head, so that one doesn't see skin on brown. */
  private buildBackdrop(sky: string): void {
    const geometry = new SphereGeometry(45, 24, 16);
    const positions = geometry.getAttribute("position");
    const low = new Color(sky);
    const high = low.clone().lerp(new Color("#ffffff"), 0.55);
    const color = new Color();
    const colors: number[] = [];
    for (let i = 0; i < positions.count; i++) {
      color.copy(low).lerp(high, smoothstep(-20, 30, positions.getY(i)));
      colors.push(color.r, color.g, color.b);
    }
    geometry.setAttribute("color", new Float32BufferAttribute(colors, 3));
    const material = this.tissues.keep(
      new MeshBasicMaterial({ vertexColors: true, side: BackSide, fog: false, depthWrite: false }),
    );
    const shell = new Mesh(geometry, material);
    shell.renderOrder = -2;
    shell.raycast = () => {};
    this.surroundings.add(shell);
  }

  /** Removes dirt that can't be seen with the jaw as wide open as the level ever opens it. */
  private pruneUnseen(): void {
    const { hasMirror, viewpoints, widest } = this.setting;
    if (viewpoints.length === 0) return;
    this.setOpenAtOnce(widest);
    prune(this.paint, hasMirror ? [...viewpoints, ...this.innerViews()] : viewpoints, PRUNE_REACH);
    this.face.setTrees(false);
  }
}
