import { expect, test, vi } from "vitest";
import { cupWith, freeChars } from "../athletes";
import { loadSetup } from "../setup";
import { PickScreen } from "./pick-screen";

vi.mock("../../../level/design-data", () => {
  const char = (id: string, start = true) => ({ id, name: id, start });
  const rivals = (...ids: string[]) => ({ rivals: ids.map((id) => ({ chars: [id] })) });
  const none = { volley: {}, soccer: {}, basket: {}, pingpong: {}, badminton: {}, dodgeball: {} };
  const data = {
    chars: [char("ann"), char("bob"), char("cat"), char("dan"), char("eve", false), char("fay", false)],
    cups: {
      ...none,
      tennis: rivals("ann", "eve"),
      hockey: rivals("eve"),
      bowling: rivals("bob", "cat", "fay"),
    },
  };
  return { designData: () => data };
});
vi.mock("../../../kit/board/board-sheets", () => ({ BOARD_SHEETS: { has: () => true } }));

test("when the teams grow, two people get only athletes whom they may choose, and none twice in a team", () => {
  const setup = {
    ...loadSetup("soccer"),
    size: 2,
    team1: ["ann", "bob", "cat"],
    team2: ["cat", "dan", "eve"],
  };
  const pick = new PickScreen("soccer", setup, "2p");
  expect(setup.team2[2]).toBe("eve");
  setup.size = 3;
  pick.optionChanged();
  expect(freeChars()).toContain(setup.team2[2]);
  expect(new Set(setup.team2).size).toBe(3);
});

test("one against one, two people begin with the same athlete, so that neither is stronger", () => {
  const setup = { ...loadSetup("tennis"), team1: ["bob", "cat", "dan"], team2: ["eve", "fay", "ann"] };
  new PickScreen("tennis", setup, "2p");
  expect(setup.team2[0]).toBe("bob");
});

test("when the teams shrink, a second player who has chosen nobody gets the same athletes as the first", () => {
  const setup = { ...loadSetup("soccer"), size: 3, team1: ["ann", "bob", "cat"] };
  const pick = new PickScreen("soccer", setup, "2p");
  expect(setup.team2[0]).toBe("dan");
  setup.size = 2;
  pick.optionChanged();
  expect(setup.team2.slice(0, 2)).toEqual(["ann", "bob"]);
});

test("a second player doesn't begin with the machine's athlete, and keeps the one whom he chooses", () => {
  const setup = { ...loadSetup("tennis"), team1: ["bob", "cat", "dan"], team2: ["cat", "dan", "ann"] };
  const pick = new PickScreen("tennis", setup, "2p");
  expect(setup.team2[0]).toBe("bob");
  pick.selectSlot(1);
  pick.choose("dan");
  new PickScreen("tennis", setup, "2p");
  expect(setup.team2[0]).toBe("dan");
});

test("an athlete can be beaten in the cup of the same sport, or else where he comes first", () => {
  expect([cupWith("eve", "tennis"), cupWith("eve", "soccer"), cupWith("fay", "soccer")]).toEqual([
    "tennis",
    "hockey",
    "bowling",
  ]);
});
