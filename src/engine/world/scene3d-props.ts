// Shapes and colours of the sea floor's props. Both are kept from level to level.
import {
  type BufferGeometry,
  Color,
  DataTexture,
  Float32BufferAttribute,
  Matrix4,
  type Mesh,
  Quaternion,
  SRGBColorSpace,
  type Texture,
  Vector3,
} from "three";
import { mergeGeometries } from "three/addons/utils/BufferGeometryUtils.js";
import { artImage, hasArt } from "../assets/art";
import { cloneModel, hasModel } from "../assets/models";
import { pixelTexture } from "../assets/pixel-texture";
import type { PropDef } from "../level/level-def";
import { meshesOf } from "./model-meshes";
import { type Band, PALETTE_CELLS, propGeometry } from "./scene3d-shapes";

const propGeometryCache = new Map<string, BufferGeometry>();

/** Gives the shape of a prop, or null if there is none. A type with a colon names a model: "orig:<mesh>" is one mesh
 * of the model "level", and "glb:<key>" a whole model. */
export function cachedPropGeometry(prop: PropDef): BufferGeometry | null {
  const seed = prop.seed || 1;
  const fromModel = prop.type.includes(":");
  const key = fromModel ? prop.type : `${prop.type}:${seed}`;
  const cached = propGeometryCache.get(key);
  if (cached) return cached;
  const geometry = fromModel ? modelGeometry(prop.type) : propGeometry(prop.type, seed);
  if (geometry) propGeometryCache.set(key, geometry);
  return geometry;
}

export function propMatrix(prop: PropDef): Matrix4 {
  const turn = new Quaternion().setFromAxisAngle(new Vector3(0, 1, 0), prop.rotY ?? 0);
  return new Matrix4().compose(new Vector3(...prop.pos), turn, new Vector3().setScalar(prop.scale ?? 1));
}

function modelGeometry(type: string): BufferGeometry | null {
  const [source, name = ""] = [type.slice(0, type.indexOf(":")), type.slice(type.indexOf(":") + 1)];
  const model = source === "orig" ? "level" : name;
  if (!hasModel(model)) return null;
  const { root } = cloneModel(model);
  const parts = meshesOf(root, source === "orig" ? name : undefined).map(plainGeometry);
  if (parts.length === 0) return null;
  const merged = mergeGeometries(parts);
  for (const part of parts) part.dispose();
  merged.computeBoundingBox();
  const { min, max } = merged.boundingBox!;
  return merged.translate(-(min.x + max.x) / 2, -min.y, -(min.z + max.z) / 2);
}

/** Copies a mesh into world space and keeps only its positions, normals and texture coordinates. */
function plainGeometry(mesh: Mesh): BufferGeometry {
  const source = mesh.geometry.clone().applyMatrix4(mesh.matrixWorld);
  const geometry = source.index ? source.toNonIndexed() : source;
  for (const name of Object.keys(geometry.attributes)) {
    if (name !== "position" && name !== "normal" && name !== "uv") geometry.deleteAttribute(name);
  }
  geometry.morphAttributes = {};
  if (!geometry.hasAttribute("normal")) geometry.computeVertexNormals();
  if (!geometry.hasAttribute("uv")) {
    const count = geometry.getAttribute("position").count;
    geometry.setAttribute("uv", new Float32BufferAttribute(new Float32Array(count * 2), 2));
  }
  return geometry;
}

/** The colours that are used while the game has no palette picture. */
const PLAIN_PALETTE: Record<Band, string> = {
  deep: "#c4ab82",
  mid: "#e8d8b4",
  light: "#f8ecd0",
  peak: "#fff6e0",
  rock: "#76859a",
  rockDark: "#4a566d",
  coral: "#ff6a5a",
  coralDark: "#e2483a",
};

let palette: { key: string; texture: Texture } | null = null;

/** Gives the palette's texture. Only the palette that was used last is kept. */
export function paletteTexture(key: string): Texture {
  if (palette?.key === key) return palette.texture;
  palette?.texture.dispose();
  const texture = hasArt(key) ? pixelTexture(artImage(key)) : plainPalette();
  texture.flipY = false;
  palette = { key, texture };
  return texture;
}

function plainPalette(): Texture {
  const texels = new Uint8Array(8 * 8 * 4).fill(255);
  const bands = Object.keys(PALETTE_CELLS) as Band[];
  for (const band of bands) {
    const [column, row] = PALETTE_CELLS[band];
    const hex = new Color(PLAIN_PALETTE[band]).getHex();
    texels.set([hex >> 16, (hex >> 8) & 255, hex & 255], (row * 8 + column) * 4);
  }
  const texture = new DataTexture(texels, 8, 8);
  texture.colorSpace = SRGBColorSpace;
  texture.needsUpdate = true;
  return texture;
}
