// The registry's models as bare shapes that can be drawn many times at once: centred over their base, with the
// largest side 1.
import { BufferAttribute, BufferGeometry, Color, Mesh, type Object3D, Vector3 } from "three";
import { mergeGeometries } from "three/addons/utils/BufferGeometryUtils.js";
import { cloneModel, hasModel } from "../../../assets/models";
import { clamp } from "../../../core/maths";
import { type DeckSpot, findDeckSpots } from "./deck-spots";

/** Shared by all levels: the models stay the same, and fitting them takes time. */
const fittedShapes = new Map<string, BufferGeometry>();
const deckSpotCache = new Map<string, readonly DeckSpot[]>();

/** The player's own ship under a foe's flag. */
export const RAIDER_MODEL = "ship_light:raider";

/** A model that is not loaded gives an empty shape: the thing is there and is not seen. */
export function modelShape(key: string): BufferGeometry {
  let shape = fittedShapes.get(key);
  if (!shape) {
    shape = key === RAIDER_MODEL ? inRaiderColours(modelShape("ship_light").clone()) : loadShape(key);
    fittedShapes.set(key, shape);
  }
  return shape;
}

/** Where a crew can stand, in the shape's own measure. */
export function deckSpots(key: string): readonly DeckSpot[] {
  let spots = deckSpotCache.get(key);
  if (!spots) {
    spots = findDeckSpots(modelShape(key));
    deckSpotCache.set(key, spots);
  }
  return spots;
}

function loadShape(key: string): BufferGeometry {
  if (!hasModel(key)) return new BufferGeometry();
  const { root } = cloneModel(key);
  root.updateMatrixWorld(true);
  const parts: BufferGeometry[] = [];
  root.traverse((node) => {
    if (node instanceof Mesh) parts.push(plainCopy(node));
  });
  const shape = parts.length === 1 ? parts[0]! : mergeGeometries(parts);
  shape.computeBoundingBox();
  const { min, max } = shape.boundingBox!;
  const size = max.clone().sub(min);
  const scale = 1 / Math.max(size.x, size.y, size.z);
  shape.translate(-(min.x + max.x) / 2, -min.y, -(min.z + max.z) / 2).scale(scale, scale, scale);
  return shape;
}

/** Position, normal and colour as plain floats, whatever form the file packs them in. */
function plainCopy(mesh: Mesh<BufferGeometry>): BufferGeometry {
  const source = mesh.geometry.index ? mesh.geometry.toNonIndexed() : mesh.geometry;
  const copy = new BufferGeometry();
  for (const name of ["position", "normal", "color"]) {
    const from = source.getAttribute(name);
    const values = new Float32Array(source.getAttribute("position").count * 3).fill(1);
    for (let i = 0; from && i < from.count; i++) {
      values.set([from.getX(i), from.getY(i), from.getZ(i)], 3 * i);
    }
    copy.setAttribute(name, new BufferAttribute(values, 3));
  }
  return copy.applyMatrix4((mesh as Object3D).matrixWorld);
}

const SAIL_RED = new Color("#d8322c");
const PITCH_BLACK = new Color("#2c2438");

/** Red sails and rails, black where the player's ship shows blue and gold: nobody takes it for a friend. */
function inRaiderColours(shape: BufferGeometry): BufferGeometry {
  const colours = shape.getAttribute("color") as BufferAttribute | undefined;
  const colour = new Color();
  const hsl = { h: 0, s: 0, l: 0 };
  for (let i = 0; colours && i < colours.count; i++) {
    colour.fromBufferAttribute(colours, i).getHSL(hsl);
    const brightness = clamp(Math.max(colour.r, colour.g, colour.b), 0.15, 1);
    const cloth = hsl.l > 0.42 && colour.b > 0.55 * colour.r;
    const blue = colour.b > colour.r;
    const gold = hsl.s > 0.75 && hsl.h > 0.1 && hsl.h < 0.18 && brightness > 0.5;
    if (blue || gold) colour.copy(PITCH_BLACK).multiplyScalar(0.6 + brightness);
    else if (cloth) colour.copy(SAIL_RED).multiplyScalar(brightness);
    colours.setXYZ(i, colour.r, colour.g, colour.b);
  }
  return shape;
}

/** Size of a shape of side 1, for those that stand on it or flow round it. */
export function shapeSize(key: string, into = new Vector3()): Vector3 {
  const shape = modelShape(key);
  if (!shape.boundingBox) shape.computeBoundingBox();
  return shape.boundingBox!.getSize(into);
}
