// The state of one pirate run as plain records. The files beside this one are functions that change a `PirateRun`;
// views and cards read it and change it only through them.
import type { Rng } from "../../../core/random";
import type { EscortKind, FoeTier, PickupKind, PowerKey, TimedPower } from "./catalogue";
import type { PirateConfig, PirateSave, PirateSwitches } from "./config";
import type { EventQueue } from "./events";

// Place of the ship along z. In sea coordinates x runs across the screen, z along it and y up; ahead is toward -z.
export const SHIP_Z = 6;
export const LANE_HALF_WIDTH = 8.2;
export const SPAWN_Z = -78;
export const DESPAWN_Z = 30;
export const METRES_PER_UNIT = 0.5;

/** `shot` is a ball of the ship or an escort, `eshot` one of a foe, `deco` an island. */
export type ThingKind = PickupKind | "foe" | "rock" | "shot" | "eshot" | "deco";

/** One thing on the sea. New things have higher ids than all before them and stand at the end of `things`. A thing
 * that has left the sea, for whatever reason, is `dead`. So a view can keep one object for each thing: it builds one
 * for a new id, copies the pose, and removes those of dead things. */
export interface SeaThing {
  readonly id: number;
  readonly kind: ThingKind;
  /** Key of the model to show; empty for coins, hearts, buoys and islands. */
  model: string;
  /** Largest side of the model; for an island, the radius of its sand. */
  size: number;
  /** A number from 0 to 1 that changes only the look: an island's palms, a rock's colour. */
  look: number;
  x: number;
  z: number;
  /** Height above the thing's usual height. */
  y: number;
  /** Direction in radians. At 0, a boat and a flying ball point toward +z. */
  yaw: number;
  roll: number;
  /** Size factor. A boat grows from 0 to 1 as it comes out of the haze; a heart beats by it. */
  scale: number;
  vx: number;
  vz: number;
  /** Collision half-size. */
  r: number;
  hp: number;
  maxHp: number;
  /** Age in seconds. Coins that are thrown start below 0, foes anywhere from 0 to 6. */
  t: number;
  dead: boolean;
  /** Foes: 0 small boat, 1 large boat, 2 big ship, 3 the boss. */
  tier: FoeTier | 3;
  /** Seconds to the next volley. */
  fire: number;
  /** The power that a bottle holds. */
  power: PowerKey | null;
  /** Hit points that a ball takes from its target. */
  dmg: number;
  /** Whether a coin is on its way to the ship. */
  pulled: boolean;
  /** Whether the thing has passed close by the ship already. */
  grazed: boolean;
  /** Seconds since a foe has given up, above 0 while it sinks away. */
  fleeing: number;
}

/** A boat that escorts the ship. It helps while `sink` and `leave` are 0. */
export interface EscortBoat {
  readonly id: number;
  readonly kind: EscortKind;
  /** The boat's place: an index of `ESCORT_SLOTS`. The slot's z is measured from `SHIP_Z`. */
  readonly slot: number;
  x: number;
  hp: number;
  readonly maxHp: number;
  time: number;
  maxTime: number;
  fireT: number;
  skillT: number;
  /** Seconds for which nothing can damage the boat. */
  inv: number;
  /** Seconds since the boat began to sink, and below, to sail away. Above 0 while that lasts. */
  sink: number;
  leave: number;
  /** Whether the boat has been removed from `escorts`. */
  gone: boolean;
}

/** The rules set `play` and `sinking`, the cards the other phases. */
export type PiratePhase = "ready" | "play" | "sinking" | "offer" | "results" | "shop";

type BossState = "none" | "intro" | "fight" | "dying" | "outro";

/** What the player does. The mode's controller writes it. Drags in the run variant set `tx` instead. */
export interface PirateInput {
  /** The virtual stick. Its length is at most 1; down on the screen is +z. */
  mv: { x: number; z: number };
  left: boolean;
  right: boolean;
  up: boolean;
  down: boolean;
}

/** Something that happens at a `time` of the run. It is dropped when the run ends before. */
export type DelayedAction = { at: number } & (
  | { act: "chestCoins"; total: number; parts: number; x: number; z: number }
  | { act: "escortBanner"; kind: EscortKind }
  | { act: "grazeLine" | "bossLine" | "bossSunkLine" | "strongerBanner" | "save" }
);

/** The plan of the survivor variant's spawner: what it has sent, and what it waits for. Times are those of the run. */
export interface SurvivorPlan {
  /** Seconds to the next wave, the next gift and the next piece of scenery. */
  waveT: number;
  pickT: number;
  sceneT: number;
  /** -1 or 1: whether the waves of this run come mirrored. */
  mirror: number;
  /** How many waves have come from the table of the run's beginning, and how many after it. */
  opening: number;
  waves: number;
  /** Index of the side from which the last wave came. */
  side: number;
  rings: number;
  /** How many bosses have come. */
  bosses: number;
  /** The smoothed speed over the sea. */
  wayX: number;
  wayZ: number;
  /** How many boats have been brought back to the front. */
  returned: number;
  stillT: number;
  calmT: number;
  heartAt: number;
  chestAt: number;
  rockAt: number;
  goldGiven: boolean;
  buoyGiven: boolean;
}

/** What a run is played with. It stays the same from run to run. */
export interface RunSetting {
  readonly config: PirateConfig;
  readonly switches: PirateSwitches;
  /** The stored record. Coins and buoys change in it at once; a `save` event asks to store it. */
  readonly save: PirateSave;
  readonly random: Rng;
  readonly events: EventQueue;
  readonly input: PirateInput;
  readonly survivor: boolean;
  phase: PiratePhase;
  /** How far the ship leans into a turn, -1 to 1. */
  bank: number;
  /** How far the water has moved past the ship. */
  seaX: number;
  seaZ: number;
  /** Id of the next thing or escort. */
  nextId: number;
}

/** What is reset for each new run. */
export interface RunProgress {
  /** Units travelled. The game shows half a metre for each. */
  dist: number;
  /** Seconds played in this run. */
  time: number;
  /** Bosses sunk in this run, plus the level at which it started. Everything becomes stronger with it. */
  loop: number;
  /** The ship's place across the lane, and the place to which it steers. Both stay 0 in the survivor variant. */
  x: number;
  tx: number;
  /** Survivor variant: the ship's speed over the sea, and the direction it faces; 0 is ahead. */
  vel: { x: number; z: number };
  heading: number;
  /** Run variant: the `dist` at which the next things and the next island appear. */
  spawnAt: number;
  decoAt: number;
  plan: SurvivorPlan;
  survWon: boolean;
  /** Whether the run has passed the old record. */
  beaten: boolean;
  things: SeaThing[];
  delayed: DelayedAction[];

  hearts: number;
  /** Seconds for which nothing can damage the ship. */
  invuln: number;
  fireT: number;
  sinkT: number;

  /** Seconds left of each power; 0 when it isn't active. */
  powers: Record<TimedPower, number>;
  runCoins: number;
  /** How many of them the achievements have counted. */
  coinsCounted: number;
  /** Times of the last gains. The crew cheers when many come together. */
  coinHits: number[];
  /** Gold hearts taken in this run. */
  bonusHearts: number;
  lastHeartAt: number;
  /** Whether the gold heart's only chance before this boss has been used. */
  goldRolled: boolean;
  lastBottleAt: number;
  /** Whether the one continue for a watched ad has been used. */
  adRevived: boolean;

  escorts: EscortBoat[];
  /** Number of escorts that the page address has named. */
  testFleet: number;

  boss: SeaThing | null;
  /** One of `BOSS_NAMES`, still to be translated. */
  bossName: string;
  bossState: BossState;
  bossT: number;
  bossFightT: number;
  /** How far sky, sea and camera have changed to those of the boss fight, from 0 to 1. */
  bossBlend: number;
  outroT: number;
  nextBoss: number;
  bossesRun: number;
}

export interface PirateRun extends RunSetting, RunProgress {}
