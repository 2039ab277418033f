// What is painted on sails: convex shapes in a square that reaches from -1 to 1.
import { TAU } from "../../../src/engine/core/maths";
import type { Paint } from "../kit/paint";

interface EmblemPart {
  outline: readonly (readonly [x: number, y: number])[];
  paint: Paint;
  /** Raises a part above the ones below it. */
  lift?: number;
}

export type Emblem = readonly EmblemPart[];

const INNER = 0.42;

export function star(paint: Paint): Emblem {
  // Here `turn` counts full turns, clockwise from the top: 0 gives [0, 1] and 0.25 gives [1, 0].
  const tip = (turn: number, radius: number) =>
    [Math.sin(turn * TAU) * radius, Math.cos(turn * TAU) * radius] as const;
  // A whole star is not convex, so it is cut into five kites that meet at the centre. Neighbours
  // share a notch: (i + 0.5) / 5 of one kite is (i - 0.5) / 5 of the next.
  return Array.from({ length: 5 }, (_, i) => ({
    outline: [[0, 0], tip((i - 0.5) / 5, INNER), tip(i / 5, 1), tip((i + 0.5) / 5, INNER)],
    paint,
  }));
}

/**
 * Here `turn` is in radians. The skull's TAU / 16 shifts its eight corners by half a side, which
 * makes it flat at top and bottom.
 */
function ellipse(x: number, y: number, wide: number, high: number, sides: number, turn = 0) {
  return Array.from({ length: sides }, (_, i) => {
    const angle = (i / sides) * TAU + turn;
    return [x + Math.sin(angle) * wide, y + Math.cos(angle) * high] as const;
  });
}

/**
 * The points keep their order, so a mirrored outline runs round the other way.
 */
const mirrored = (outline: EmblemPart["outline"]) => outline.map(([x, y]) => [-x, y] as const);

export function skullAndBones(bone: Paint, hollow: Paint): Emblem {
  const crossbone = [
    [-1, -0.23],
    [-0.93, -0.42],
    [1, 0.08],
    [0.93, 0.27],
  ] as const;
  const eye = ellipse(0.2, 0.05, 0.15, 0.15, 6);
  // Three layers: bones without lift, skull and jaw at 0.02, eyes and nose at 0.04.
  return [
    { outline: crossbone, paint: bone },
    { outline: mirrored(crossbone), paint: bone },
    { outline: ellipse(0, 0.11, 0.47, 0.42, 8, TAU / 16), paint: bone, lift: 0.02 },
    {
      outline: [
        [-0.27, -0.18],
        [-0.23, -0.48],
        [0.23, -0.48],
        [0.27, -0.18],
      ],
      paint: bone,
      lift: 0.02,
    },
    { outline: eye, paint: hollow, lift: 0.04 },
    { outline: mirrored(eye), paint: hollow, lift: 0.04 },
    {
      outline: [
        [-0.065, -0.17],
        [0.065, -0.17],
        [0, -0.05],
      ],
      paint: hollow,
      lift: 0.04,
    },
  ];
}
