// Writes one mesh with vertex colours as a binary glTF file.
import type { Vector3 } from "three";

export interface Corner {
  position: Vector3;
  normal: Vector3;
  /** Red, green and blue from 0 to 1, in linear colour space. */
  color: readonly [number, number, number];
}

const FLOAT = 5126;
const BYTE = 5120;
const UNSIGNED_BYTE = 5121;
const UNSIGNED_SHORT = 5123;
const ARRAY_BUFFER = 34962;
const ELEMENT_ARRAY_BUFFER = 34963;
const JSON_CHUNK = 0x4e4f534a;
const BIN_CHUNK = 0x004e4942;

/** Steps in a unit to which corners are rounded. Corners that fall together share a vertex, and files don't depend on
 * the last digits of a sine. */
const GRID = 4096;
const snap = (value: number) => Math.round(value * GRID) / GRID + 0;

/** Returns the file's bytes. Each three corners are a triangle. Its front is the side from which they run
 * anticlockwise. */
export function writeGlb(name: string, corners: readonly Corner[]): Uint8Array {
  const { positions, normals, colors, indices } = shareVertices(withArea(corners));
  const count = positions.length / 3;
  const low = [0, 1, 2].map((axis) => extreme(positions, axis, Math.min));
  const high = [0, 1, 2].map((axis) => extreme(positions, axis, Math.max));

  const parts = [
    { data: new Float32Array(positions), target: ARRAY_BUFFER },
    { data: new Int8Array(normals), target: ARRAY_BUFFER, byteStride: 4 },
    { data: new Uint8Array(colors), target: ARRAY_BUFFER },
    { data: new Uint16Array(indices), target: ELEMENT_ARRAY_BUFFER },
  ];
  let end = 0;
  const bufferViews = parts.map(({ data, ...view }) => {
    const byteOffset = end;
    end = aligned(end + data.byteLength);
    return { buffer: 0, byteOffset, byteLength: data.byteLength, ...view };
  });
  const binary = new Uint8Array(end);
  parts.forEach(({ data }, i) => {
    binary.set(new Uint8Array(data.buffer), bufferViews[i].byteOffset);
  });

  const accessor = (bufferView: number, componentType: number, type: string, more = {}) => ({
    bufferView,
    componentType,
    count,
    type,
    ...more,
  });
  const json = {
    asset: { version: "2.0" },
    extensionsUsed: ["KHR_mesh_quantization"],
    extensionsRequired: ["KHR_mesh_quantization"],
    scene: 0,
    scenes: [{ nodes: [0] }],
    nodes: [{ name, mesh: 0 }],
    meshes: [
      {
        name,
        primitives: [{ attributes: { POSITION: 0, NORMAL: 1, COLOR_0: 2 }, indices: 3, material: 0 }],
      },
    ],
    materials: [{ name: "paint", pbrMetallicRoughness: { metallicFactor: 0, roughnessFactor: 0.85 } }],
    accessors: [
      accessor(0, FLOAT, "VEC3", { min: low, max: high }),
      accessor(1, BYTE, "VEC3", { normalized: true }),
      accessor(2, UNSIGNED_BYTE, "VEC4", { normalized: true }),
      accessor(3, UNSIGNED_SHORT, "SCALAR", { count: indices.length }),
    ],
    bufferViews,
    buffers: [{ byteLength: binary.byteLength }],
  };
  return pack(new TextEncoder().encode(JSON.stringify(json)), binary);
}

/** Drops triangles that have no area after rounding. */
function withArea(corners: readonly Corner[]): Corner[] {
  const place = ({ position: { x, y, z } }: Corner) => [x, y, z].map(snap).join();
  return corners.filter((_, i) => {
    const first = i - (i % 3);
    return new Set(corners.slice(first, first + 3).map(place)).size === 3;
  });
}

function shareVertices(corners: readonly Corner[]) {
  const positions: number[] = [];
  const normals: number[] = [];
  const colors: number[] = [];
  const known = new Map<string, number>();
  const indices = corners.map(({ position, normal, color }) => {
    const place = [snap(position.x), snap(position.y), snap(position.z)];
    const facing = [normal.x, normal.y, normal.z].map((part) => Math.round(part * 127) + 0);
    const paint = color.map((part) => Math.round(Math.min(1, Math.max(0, part)) * 255));
    const key = [...place, ...facing, ...paint].join();
    const shared = known.get(key);
    if (shared !== undefined) return shared;
    const index = known.size;
    known.set(key, index);
    positions.push(...place);
    normals.push(...facing, 0);
    colors.push(...paint, 255);
    return index;
  });
  if (known.size > 65535) throw new Error("A model may have at most 65535 vertices.");
  return { positions, normals, colors, indices };
}

function extreme(positions: readonly number[], axis: number, pick: (a: number, b: number) => number) {
  let result = positions[axis];
  for (let i = axis; i < positions.length; i += 3) result = pick(result, positions[i]);
  return result;
}

const aligned = (length: number) => Math.ceil(length / 4) * 4;

function pack(json: Uint8Array, binary: Uint8Array): Uint8Array {
  const chunks = [
    { type: JSON_CHUNK, data: json, filler: 0x20 },
    { type: BIN_CHUNK, data: binary, filler: 0 },
  ];
  const total = chunks.reduce((sum, { data }) => sum + 8 + aligned(data.length), 12);
  const file = new Uint8Array(total);
  const view = new DataView(file.buffer);
  view.setUint32(0, 0x46546c67, true);
  view.setUint32(4, 2, true);
  view.setUint32(8, total, true);
  let at = 12;
  for (const { type, data, filler } of chunks) {
    const length = aligned(data.length);
    view.setUint32(at, length, true);
    view.setUint32(at + 4, type, true);
    file.fill(filler, at + 8, at + 8 + length);
    file.set(data, at + 8);
    at += 8 + length;
  }
  return file;
}
