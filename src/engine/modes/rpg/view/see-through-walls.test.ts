import { expect, test } from "vitest";
import { CUTAWAY_UNIFORMS } from "../../../world/cutaway";
import { valleyWith } from "../rules/valley-for-tests";
import { SeeThroughWalls } from "./see-through-walls";

test("a house opens while it hides the hero, a low wall doesn't, and the next level begins with solid walls", () => {
  const { on, radius, toward } = CUTAWAY_UNIFORMS;
  const before = [on.value, radius.value, ...toward.value];
  const v = valleyWith();
  let height = 3;
  const solidPoint = (x: number, y: number, z: number) =>
    Math.abs(x) < 1.5 && Math.abs(z) < 1.5 && y > 0.5 && y < 0.5 + height;
  const walls = new SeeThroughWalls(v, { solidPoint });
  const look = (x: number, z: number, frames = 90) => {
    Object.assign(v.heroUnit!, { x, z });
    for (let i = 0; i < frames; i++) walls.update(1 / 60, Math.PI / 4, 0.84);
    return on.value;
  };
  expect(look(2, 2)).toBe(0);
  expect(look(-2, -2)).toBeGreaterThan(0.9);
  // It doesn't flicker while he runs past gaps.
  expect(look(2, 2, 20)).toBeGreaterThan(0.9);
  height = 1;
  expect(look(-2, -2)).toBe(0);
  height = 3;
  look(-2, -2);
  walls.dispose();
  expect([on.value, radius.value, ...toward.value]).toEqual(before);
});

test("two blocks that touch only at their corners open, too, when the hero stands behind them", () => {
  const solidPoint = (x: number, y: number, z: number) => Math.round(x) + Math.round(z) === 1 && y < 3.5;
  const v = valleyWith();
  Object.assign(v.heroUnit!, { x: 0, z: 0 });
  const walls = new SeeThroughWalls(v, { solidPoint });
  for (let i = 0; i < 90; i++) walls.update(1 / 60, Math.PI / 4, 0.84);
  expect(CUTAWAY_UNIFORMS.on.value).toBeGreaterThan(0.9);
  walls.dispose();
});
