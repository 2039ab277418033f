// The records of what stands, flies and lies in the valley, and of the places that a level names.
import type { Element, MonsterDef, RpgSkill } from "./data";
import type { RpgItem } from "./items";

/** The world height of the ground's surface. */
export const RPG_GROUND_Y = 0.5;
/** Seconds after which a corpse is gone. */
export const CORPSE_TIME = 14;

export type Point = readonly [x: number, z: number];
/** The points that a unit has still to walk to. */
export type Way = [x: number, z: number][];
/** 0 is the hero's side, 1 the monsters, 2 the town. */
export type Faction = 0 | 1 | 2;

/** How a unit looks at the moment. The view reads it. */
export interface Pose {
  anim: "idle" | "run" | "fight" | "death";
  /** Grows with each start of an animation, so that the view can begin the animation again. */
  plays: number;
  facingX: number;
  facingZ: number;
  /** The direction of the hero's last blow or spell. For `aimT` seconds his figure looks there, wherever he runs. */
  aimX: number;
  aimZ: number;
  aimT: number;
  /** The rules set it to 1 at a hit. The view sets it back to 0 and lets the figure flash. */
  flash: number;
  tint: string;
  /** The speed of the running animation, as a factor. */
  runRate: number;
  fade: number;
  ring: string | null;
}

export interface RpgUnit {
  readonly id: string;
  readonly kind: "hero" | "ally" | "mob" | "npc";
  faction: Faction;
  /** The unit's id in the monster table, and its entry there. The hero and the town's characters have "" and null. */
  readonly mobId: string;
  readonly def: MonsterDef | null;
  readonly sheet: string;
  readonly height: number;
  readonly pose: Pose;
  /** Whether a town character is away because he has joined the hero. */
  hidden: boolean;
  x: number;
  z: number;
  hp: number;
  maxHp: number;
  lvl: number;
  dmg: readonly [min: number, max: number];
  speed: number;
  range: number;
  /** Seconds between two attacks. */
  atkCd: number;
  /** Seconds until the next attack. */
  cd: number;
  dead: boolean;
  /** Seconds since its death. */
  deadT: number;
  /** The radius of the body. */
  r: number;
  /** The name, as a text key. */
  name: string;
  champion: boolean;
  boss: boolean;
  /** The monster's home. */
  spawnX: number;
  spawnZ: number;
  /** Where the unit belongs: the id of a zone, "dungeon", "fixed", "test", "boss:<unit id>" or "". */
  zone: string;
  target: RpgUnit | null;
  path: Way;
  /** Seconds until the unit looks for a new path. */
  repath: number;
  /** Seconds until an idle monster walks somewhere else. */
  wander: number;
  /** Whether the monster fights somebody already. Only a monster that newly notices a target calls others. */
  aggro: boolean;
  /** Seconds for which the unit is slowed, and the share of its speed that it loses meanwhile. */
  slow: number;
  slowK: number;
  /** Seconds for which the unit can't do anything. */
  stun: number;
  /** Damage in a second, and the seconds left. */
  burn: { dps: number; t: number };
  poison: { dps: number; t: number };
  /** The seconds left, and the share of extra damage that the unit takes. */
  curse: { t: number; amp: number };
  /** Seconds that a summoned unit has left. 0 means that it stays. */
  life: number;
  /** Seconds until a boss uses its skill, or until a training dummy heals. */
  special: number;
  /** Seconds until a blow that has begun is over. The unit stands still meanwhile. */
  windup: number;
  /** The character id of somebody from town, and "" for all others. */
  readonly npc: string;
  armor: number;
  /** The colour of the figure while nothing afflicts it. */
  baseTint: string;
  /** Whether the hero has raised it from a corpse. */
  raised: boolean;
  /** Whether the monster has let go of its target and runs home. */
  returning: boolean;
  /** Whether a charge, a leap or a dodge carries the unit. */
  charging: boolean;
  /** Seconds for which the monster still flees. */
  fleeT: number;
  /** Whether the monster has fled already. It flees only once. */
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
  /** The world height. */
  y: number;
  vx: number;
  vz: number;
  /** Seconds until the shot ends. */
  life: number;
  dmg: number;
  crit: boolean;
  /** Extra damage against the undead, as a share. */
  undead: number;
  faction: Faction;
  owner: RpgUnit;
  /** The radius in which the shot hits. */
  r: number;
  pierce: boolean;
  /** The ids of the units that the shot has hit. */
  hit: Set<string>;
  skill: RpgSkill | null;
  el: Element;
  color: string;
  arrow: boolean;
  homing: RpgUnit | null;
  vis: ShotLook;
}

export interface RpgArea {
  x: number;
  z: number;
  r: number;
  /** The age of the area. It ends at `life`. Both are in seconds. */
  t: number;
  life: number;
  /** Seconds between two hits, and the seconds until the next one. */
  tick: number;
  tickT: number;
  dmg: number;
  el: Element;
  faction: Faction;
  kind: "fire" | "cloud" | "rain" | "trap" | "hammer";
  color: string;
  owner: RpgUnit | null;
  /** A hammer's angle at its start, and the place where it is now. Other areas don't need them. */
  ang: number;
  atX: number;
  atZ: number;
}

export interface GroundLoot {
  x: number;
  z: number;
  /** The item that lies here, or null for gold. */
  item: RpgItem | null;
  gold: number;
  /** The id of a quest item that a monster dropped for a quest, and "" for all other loot. */
  quest: string;
  /** Whether this is a reward that comes only once. It lies there until the hero takes it. */
  earned?: boolean;
}

export interface Waypoint {
  readonly name: string;
  readonly x: number;
  readonly z: number;
}

export interface Prop {
  readonly kind: "door" | "exit" | "chest";
  /** The dungeon's id for a door, "saida" for an exit, "bau" for a chest. */
  readonly id: string;
  readonly x: number;
  readonly z: number;
  /** Whether this is a chest that has been opened. */
  hidden: boolean;
}

export interface GatherSpot {
  readonly item: string;
  readonly x: number;
  readonly z: number;
  ready: boolean;
  /** Seconds until the plant or ore has grown back. */
  t: number;
}

export type Order = { x: number; z: number } & (
  | { type: "move" | "stash" }
  | { type: "attack" | "talk"; unit: RpgUnit }
  | { type: "pick"; loot: GroundLoot }
  | { type: "wp"; wp: Waypoint }
  | { type: "gather"; node: GatherSpot }
  | { type: "prop"; prop: Prop }
  | { type: "portal"; which: "field" | "town" }
);

/** What a level names for this game, as read from its entities. */
export interface Places {
  /** The id of the level. */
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
    /** The picture and the name of a character that the data doesn't know. */
    readonly look: string;
    readonly name: string;
  }[];
  readonly stash: Point | null;
  readonly fire: Point | null;
  readonly bossSpot: { readonly mob: string; readonly x: number; readonly z: number } | null;
  readonly heroHeight: number;
}
