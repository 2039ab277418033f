// Lets machines play matches as the player sees them: with the pauses between points and the breaks between sets.
import { Object3D, Vector3 } from "three";
import { expect, test, vi } from "vitest";
import { stubStorage } from "../../../platform/storage-for-tests";
import { SPORT_IDS, SPORTS_CATALOGUE } from "../rules/catalogue";
import { loadSetup } from "../setup";
import { type Announcer, LiveMatch } from "./live-match";
import type { PlayerInputs } from "./player-inputs";

vi.mock("../view/match-view", () => ({ MatchView: class {}, TEAM_COLOURS: [] }));

test.each(SPORT_IDS)("a match of %s goes over all its sets to one result", (sport) => {
  stubStorage();
  vi.spyOn(Math, "random").mockReturnValue(0.4);
  const { points, sets } = SPORTS_CATALOGUE[sport];
  const setup = { ...loadSetup(sport), points: points[0], sets: sets[1] ?? 1 };
  const side = (chars: string[]) => ({ name: "", chars: chars.slice(0, setup.size), humans: [] });
  const told: [string, number?][] = [];
  const nothing = () => {};
  const game: Announcer = {
    sound: nothing,
    burst: nothing,
    shake: nothing,
    banner: nothing,
    toast: nothing,
    decided: (winner) => told.push(["decided", winner]),
    finished: () => told.push(["finished"]),
    showResult: (winner) => told.push(["result", winner]),
  };
  const live = new LiveMatch(
    { sport, setup, sides: [side(setup.team1), side(setup.team2)], skills: [0.9, 0.3], first: 0 },
    { root: new Object3D(), origin: new Vector3(), athleteH: 1.6, pixels: () => 400, spectators: [] },
    game,
  );
  const inputs = { players: [], spend: nothing } as unknown as PlayerInputs;
  for (let seconds = 0; seconds < 3600 && told.length < 3; seconds += 0.05) live.tick(0.05, inputs);
  const { setLog, setNo, setsToWin, sets: won } = live.referee;
  const winner = won.indexOf(setsToWin);
  expect(told).toEqual([["decided", winner], ["finished"], ["result", winner]]);
  expect(setNo).toBe(setLog.length);
});
