// Walks through the block world: avoids hedges and fires, and finds the way round them.
import type { Vec3 } from "../../../src/engine/level/level-def";
import { cellOf, SIDES } from "../../../src/engine/world/views";
import type { World } from "../../../src/engine/world/world";

const LOOKS_AGAIN = 0.7;

export class Walker {
  private way: Vec3[] = [];
  private goal = "";
  private looksAt = 0;

  constructor(
    private readonly world: World,
    private readonly at: { x: number; y: number; z: number },
  ) {}

  /** Moves the player. He slides along what is in the way. */
  step(x: number, z: number): void {
    const { at } = this;
    for (const [dx, dz] of [
      [x, z],
      [x, 0],
      [0, z],
    ] as const) {
      const floor = this.floor(cellOf(at.x + dx), cellOf(at.z + dz), at.y);
      if (floor === null) continue;
      at.x += dx;
      at.z += dz;
      at.y = floor + 0.5;
      return;
    }
  }

  /** The direction towards the next cell of the way, with length 1, or zero at the goal. */
  toward(goal: Vec3, t: number): { x: number; z: number } {
    const { at, way } = this;
    const name = `${cellOf(goal[0])},${cellOf(goal[2])}`;
    if (name !== this.goal || t > this.looksAt || way.length === 0) {
      this.goal = name;
      this.looksAt = t + LOOKS_AGAIN;
      this.way = this.findWay(goal);
    }
    const isHere = ([x, , z]: Vec3) => Math.hypot(x - at.x, z - at.z) < 0.45;
    while (this.way.length > 1 && isHere(this.way[0])) this.way.shift();
    const [x, , z] = this.way[0] ?? goal;
    const far = Math.hypot(x - at.x, z - at.z);
    return far > 0.05 ? { x: (x - at.x) / far, z: (z - at.z) / far } : { x: 0, z: 0 };
  }

  /** The height of the floor where the player can stand next; null for none. A jump takes him one cell up. */
  private floor(x: number, z: number, y: number): number | null {
    const { world } = this;
    const floor = world.floorBelow(x, z, y + 0.9);
    if (floor === null || floor + 0.5 > y + 1.1 || floor + 0.5 < y - 3) return null;
    // Hedges and edges have a skin of their own, and players stay away from them.
    if (floor + 0.5 > y + 0.5 && world.get(x, cellOf(floor - 0.5), z)?.skin) return null;
    const feet = cellOf(floor + 0.5);
    return world.solid3(x, feet, z) || world.solid3(x, feet + 1, z) || world.hazard3(x, feet, z)
      ? null
      : floor;
  }

  private findWay(goal: Vec3): Vec3[] {
    const start: Vec3 = [cellOf(this.at.x), this.at.y, cellOf(this.at.z)];
    const before = new Map<string, Vec3 | null>([[`${start[0]},${start[2]}`, null]]);
    const open = [start];
    for (const here of open) {
      if (here[0] === cellOf(goal[0]) && here[2] === cellOf(goal[2])) {
        const way: Vec3[] = [];
        for (let back: Vec3 | null | undefined = here; back; back = before.get(`${back[0]},${back[2]}`)) {
          way.unshift(back);
        }
        return way.slice(1);
      }
      for (const [dx, dz] of SIDES) {
        const name = `${here[0] + dx},${here[2] + dz}`;
        const floor = before.has(name) ? null : this.floor(here[0] + dx, here[2] + dz, here[1]);
        if (floor === null) continue;
        before.set(name, here);
        open.push([here[0] + dx, floor + 0.5, here[2] + dz]);
      }
    }
    return [];
  }
}
