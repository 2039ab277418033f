import { expect, test } from "vitest";
import { testArena, testMatch } from "../rules/match-for-tests";
import { resultCard } from "./result";

test.each([
  [[12, 12], "EMPATE!"],
  [[13, 12], "VITÓRIA!"],
  [[12, 13], "DERROTA"],
])("a long fight that ends at %o is headed %s", (score, heading) => {
  const { match, play } = testMatch(testArena("..."), 2, { mode: "mayhem", mayhemTime: 1 });
  match.score.splice(0, 2, ...score);
  play(1.1);
  expect(resultCard(match, match.agents[0]).text).toContain(`<h2>${heading}</h2>`);
});
