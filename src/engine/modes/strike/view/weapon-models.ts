// The toy weapons that figures hold. z points along the barrel. Each weapon has one yellow part.
import { BoxGeometry, type BufferGeometry, CylinderGeometry, SphereGeometry } from "three";
import type { Vec3 } from "../../../level/level-def";
import { mergePainted, type PaintedPart } from "./painted-parts";

const BODY = "#3a3f4c";
const ACCENT = "#ffcc33";
const DARK = "#22262e";
const WOOD = "#9a6a3a";

const box = (size: Vec3, at: Vec3, colour: string): PaintedPart => [
  new BoxGeometry(...size).translate(...at),
  colour,
];

interface WeaponModel {
  readonly parts: () => readonly PaintedPart[];
  /** Place of the barrel's end along z. */
  readonly muzzle: number;
}

const MODELS = {
  granada: { parts: () => [[new SphereGeometry(0.11, 12, 8).translate(0, 0, 0.06), ACCENT]], muzzle: 0.1 },
  pistola: {
    parts: () => [
      box([0.07, 0.1, 0.26], [0, 0.04, 0.08], BODY),
      box([0.06, 0.14, 0.07], [0, -0.04, -0.02], DARK),
      box([0.075, 0.04, 0.1], [0, 0.1, 0.06], ACCENT),
    ],
    muzzle: 0.22,
  },
  smg: {
    parts: () => [
      box([0.08, 0.12, 0.42], [0, 0.04, 0.1], BODY),
      box([0.06, 0.18, 0.07], [0, -0.08, 0.14], DARK),
      box([0.06, 0.12, 0.06], [0, -0.04, -0.04], DARK),
      box([0.085, 0.05, 0.2], [0, 0.12, 0.08], ACCENT),
    ],
    muzzle: 0.32,
  },
  escopeta: {
    parts: () => [
      box([0.09, 0.1, 0.62], [0, 0.04, 0.2], BODY),
      box([0.08, 0.08, 0.3], [0, -0.03, 0.26], WOOD),
      box([0.08, 0.13, 0.22], [0, -0.02, -0.12], WOOD),
      box([0.095, 0.04, 0.12], [0, 0.1, 0.38], ACCENT),
    ],
    muzzle: 0.52,
  },
  rifle: {
    parts: () => [
      box([0.08, 0.12, 0.7], [0, 0.04, 0.22], BODY),
      box([0.06, 0.2, 0.08], [0, -0.1, 0.2], ACCENT),
      box([0.07, 0.14, 0.24], [0, 0, -0.14], DARK),
      box([0.05, 0.06, 0.14], [0, 0.13, 0.1], DARK),
    ],
    muzzle: 0.58,
  },
  sniper: {
    parts: () => [
      box([0.08, 0.11, 0.95], [0, 0.04, 0.3], BODY),
      box([0.08, 0.15, 0.28], [0, -0.01, -0.16], ACCENT),
      [new CylinderGeometry(0.045, 0.045, 0.32, 8).rotateX(Math.PI / 2).translate(0, 0.15, 0.12), DARK],
      box([0.04, 0.12, 0.04], [0, -0.08, 0.5], DARK),
    ],
    muzzle: 0.78,
  },
} as const satisfies Readonly<Record<string, WeaponModel>>;

export type HeldId = keyof typeof MODELS;

const MUZZLE_HEIGHT = 0.04;

/** The geometries that are built already. All figures share them. */
const geometries = new Map<HeldId, BufferGeometry>();

export function weaponGeometry(id: HeldId): BufferGeometry {
  let geometry = geometries.get(id);
  if (!geometry) {
    geometry = mergePainted(MODELS[id].parts());
    geometries.set(id, geometry);
  }
  return geometry;
}

/** The barrel's end, in the model's own coordinates. */
export function muzzleAt(id: HeldId): Vec3 {
  return [0, MUZZLE_HEIGHT, MODELS[id].muzzle];
}
