// Small props made of coloured boxes: trees, flowers, grass, clouds, rocks, and pictures with a thickness.
import {
  BoxGeometry,
  CanvasTexture,
  Color,
  type ColorRepresentation,
  DodecahedronGeometry,
  InstancedMesh,
  type Material,
  Matrix4,
  Mesh,
  NearestFilter,
  SRGBColorSpace,
  type Texture,
} from "three";
import { artPixels, artTexture, toonMaterial } from "../assets/art";
import { lastingPen } from "../assets/lasting-canvas";
import { clamp, lerp } from "../core/maths";
import { anyOf, type Rng } from "../core/random";
import { VISUAL_CONFIG } from "../level/constants";
import { BoxFaces, FACE_NORMALS } from "./box-faces";
import { shareShadowMaterial } from "./instanced-shadows";

/** The shape of a box, shared by all instanced meshes. */
const UNIT_BOX = new BoxGeometry(1, 1, 1);

const BOX_NUMBERS = 9;
const colors = new Map<ColorRepresentation, Color>();
const tintedTextures = new Map<string, Texture>();

/** A white material for boxes whose colours come with each instance. */
const voxelMaterial = toonMaterial({ color: "#ffffff" });

/** The same with a little light of its own. No side of a box is ever darker than this share of its colour. */
export const gleamingVoxelMaterial = toonMaterial({ color: "#ffffff" });
const GLEAM = 0.75;
gleamingVoxelMaterial.onBeforeCompile = (shader) => {
  shader.fragmentShader = shader.fragmentShader.replace(
    "#include <opaque_fragment>",
    `outgoingLight = max(outgoingLight, ${GLEAM} * diffuseColor.rgb);\n#include <opaque_fragment>`,
  );
};

/** A material for merged boxes, whose colours are stored in the mesh. */
export const mergedVoxelMaterial = toonMaterial({ vertexColors: true });

/** The same for far scenery, which has the colour of the air in it already. Fog would leave only pale shapes of it. */
export const hazyVoxelMaterial = toonMaterial({ vertexColors: true, fog: false });

function parsed(color: ColorRepresentation): Color {
  if (color instanceof Color) return color;
  const known = colors.get(color) ?? new Color(color);
  colors.set(color, known);
  return known;
}

export class VoxelBatch {
  /** The centre, size and colour of each box. */
  private readonly boxes: number[] = [];
  /** Places inside a solid shape. Nothing is drawn there, and neither are the faces toward them. */
  private readonly cores: number[] = [];

  get count(): number {
    return this.boxes.length / BOX_NUMBERS;
  }

  add(
    x: number,
    y: number,
    z: number,
    size: number | readonly [number, number, number],
    color: ColorRepresentation,
  ): void {
    const [sx, sy, sz] = typeof size === "number" ? [size, size, size] : size;
    const { r, g, b } = parsed(color);
    this.boxes.push(x, y, z, sx, sy, sz, r, g, b);
  }

  /** Marks a cube inside a shape as a place into which nobody can see. */
  addCore(x: number, y: number, z: number, size: number): void {
    this.cores.push(x, y, z, size, size, size, 0, 0, 0);
  }

  /** Builds a mesh with one instance for each box. This suits up to a few hundred boxes. */
  build(material: Material = voxelMaterial, shadows = true): InstancedMesh {
    const mesh = new InstancedMesh(UNIT_BOX, material, Math.max(1, this.count));
    const place = new Matrix4();
    const color = new Color();
    const { boxes } = this;
    for (let i = 0, b = 0; b < boxes.length; i++, b += BOX_NUMBERS) {
      place.makeScale(boxes[b + 3], boxes[b + 4], boxes[b + 5]);
      mesh.setMatrixAt(i, place.setPosition(boxes[b], boxes[b + 1], boxes[b + 2]));
      mesh.setColorAt(i, color.setRGB(boxes[b + 6], boxes[b + 7], boxes[b + 8]));
    }
    mesh.count = this.count;
    shareShadowMaterial(mesh);
    mesh.castShadow = mesh.receiveShadow = shadows;
    return mesh;
  }

  /** Builds one mesh without the faces between boxes of the same size. This suits dense shapes. A material that
   * doesn't show the boxes' colours is copied, and the mesh owns the copy. */
  buildCulled(material: Material = mergedVoxelMaterial, shadows = true): Mesh {
    const colored = material.vertexColors ? material : material.clone();
    colored.vertexColors = true;
    const mesh = new Mesh(this.faces().geometry(), colored);
    mesh.castShadow = mesh.receiveShadow = shadows;
    return mesh;
  }

  /** Mixes all colours with another one, as air does with what is far away. */
  fade(color: ColorRepresentation, share: number): void {
    const { r, g, b } = parsed(color);
    const { boxes } = this;
    for (let i = BOX_NUMBERS - 3; i < boxes.length; i += BOX_NUMBERS) {
      boxes[i] = lerp(boxes[i], r, share);
      boxes[i + 1] = lerp(boxes[i + 1], g, share);
      boxes[i + 2] = lerp(boxes[i + 2], b, share);
    }
  }

  faces(): BoxFaces {
    const { boxes, cores } = this;
    const grid = new PlaceGrid([boxes, cores]);
    const faces = new BoxFaces("color");
    for (let i = 0; i < boxes.length; i += BOX_NUMBERS) {
      for (let face = 0; face < 6; face++) {
        if (grid.has(boxes, i, FACE_NORMALS[face])) continue;
        faces.add(face, boxes[i], boxes[i + 1], boxes[i + 2], boxes[i + 3], boxes[i + 4], boxes[i + 5]);
        faces.color(boxes[i + 6], boxes[i + 7], boxes[i + 8]);
      }
    }
    return faces;
  }
}

/** Finds boxes of the same size that lie side by side. Places are counted in quarters of a box's size. */
class PlaceGrid {
  private readonly places = new Map<number, Set<number>>();
  private readonly min = [Infinity, Infinity, Infinity];
  private readonly span = [0, 0, 0];

  constructor(lists: readonly (readonly number[])[]) {
    for (let axis = 0; axis < 3; axis++) {
      let max = -Infinity;
      for (const list of lists) {
        for (let i = 0; i < list.length; i += BOX_NUMBERS) {
          const place = quarters(list, i, axis);
          this.min[axis] = Math.min(this.min[axis], place - 4);
          max = Math.max(max, place + 4);
        }
      }
      this.span[axis] = max - this.min[axis] + 1;
    }
    for (const list of lists) {
      for (let i = 0; i < list.length; i += BOX_NUMBERS) {
        const size = sizeKey(list, i);
        const alike = this.places.get(size) ?? new Set();
        this.places.set(size, alike.add(this.key(list, i, HERE)));
      }
    }
  }

  /** Tells whether a box of the same size touches this side of the box at `i`. */
  has(list: readonly number[], i: number, side: readonly [number, number, number]): boolean {
    return this.places.get(sizeKey(list, i))!.has(this.key(list, i, side));
  }

  /** Gives a place as one number. It is small for a small shape, which makes it quick to find. */
  private key(list: readonly number[], i: number, step: readonly [number, number, number]): number {
    const { min, span } = this;
    const x = quarters(list, i, 0) + 4 * step[0] - min[0];
    const y = quarters(list, i, 1) + 4 * step[1] - min[1];
    const z = quarters(list, i, 2) + 4 * step[2] - min[2];
    return x + span[0] * (y + span[1] * z);
  }
}

const HERE = [0, 0, 0] as const;

function quarters(list: readonly number[], i: number, axis: number): number {
  return Math.round((list[i + axis] / list[i + 3 + axis]) * 4);
}

/** Gives a box's size as one number. Sizes are rounded to 1/64 and must be below 16. */
function sizeKey(list: readonly number[], i: number): number {
  return (
    Math.round(list[i + 3] * 64) + 1024 * (Math.round(list[i + 4] * 64) + 1024 * Math.round(list[i + 5] * 64))
  );
}

export interface VoxelizeOptions {
  /** The edge of one voxel in world units. */
  voxel?: number;
  /** The middle of the picture is at most 2 x maxDepth - 1 voxels thick. */
  maxDepth?: number;
  anchor?: "bottom" | "center";
  tint?: ColorRepresentation;
  /** Changes the colour of a voxel. */
  recolor?: (color: Color) => void;
}

/** Turns a picture into a shape that is thin at the picture's edges and thick in its middle. */
export function voxelizeSprite(artKey: string, options: VoxelizeOptions = {}): InstancedMesh {
  const { voxel = 1 / 32, maxDepth = 3, anchor = "bottom", tint, recolor } = options;
  const { width, height, data } = artPixels(artKey);
  const solid = (x: number, y: number) =>
    x >= 0 && y >= 0 && x < width && y < height && data[(y * width + x) * 4 + 3] > 100;
  const batch = new VoxelBatch();
  const color = new Color();
  const footY = anchor === "bottom" ? height : height / 2;
  for (let y = 0; y < height; y++) {
    for (let x = 0; x < width; x++) {
      if (!solid(x, y)) continue;
      const depth = distanceToRim(solid, x, y, maxDepth);
      const i = (y * width + x) * 4;
      color.setRGB(data[i] / 255, data[i + 1] / 255, data[i + 2] / 255, SRGBColorSpace);
      if (tint !== undefined) color.multiply(parsed(tint));
      recolor?.(color);
      const size = [voxel, voxel, (2 * depth - 1) * voxel] as const;
      batch.add((x - width / 2 + 0.5) * voxel, (footY - y - 0.5) * voxel, 0, size, color);
    }
  }
  return batch.build();
}

/** Gives the distance to the picture's edge in pixels, along rows and columns and at most `most`. */
function distanceToRim(solid: (x: number, y: number) => boolean, x: number, y: number, most: number): number {
  const isInside = (reach: number) =>
    solid(x - reach, y) && solid(x + reach, y) && solid(x, y - reach) && solid(x, y + reach);
  let distance = 1;
  while (distance < most && isInside(distance)) distance++;
  return distance;
}

/** Adds a tree whose foot stands at (x, y, z). */
export function addTree(batch: VoxelBatch, x: number, y: number, z: number, rng: Rng, scale = 1): void {
  const { trunk } = VISUAL_CONFIG.trees;
  const edge = 0.125 * scale;
  const height = Math.round(4 + rng() * 3);
  // The trunk ends inside the crown.
  for (let i = 0; i < height + 2; i++) {
    const color = trunk[(i % 3 === 0 ? 1 : 0) % trunk.length];
    batch.add(x, y + (i + 0.5) * edge, z, [2 * edge, edge, 2 * edge], color);
    if (i === height - 3 && rng() < 0.7) {
      batch.add(x + 1.5 * edge, y + (i + 0.5) * edge, z, edge, trunk.at(-1)!);
    }
  }
  const crown = { x, y: y + height * edge, z, edge };
  const leaves = new Set<number>();
  const shells = 2 + Math.floor(rng() * 3);
  // The first ball is close to the trunk, so that the crown never floats beside it.
  for (let shell = 0; shell < shells; shell++) addShell(batch, crown, leaves, rng, shell === 0 ? 1 / 3 : 1);
}

interface Crown {
  /** The middle of the crown's lowest layers. */
  readonly x: number;
  readonly y: number;
  readonly z: number;
  /** The edge of a leaf. */
  readonly edge: number;
}

/** Adds one of the ragged balls of which a crown is made. Places that already have a leaf are left out. `spread` is how
 * far from the trunk the ball may be, from 0 to 1. */
function addShell(
  batch: VoxelBatch,
  { x, y, z, edge }: Crown,
  leaves: Set<number>,
  rng: Rng,
  spread: number,
): void {
  const { leaf } = VISUAL_CONFIG.trees;
  const cx = (rng() - 0.5) * 6 * spread;
  const cy = 2 + rng() * 3 * spread;
  const cz = (rng() - 0.5) * 6 * spread;
  const radius = 3.4 + rng() * 2.4;
  for (let i = -6; i <= 6; i++) {
    for (let j = -5; j <= 6; j++) {
      for (let k = -6; k <= 6; k++) {
        const distance = Math.sqrt((i - cx) ** 2 + ((j - cy) * 1.15) ** 2 + (k - cz) ** 2);
        const ragged = (rng() - 0.5) * 0.8;
        if (distance > radius + ragged) continue;
        // Large balls are cut off where the crown ends, and closed there, so that the whole crown stays round.
        const outward = Math.sqrt(i * i + (j - 0.5) ** 2 + k * k);
        if (outward > 6.6) continue;
        if (distance < radius - 1.6 && outward < 5.5) {
          batch.addCore(x + i * edge, y + j * edge, z + k * edge, edge);
          continue;
        }
        const place = (i + 8) * 256 + (j + 8) * 16 + k + 8;
        if (leaves.has(place)) continue;
        leaves.add(place);
        // Leaves are lighter near the top and toward the sun.
        const light = (j - cy) / radius - (0.4 * (i - cx)) / radius + (rng() - 0.5) * 0.6;
        const tone = clamp(Math.round(1.6 + 1.8 * light), 0, leaf.length - 1);
        batch.add(x + i * edge, y + j * edge, z + k * edge, edge, leaf[tone]);
      }
    }
  }
}

const PETAL = 1 / 16;

export function addFlower(batch: VoxelBatch, x: number, y: number, z: number, rng: Rng): void {
  const { flowerColors } = VISUAL_CONFIG.decor;
  const stem = 2 + Math.floor(rng() * 3);
  const top = y + stem * PETAL;
  batch.add(x, y + (stem * PETAL) / 2, z, [0.6 * PETAL, stem * PETAL, 0.6 * PETAL], "#3f9a35");
  batch.add(x + 0.8 * PETAL, y + 1.5 * PETAL, z, [PETAL, 0.5 * PETAL, 0.6 * PETAL], "#62bf45");
  const petals = anyOf(flowerColors, rng);
  batch.add(x, top + 0.5 * PETAL, z, [2 * PETAL, PETAL, 2 * PETAL], petals);
  batch.add(x, top + 1.3 * PETAL, z, [0.8 * PETAL, 0.6 * PETAL, 0.8 * PETAL], "#ffe14d");
}

export function addGrassTuft(batch: VoxelBatch, x: number, y: number, z: number, rng: Rng): void {
  const [blade, tip] = VISUAL_CONFIG.decor.grass;
  const width = 0.6 * PETAL;
  const blades = 3 + Math.floor(rng() * 4);
  for (let i = 0; i < blades; i++) {
    const below = Math.floor(rng() * 4);
    const bx = x + (rng() - 0.5) * 6 * PETAL;
    const bz = z + (rng() - 0.5) * 6 * PETAL;
    if (below) batch.add(bx, y + (below * PETAL) / 2, bz, [width, below * PETAL, width], blade);
    batch.add(bx, y + (below + 0.5) * PETAL, bz, [width, PETAL, width], tip);
  }
}

const PUFF_LAYERS = 8;

/** Adds a cloud of several puffs. They lie in a diagonal row, which looks wide from all four sides. Each puff is half
 * a ball in thin layers. (x, y, z) is the middle of the cloud's bottom. */
export function addCloudBank(batch: VoxelBatch, x: number, y: number, z: number, rng: Rng, scale = 1): void {
  const [white, shade] = VISUAL_CONFIG.background.cloud;
  const unit = 0.5 * scale;
  const puffs = 4 + Math.floor(rng() * 5);
  for (let puff = 0; puff < puffs; puff++) {
    const along = ((puff - puffs / 2) * 1.3 + (rng() - 0.5)) * unit;
    const radius = (1.4 + rng() * 1.6) * unit;
    const thickness = radius / PUFF_LAYERS;
    for (let layer = 0; layer < PUFF_LAYERS; layer++) {
      const width = 2 * radius * Math.sqrt(1 - ((layer + 0.5) / PUFF_LAYERS) ** 2);
      const color = layer < 3 ? shade : white;
      const height = y + (layer + 0.5) * thickness;
      batch.add(x + along, height, z + along, [width, thickness, 0.6 * width], color);
      batch.add(x + along, height, z + along, [0.6 * width, thickness, width], color);
    }
  }
}

/** Builds an angular stone around the origin. */
export function rockFaces(rng: Rng, radius: number): BoxFaces {
  const solid = new DodecahedronGeometry(radius);
  solid.scale(1, 0.6 + rng() * 0.4, 0.8 + rng() * 0.4);
  solid.rotateY(rng() * Math.PI);
  solid.computeVertexNormals();
  const positions = solid.getAttribute("position").array;
  const normals = solid.getAttribute("normal").array;
  const { r, g, b } = parsed(VISUAL_CONFIG.decor.rock);
  const faces = new BoxFaces("color");
  for (let i = 0; i < positions.length; i += 9) {
    faces.addTriangle(positions.subarray(i, i + 9), normals.subarray(i, i + 3));
    faces.color(r, g, b);
  }
  solid.dispose();
  return faces;
}

export function makeRock(rng: Rng, radius = 0.35): Mesh {
  const rock = new Mesh(rockFaces(rng, radius).geometry(), mergedVoxelMaterial);
  rock.castShadow = rock.receiveShadow = true;
  return rock;
}

/** Gives the picture with all its colours in one hue, while greys only get lighter or darker. Without a hue, it gives
 * the picture as it is. */
export function hueShiftedTexture(artKey: string, hue: number | undefined | null, light = 1): Texture {
  if (hue === undefined || hue === null) return artTexture(artKey);
  const key = `${artKey}|${hue}|${light}`;
  let texture = tintedTextures.get(key);
  if (!texture) {
    texture = new CanvasTexture(hueShiftedPicture(artPixels(artKey), hue, light));
    texture.magFilter = texture.minFilter = NearestFilter;
    texture.generateMipmaps = false;
    texture.colorSpace = SRGBColorSpace;
    tintedTextures.set(key, texture);
  }
  return texture;
}

function hueShiftedPicture(pixels: ImageData, hue: number, light: number): HTMLCanvasElement {
  const shifted = new ImageData(new Uint8ClampedArray(pixels.data), pixels.width);
  const { data } = shifted;
  const color = new Color();
  const hsl = { h: 0, s: 0, l: 0 };
  for (let i = 0; i < data.length; i += 4) {
    if (data[i + 3] === 0) continue;
    color.setRGB(data[i] / 255, data[i + 1] / 255, data[i + 2] / 255).getHSL(hsl);
    const gray = hsl.s < 0.12;
    color.setHSL(gray ? hsl.h : hue, gray ? hsl.s : Math.min(1, hsl.s * 1.1), hsl.l * light);
    data[i] = color.r * 255;
    data[i + 1] = color.g * 255;
    data[i + 2] = color.b * 255;
  }
  const pen = lastingPen(pixels.width, pixels.height);
  pen.putImageData(shifted, 0, 0);
  return pen.canvas;
}
