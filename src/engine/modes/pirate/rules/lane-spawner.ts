// What the ship meets on the lane of the run variant, by distance.
import { MAX_BUOYS } from "./catalogue";
import { foeGroup } from "./foes";
import { diff, maxHearts } from "./formulas";
import { LANE_HALF_WIDTH, type PirateRun, SPAWN_Z } from "./state";
import {
  addBuoy,
  addChest,
  addHeart,
  addLaneIsland,
  addRock,
  addWreck,
  coinArc,
  coinLine,
  tryBottle,
} from "./things";

export function spawnLane(run: PirateRun): void {
  if (run.bossState === "none" && run.dist >= run.spawnAt) spawn(run);
  if (run.dist >= run.decoAt) spawnDeco(run);
}

function spawnDeco(run: PirateRun): void {
  run.decoAt = run.dist + 22 + 14 * run.random();
  addLaneIsland(run, -88);
}

function spawn(run: PirateRun): void {
  const difficulty = diff(run);
  const across = () => 7.2 * (2 * run.random() - 1);
  run.spawnAt = run.dist + Math.max(10.5, 17 - 2 * difficulty) + 6 * run.random();

  const draw = run.random();
  if (draw < 0.22) coinLine(run, across());
  else if (draw < 0.3) coinArc(run);
  else if (draw < 0.62) foeGroup(run, difficulty);
  else if (draw < 0.8) rocks(run, difficulty);
  else if (draw < 0.9) {
    foeGroup(run, difficulty);
    coinLine(run, across());
  } else if (draw < 0.95) addChest(run, across(), SPAWN_Z);
  else tryBottle(run, across(), SPAWN_Z);

  spawnHearts(run, across());
  if (run.random() < 0.08) tryBottle(run, across(), -86);
  else if (run.random() < 0.025 && run.save.buoys < MAX_BUOYS) addBuoy(run, across(), -86);
}

function rocks(run: PirateRun, difficulty: number): void {
  const count = run.random() < 0.3 + 0.1 * difficulty ? 2 : 1;
  let first = 0;
  for (let i = 0; i < count; i++) {
    let x = LANE_HALF_WIDTH * (2 * run.random() - 1);
    if (i === 0) first = x;
    else if (Math.abs(x - first) < 6) x = -x;
    const add = run.random() < 0.18 ? addWreck : addRock;
    add(run, x, SPAWN_Z - 6 * i);
  }
}

/** Adds a red heart when the ship has lost some, and one chance of a gold heart before each boss. */
function spawnHearts(run: PirateRun, x: number): void {
  const missing = maxHearts(run) - run.hearts;
  if (missing > 0) {
    const desperate = run.hearts <= 1;
    const chance = desperate ? 0.06 : 0.025 * missing;
    if (run.random() < chance || run.dist - run.lastHeartAt > (desperate ? 520 : 900)) {
      addHeart(run, x, -82, false);
      run.lastHeartAt = run.dist;
    }
  }
  const toBoss = run.nextBoss - run.dist;
  if (run.goldRolled || toBoss <= 50 || toBoss >= 150) return;
  run.goldRolled = true;
  if (run.bonusHearts < 2 && run.random() < 0.2) addHeart(run, x, -84, true);
}
