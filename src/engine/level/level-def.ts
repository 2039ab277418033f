// The level definition: the record that a level's JSON file holds. Units are blocks, y points up.
import type { ComponentDef, ComponentOf } from "./components";
import type { ColorChannel } from "./constants";
import type {
  Colour,
  GroupName,
  ItemId,
  LevelId,
  LookKey,
  ModelKey,
  MusicKey,
  PictureKey,
  SheetKey,
  Side,
  SoundKey,
  TagName,
  Whole,
} from "./names";
import type { HudButtonDef, ItemDef, LevelRule, NpcTrade, ShopItem } from "./rule-def";

export type Vec3 = [x: number, y: number, z: number];
type Cell = [x: Whole, y: Whole, z: Whole];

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
  | "spikes"
  | "barrier";

/** One block (`at`) or a box of blocks (`from`, `to`, both included). Later entries replace earlier ones. */
export interface BlockEntry {
  at?: Cell;
  from?: Cell;
  to?: Cell;
  /** "air" clears the cells, and a "barrier" is an unseen wall. Unknown types are solid and not drawn. */
  type: BlockType | "air" | (string & {});
  /** The colour of a `color` or `gate` block. */
  color?: ColorChannel | (string & {});
  /** Blocks of a group are shown and hidden together. */
  group?: GroupName;
  /** The block is missing until a rule shows its group. */
  hidden?: boolean;
  /** A picture that replaces the type's own. */
  skin?: PictureKey;
}

/** All types of entities, each with the fields that only this type has. */
export interface EntityTypes {
  /** A walker of the side view. A jump on its head beats it. */
  enemy: {
    kind?: "blob" | "slime" | "ghost" | "brute";
    color?: ColorChannel;
    skin?: "auto" | "normal" | "snow" | "rain" | "fire";
    /** How many blocks a blob or a ghost goes to either side; at 0 a blob goes as far as it can. A slime and a brute stay
     * where they are and attack a player who is this near. */
    range?: number;
    speed?: number;
    drops?: Drops;
  };
  /** A foe that comes for the player. Weapons and spells beat it. */
  foe: {
    /** How it moves and looks. A foe of any other kind is a slime, and rules know it by that name. */
    kind?: "slime" | "zombie" | "skeleton" | "bat" | "firebat" | "eye" | (string & {});
    name?: string;
    sheet?: SheetKey;
    height?: number;
    /** The hue of its picture, from 0 to 1. */
    hue?: number;
    hp?: number;
    /** The usual speed of its kind is multiplied by this. */
    speed?: number;
    boss?: boolean;
    shoot?: "ring" | "spiral" | "aimed" | "burst";
    /** Shots a second. */
    fireRate?: number;
    shootRange?: number;
    drops?: Drops;
  };
  /** A crystal that gives its colour to the player. */
  crystal: { color?: ColorChannel };
  /** A heart that heals by one. */
  heart: object;
  /** A star. The portal can ask for it, and the player keeps it for good. */
  star: object;
  /** A bottle that refills the mana for spells. */
  mana: { amount?: number };
  /** A book that ends the level when it is read. */
  book: object;
  /** A portal that ends the level once the player has all that it asks for. */
  portal: { color?: Colour };
  /** A flag to which the player comes back after a fall. Without hearts left, the level begins anew. */
  checkpoint: {
    /** From which side one looks at the level then. */
    view?: Side;
  };
  /** A lever that shows and hides a group of blocks. */
  lever: { group: GroupName };
  /** A sign whose text is shown to whoever stands at it. */
  sign: { text: string };
  /** Something to sweep away. */
  dirt: { hp?: number; skin?: PictureKey };
  /** A picture or a plain shape; its `components` say what it does. */
  thing: {
    shape?: "sprite" | "sphere" | "box";
    /** The picture of a sprite. */
    key?: PictureKey;
    color?: Colour;
    scale?: number;
  };
  /** A 3D model. */
  model: {
    key: ModelKey;
    scale?: number;
    rot?: number;
    /** `false` stops the model's own animation. */
    anim?: boolean;
  };
  /** A plant, a rock or a picture that only stands there. */
  deco: {
    kind?: "grass" | "flower" | "tree" | "rock" | "sprite";
    /** The picture of a sprite. */
    key?: PictureKey;
    scale?: number;
    seed?: number;
    /** How far it is shifted sideways: [x, z]. */
    off?: [number, number];
    rot?: number;
  };
  /** The disc under a level's place on the map. */
  node: {
    /** The level's number on the map, from 1. */
    level: number;
  };
  /** A door that leads from the hub to a level when the player walks into it. The player must first have what the
   * fields `need…` name. */
  door: {
    level: LevelId;
    /** The text of the door's sign; the level's name when missing. */
    label?: string;
    color?: Colour;
    key?: PictureKey;
    boss?: boolean;
    needLevel?: LevelId;
    needLevels?: LevelId[];
    needStars?: number;
    needItems?: Record<ItemId, number>;
  };
  /** A well that heals, and to which the player comes back. In the hub it also saves. */
  well: {
    /** "fonte" is a fountain. */
    kind?: "fonte";
  };
  /** Somebody to talk to. */
  npc: {
    name?: string;
    look?: LookKey;
    rot?: number;
    /** What the character says. The lines of a `trade` are said in place of these. */
    lines?: string[];
    /** A name for somebody in a level behind a door. Once the level is won, this friend waits at the door in the hub.
     * After a talk there, everything appears whose `showFriend` has the same name. */
    friend?: string;
    /** What the friend says in that talk. */
    thanks?: string[];
    trade?: NpcTrade;
    shop?: ShopItem[];
  };
  /** A light to collect against the clock. */
  light: { kind?: "gold" | "magnet" | "shield" };
  /** A fish that lures the player with its light and bites whoever stays near, or touches the light. */
  lanternfish: {
    rot?: number;
    /** From how many blocks it sees the player. */
    alert?: number;
    /** `true` lets it follow a player whom it sees. */
    chase?: boolean;
  };
}

type Drops = Record<ItemId, number>;

/** What every entity can have. */
interface AnyEntity {
  type: string;
  pos: Vec3;
  /** The name by which rules and cutscenes find it. */
  tag?: TagName;
  /** The entity is missing until a rule shows it. */
  hidden?: boolean;
  components?: ComponentDef[];
  /** In a hub: the entity is there once that level is won (`show…`), or only until then (`hide…`). If there are
   * several levels, all of them must be won. */
  showWhenLevel?: LevelId | LevelId[];
  hideWhenLevel?: LevelId | LevelId[];
  /** In a hub: the entity is there once that friend has moved in. */
  showFriend?: string;
}

type NamesIn<T> = T extends object ? keyof T : never;
type ValueIn<T, K> = T extends object ? (K extends keyof T ? T[K] : never) : never;
type OwnField = NamesIn<EntityTypes[keyof EntityTypes]>;
type OwnValue<K> = ValueIn<EntityTypes[keyof EntityTypes], K>;

/** One entity in a level's file, of whatever type. */
export type EntityDef = AnyEntity & {
  [K in OwnField]?: OwnValue<K> extends string | undefined ? string : OwnValue<K>;
};

export interface WeatherDef {
  type?: "none" | "rain" | "snow" | "embers";
  /** How strong it is, from 0.1 to 2. */
  intensity?: number;
  /** `false` keeps rain from having lightning and thunder. */
  lightning?: boolean;
}

export interface DecorDef {
  /** `false` keeps plants and rocks from growing on open ground by themselves. They grow on a mode's board, too. */
  auto?: boolean;
  /** Another number gives another arrangement. */
  seed?: number;
  /** The chances of tufts, flowers, rocks and trees are multiplied by this. */
  density?: number;
  /** `false` keeps trees from growing by themselves. */
  trees?: boolean;
  /** `false` leaves out the earth that hangs below floating ground. */
  underside?: boolean;
}

/** Settings of the atmosphere. What they lack comes from their preset, or stays as it is. */
export type AtmosphereDef = Partial<Omit<ComponentOf<"atmosphere">, "type">>;

/** A box between two corners, given in any order. */
export interface RegionDef {
  from: Vec3;
  to: Vec3;
  name?: string;
  weather?: WeatherDef;
  /** Needs the component `atmosphere`. */
  atmo?: AtmosphereDef;
  /** In a hub: the player may enter only once these levels are completed. */
  needLevels?: LevelId[];
}

export interface TerrainDef {
  /** "procedural", "none" or "meshfield". Any other name gives a floor whose rim doesn't rise. */
  type: string;
  /** Width and depth, in blocks. */
  size: number;
  /** How far hills rise and hollows sink, in blocks. */
  height: number;
  /** How close together the hills are: 0.035 gives wide ones. */
  scale: number;
  /** Another number gives another landscape. */
  seed: number;
  /** Rocky walls surround the terrain. These and the next three stand only where the landscape lists no `props`. */
  walls?: boolean;
  /** Number of rocks that lie about. */
  rocks?: number;
  /** Number of stone pillars. */
  pillars?: number;
  /** Number of corals. */
  corals?: number;
}

export interface PropDef {
  /** "rock", "pillar", "coral", "wall", "orig:<mesh>" or "glb:<model>". */
  type: string;
  pos: Vec3;
  /** The turn in radians. */
  rotY?: number;
  scale?: number;
  /** Another number gives another shape. */
  seed?: number;
}

export interface SchoolDef {
  center: Vec3;
  /** Number of fish. */
  size: number;
  /** How far from the center fish may begin, in each direction. */
  spawnBounds: Vec3;
  /** The speed of the slowest fish, in blocks a second. */
  minSpeed: number;
  /** The speed of the fastest fish. */
  maxSpeed: number;
  /** The size of the rounds that the school swims. */
  radius: number;
}

export interface Scene3dDef {
  /** A picture whose pixels colour the scenery. */
  palette?: PictureKey;
  terrain: TerrainDef;
  props?: PropDef[];
  /** Fish stay within these corners. When missing, they have the whole width of the terrain. */
  bounds?: { min: Vec3; max: Vec3 };
  /** Schools of fish. */
  flocks?: SchoolDef[];
  /** The places where bubbles rise. */
  bubbles?: Vec3[];
  /** Places where new lights may appear. When missing, they appear anywhere near the player. */
  spawnPoints?: Vec3[];
}

export interface CutsceneStep {
  /** Seconds that the step lasts. */
  t: number;
  /** Where the camera goes. `viewH` is the height that it shows, `cut` brings it there at once. */
  cam?: { x: number; y: number; z: number; viewH?: number; cut?: boolean };
  /** Entities that appear. */
  show?: TagName[];
  /** Entities that vanish. */
  hide?: TagName[];
  /** Entities that walk. `speed` is in blocks a second. */
  move?: { tag: TagName; to: Vec3; speed?: number }[];
  /** The player's figure starts `at` one place and walks `to` another. */
  lumo?: { at?: Vec3; to?: Vec3; speed?: number; hide?: boolean; show?: boolean };
  /** The name of a preset, or single settings. Needs the component `atmosphere`. */
  atmo?: string | AtmosphereDef;
  /** What is said while the step lasts. */
  text?: string;
  /** The name of the speaker. */
  who?: string;
  sfx?: SoundKey;
  fx?: ("flash" | "shake" | "burst" | "colors")[];
}

/** Positions are shares of the canvas, and sizes are in its pixels. */
export interface CinematicSprite {
  /** The picture. `frames` replaces it by several, which follow one another `fps` times a second. */
  key?: LookKey;
  frames?: PictureKey[];
  fps?: number;
  /** The place of the feet, from 0 at the left edge to 1 at the right one. */
  x: number;
  /** The height of the feet, from 0 at the upper edge to 1 at the lower one. */
  y: number;
  /** Height, 32 when missing. */
  s?: number;
  /** Opacity from 0 to 1. */
  a?: number;
  /** Where the sprite glides during the scene, and to which height and opacity. */
  to?: { x?: number; y?: number; s?: number; a?: number };
  /** Seconds before the glide begins. */
  delay?: number;
  /** How far the sprite bobs up and down. */
  bob?: number;
  /** Mirrors the picture. */
  flip?: boolean;
}

export interface CinematicScene {
  /** Seconds that the scene lasts. */
  t: number;
  /** The colours of the sky, at the top and at the bottom. */
  sky: [string, string];
  /** The colour of the ground. When missing, there is none. */
  ground?: string;
  fx?: ("shake" | "sparkle" | "darkportal" | "falling" | "rain" | "gray" | "flash")[];
  /** A swirling portal. Its radius goes from `r` to `to`. */
  portal?: { x: number; y: number; r?: number; to?: number };
  sprites?: CinematicSprite[];
  text?: string;
}

export interface LevelDef {
  /** The file's name; the key of everything saved about the level. */
  id: string;
  /** The level's name in menus and on doors. */
  name?: string;
  blocks: BlockEntry[];
  entities: EntityDef[];
  /** Where the player begins. `view` is the side from which one looks at first, 0 to 3. */
  start: { pos: Vec3; view: Side };
  /** When missing, the level is a classic side view. */
  components?: ComponentDef[];
  /** How often the player can jump again in the air. Counts only in a level without `components`; in others `platformer`
   * has `airJumps`. */
  doubleJump?: boolean | number;
  /** Whoever falls below this height has lost a heart. When missing, it is 12 blocks below the lowest block. The mode
   * `plat3d` needs it. */
  killY?: number;
  weather?: WeatherDef;
  decor?: DecorDef;
  /** What `grass` looks like, and what grows on it. */
  biome?: Biome;
  /** A landscape without blocks, shown by the component `scene3d`. */
  scene3d?: Scene3dDef;
  music?: MusicKey;

  /** What the portal asks for: these crystals, … */
  requiredCrystals: ColorChannel[];
  /** … so many stars (all when missing), … */
  requiredStars?: number;
  /** … and these items. */
  requiredItems?: { item: ItemId; n: number }[];
  /** Colours that the player has from the start. */
  startColors?: ColorChannel[];

  /** The hint at the start. `{fase}` stands for the level's name. */
  intro?: string;
  /** Makes the level a story, which is completed when it has been told. */
  cutscene?: CutsceneStep[];
  /** The level that follows. When missing, the hub follows, or the next level of the campaign. */
  next?: LevelId;

  /** A hub's story, drawn in flat pictures and told before the first visit. */
  cinematic?: CinematicScene[];
  /** Level whose story is told before the first visit to the hub, in place of `cinematic`. */
  opening?: LevelId;
  /** Blocks of the hub that vanish once those levels are completed. */
  unlocks?: { needLevels: LevelId[]; group: GroupName; text?: string }[];
  /** Coins for completing the level the first time, when it was entered from the hub; 10 when missing. */
  reward?: number;
  /** The colour of a crystal of which the player then gets a piece, too. */
  piece?: ColorChannel;

  /** Parts of the level that have a name, weather or atmosphere of their own. */
  regions?: RegionDef[];
  rules?: LevelRule[];
  items?: ItemDef[];
  buttons?: HudButtonDef[];
  /** Dirt on the teeth of `mouth3d`. */
  mouthSpots?: unknown[];
  /** Commands of the test driver that plays the level. */
  testRoute?: string[];
}
