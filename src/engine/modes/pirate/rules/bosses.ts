// The bosses, captains with a ship and a name: their arrival, their fight, their end and their hoard. In the run
// variant they come after a distance, on the open sea after a time.
import { damp } from "../../../core/maths";
import { BOSS_MODEL, BOSS_SIZE, MAX_BUOYS } from "./catalogue";
import { addFoe, isCrowded } from "./foes";
import { diff, maxHearts, nextBossName } from "./formulas";
import { enemyShot, explode, reload } from "./gunnery";
import { glideRoundShores, holdBack } from "./sea-room";
import { LANE_HALF_WIDTH, METRES_PER_UNIT, type PirateRun, type SeaThing, SHIP_Z } from "./state";
import { addBottle, addBuoy, addChest, addCoin, addHeart, makeThing } from "./things";

/** Place ahead of the player's ship where a boss stops to fight. */
const STATION_Z = -28;
/** The place nearest to the player's ship to which a boss gives way to an island. */
const NEAREST_Z = -19;
/** Most units per second by which a boss moves in the picture while he fights. Without a limit, he would dart back to
 * his place as soon as an island lets him pass. Islands come towards him more slowly, so he can still give way to them. */
const PACE = 14;

export function bossIntro(run: PirateRun, toughness = 1): void {
  run.bossState = "intro";
  run.bossT = 0;
  run.bossFightT = 0;
  for (const thing of run.things) {
    if (thing.kind === "eshot") thing.dead = true;
    // A foe flees while `fleeing` is above 0. It then sinks away.
    if (thing.kind === "foe" && !thing.dead) thing.fleeing ||= 0.001;
  }
  run.bossName = nextBossName(run.save);

  // The boss isn't in `things`, since it moves, gets hit and leaves by rules of its own.
  const boss = makeThing(run, "foe", 0, -98, 4);
  boss.model = BOSS_MODEL;
  boss.size = BOSS_SIZE;
  boss.tier = 3;
  boss.hp = Math.round(70 * run.config.difficulty * toughness * (1 + 0.8 * run.loop));
  boss.maxHp = boss.hp;
  run.boss = boss;

  run.events.sound("bw_boss");
  run.delayed.push({ at: run.time + 0.9, act: "bossLine" });
  run.events.banner("boss", run.bossName, run.loop + 1);
}

export function bossStep(run: PirateRun, dt: number): void {
  const present = run.bossState === "intro" || run.bossState === "fight" || run.bossState === "dying";
  run.bossBlend = damp(run.bossBlend, present ? 1 : 0, 1.6, dt);
  if (run.bossState === "outro") {
    run.outroT += dt;
    if (run.outroT >= 2.5) run.bossState = "none";
  }
  const boss = run.boss;
  if (!boss) return;
  run.bossT += dt;
  boss.t += dt;
  const { x, z } = boss;
  if (run.survivor) {
    // The sea carries a boss's ship as it carries everything. His own course keeps him ahead of the player, and a
    // sinking ship is left behind slowly.
    const carried = run.bossState === "dying" ? 0.4 : 1;
    boss.x -= carried * run.vel.x * dt;
    boss.z -= carried * run.vel.z * dt;
  }
  if (run.bossState === "dying") {
    goDown(run, boss, dt);
    return;
  }
  boss.roll = 0.03 * Math.sin(0.8 * boss.t);
  if (run.bossState === "fight") fight(run, boss, dt);
  else sailIn(run, boss, dt);
  if (run.survivor) glideRoundShores(run, boss, NEAREST_Z, dt);
  if (run.bossState === "fight") holdBack(boss, x, z, PACE * dt);
}

function sailIn(run: PirateRun, boss: SeaThing, dt: number): void {
  boss.x = damp(boss.x, 0, 3, dt);
  boss.z = damp(boss.z, STATION_Z, 1.6, dt);
  if (run.bossT > 2.6) {
    run.bossState = "fight";
    run.bossT = 0;
    run.bossFightT = 0;
  }
}

function fight(run: PirateRun, boss: SeaThing, dt: number): void {
  run.bossFightT += dt;
  const ramp = Math.min(1, run.bossFightT / 3);
  boss.x = damp(boss.x, 5.5 * ramp * Math.sin(0.45 * run.bossFightT), 4, dt);
  boss.z = damp(boss.z, STATION_Z + 2 * ramp * Math.sin(0.3 * run.bossFightT), 4, dt);

  boss.fire -= dt;
  if (boss.fire <= 0 && run.phase === "play") {
    boss.fire = reload(boss.fire, Math.max(0.8, 1.9 - 0.2 * run.loop), dt);
    const balls = Math.min(7, 3 + run.loop);
    const aim = Math.atan2(run.x - boss.x, SHIP_Z - boss.z);
    for (let i = 0; i < balls; i++) {
      const place = i - (balls - 1) / 2;
      const ball = enemyShot(run, boss.x + 1.4 * place, boss.z + 7, aim + 0.16 * place, 15 + 1.5 * run.loop);
      // On the open sea a boss keeps pace with the player's ship, and so do his cannon balls. The player must
      // change course to dodge them.
      if (run.survivor) ball.vx += run.vel.x;
    }
    run.events.sound("bw_eshoot", 0.6, 0.5, "bw_shoot");
  }
  if (Math.floor(run.bossT / 7) > Math.floor((run.bossT - dt) / 7)) {
    for (const x of [-7.2, 7.2]) if (!isCrowded(run)) addFoe(run, 0, x, boss.z + 4, diff(run));
  }
}

function goDown(run: PirateRun, boss: SeaThing, dt: number): void {
  boss.y = -2.2 * run.bossT;
  boss.roll = 0.25 * run.bossT;
  if (run.random() < 8 * dt) {
    explode(run, boss.x + 8 * (run.random() - 0.5), boss.z + 8 * (run.random() - 0.5), 1.4);
  }
  if (run.bossT <= 2.4) return;
  boss.dead = true;
  run.boss = null;
  run.bossState = "outro";
  run.bossT = 0;
}

/** Takes hit points from a boss in a fight. The hit that leaves him none sinks him, once. */
export function hitBoss(run: PirateRun, boss: SeaThing, damage: number): void {
  if (run.bossState !== "fight") return;
  boss.hp -= damage;
  run.events.hit(boss.id, boss.x, boss.z, damage);
  if (boss.hp <= 0) bossDie(run, boss);
}

function bossDie(run: PirateRun, boss: SeaThing): void {
  run.bossState = "dying";
  run.bossT = 0;
  run.outroT = 0;
  explode(run, boss.x, boss.z + 4, 2.5);
  leaveHoard(run, boss);
  run.goldRolled = false;

  run.events.sound("bw_win");
  run.events.achieve("bw_boss", 1);
  run.events.banner("bossSunk", run.bossName);
  run.delayed.push({ at: run.time + 1.2, act: "bossSunkLine" });
  run.delayed.push({ at: run.time + 1.4, act: "strongerBanner" });
  run.delayed.push({ at: run.time + 1.5, act: "save" });

  run.bossesRun++;
  run.save.bosses++;
  run.loop++;
  run.nextBoss = run.dist + run.config.bossGap / METRES_PER_UNIT;
}

function leaveHoard(run: PirateRun, boss: SeaThing): void {
  const { x, z } = boss;
  for (let i = 0; i < 30 + 10 * run.loop; i++) {
    addCoin(run, x + 6 * (run.random() - 0.5), z + 6, true).pulled = true;
  }
  addChest(run, x, z + 10);
  addBottle(run, x - 3, z + 12);
  if (run.random() < 0.5 && run.save.buoys < MAX_BUOYS) addBuoy(run, x + 3, z + 12);
  // In the run variant, the ship can't leave its lane.
  const left = run.survivor ? x - 6 : Math.max(x - 6, -LANE_HALF_WIDTH);
  if (run.hearts < maxHearts(run)) addHeart(run, left, z + 14, false);
}
