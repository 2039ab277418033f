import { expect, test } from "vitest";
import { type AthleteInput, makeInput, NO_INPUT } from "./athlete";
import { SPORTS_STEP } from "./ball-sport";
import type { MatchHost, Team } from "./match-host";
import { PLAIN_CHAR } from "./roster";
import { silentHost } from "./silent-host";
import { PingPongSport } from "./table-tennis";

interface End {
  team: Team | -1;
  text: string;
}

/** Two people at the table. `ends` holds what was reported. */
function table(over: Partial<MatchHost> = {}) {
  const ends: End[] = [];
  const counts: string[] = [];
  const host = silentHost(4, {
    point: (team, text) => ends.push({ team, text }),
    count: (kind, team) => counts.push(`${kind} ${team}`),
    ...over,
  });
  const match = new PingPongSport(host, [[PLAIN_CHAR], [PLAIN_CHAR]]);
  match.athletes.forEach((athlete, i) => {
    athlete.human = i;
  });
  match.resetServe(0);
  return { match, ends, counts };
}

/** Plays until the rally is over, or for this many seconds. */
function play(match: PingPongSport, inputs: Readonly<AthleteInput>[], seconds = 5): void {
  for (let t = 0; t < seconds && match.state !== "dead"; t += SPORTS_STEP) match.step(SPORTS_STEP, inputs);
}

const SERVE: AthleteInput = { ...makeInput(), hit: true };

test("a serve that nobody returns is an ace", () => {
  const missed = table({ autoHit: false });
  missed.match.step(SPORTS_STEP, [SERVE, NO_INPUT]);
  play(missed.match, [NO_INPUT, NO_INPUT]);
  expect([missed.ends, missed.counts]).toEqual([[{ team: 0, text: "Ace!" }], ["ace 0"]]);
});

test.each(["hitHeld", "special"])('a person who holds the button for "%s" returns a serve', (button) => {
  const { match } = table({ autoHit: false });
  match.step(SPORTS_STEP, [SERVE, NO_INPUT]);
  for (let i = 0; i < 240 && match.rally < 2; i++) {
    // The receiver stands where the ball comes.
    const receiver = match.athletes[1];
    const point = match.meet(receiver);
    if (point) receiver.z = point.z;
    match.step(SPORTS_STEP, [NO_INPUT, { ...NO_INPUT, [button]: true }]);
  }
  expect(match.lastTeam).toBe(1);
});

test.each([
  ["into the net", [-0.5, 0.95], [5, 0], { team: 1, text: "Quicou do seu lado!" }],
  ["past the table", [2, 1.5], [7, 1], { team: 1, text: "Fora!" }],
  ["over the table's end after a bounce", [2.2, 1], [5, -1], { team: 0, text: "Ponto!" }],
] as const)("a stroke of team 0 %s", (_, [x, y], [vx, vy], end) => {
  const { match, ends } = table({ autoHit: false });
  match.state = "rally";
  match.lastTeam = 0;
  match.rally = 3;
  match.lastKind = "hit";
  Object.assign(match.ball.p, { x, y, z: 0 });
  Object.assign(match.ball.v, { x: vx, y: vy, z: 0 });
  play(match, [NO_INPUT, NO_INPUT]);
  expect(ends).toEqual([end]);
});
