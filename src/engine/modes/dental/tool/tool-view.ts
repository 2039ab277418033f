// What one sees of the tool: its model at the pointer, a ring on the mouth, a wire round a block.
import {
  BoxGeometry,
  type Camera,
  DoubleSide,
  EdgesGeometry,
  Group,
  LineBasicMaterial,
  LineSegments,
  Mesh,
  MeshBasicMaterial,
  Quaternion,
  RingGeometry,
  type Scene,
  Vector3,
} from "three";
import { PixelTool } from "./pixel-tool";
import type { PointerTool } from "./pointer-tool";
import { ToolModel } from "./tool-models";

const SCRUBBERS = new Set(["brush", "sponge", "polisher"]);
const UP = new Vector3(0, 1, 0);
const FORWARD = new Vector3(0, 0, 1);
const LEAN = new Vector3(0.25, 0.35, 0);
/** How much larger a tool is on a tooth of blocks, where it is drawn in coarse pixels. */
const ON_BLOCKS = 1.5;
/** On blocks, a handle that points straight at the eye would look like a stump, so it keeps this share of its length. */
const SHORTEST = 0.45;

export class ToolView {
  readonly pos = new Vector3();
  readonly root = new Group();
  private models: ToolModel[] = [];
  private pixels: PixelTool | null = null;
  private readonly wire = new LineSegments(
    new EdgesGeometry(new BoxGeometry(1.04, 1.04, 1.04)),
    new LineBasicMaterial({ transparent: true, opacity: 0.85, depthTest: false }),
  );
  private readonly ring = new Mesh(
    new RingGeometry(0.8, 1, 32),
    new MeshBasicMaterial({
      transparent: true,
      opacity: 0.8,
      depthTest: false,
      side: DoubleSide,
      // Otherwise the ring would be drawn twice, once for each side.
      forceSinglePass: true,
      toneMapped: false,
    }),
  );
  private lift = 0.15;
  private scale = 1;
  private time = 0;
  private readonly handle = new Vector3();
  private readonly toCamera = new Vector3();
  /** The handle's direction on the picture. */
  private readonly seen = new Vector3();
  private readonly fromCamera = new Quaternion();

  constructor(scene: Scene) {
    this.wire.renderOrder = 10;
    this.ring.renderOrder = 11;
    this.wire.raycast = this.ring.raycast = () => {};
    this.root.add(this.wire, this.ring);
    scene.add(this.root);
  }

  load({ surface, tools }: PointerTool, start: Vector3, lift: number, scale: number): void {
    for (const model of this.models) model.dispose();
    this.pixels?.dispose();
    this.pixels = surface ? null : new PixelTool(tools.map(({ model }) => model));
    if (this.pixels) {
      this.pixels.renderOrder = 9;
      this.root.add(this.pixels);
    }
    // On blocks the models stay hidden, and only lead the picture.
    this.models = tools.map(({ model }) => new ToolModel(model));
    for (const { root } of this.models) this.root.add(root);
    this.pos.copy(start);
    this.lift = lift;
    this.scale = scale;
  }

  /** Moves the tool to what the pointer touches. */
  follow({ hit, surfaceHit }: PointerTool): void {
    const touched = surfaceHit ?? hit;
    if (touched) this.pos.copy(touched.point).addScaledVector(touched.normal, this.lift);
  }

  update(dt: number, tool: PointerTool, camera: Camera, works: boolean, visible: boolean): void {
    this.root.visible = visible;
    if (!visible) return;
    this.time += dt;
    const { hit, surfaceHit } = tool;
    const touched = surfaceHit ?? hit;
    const busy = works && touched !== null;
    this.models.forEach(({ root }, i) => {
      root.visible = i === tool.current && !this.pixels;
    });
    const { root, spin } = this.models[tool.current];
    this.toCamera.setFromMatrixPosition(camera.matrixWorld).sub(this.pos).normalize();
    this.handle
      .copy(touched?.normal ?? UP)
      .multiplyScalar(0.5)
      .addScaledVector(this.toCamera, 0.8)
      .add(LEAN)
      .normalize();
    root.quaternion.setFromUnitVectors(UP, this.handle);
    root.scale.setScalar(this.scale);
    root.position.copy(this.pos);
    if (busy) root.translateX(this.stroke(tool.tool.model) * this.scale);
    if (spin) spin.rotation.y += dt * (busy ? 40 : 4);
    this.showCursor(tool);
    if (!this.pixels) return;
    this.seen.copy(this.handle).applyQuaternion(this.fromCamera.copy(camera.quaternion).invert());
    this.seen.setZ(0).clampLength(SHORTEST, 1);
    this.pixels.show(tool.current, this.seen, spin !== null && Math.sin(spin.rotation.y) < 0);
    this.pixels.position.copy(root.position);
    this.pixels.quaternion.copy(camera.quaternion);
    this.pixels.scale.setScalar(this.scale * ON_BLOCKS);
  }

  /** Draws the tool smaller for the mirror, where its handle would hide the tooth. */
  shrink(share: number): void {
    for (const { root } of this.models) root.scale.setScalar(this.scale * share);
  }

  dispose(): void {
    for (const model of this.models) model.dispose();
    this.pixels?.dispose();
    for (const { geometry, material } of [this.wire, this.ring]) {
      geometry.dispose();
      material.dispose();
    }
    this.root.removeFromParent();
  }

  private stroke(model: string): number {
    return SCRUBBERS.has(model) ? Math.sin(this.time * 28) * 0.12 : (Math.random() - 0.5) * 0.04;
  }

  private showCursor(tool: PointerTool): void {
    const { hit, surfaceHit } = tool;
    const opacity = 0.55 + 0.25 * Math.sin(this.time * 8);
    this.ring.visible = surfaceHit !== null;
    this.wire.visible = hit !== null;
    if (surfaceHit) {
      this.ring.position.copy(surfaceHit.point).addScaledVector(surfaceHit.normal, 0.01);
      this.ring.quaternion.setFromUnitVectors(FORWARD, surfaceHit.normal);
      this.ring.scale.setScalar(tool.radius);
    } else if (hit) this.wire.position.copy(hit.cell);
    else return;
    const { material } = surfaceHit ? this.ring : this.wire;
    material.color.set(tool.cursorColor());
    material.opacity = opacity;
  }
}
