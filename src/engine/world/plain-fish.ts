// A small faceted fish for schools whose model the game does not bring.
import { BufferGeometry, Color, Float32BufferAttribute } from "three";

type Point = readonly [number, number, number];

const NOSE: Point = [0, 0, 1];
const BACK: Point = [0, 0.34, 0.25];
const BELLY: Point = [0, -0.3, 0.25];
const LEFT: Point = [-0.16, 0, 0.3];
const RIGHT: Point = [0.16, 0, 0.3];
const WAIST: Point = [0, 0, -0.55];
const FIN_TOP: Point = [0, 0.32, -1];
const FIN_LOW: Point = [0, -0.3, -1];
const NOTCH: Point = [0, 0, -0.8];

const BACK_TONE = "#ff8f3a";
const BELLY_TONE = "#ffe7b0";
const FIN_TONE = "#e2483a";

const FACETS: readonly (readonly [Point, Point, Point, string])[] = [
  [NOSE, BACK, LEFT, BACK_TONE],
  [NOSE, RIGHT, BACK, BACK_TONE],
  [WAIST, LEFT, BACK, BACK_TONE],
  [WAIST, BACK, RIGHT, BACK_TONE],
  [NOSE, LEFT, BELLY, BELLY_TONE],
  [NOSE, BELLY, RIGHT, BELLY_TONE],
  [WAIST, BELLY, LEFT, BELLY_TONE],
  [WAIST, RIGHT, BELLY, BELLY_TONE],
  // The tail is a flat sheet, so it needs both sides.
  [WAIST, FIN_TOP, NOTCH, FIN_TONE],
  [WAIST, NOTCH, FIN_TOP, FIN_TONE],
  [WAIST, NOTCH, FIN_LOW, FIN_TONE],
  [WAIST, FIN_LOW, NOTCH, FIN_TONE],
];

export function plainFish(): BufferGeometry {
  const positions: number[] = [];
  const colors: number[] = [];
  for (const [a, b, c, tone] of FACETS) {
    positions.push(...a, ...b, ...c);
    for (let corner = 0; corner < 3; corner++) new Color(tone).toArray(colors, colors.length);
  }
  const geometry = new BufferGeometry()
    .setAttribute("position", new Float32BufferAttribute(positions, 3))
    .setAttribute("color", new Float32BufferAttribute(colors, 3));
  geometry.computeVertexNormals();
  return geometry;
}
