// The level definition: the record that a level's JSON file holds. Units are blocks, y points up.
import type { ComponentOf, ComponentRecord } from "./components";
import type { ColorChannel } from "./constants";
import type { HudButtonDef, ItemDef, LevelRule, NpcTrade, ShopItem } from "./rule-def";

export type Vec3 = [x: number, y: number, z: number];

export type Biome = "grass" | "snow" | "ash";

type BlockType =
  | "grass"
  | "snow"
  | "ash"
  | "stone"
  | "wood"
  | "sand"
  | "brick"
  | "coral"
  | "color"
  | "gate"
  | "water"
  | "fire"
  | "spikes";

/** A cell (`at`) or a box of cells (`from`, `to`, both included). Later entries replace earlier ones. */
export interface BlockEntry {
  at?: Vec3;
  from?: Vec3;
  to?: Vec3;
  /** "air" clears the cells. Unknown types are solid and not drawn. */
  type: BlockType | "air" | (string & {});
  /** Channel of a `color` or `gate` block. */
  color?: string;
  /** Blocks of a group are shown and hidden together. */
  group?: string;
  hidden?: boolean;
  /** Art key drawn instead of the type's own picture. */
  skin?: string;
}

/** One placed object. The fields after `showFriend` belong to some types only. */
export interface EntityDef {
  type: string;
  pos: Vec3;
  /** Name by which rules and cutscenes address it. */
  tag?: string;
  hidden?: boolean;
  components?: ComponentRecord[];
  /** Items given when it is defeated. */
  drops?: Record<string, number>;
  kind?: string;
  showWhenLevel?: string;
  hideWhenLevel?: string;
  showFriend?: string;

  key?: string;
  skin?: string;
  sheet?: string;
  shape?: string;
  look?: string;
  color?: string;
  /** 0 to 1. */
  hue?: number;
  scale?: number;
  height?: number;
  seed?: number;
  /** Sideways shift [x, z]. */
  off?: [number, number];
  /** Degrees about the vertical axis. */
  rot?: number;
  anim?: boolean;
  hp?: number;
  amount?: number;
  speed?: number;
  range?: number;
  boss?: boolean;
  shoot?: string;
  fireRate?: number;
  shootRange?: number;
  alert?: number;
  chase?: number;
  /** Block group that a lever switches. */
  group?: string;
  /** View to come back in at a checkpoint. */
  view?: number;
  name?: string;
  text?: string;
  label?: string;
  lines?: string[];
  thanks?: string[];
  friend?: string;
  trade?: NpcTrade;
  shop?: ShopItem[];
  /** Level behind a door; number of a stop on the level map. */
  level?: string | number;
  needLevel?: string;
  needLevels?: string[];
  needStars?: number;
  needItems?: Record<string, number>;
}

export interface WeatherDef {
  type?: "none" | "rain" | "snow" | "embers";
  /** Held to 0.1 to 2. */
  intensity?: number;
  lightning?: boolean;
}

export interface DecorDef {
  /** Plants and rocks grow on open ground by themselves, on a mode's board too, unless this is false. */
  auto?: boolean;
  seed?: number;
  /** Factor on the chances of tufts, flowers, rocks and trees. */
  density?: number;
  trees?: boolean;
  underside?: boolean;
}

/** Atmosphere settings; those that a record lacks come from its preset or from what is on already. */
export type AtmosphereDef = Partial<Omit<ComponentOf<"atmosphere">, "type">>;

/** The corners may stand in any order. */
export interface RegionDef {
  from: Vec3;
  to: Vec3;
  name?: string;
  weather?: WeatherDef;
  atmo?: AtmosphereDef;
  needLevels?: string[];
}

export interface TerrainDef {
  /** "procedural", "none", "meshfield"; any other name gives a floor without the rising rim. */
  type: string;
  size: number;
  height: number;
  scale: number;
  seed: number;
  walls?: boolean;
  rocks?: number;
  pillars?: number;
  corals?: number;
}

export interface PropDef {
  /** "rock", "pillar", "coral", "wall", "orig:<mesh>" or "glb:<model>". */
  type: string;
  pos: Vec3;
  /** Radians. */
  rotY?: number;
  scale?: number;
  seed?: number;
}

export interface SchoolDef {
  center: Vec3;
  /** Number of fish. */
  size: number;
  spawnBounds: Vec3;
  minSpeed: number;
  maxSpeed: number;
  radius: number;
}

export interface Scene3dDef {
  palette?: string;
  terrain: TerrainDef;
  props?: PropDef[];
  /** What swims stays in it; as wide as the terrain when absent. */
  bounds?: { min: Vec3; max: Vec3 };
  flocks?: SchoolDef[];
  bubbles?: Vec3[];
  spawnPoints?: Vec3[];
}

export interface CutsceneStep {
  /** Seconds. */
  t: number;
  cam?: { x: number; y: number; z: number; viewH?: number; cut?: boolean };
  /** Tags of entities. */
  show?: string[];
  hide?: string[];
  move?: { tag: string; to: Vec3; speed?: number }[];
  lumo?: { at?: Vec3; to?: Vec3; speed?: number; hide?: boolean; show?: boolean };
  atmo?: string | AtmosphereDef;
  text?: string;
  who?: string;
  sfx?: string;
  fx?: ("flash" | "shake" | "burst" | "colors")[];
}

/** Places are shares of the canvas, sizes its pixels. */
export interface CinematicSprite {
  /** Art key, or "sheet:" and a sheet's name. */
  key?: string;
  frames?: string[];
  fps?: number;
  x: number;
  y: number;
  s?: number;
  a?: number;
  to?: { x?: number; y?: number; s?: number; a?: number };
  delay?: number;
  bob?: number;
  flip?: boolean;
}

export interface CinematicScene {
  t: number;
  sky: [string, string];
  ground?: string;
  fx?: ("shake" | "sparkle" | "darkportal" | "falling" | "rain" | "gray" | "flash")[];
  portal?: { x: number; y: number; r?: number; to?: number };
  sprites?: CinematicSprite[];
  text?: string;
}

export interface LevelDef {
  /** The file's name; the key of everything saved about the level. */
  id: string;
  name?: string;
  blocks: BlockEntry[];
  entities: EntityDef[];
  start: { pos: Vec3; view: number };
  /** Absent: the set of a classic side-view level. */
  components?: ComponentRecord[];
  /** Read only without `components`. */
  doubleJump?: boolean | number;
  killY?: number;
  weather?: WeatherDef;
  decor?: DecorDef;
  biome?: Biome;
  scene3d?: Scene3dDef;
  music?: string;

  requiredCrystals: ColorChannel[];
  requiredStars?: number;
  requiredItems?: { item: string; n: number }[];
  startColors?: ColorChannel[];

  intro?: string;
  cutscene?: CutsceneStep[];
  /** Id of the level that follows, after its story or its results, where no campaign says it. */
  next?: string;

  /** These five belong to a hub. */
  cinematic?: CinematicScene[];
  opening?: string;
  unlocks?: { needLevels: string[]; group: string; text?: string }[];
  reward?: number;
  piece?: ColorChannel;

  regions?: RegionDef[];
  rules?: LevelRule[];
  items?: ItemDef[];
  buttons?: HudButtonDef[];
  mouthSpots?: unknown[];
  /** Commands of the test driver that plays the level. */
  testRoute?: string[];
}
