import { describe, expect, test, vi } from "vitest";
import { Particles } from "./particles";

const at = (pool: Particles, slot: number) => pool.points.geometry.getAttribute("position").getX(slot);
const alpha = (pool: Particles, slot: number) => pool.points.geometry.getAttribute("tone").getW(slot);
const place = (x: number) => ({ x, y: 0, z: 0 });

describe("particles", () => {
  test("a full pool never grows, and the live ones stay in a row", () => {
    const pool = new Particles(3, false);
    for (const x of [1, 2, 3, 4]) pool.spawn({ pos: place(x), life: 10 });
    expect(pool.n).toBe(3);
    expect([0, 1, 2].map((slot) => at(pool, slot)).sort()).toEqual([2, 3, 4]);
    pool.clear();
    expect(pool.points.visible).toBe(false);
  });

  test("a particle keeps its alpha until the last third of its life", () => {
    vi.spyOn(Math, "random").mockReturnValue(0.5);
    const pool = new Particles(1, true);
    pool.spawn({ pos: place(0), life: 3, alpha: 0.9 });
    pool.update(1.5);
    expect(alpha(pool, 0)).toBeCloseTo(0.9);
    pool.update(1);
    expect(alpha(pool, 0)).toBeCloseTo(0.45);
    pool.update(1);
    expect(pool.n).toBe(0);
    vi.restoreAllMocks();
  });

  test("a sticky particle rests where the collider says, for its stick life", () => {
    const pool = new Particles(2, false);
    pool.collider = (point) => (point.y < 0 ? { x: point.x, y: 0, z: 0 } : null);
    pool.spawn({ pos: place(5), gravity: 10, life: 1, sticky: true, stickLife: 4 });
    pool.spawn({ pos: place(6), gravity: 10, life: 1, stickLife: 4 });
    for (let i = 0; i < 30; i++) pool.update(0.1);
    expect(pool.n).toBe(1);
    expect(at(pool, 0)).toBe(5);
    expect(pool.points.geometry.getAttribute("position").getY(0)).toBe(0);
    for (let i = 0; i < 15; i++) pool.update(0.1);
    expect(pool.n).toBe(0);
  });
});
