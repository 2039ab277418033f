import { expect, test } from "vitest";
import { makeInput, NO_INPUT } from "./athlete";
import { SPORTS_STEP } from "./ball-sport";
import { PLAIN_CHAR } from "./roster";
import { silentHost } from "./silent-host";
import { SoccerSport } from "./soccer";

/** Three athletes a side. The rivals are out of the way, and the loose ball lies still in the middle. */
function looseBall(...people: number[]): SoccerSport {
  const side = [PLAIN_CHAR, PLAIN_CHAR, PLAIN_CHAR];
  const match = new SoccerSport(silentHost(1), [side, side]);
  people.forEach((slot, input) => {
    match.team(0)[slot].human = input;
  });
  match.resetServe(0);
  match.carrier = null;
  for (const rival of match.team(1)) rival.x = 9;
  return match;
}

function place(match: SoccerSport, ...xs: number[]): void {
  for (const athlete of match.team(0)) Object.assign(athlete, { x: xs[athlete.slot], z: 0, cd: 9 });
}

const step = (match: SoccerSport) => match.step(SPORTS_STEP, [NO_INPUT, NO_INPUT]);
const steered = (match: SoccerSport) => match.team(0).map(({ human }) => human);

test("the player steers another athlete when that one is clearly nearer to the loose ball, but not twice in a row", () => {
  const match = looseBall(0);
  place(match, -4, -3.1, -8);
  step(match);
  expect(steered(match)).toEqual([0, -1, -1]);
  place(match, -4, -2.8, -8);
  step(match);
  expect(steered(match)).toEqual([-1, 0, -1]);
  place(match, -2, -5, -8);
  step(match);
  expect(steered(match)).toEqual([-1, 0, -1]);
  for (let t = 0; t < 0.5; t += SPORTS_STEP) {
    place(match, -2, -5, -8);
    step(match);
  }
  expect(steered(match)).toEqual([0, -1, -1]);
});

test("the player steers the athlete with the ball, but never the one of the other player", () => {
  const match = looseBall(0, 1);
  place(match, -1, -5, -8);
  match.carrier = match.team(0)[2];
  step(match);
  expect(steered(match)).toEqual([-1, 1, 0]);
  match.carrier = match.team(0)[1];
  step(match);
  expect(steered(match)[1]).toBe(1);
});

test("the best mate for a pass stands free and far in front, and an athlete without mates has none", () => {
  const match = looseBall();
  const [passer, first, second] = match.team(0);
  Object.assign(first, { x: 2, z: 2 });
  Object.assign(second, { x: 2, z: -2 });
  for (const rival of match.team(1)) Object.assign(rival, { x: 2, z: 0 });
  expect(match.bestMate(passer, 9)).toBe(first);
  Object.assign(first, { x: -4 });
  expect(match.bestMate(passer, 9)).toBe(first);
  const alone = new SoccerSport(silentHost(1), [[PLAIN_CHAR], [PLAIN_CHAR]]);
  expect(alone.bestMate(alone.team(0)[0], 9)).toBeNull();
});

test("a machine that has just stopped stands until its goal is clearly away", () => {
  const match = looseBall();
  const [athlete] = match.team(0);
  const setsOff = () => {
    const input = makeInput();
    match.goTo(athlete, input, athlete.x + 0.2, athlete.z);
    return input.x > 0;
  };
  athlete.stride(true);
  expect(setsOff()).toBe(true);
  athlete.stride(false);
  expect(setsOff()).toBe(false);
});
