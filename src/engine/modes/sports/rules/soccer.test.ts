import { expect, test, vi } from "vitest";
import { type AthleteInput, NO_INPUT } from "./athlete";
import { SPORTS_STEP } from "./ball-sport";
import type { MatchHost } from "./match-host";
import { PLAIN_CHAR } from "./roster";
import { silentHost } from "./silent-host";
import { SoccerSport } from "./soccer";

function kickoff(size = 2, over: Partial<MatchHost> = {}): SoccerSport {
  const side = Array.from({ length: size }, () => PLAIN_CHAR);
  const match = new SoccerSport(silentHost(2, over), [side, side]);
  match.resetServe(0);
  return match;
}

function run(match: SoccerSport, seconds: number, input: Partial<AthleteInput> = {}): void {
  const pad = { ...NO_INPUT, ...input };
  for (let t = 0; t < seconds; t += SPORTS_STEP) match.step(SPORTS_STEP, [pad]);
}

/** Lets the ball fly alone, with nobody near it. */
function shotAt(z: number, y: number): { match: SoccerSport; point: ReturnType<typeof vi.fn> } {
  const point = vi.fn();
  const match = kickoff(1, { point });
  match.carrier = null;
  for (const athlete of match.athletes) Object.assign(athlete, { x: -9, z: -5 });
  Object.assign(match.ball.p, { x: 8.95, y, z });
  Object.assign(match.ball.v, { x: 10, y: 0, z: 0 });
  match.step(SPORTS_STEP, []);
  return { match, point };
}

test.each([
  { what: "under the bar", z: 1.7, y: 1.4, goal: true },
  { what: "on the post", z: 1.85, y: 1, goal: false, back: -6 },
  { what: "on the end wall", z: 2.5, y: 1, goal: false, back: -5.5 },
  { what: "over the bar", z: 0, y: 2, goal: false, back: -5.5 },
])("a ball $what", ({ z, y, goal, back }) => {
  const { match, point } = shotAt(z, y);
  expect(point.mock.calls).toEqual(goal ? [[0, "Gol!"]] : []);
  expect(match.state).toBe(goal ? "dead" : "rally");
  if (back) expect([match.ball.p.x, match.ball.v.x]).toEqual([8.99, expect.closeTo(back)]);
});

test.each([
  { x: 14, z: 0.5, vz: 6 },
  { x: 18, z: -1.6, vz: -9 },
  { x: 6, z: 1.5, vz: 4 },
])("after a goal the ball never leaves its net through the side: $x, $vz", ({ x, z, vz }) => {
  const match = kickoff(1);
  match.carrier = null;
  for (const athlete of match.athletes) Object.assign(athlete, { x: -9, z: -5 });
  Object.assign(match.ball.p, { x: 8.95, y: 0.5, z });
  Object.assign(match.ball.v, { x, y: 0, z: vz });
  match.step(SPORTS_STEP, []);
  expect(match.state).toBe("dead");
  // In the pause after a goal, a step is as long as a whole frame.
  for (let frame = 0; frame < 44; frame++) {
    match.step(0.05, []);
    const { p } = match.ball;
    expect(p.x > 8.9 ? Math.abs(p.z) : 0).toBeLessThan(1.8);
    expect(p.x).toBeLessThan(9.8);
  }
});

test("a carried ball stays in front of the goal line, and can be shot in from there", () => {
  const point = vi.fn();
  const match = kickoff(1, { point });
  const me = match.team(0)[0];
  me.human = 0;
  match.team(1)[0].cd = 1e9;
  Object.assign(me, { x: 8.6, z: 0 });
  run(match, 1, { x: 1 });
  expect(match.carrier).toBe(me);
  expect(match.ball.p.x).toBeLessThan(9);
  expect(point).not.toHaveBeenCalled();
  match.step(SPORTS_STEP, [{ ...NO_INPUT, hit: true }]);
  run(match, 0.2);
  expect(point).toHaveBeenCalledExactlyOnceWith(0, "Gol!");
});

test("rivals wait until the ball leaves the circle, and can't take it before the protection ends", () => {
  const match = kickoff(1);
  const me = match.team(0)[0];
  const rival = match.team(1)[0];
  me.human = 0;
  run(match, 1);
  expect(rival.x).toBe(2.5);
  run(match, 0.6, { z: 1 });
  const placed = rival.x;
  run(match, 0.5);
  expect(rival.x).not.toBe(placed);
  Object.assign(rival, { x: match.ball.p.x, z: match.ball.p.z });
  rival.human = 1;
  match.step(SPORTS_STEP, [NO_INPUT, { ...NO_INPUT, dive: true }]);
  run(match, 0.2);
  expect(match.carrier).toBe(me);
});

test.each([
  { who: "right in front of the shooter stops the shot", x: 1.4, stops: true },
  { who: "behind the shooter doesn't", x: -1.4, stops: false },
])("a rival $who", ({ x, stops }) => {
  const match = kickoff(1);
  const [me, rival] = match.athletes;
  me.human = 0;
  rival.human = 1;
  run(match, 0.3);
  Object.assign(rival, { x: me.x + x, z: 0 });
  match.step(SPORTS_STEP, [{ ...NO_INPUT, hit: true }, NO_INPUT]);
  run(match, 0.15);
  expect(match.ball.p.x < me.x + 2).toBe(stops);
});

test("a slide pokes the ball away from its carrier", () => {
  const count = vi.fn();
  const match = kickoff(1, { count });
  const [me, rival] = match.athletes;
  match.kickoffT = 0;
  rival.human = 0;
  Object.assign(rival, { x: match.ball.p.x + 0.6, z: 0 });
  match.step(SPORTS_STEP, [{ ...NO_INPUT, dive: true, x: -1 }]);
  match.step(SPORTS_STEP, [NO_INPUT]);
  expect(match.carrier).toBeNull();
  expect(count).toHaveBeenCalledWith("tackle", 1);
  expect(me.cd).toBeGreaterThan(0);
  // Whoever has slid gets up, and runs where he wants.
  run(match, 1.5, { x: 1 });
  expect(rival.anim).toBe("run");
});

test.each([
  { what: "a side wall", x: 0, z: 5.6, to: { z: 1 }, sound: "sp_land" },
  { what: "an end wall", x: 8.7, z: 3, to: { x: 1 }, sound: "sp_land" },
  { what: "a post", x: 8.7, z: 1.85, to: { x: 1 }, sound: "sp_block" },
])("a slide that presses the ball against $what is heard there once", ({ x, z, to, sound }) => {
  const sfx = vi.fn();
  const match = kickoff(1, { sfx });
  const [me, rival] = match.athletes;
  me.human = 0;
  match.carrier = null;
  Object.assign(rival, { x: -9, z: -5 });
  Object.assign(match.ball.p, { x, z });
  Object.assign(me, { x: x - 0.9 * (to.x ?? 0), z: z - 0.9 * (to.z ?? 0) });
  match.step(SPORTS_STEP, [{ ...NO_INPUT, ...to, dive: true }]);
  run(match, 0.25);
  expect(sfx.mock.calls.map(([name]) => name)).toEqual(["sp_dive", sound]);
});

test("a pass without a mate is a shot, and the chosen speed changes ball and gravity", () => {
  const count = vi.fn();
  const match = kickoff(1, { count, speed: 1.2 });
  match.team(0)[0].human = 0;
  run(match, 0.2);
  match.step(SPORTS_STEP, [{ ...NO_INPUT, jump: true }]);
  expect(count.mock.calls).toEqual([["shot", 0]]);
  const { v } = match.ball;
  expect(Math.hypot(v.x, v.z)).toBeCloseTo(17.88);
});
