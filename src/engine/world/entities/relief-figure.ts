// A picture cut out of a thin board. It has as few faces as its outline allows, which suits large figures that stand
// in many places.
import type { BufferGeometry, InstancedMesh } from "three";
import { artPixels, artTexture, hasArt, toonMaterial } from "../../assets/art";
import { BoxFaces } from "../box-faces";
import { Copies, type Copy, copyOf } from "./copies";
import { voxelFigure } from "./voxel-figure";

const PIXEL = 1 / 32;
const FRONT = 4;
const BACK = 5;
/** The right, left, upper and lower face, and the direction to the pixel next to each of them. */
const SIDES = [
  { face: 0, dx: 1, dy: 0 },
  { face: 1, dx: -1, dy: 0 },
  { face: 2, dx: 0, dy: -1 },
  { face: 3, dx: 0, dy: 1 },
] as const;
/** The texture of a face begins so far inside its pixels, so that no colour of a neighbour shows at the edge. */
const INSET = 0.05;

/** Builds a figure with this thickness in pixels. It must be disposed of. */
export function reliefFigure(key: string, thickness: number): Copy | InstancedMesh {
  if (!hasArt(key)) return voxelFigure(key);
  return copyOf(`${key}|${thickness}`, () => {
    return new Copies(cutOut(artPixels(key), thickness * PIXEL), toonMaterial({ map: artTexture(key) }));
  });
}

function cutOut({ data, height, width }: ImageData, thickness: number): BufferGeometry {
  const faces = new BoxFaces("uv");
  const isSolid = (x: number, y: number) =>
    x >= 0 && y >= 0 && x < width && y < height && data[(y * width + x) * 4 + 3] > 100;
  const addTo = (face: number) => (left: number, top: number, right: number, bottom: number) => {
    const x = ((left + right - width) / 2) * PIXEL;
    const y = (height - (top + bottom) / 2) * PIXEL;
    faces.add(face, x, y, 0, (right - left) * PIXEL, (bottom - top) * PIXEL, thickness);
    const u = [(left + INSET) / width, (right - INSET) / width] as const;
    // Seen from behind, left and right change places.
    const [from, to] = face === BACK ? [u[1], u[0]] : u;
    faces.texture(from, 1 - (bottom - INSET) / height, to, 1 - (top + INSET) / height);
  };
  for (const face of [FRONT, BACK]) cover(width, height, isSolid, true, true, addTo(face));
  for (const { dx, dy, face } of SIDES) {
    const isEdge = (x: number, y: number) => isSolid(x, y) && !isSolid(x + dx, y + dy);
    cover(width, height, isEdge, dy !== 0, dx !== 0, addTo(face));
  }
  return faces.geometry();
}

/** Covers the pixels that pass with as few rectangles as possible. They can grow to the right (`wide`), down (`tall`),
 * or both. */
function cover(
  width: number,
  height: number,
  passes: (x: number, y: number) => boolean,
  wide: boolean,
  tall: boolean,
  add: (left: number, top: number, right: number, bottom: number) => void,
): void {
  const covered = new Uint8Array(width * height);
  const isFree = (x: number, y: number) => passes(x, y) && !covered[y * width + x];
  for (let top = 0; top < height; top++) {
    for (let left = 0; left < width; left++) {
      if (!isFree(left, top)) continue;
      let right = left + 1;
      while (wide && isFree(right, top)) right++;
      const isRowFree = (y: number) => {
        for (let x = left; x < right; x++) if (!isFree(x, y)) return false;
        return true;
      };
      let bottom = top + 1;
      while (tall && isRowFree(bottom)) bottom++;
      for (let y = top; y < bottom; y++) covered.fill(1, y * width + left, y * width + right);
      add(left, top, right, bottom);
    }
  }
}
