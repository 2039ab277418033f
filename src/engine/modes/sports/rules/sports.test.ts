// Lets machines play a whole match of each sport.
import { expect, test } from "vitest";
import { makeInput, NO_INPUT } from "./athlete";
import { SPORTS_STEP } from "./ball-sport";
import { SPORTS_CATALOGUE, type SportId } from "./catalogue";
import { playMatch } from "./play-match";
import { PLAIN_CHAR } from "./roster";
import { silentHost } from "./silent-host";
import { teamSkills } from "./skill";
import { makeSport, SPORT_RULES } from "./sports";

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

test.each(["soccer", "hockey", "basket", "tennis"] as const)(
  "whoever plays the ball in %s looks after it",
  (sport) => {
    const side = Array.from({ length: SPORTS_CATALOGUE[sport].sizes[0] }, () => PLAIN_CHAR);
    const match = makeSport(sport, silentHost(3), [side, side]);
    for (const athlete of match.athletes) athlete.skill = 0.9;
    match.resetServe(0);
    const turned: number[] = [];
    for (let t = 0; t < 40 && match.state !== "dead"; t += SPORTS_STEP) {
      const { carrier, rally } = match;
      match.step(SPORTS_STEP, [NO_INPUT, NO_INPUT]);
      const { ball, last } = match;
      const thrown = carrier !== null && match.carrier === null && carrier === last;
      if (last && (thrown || match.rally > rally))
        turned.push(last.look.x * ball.v.x + last.look.z * ball.v.z);
    }
    expect(turned.length).toBeGreaterThan(0);
    expect(turned.filter((way) => way < 0)).toEqual([]);
  },
);

test.each(["soccer", "tennis", "hockey"] as const)(
  "no figure flickers in %s while its athlete corrects his place",
  (sport) => {
    const side = Array.from({ length: SPORTS_CATALOGUE[sport].sizes[0] }, () => PLAIN_CHAR);
    const match = makeSport(sport, silentHost(3), [side, side]);
    for (const athlete of match.athletes) athlete.skill = 0.9;
    match.resetServe(0);
    const runs = match.athletes.map(() => 0);
    const short: number[] = [];
    for (let t = 0; t < 15 && match.state !== "dead"; t += SPORTS_STEP) {
      match.step(SPORTS_STEP, [NO_INPUT, NO_INPUT]);
      match.athletes.forEach(({ anim }, i) => {
        if (anim === "idle" && runs[i] > 0 && runs[i] < 0.15) short.push(runs[i]);
        runs[i] = anim === "run" ? runs[i] + SPORTS_STEP : 0;
      });
    }
    expect(short).toEqual([]);
  },
);

test.each(["tennis", "badminton", "pingpong"] as const)(
  "good machines still run for the ball and return it late in a match of %s",
  (sport) => {
    const { points } = playMatch({ sport, seed: 3, skills: [0.9, 0.9] });
    const late = points.slice(points.length / 2);
    const long = late.filter(({ touches }) => touches > 4);
    expect(long.length).toBeGreaterThan(late.length / 4);
  },
);

test.each([
  ["volley", 2],
  ["soccer", 3],
  ["soccer", 2],
  ["hockey", 3],
  ["dodgeball", 3],
] as const)(
  "whoever stands still in %s with a team of %i and hammers the button loses most matches against a strong machine",
  (sport, size) => {
    const hammer = () => {
      let steps = 0;
      return { read: () => ({ ...makeInput(), hit: steps++ % 12 === 0 }) };
    };
    const skills = teamSkills("hard", "machine");
    const wins = Array.from({ length: 20 }, (_, i) =>
      playMatch({ sport, size, seed: i + 1, pilots: [hammer], skills }),
    ).filter(({ winner }) => winner === 0);
    expect(wins.length).toBeLessThan(10);
  },
);
