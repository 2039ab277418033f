// The valley while somebody plays in it: all that stands, flies, lies and counts. The rules change this record, the
// view draws it, the windows read it. Functions of the rules take it as their first argument.
import type { Rng } from "../../../core/random";
import type { DungeonDef, RpgData, ZoneDef } from "./data";
import type { HeroStats, RpgHero } from "./hero-record";
import type { RpgPrefs } from "./prefs";
import type { Stage } from "./stage";
import type { WalkGrid } from "./walk-grid";
import type { GroundLoot, Order, Places, Point, RpgArea, RpgProjectile, Unit } from "./world";

export type Phase = "idle" | "select" | "story" | "play" | "dead";

/** What the player wants in this step. The view writes it before each step; the rules don't change it. */
export interface HeroCommands {
  /** Direction on the ground, at most 1 long: already turned by the camera. */
  moveX: number;
  moveZ: number;
  /** Keys 1 to 4 of the skill bar, held. */
  readonly skills: [boolean, boolean, boolean, boolean];
  attack: boolean;
  /** The right button's skill, held. */
  right: boolean;
  /** The left button is held: an attack goes on after its blow. */
  holding: boolean;
  /** Pressed since the last step. */
  lifePotion: boolean;
  resourcePotion: boolean;
  interact: boolean;
  dodge: boolean;
  /** The pointer is over the world and was moved within the last six seconds. */
  pointing: boolean;
  /** The ground, or the unit, under the pointer. */
  pointX: number;
  pointZ: number;
  pointUnit: Unit | null;
}

export interface Valley {
  readonly data: RpgData;
  readonly prefs: Readonly<RpgPrefs>;
  readonly grid: WalkGrid;
  readonly places: Places;
  readonly random: Rng;
  readonly stage: Stage;
  /** Training: nothing is saved, there are no zones. */
  readonly test: boolean;
  /** The dungeon whose level this is. */
  readonly dungeon: DungeonDef | null;
  /** One byte a cell of the grid: 1 is a town's ground. */
  readonly safe: Uint8Array;
  readonly commands: HeroCommands;

  phase: Phase;
  /** Seconds since the hero started. */
  time: number;
  /** One byte a cell of the grid: 1 has been seen. */
  explored: Uint8Array;

  hero: RpgHero | null;
  heroUnit: Unit | null;
  /** The hero's derived numbers. */
  st: HeroStats;
  hp: number;
  res: number;
  /** Seconds left by skill id; "_nores" and "_dodge" too. */
  readonly cds: Map<string, number>;
  buff: { t: number; dmg: number; armor: number };
  potHeal: { t: number; rate: number };
  whirl: { t: number; tick: number; skill: string };
  portalCast: number;
  /** The monster whose blow he fell to, by its id; "" when it was none's. */
  felledBy: string;
  dodgeT: number;
  order: Order | null;

  /** Hero, companions, summons and monsters, the dead among them. */
  readonly units: Unit[];
  readonly npcs: Unit[];
  readonly loot: GroundLoot[];
  readonly projs: RpgProjectile[];
  readonly areas: RpgArea[];
  portals: { field: Point; town: Point } | null;
  /** Delayed actions. They die with the world that made them. */
  waits: { t: number; f: (late: number) => void }[];

  zoneNow: ZoneDef | null;
  /** Seconds that a zone has been thinned out, or a boss gone, by its id. */
  readonly respawn: Map<string, number>;
  /** The boss whose bar shows. */
  bossNear: Unit | null;
  selected: Unit | null;
  saveT: number;
  exploreT: number;

  readonly cheat: { god: boolean; infRes: boolean; noCd: boolean };
  dmgLog: { t: number; d: number }[];
  dmgTotal: number;
}
