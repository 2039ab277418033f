// What the ship picks up from the sea, and what that pays.
import { hitBoss } from "./bosses";
import { MAX_BUOYS, PIRATE_POWERS, type PickupKind, type PowerKey } from "./catalogue";
import { addEscort } from "./escorts";
import { hitFoe, SINKING_DAMAGE } from "./foes";
import { coinValue, maxHearts, powerStretch } from "./formulas";
import type { PirateRun, SeaThing } from "./state";

const STREAK_SECONDS = 2.5;
const STREAK_GAINS = 12;

/** Gives the ship the pickup that it touches. */
export function take(run: PirateRun, kind: PickupKind, thing: SeaThing): void {
  thing.dead = true;
  run.events.taken(kind);
  if (kind === "coin") takeCoin(run, thing);
  else if (kind === "chest") takeChest(run, thing);
  else if (kind === "bottle") takeBottle(run, thing);
  else if (kind === "buoy") takeBuoy(run, thing);
  else takeHeart(run, thing);
}

/** Adds coins to the vault at once. The counter on the screen may show them later. */
export function gain(run: PirateRun, amount: number, x: number, z: number): void {
  run.runCoins += amount;
  run.save.coins += amount;
  run.events.gain(amount, x, z);

  const hits = run.coinHits;
  while (hits.length > 0 && run.time - hits[0] > STREAK_SECONDS) hits.shift();
  hits.push(run.time);
  if (hits.length < STREAK_GAINS) return;
  hits.length = 0;
  run.events.say("coins");
}

function takeCoin(run: PirateRun, coin: SeaThing): void {
  gain(run, coinValue(run), coin.x, coin.z);
  run.events.sound("bw_coin", 0.95 + 0.25 * run.random(), 0.45);
}

/** Pays a chest in up to 18 portions, one every 45 ms. */
function takeChest(run: PirateRun, chest: SeaThing): void {
  const total = 12 + Math.floor(10 * run.random()) + 4 * run.loop;
  const parts = Math.min(total, 18);
  for (let i = 0; i < parts; i++) {
    run.delayed.push({ at: run.time + 0.045 * i, act: "chestCoins", total, parts, x: chest.x, z: chest.z });
  }
  run.events.splash(chest.x, chest.z, "#ffd84a", 14);
  run.events.sound("bw_chest", 1, 1, "bw_coin");
}

function takeBottle(run: PirateRun, bottle: SeaThing): void {
  const power: PowerKey = bottle.power ?? "triple";
  run.events.sound("bw_power");
  run.events.splash(bottle.x, bottle.z, PIRATE_POWERS[power].colour, 12);
  if (power === "bomb") bomb(run);
  else if (power === "fleet") addEscort(run);
  else run.powers[power] = PIRATE_POWERS[power].seconds * powerStretch(run);
}

function bomb(run: PirateRun): void {
  // Of many booms at once only the first few are heard, so the loudest comes before those of the boats.
  run.events.sound("bw_boom");
  for (const thing of run.things) {
    if (thing.kind === "eshot") thing.dead = true;
    else if (thing.kind === "foe" && thing.fleeing === 0 && thing.z > -68) hitFoe(run, thing, SINKING_DAMAGE);
  }
  if (run.boss) hitBoss(run, run.boss, 0.12 * run.boss.maxHp);
  run.events.shake(0.5);
}

function takeBuoy(run: PirateRun, buoy: SeaThing): void {
  const before = run.save.buoys;
  run.save.buoys = Math.min(MAX_BUOYS, before + 1);
  run.events.save();
  run.events.splash(buoy.x, buoy.z, "#ff8a7a", 12);
  run.events.sound("bw_power");
  if (run.save.buoys > before) run.events.banner("buoy", "", run.save.buoys);
}

function takeHeart(run: PirateRun, heart: SeaThing): void {
  const gold = heart.kind === "gheart";
  const before = run.hearts;
  if (gold) run.bonusHearts++;
  run.hearts = Math.min(maxHearts(run), run.hearts + (gold ? 2 : 1));
  run.lastHeartAt = run.dist;
  run.events.splash(heart.x, heart.z, gold ? "#ffe27a" : "#ff6a8a", 14);
  run.events.sound("bw_power");
  // A golden heart always adds one.
  if (run.hearts === before) return;
  run.events.banner(gold ? "goldHeart" : "heart");
  run.events.say("heal");
}
