// The boxes and joints of a figure, drawn by the body plans.
import { BoxGeometry, type BufferGeometry } from "three";
import { CharAtlas } from "./char-atlas";
import type { CharPalette } from "./char-palettes";

export type JointName =
  "torso" | "hipL" | "hipR" | "armL" | "armR" | "neck" | "earL" | "earR" | `tail${0 | 1 | 2 | 3}`;

/** A point in model units: x to the side, y up, z forward. Every figure is 17 units high. */
export type Place = readonly [x: number, y: number, z: number];

/** The faces of a box, as they are numbered in its geometry. */
export const RIGHT = 0;
export const LEFT = 1;
export const TOP = 2;
export const BOTTOM = 3;
export const FRONT = 4;
export const BACK = 5;

/** Gives a pixel's colour, seen from outside with row 0 on top: a colour, "clear", or undefined for plain fur. */
export type FacePaint = (
  face: number,
  x: number,
  y: number,
  width: number,
  height: number,
) => string | undefined;

const TEXELS_PER_UNIT = 2;
const FACES = [RIGHT, LEFT, TOP, BOTTOM, FRONT, BACK];

export function pixels(length: number): number {
  return Math.max(1, Math.floor(TEXELS_PER_UNIT * length + 0.5));
}

interface Joint {
  readonly name: JointName;
  /** The joint that this one hangs on; null for a joint that hangs on the model itself. */
  readonly parent: JointName | null;
  readonly at: Place;
  readonly boxes: BufferGeometry[];
}

/** Collects the boxes, joints and eyelids that a body plan makes. */
export class CharBuilder {
  readonly joints: Joint[] = [];
  readonly atlas = new CharAtlas();
  readonly lids: { readonly geometry: BufferGeometry; readonly at: Place }[] = [];

  constructor(readonly palette: CharPalette) {}

  joint(name: JointName, parent: JointName | null, at: Place): void {
    this.joints.push({ name, parent, at, boxes: [] });
  }

  /** Adds a box whose middle is at `at`. All boxes of one name are painted like the first of them. */
  box(name: string, size: Place, at: Place, joint: JointName, paint?: FacePaint): void {
    const { boxes } = this.joints.find((each) => each.name === joint)!;
    boxes.push(this.painted(name, size, paint).translate(...at));
  }

  /** Adds an eyelid to the neck. It shows only when the figure blinks. Its lower edge is the line of a closed eye:
   * without it, the figure would have no eyes at that moment. */
  lid(size: Place, at: Place, colour: string, edge: string): void {
    const paint: FacePaint = (face, _x, y, _width, height) =>
      face === FRONT && y === height - 1 ? edge : colour;
    const geometry = this.painted("lid", size, paint);
    // Light falls on all sides as on the face behind them. Otherwise the narrow ones would look like more lines.
    const normals = geometry.getAttribute("normal");
    for (let i = 0; i < normals.count; i++) normals.setXYZ(i, 0, 0, 1);
    this.lids.push({ geometry, at });
  }

  private painted(name: string, [width, height, depth]: Place, paint?: FacePaint): BufferGeometry {
    const { fur, shade } = this.palette;
    const geometry = new BoxGeometry(width, height, depth);
    const uv = geometry.getAttribute("uv");
    let seed = 0;
    for (const letter of name) seed += letter.charCodeAt(0);
    for (const face of FACES) {
      const across = pixels(face === RIGHT || face === LEFT ? depth : width);
      const down = pixels(face === TOP || face === BOTTOM ? depth : height);
      const rect = this.atlas.rect(
        `${name}:${face}`,
        across,
        down,
        seed + 31 * face,
        (x, y) => paint?.(face, x, y, across, down) ?? (face === BOTTOM ? shade : fur),
      );
      for (let corner = face * 4; corner < face * 4 + 4; corner++) {
        uv.setXY(corner, this.atlas.u(rect, uv.getX(corner)), this.atlas.v(rect, uv.getY(corner)));
      }
    }
    geometry.clearGroups();
    return geometry;
  }
}
