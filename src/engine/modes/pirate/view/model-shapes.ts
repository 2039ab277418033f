// The registry's models as shapes that can be drawn many times in one call. Each is centred over its base, and its
// largest side is 1.
import { BufferAttribute, BufferGeometry, Color, type HSL, Mesh } from "three";
import { mergeGeometries } from "three/addons/utils/BufferGeometryUtils.js";
import { cloneModel, hasModel } from "../../../assets/models";
import { clamp } from "../../../core/maths";
import { type DeckSpot, findDeckSpots } from "./deck-spots";

/** The shapes that are ready. All levels share them, since preparing one takes time. */
const fittedShapes = new Map<string, BufferGeometry>();
const deckSpotCache = new Map<string, readonly DeckSpot[]>();

/** Both sides sail the same models. The word behind a model's key tells whose colours the shape has. */
const FLAGS = { foe: inFoeColours, ally: inAllyColours } as const;
export type Flag = keyof typeof FLAGS;

export function underFlag(model: string, flag: Flag): string {
  return `${model}:${flag}`;
}

/** The shape of a model. A model that isn't loaded gives an empty shape, so that its thing works but can't be seen. */
export function modelShape(key: string): BufferGeometry {
  let shape = fittedShapes.get(key);
  if (!shape) {
    const [model, flag] = key.split(":") as [string, Flag?];
    shape = flag ? FLAGS[flag](modelShape(model).clone()) : loadShape(model);
    fittedShapes.set(key, shape);
  }
  return shape;
}

/** The spots where a crew can stand, in the shape's own measure. */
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

/** The mesh's positions, normals and colours as plain floats. Model files may store them in other forms. */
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

/** Recolours a boat for foes: red sails and rails, and black where the player's ship shows blue and gold. */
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

/** Recolours a boat for escorts: blue where the foes' boats are red. */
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
