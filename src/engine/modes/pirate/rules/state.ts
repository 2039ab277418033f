// The state of one pirate run as plain records. The modules beside this file are functions over `PirateRun`;
// views and cards read it and change it only through them.
import type { Rng } from "../../../core/random";
import type { EscortKind, FoeTier, PickupKind, PowerKey, TimedPower } from "./catalogue";
import type { PirateConfig, PirateSave, PirateSwitches } from "./config";
import type { EventQueue } from "./events";

// Sea coordinates: x runs across the screen, z along it, y up; ahead is toward -z.
export const SHIP_Z = 6;
export const LANE_HALF_WIDTH = 8.2;
export const SPAWN_Z = -78;
export const DESPAWN_Z = 30;
export const METRES_PER_UNIT = 0.5;

/** `shot` is a ball of the ship or an escort, `eshot` one of a foe, `deco` an island. */
export type ThingKind = PickupKind | "foe" | "rock" | "shot" | "eshot" | "deco";

/**
 * One thing on the sea. New things have higher ids than all before them and stand at the end of `things`;
 * a thing that left the sea, for whatever reason, is `dead` from then on. So a view can keep one object a
 * thing: build for new ids, copy the pose, drop the dead.
 */
export interface SeaThing {
  readonly id: number;
  readonly kind: ThingKind;
  /** Key of the model to show; empty for coins, hearts, buoys and islands. */
  model: string;
  /** Largest side of the model; the sand's radius of an island. */
  size: number;
  /** 0 to 1, for what only the eye notices: the palms of an island, a rock's colour. */
  look: number;
  x: number;
  z: number;
  /** Height over the thing's own resting height. */
  y: number;
  /** At 0 a boat, and a ball in flight, points toward +z. */
  yaw: number;
  roll: number;
  /** Grows from 0 to 1 while a boat comes out of the haze; hearts beat with it. */
  scale: number;
  vx: number;
  vz: number;
  /** Collision half-size. */
  r: number;
  hp: number;
  maxHp: number;
  /** Age in seconds; flung coins start below 0, foes anywhere from 0 to 6. */
  t: number;
  dead: boolean;
  /** Foes: 0 small boat, 1 large boat, 2 big ship, 3 the boss. */
  tier: FoeTier | 3;
  /** Seconds to the next volley. */
  fire: number;
  /** What a bottle holds. */
  power: PowerKey | null;
  /** Hit points that a ball takes. */
  dmg: number;
  /** A coin on its way to the ship. */
  pulled: boolean;
  /** It has passed close by the ship once. */
  grazed: boolean;
  /** Above 0: seconds since a foe gave up and began to sink away. */
  fleeing: number;
}

/** An allied boat beside the ship. It is active while neither `sink` nor `leave` runs. */
export interface EscortBoat {
  readonly id: number;
  readonly kind: EscortKind;
  /** Index of `ESCORT_SLOTS`: its place is (x, SHIP_Z + slot z). */
  readonly slot: number;
  x: number;
  hp: number;
  readonly maxHp: number;
  time: number;
  maxTime: number;
  fireT: number;
  skillT: number;
  /** Seconds of invulnerability left. */
  inv: number;
  /** Above 0: seconds since it began to sink, or to sail off. */
  sink: number;
  leave: number;
  /** No longer in `escorts`. */
  gone: boolean;
}

/** `play` and `sinking` are the rules' own; the cards set the others. */
export type PiratePhase = "ready" | "play" | "sinking" | "offer" | "results" | "shop";

type BossState = "none" | "intro" | "fight" | "dying" | "outro";

/** What the player does, written by the mode's controller. The run variant's drag sets `tx` instead. */
export interface PirateInput {
  /** The virtual stick: length at most 1, screen down is +z. */
  mv: { x: number; z: number };
  left: boolean;
  right: boolean;
  up: boolean;
  down: boolean;
}

/** Something that happens at a `time` of the run, and never when the run has ended before. */
export type DelayedAction = { at: number } & (
  | { act: "chestCoins"; total: number; parts: number; x: number; z: number }
  | { act: "escortBanner"; kind: EscortKind }
  | { act: "bossLine" | "bossSunkLine" | "strongerBanner" | "save" }
);

/** The survivor variant's spawner: what it has sent and what it waits for. Times are run times. */
export interface SurvivorPlan {
  /** Seconds to the next wave, gift and piece of scenery. */
  waveT: number;
  pickT: number;
  sceneT: number;
  /** -1 or 1: the run's waves come mirrored. */
  mirror: number;
  /** Waves sent of the opening's table, and after it. */
  opening: number;
  waves: number;
  /** Index of the side that the last wave came from. */
  side: number;
  rings: number;
  captains: number;
  /** The smoothed speed over the sea. */
  wayX: number;
  wayZ: number;
  /** Boats brought back to the front. */
  returned: number;
  stillT: number;
  calmT: number;
  heartAt: number;
  chestAt: number;
  rockAt: number;
  goldGiven: boolean;
  buoyGiven: boolean;
}

/** What a run is played with; it outlives the single run. */
export interface RunSetting {
  readonly config: PirateConfig;
  readonly switches: PirateSwitches;
  /** The persistent record. Coins and buoys change in it at once; a `save` event asks to store it. */
  readonly save: PirateSave;
  readonly random: Rng;
  readonly events: EventQueue;
  readonly input: PirateInput;
  readonly survivor: boolean;
  phase: PiratePhase;
  /** How far the ship leans into a turn, -1 to 1. */
  bank: number;
  /** How far the water has moved past the ship, in both variants. */
  seaX: number;
  seaZ: number;
  /** Id of the next thing or escort. */
  nextId: number;
}

/** What a new run starts afresh. */
export interface RunProgress {
  /** Units travelled: shown as 0.5 metres each. */
  dist: number;
  /** Seconds of simulated play. */
  time: number;
  /** Bosses sunk in this run, plus the level it started at: everything grows with it. */
  loop: number;
  /** The ship's place across the lane and where it steers to; both stay 0 in the survivor variant. */
  x: number;
  tx: number;
  /** Survivor variant: speed over the sea, and where the ship faces; 0 is ahead. */
  vel: { x: number; z: number };
  heading: number;
  /** Run variant: `dist` of the next spawn event and the next island. */
  spawnAt: number;
  decoAt: number;
  plan: SurvivorPlan;
  survWon: boolean;
  /** It has passed the record that stood before. */
  beaten: boolean;
  things: SeaThing[];
  delayed: DelayedAction[];

  hearts: number;
  /** Seconds in which nothing hurts the ship. */
  invuln: number;
  fireT: number;
  sinkT: number;

  /** Seconds left; 0 when the power does not run. */
  powers: Record<TimedPower, number>;
  runCoins: number;
  /** Times of the last gains, for the crew's joy at many of them. */
  coinHits: number[];
  /** Gold hearts taken in this run. */
  bonusHearts: number;
  lastHeartAt: number;
  /** The gold heart's chance before this boss is over. */
  goldRolled: boolean;
  lastBottleAt: number;
  /** The one continue for a watched ad is used. */
  adRevived: boolean;

  escorts: EscortBoat[];
  /** Number of escorts named by the address switch. */
  testFleet: number;

  boss: SeaThing | null;
  /** One of `BOSS_NAMES`, to be translated. */
  bossName: string;
  bossState: BossState;
  bossT: number;
  bossFightT: number;
  /** 0 to 1: how far sky, sea and camera have turned to the boss fight. */
  bossBlend: number;
  outroT: number;
  nextBoss: number;
  bossesRun: number;
}

export interface PirateRun extends RunSetting, RunProgress {}
