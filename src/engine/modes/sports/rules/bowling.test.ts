import { expect, test } from "vitest";
import { makeInput } from "./athlete";
import { SPORTS_STEP } from "./ball-sport";
import { BowlingSport } from "./bowling";
import { PLAIN_CHAR } from "./roster";
import { silentHost } from "./silent-host";

/** A game of two people. `fell` decides how many pins each ball knocks down. */
function alley(target: number) {
  const heard: string[] = [];
  const waits: (() => void)[] = [];
  const host = silentHost(2, {
    target,
    say: (text, sub) => heard.push(sub === undefined ? text : `${text} ${sub}`),
    count: (kind, team) => heard.push(`${kind} ${team}`),
    decide: (winner) => heard.push(`${winner} wins`),
    point: (team, text) => heard.push(`${team} ${text}`),
    waitThen: (_, action) => waits.push(action),
  });
  const match = new BowlingSport(host, [[PLAIN_CHAR], [PLAIN_CHAR]]);
  match.athletes.forEach((athlete, i) => {
    athlete.human = i;
  });
  match.resetServe();
  const hit = { ...makeInput(), hit: true };
  const step = (input = makeInput()) => match.step(SPORTS_STEP, [input, input]);
  const run = (seconds: number) => {
    for (let t = 0; t < seconds; t += SPORTS_STEP) step();
  };
  /** Throws a ball that knocks down this many pins, and waits until its result was announced. */
  const roll = (pins: number) => {
    run(0.4);
    step(hit);
    run(0.25);
    step(hit);
    const standing = match.deck.pins.filter(({ up, gone }) => up && !gone);
    for (const pin of standing.slice(0, pins)) pin.up = false;
    Object.assign(match.ball.p, { x: 7, z: 0 });
    run(1.1);
  };
  const bowl = (pins: number) => {
    roll(pins);
    waits.shift()!();
  };
  return { match, heard, hit, step, run, roll, bowl };
}

test("a press counts only when the arrow or the power has moved for a moment", () => {
  const { match, hit, step, run } = alley(3);
  step(hit);
  expect(match.phase).toBe("pos");
  run(0.4);
  step(hit);
  step(hit);
  expect(match.phase).toBe("power");
  run(0.3);
  step(hit);
  expect(match.phase).toBe("roll");
});

test("a ball in the gutter knocks nothing down, and a straight one most pins, within seven seconds", () => {
  const { match, heard, hit, step, run } = alley(3);
  const roll = (z: number) => {
    run(0.4);
    step(hit);
    run(0.95);
    step(hit);
    match.ball.v.z = z;
    run(7.1);
  };
  roll(2);
  expect(heard).toEqual(["gutter 0", "Canaleta! 0"]);
  match.resetServe();
  roll(0);
  expect(match.state).toBe("dead");
  expect(match.totals()[0]).toBeGreaterThan(5);
});

test("players take turns by whole frames, four strikes in a row are one turkey, and the larger total wins", () => {
  const { match, heard, roll, bowl } = alley(2);
  const awaited = () => [0, 1].map((player) => match.awaitsHit(player));
  expect(awaited()).toEqual([true, false]);
  bowl(10);
  expect(match.turn).toBe(1);
  expect(awaited()).toEqual([false, true]);
  bowl(3);
  expect(match.turn).toBe(1);
  expect(match.deck.standing()).toBe(7);
  bowl(7);
  for (const pins of [10, 10, 10]) bowl(pins);
  bowl(4);
  roll(4);
  expect(match.totals()).toEqual([60, 22]);
  expect(heard.at(-1)).toBe("0 wins");
  expect(heard.filter((text) => text.startsWith("turkey"))).toEqual(["turkey 0"]);
  expect(heard).toContain("Spare! 7");
});

test("a frame lasts until its last ball was announced", () => {
  const { match, roll, bowl } = alley(3);
  for (const pins of [10, 10]) bowl(pins);
  expect([match.turn, match.frameNo()]).toEqual([0, 2]);
  roll(10);
  expect([match.turn, match.frameNo()]).toEqual([0, 2]);
});

test("after a tie, the first pair of balls that differs decides", () => {
  const { match, heard, bowl } = alley(1);
  for (const pins of [4, 4, 4, 4]) bowl(pins);
  expect([heard.at(-1), match.turn]).toEqual(["Empate! Desempate", 0]);
  for (const pins of [5, 5, 6, 7]) {
    expect(match.deck.standing()).toBe(10);
    bowl(pins);
  }
  expect([...heard.slice(-2), match.totals()]).toEqual(["1 wins", "1 Fim de jogo!", [8, 8]]);
});

test("a machine throws even at a pin that is farther to the side than the arrow swings", () => {
  const match = new BowlingSport(silentHost(3), [[PLAIN_CHAR], [PLAIN_CHAR]]);
  match.resetServe();
  const [bowler] = match.athletes;
  bowler.skill = 0.98;
  bowler.ai.tz = 0.45;
  match.deck.pins.forEach((pin, i) => {
    if (i > 0) pin.gone = true;
    else pin.z = -0.75;
  });
  for (let t = 0; t < 12 && match.state === "serve"; t += SPORTS_STEP) match.step(SPORTS_STEP, []);
  expect(match.state).toBe("rally");
});
