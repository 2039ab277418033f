// Finds a way through a level on which the hero is never hurt. Where the pilot is hurt or stuck, it goes back to the
// last place and sets out a little later.
import type { LevelDef } from "../../../src/engine/level/level-def";
import { makeRun, type Plat3dRun } from "../../../src/engine/modes/plat3d/rules/run";
import { step } from "../../../src/engine/modes/plat3d/rules/step";
import { World } from "../../../src/engine/world/world";
import { readJsonFile } from "../../lib/read-json.mjs";
import { type Leg, Pilot } from "./pilot";

const SETTINGS = { hearts: 3, lives: 5, timeLimit: 0 };
/** Seconds after which a pilot that hasn't reached the next place counts as stuck. */
const LONGEST_LEG = 20;
/** Seconds to wait before a part of the way, in the order in which they are tried. */
const WAITS = [0, 0.3, 0.7, 1.2, 1.8, 2.5];
const MOST_TRIES = 1500;

export function loadLevel(id: string): LevelDef {
  const file = new URL(`../../../games/playground/levels/${id}.json`, import.meta.url);
  return readJsonFile(file) as LevelDef;
}

/** Returns the finished play, or the one that came farthest. */
export function playLevel(level: LevelDef, legs: readonly Leg[]): { run: Plat3dRun; leg: number } {
  const start = makeRun(new World(level), level, SETTINGS, { lives: -1, coins: 0 });
  let best = { run: start, leg: 0 };
  let tries = 0;
  const goOn = (run: Plat3dRun, leg: number): boolean => {
    if (leg > best.leg) best = { run, leg };
    if (leg === legs.length) return true;
    return WAITS.some((wait) => {
      if (tries++ > MOST_TRIES) return false;
      const next = copyOf(run);
      return playLeg(next, legs, leg, wait) && goOn(next, leg + 1);
    });
  };
  if (goOn(start, 0)) while (!best.run.over) step(best.run, { ...STILL });
  return best;
}

const STILL = { x: 0, y: 0, jump: false, jumpHit: false, pound: false, poundHit: false, run: false };

/** A copy of the play. The world never changes, so both share it. */
function copyOf({ world, ...state }: Plat3dRun): Plat3dRun {
  return { ...structuredClone(state), world };
}

function playLeg(run: Plat3dRun, legs: readonly Leg[], leg: number, wait: number): boolean {
  const pilot = new Pilot(run, legs[leg], legs[leg + 1], run.time + wait);
  const until = run.time + LONGEST_LEG;
  while (!pilot.done && run.time < until) {
    step(run, pilot.steer(run));
    if (run.hero.goal > 0) return leg === legs.length - 1;
    if (run.hero.hearts < SETTINGS.hearts) return false;
  }
  return pilot.done && leg < legs.length - 1;
}
