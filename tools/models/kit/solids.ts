// Closed solids that most things are made of. All of them stand on y 0 of the place where they are built.
// Undersides are closed too: back faces cast the shadows, so a hole would let light through.
import type { Vector3 } from "three";
import { lerp, TAU } from "../../../src/engine/core/maths";
import { areaNormal, cutRing, type Modeller, type Point, point } from "./modeller";
import type { Paint } from "./paint";

/** Ends that stick in another solid and so need no face. */
export type HiddenEnds = "top" | "foot" | "both";

export interface BoxOptions {
  top?: Paint;
  front?: Paint;
  back?: Paint;
  /** Size of the top over that of the foot, the same both ways or for x and z. */
  taper?: number | readonly [x: number, z: number];
  /** Moves the top along z. */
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
    m.face([foot[i]!, foot[next]!, head[next]!, head[i]!], sides[i]!);
  }
  if (hidden !== "top" && hidden !== "both") m.face(head, top);
  if (hidden !== "foot" && hidden !== "both") m.face([...foot].reverse(), paint);
}

export interface SkinOptions {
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
  const sides = rings[0]!.length;
  for (let i = 0; i < last; i++) {
    const [low, high] = [rings[i]!, rings[i + 1]!];
    for (let k = 0; k < sides; k++) {
      const next = (k + 1) % sides;
      m.face([low[k]!, low[next]!, high[next]!, high[k]!], paint(i, k));
    }
  }
  if (hidden !== "top" && hidden !== "both") m.face(rings[last]!, lid ?? paint(last - 1, 0));
  if (hidden !== "foot" && hidden !== "both") m.face([...rings[0]!].reverse(), foot ?? paint(0, 0));
}

/** One ring of a turned solid; `paint` colours the band above it, by side where it is a function. */
export type Ring = readonly [radius: number, height: number, paint: Paint | ((side: number) => Paint)];

/** A solid as turned on a lathe, from the lowest ring to the highest. */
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
    const [, , choice] = rings[band]!;
    return typeof choice === "function" ? choice(side) : choice;
  };
  skin(m, corners, paint, { ...ends, lid: lid ?? paint(rings.length - 1, 0) });
}

/** A pole, spar or rope along some points. `radius` may change from point to point. */
export function pole(
  m: Modeller,
  path: readonly Point[],
  radius: number | readonly number[],
  paint: Paint,
  { sides = 4, ends = paint, hidden }: { sides?: number; ends?: Paint; hidden?: HiddenEnds } = {},
): void {
  const rings = path.map((at, i) => {
    const along = path[Math.min(i + 1, path.length - 1)]!.clone()
      .sub(path[Math.max(0, i - 1)]!)
      .normalize();
    const aside = along
      .clone()
      .cross(Math.abs(along.y) > 0.95 ? point(1, 0, 0) : point(0, 1, 0))
      .normalize();
    const across = along.clone().cross(aside);
    const r = typeof radius === "number" ? radius : radius[i]!;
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

/** A flat shape with some thickness, drawn in x and y and centred on z 0: a blade, a star, a sign. */
export function plate(
  m: Modeller,
  outline: readonly (readonly [x: number, y: number])[],
  thickness: number,
  paint: Paint,
  edge: Paint = paint,
): void {
  const half = thickness / 2;
  const front = outline.map(([x, y]) => point(x, y, half));
  const back = outline.map(([x, y]) => point(x, y, -half));
  m.face(front, paint, point(0, 0, 1));
  m.face(back, paint, point(0, 0, -1));
  const middle = front.reduce((sum, corner) => sum.add(corner), point(0, 0, 0)).divideScalar(front.length);
  front.forEach((corner, i) => {
    const next = (i + 1) % front.length;
    const outward = corner.clone().add(front[next]!).multiplyScalar(0.5).sub(middle).setZ(0);
    m.face([corner, front[next]!, back[next]!, back[i]!], edge, outward);
  });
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
      const cell = (grid: Point[][]) => [
        grid[j]![i]!,
        grid[j]![i + 1]!,
        grid[j + 1]![i + 1]!,
        grid[j + 1]![i]!,
      ];
      // Diagonals run the same way on both faces and lean toward the middle, as cloth hangs.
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
    border(back[0]![i]!, back[0]![i + 1]!, front[0]![i + 1]!, front[0]![i]!, i, 0);
    border(
      front[lastRow]![i]!,
      front[lastRow]![i + 1]!,
      back[lastRow]![i + 1]!,
      back[lastRow]![i]!,
      i,
      lastRow - 1,
    );
  }
  for (let j = 0; j < lastRow; j++) {
    border(front[j]![0]!, front[j + 1]![0]!, back[j + 1]![0]!, back[j]![0]!, 0, j);
    border(
      back[j]![lastColumn]!,
      back[j + 1]![lastColumn]!,
      front[j + 1]![lastColumn]!,
      front[j]![lastColumn]!,
      lastColumn - 1,
      j,
    );
  }
}

export interface Plane {
  normal: Vector3;
  distance: number;
}

/** A face in stripes of height: each paint goes up to its height, the last one to the top. */
export function stripedFace(
  m: Modeller,
  corners: readonly Point[],
  facing: Vector3,
  stripes: readonly (readonly [upTo: number, Paint])[],
): void {
  let rest = corners;
  for (const [upTo, paint] of stripes) {
    const below = cutRing(rest, point(0, 1, 0), upTo);
    if (below.length > 2) m.face(below, paint, facing);
    rest = cutRing(rest, point(0, -1, 0), -upTo);
    if (rest.length < 3) return;
  }
}

/** The faces of the block that is left when each plane cuts away what lies in front of it. */
export function cutBlock(planes: readonly Plane[], size: number): Point[][] {
  const axes = [point(1, 0, 0), point(0, 1, 0), point(0, 0, 1)];
  const walls = [...axes, ...axes.map((axis) => axis.clone().negate())].map((normal) => ({
    normal,
    distance: size,
  }));
  const all = [
    ...planes.map(({ normal, distance }) => ({ normal: normal.clone().normalize(), distance })),
    ...walls,
  ];
  return all.flatMap((plane, i) => {
    let ring = wideSquare(plane, size * 4);
    all.forEach((other, k) => {
      if (k !== i) ring = cutRing(ring, other.normal, other.distance);
    });
    return ring.length > 2 ? [ring] : [];
  });
}

function wideSquare({ normal, distance }: Plane, half: number): Point[] {
  const right = (Math.abs(normal.y) > 0.9 ? point(1, 0, 0) : point(0, 1, 0)).cross(normal).normalize();
  const up = normal.clone().cross(right);
  const middle = normal.clone().multiplyScalar(distance);
  const corner = (x: number, y: number) =>
    middle
      .clone()
      .addScaledVector(right, x * half)
      .addScaledVector(up, y * half);
  return [corner(-1, -1), corner(1, -1), corner(1, 1), corner(-1, 1)];
}

/** Evenly spread values, both ends included. */
export function steps(from: number, to: number, count: number): number[] {
  return Array.from({ length: count + 1 }, (_, i) => lerp(from, to, i / count));
}
