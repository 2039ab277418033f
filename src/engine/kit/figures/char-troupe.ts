// Draws voxel figures that act together in few calls: one for all bodies, one for all outlines of one look, one for
// all silhouettes. Each figure keeps its own joints; only the meshes are joined.
import {
  BoxGeometry,
  type BufferAttribute,
  type BufferGeometry,
  Color,
  type ColorRepresentation,
  DataTexture,
  DoubleSide,
  Float32BufferAttribute,
  Group,
  type Material,
  Matrix4,
  MeshLambertMaterial,
  Skeleton,
  SkinnedMesh,
  SRGBColorSpace,
} from "three";
import { mergeGeometries } from "three/addons/utils/BufferGeometryUtils.js";
import type { BlockChar } from "./block-char";
import { type CharShape, charShape } from "./char-shape";
import { bodyOf, hangOn, outlineOf } from "./char-skin";

export interface Actor {
  readonly char: BlockChar;
  readonly band: ColorRepresentation;
  readonly outline: Material | null;
  /** Colour that multiplies the animal's colours, but not its band's. */
  tint: ColorRepresentation;
  /** Whether the figure's silhouette shows too. */
  shines: boolean;
  /** Below 1 the figure is see-through and has no outline. */
  opacity: number;
}

const BYTES = 4;
const UNMOVED = new Matrix4();
const colour = new Color();

/** A see-through figure is drawn with holes, more of them the clearer it is. Blended colours would have to be drawn in
 * the order of their distance. */
const SIFT = /* glsl */ `
  ivec2 cell = ivec2(gl_FragCoord.xy) & 3;
  int place = ((cell.x ^ cell.y) & 1) * 8 + (cell.x & 1) * 4 + ((cell.x ^ cell.y) >> 1) * 2 + (cell.x >> 1);
  if (diffuseColor.a < (float(place) + 0.5) / 16.0) discard;
`;

let bandGeometry: BufferGeometry | undefined;

/** The geometry of a band round the chest with a patch at the shoulder. */
function teamBand(): BufferGeometry {
  bandGeometry ??= mergeGeometries([
    new BoxGeometry(6.4, 1.3, 4.4).translate(0, 3.4, 0),
    new BoxGeometry(1.8, 1, 2).translate(-3.7, 3.2, 0),
  ]);
  return bandGeometry;
}

/** The joints of all figures in one list. The joints of a hidden figure are shrunk to nothing. */
class TroupeSkeleton extends Skeleton {
  constructor(
    private readonly actors: readonly Actor[],
    private readonly sees: (actor: Actor) => boolean,
  ) {
    const bones = actors.flatMap(({ char }) => char.skin.skeleton.bones);
    super(
      bones,
      bones.map(() => UNMOVED),
    );
  }

  override update(): void {
    super.update();
    let from = 0;
    for (const actor of this.actors) {
      const to = from + 16 * actor.char.skin.skeleton.bones.length;
      if (!this.sees(actor)) this.boneMatrices!.fill(0, from, to);
      from = to;
    }
  }
}

/** The textures of all shapes, one below the other, with a white line at the end. */
function stackCoats(shapes: readonly CharShape[]): DataTexture {
  const coats = shapes.map(({ texture }) => texture.image as { data: Uint8Array; width: number });
  const size = coats[0].data.length;
  const { width } = coats[0];
  const pixels = new Uint8Array(coats.length * size + width * BYTES).fill(255);
  for (const [i, { data }] of coats.entries()) pixels.set(data, i * size);
  const texture = new DataTexture(pixels, width, pixels.length / width / BYTES);
  texture.colorSpace = SRGBColorSpace;
  texture.needsUpdate = true;
  return texture;
}

/** A copy of the geometry for a figure whose joints begin at `first` in the list of all joints. */
function onJoints(geometry: BufferGeometry, first: number): BufferGeometry {
  const moved = geometry.clone();
  const joints = moved.getAttribute("skinIndex");
  for (let i = 0; i < joints.count; i++) joints.setX(i, joints.getX(i) + first);
  return moved;
}

function paint(
  geometry: BufferGeometry,
  from: number,
  count: number,
  look: ColorRepresentation,
  opacity: number,
): void {
  const colours = geometry.getAttribute("color") as BufferAttribute;
  const { r, g, b } = colour.set(look);
  for (let i = from; i < from + count; i++) colours.setXYZW(i, r, g, b, opacity);
  colours.addUpdateRange(4 * from, 4 * count);
  colours.needsUpdate = true;
}

export class CharTroupe extends Group {
  private readonly bodies: SkinnedMesh<BufferGeometry, MeshLambertMaterial>;
  private readonly silhouettes: SkinnedMesh;
  private readonly meshes: SkinnedMesh[] = [];
  /** The place of each figure's first joint in the list of all joints. */
  private readonly joints: readonly number[];
  private readonly tints: ColorRepresentation[];
  private readonly opacities: number[];
  /** The place of the first band's corners, and how many corners each band has. Bands follow one another. */
  private readonly bands = { from: 0, count: 0 };

  /** Add it to the scene after the figures, at the same place. The figures still belong to whoever made them. */
  constructor(
    private readonly actors: readonly Actor[],
    silhouette: Material,
  ) {
    super();
    let joints = 0;
    this.joints = actors.map(({ char }) => {
      char.skin.body.visible = false;
      joints += char.skin.skeleton.bones.length;
      return joints - char.skin.skeleton.bones.length;
    });
    this.tints = actors.map(() => "#ffffff");
    this.opacities = actors.map(() => 1);
    const seen = new TroupeSkeleton(actors, ({ char }) => char.root.visible);
    this.bodies = this.buildBodies(seen);
    const solid = new TroupeSkeleton(actors, ({ char, opacity }) => opacity === 1 && char.root.visible);
    for (const look of new Set(actors.map(({ outline }) => outline))) {
      if (look)
        this.join(
          this.shapes((actor) => actor.outline === look, outlineOf),
          look,
          solid,
        );
    }
    const shining = new TroupeSkeleton(actors, ({ char, shines }) => shines && char.root.visible);
    this.silhouettes = this.join(
      this.shapes(() => true, bodyOf),
      silhouette,
      shining,
    );
    this.silhouettes.renderOrder = 20;
  }

  /** The renderer calls this before each picture. */
  override updateMatrixWorld(force?: boolean): void {
    const { actors, bands, bodies, opacities, silhouettes, tints } = this;
    silhouettes.visible = false;
    let from = 0;
    for (let i = 0; i < actors.length; i++) {
      const { band, char, opacity, shines, tint } = actors[i];
      silhouettes.visible ||= shines;
      const corners = char.skin.body.geometry.getAttribute("position").count;
      const faded = opacity !== opacities[i];
      if (faded || tint !== tints[i]) paint(bodies.geometry, from, corners, tint, opacity);
      if (faded) paint(bodies.geometry, bands.from + i * bands.count, bands.count, band, opacity);
      tints[i] = tint;
      opacities[i] = opacity;
      from += corners;
    }
    super.updateMatrixWorld(force);
  }

  override dispose(): void {
    super.dispose();
    this.removeFromParent();
    this.bodies.material.map!.dispose();
    this.bodies.material.dispose();
    for (const { geometry, skeleton } of this.meshes) {
      geometry.dispose();
      skeleton.dispose();
    }
  }

  private shapes(
    takes: (actor: Actor) => boolean,
    shapeOf: (shape: CharShape) => BufferGeometry,
  ): BufferGeometry[] {
    return this.actors.flatMap((actor, i) =>
      takes(actor) ? onJoints(shapeOf(charShape(actor.char.sheet)), this.joints[i]) : [],
    );
  }

  /** The geometry holds first all animals, then all bands. */
  private buildBodies(skeleton: Skeleton): SkinnedMesh<BufferGeometry, MeshLambertMaterial> {
    const { actors, joints } = this;
    const shapes = actors.map(({ char }) => charShape(char.sheet));
    const coats = [...new Set(shapes)];
    const map = stackCoats(coats);
    const { height: rows } = coats[0].texture.image as { height: number };
    const animals = this.shapes(() => true, bodyOf);
    for (const [i, animal] of animals.entries()) {
      const above = rows * coats.indexOf(shapes[i]);
      const uv = animal.getAttribute("uv");
      for (let at = 0; at < uv.count; at++) uv.setY(at, (uv.getY(at) * rows + above) / map.image.height);
    }
    const bands = shapes.map((shape, i) => {
      const band = hangOn(
        teamBand().clone(),
        joints[i] + shape.joints.findIndex(({ name }) => name === "torso"),
      );
      const uv = band.getAttribute("uv");
      for (let at = 0; at < uv.count; at++) uv.setXY(at, 0.5, 1 - 0.5 / map.image.height);
      return band;
    });
    const geometry = mergeGeometries([...animals, ...bands]);
    const corners = geometry.getAttribute("position").count;
    geometry.setAttribute("color", new Float32BufferAttribute(new Float32Array(4 * corners).fill(1), 4));
    const { count } = bands[0].getAttribute("position");
    this.bands.count = count;
    this.bands.from = corners - actors.length * count;
    for (const [i, { band }] of actors.entries())
      paint(geometry, this.bands.from + i * count, count, band, 1);
    const look = new MeshLambertMaterial({ map, alphaTest: 0.5, side: DoubleSide, vertexColors: true });
    look.onBeforeCompile = (shader) => {
      shader.fragmentShader = shader.fragmentShader.replace("#include <alphatest_fragment>", SIFT);
    };
    const mesh = this.joinMesh(geometry, look, skeleton);
    mesh.castShadow = true;
    return mesh;
  }

  private join(shapes: BufferGeometry[], look: Material, skeleton: Skeleton): SkinnedMesh {
    return this.joinMesh(mergeGeometries(shapes), look, skeleton);
  }

  private joinMesh<Look extends Material>(
    geometry: BufferGeometry,
    look: Look,
    skeleton: Skeleton,
  ): SkinnedMesh<BufferGeometry, Look> {
    const mesh = new SkinnedMesh(geometry, look);
    mesh.bind(skeleton, UNMOVED);
    // The figures run about while the mesh stays in its place, so the renderer can't tell whether they are in sight.
    mesh.frustumCulled = false;
    this.meshes.push(mesh);
    this.add(mesh);
    return mesh;
  }
}
