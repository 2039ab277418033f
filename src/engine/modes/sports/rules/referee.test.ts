// Checks the score in known games, and single sentences of the rules.
import { expect, test } from "vitest";
import type { Team } from "./match-host";
import { Referee, type Ruling } from "./referee";

/** Counts points, and tells who served them. Each digit is the winner of a point. */
function score(referee: Referee, points: string): { serves: string; last: Ruling } {
  let serves = "";
  let last: Ruling | undefined;
  for (const digit of points) {
    if (last?.ended === "match") throw new Error("A point after the end");
    serves += referee.serveTeam;
    last = referee.point(Number(digit) as Team);
    if (last.ended === "set" && referee.scoring !== "tennis") referee.nextSet();
  }
  return { serves, last: last! };
}

const game = (team: string) => team.repeat(4);
const games = (teams: string) => [...teams].map(game).join("");

test("a tennis game goes over 15, 30 and 40 to deuce and advantage, and then the other side serves", () => {
  const referee = new Referee("tennis", 6, 3);
  const calls = [..."0101010100"].map((digit) => {
    const call = referee.tennisCall();
    referee.point(Number(digit) as Team);
    return call;
  });
  const deuce = { ahead: null };
  const ahead = { ahead: 0 };
  const before = ["0 – 0", "15 – 0", "15 – 15", "30 – 15", "30 – 30", "40 – 30"];
  expect(calls).toEqual([...before, deuce, ahead, deuce, ahead]);
  expect([referee.score, referee.serveTeam]).toEqual([[1, 0], 1]);
});

test.each([
  ["000000", [[6, 0]]],
  ["01010101010", []],
  ["010101010100", [[7, 5]]],
  ["0101010101010", [[7, 6]]],
])("a tennis set to 6 with the games %s", (winners, log) => {
  const referee = new Referee("tennis", 6, 3);
  score(referee, games(winners));
  expect(referee.setLog).toEqual(log);
});

test("in table tennis both serve twice in turn, only once from 10 all, and a set needs a lead of two", () => {
  const deuce = "01".repeat(10);
  const referee = new Referee("pingpong", 11, 3);
  expect(score(referee, `${deuce}0101`).serves).toBe(`${"0011".repeat(5)}0101`);
  expect(score(referee, "00").last.ended).toBe("set");
  expect([referee.setLog, referee.serveTeam]).toEqual([[[14, 12]], 1]);
  expect(score(referee, "0".repeat(10)).last.looms).toBe("match");
  expect(score(referee, "0").last.ended).toBe("match");
});

test("in badminton and volleyball the winner of a rally serves, and a set needs a lead of two", () => {
  const referee = new Referee("rally", 21, 3);
  expect(score(referee, "00110").serves).toBe("00011");
  expect([referee.serveTeam, referee.serveSide, referee.serverIdx]).toEqual([0, -1, [1, 1]]);
  const close = new Referee("rally", 21, 3);
  expect(score(close, `${"01".repeat(20)}0`).last).toMatchObject({ ended: "rally", looms: "set" });
  expect(score(close, "0").last.ended).toBe("set");
});

test("the number of a set stays with its score, also after the last point of the match", () => {
  const referee = new Referee("rally", 2, 3);
  const numbers = [..."001100"].map((digit) => {
    const { ended } = referee.point(Number(digit) as Team);
    const { setNo } = referee;
    if (ended === "set") referee.nextSet();
    return setNo;
  });
  expect(numbers).toEqual([1, 1, 2, 2, 3, 3]);
});

test("after a goal or basket the other team begins, and a shot that could end the match is announced", () => {
  const soccer = new Referee("goals", 3);
  expect(soccer.point(0).looms).toBeNull();
  expect([soccer.point(0).looms, soccer.serveTeam]).toEqual(["match", 1]);
  expect(soccer.point(0).ended).toBe("match");
  const basket = new Referee("basket", 11);
  for (let i = 0; i < 4; i++) basket.point(1, 2);
  expect(basket.point(1, 3).ended).toBe("match");
  expect(basket.score).toEqual([0, 11]);
});
