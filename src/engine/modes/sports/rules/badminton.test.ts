import { expect, test } from "vitest";
import { makeInput, NO_INPUT } from "./athlete";
import { BadmintonSport } from "./badminton";
import { SPORTS_STEP } from "./ball-sport";
import { otherTeam } from "./match-host";
import { PLAIN_CHAR } from "./roster";
import { silentHost } from "./silent-host";

/** A match of two people whose rackets don't strike by themselves. `ends` holds what was reported. */
function hall(speed = 1) {
  const ends: string[] = [];
  const host = silentHost(4, {
    speed,
    autoHit: false,
    point: (team, text) => ends.push(`${team} ${text}`),
    count: (kind, team) => ends.push(`${kind} ${team}`),
  });
  const match = new BadmintonSport(host, [[PLAIN_CHAR], [PLAIN_CHAR]]);
  match.athletes.forEach((athlete, i) => {
    athlete.human = i;
  });
  match.resetServe(0);
  const run = (seconds: number) => {
    for (let t = 0; t < seconds && match.state !== "dead"; t += SPORTS_STEP) match.step(SPORTS_STEP, []);
  };
  const serve = (x = 0) => {
    run(0.4);
    match.step(SPORTS_STEP, [{ ...makeInput(), hit: true, x }, NO_INPUT]);
  };
  const fly = ([x, y, z]: readonly number[], [vx, vy]: readonly number[]) => {
    match.state = "rally";
    match.lastTeam = 0;
    match.rally = 3;
    match.lastKind = "hit";
    Object.assign(match.ball.p, { x, y, z });
    Object.assign(match.ball.v, { x: vx, y: vy, z: 0 });
  };
  return { match, ends, run, serve, fly };
}

test.each([0.8, 1, 1.2])(
  "at speed %d a serve lands in the half diagonally across, and is an ace",
  (speed) => {
    const { match, ends, run, serve } = hall(speed);
    match.step(SPORTS_STEP, [{ ...makeInput(), hit: true }, NO_INPUT]);
    expect(match.state).toBe("serve");
    serve();
    run(5);
    expect(ends).toEqual(["ace 0", "0 Ace!"]);
  },
);

test("a serve that falls before the line is lost", () => {
  const { match, ends, run, serve } = hall();
  serve();
  Object.assign(match.ball.p, { x: 0.5, y: 1, z: -1 });
  Object.assign(match.ball.v, { x: 0, y: 0, z: 0 });
  run(5);
  expect(ends).toEqual(["1 Erro no saque!"]);
});

test.each([
  ["into the net", [-1, 1.2, 0], [9, 0], "1 Erro!"],
  ["under the net", [-0.3, 0.6, 0], [9, 0], "0 Ponto!"],
  ["past the back line", [4, 2, 0], [9, 3], "1 Fora!"],
  ["into the court", [-1, 2, 0], [9, 3], "0 Ponto!"],
] as const)("a stroke of team 0 %s", (_, from, speed, end) => {
  const { match, ends, run, fly } = hall();
  fly(from, speed);
  run(5);
  expect(ends).toEqual([end]);
  const { x } = match.ball.p;
  match.step(0.05, []);
  expect([match.ball.p.x, match.ball.v.x]).toEqual([x, 0]);
});

test.each([0, 1] as const)("the deepest stroke of a person in team %d stays in the court", (team) => {
  const { match, ends, run, fly } = hall();
  const side = match.side(team);
  fly([2 * side, 1.2, 0], [0, 0]);
  match.lastTeam = otherTeam(team);
  Object.assign(match.athletes[team], { x: 2 * side, z: 0 });
  const inputs = [makeInput(), makeInput()];
  Object.assign(inputs[team], { hit: true, x: side });
  match.step(SPORTS_STEP, inputs);
  run(5);
  expect(ends).toEqual([`${team} Ponto!`]);
});

test("the deepest serves stay in the court even when the ball is fast", () => {
  const { match, ends, run, serve } = hall(1.2);
  for (let i = 0; i < 10; i++) {
    match.resetServe(0);
    serve(1);
    run(5);
  }
  expect(ends).not.toContain("1 Erro no saque!");
});

test("a high shuttle is smashed when the button is pressed, and passes the net", () => {
  const { match, ends, run, fly } = hall();
  fly([2.5, 2.1, 0], [1, 0]);
  Object.assign(match.athletes[1], { x: 2.6, z: 0 });
  match.step(SPORTS_STEP, [NO_INPUT, { ...makeInput(), hit: true, x: 1 }]);
  expect(match.lastKind).toBe("smash");
  run(3);
  expect(match.ball.p.x).toBeLessThan(0);
  expect(ends[0]).toBe("smash 1");
});

test("holding the button down is no smash", () => {
  const { match, fly } = hall();
  fly([2.5, 2.1, 0], [1, 0]);
  Object.assign(match.athletes[1], { x: 2.6, z: 0 });
  match.step(SPORTS_STEP, [NO_INPUT, { ...makeInput(), hitHeld: true }]);
  expect([match.lastTeam, match.lastKind]).toEqual([1, "hit"]);
});
