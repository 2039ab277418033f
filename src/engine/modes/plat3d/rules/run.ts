// The state of one play of a level: everything that the rules change, and the events that they report.
import type { EntityDef, Vec3 } from "../../../level/level-def";
import type { World } from "../../../world/world";
import { buildObjects, type Plat3dBox, type Plat3dObjects } from "./level-objects";
import { PLAT3D_EPSILON, PLAT3D_PHYSICS } from "./physics";

/** What the player takes from level to level while the page is open. */
export interface Plat3dSession {
  /** The lives left. -1 before the first level and after a game over; the next level then sets its own number. */
  lives: number;
  coins: number;
}

export const plat3dSession: Plat3dSession = { lives: -1, coins: 0 };

export interface Plat3dInput {
  /** The direction in which the player steers, to the right and away from the camera, from -1 to 1. */
  x: number;
  y: number;
  jump: boolean;
  jumpHit: boolean;
  /** Whether the player wants to crouch on the ground, or to pound down in the air. */
  pound: boolean;
  poundHit: boolean;
  run: boolean;
}

export interface Plat3dHero {
  /** The middle of the hero's box. */
  readonly pos: Vec3;
  readonly vel: Vec3;
  /** The direction in which the hero looks, in radians: (sin, cos) on the ground. */
  yaw: number;
  grounded: boolean;
  /** The crate or platform on which the hero stands; null on blocks. */
  groundRef: Plat3dBox | null;
  coyote: number;
  jumpBuf: number;
  jumpHeld: boolean;
  /** The last jump's number in its row, and below, the seconds in which the next one can follow. */
  chain: number;
  chainT: number;
  /** How much of a somersault is left, from 1 to 0. */
  flip: number;
  pound: "none" | "spin" | "fall";
  poundT: number;
  longJump: boolean;
  /** Whether the hero rises from a spring. */
  boost: boolean;
  /** How squashed the hero looks: up to 1 is flat after a landing, down to -1 is long after a jump. */
  squash: number;
  hearts: number;
  invuln: number;
  hurtT: number;
  /** Seconds since the hero died; 0 while he lives. */
  dead: number;
  /** Seconds since the hero touched the last mast; 0 before. */
  goal: number;
  goalBottom: number;
  readonly checkpoint: Vec3;
}

type EventName =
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
  readonly what: EventName;
  readonly at: Readonly<Vec3>;
  /** A strength or a number that depends on the event: the jump's number in its row, the speed of a landing, the lives
   * left. */
  readonly amount: number;
}

export interface Plat3dSettings {
  readonly hearts: number;
  readonly lives: number;
  /** Seconds for the level; 0 for no limit. */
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
  /** The events. Whoever reads them empties the list. */
  readonly events: Plat3dEvent[];
  /** The camera's yaw. Forward means away from the camera. */
  camYaw: number;
  /** Seconds since the level began. They also pass after a death and at the goal. */
  time: number;
  levelCoins: number;
  stomps: number;
  /** Whether the level is completed or lost, so that no more steps follow. */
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

/** Writes where the hero's middle is when he stands on the floor of this cell. */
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

export function tell({ events }: Plat3dRun, what: EventName, at: Readonly<Vec3>, amount = 0): void {
  // The place is copied, since the hero has moved on when the event is read.
  events.push({ what, at: [...at], amount });
}

/** The cheeses taken in this play, by their places in the level's list. */
export function takenCheeses({ objects }: Plat3dRun): number[] {
  return objects.cheeses.flatMap(({ taken }, idx) => (taken ? [idx] : []));
}
