// What shows a voxel figure: one mesh for the whole animal, drawn in one call, whose bones are the figure's joints.
import {
  BackSide,
  type Bone,
  type BufferGeometry,
  type ColorRepresentation,
  Float32BufferAttribute,
  type Material,
  Matrix4,
  MeshBasicMaterial,
  type Object3D,
  Skeleton,
  SkinnedMesh,
  Sphere,
  Uint16BufferAttribute,
  Vector3,
} from "three";
import { mergeGeometries } from "three/addons/utils/BufferGeometryUtils.js";
import type { CharShape } from "./char-shape";

/** How much larger a part's outline is than the part itself, as a share. */
const OUTLINE = 0.08;
export const LINE_COLOUR = "#2b1a2e";

/** The look of an outline that counts as being this far behind its figure, in world units. So it goes round the whole
 * figure, and not round a muzzle before the face or an ear before the body. */
export function outlineMaterial(color: ColorRepresentation, behind: number): MeshBasicMaterial {
  const material = new MeshBasicMaterial({ color, side: BackSide });
  material.onBeforeCompile = (shader) => {
    shader.uniforms.behind = { value: behind };
    shader.vertexShader = `uniform float behind;\n${shader.vertexShader}`.replace(
      "#include <project_vertex>",
      `#include <project_vertex>
      vec4 farther = projectionMatrix * (mvPosition - vec4(0.0, 0.0, behind, 0.0));
      gl_Position.z = farther.z / farther.w * gl_Position.w;`,
    );
  };
  return material;
}

/** The dark line round a figure that stands alone. All of them share it. It is near enough to the figure to part its arms
 * from its body. */
const LINE = outlineMaterial(LINE_COLOUR, 0.1);

/** Made once for each shape, and kept for as long as the page is open. */
const bodies = new Map<CharShape, BufferGeometry>();
const outlines = new Map<CharShape, BufferGeometry>();
const middle = new Vector3();

/** Ties all corners of a geometry to one bone. */
export function hangOn(geometry: BufferGeometry, bone: number): BufferGeometry {
  const { count } = geometry.getAttribute("position");
  const only = (value: number) => Array.from({ length: 4 * count }, (_, i) => (i % 4 === 0 ? value : 0));
  geometry.setAttribute("skinIndex", new Uint16BufferAttribute(only(bone), 4));
  return geometry.setAttribute("skinWeight", new Float32BufferAttribute(only(1), 4));
}

/** Merges the parts into one geometry. Each part follows the bone that has the part's place in the list. */
function mergeParts(parts: readonly (BufferGeometry | null)[], grown = 0): BufferGeometry {
  return mergeGeometries(
    parts.flatMap((part, bone) => {
      if (!part) return [];
      const geometry = part.clone();
      geometry.computeBoundingBox();
      geometry.boundingBox!.getCenter(middle).multiplyScalar(-grown);
      geometry.scale(1 + grown, 1 + grown, 1 + grown).translate(middle.x, middle.y, middle.z);
      return hangOn(geometry, bone);
    }),
  );
}

/** The body's geometry, which all figures of the shape share. */
export function bodyOf(shape: CharShape): BufferGeometry {
  let body = bodies.get(shape);
  if (!body) {
    body = mergeParts([...shape.joints, ...shape.lids].map(({ geometry }) => geometry));
    bodies.set(shape, body);
  }
  return body;
}

/** The outline's geometry, which has no eyelids. */
export function outlineOf(shape: CharShape): BufferGeometry {
  let outline = outlines.get(shape);
  if (!outline) {
    outline = mergeParts(
      shape.joints.map(({ geometry }) => geometry),
      OUTLINE,
    );
    outlines.set(shape, outline);
  }
  return outline;
}

export class CharSkin {
  readonly skeleton: Skeleton;
  /** The drawn mesh. Hide it where something else draws the figure. */
  readonly body: SkinnedMesh;

  /** `bones` are those of the shape's joints, followed by those of its eyelids. `height` is in the parent's units. */
  constructor(parent: Object3D, shape: CharShape, bones: Bone[], height: number, material: Material) {
    // The corners of each part are given relative to its own bone, so the bones need no inverse matrices.
    this.skeleton = new Skeleton(
      bones,
      bones.map(() => new Matrix4()),
    );
    this.body = new SkinnedMesh(bodyOf(shape), material);
    this.body.bind(this.skeleton, new Matrix4());
    // The sphere has room for raised arms and a long tail.
    this.body.boundingSphere = new Sphere(new Vector3(0, height / 2, 0), height);
    this.body.castShadow = true;
    parent.add(this.body);
  }

  /** Draws a dark line round the figure, so that it stands out from ground of its own colour. */
  drawOutline(shape: CharShape): void {
    const line = new SkinnedMesh(outlineOf(shape), LINE);
    line.bind(this.skeleton, new Matrix4());
    line.boundingSphere = this.body.boundingSphere;
    this.body.parent!.add(line);
  }

  /** Frees what this skin has made. The material belongs to whoever passed it. */
  dispose(): void {
    this.skeleton.dispose();
  }
}
