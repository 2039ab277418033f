// The record of the valley that is being played. The rules change it, the view draws it, and the windows read it.
// Most functions of the rules take it as their first argument.
import type { Rng } from "../../../core/random";
import type { DungeonDef, RpgData, ZoneDef } from "./data";
import type { HeroStats, RpgHero } from "./hero-record";
import type { RpgPrefs } from "./prefs";
import type { Stage } from "./stage";
import type { WalkGrid } from "./walk-grid";
import type { GroundLoot, Order, Places, Point, RpgArea, RpgProjectile, RpgUnit } from "./world";

export type Phase = "idle" | "select" | "story" | "play" | "dead";

/** What the player asks the hero to do in this step. The hero's input and the pointer write it before each step, and
 * the rules only read it. */
export interface HeroCommands {
  /** The direction in which to walk, already turned by the camera. Its length is at most 1. */
  moveX: number;
  moveZ: number;
  /** Whether the keys 1 to 4 of the skill bar are held. */
  readonly skills: [boolean, boolean, boolean, boolean];
  attack: boolean;
  /** Whether the right button's skill is held. */
  right: boolean;
  /** Whether the left button is held, so that an attack goes on after its first blow. */
  holding: boolean;
  /** Whether the life potion was asked for since the last step. The next three work alike. */
  lifePotion: boolean;
  resourcePotion: boolean;
  interact: boolean;
  dodge: boolean;
  /** Whether the pointer is over the world and has moved within the last six seconds. */
  pointing: boolean;
  /** The point of the ground under the pointer, and the unit there. */
  pointX: number;
  pointZ: number;
  pointUnit: RpgUnit | null;
}

export interface Valley {
  readonly data: RpgData;
  readonly prefs: Readonly<RpgPrefs>;
  readonly grid: WalkGrid;
  readonly places: Places;
  readonly random: Rng;
  readonly stage: Stage;
  /** Whether this is the training ground, which has no zones and saves nothing. */
  readonly test: boolean;
  /** The dungeon to which this level belongs, or null. */
  readonly dungeon: DungeonDef | null;
  /** One byte for each cell of the grid: 1 marks the ground of a town. */
  readonly safe: Uint8Array;
  readonly commands: HeroCommands;

  phase: Phase;
  /** Seconds since the hero started. */
  time: number;
  /** One byte for each cell of the grid: 1 marks a cell that the hero has seen. */
  explored: Uint8Array;

  hero: RpgHero | null;
  heroUnit: RpgUnit | null;
  /** The hero's stats, which follow from his record. */
  st: HeroStats;
  /** The hero's life. */
  hp: number;
  /** What the hero has of his class's resource. */
  res: number;
  /** The seconds left of each pause, by skill id. The keys that begin with "_" belong to the dodge and to refusals. */
  readonly cds: Map<string, number>;
  /** The shout that strengthens the hero: the seconds left, and the shares that it adds. */
  buff: { t: number; dmg: number; armor: number };
  /** The healing by a potion or food: the seconds left, and the life that comes back in a second. */
  potHeal: { t: number; rate: number };
  /** The hero's whirl: the seconds left, the seconds until it strikes again, and the skill's id. */
  whirl: { t: number; tick: number; skill: string };
  /** The seconds that the hero has still to read in a scroll. 0 means that he isn't reading. */
  portalCast: number;
  /** The id of the monster that killed the hero, or "" when it was no monster. */
  felledBy: string;
  /** The seconds for which nothing can hurt the hero, since he dodges or has just come. */
  dodgeT: number;
  /** The click that the hero is carrying out. */
  order: Order | null;

  /** The hero, his allies and the monsters, the dead included. */
  readonly units: RpgUnit[];
  /** The town's characters. */
  readonly npcs: RpgUnit[];
  readonly loot: GroundLoot[];
  readonly projs: RpgProjectile[];
  readonly areas: RpgArea[];
  /** The two ends of the town portal, or null when none is open. */
  portals: { field: Point; town: Point } | null;
  /** The actions that `after` delays. They are dropped with the world in which they were asked for. */
  waits: { t: number; f: (late: number) => void }[];

  zoneNow: ZoneDef | null;
  /** The seconds for which a zone has had too few monsters, or a boss has been dead, by its id. */
  readonly respawn: Map<string, number>;
  /** The boss whose life bar shows. */
  bossNear: RpgUnit | null;
  /** The monster that the player attacks, whose life shows. */
  selected: RpgUnit | null;
  /** Seconds until the hero is saved. It is infinite while nothing has happened to him. */
  saveT: number;
  /** Seconds since the seen cells were last updated. */
  exploreT: number;

  readonly cheat: { god: boolean; infRes: boolean; noCd: boolean };
  /** For the training ground: each hit's time and damage. */
  dmgLog: { t: number; d: number }[];
  /** The damage that the hero's side has dealt. */
  dmgTotal: number;
}
