// Runs for tests: a quiet sea of either variant, and a function that lets time pass.
import { makeRng } from "../../../core/random";
import {
  NO_SWITCHES,
  PIRATE_DEFAULTS,
  type PirateConfig,
  type PirateSwitches,
  readPirateSave,
} from "./config";
import type { PirateEvent } from "./events";
import { createRun, startRun, stepRun } from "./run";
import type { PirateRun, SeaThing, ThingKind } from "./state";

export function testRun(
  mode: PirateConfig["mode"],
  config: Partial<PirateConfig> = {},
  switches: Partial<PirateSwitches> = {},
): PirateRun {
  return createRun(
    { ...PIRATE_DEFAULTS, mode, ...config },
    readPirateSave({}),
    { ...NO_SWITCHES, ...switches },
    makeRng(7),
  );
}

/** A run in progress on which nothing appears by itself. */
export function quietRun(mode: PirateConfig["mode"], config: Partial<PirateConfig> = {}): PirateRun {
  const run = testRun(mode, config);
  startRun(run);
  run.things.length = 0;
  run.spawnAt = Infinity;
  run.decoAt = Infinity;
  run.nextBoss = Infinity;
  // The plan of the open sea's spawner is done, so that it adds nothing.
  Object.assign(run.plan, {
    mirror: 1,
    pickT: Infinity,
    sceneT: Infinity,
    calmT: -Infinity,
    heartAt: Infinity,
  });
  run.events.clear();
  return run;
}

/** Steps the run, and returns copies of what has happened. */
export function pass(run: PirateRun, seconds: number): PirateEvent[] {
  const seen: PirateEvent[] = [];
  for (let steps = Math.round(seconds * 60); steps > 0; steps--) {
    stepRun(run, 1 / 60);
    for (const event of run.events.list) seen.push({ ...event });
    run.events.clear();
  }
  return seen;
}

export function ofKind(run: PirateRun, kind: ThingKind): SeaThing[] {
  return run.things.filter((thing) => thing.kind === kind);
}
