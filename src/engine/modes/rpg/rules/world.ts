// The valley while somebody plays in it: all that stands, flies, lies and counts. The rules change this record, the
// view draws it, the windows read it. Functions of the rules take it as their first argument.
import type { Rng } from "../../../core/random";
import type { DungeonDef, MonsterDef, RpgData, SkillDef, ZoneDef } from "./data";
import type { HeroStats, RpgHero } from "./heroes";
import type { RpgItem } from "./items";
import type { RpgPrefs } from "./prefs";
import type { Stage } from "./stage";
import type { WalkGrid } from "./walk-grid";

/** Height of the ground's surface. */
export const RPG_GROUND_Y = 0.5;
/** Seconds that the dead lie there. */
export const CORPSE_TIME = 14;

export type Phase = "idle" | "select" | "story" | "play" | "dead";
export type Point = readonly [x: number, z: number];
/** Points still to walk to. */
export type Way = [x: number, z: number][];
/** 0 the hero's side, 1 monsters, 2 the town. */
export type Faction = 0 | 1 | 2;
export type Element = "fisico" | "fogo" | "gelo" | "raio" | "veneno" | "sombra" | "osso" | "sagrado";

/** How a unit looks at the moment. The view shows it. */
export interface Pose {
  anim: "idle" | "run" | "fight" | "death";
  /** Grows with each start: the view begins the animation anew when it sees another number. */
  plays: number;
  facingX: number;
  facingZ: number;
  /** 1 at a hit; falls by 5 a second (the view's business). Set it, don't read it. */
  flash: number;
  tint: string;
  /** Speed of the running animation. */
  runRate: number;
  fade: number;
  ring: string | null;
}

export interface Unit {
  readonly id: string;
  readonly kind: "hero" | "ally" | "mob" | "npc";
  faction: Faction;
  /** "" and null for the hero and the town's characters. */
  readonly mobId: string;
  readonly def: MonsterDef | null;
  readonly sheet: string;
  readonly height: number;
  readonly pose: Pose;
  /** A town character may be away: the companion who has joined. */
  hidden: boolean;
  x: number;
  z: number;
  hp: number;
  maxHp: number;
  lvl: number;
  dmg: readonly [min: number, max: number];
  speed: number;
  range: number;
  atkCd: number;
  cd: number;
  dead: boolean;
  deadT: number;
  /** Body radius. */
  r: number;
  /** A text key. */
  name: string;
  champion: boolean;
  boss: boolean;
  spawnX: number;
  spawnZ: number;
  /** A zone's id, "dungeon", "fixed", "test", "boss:<unit id>" or "". */
  zone: string;
  target: Unit | null;
  path: Way;
  repath: number;
  wander: number;
  aggro: boolean;
  slow: number;
  slowK: number;
  stun: number;
  burn: { dps: number; t: number };
  poison: { dps: number; t: number };
  curse: { t: number; amp: number };
  /** Seconds that a summoned one has left; 0 is for ever. */
  life: number;
  special: number;
  windup: number;
  /** Character id of somebody from town. */
  readonly npc: string;
  armor: number;
  baseTint: string;
  raised: boolean;
  returning: boolean;
  /** A dash, a leap or a dodge carries it. */
  charging: boolean;
  fleeT: number;
  fled: boolean;
}

export interface DamageRoll {
  dmg: number;
  crit: boolean;
  undead?: number;
}

export type ShotLook = "arrow" | "bone" | "fire" | "orb" | "bolt" | "spit";

export interface RpgProjectile {
  x: number;
  z: number;
  /** Height above the ground plane's zero. */
  y: number;
  vx: number;
  vz: number;
  life: number;
  dmg: number;
  crit: boolean;
  undead: number;
  faction: Faction;
  owner: Unit;
  r: number;
  pierce: boolean;
  /** Ids of the units it has struck. */
  hit: Set<string>;
  skill: SkillDef | null;
  el: Element;
  color: string;
  arrow: boolean;
  homing: Unit | null;
  vis: ShotLook;
}

export interface RpgArea {
  x: number;
  z: number;
  r: number;
  /** Age and whole life, in seconds. */
  t: number;
  life: number;
  tick: number;
  tickT: number;
  dmg: number;
  el: Element;
  faction: Faction;
  kind: "fire" | "cloud" | "rain" | "trap" | "hammer";
  color: string;
  owner: Unit | null;
  /** Only a hammer's: the angle it started at, and where it is now. */
  ang: number;
  atX: number;
  atZ: number;
}

export interface GroundLoot {
  x: number;
  z: number;
  /** None for gold. */
  item: RpgItem | null;
  gold: number;
  /** The quest item's id, for what a quest makes drop. */
  quest: string;
}

export interface Popup {
  x: number;
  y: number;
  z: number;
  text: string;
  color: string;
  big: boolean;
  /** Seconds since it rose. The canvas that draws it counts, and takes it out after one second. */
  t: number;
}

export interface Waypoint {
  readonly name: string;
  readonly x: number;
  readonly z: number;
}

export interface Prop {
  readonly kind: "door" | "exit" | "chest";
  /** Dungeon id, "saida" or "bau". */
  readonly id: string;
  readonly x: number;
  readonly z: number;
  /** An opened chest. */
  hidden: boolean;
}

export interface GatherSpot {
  readonly item: string;
  readonly x: number;
  readonly z: number;
  ready: boolean;
  /** Seconds until it has grown back. */
  t: number;
}

export type Order = { x: number; z: number } & (
  | { type: "move" | "stash" }
  | { type: "attack" | "talk"; unit: Unit }
  | { type: "pick"; loot: GroundLoot }
  | { type: "wp"; wp: Waypoint }
  | { type: "gather"; node: GatherSpot }
  | { type: "prop"; prop: Prop }
  | { type: "portal"; which: "field" | "town" }
);

/** What the level names for this game. The view reads it out of the level's entities. */
export interface Places {
  /** The level's id. */
  readonly level: string;
  readonly startX: number;
  readonly startZ: number;
  readonly waypoints: readonly Waypoint[];
  readonly props: readonly Prop[];
  readonly nodes: readonly GatherSpot[];
  readonly fixedMobs: readonly { readonly mob: string; readonly x: number; readonly z: number }[];
  readonly npcs: readonly {
    readonly id: string;
    readonly x: number;
    readonly z: number;
    readonly facingX: number;
    readonly facingZ: number;
    /** For characters that the data doesn't know. */
    readonly look: string;
    readonly name: string;
  }[];
  readonly stash: Point | null;
  readonly fire: Point | null;
  readonly bossSpot: { readonly mob: string; readonly x: number; readonly z: number } | null;
  readonly heroHeight: number;
}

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
  dodgeT: number;
  order: Order | null;

  /** Hero, companions, summons and monsters, the dead among them. */
  readonly units: Unit[];
  readonly npcs: Unit[];
  readonly loot: GroundLoot[];
  readonly popups: Popup[];
  readonly projs: RpgProjectile[];
  readonly areas: RpgArea[];
  portals: { field: Point; town: Point } | null;
  /** Delayed actions. They die with the world that made them. */
  waits: { t: number; f: () => void }[];

  zoneNow: ZoneDef | null;
  /** Seconds that a zone has been thinned out, by its id. */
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
