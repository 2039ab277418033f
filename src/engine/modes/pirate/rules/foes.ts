// Foes: how they come, sail, fire and sink.
import { clamp, lengthOf } from "../../../core/maths";
import { FOE_TIERS, type FoeTier } from "./catalogue";
import { foeCadence, metres } from "./formulas";
import { enemyShot, explode, reload } from "./gunnery";
import { LANE_HALF_WIDTH, type PirateRun, type SeaThing, SHIP_Z, SPAWN_Z } from "./state";
import { addCoin, addThing, tryBottle } from "./things";

/** Damage that sinks any foe at once, such as a collision or a bomb. */
export const SINKING_DAMAGE = 999;

const TWIN_SPREAD = 0.18;
/** Most foes that the open sea has at a time. */
const MOST_FOES = 14;

export function addFoe(run: PirateRun, tier: FoeTier, x: number, z: number, difficulty: number): SeaThing {
  const table = FOE_TIERS[tier];
  const foe = addThing(run, "foe", x, z, table.r);
  foe.tier = tier;
  foe.model = run.survivor ? table.openSeaModels[Math.floor(run.random() * 3)] : table.model;
  foe.size = table.size * (run.survivor ? 0.9 + 0.25 * run.random() : 1);
  foe.hp = Math.max(1, Math.round(table.hp * difficulty));
  foe.maxHp = foe.hp;
  foe.vz = table.laneSpeed * (1 + 0.06 * Math.min(run.loop, 10));
  foe.fire = 1 + 2 * run.random();
  foe.t = 6 * run.random();
  foe.scale = 0;
  return foe;
}

export function isCrowded(run: PirateRun): boolean {
  let foes = 0;
  for (const thing of run.things) if (thing.kind === "foe" && !thing.dead) foes++;
  return run.survivor && foes >= MOST_FOES;
}

/** Adds a group to the lane of the run variant: one big ship, a chevron of small boats, or one large boat. */
export function foeGroup(run: PirateRun, difficulty: number): void {
  const late = run.loop >= 1 || metres(run) > 450;
  const draw = run.random();
  const across = (half: number) => half * (2 * run.random() - 1);
  if (late && draw < 0.18 + 0.06 * run.loop) {
    addFoe(run, 2, across(6.2), SPAWN_Z, difficulty);
  } else if (draw < 0.55) {
    const count = 2 + Math.floor(run.random() * Math.min(4, 1 + difficulty));
    const centre = across(4.2);
    for (let i = 0; i < count; i++) {
      const place = i - count / 2;
      const x = clamp(centre + 2.6 * place, -LANE_HALF_WIDTH, LANE_HALF_WIDTH);
      addFoe(run, 0, x, SPAWN_Z - 2.5 * Math.abs(place), difficulty);
    }
  } else {
    addFoe(run, 1, across(7.2), SPAWN_Z, difficulty);
  }
}

export function foeAI(run: PirateRun, foe: SeaThing, dt: number, active: boolean): void {
  foe.scale = Math.min(1, foe.scale + 2 * dt);
  foe.roll = 0.04 * Math.sin(1.4 * foe.t);
  if (run.survivor) sailOpenSea(run, foe, dt, active);
  else sailLane(run, foe, dt, active);
}

/** Moves a foe on the open sea: it approaches the ship, then circles it at a distance. */
function sailOpenSea(run: PirateRun, foe: SeaThing, dt: number, active: boolean): void {
  const table = FOE_TIERS[foe.tier as FoeTier];
  const dx = run.x - foe.x;
  const dz = SHIP_Z - foe.z;
  const distance = lengthOf(dx, dz) || 1;
  const pace = active ? (table.speed * (1 + Math.min(0.6, run.time / 400)) * dt) / distance : 0;
  const keepOff = table.keepOff + 1.5 * (foe.t % 3);
  if (distance > keepOff) {
    foe.x += dx * pace;
    foe.z += dz * pace;
  } else {
    const round = foe.tier === 1 ? -0.6 : 0.6;
    const back = distance < keepOff - 2 ? 0.5 : 0;
    foe.x += (-dz * round - dx * back) * pace;
    foe.z += (dx * round - dz * back) * pace;
  }
  foe.yaw = Math.atan2(dx, dz);

  if (!active || distance >= 26) return;
  foe.fire -= dt;
  if (foe.fire > 0) return;
  foe.fire = reload(foe.fire, (table.reload + 0.8 * run.random()) / foeCadence(run), dt);
  const aim = foe.yaw + 0.12 * (run.random() - 0.5);
  volley(run, foe, foe.x + 2.2 * Math.sin(aim), foe.z + 2.2 * Math.cos(aim), aim, table.shotSpeed);
}

/** Moves a foe down the lane. Small boats weave and have no cannons. */
function sailLane(run: PirateRun, foe: SeaThing, dt: number, active: boolean): void {
  const table = FOE_TIERS[foe.tier as FoeTier];
  foe.z += foe.vz * dt;
  if (foe.tier === 0) foe.x += 2.2 * Math.sin(1.6 * foe.t) * dt;

  if (!active || foe.z < -66 || foe.z > 0) return;
  foe.fire -= dt;
  if (foe.fire > 0 || table.laneReload === 0) return;
  foe.fire = reload(foe.fire, table.laneReload / foeCadence(run), dt);
  const aim = Math.atan2(run.x - foe.x, SHIP_Z - foe.z);
  volley(run, foe, foe.x, foe.z + (foe.tier === 2 ? 3 : 2), aim, 16);
}

function volley(run: PirateRun, foe: SeaThing, x: number, z: number, aim: number, speed: number): void {
  if (foe.tier === 2) {
    enemyShot(run, x, z, aim - TWIN_SPREAD, speed);
    enemyShot(run, x, z, aim + TWIN_SPREAD, speed);
  } else {
    enemyShot(run, x, z, aim, speed);
  }
  run.events.sound("bw_eshoot", 0.8, 0.25, "bw_shoot");
}

export function hitFoe(run: PirateRun, foe: SeaThing, damage: number): void {
  if (foe.dead) return;
  const oneShot = foe.hp === foe.maxHp && damage >= foe.maxHp && damage < 900 && foe.tier >= 1;
  foe.hp -= damage;
  if (foe.hp > 0) {
    run.events.hit(foe.id, foe.x, foe.z, damage);
    run.events.sound("bw_hit", 1 + 0.2 * run.random(), 0.4);
    return;
  }
  foe.dead = true;
  const table = FOE_TIERS[foe.tier as FoeTier];
  if (oneShot) run.events.say("oneshot");
  explode(run, foe.x, foe.z, table.blast);
  for (let i = 0; i < table.coins; i++) addCoin(run, foe.x, foe.z, true);
  if (foe.tier === 2 && run.random() < 0.35) tryBottle(run, foe.x, foe.z - 2);
  run.events.achieve("bw_kills", 1);
}
