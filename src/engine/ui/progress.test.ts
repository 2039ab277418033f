import { beforeEach, expect, test, vi } from "vitest";
import { StoredRecord } from "../platform/stored-record";
import type { Achievement, AchievementCondition, ConditionType } from "./achievements";
import { Progress, progressCheck } from "./progress";

let stored: Map<string, string>;
let writes: number;
const storage = {
  getItem: (key: string) => stored.get(key) ?? null,
  setItem: (key: string, value: string) => {
    writes++;
    stored.set(key, value);
  },
  removeItem: (key: string) => void stored.delete(key),
};

beforeEach(() => {
  vi.restoreAllMocks();
  stored = new Map();
  writes = 0;
});

const open = () => new StoredRecord("save", "earned", progressCheck, storage);

function wanting(...conditions: AchievementCondition[]): Progress {
  const table = conditions.map(
    (condition, i): Achievement => ({ id: `a${i}`, name: "", description: "", icon: "", condition }),
  );
  return new Progress(table, open());
}

const ids = (list: readonly Achievement[]) => list.map(({ id }) => id);

const won = {
  levelId: "one",
  percent: 100,
  time: 50,
  hits: 0,
  isLast: true,
  allStarsInGame: 0,
  campaign: ["one"],
};

test("counters add up or keep the larger value, and survive a reload", () => {
  const progress = wanting({ type: "counter", key: "distance", count: 500 });
  expect(ids(progress.bump("distance", 499, "max"))).toEqual([]);
  expect(ids(progress.bump("distance", 300, "max"))).toEqual([]);
  expect(ids(progress.bump("distance"))).toEqual(["a0"]);
  expect(ids(progress.bump("distance"))).toEqual([]);
  expect(open().get().stats.counters).toEqual({ distance: 501 });
  expect(wanting().isUnlocked("a0")).toBe(true);
});

test("an achievement for having all others unlocks together with the last of them, even if it is first in the table", () => {
  const progress = wanting({ type: "all_achievements" }, { type: "deaths" }, { type: "crystals_total" });
  expect(ids(progress.crystal())).toEqual(["a2"]);
  expect(ids(progress.death())).toEqual(["a1", "a0"]);
});

test("the desktop wrapper hears of each achievement once", () => {
  const heard: string[] = [];
  vi.stubGlobal("steam", { activateAchievement: (id: string) => heard.push(id) });
  const progress = wanting({ type: "deaths" });
  for (let i = 0; i < 2; i++) progress.death();
  expect(heard).toEqual(["a0"]);
});

test("the daily challenge is a copy of a level, so it counts neither as one nor with its stars", () => {
  const progress = wanting({ type: "stars_total", count: 2 }, { type: "levels_done", count: 2 });
  for (const levelId of ["reef", "__daily"]) {
    expect(ids([...progress.star(levelId, 0), ...progress.finish({ ...won, levelId })])).toEqual([]);
  }
  expect(progress.summary()).toMatchObject({ stars: 1, levelsDone: 1 });
  expect(ids([...progress.star("cove", 0), ...progress.finish({ ...won, levelId: "cove" })])).toEqual([
    "a0",
    "a1",
  ]);
});

test("a star counts only once for each level, but every time for the number of collected stars", () => {
  const progress = wanting();
  progress.star("one", 2);
  progress.star("one", 2);
  expect(progress.level("one").stars).toEqual([2]);
  expect(progress.d.stats).toMatchObject({ stars: 1, starPickups: 2 });
});

test("turning the world checks the achievements only every tenth time", () => {
  const progress = wanting({ type: "rotations", count: 5 });
  const unlocked = Array.from({ length: 10 }, () => progress.rotate().length);
  expect(unlocked).toEqual([0, 0, 0, 0, 0, 0, 0, 0, 0, 1]);
});

test("a level where nothing is measured counts as completed, but unlocks nothing for time, hits and finds", () => {
  const progress = wanting(
    { type: "finish_level", level: "one" },
    { type: "level_percent" },
    { type: "no_damage" },
    { type: "time_under" },
    { type: "perfect_runs" },
  );
  expect(ids(progress.finish({ ...won, time: 0, unmeasured: true }))).toEqual(["a0"]);
  expect(progress.level("one").bestTime).toBeUndefined();
  expect(ids(progress.finish(won))).toEqual(["a1", "a2", "a3", "a4"]);
});

test("a level where nothing is measured neither earns nor prevents an achievement for the whole campaign", () => {
  const progress = wanting(
    { type: "game_time_under", seconds: 50 },
    { type: "all_perfect" },
    { type: "all_no_damage" },
  );
  const match = { ...won, levelId: "match", time: 0, unmeasured: true };
  expect(ids(progress.finish({ ...match, campaign: ["match"] }))).toEqual([]);
  expect(ids(progress.finish({ ...won, campaign: ["match", "one"] }))).toEqual(["a0", "a1", "a2"]);
});

test("achievements can depend on how a level was finished", () => {
  const cases: [AchievementCondition, Partial<typeof won>, boolean][] = [
    [{ type: "finish_level", level: "one" }, {}, true],
    [{ type: "finish_level", level: "two" }, {}, false],
    [{ type: "finish_game" }, { isLast: false }, false],
    [{ type: "level_percent" }, { percent: 99 }, false],
    [{ type: "level_percent", percent: 80, level: "one" }, { percent: 80 }, true],
    [{ type: "no_damage", level: "two" }, {}, false],
    [{ type: "time_under" }, { time: 60 }, true],
    [{ type: "time_under", seconds: 49 }, {}, false],
    [{ type: "all_stars" }, {}, false],
    [{ type: "all_perfect" }, {}, true],
    [{ type: "all_perfect" }, { campaign: [] }, false],
    [{ type: "all_no_damage" }, { campaign: ["one", "two"] }, false],
    [{ type: "game_time_under", seconds: 50 }, {}, true],
    [{ type: "game_time_under", seconds: 49 }, {}, false],
    [{ type: "level_finishes", count: 2 }, {}, false],
    [{ type: "perfect_runs" }, {}, true],
    [{ type: "no such condition" as ConditionType }, {}, false],
  ];
  for (const [condition, change, expected] of cases) {
    stored.clear();
    const unlocked = wanting(condition).finish({ ...won, ...change });
    expect(unlocked.length > 0, JSON.stringify([condition, change])).toBe(expected);
  }
});

test("a level keeps the best result of all tries", () => {
  const progress = wanting();
  progress.finish(won);
  progress.finish({ ...won, percent: 40, time: 70, hits: 3 });
  expect(progress.level("one")).toMatchObject({ best: 100, bestTime: 50, noDamage: true, finishes: 2 });
});

test("an arcade run is stored at most once in five seconds", () => {
  const progress = wanting();
  progress.startRun();
  let now = 0;
  vi.spyOn(Date, "now").mockImplementation(() => ++now);
  writes = 0;
  for (let time = 0.5; time < 10.9; time += 1 / 60) {
    progress.runTick({ time, timeBank: 30, zone: 0, score: 1 });
  }
  expect(writes).toBe(3);
});

test("a run is a record by its lights, then by its whole seconds, and never without lights", () => {
  const progress = wanting();
  const run = (lights: number, time: number) => {
    progress.startRun();
    for (let i = 0; i < lights; i++) progress.light({ gold: false, combo: 1, timeLeft: 5 });
    progress.runTick({ time, timeBank: 0, zone: 0, score: 10 * lights });
    return progress.endRun();
  };
  expect([run(0, 90), run(2, 30), run(2, 90.9), run(2, 91), run(1, 300)]).toEqual([
    false,
    true,
    false,
    true,
    false,
  ]);
  expect(progress.records).toMatchObject({ bestLights: 2, bestTime: 300, totalLights: 7, bestScore: 20 });
});

test("a close call needs a light that was collected with time left", () => {
  const progress = wanting({ type: "clutch" });
  expect(progress.startRun()).toEqual([]);
  expect(progress.light({ gold: false, combo: 1, timeLeft: 0 })).toEqual([]);
  expect(ids(progress.light({ gold: false, combo: 1, timeLeft: 2.9 }))).toEqual(["a0"]);
});

test("a damaged entry loses only itself", () => {
  vi.spyOn(console, "warn").mockImplementation(() => {});
  const levels = {
    one: { done: true },
    two: 7,
    three: { done: "yes", best: 240, stars: [0, "x"], bestTime: "fast" },
  };
  const stats = { crystals: 3, stars: null, runs: "many", counters: { bw_kills: 9, odd: {} } };
  stored.set("save", JSON.stringify({ levels, stats, unlocked: { a: 5 }, savedAt: 1 }));
  const progress = wanting();
  expect(progress.level("one")).toEqual({ done: true, best: 0, stars: [] });
  expect(progress.level("three")).toEqual({ done: false, best: 100, stars: [0] });
  expect(progress.d.stats).toEqual({
    crystals: 3,
    stars: 0,
    rotations: 0,
    deaths: 0,
    counters: { bw_kills: 9 },
  });
  expect(progress.isUnlocked("a")).toBe(true);
  expect(progress.summary()).toMatchObject({ empty: false, levelsDone: 1 });
});

test.each(["{", "null", "[]", '{"levels":1,"stats":{},"unlocked":{}}'])(
  "a save that is %s counts as none",
  (text) => {
    vi.spyOn(console, "warn").mockImplementation(() => {});
    stored.set("save", text);
    expect(wanting().summary()).toMatchObject({ empty: true, levelsDone: 0 });
  },
);

test("every stored time gives a date, even an impossible one", () => {
  for (const savedAt of [1e100, -5, "now"]) {
    stored.set("save", JSON.stringify({ savedAt }));
    vi.spyOn(console, "warn").mockImplementation(() => {});
    expect(Number.isNaN(new Date(open().get().savedAt!).getTime())).toBe(false);
  }
});
