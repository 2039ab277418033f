// Everything that a level of the rescue game consists of while it is played.
import type { Rng } from "../../../core/random";
import { type Box, makeBody, RESCUE_PHYSICS, type RescueBody } from "./body";
import type { TileGrid } from "./tile-grid";
import { Trail } from "./trail";

export const RESCUE_STEP = 1 / 120;

/** Timers that also say "it has begun" start here. */
export const BEGUN = 1e-4;

export interface Spot {
  readonly x: number;
  readonly y: number;
}

/** What the player wants in a step. The hits are presses: they count once. */
export interface RescueInput {
  /** -1, 0 or 1. */
  x: number;
  jump: boolean;
  jumpHit: boolean;
  downHit: boolean;
  throwHit: boolean;
}

interface Being {
  readonly body: RescueBody;
  /** Where the level put it. */
  readonly home: Spot;
  /** Seconds in its state, or until it does something when below zero. */
  t: number;
}

export interface RescueBaby extends Being {
  readonly colour: string;
  /** At home, running free, in the line, jumping into the burrow, inside. */
  state: "wait" | "loose" | "follow" | "enter" | "saved";
  face: number;
  /** Seconds until it can be picked up again. */
  cool: number;
  /** Seconds until it jumps into the burrow, and from where. */
  delay: number;
  from: Spot;
  /** Seconds for which it has been running in the line. */
  hop: number;
}

export interface RescueFoe extends Being {
  readonly kind: "cat" | "croc";
  /** The cat's figure. */
  readonly sheet: string;
  /** How far a crocodile goes from home. */
  readonly range: number;
  state: "walk" | "aim" | "stun" | "gone";
  dir: number;
  /** Seconds until it makes up its mind, and until it can jump. */
  cd: number;
  jumpCd: number;
  anim: number;
  /** Seconds for which it stands blinking and harmless. */
  spawn: number;
}

export interface RescueItem extends Being {
  readonly kind: "xicara" | "vaso";
  state: "idle" | "held" | "fly" | "gone";
  bounces: number;
  /** Whom this throw has stunned. */
  readonly hit: Set<RescueFoe>;
}

export interface RescueBubble extends Box {
  /** The height at which it was spat. */
  readonly y0: number;
  readonly vx: number;
  t: number;
}

/** What goes on from level to level. */
export interface RescueRun {
  lives: number;
  score: number;
}

export type RescueEventName =
  | "jump"
  | "land"
  /** `amount`: babies in the line. */
  | "pick"
  | "inside"
  | "foeBack"
  | "aim"
  | "spit"
  | "pop"
  | "grab"
  | "vanish"
  | "throw"
  | "stun"
  | "break"
  | "die"
  /** `amount`: babies brought home. */
  | "save"
  | "clear"
  /** `amount`: the time bonus. */
  | "finish"
  /** `amount`: the run's score. */
  | "gameOver";

export interface RescueEvent {
  readonly name: RescueEventName;
  readonly amount: number;
}

export interface RescueSettings {
  readonly catRespawn: number;
  readonly timeBonus: number;
}

export interface RescueState {
  readonly grid: TileGrid;
  readonly settings: RescueSettings;
  readonly run: RescueRun;
  readonly random: Rng;
  readonly start: Spot;
  readonly hero: RescueBody;
  /** Of the hero and of all others. */
  readonly bodies: readonly RescueBody[];
  readonly babies: readonly RescueBaby[];
  readonly foes: readonly RescueFoe[];
  readonly items: readonly RescueItem[];
  readonly bubbles: RescueBubble[];
  /** The burrow. */
  readonly door: Spot | null;
  /** Whoever reads them empties the list. */
  readonly events: RescueEvent[];

  /** Babies behind the hero, nearest first. */
  readonly chain: RescueBaby[];
  readonly trail: Trail;
  holding: RescueItem | null;
  face: number;
  /** The jump goes on rising for as long as the button is held. */
  jumpHeld: boolean;
  time: number;
  saved: number;
  bestChain: number;
  stuns: number;
  /** Seconds since these began, 0 before. */
  clear: number;
  dead: number;
  /** Seconds for which nothing hurts the hero. */
  invuln: number;
  /** The level has ended, one way or the other. */
  over: boolean;
}

export interface LevelThings {
  readonly babies: RescueBaby[];
  readonly foes: RescueFoe[];
  readonly items: RescueItem[];
  door: Spot | null;
}

export function makeState(
  grid: TileGrid,
  start: Spot,
  things: LevelThings,
  settings: RescueSettings,
  run: RescueRun,
  random: Rng,
): RescueState {
  const hero = makeBody(start.x, start.y, RESCUE_PHYSICS.hw, RESCUE_PHYSICS.h);
  const others = [...things.babies, ...things.foes, ...things.items];
  return {
    ...things,
    grid,
    settings,
    run,
    random,
    start,
    hero,
    bodies: [hero, ...others.map(({ body }) => body)],
    bubbles: [],
    events: [],
    chain: [],
    trail: new Trail(things.babies.length),
    holding: null,
    face: 1,
    jumpHeld: false,
    time: 0,
    saved: 0,
    bestChain: 0,
    stuns: 0,
    clear: 0,
    dead: 0,
    invuln: 0,
    over: false,
  };
}

export function tell(state: RescueState, name: RescueEventName, amount = 0): void {
  state.events.push({ name, amount });
}

export function randomSide(random: Rng): number {
  return random() < 0.5 ? -1 : 1;
}

export function sendHome({ body, home }: Being): void {
  body.x = home.x;
  body.y = home.y;
  body.vy = 0;
}
