// Lets machines play a whole match of each sport.
import { expect, test } from "vitest";
import { SPORTS_CATALOGUE, type SportId } from "./catalogue";
import { playMatch } from "./play-match";
import { PLAIN_CHAR } from "./roster";
import { SPORT_RULES } from "./sports";

const sports = Object.keys(SPORT_RULES) as SportId[];

test.each(sports)("a match of %s ends, and the same seed plays it again", (sport) => {
  const { winner, seconds, referee } = playMatch({ sport, seed: 3 });
  expect(winner).not.toBeNull();
  const again = playMatch({ sport, seed: 3 });
  expect([again.seconds, again.referee.setLog]).toEqual([seconds, referee.setLog]);
});

test.each(sports)("the rules of %s ask for exactly the values that the player sees", (sport) => {
  const asked = new Set<string | symbol>();
  const char = new Proxy(PLAIN_CHAR, {
    get(values, name) {
      asked.add(name);
      return Reflect.get(values, name);
    },
  });
  const team = [char, char, char];
  playMatch({ sport, seed: 3, chars: [team, team] });
  // Everybody walks, so speed says nothing.
  const { values } = SPORTS_CATALOGUE[sport];
  for (const value of ["jump", "power", "control"] as const) {
    expect([value, asked.has(value)]).toEqual([value, values.includes(value)]);
  }
});
