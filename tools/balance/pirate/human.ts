// A simulated player who sees only the picture, reacts late, misjudges, and overlooks some balls. He chooses among
// sixteen directions by what the ship would touch in the next second.
import { TAU } from "../../../src/engine/core/maths";
import { makeRng, type Rng } from "../../../src/engine/core/random";
import { maxHearts } from "../../../src/engine/modes/pirate/rules/formulas";
import { STEERAGE } from "../../../src/engine/modes/pirate/rules/gunnery";
import { type PirateRun, type SeaThing, SHIP_Z } from "../../../src/engine/modes/pirate/rules/state";
import type { Player } from "./players";
import { distanceToShip, inSight } from "./sight";

interface Temper {
  /** Seconds before a new ball is noticed. */
  reaction: number;
  /** Share of the balls that the player notices too late. */
  overlooked: number;
  /** By how many units the player may be wrong about a ball's place. */
  misjudged: number;
  /** How many balls the player can watch at a time. */
  attention: number;
  /** Whether the player only runs away, and stops for gifts when the hull is damaged. */
  coward: boolean;
}

export const SENSIBLE: Temper = {
  reaction: 0.25,
  overlooked: 0.08,
  misjudged: 1.2,
  attention: 5,
  coward: false,
};
export const BEGINNER: Temper = { ...SENSIBLE, reaction: 0.4, overlooked: 0.25, misjudged: 2, attention: 3 };
export const COWARD: Temper = { ...SENSIBLE, coward: true };

const TOP_SPEED = 9.5;
const MOMENTS = [0.15, 0.3, 0.45, 0.6, 0.8, 1, 1.25];
/** For each moment, how much of its new speed the ship has reached, since turning takes a while. */
const LAG = MOMENTS.map((t) => (1 - Math.exp(-7 * t)) / 7);
const DIRECTIONS = [
  { x: 0, z: 0 },
  ...Array.from({ length: 16 }, (_, i) => ({ x: Math.sin((i * TAU) / 16), z: -Math.cos((i * TAU) / 16) })),
];

/** A direction in which the player wants to go. Its length is the strength of the wish. */
interface Wish {
  x: number;
  z: number;
}

/** What the player thinks of a ball since he has seen it. */
interface Glimpse {
  since: number;
  overlooked: boolean;
  errorX: number;
  errorZ: number;
}

export function makeHuman(seed: number, temper: Temper): Player {
  const { coward } = temper;
  const random = makeRng(seed ^ 0x5bd1);
  const glimpses = new Map<SeaThing, Glimpse>();
  let decideAt = 0;
  let changeMindAt = 0;
  let wander = 0;
  let orbit = 1;
  let current = DIRECTIONS[0];

  return (run) => {
    watch(run, glimpses, temper, random);
    if (run.time < decideAt) return;
    decideAt = run.time + 0.1 + 0.1 * random();
    if (run.time > changeMindAt) {
      changeMindAt = run.time + 3 + 4 * random();
      wander = 2 * (random() - 0.5);
      orbit = random() < 0.5 ? 1 : -1;
    }
    const foes = run.things.filter((thing) => thing.kind === "foe" && inSight(thing));
    const hunted = run.boss ? [...foes, run.boss] : foes;
    const rocks = run.things.filter((thing) => thing.kind === "rock" && inSight(thing));
    const balls = noticed(run, glimpses, temper);
    const wish =
      towardPickup(run, coward) ??
      (coward ? awayFrom(run, hunted) : roundNearest(run, hunted, orbit)) ??
      ({ x: 0.7 * Math.sin(wander), z: -0.7 * Math.cos(wander) } satisfies Wish);

    let best = -Infinity;
    let second = current;
    let choice = current;
    for (const direction of DIRECTIONS) {
      const value =
        direction.x * wish.x +
        direction.z * wish.z +
        0.15 * (direction.x * current.x + direction.z * current.z) -
        danger(run, direction, balls, rocks, foes);
      if (value <= best) continue;
      second = choice;
      choice = direction;
      best = value;
    }
    current = random() < 0.05 ? second : choice;
    run.input.mv.x = current.x;
    run.input.mv.z = current.z;
  };
}

function watch(run: PirateRun, glimpses: Map<SeaThing, Glimpse>, temper: Temper, random: Rng): void {
  for (const ball of glimpses.keys()) if (ball.dead) glimpses.delete(ball);
  for (const ball of run.things) {
    if (ball.kind !== "eshot" || glimpses.has(ball) || !inSight(ball)) continue;
    glimpses.set(ball, {
      since: run.time,
      overlooked: random() < temper.overlooked,
      errorX: temper.misjudged * (random() - 0.5),
      errorZ: temper.misjudged * (random() - 0.5),
    });
  }
}

type Ball = readonly [SeaThing, Glimpse];

/** The nearest balls that the player has had time to notice. */
function noticed(run: PirateRun, glimpses: Map<SeaThing, Glimpse>, temper: Temper): Ball[] {
  return [...glimpses]
    .filter(([ball, glimpse]) => {
      const distance = distanceToShip(run, ball);
      return (
        run.time - glimpse.since >= temper.reaction && distance < 24 && (!glimpse.overlooked || distance <= 4)
      );
    })
    .sort(([a], [b]) => distanceToShip(run, a) - distanceToShip(run, b))
    .slice(0, temper.attention);
}

function worth(run: PirateRun, thing: SeaThing, coward: boolean): number {
  switch (thing.kind) {
    case "coin":
      return coward || thing.pulled ? 0 : 6;
    case "chest":
      return 30;
    case "bottle":
      return 40;
    case "heart":
      if (run.hearts >= maxHearts(run)) return 0;
      return run.hearts === 1 ? 90 : 60;
    case "gheart":
    case "buoy":
      return 90;
    default:
      return 0;
  }
}

function towardPickup(run: PirateRun, coward: boolean): Wish | null {
  if (coward && run.hearts >= maxHearts(run)) return null;
  let best: SeaThing | null = null;
  let bestValue = 0;
  for (const thing of run.things) {
    const value = worth(run, thing, coward) / (distanceToShip(run, thing) + 6);
    if (value <= bestValue || !inSight(thing)) continue;
    best = thing;
    bestValue = value;
  }
  if (!best) return null;
  const distance = distanceToShip(run, best) || 1;
  return { x: (1.2 * (best.x - run.x)) / distance, z: (1.2 * (best.z - SHIP_Z)) / distance };
}

function awayFrom(run: PirateRun, foes: readonly SeaThing[]): Wish {
  let x = 0;
  let z = -0.3;
  for (const foe of foes) {
    const distance = distanceToShip(run, foe) + 0.1;
    x -= (10 * (foe.x - run.x)) / distance ** 2;
    z -= (10 * (foe.z - SHIP_Z)) / distance ** 2;
  }
  const length = Math.hypot(x, z) || 1;
  return { x: x / length, z: z / length };
}

/** A wish to circle the nearest foe in range of the guns, neither too near nor too far. */
function roundNearest(run: PirateRun, foes: readonly SeaThing[], orbit: number): Wish | null {
  let nearest: SeaThing | null = null;
  for (const foe of foes) {
    if (!nearest || distanceToShip(run, foe) < distanceToShip(run, nearest)) nearest = foe;
  }
  if (!nearest) return null;
  const distance = distanceToShip(run, nearest) || 1;
  const x = (nearest.x - run.x) / distance;
  const z = (nearest.z - SHIP_Z) / distance;
  const closer = distance < 12 ? -0.9 : distance > 19 ? 0.7 : 0;
  return { x: 0.7 * (x * closer - 0.7 * z * orbit), z: 0.7 * (z * closer + 0.7 * x * orbit) };
}

/** Where the ship is after a moment if it takes a direction, measured from where it is now, and how it lies then. */
interface Pose {
  readonly t: number;
  readonly x: number;
  readonly z: number;
  readonly sin: number;
  readonly cos: number;
}

function foresee({ heading, vel }: PirateRun, direction: Wish): Pose[] {
  const speedX = TOP_SPEED * direction.x;
  const speedZ = TOP_SPEED * direction.z;
  return MOMENTS.map((t, i) => {
    const old = Math.exp(-7 * t);
    const velX = speedX + (vel.x - speedX) * old;
    const velZ = speedZ + (vel.z - speedZ) * old;
    const yaw = Math.hypot(velX, velZ) > STEERAGE ? Math.atan2(-velX, -velZ) : heading;
    return {
      t,
      x: speedX * t + (vel.x - speedX) * LAG[i],
      z: speedZ * t + (vel.z - speedZ) * LAG[i],
      sin: Math.sin(yaw),
      cos: Math.cos(yaw),
    };
  });
}

/** Whether a place is near the ship: at most `wide` from its middle across the deck, and `long` along it. */
function isNear({ cos, sin }: Pose, dx: number, dz: number, wide: number, long: number): boolean {
  return Math.abs(dx * cos - dz * sin) < wide && Math.abs(dx * sin + dz * cos) < long;
}

/** How dangerous a direction is: it counts balls, rocks and foes that the ship would touch or nearly touch. */
function danger(
  run: PirateRun,
  direction: Wish,
  balls: readonly Ball[],
  rocks: readonly SeaThing[],
  foes: readonly SeaThing[],
): number {
  const poses = foresee(run, direction);
  let total = 0;
  for (const [ball, glimpse] of balls) {
    let worst = 0;
    for (const pose of poses) {
      const { t } = pose;
      const dx = ball.x + ball.vx * t + glimpse.errorX - pose.x;
      const dz = ball.z - SHIP_Z + ball.vz * t + glimpse.errorZ - pose.z;
      if (!isNear(pose, dx, dz, 2.6, 4.2)) continue;
      worst = Math.max(worst, (isNear(pose, dx, dz, 2.1, 3.7) ? 8 : 3) * (1.4 - 0.6 * t));
    }
    total += worst;
  }
  for (const pose of poses) {
    const { t } = pose;
    const soon = 1.4 - 0.6 * t;
    for (const rock of rocks) {
      const touches = isNear(pose, rock.x - pose.x, rock.z - SHIP_Z - pose.z, rock.r + 2, rock.r + 3.6);
      if (touches) total += 3 * soon;
    }
    for (const foe of foes) {
      const dx = foe.x - pose.x;
      const dz = foe.z - SHIP_Z - pose.z;
      if (isNear(pose, dx, dz, foe.r + 2.2, foe.r + 3.8)) {
        // While nothing can hurt the ship, hitting a foe is an advantage.
        total += (run.invuln > t + 0.2 ? -0.2 : 2.5) * soon;
      } else {
        total += 0.05 * Math.max(0, 13 - Math.hypot(dx, dz));
      }
    }
  }
  return total;
}
