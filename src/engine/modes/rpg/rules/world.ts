// Whoever and whatever stands, flies and lies in the valley, and the places that its level names.
import type { Element, MonsterDef, SkillDef } from "./data";
import type { RpgItem } from "./items";

/** Height of the ground's surface. */
export const RPG_GROUND_Y = 0.5;
/** Seconds that the dead lie there. */
export const CORPSE_TIME = 14;

export type Point = readonly [x: number, z: number];
/** Points still to walk to. */
export type Way = [x: number, z: number][];
/** 0 the hero's side, 1 monsters, 2 the town. */
export type Faction = 0 | 1 | 2;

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
  /** A reward that doesn't come again: it lies there until he takes it. */
  earned?: boolean;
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
