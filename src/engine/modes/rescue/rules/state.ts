// The state of a level of the rescue game while it is played.
import type { Rng } from "../../../core/random";
import { type Box, makeBody, RESCUE_PHYSICS, type RescueBody } from "./body";
import type { TileGrid } from "./tile-grid";
import { Trail } from "./trail";

export const RESCUE_STEP = 1 / 120;

/** The first value of timers that also tell whether something has begun. */
export const BEGUN = 1e-4;

export interface Spot {
  readonly x: number;
  readonly y: number;
}

/** What the player wants in a step. The members that end in "Hit" are presses and count once. */
export interface RescueInput {
  /** Direction: -1 left, 0 none, 1 right. */
  x: number;
  jump: boolean;
  jumpHit: boolean;
  downHit: boolean;
  throwHit: boolean;
}

interface Being {
  readonly body: RescueBody;
  /** The place where the level has put the being. */
  readonly home: Spot;
  /** Seconds in the present state. Below 0, the seconds until the being does something. */
  t: number;
}

export interface RescueBaby extends Being {
  readonly colour: string;
  /** Whether the baby waits at its place, runs free, follows in the chain, jumps into the burrow, or is inside. */
  state: "wait" | "loose" | "follow" | "enter" | "saved";
  face: number;
  /** Seconds until the hero can pick the baby up again. */
  cool: number;
  /** Seconds until the baby jumps into the burrow, and below, the place from which it jumps. */
  delay: number;
  from: Spot;
  /** Seconds for which the baby has been running in the chain. */
  hop: number;
}

export interface RescueFoe extends Being {
  readonly kind: "cat" | "croc";
  /** The name of the cat's figure. */
  readonly sheet: string;
  /** How far a crocodile goes from its place. */
  readonly range: number;
  state: "walk" | "aim" | "stun" | "gone";
  dir: number;
  /** Seconds until the foe decides again, and below, until it can jump. */
  cd: number;
  jumpCd: number;
  anim: number;
  /** Seconds for which the foe still blinks and is harmless. */
  spawn: number;
}

export interface RescueItem extends Being {
  readonly kind: "xicara" | "vaso";
  state: "idle" | "held" | "fly" | "gone";
  bounces: number;
  /** The foes that this throw has stunned already. */
  readonly hit: Set<RescueFoe>;
}

export interface RescueBubble extends Box {
  /** The height at which the bubble was spat. */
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
  /** `amount` is the number of babies in the chain. */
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
  /** `amount` is the number of babies brought home. */
  | "save"
  | "clear"
  /** `amount` is the bonus for the time. */
  | "finish"
  /** `amount` is the run's score. */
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
  /** The bodies of the hero and of all other beings. */
  readonly bodies: readonly RescueBody[];
  readonly babies: readonly RescueBaby[];
  readonly foes: readonly RescueFoe[];
  readonly items: readonly RescueItem[];
  readonly bubbles: RescueBubble[];
  /** The place of the burrow. */
  readonly door: Spot | null;
  /** The events. Whoever reads them empties the list. */
  readonly events: RescueEvent[];

  /** Babies behind the hero, nearest first. */
  readonly chain: RescueBaby[];
  readonly trail: Trail;
  holding: RescueItem | null;
  face: number;
  /** Whether the jump still rises, as it does while the button is held. */
  jumpHeld: boolean;
  time: number;
  saved: number;
  bestChain: number;
  stuns: number;
  /** Seconds since all babies came home, and below, since the hero died; 0 before that. */
  clear: number;
  dead: number;
  /** Seconds for which nothing hurts the hero. */
  invuln: number;
  /** Whether the level has ended, won or lost. */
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
