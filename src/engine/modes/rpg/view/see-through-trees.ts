// Thins out the crowns of trees that hide the hero, a monster or an item on the ground.
import { Box3, Material, Mesh, type Object3D, Vector3 } from "three";
import { damp } from "../../../core/maths";
import type { Valley } from "../rules/valley-record";
import { RPG_GROUND_Y } from "../rules/world";

/** Trees farther from the camera's target than this are out of the picture. */
const SEEN = 22;
const LOOK_EVERY = 0.15;
/** The opacity of a crown that hides somebody. */
const THIN = 0.3;
const FADE_RATE = 8;
/** The part of a figure or an item that has to stay visible: half its width, and the height of its middle above the
 * ground. */
const FIGURE = { half: 0.35, height: 0.5 };
const THING = { half: 0.1, height: 0.25 };
/** Trees that stand still are drawn together. This move is too small to see, but makes the host draw the tree alone. */
const STEP_OUT = 1e-4;

interface Tree {
  readonly root: Object3D;
  readonly middle: Vector3;
  readonly radius: number;
  /** The tree's own material. It gets one when it first hides somebody. */
  leaves: Material | null;
  hides: boolean;
}

export class SeeThroughTrees {
  private readonly trees: readonly Tree[];
  private readonly toCamera = new Vector3();
  private readonly off = new Vector3();
  private wait = 0;

  constructor(
    private readonly valley: Valley,
    trees: readonly Object3D[],
  ) {
    const box = new Box3();
    const size = new Vector3();
    this.trees = trees.map((root) => {
      box.setFromObject(root).getSize(size);
      const radius = (size.x + size.z) / 4;
      const middle = box.getCenter(new Vector3()).setY(box.max.y - radius);
      return { root, middle, radius, leaves: null, hides: false };
    });
  }

  /** `yaw` and `pitch` are the camera's angles, and `focus` is its target. */
  update(dt: number, yaw: number, pitch: number, focus: Vector3): void {
    this.wait -= dt;
    const looks = this.wait <= 0;
    if (looks) {
      this.wait = LOOK_EVERY;
      const flat = Math.cos(pitch);
      this.toCamera.set(Math.sin(yaw) * flat, Math.sin(pitch), Math.cos(yaw) * flat);
    }
    for (const tree of this.trees) {
      if (looks) tree.hides = tree.middle.distanceTo(focus) < SEEN && this.hidesAny(tree);
      if (tree.hides) tree.leaves ??= ownLeaves(tree.root);
      if (tree.leaves) tree.leaves.opacity = damp(tree.leaves.opacity, tree.hides ? THIN : 1, FADE_RATE, dt);
    }
  }

  dispose(): void {
    for (const { leaves } of this.trees) leaves?.dispose();
  }

  private hidesAny(tree: Tree): boolean {
    const { loot, units } = this.valley;
    for (const { dead, x, z } of units) if (!dead && this.covers(tree, x, z, FIGURE)) return true;
    for (const { x, z } of loot) if (this.covers(tree, x, z, THING)) return true;
    return false;
  }

  /** Answers whether the line from this place to the camera leads through the crown. */
  private covers({ middle, radius }: Tree, x: number, z: number, { half, height }: typeof FIGURE): boolean {
    const { off, toCamera } = this;
    off.set(middle.x - x, middle.y - RPG_GROUND_Y - height, middle.z - z);
    const along = off.dot(toCamera);
    return along > 0 && off.lengthSq() - along * along < (radius + half) ** 2;
  }
}

/** Leaves out pixels in an even pattern. The tree's shadow stays whole. */
const THINNING = /* glsl */ `
  #include <clipping_planes_fragment>
  ivec2 cell = ivec2(gl_FragCoord.xy) & 3;
  float order = float((cell.x & 1) * 8 + (cell.y & 1) * 4 + (cell.x >> 1) * 2 + (cell.y >> 1)) / 16.0;
  if (order >= opacity) discard;
`;

/** Gives the tree a material of its own, whose opacity thins it out. */
function ownLeaves(root: Object3D): Material | null {
  let own: Material | null = null;
  root.traverse((part) => {
    if (!(part instanceof Mesh) || !(part.material instanceof Material)) return;
    own ??= thinning(part.material.clone());
    part.material = own;
  });
  root.position.y += STEP_OUT;
  return own;
}

function thinning(material: Material): Material {
  material.onBeforeCompile = (shader) => {
    shader.fragmentShader = shader.fragmentShader.replace("#include <clipping_planes_fragment>", THINNING);
  };
  material.customProgramCacheKey = () => "thinning";
  return material;
}
