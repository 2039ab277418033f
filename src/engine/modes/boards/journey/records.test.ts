import { beforeEach, expect, test, vi } from "vitest";
import { makeRng } from "../../../core/random";
import { stubStorage } from "../../../platform/storage-for-tests";
import { lookAgain } from "../../../platform/stored-record";
import type { JourneyRun } from "./rules/run";

beforeEach(() => {
  stubStorage();
  lookAgain();
});

test("with two windows, no run goes back to an earlier stop, and an ended or erased run never returns", async () => {
  const rng = makeRng(5);
  const openWindow = async () => {
    vi.resetModules();
    const platform = await import("../../../platform/stored-record");
    return { records: await import("./records"), platform, run: null as JourneyRun | null };
  };
  const windows = [await openWindow(), await openWindow()];
  /** What the player has reached, and in which window he last went on. */
  let crumbs: number | null = null;
  let owner: (typeof windows)[number] | null = null;
  const seen = { saved: 0, late: 0, erased: 0, closed: 0 };
  for (let step = 0; step < 4000; step++) {
    const page = windows[Math.floor(2 * rng())];
    const { records, run } = page;
    const chance = rng();
    if (chance < 0.02) {
      page.platform.eraseEarned();
      crumbs = owner = null;
      seen.erased++;
    } else if (!run || chance < 0.1) {
      page.run = records.loadRun();
      expect(page.run?.crumbs ?? null).toBe(crumbs);
      page.run ??= records.beginRun("queijada");
      // Both may go on from here: the first to store something is ahead.
      if (crumbs === null) owner = page;
      else if (owner !== page) owner = null;
      crumbs = page.run.crumbs;
    } else {
      const before = records.loadRun()?.crumbs ?? null;
      expect(before).toBe(crumbs);
      run.crumbs++;
      if (chance < 0.13) {
        const closed = records.closeRun(run);
        if (closed) crumbs = owner = null;
        seen.closed += Number(closed);
        page.run = null;
      } else {
        records.saveRun(run);
        const stored = records.isNewest(run);
        if (owner) expect(stored).toBe(owner === page);
        if (stored) {
          owner = page;
          crumbs = run.crumbs;
        } else page.run = null;
        seen[stored ? "saved" : "late"]++;
      }
    }
    expect(windows[step % 2].records.loadRun()?.crumbs ?? null).toBe(crumbs);
  }
  expect(Math.min(...Object.values(seen))).toBeGreaterThan(30);
});

test("a won run counts once, though its end may be shown only after a reload", async () => {
  const open = async () => {
    vi.resetModules();
    return import("./records");
  };
  const before = await open();
  const won = before.beginRun("queijada");
  expect(before.recordWonRun(won, 18)).toBe(true);
  const { JOURNEY_META, loadRun, recordWonRun } = await open();
  const run = loadRun()!;
  expect([recordWonRun(won, 18), recordWonRun(run, 18)]).toEqual([false, false]);
  expect(JOURNEY_META.get()).toMatchObject({ wins: 1, bestStop: 18 });
});
