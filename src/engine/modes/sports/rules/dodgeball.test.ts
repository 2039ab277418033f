import { expect, test, vi } from "vitest";
import { type AthleteInput, NO_INPUT } from "./athlete";
import { SPORTS_STEP } from "./ball-sport";
import { DodgeballSport } from "./dodgeball";
import type { MatchHost } from "./match-host";
import { PLAIN_CHAR } from "./roster";
import { silentHost } from "./silent-host";

/** Two athletes on each side. People steer the first of each team, and the one of team 0 has the ball. */
function round(over: Partial<MatchHost> = {}): DodgeballSport {
  const side = [PLAIN_CHAR, PLAIN_CHAR];
  const match = new DodgeballSport(silentHost(6, over), [side, side]);
  match.team(0)[0].human = 0;
  match.team(1)[0].human = 1;
  match.resetServe(0);
  match.holdT = 1;
  return match;
}

function run(match: DodgeballSport, seconds: number, ...inputs: Partial<AthleteInput>[]): void {
  const pads = [0, 1].map((i) => ({ ...NO_INPUT, ...inputs[i] }));
  for (let t = 0; t < seconds - 1e-9; t += SPORTS_STEP) match.step(SPORTS_STEP, pads);
}

/** A round in which only one rival is left, who stands straight ahead. */
function duel(over: Partial<MatchHost> = {}): DodgeballSport {
  const match = round(over);
  const [me, mate] = match.team(0);
  const [rival, other] = match.team(1);
  Object.assign(me, { x: -1, z: 0 });
  Object.assign(mate, { x: -6, z: 3 });
  Object.assign(rival, { x: 3, z: 0 });
  Object.assign(other, { x: 8, z: 0, faded: true });
  // The match must run until it knows that the athletes stand still.
  run(match, 0.5);
  return match;
}

const throwIt = (match: DodgeballSport) => run(match, SPORTS_STEP, { hit: true });

test("a throw burns an athlete who doesn't catch it, and the last one ends the round", () => {
  const [count, point] = [vi.fn(), vi.fn()];
  const match = duel({ count, point });
  throwIt(match);
  run(match, 0.5);
  expect(count).toHaveBeenCalledWith("burn", 0);
  expect(match.team(1)[0].x).toBeLessThan(-7);
  expect(point.mock.calls).toEqual([[0, "Queimou todo mundo!"]]);
});

test("an athlete who was hit gets up again in the graveyard, and looks at the court", () => {
  const match = duel();
  const [hit, mate] = match.team(1);
  Object.assign(mate, { x: 6, z: 3, faded: false });
  throwIt(match);
  run(match, 0.5);
  expect([match.isOut(hit), hit.anim]).toEqual([true, "death"]);
  run(match, 0.5);
  expect([match.isOut(hit), hit.anim, hit.facing.x]).toEqual([true, "idle", 1]);
});

test("a press at the right time catches the ball", () => {
  const count = vi.fn();
  const match = duel({ count, random: () => 0.5 });
  throwIt(match);
  run(match, 0.5, {}, { hit: true });
  expect(count).toHaveBeenCalledWith("catch", 1);
  expect(count).not.toHaveBeenCalledWith("burn", 0);
});

test("a ball doesn't hit an athlete who dodges it", () => {
  const count = vi.fn();
  const match = duel({ count });
  throwIt(match);
  run(match, 0.1);
  run(match, 0.25, {}, { dive: true, z: 0.001 });
  expect(count).not.toHaveBeenCalledWith("burn", 0);
});

test("a ball that has touched the ground burns nobody", () => {
  const count = vi.fn();
  const match = duel({ count });
  throwIt(match);
  Object.assign(match.ball.p, { x: 1, y: 0.3, z: 0 });
  Object.assign(match.ball.v, { x: 9, y: -9, z: 0 });
  run(match, 0.5);
  expect(match.live).toBe(false);
  expect(count).not.toHaveBeenCalledWith("burn", 0);
});

test("an athlete in the graveyard who hits a rival comes back", () => {
  const count = vi.fn();
  const match = duel({ count });
  const me = match.team(0)[0];
  match.team(1)[1].faded = false;
  Object.assign(match.team(1)[1], { x: 1, z: 3 });
  Object.assign(me, { x: 7.5, z: 0, faded: true });
  run(match, 0.5);
  run(match, SPORTS_STEP, { hit: true, x: -1 });
  run(match, 0.5);
  expect(count).toHaveBeenCalledWith("back", 0);
  expect([match.isOut(me), me.x < 0]).toEqual([false, true]);
});

test("a ball in an empty graveyard goes to the team on whose half it lies", () => {
  const match = round();
  match.carrier = null;
  Object.assign(match.ball.p, { x: 8, y: 0.22, z: 0 });
  run(match, 0.7);
  expect(match.carrier).toBeNull();
  run(match, 0.2);
  expect(match.carrier).toBe(match.team(1)[0]);
});

test("a ball in a corner that nobody can reach isn't lost", () => {
  const match = round();
  match.carrier = null;
  Object.assign(match.ball.p, { x: -7.13, y: 0.22, z: 4.3 });
  const runsThere = { x: -1, z: 1 };
  run(match, 3, runsThere);
  expect(match.carrier).toBeNull();
  run(match, 2, runsThere);
  expect(match.carrier).toBe(match.team(0)[0]);
});
