import { expect, test, vi } from "vitest";
import { SPORTS_BACK_YAW, SPORTS_SIDE_YAW, toCourt } from "../match/court-fit";
import { type AthleteInput, NO_INPUT } from "./athlete";
import { SPORTS_STEP } from "./ball-sport";
import { HockeySport } from "./hockey";
import type { MatchHost } from "./match-host";
import { PLAIN_CHAR } from "./roster";
import { silentHost } from "./silent-host";

/** One skater on each side, both steered by people. */
function faceoff(over: Partial<MatchHost> = {}): HockeySport {
  const match = new HockeySport(silentHost(4, over), [[PLAIN_CHAR], [PLAIN_CHAR]]);
  match.athletes.forEach((athlete, i) => {
    athlete.human = i;
  });
  match.resetServe(0);
  return match;
}

function run(match: HockeySport, seconds: number, ...inputs: Partial<AthleteInput>[]): void {
  const pads = [0, 1].map((i) => ({ ...NO_INPUT, ...inputs[i] }));
  for (let t = 0; t < seconds - 1e-9; t += SPORTS_STEP) match.step(SPORTS_STEP, pads);
}

/** Only the puck moves on the ice, and the skaters are far away. */
function slide(x: number, z: number, vx: number, vz: number, y = 0.08): [HockeySport, unknown[][]] {
  const point = vi.fn();
  const match = faceoff({ point });
  match.carrier = null;
  for (const athlete of match.athletes) Object.assign(athlete, { x: 0, cd: 99 });
  Object.assign(match.ball.p, { x, y, z });
  Object.assign(match.ball.v, { x: vx, y: 0, z: vz });
  run(match, 0.1);
  return [match, point.mock.calls];
}

interface Slide {
  readonly what: string;
  readonly from: Parameters<typeof slide>;
  readonly goals: number;
  readonly beyond?: number;
}

test.each<Slide>([
  { what: "through the mouth is a goal", from: [6.5, 0, 10, 0], goals: 1 },
  { what: "from behind bounces off the net", from: [7.8, 0, -5, 0], goals: 0 },
  { what: "from the side bounces off the net", from: [7.2, 1, 0, -6], goals: 0 },
  { what: "over the goal flies on", from: [6.5, 0, 8, 0, 1.2], goals: 0 },
  { what: "passes behind the net", from: [7.7, 1, 0, -15], goals: 0, beyond: -0.4 },
])("a puck $what", ({ from, goals, beyond }) => {
  const [match, points] = slide(...from);
  expect(points).toHaveLength(goals);
  const { x, z } = match.ball.p;
  const inside = x >= 7 && x <= 7.5 && Math.abs(z) <= 0.65 && match.ball.p.y < 0.5;
  expect(inside).toBe(goals === 1);
  if (beyond !== undefined) expect(z).toBeLessThan(beyond);
});

test("after a goal the puck stays in the net", () => {
  const [match, points] = slide(6.5, 0.3, 17, 3);
  expect(points).toHaveLength(1);
  for (let frame = 0; frame < 44; frame++) match.step(0.05, []);
  const { x, z } = match.ball.p;
  expect(x).toBeGreaterThan(7);
  expect(x).toBeLessThan(7.5);
  expect(Math.abs(z)).toBeLessThan(0.65);
});

test("a puck that falls onto a net slides off it without a sound", () => {
  const sfx = vi.fn();
  const match = faceoff({ sfx });
  match.carrier = null;
  for (const athlete of match.athletes) Object.assign(athlete, { x: 0, cd: 99 });
  for (const vx of [0, 3, -3]) {
    Object.assign(match.ball.p, { x: 7.25, y: 0.9, z: 0 });
    Object.assign(match.ball.v, { x: vx, y: 0, z: 0 });
    run(match, 2);
    expect(match.ball.p.y).toBeCloseTo(0.08);
  }
  expect(sfx.mock.calls.length).toBeLessThan(20);
});

test("a skater stops at the edge of the crease, and glides when nobody steers", () => {
  const match = faceoff();
  const [me, rival] = match.athletes;
  Object.assign(rival, { x: -5, z: 3 });
  run(match, 4, { x: 1 });
  expect(Math.hypot(me.x - 7, me.z)).toBeCloseTo(1);
  expect(match.carrier).toBe(me);
  Object.assign(me, { x: -3, z: 3, dvx: 5, dvz: 0 });
  run(match, 1);
  expect(me.dvx).toBeCloseTo(5 * Math.exp(-1.1), 1);
});

test.each([
  { view: "side", yaw: 0, push: { x: 0, z: 0.3 }, corner: true },
  { view: "side", yaw: SPORTS_SIDE_YAW, push: { x: 1, z: 0 }, corner: false },
  { view: "side", yaw: SPORTS_SIDE_YAW, push: { x: 0, z: 1 }, corner: true },
  { view: "back", yaw: SPORTS_BACK_YAW, push: { x: 0, z: 1 }, corner: false },
  { view: "back", yaw: SPORTS_BACK_YAW, push: { x: 1, z: 0 }, corner: true },
])("seen from the $view, the push $push shoots at a corner: $corner", ({ yaw, push, corner }) => {
  // Every random number is the middle one, so chance changes nothing.
  const match = faceoff({ random: () => 0.5 });
  const me = match.team(0)[0];
  Object.assign(me, { x: 3, z: 0 });
  Object.assign(match.ball.p, { x: 3.5, z: 0 });
  match.holdT = 1;
  toCourt(push, yaw);
  run(match, SPORTS_STEP, { ...push, hit: true });
  const { p, v } = match.ball;
  const aimed = p.z + ((7 - p.x) * v.z) / v.x;
  expect(Math.abs(aimed) > 0.3).toBe(corner);
});

test("a carried puck goes neither into a net nor through the boards", () => {
  const match = faceoff();
  const me = match.team(0)[0];
  match.team(1)[0].cd = 99;
  const places = [
    { x: 7.2, z: 0.86, push: { z: -1 } },
    { x: 7.7, z: 0, push: { x: -1 } },
    { x: 7.7, z: 4, push: { x: 1, z: 1 } },
  ];
  for (const { x, z, push } of places) {
    Object.assign(me, { x, z, dvx: 0, dvz: 0 });
    run(match, 0.3, push);
    const { p } = match.ball;
    expect(p.x >= 7 && p.x <= 7.5 && Math.abs(p.z) <= 0.65).toBe(false);
    expect(Math.abs(p.x)).toBeLessThanOrEqual(7.9);
    expect(Math.abs(p.z)).toBeLessThanOrEqual(4.2);
  }
});

test("a check frees the puck once the protection is over, and its carrier falls and gets up", () => {
  const count = vi.fn();
  const match = faceoff({ count });
  const [me, rival] = match.athletes;
  const check = () => {
    Object.assign(rival, { x: me.x + 0.65, z: me.z, dive: 0, cd: 9 });
    match.step(SPORTS_STEP, [NO_INPUT, { ...NO_INPUT, dive: true, x: -1 }]);
    match.step(SPORTS_STEP, [NO_INPUT, NO_INPUT]);
  };
  check();
  expect(match.carrier).toBe(me);
  match.kickoffT = 0;
  check();
  expect(match.carrier).toBeNull();
  expect(count.mock.calls).toEqual([["tackle", 1]]);
  expect(me.anim).toBe("death");
  run(match, 0.55);
  expect(me.anim).not.toBe("death");
});
