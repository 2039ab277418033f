import { beforeEach, expect, test, vi } from "vitest";
import { storageKey } from "../../platform/config";
import { stubStorage } from "../../platform/storage-for-tests";
import { lookAgain } from "../../platform/stored-record";
import {
  beatRival,
  hasCup,
  loadCup,
  recordSportsResult,
  sportStats,
  unlockAthletes,
  unlockedAthletes,
} from "./records";
import { loadSetup, saveSetup } from "./setup";

let stored: Record<string, string>;
beforeEach(() => {
  vi.spyOn(console, "warn").mockImplementation(() => {});
  stored = stubStorage();
  lookAgain();
});

test("a cup is won rival by rival, and after the last one a new run begins", () => {
  const climb = [0, 0, 2, 1].map((place) => beatRival("tennis", place, 2));
  expect(climb).toEqual(["rival", null, null, "cup"]);
  expect(loadCup("tennis")).toMatchObject({ beaten: 0, titles: 1 });
  expect((["tennis", "soccer", "hub"] as const).map(hasCup)).toEqual([true, false, true]);
});

test("results and athletes add up, and a match between two people only counts as played", () => {
  recordSportsResult("tennis", "win", 12);
  recordSportsResult("tennis", "played", 7);
  expect(sportStats("tennis")).toEqual({ played: 2, wins: 1, losses: 0, best: 12 });
  unlockAthletes(["pata"]);
  unlockAthletes(["sapo", "pata"]);
  expect(unlockedAthletes()).toEqual(["pata", "sapo"]);
});

test("a stored setup keeps only choices that are still offered", () => {
  const setup = { ...loadSetup("tennis"), points: 6, view: "side" as const, team1: ["a", "b", "c"] };
  saveSetup("tennis", setup);
  expect(loadSetup("tennis")).toEqual(setup);
  stored[storageKey("sports.setup2.tennis")] = JSON.stringify({
    ...setup,
    sets: 5,
    size: 3,
    mode: 7,
    team2: "x",
  });
  lookAgain();
  const { team2, ...rest } = loadSetup("tennis");
  expect(rest).toMatchObject({ sets: 1, size: 1, mode: "quick", points: 6, team1: ["a", "b", "c"] });
  expect(team2).toHaveLength(3);
});

test("a damaged record changes nothing about the others", () => {
  unlockAthletes(["pata"]);
  stored[storageKey("sports.stats")] = JSON.stringify({ tennis: { played: "many", wins: 3 }, soccer: 4 });
  lookAgain();
  expect([sportStats("tennis").wins, sportStats("tennis").played, sportStats("soccer").wins]).toEqual([
    3, 0, 0,
  ]);
  expect(unlockedAthletes()).toEqual(["pata"]);
});
