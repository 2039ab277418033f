// Square sails full of wind, and the emblems painted on them.
import { lerp } from "../../../src/engine/core/maths";
import { areaNormal, cutRing, type Modeller, type Point, point } from "../kit/modeller";
import type { Paint } from "../kit/paint";
import { sheet } from "../kit/solids";
import type { Emblem } from "./emblems";

export interface Sail {
  /** The sail's upper edge along the ship. `belly` is how far the wind pushes the sail towards the bow. */
  z: number;
  foot: number;
  head: number;
  halfFoot: number;
  halfHead: number;
  belly: number;
  columns: keyof typeof COLUMNS;
  paint: (column: number, row: number) => Paint;
  edge: Paint;
  thickness?: number;
  emblems?: readonly PlacedEmblem[];
}

interface PlacedEmblem {
  shape: Emblem;
  /** Height of the emblem's middle, from 0 at the sail's lower edge to 1 at the upper one. */
  at: number;
  /** Half the emblem's width, as a share of half the sail's width. */
  size: number;
  /** The side of the sail on which the emblem is painted. */
  side: "bow" | "stern";
}

/** How the belly changes from the upper edge to the lower one: pairs of the way down and the share of the belly there.
 * Since the sail is bent, some of it can always be seen from above. */
const PROFILE = [
  [0, 0],
  [0.16, 0.58],
  [0.42, 1],
  [0.7, 0.86],
  [1, 0.05],
] as const;

/** How the belly changes from the middle to the side: pairs of the way out and the share of the belly there. */
const FULLNESS = [
  [0, 1],
  [0.33, 0.97],
  [0.66, 0.84],
  [1, 0.38],
] as const;

const COLUMNS = {
  4: [-1, -0.55, 0, 0.55, 1],
  5: [-1, -0.62, -0.21, 0.21, 0.62, 1],
  6: [-1, -0.66, -0.33, 0, 0.33, 0.66, 1],
} as const;

const ROWS = PROFILE.map(([down]) => 1 - down).reverse();

export function hoist(m: Modeller, sail: Sail): void {
  const columns = COLUMNS[sail.columns];
  const thickness = sail.thickness ?? 0.08;
  const surface = (u: number, v: number) => clothPoint(sail, u, v);
  m.shaded(0.35, () => sheet(m, surface, columns, ROWS, thickness, sail.paint, sail.edge));
  m.shaded(0.2, () => {
    for (const emblem of sail.emblems ?? []) paintEmblem(m, sail, emblem, columns, thickness);
  });
}

function clothPoint(sail: Sail, u: number, v: number): Point {
  const down = 1 - v;
  const height = sail.head - sail.foot;
  const halfWidth = lerp(sail.halfHead, sail.halfFoot, down) * (1 - 0.06 * Math.sin(Math.PI * down));
  const belly = sail.belly * along(PROFILE, down) * along(FULLNESS, Math.abs(u));
  const arch = 0.16 * height * (1 - u * u) * (2 * Math.max(0, down - 0.5)) ** 2;
  return point(u * halfWidth, sail.foot + v * height + arch, sail.z - belly);
}

function along(table: readonly (readonly [number, number])[], value: number): number {
  const next = Math.max(
    1,
    table.findIndex(([at]) => value <= at),
  );
  const [from, low] = table[next - 1];
  const [to, high] = table[next];
  return lerp(low, high, (value - from) / (to - from));
}

/** Cuts the emblem's shapes along the sail's own parts, so that they follow its bent surface. */
function paintEmblem(
  m: Modeller,
  sail: Sail,
  { shape, at, size, side }: PlacedEmblem,
  columns: readonly number[],
  thickness: number,
): void {
  const toward = side === "bow" ? -1 : 1;
  const halfWidth = lerp(sail.halfFoot, sail.halfHead, at);
  const tall = (size * halfWidth) / (sail.head - sail.foot);
  for (const { outline, paint, lift = 0 } of shape) {
    const flat = outline.map(([x, y]) => point(x * size, at + y * tall, 0));
    for (let j = 0; j < ROWS.length - 1; j++) {
      for (let i = 0; i < columns.length - 1; i++) {
        const [u0, u1, v0, v1] = [columns[i], columns[i + 1], ROWS[j], ROWS[j + 1]];
        let piece = cutRing(flat, point(1, 0, 0), u1);
        piece = cutRing(piece, point(-1, 0, 0), -u0);
        piece = cutRing(piece, point(0, 1, 0), v1);
        piece = cutRing(piece, point(0, -1, 0), -v0);
        if (piece.length < 3) continue;
        const corner = (u: number, v: number) =>
          clothPoint(sail, u, v).addScaledVector(outward(sail, u, v, toward), thickness / 2 + 0.027 + lift);
        const cell = [corner(u0, v0), corner(u1, v0), corner(u1, v1), corner(u0, v1)] as const;
        const placed = piece.map((p) => {
          const across = (p.x - u0) / (u1 - u0);
          const up = (p.y - v0) / (v1 - v0);
          return cell[0].clone().lerp(cell[1], across).lerp(cell[3].clone().lerp(cell[2], across), up);
        });
        m.face(placed, paint, point(0, 0, toward));
      }
    }
  }
}

function outward(sail: Sail, u: number, v: number, toward: 1 | -1): Point {
  const step = 0.12;
  const [left, right] = [Math.max(-1, u - step), Math.min(1, u + step)];
  const [low, high] = [Math.max(0, v - step), Math.min(1, v + step)];
  const ring = [
    clothPoint(sail, left, low),
    clothPoint(sail, right, low),
    clothPoint(sail, right, high),
    clothPoint(sail, left, high),
  ];
  const normal = areaNormal(ring).normalize();
  return normal.z * toward < 0 ? normal.negate() : normal;
}
