import { afterAll, beforeAll, describe, expect, test, vi } from "vitest";
import type { BlockEntry, EntityDef } from "../../level/level-def";
import type { World } from "../world";
import { worldOf } from "../world-for-tests";
import { Enemy, type EnemyEvent } from "./enemy";

const DT = 1 / 120;
const SHELF: BlockEntry = { from: [-4, 0, 0], to: [4, 0, 0], type: "stone" };
const SHELF_TOP = 0.5;

function enemy(kind: string, more: Partial<EntityDef> = {}): Enemy {
  return new Enemy({ type: "enemy", kind, pos: [0, 1, 0], ...more });
}

/** Lets the enemy play for some seconds. The player stands at `pu` at the height of the shelf. */
function play(monster: Enemy, grid: World, seconds: number, pu = 99, more: { killY?: number } = {}) {
  const events: EnemyEvent[] = [];
  const path: number[] = [];
  for (let t = 0; t < seconds; t += DT) {
    events.push(...monster.step(DT, { world: grid, view: 0, pu, py: 1, ...more }));
    path.push(monster.x);
  }
  return { events, left: Math.min(...path), right: Math.max(...path) };
}

// No pictures are loaded here, so each figure is a plain block and warns about it.
beforeAll(() => void vi.spyOn(console, "warn").mockImplementation(() => {}));
afterAll(() => vi.restoreAllMocks());

describe("enemies of the side view", () => {
  test("a blob turns at ledges, at walls and at the end of its range", () => {
    const free = play(enemy("blob"), worldOf(SHELF), 20);
    expect(free.left).toBeGreaterThan(-4.2);
    expect(free.left).toBeLessThan(-4);
    expect(free.right).toBeLessThan(4.2);
    const walled = play(enemy("blob"), worldOf(SHELF, { at: [3, 1, 0], type: "stone" }), 20);
    expect(walled.right).toBeLessThan(2.2);
    const tied = play(enemy("blob", { range: 2 }), worldOf(SHELF), 20);
    expect([Math.round(tied.left), Math.round(tied.right)]).toEqual([-2, 2]);
  });

  test("a blob walks on the visible front of the ground, whatever its own depth is", () => {
    const grid = worldOf(SHELF, { from: [-4, 0, 5], to: [4, 0, 5], type: "stone" });
    const blob = enemy("blob");
    play(blob, grid, 0.1);
    expect(blob.z).toBe(5);
  });

  test("a slime hurts only once it is out, and sinks back", () => {
    const slime = enemy("slime", { pos: [3, 1, 0] });
    expect([slime.harmful(), slime.stompable(), slime.body(0).hh]).toEqual([false, false, 0.12]);
    const { events } = play(slime, worldOf(SHELF), 0.3, 4);
    expect(events).toEqual(["rise"]);
    expect(slime.harmful()).toBe(true);
    const { hh, y } = slime.body(0);
    expect(y - hh).toBeCloseTo(SHELF_TOP);
    play(slime, worldOf(SHELF), 1.6, 4);
    expect(slime.mode).toBe("idle");
  });

  test("a ghost dashes at a player that it faces", () => {
    const ghost = enemy("ghost");
    expect(play(ghost, worldOf(SHELF), 0.1, -3).events).toEqual([]);
    expect(play(ghost, worldOf(SHELF), 0.1, 3).events).toEqual(["dash"]);
  });

  test("a brute takes three stomps, and its slam reaches ahead along the ground", () => {
    const brute = enemy("brute");
    const { events } = play(brute, worldOf(SHELF), 0.6, 3);
    expect(events).toEqual(["slam"]);
    const [body, shock] = brute.hurtBoxes(0);
    expect(shock.u - shock.hw).toBeCloseTo(body.u + body.hw);
    expect(shock.y - shock.hh).toBeCloseTo(SHELF_TOP);

    expect(brute.stomp()).toBe(false);
    expect(brute.stompable()).toBe(false);
    expect(brute.hurtBoxes(0)).toHaveLength(1);
    play(brute, worldOf(SHELF), 1.05);
    expect(brute.stompable()).toBe(true);
    expect([brute.stomp(), brute.stomp()]).toEqual([false, true]);
    expect(play(brute, worldOf(SHELF), DT).events).toEqual(["dead"]);
    expect(brute.alive).toBe(false);
  });

  test("an enemy that falls out of the level dies silently", () => {
    const blob = enemy("blob");
    expect(play(blob, worldOf(), 3, 99, { killY: -5 }).events).toEqual([]);
    expect(blob.alive).toBe(false);
  });

  test("an unknown kind walks like a blob, and a coloured one is harmless while its colour is on", () => {
    const odd = enemy("moth", { color: "red" });
    const grid = worldOf(SHELF);
    expect(odd.kind).toBe("blob");
    expect(odd.phased(grid)).toBe(false);
    grid.state.activeColor = "red";
    expect(odd.phased(grid)).toBe(true);
  });
});
