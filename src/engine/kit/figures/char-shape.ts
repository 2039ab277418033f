// What all figures of one sheet share: geometry merged by joint, and the texture it is painted with.
import type { BufferGeometry, Texture } from "three";
import { mergeGeometries } from "three/addons/utils/BufferGeometryUtils.js";
import { buildBody } from "./char-bodies";
import { CharBuilder, type JointName, type Place } from "./char-builder";
import { type CharPalette, charPalette } from "./char-palettes";

export interface CharShape {
  readonly palette: CharPalette;
  readonly texture: Texture;
  /** The joints, parents before their children. A joint without boxes has no geometry. */
  readonly joints: readonly {
    readonly name: JointName;
    readonly parent: JointName | null;
    readonly at: Place;
    readonly geometry: BufferGeometry | null;
  }[];
  readonly lids: CharBuilder["lids"];
}

const shapes = new Map<string, CharShape>();

/** The shape of a sheet. It is made once and kept for as long as the page is open. */
export function charShape(sheet: string): CharShape {
  let shape = shapes.get(sheet);
  if (!shape) {
    const builder = new CharBuilder(charPalette(sheet));
    buildBody(builder);
    shape = {
      palette: builder.palette,
      texture: builder.atlas.texture,
      joints: builder.joints.map(({ boxes, ...joint }) => ({
        ...joint,
        geometry: boxes.length > 0 ? mergeGeometries(boxes) : null,
      })),
      lids: builder.lids,
    };
    shapes.set(sheet, shape);
  }
  return shape;
}
