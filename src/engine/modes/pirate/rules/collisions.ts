// Finds what touches what in a step: balls against balls, foes, rocks and the boss, and everything against the ship.
import { clamp } from "../../../core/maths";
import { hitBoss } from "./bosses";
import { hitFoe, SINKING_DAMAGE } from "./foes";
import { explode } from "./gunnery";
import { take } from "./pickups";
import { missesNarrowly, touchesShip } from "./ship-outline";
import { LANE_HALF_WIDTH, type PirateRun, type SeaThing } from "./state";

/** Seconds before the crew speaks of a near miss. What is so close may hit the ship yet. */
const RELIEF = 0.4;

export function collide(run: PirateRun): void {
  for (const thing of run.things) if (thing.kind === "eshot" && !thing.dead) meetInFlight(run, thing);
  for (const thing of run.things) {
    if (thing.dead) continue;
    if (thing.kind === "rock" || (thing.kind === "foe" && thing.fleeing === 0)) takeShots(run, thing);
    if (!thing.dead && run.phase === "play") meetShip(run, thing);
  }
  if (run.boss) shootBoss(run, run.boss);
}

function isLiveShot(thing: SeaThing): boolean {
  return thing.kind === "shot" && !thing.dead;
}

function meetInFlight(run: PirateRun, ball: SeaThing): void {
  for (const shot of run.things) {
    if (!isLiveShot(shot) || Math.abs(shot.x - ball.x) >= 1.5 || Math.abs(shot.z - ball.z) >= 2.6) continue;
    shot.dead = true;
    ball.dead = true;
    run.events.splash((shot.x + ball.x) / 2, (shot.z + ball.z) / 2, "#fff2b0", 6);
    return;
  }
}

/** Once a foe has sunk, the balls that would also have hit it fly on. */
function takeShots(run: PirateRun, thing: SeaThing): void {
  for (const shot of run.things) {
    if (thing.dead || !isLiveShot(shot)) continue;
    if (Math.abs(shot.x - thing.x) > thing.r + 0.6 || Math.abs(shot.z - thing.z) > thing.r + 1.6) continue;
    shot.dead = true;
    run.events.splash(shot.x, shot.z, thing.kind === "rock" ? "#cfd8dc" : "#ffd34a", 4);
    if (thing.kind === "foe") hitFoe(run, thing, shot.dmg);
  }
}

function meetShip(run: PirateRun, thing: SeaThing): void {
  const threat = thing.kind === "eshot" || thing.kind === "foe" || thing.kind === "rock";
  // A ship that sails sideways also takes gifts that lie close beside it.
  if (!touchesShip(run, thing) && (threat || !touchesShip(run, thing, 0))) {
    if (!threat || thing.grazed || !missesNarrowly(run, thing)) return;
    thing.grazed = true;
    run.delayed.push({ at: run.time + RELIEF, act: "grazeLine" });
    return;
  }
  if (thing.fleeing > 0) return;
  if (thing.kind === "eshot") {
    thing.dead = true;
    hurt(run);
  } else if (thing.kind === "foe") {
    hitFoe(run, thing, SINKING_DAMAGE);
    hurt(run);
  } else if (thing.kind === "rock") {
    if (run.invuln > 0) return;
    hurt(run);
    // In the lane, the touch pushes the ship aside. On the open sea the ship's own speed takes it away.
    if (run.survivor) return;
    const away = run.x >= thing.x ? 3 : -3;
    run.tx = clamp(run.x + away, -LANE_HALF_WIDTH, LANE_HALF_WIDTH);
  } else if (thing.kind !== "shot" && thing.kind !== "deco") {
    take(run, thing.kind, thing);
  }
}

function shootBoss(run: PirateRun, boss: SeaThing): void {
  for (const shot of run.things) {
    if (run.bossState !== "fight") return;
    if (!isLiveShot(shot) || Math.abs(shot.x - boss.x) > 3.4) continue;
    if (shot.z < boss.z - 4 || shot.z > boss.z + 7) continue;
    shot.dead = true;
    run.events.splash(shot.x, boss.z + 5, "#ffd34a", 5);
    hitBoss(run, boss, shot.dmg);
  }
}

function hurt(run: PirateRun): void {
  if (run.invuln > 0 || run.config.godMode || run.phase !== "play") return;
  if (run.powers.shield > 0) {
    run.powers.shield = 0;
    run.invuln = 0.8;
    run.events.sound("bw_shield", 1, 1, "bw_hit");
    return;
  }
  run.hearts--;
  run.invuln = 1.5;
  run.events.shake(0.35);
  run.events.sound("bw_hurt");
  explode(run, run.x, 4, 0.6);
  if (run.hearts > 0) {
    run.events.say("hurt");
    return;
  }
  run.phase = "sinking";
  run.sinkT = 0;
  run.events.sound("bw_die");
}
