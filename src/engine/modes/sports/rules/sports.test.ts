// Lets machines play a whole match of each sport.
import { expect, test } from "vitest";
import type { SportId } from "./catalogue";
import { playMatch } from "./play-match";
import { SPORT_RULES } from "./sports";

const sports = Object.keys(SPORT_RULES) as SportId[];

test.each(sports)("a match of %s ends, and the same seed plays it again", (sport) => {
  const { winner, seconds, referee } = playMatch({ sport, seed: 3 });
  expect(winner).not.toBeNull();
  const again = playMatch({ sport, seed: 3 });
  expect([again.seconds, again.referee.setLog]).toEqual([seconds, referee.setLog]);
});
