// Tiles made of stones, scales or bricks. Each piece has its own light, and there are dark joints between them.
import { makeRng } from "../../../src/engine/core/random";
import { type Spread, spreadPoints } from "./ground";
import type { Ink } from "./ink";
import { TILE, Tile, wrap } from "./picture";

/** The number of the piece to which a pixel belongs; -1 for a joint. */
type Pieces = (x: number, y: number) => number;

interface StoneTones {
  readonly joint: Ink;
  readonly shade: Ink;
  readonly face: Ink;
  readonly light: Ink;
}

/** The limits between dark, normal and light pixels at a stone's edge. 0 is the stone's middle, 1 its upper left. */
interface StoneEdges {
  readonly light: number;
  readonly shade: number;
}

export function carve(pieces: Pieces, tones: StoneTones, edges: StoneEdges): Tile {
  const at: Pieces = (x, y) => pieces(wrap(x), wrap(y));
  const middles = pieceMiddles(at);
  return new Tile().repaint((_, x, y) => {
    const piece = at(x, y);
    if (piece < 0) return tones.joint;
    const { x: middleX, y: middleY, size } = middles.get(piece)!;
    const towardLight = -(0.6 * around(x - middleX) + around(y - middleY)) / size;
    const edge = (dx: number, dy: number) => at(x + dx, y) !== piece || at(x, y + dy) !== piece;
    if (towardLight < edges.shade && edge(1, 1)) return tones.shade;
    if (towardLight > edges.light && edge(-1, -1)) return tones.light;
    return tones.face;
  });
}

/** The shorter distance, inside the tile or across its edge, with its sign. */
function around(distance: number): number {
  return distance - Math.round(distance / TILE) * TILE;
}

function pieceMiddles(at: Pieces): Map<number, { x: number; y: number; size: number }> {
  const sums = new Map<number, { x: number; y: number; dx: number; dy: number; count: number }>();
  for (let y = 0; y < TILE; y++) {
    for (let x = 0; x < TILE; x++) {
      const piece = at(x, y);
      const sum = sums.get(piece) ?? { x, y, dx: 0, dy: 0, count: 0 };
      sum.dx += around(x - sum.x);
      sum.dy += around(y - sum.y);
      sum.count++;
      sums.set(piece, sum);
    }
  }
  const middles = new Map<number, { x: number; y: number; size: number }>();
  for (const [piece, { x, y, dx, dy, count }] of sums) {
    middles.set(piece, { x: x + dx / count, y: y + dy / count, size: Math.sqrt(count) });
  }
  return middles;
}

interface StoneCut extends Spread {
  readonly seed: number;
  /** Width of the joints. */
  readonly joint: number;
  /** How many pixels larger big stones are than small ones. */
  readonly variety?: number;
}

const VARIETY = [1, -0.6, 0.2, -1];
const EVENING_ROUNDS = 2;

/** Cuts a tile into stones. Each pixel belongs to the nearest of some points. Where two points are about equally near,
 * there is a joint. */
export function cutStones(cut: StoneCut): Pieces {
  const { joint, across = 1, upright = 1, variety = 0 } = cut;
  const points = spreadPoints(cut, makeRng(cut.seed)).map(([x, y]) => ({
    x: Math.floor(x),
    y: Math.floor(y),
  }));
  const nearest = (x: number, y: number) => {
    let piece = 0;
    let [near, next] = [Infinity, Infinity];
    points.forEach((point, i) => {
      const away = Math.hypot(around(x - point.x) * across, around(y - point.y) * upright);
      const distance = away - variety * VARIETY[i % VARIETY.length];
      if (distance < near) [piece, near, next] = [i, distance, near];
      else if (distance < next) next = distance;
    });
    return { piece, gap: next - near };
  };
  // Points in the middle of their stones make the stones rounder.
  for (let round = 0; round < EVENING_ROUNDS; round++) {
    const middles = pieceMiddles((x, y) => nearest(x, y).piece);
    for (const [piece, { x, y }] of middles) Object.assign(points[piece], { x: wrap(x), y: wrap(y) });
  }
  const pieces = Array.from({ length: TILE * TILE }, (_, place) => {
    const { piece, gap } = nearest(place % TILE, Math.floor(place / TILE));
    return gap < joint ? -1 : piece;
  });
  return (x, y) => pieces[y * TILE + x];
}
