import { expect, test, vi } from "vitest";
import { type AthleteInput, NO_INPUT } from "./athlete";
import { SPORTS_STEP } from "./ball-sport";
import { BasketSport } from "./basket";
import type { MatchHost } from "./match-host";
import { PLAIN_CHAR } from "./roster";
import { silentHost } from "./silent-host";

/** One athlete on each side, both steered by people. Team 0 has the ball at this distance from the hoop, and the rival
 * is far away. */
function court(range: number, over: Partial<MatchHost> = {}): BasketSport {
  const match = new BasketSport(silentHost(5, over), [[PLAIN_CHAR], [PLAIN_CHAR]]);
  match.athletes.forEach((athlete, i) => {
    athlete.human = i;
  });
  match.resetServe(0);
  const [me, rival] = match.athletes;
  Object.assign(me, { x: 7.3 - range, z: 0 });
  Object.assign(rival, { x: -8, z: 4 });
  match.holdT = 1;
  return match;
}

function run(match: BasketSport, seconds: number, ...inputs: Partial<AthleteInput>[]): void {
  const pads = [0, 1].map((i) => ({ ...NO_INPUT, ...inputs[i] }));
  for (let t = 0; t < seconds - 1e-9; t += SPORTS_STEP) match.step(SPORTS_STEP, pads);
}

const shoot = (match: BasketSport) => run(match, SPORTS_STEP, { hit: true });

test.each([
  { range: 2, text: "Cesta!", value: 2 },
  { range: 4, text: "Cesta!", value: 2 },
  { range: 4.5, text: "3 pontos!", value: 3 },
  { range: 7, text: "3 pontos!", value: 3 },
])("a shot from $range that goes in counts $value", ({ range, text, value }) => {
  const point = vi.fn();
  // The first random number decides whether the ball goes in.
  const match = court(range, { point, random: () => 0.001 });
  shoot(match);
  run(match, 2);
  expect(point.mock.calls).toEqual([[0, text, value]]);
  expect(match.state).toBe("dead");
});

test("a ball that falls through the own team's hoop gives the rivals two points", () => {
  const point = vi.fn();
  const match = court(4, { point });
  shoot(match);
  Object.assign(match.ball.p, { x: -7.3, y: 2.7, z: 0 });
  Object.assign(match.ball.v, { x: 0, y: -3, z: 0 });
  run(match, 0.2);
  expect(point.mock.calls).toEqual([[1, "Cesta!", 2]]);
});

test("an athlete who holds the ball in the air can't shoot or pass, and no lunge takes it from him", () => {
  const count = vi.fn();
  const match = court(4, { count, random: () => 0.001 });
  const [me, rival] = match.athletes;
  Object.assign(me, { y: 1, vy: 2 });
  Object.assign(rival, { x: me.x + 0.7, z: 0, cd: 9 });
  run(match, 0.1, { hit: true, jump: true }, { dive: true, x: -1 });
  expect(match.carrier).toBe(me);
  expect(count).not.toHaveBeenCalled();
  Object.assign(me, { y: 0, vy: 0 });
  Object.assign(rival, { x: me.x + 0.7, z: 0, dive: 0 });
  run(match, 0.1, {}, { dive: true, x: -1 });
  expect(match.carrier).toBe(rival);
  expect(count.mock.calls).toEqual([["steal", 1]]);
});

test("a shot that is blocked at its release never scores", () => {
  const [count, point] = [vi.fn(), vi.fn()];
  const match = court(3, { count, point, random: () => 0.001 });
  const [me, rival] = match.athletes;
  Object.assign(rival, { x: me.x + 1, z: 0, y: 1, vy: 0 });
  shoot(match);
  expect(count.mock.calls).toEqual([["block", 1]]);
  expect(match.flight).toBeNull();
  Object.assign(match.ball.p, { x: 7.3, y: 2.7, z: 0 });
  Object.assign(match.ball.v, { x: 0, y: -3, z: 0 });
  run(match, 0.2);
  expect(point).not.toHaveBeenCalled();
});

test("somebody can take the ball in every corner of the court", () => {
  const match = court(4, { random: () => 0.999 });
  shoot(match);
  match.flight!.done = true;
  Object.assign(match.ball.p, { x: -9, y: 0.22, z: -6 });
  Object.assign(match.ball.v, { x: 0, y: 0, z: 0 });
  run(match, 4, {}, { x: -1, z: -1 });
  expect(match.carrier).toBe(match.athletes[1]);
});
