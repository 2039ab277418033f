// Decides when a foe shoots, and in which pattern.
import { clamp, TAU } from "../../core/maths";
import type { Foe } from "../../world/entities/foe";
import type { Spot } from "./bullets";
import { SIGHT_HEIGHT } from "./foe-moves";

/** Fires one shot. It flies at this angle on the ground, at the player's height. */
export type Fire = (angle: number, speed: number, colour: string) => void;

const BOSS_COLOUR = "#ff4d8d";
const FIRE_COLOUR = "#ff7a2a";
const PLAIN_COLOUR = "#b46bff";
const SPEED = 4.2;
const BURST = { boss: 5, pause: 0.07, spread: 0.8, speed: 1.4 };
/** The patterns that a boss uses one after another. */
const CYCLE = ["ring", "spiral", "aimed", "burst"] as const;

/** Lets the foe shoot if it is time. Gives true if it has begun a pattern. */
export function shootFoe(foe: Foe, player: Spot, dt: number, random: () => number, fire: Fire): boolean {
  const { at } = foe;
  if (!foe.shot || !foe.alive || foe.dying > 0) return false;
  const aim = Math.atan2(player.z - at.z, player.x - at.x);
  if (foe.burstN > 0) continueBurst(foe, aim, dt, random, fire);
  const distance = Math.hypot(player.x - at.x, player.z - at.z);
  if (distance > foe.shootRange || Math.abs(player.y - at.y) > SIGHT_HEIGHT) return false;
  if (!isReady(foe, dt)) return false;
  volley(foe, aim, random, fire);
  return true;
}

/** Counts down to the next pattern. The foe swells before it, which warns the player. */
function isReady(foe: Foe, dt: number): boolean {
  foe.shotT -= dt;
  if (foe.shotT > 0) return false;
  if (!foe.armed) {
    foe.armed = true;
    foe.windup = foe.windupMax = foe.boss ? 0.55 : 0.4;
    return false;
  }
  foe.windup = Math.max(0, foe.windup - dt);
  if (foe.windup > 0) return false;
  foe.armed = false;
  return true;
}

function continueBurst(foe: Foe, aim: number, dt: number, random: () => number, fire: Fire): void {
  foe.burstT -= dt;
  if (foe.burstT > 0) return;
  const hot = foe.kind === "firebat" || foe.kind === "skeleton";
  const speed = (foe.boss ? BURST.boss : SPEED) * BURST.speed;
  fire(aim + (random() - 0.5) * BURST.spread, speed, hot ? FIRE_COLOUR : plainColour(foe));
  foe.burstN--;
  foe.burstT = BURST.pause;
}

function plainColour({ boss }: Foe): string {
  return boss ? BOSS_COLOUR : PLAIN_COLOUR;
}

function volley(foe: Foe, aim: number, random: () => number, fire: Fire): void {
  const { boss } = foe;
  const enraged = boss && foe.hp < foe.maxHp / 2;
  // Bosses with more hit points are wilder. This goes from 0 to 1.
  const level = boss ? clamp((foe.maxHp - 200) / 280, 0, 1) : 0;
  const speed = SPEED + 1.2 * level;
  const hot = foe.cfg.sheet.includes("fire") || foe.kind === "firebat";
  const colour = hot ? FIRE_COLOUR : plainColour(foe);
  foe.shotT = 1 / foe.fireRate;
  switch (patternOf(foe)) {
    case "ring": {
      const count = boss ? Math.round((enraged ? 14 : 10) + 6 * level) : 10;
      ring(count, random() * Math.PI, speed, colour, fire);
      break;
    }
    case "spiral":
      foe.spinA += 0.42;
      ring(2 + Math.round(level) + Number(enraged), foe.spinA, 0.9 * speed, colour, fire);
      if (boss) foe.shotT = 1 / (5 + 4 * level);
      break;
    case "aimed": {
      const count = boss ? 3 + Math.round(2 * level) : 3;
      for (let k = 0; k < count; k++) fire(aim + (k - (count - 1) / 2) * 0.22, 1.3 * speed, colour);
      if (boss) foe.shotT = 0.9 - 0.2 * level;
      break;
    }
    case "burst":
      foe.burstN = boss ? 6 + Math.round(3 * level) : 6;
      foe.burstT = 0;
      if (boss) foe.shotT = 1.2;
  }
  if (enraged) foe.shotT *= 0.75;
}

function patternOf(foe: Foe): Foe["shot"] {
  if (!foe.boss) return foe.shot;
  foe.bossPhase++;
  // Each step of a spiral is short, so a spiral gets more steps than the other patterns.
  return CYCLE[Math.floor(foe.bossPhase / (foe.shot === "spiral" ? 24 : 4)) % CYCLE.length];
}

function ring(count: number, start: number, speed: number, colour: string, fire: Fire): void {
  for (let k = 0; k < count; k++) fire(start + (TAU * k) / count, speed, colour);
}
