// Closed solids of which most things are built. All of them stand on y 0. Their undersides are closed, too, since
// back faces cast the shadows, and a hole would let light through.
import { lerp, TAU } from "../../../src/engine/core/maths";
import { areaNormal, type Modeller, type Point, point } from "./modeller";
import type { Paint } from "./paint";

/** Ends that are inside another solid and so need no face. */
type HiddenEnds = "top" | "foot" | "both";

interface BoxOptions {
  top?: Paint;
  front?: Paint;
  back?: Paint;
  /** Size of the top as a share of the foot's: one number for both directions, or one each for x and z. */
  taper?: number | readonly [x: number, z: number];
  /** How far the top is moved along z. */
  leanZ?: number;
  hidden?: HiddenEnds;
}

/** A box centred on the y axis. */
export function box(
  m: Modeller,
  [width, height, depth]: readonly [number, number, number],
  paint: Paint,
  options: BoxOptions = {},
): void {
  const { taper = 1, leanZ = 0, top = paint, front = paint, back = paint, hidden } = options;
  const [taperX, taperZ] = typeof taper === "number" ? [taper, taper] : taper;
  const x = width / 2;
  const z = depth / 2;
  const foot = [point(-x, 0, z), point(x, 0, z), point(x, 0, -z), point(-x, 0, -z)] as const;
  const head = foot.map((p) => point(p.x * taperX, height, p.z * taperZ + leanZ)) as unknown as typeof foot;
  const sides = [front, paint, back, paint];
  for (let i = 0; i < 4; i++) {
    const next = (i + 1) % 4;
    m.face([foot[i], foot[next], head[next], head[i]], sides[i]);
  }
  if (hidden !== "top" && hidden !== "both") m.face(head, top);
  if (hidden !== "foot" && hidden !== "both") m.face([...foot].reverse(), paint);
}

interface SkinOptions {
  foot?: Paint;
  lid?: Paint;
  hidden?: HiddenEnds;
}

/**
 * Closes the space between rings that have equally many corners. Seen from the last ring, the corners run
 * anticlockwise. `paint` gets the length, counted from the first ring, and the side.
 */
export function skin(
  m: Modeller,
  rings: readonly (readonly Point[])[],
  paint: (length: number, side: number) => Paint,
  { foot, lid, hidden }: SkinOptions = {},
): void {
  const last = rings.length - 1;
  const sides = rings[0].length;
  for (let i = 0; i < last; i++) {
    const [low, high] = [rings[i], rings[i + 1]];
    for (let k = 0; k < sides; k++) {
      const next = (k + 1) % sides;
      m.face([low[k], low[next], high[next], high[k]], paint(i, k));
    }
  }
  if (hidden !== "top" && hidden !== "both") m.face(rings[last], lid ?? paint(last - 1, 0));
  if (hidden !== "foot" && hidden !== "both") m.face([...rings[0]].reverse(), foot ?? paint(0, 0));
}

/** One ring of a turned solid. `paint` colours the band above it; as a function, it chooses a colour for each side. */
export type Ring = readonly [radius: number, height: number, paint: Paint | ((side: number) => Paint)];

/** A solid with round rings, from the lowest ring to the highest. */
export function turned(
  m: Modeller,
  sides: number,
  rings: readonly Ring[],
  options: SkinOptions & { squeezeZ?: number } = {},
): void {
  const { squeezeZ = 1, lid, ...ends } = options;
  const corners = rings.map(([radius, height]) =>
    Array.from({ length: sides }, (_, i) => {
      const angle = ((i + 0.5) / sides) * TAU;
      return point(Math.sin(angle) * radius, height, Math.cos(angle) * radius * squeezeZ);
    }),
  );
  const paint = (band: number, side: number) => {
    const [, , choice] = rings[band];
    return typeof choice === "function" ? choice(side) : choice;
  };
  skin(m, corners, paint, { ...ends, lid: lid ?? paint(rings.length - 1, 0) });
}

/**
 * A pole, spar or rope along some points. `radius` may change from point to point. With four sides an edge, not
 * a face, lies on top: nobody is to stand on a spar.
 */
export function pole(
  m: Modeller,
  path: readonly Point[],
  radius: number | readonly number[],
  paint: Paint,
  { sides = 4, ends = paint, hidden }: { sides?: number; ends?: Paint; hidden?: HiddenEnds } = {},
): void {
  const rings = path.map((at, i) => {
    const along = path[Math.min(i + 1, path.length - 1)]
      .clone()
      .sub(path[Math.max(0, i - 1)])
      .normalize();
    const aside = along
      .clone()
      .cross(Math.abs(along.y) > 0.95 ? point(1, 0, 0) : point(0, 1, 0))
      .normalize();
    const across = along.clone().cross(aside);
    const r = typeof radius === "number" ? radius : radius[i];
    return Array.from({ length: sides }, (_, k) => {
      const angle = (k / sides) * TAU;
      return at
        .clone()
        .addScaledVector(aside, Math.cos(angle) * r)
        .addScaledVector(across, Math.sin(angle) * r);
    });
  });
  skin(m, rings, () => paint, { foot: ends, lid: ends, hidden });
}

/**
 * A cloth or shell of some thickness. `surface` gives its points for u from -1 to 1 and v from 0 to 1, and
 * `columns` and `rows` tell where it may bend.
 */
export function sheet(
  m: Modeller,
  surface: (u: number, v: number) => Point,
  columns: readonly number[],
  rows: readonly number[],
  thickness: number,
  paint: (column: number, row: number) => Paint,
  edge?: Paint,
): void {
  const step = 1e-3;
  const side = (offset: number) =>
    rows.map((v) =>
      columns.map((u) => {
        const alongU = surface(Math.min(1, u + step), v).sub(surface(Math.max(-1, u - step), v));
        const alongV = surface(u, Math.min(1, v + step)).sub(surface(u, Math.max(0, v - step)));
        return surface(u, v).addScaledVector(alongU.cross(alongV).normalize(), offset);
      }),
    );
  const front = side(thickness / 2);
  const back = side(-thickness / 2);
  const lastColumn = columns.length - 1;
  const lastRow = rows.length - 1;
  for (let j = 0; j < lastRow; j++) {
    for (let i = 0; i < lastColumn; i++) {
      const cell = (grid: Point[][]) => [grid[j][i], grid[j][i + 1], grid[j + 1][i + 1], grid[j + 1][i]];
      // The diagonals are the same on both faces and lean towards the middle, as hanging cloth does.
      const split = i < lastColumn / 2 ? "second" : "first";
      const ring = cell(front);
      const normal = areaNormal(ring);
      m.face(ring, paint(i, j), normal, split);
      m.face(cell(back), paint(i, j), normal.clone().negate(), split === "first" ? "second" : "first");
    }
  }
  const border = (a: Point, b: Point, c: Point, d: Point, column: number, row: number) =>
    m.face([a, b, c, d], edge ?? paint(column, row));
  for (let i = 0; i < lastColumn; i++) {
    border(back[0][i], back[0][i + 1], front[0][i + 1], front[0][i], i, 0);
    border(front[lastRow][i], front[lastRow][i + 1], back[lastRow][i + 1], back[lastRow][i], i, lastRow - 1);
  }
  for (let j = 0; j < lastRow; j++) {
    border(front[j][0], front[j + 1][0], back[j + 1][0], back[j][0], 0, j);
    border(
      back[j][lastColumn],
      back[j + 1][lastColumn],
      front[j + 1][lastColumn],
      front[j][lastColumn],
      lastColumn - 1,
      j,
    );
  }
}

/** Evenly spread values, both ends included. */
export function steps(from: number, to: number, count: number): number[] {
  return Array.from({ length: count + 1 }, (_, i) => lerp(from, to, i / count));
}
