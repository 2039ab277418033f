// Shows over each bottle which power it holds, by the icon that the HUD has for that power.
import { type BufferGeometry, MeshBasicMaterial, Shape, ShapeGeometry, Vector2 } from "three";
import { mergeGeometries } from "three/addons/utils/BufferGeometryUtils.js";
import { EMOJI_ICONS, ICONS } from "../../../kit/cards/icons";
import { PAINTS } from "../../../kit/cards/paints";
import { round } from "../../../kit/cards/shapes";
import { PIRATE_POWERS, POWER_KEYS, type PowerKey } from "../rules/catalogue";
import { painted } from "./painted-shape";
import type { Stamp, Stamps } from "./stamps";

/** The middle of the grid of 32 on which icons are drawn. */
const MIDDLE = 16;
const SIZE = 0.068;
/** Distance between an icon's planes, so that each lies a little before the last one. */
const LAYER = 0.02;
/** Angle at which the sign leans back, towards the camera high over the sea. */
const LEAN = -0.75;

export function makePowerSigns(stamps: Stamps): Readonly<Record<PowerKey, Stamp>> {
  const material = new MeshBasicMaterial({ vertexColors: true, toneMapped: false });
  const flat = { castShadow: false, receiveShadow: false };
  return Object.fromEntries(
    POWER_KEYS.map((power) => [power, stamps.add(signShape(power), material, flat)]),
  ) as Record<PowerKey, Stamp>;
}

/** A dark plate with a rim in the power's colour, and the icon on it. */
function signShape(power: PowerKey): BufferGeometry {
  const { icon, colour } = PIRATE_POWERS[power];
  const planes = [
    plane(PAINTS.night0, round(MIDDLE, MIDDLE, 19.5)),
    plane(colour, round(MIDDLE, MIDDLE, 18)),
    plane(PAINTS.night0, round(MIDDLE, MIDDLE, 15)),
    ...ICONS[EMOJI_ICONS[icon]].planes.map(([paint, points]) => plane(PAINTS[paint], points, 0.72)),
  ];
  return mergeGeometries(planes.map((each, i) => each.translate(0, 0, i * LAYER))).rotateX(LEAN);
}

function plane(colour: string, points: string, share = 1): BufferGeometry {
  const corners = points.split(" ").map((point) => {
    const [x, y] = point.split(",").map(Number) as [number, number];
    // In pictures, y grows downwards.
    return new Vector2(x - MIDDLE, MIDDLE - y).multiplyScalar(share * SIZE);
  });
  return painted(new ShapeGeometry(new Shape(corners)), colour);
}
