// Ground for tiles that are repeated a thousand times: small hand-drawn shapes, spread so evenly that nobody sees the
// repetition.
import { makeRng, type Rng } from "../../../src/engine/core/random";
import { brightness, type Ink } from "./ink";
import { type Picture, TILE, type Tile } from "./picture";
import type { Point } from "./shapes";

export interface Spread {
  readonly count: number;
  /** How much distances across, and below, up and down count. Flat shapes can be closer together in one of the two
   * directions. */
  readonly across?: number;
  readonly upright?: number;
}

/** Points that are far from each other. Each is the best of 60 tries. */
export function spreadPoints({ count, across = 1, upright = 1 }: Spread, rng: Rng): Point[] {
  const points: Point[] = [];
  for (let i = 0; i < count; i++) {
    let best: Point = [0, 0];
    let farthest = -1;
    for (let attempt = 0; attempt < 60; attempt++) {
      const place: Point = [rng() * TILE, rng() * TILE];
      const nearest = Math.min(
        Infinity,
        ...points.map(([x, y]) => gap(x, place[0], across) ** 2 + gap(y, place[1], upright) ** 2),
      );
      if (nearest > farthest) {
        farthest = nearest;
        best = place;
      }
    }
    points.push(best);
  }
  return points;
}

/** The shorter distance, inside the tile or across its edge. */
function gap(a: number, b: number, weight: number): number {
  const straight = Math.abs(a - b);
  return Math.min(straight, TILE - straight) * weight;
}

/** Draws the shapes at the points. The largest ones get the first points, which have most room. */
export function stamp(tile: Tile, clumps: readonly Picture[], points: readonly Point[]): Tile {
  const bySize = [...clumps].sort((a, b) => b.width * b.height - a.width * a.height);
  points.forEach(([x, y], i) => {
    const clump = bySize[Math.floor((i / points.length) * bySize.length)];
    tile.put(clump, Math.floor(x) - (clump.width >> 1), Math.floor(y) - (clump.height >> 1));
  });
  return tile;
}

const TRIES = 400;

/** Draws the tile with many seeds, and returns the one without visible bands or spots. */
export function calmest(draw: (rng: Rng) => Tile): Tile {
  let best = draw(makeRng(1));
  let calm = unevenness(best);
  for (let seed = 2; seed <= TRIES; seed++) {
    const tile = draw(makeRng(seed));
    const value = unevenness(tile);
    if (value >= calm) continue;
    calm = value;
    best = tile;
  }
  return best;
}

/** How uneven the tile's brightness is. 0 is perfectly even. It compares strips of four rows or columns, and fields of
 * 10 by 10 pixels, with the whole tile. */
export function unevenness(tile: Tile): number {
  const known = new Map<Ink | null, number>([[null, 0]]);
  for (const ink of new Set(tile.pixels)) if (ink) known.set(ink, brightness(ink));
  const light = tile.pixels.map((ink) => known.get(ink)!);
  const mean = (left: number, top: number, width: number, height: number) => {
    let sum = 0;
    for (let y = top; y < top + height; y++) {
      for (let x = left; x < left + width; x++) sum += light[(y % TILE) * TILE + (x % TILE)];
    }
    return sum / (width * height);
  };
  const steps = Array.from({ length: TILE }, (_, i) => i);
  const corners = steps.filter((i) => i % 4 === 0);
  const rows = steps.map((i) => mean(0, i, TILE, 4));
  const columns = steps.map((i) => mean(i, 0, 4, TILE));
  const fields = corners.flatMap((y) => corners.map((x) => mean(x, y, 10, 10)));
  return 1.5 * deviation(rows) + 1.5 * deviation(columns) + deviation(fields);
}

function deviation(values: readonly number[]): number {
  const mean = values.reduce((sum, value) => sum + value) / values.length;
  return Math.sqrt(values.reduce((sum, value) => sum + (value - mean) ** 2, 0) / values.length);
}
