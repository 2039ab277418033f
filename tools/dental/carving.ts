// Carves shapes out of blocks, shades them, and writes them down as few boxes.
import { clamp } from "../../src/engine/core/maths";
import type { BlockEntry } from "../../src/engine/level/level-def";

export type Place = readonly [x: number, y: number, z: number];

/** What fills a cell. Dirt has a group, which its tool cleans. */
export interface Filling {
  readonly skin: string;
  readonly group?: string;
}

/** Numbers a cell: first by height, then from back to front, then from left to right. */
function keyOf(x: number, y: number, z: number): number {
  return ((y + 128) * 256 + z + 128) * 256 + x + 128;
}

export class Carving {
  private readonly cells = new Map<number, { readonly at: Place; readonly filling: Filling }>();
  /** The cells that can be seen, known once everything is carved. */
  private readonly surface = new Set<number>();

  get(x: number, y: number, z: number): Filling | undefined {
    return this.cells.get(keyOf(x, y, z))?.filling;
  }

  put(x: number, y: number, z: number, filling: Filling): void {
    this.cells.set(keyOf(x, y, z), { at: [x, y, z], filling });
  }

  /** Fills the cells between two corners for which `pick` names something. */
  carve(from: Place, to: Place, pick: (x: number, y: number, z: number) => Filling | null): void {
    for (let y = from[1]; y <= to[1]; y++)
      for (let z = from[2]; z <= to[2]; z++)
        for (let x = from[0]; x <= to[0]; x++) {
          const filling = pick(x, y, z);
          if (filling) this.put(x, y, z, filling);
        }
  }

  /** Gives each visible cell of the lightest tone the one that fits its place, and a darker one in grooves. The tones go
   * from light to dark, and `shade` tells from 0 to 1 how dark a place is. Cells with a `bright` filling don't count as
   * walls of a groove. */
  light(tones: readonly Filling[], shade: (...at: Place) => number, bright: readonly Filling[]): void {
    for (const [key, { at }] of this.cells) if (!this.isBuried(at)) this.surface.add(key);
    for (const key of this.surface) {
      const { at, filling } = this.cells.get(key)!;
      if (filling !== tones[0]) continue;
      const dark = shade(...at) + 4.5 * Math.max(0, this.depth(at, bright) - 0.66);
      this.put(...at, tones[Math.floor(clamp(dark, 0, 0.999) * tones.length)]);
    }
  }

  /** Empties what lies deep inside, so that the level loads faster. */
  private hollow(): void {
    const near = new Set<number>();
    for (const key of this.surface) {
      const [x, y, z] = this.cells.get(key)!.at;
      for (const place of placesIn([x - 1, y - 1, z - 1], [x + 1, y + 1, z + 1])) near.add(keyOf(...place));
    }
    for (const key of this.cells.keys()) if (!near.has(key)) this.cells.delete(key);
  }

  /** Tells how deep a cell lies in a groove: the share of the cells around it that are filled, but not with `bright`. */
  private depth([x, y, z]: Place, bright: readonly Filling[]): number {
    const filled = AROUND.filter(([dx, dy, dz]) => {
      const filling = this.get(x + dx, y + dy, z + dz);
      return filling && !bright.includes(filling);
    });
    return filled.length / AROUND.length;
  }

  /** Writes everything down as few boxes. They look the same from where a player can look; hidden cells may take any
   * skin or stay empty. */
  boxes(): BlockEntry[] {
    this.hollow();
    const left = new Set(this.surface);
    const entries: BlockEntry[] = [];
    for (const key of [...left].sort((a, b) => a - b)) {
      if (!left.has(key)) continue;
      const { at, filling } = this.cells.get(key)!;
      const boxes = GROWTHS.map((axes) => this.grow(at, axes, filling));
      const news = boxes.map((to) => placesIn(at, to).filter((place) => left.has(keyOf(...place))).length);
      const to = boxes[news.indexOf(Math.max(...news))];
      for (const place of placesIn(at, to)) left.delete(keyOf(...place));
      entries.push({ from: [...at], to, type: "stone", ...filling });
    }
    return entries;
  }

  /** Gives the far corner of the largest box that grows from a cell, along one axis after the other. */
  private grow(at: Place, axes: readonly number[], filling: Filling): [number, number, number] {
    const to: [number, number, number] = [...at];
    for (const axis of axes) while (this.canGrow(at, to, axis, filling)) to[axis]++;
    return to;
  }

  private canGrow(from: Place, to: Place, axis: number, { group, skin }: Filling): boolean {
    const low: [number, number, number] = [...from];
    const high: [number, number, number] = [...to];
    low[axis] = high[axis] = to[axis] + 1;
    return placesIn(low, high).every((place) => {
      const key = keyOf(...place);
      const there = this.cells.get(key)?.filling;
      return there !== undefined && (there.skin === skin || (!group && !this.surface.has(key)));
    });
  }

  /** Tells whether a cell can't be seen, even when dirt beside it is gone. Nobody looks from behind. */
  private isBuried([x, y, z]: Place): boolean {
    return SEEN_SIDES.every(([dx, dy, dz]) => {
      const beside = this.get(x + dx, y + dy, z + dz);
      return beside !== undefined && !beside.group;
    });
  }
}

export const SIDES: readonly Place[] = [
  [1, 0, 0],
  [-1, 0, 0],
  [0, 1, 0],
  [0, -1, 0],
  [0, 0, 1],
  [0, 0, -1],
];

/** The orders in which a box may grow along the axes. */
const GROWTHS = [
  [0, 2, 1],
  [0, 1, 2],
  [1, 0, 2],
  [1, 2, 0],
  [2, 0, 1],
  [2, 1, 0],
] as const;

const SEEN_SIDES = SIDES.filter(([, , dz]) => dz >= 0);

export function placesIn(from: Place, to: Place): Place[] {
  const places: Place[] = [];
  for (let y = from[1]; y <= to[1]; y++)
    for (let z = from[2]; z <= to[2]; z++) for (let x = from[0]; x <= to[0]; x++) places.push([x, y, z]);
  return places;
}

const AROUND = placesIn([-6, -6, -6], [6, 6, 6]).filter((place) => Math.hypot(...place) <= 6);
