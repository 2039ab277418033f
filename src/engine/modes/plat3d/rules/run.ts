// One play of a level: everything that the rules change, and what they tell the picture and the ears.
import type { EntityDef, Vec3 } from "../../../level/level-def";
import type { World } from "../../../world/world";
import { buildObjects, type Plat3dBox, type Plat3dObjects } from "./level-objects";
import { PLAT3D_EPSILON, PLAT3D_PHYSICS } from "./physics";

/** What goes with the player from level to level while the page is open. */
export interface Plat3dSession {
  /** -1 before the first level and after a game over: the next level gives its own. */
  lives: number;
  coins: number;
}

export const plat3dSession: Plat3dSession = { lives: -1, coins: 0 };

export interface Plat3dInput {
  /** -1 to 1, to the right and away from the camera. */
  x: number;
  y: number;
  jump: boolean;
  jumpHit: boolean;
  /** Crouches on the ground, pounds in the air. */
  pound: boolean;
  poundHit: boolean;
  run: boolean;
}

export interface Plat3dHero {
  /** Middle of the box. */
  readonly pos: Vec3;
  readonly vel: Vec3;
  /** Looks along (sin, cos). */
  yaw: number;
  grounded: boolean;
  /** Stands on this; null on the blocks of the world. */
  groundRef: Plat3dBox | null;
  coyote: number;
  jumpBuf: number;
  jumpHeld: boolean;
  /** Which jump of the row the last one was, and how long the next may follow. */
  chain: number;
  chainT: number;
  /** What is left of a somersault, from 1. */
  flip: number;
  pound: "none" | "spin" | "fall";
  poundT: number;
  longJump: boolean;
  /** Rises from a spring. */
  boost: boolean;
  /** Flat after a landing (to 1), long after a take-off (to -1). */
  squash: number;
  hearts: number;
  invuln: number;
  hurtT: number;
  /** 0 while alive, else the seconds since. */
  dead: number;
  /** 0, or the seconds since the mast was touched. */
  goal: number;
  goalBottom: number;
  readonly checkpoint: Vec3;
}

type Happening =
  | "jump"
  | "thirdJump"
  | "longJump"
  | "spin"
  | "pound"
  | "land"
  | "head"
  | "heartOut"
  | "coin"
  | "life"
  | "heart"
  | "cheese"
  | "spring"
  | "check"
  | "stomp"
  | "hurt"
  | "death"
  | "respawn"
  | "flag"
  | "flagTop"
  | "complete"
  | "allCheese"
  | "gameover";

export interface Plat3dEvent {
  readonly what: Happening;
  readonly at: Readonly<Vec3>;
  /** How strong, or how many: the jump of the row, the speed of a landing, the lives left. */
  readonly amount: number;
}

export interface Plat3dSettings {
  readonly hearts: number;
  readonly lives: number;
  /** Seconds; 0 is none. */
  readonly timeLimit: number;
}

export interface Plat3dLevel {
  readonly start: { readonly pos: Readonly<Vec3> };
  readonly entities: readonly EntityDef[];
  readonly killY?: number;
}

export interface Plat3dRun {
  readonly world: Pick<World, "solid3" | "hazard3" | "floorBelow">;
  readonly settings: Plat3dSettings;
  readonly killY: number;
  readonly session: Plat3dSession;
  readonly hero: Plat3dHero;
  readonly objects: Plat3dObjects;
  /** The reader empties it. */
  readonly events: Plat3dEvent[];
  /** From where the player looks: forward is away from there. */
  camYaw: number;
  /** Counts on after a death and at the goal. */
  time: number;
  levelCoins: number;
  stomps: number;
  /** Completed, or lost for good: no more steps. */
  over: boolean;
}

export function makeRun(
  world: Plat3dRun["world"],
  level: Plat3dLevel,
  settings: Plat3dSettings,
  session: Plat3dSession,
): Plat3dRun {
  if (session.lives <= 0) session.lives = settings.lives;
  const start: Vec3 = [0, 0, 0];
  standAt(start, level.start.pos);
  return {
    world,
    settings,
    killY: level.killY ?? Number.NEGATIVE_INFINITY,
    session,
    hero: makeHero(start, settings.hearts),
    objects: buildObjects(level.entities),
    events: [],
    camYaw: 0,
    time: 0,
    levelCoins: 0,
    stomps: 0,
    over: false,
  };
}

function makeHero(start: Readonly<Vec3>, hearts: number): Plat3dHero {
  return {
    pos: [...start],
    vel: [0, 0, 0],
    yaw: 0,
    grounded: false,
    groundRef: null,
    coyote: 0,
    jumpBuf: 0,
    jumpHeld: false,
    chain: 0,
    chainT: 0,
    flip: 0,
    pound: "none",
    poundT: 0,
    longJump: false,
    boost: false,
    squash: 0,
    hearts,
    invuln: 0,
    hurtT: 0,
    dead: 0,
    goal: 0,
    goalBottom: 0,
    checkpoint: [...start],
  };
}

/** Where the hero's middle is when he stands on the floor of that cell. */
export function standAt(into: Vec3, [x, y, z]: Readonly<Vec3>): void {
  setVec(into, x, y - 0.5 + PLAT3D_PHYSICS.hh + PLAT3D_EPSILON, z);
}

export function setVec(into: Vec3, x: number, y: number, z: number): void {
  into[0] = x;
  into[1] = y;
  into[2] = z;
}

export function feetOf({ pos }: Plat3dHero): number {
  return pos[1] - PLAT3D_PHYSICS.hh;
}

export function tell({ events }: Plat3dRun, what: Happening, at: Readonly<Vec3>, amount = 0): void {
  // A place of its own: the hero has moved on when somebody reads it.
  events.push({ what, at: [...at], amount });
}

/** The cheeses of this play, by their place in the level's list. */
export function takenCheeses({ objects }: Plat3dRun): number[] {
  return objects.cheeses.flatMap(({ taken }, idx) => (taken ? [idx] : []));
}
