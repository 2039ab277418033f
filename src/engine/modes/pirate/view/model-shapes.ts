// The registry's models as bare shapes that can be drawn many times at once: centred over their base, with the
// largest side 1.
import { BufferAttribute, BufferGeometry, Color, type HSL, Mesh } from "three";
import { mergeGeometries } from "three/addons/utils/BufferGeometryUtils.js";
import { cloneModel, hasModel } from "../../../assets/models";
import { clamp } from "../../../core/maths";
import { type DeckSpot, findDeckSpots } from "./deck-spots";

/** Shared by all levels: the models stay the same, and fitting them takes time. */
const fittedShapes = new Map<string, BufferGeometry>();
const deckSpotCache = new Map<string, readonly DeckSpot[]>();

/** Both sides sail the same boats: the flag behind a model's key tells whose colours it shows. */
const FLAGS = { foe: inFoeColours, ally: inAllyColours } as const;
export type Flag = keyof typeof FLAGS;

export function underFlag(model: string, flag: Flag): string {
  return `${model}:${flag}`;
}

/** A model that is not loaded gives an empty shape: the thing is there and is not seen. */
export function modelShape(key: string): BufferGeometry {
  let shape = fittedShapes.get(key);
  if (!shape) {
    const [model, flag] = key.split(":") as [string, Flag?];
    shape = flag ? FLAGS[flag](modelShape(model).clone()) : loadShape(model);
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
  const shape = parts.length === 1 ? parts[0] : mergeGeometries(parts);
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
  return copy.applyMatrix4(mesh.matrixWorld);
}

const SAIL_RED = new Color("#d8322c");
const PITCH_BLACK = new Color("#2c2438");
const COAT_BLUE = new Color("#2f74d0");

type Repaint = (colour: Color, hsl: HSL) => void;

/** Red sails and rails, black where the player's ship shows blue and gold. */
function inFoeColours(shape: BufferGeometry): BufferGeometry {
  return repaint(shape, (colour, { h, s, l }) => {
    const brightness = clamp(Math.max(colour.r, colour.g, colour.b), 0.15, 1);
    const blue = colour.b > colour.r;
    const gold = s > 0.75 && h > 0.1 && h < 0.18 && brightness > 0.5;
    const cloth = l > 0.42 && colour.b > 0.55 * colour.r;
    if (blue || gold) colour.copy(PITCH_BLACK).multiplyScalar(0.6 + brightness);
    else if (cloth) colour.copy(SAIL_RED).multiplyScalar(brightness);
  });
}

/** Blue where the foes' boats are red. */
function inAllyColours(shape: BufferGeometry): BufferGeometry {
  return repaint(shape, (colour, { h, s }) => {
    const red = s > 0.6 && (h < 0.03 || h > 0.94);
    if (red) colour.copy(COAT_BLUE).multiplyScalar(clamp(1.6 * colour.r, 0.2, 1.2));
  });
}

function repaint(shape: BufferGeometry, change: Repaint): BufferGeometry {
  const colours = shape.getAttribute("color") as BufferAttribute | undefined;
  const colour = new Color();
  const hsl: HSL = { h: 0, s: 0, l: 0 };
  for (let i = 0; colours && i < colours.count; i++) {
    change(colour.fromBufferAttribute(colours, i), colour.getHSL(hsl));
    colours.setXYZ(i, colour.r, colour.g, colour.b);
  }
  return shape;
}
