import { expect, test } from "vitest";
import { makeInput, NO_INPUT } from "./athlete";
import { SPORTS_STEP } from "./ball-sport";
import { PLAIN_CHAR } from "./roster";
import { silentHost } from "./silent-host";
import { TennisSport } from "./tennis";

/** A match of two people whose rackets don't strike by themselves. `ends` holds what was reported. */
function court() {
  const ends: string[] = [];
  const host = silentHost(4, {
    autoHit: false,
    point: (team, text) => ends.push(`${team} ${text}`),
    count: (kind, team) => ends.push(`${kind} ${team}`),
  });
  const match = new TennisSport(host, [[PLAIN_CHAR], [PLAIN_CHAR]]);
  match.athletes.forEach((athlete, i) => {
    athlete.human = i;
  });
  match.resetServe(0);
  const run = (seconds: number) => {
    for (let t = 0; t < seconds && match.state !== "dead"; t += SPORTS_STEP) match.step(SPORTS_STEP, []);
  };
  /** Lets the server strike. If a speed is given, the ball then flies with it. */
  const serve = (vx?: number, vz?: number) => {
    run(0.4);
    match.step(SPORTS_STEP, [{ ...makeInput(), hit: true }, NO_INPUT]);
    if (vx !== undefined) Object.assign(match.ball.v, { x: vx, y: 1.5, z: vz });
    run(5);
  };
  return { match, ends, run, serve };
}

test("a serve must wait until the ball is in the air, and is an ace if it bounces in the right field and nobody returns it", () => {
  const { match, ends, serve } = court();
  match.step(SPORTS_STEP, [{ ...makeInput(), hit: true }, NO_INPUT]);
  expect(match.state).toBe("serve");
  serve();
  expect(ends).toEqual(["ace 0", "0 Ace!"]);
});

test.each([
  ["into the net", 4, -1],
  ["past the service line", 16, -3],
  ["into the half straight ahead", 11.5, 0],
])("a serve %s is a fault, and the second costs the point", (_, vx, vz) => {
  const { match, ends, serve } = court();
  serve(vx, vz);
  expect(ends).toEqual(["-1 Falta!"]);
  match.resetServe(0, 0, true);
  serve(vx, vz);
  expect(ends).toEqual(["-1 Falta!", "1 Dupla falta!"]);
  match.resetServe(0);
  serve(vx, vz);
  expect(ends.at(-1)).toBe("-1 Falta!");
});

test.each([
  ["into the net", [-3, 0.6], [9, 0], "1 Erro!"],
  ["past the base line", [-3, 1.2], [14, 3], "1 Fora!"],
  ["that bounces twice", [-3, 1.2], [8, 3], "0 Ponto!"],
] as const)("a stroke of team 0 %s", (_, [x, y], [vx, vy], end) => {
  const { match, ends, run } = court();
  match.state = "rally";
  match.lastTeam = 0;
  match.rally = 3;
  match.lastKind = "hit";
  Object.assign(match.ball.p, { x, y, z: 0 });
  Object.assign(match.ball.v, { x: vx, y: vy, z: 0 });
  run(5);
  expect(ends).toEqual([end]);
});
