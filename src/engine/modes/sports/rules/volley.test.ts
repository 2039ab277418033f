import { expect, test } from "vitest";
import { type AthleteInput, makeInput } from "./athlete";
import { SPORTS_STEP } from "./ball-sport";
import { COURT } from "./beach-sport";
import { PLAIN_CHAR } from "./roster";
import { silentHost } from "./silent-host";
import { VolleySport } from "./volley";

/** Teams whose athletes stand still. People steer the first one of each. */
function beach(size = 2) {
  const ends: string[] = [];
  const host = silentHost(5, {
    point: (team, text) => ends.push(`${team} ${text}`),
    count: (kind, team) => ends.push(`${kind} ${team}`),
  });
  const side = Array.from({ length: size }, () => PLAIN_CHAR);
  const match = new VolleySport(host, [side, side]);
  for (const athlete of match.athletes) athlete.human = athlete.slot === 0 ? athlete.team : 2;
  match.resetServe(0);
  const run = (seconds: number, inputs: Readonly<AthleteInput>[] = []) => {
    for (let t = 0; t < seconds && match.state !== "dead"; t += SPORTS_STEP) match.step(SPORTS_STEP, inputs);
  };
  /** Sends a ball into play that team 0 has just touched for the third time. */
  const fly = (x: number, y: number, z: number, vx = 0, vy = 0) => {
    match.state = "rally";
    match.lastTeam = 0;
    match.last = match.team(0)[1] ?? match.team(0)[0];
    match.lastKind = "hit";
    match.touches = 3;
    match.rally = 4;
    Object.assign(match.ball.p, { x, y, z });
    Object.assign(match.ball.v, { x: vx, y: vy, z: 0 });
  };
  return { match, ends, run, fly };
}

test("a serve that nobody reaches is an ace", () => {
  const { match, ends, run } = beach();
  for (const rival of match.team(1)) rival.x = 9;
  match.step(SPORTS_STEP, [{ ...makeInput(), hit: true }]);
  run(5);
  expect(ends).toEqual(["ace 0", "0 Ace!"]);
});

test.each([
  ["on the rivals' line", [6.1, 1, 0, 0], "0 Ponto!"],
  ["past their line", [6.2, 1, 0, 0], "1 Fora!"],
  ["on the own side, where nobody may touch it a fourth time", [-3.4, 1, -1.4, 0], "1 Ponto!"],
  ["into the net and back", [-0.5, 1.4, 2.8, 4], "1 Ponto!"],
] as const)("a third touch that ends %s", (_, [x, y, z, vx], end) => {
  const { ends, run, fly } = beach();
  fly(x, y, z, vx);
  run(3);
  expect(ends).toEqual([end]);
});

test("a jump at the net blocks the ball, and the blocker may play on", () => {
  const { match, ends, run, fly } = beach();
  const blocker = match.team(1)[0];
  Object.assign(blocker, { x: 0.5, z: 0, y: 0.8, vy: 1 });
  fly(-0.3, 2.3, 0, 6, 0);
  run(0.1);
  expect(ends).toEqual(["block 1"]);
  expect([match.touches, match.ball.v.x < 0, match.playedLast(blocker)]).toEqual([0, true, false]);
});

test("in the air a press spikes the ball, and without a press it goes to the mate", () => {
  const spiked = beach();
  const attack = (hit: boolean, { match, fly }: ReturnType<typeof beach>) => {
    fly(-1, 2.3, 0, 0, 0);
    match.touches = 1;
    Object.assign(match.team(0)[0], { x: -1, z: 0, y: 0.9, vy: 0 });
    match.step(SPORTS_STEP, [{ ...makeInput(), hit }]);
    return match.lastKind;
  };
  expect(attack(true, spiked)).toBe("spike");
  expect(spiked.match.ball.v.x).toBeGreaterThan(5);
  expect(attack(false, beach())).toBe("set");
});

test.each([0.5, 2, 3.5])("a spike from %d in front of the net passes it", (x) => {
  const { match, ends, run, fly } = beach();
  for (const rival of match.team(1)) rival.x = 9;
  fly(-x, 1.9, 0);
  match.touches = 2;
  Object.assign(match.team(0)[0], { x: -x, z: 0, y: 0.9 });
  match.step(SPORTS_STEP, [{ ...makeInput(), hit: true, x: -1 }]);
  run(3);
  expect(ends).toEqual(["spike 0", "0 Cortada! (vôlei)"]);
});

test("after a long rally of two people alone, even a ball that is taken exactly may go out", () => {
  const { match, fly } = beach(1);
  const [, rival] = match.athletes;
  const aside = Array.from({ length: 100 }, () => {
    fly(3, 1.5, 0);
    match.rally = 150;
    Object.assign(rival, { x: 3, z: 0, cd: 0 });
    match.step(SPORTS_STEP, []);
    return Math.abs(match.landing()!.z);
  });
  expect(Math.max(...aside)).toBeGreaterThan(COURT.width);
});

test("a dive saves a ball that can't be reached by running", () => {
  const { match, ends, run, fly } = beach();
  const [digger] = match.team(1);
  Object.assign(digger, { x: 3, z: 0 });
  fly(4.8, 1, 0, 0, 0);
  run(1, [makeInput(), { ...makeInput(), dive: true, x: 1 }]);
  expect(ends[0]).toBe("dive 1");
  expect([match.lastKind, match.touches]).toEqual(["dive", 1]);
});

test("the mark tells when to jump for the mate's ball, and a player who does so spikes it", () => {
  const { match, fly } = beach();
  const [me, mate] = match.team(0);
  fly(-2.4, 1.4, 0);
  Object.assign(match, { touches: 1, last: me });
  Object.assign(mate, { x: -2.4, z: 0 });
  Object.assign(me, { x: -0.9, z: 1 });
  expect(match.leapCue()).toBeNull();
  match.step(SPORTS_STEP, []);
  expect([match.lastKind, match.leapCue() !== null]).toEqual(["set", true]);
  for (let t = 0; t < 2 && match.lastKind === "set"; t += SPORTS_STEP) {
    const cue = match.leapCue();
    if (cue) Object.assign(me, { x: cue.x, z: cue.z });
    match.step(SPORTS_STEP, [{ ...makeInput(), jump: cue !== null && cue.seconds <= 0, hit: me.airborne }]);
  }
  expect(match.lastKind).toBe("spike");
});
