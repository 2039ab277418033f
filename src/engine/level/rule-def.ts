// The parts of a level definition that the built-in play reads: rules, items, buttons, trade and shops.
import type { ComponentType } from "./components";
import type { ColorChannel } from "./constants";
import type {
  ButtonId,
  Colour,
  FoeName,
  GroupName,
  ItemId,
  KeyCode,
  PictureKey,
  SoundKey,
  TagName,
} from "./names";

export interface ItemDef {
  id: string;
  /** The name that the player reads. When missing, it is the id. */
  name?: string;
  /** How many the player has at the start. */
  start?: number;
  icon?: PictureKey;
  /** `false` keeps it off the HUD, "auto" shows it while the player has some. */
  hud?: boolean | "auto";
}

/** Items that the engine itself gives or asks for. A level's `items` give them a name and a picture. */
export interface EngineItems {
  /** The coin of every shop. */
  moeda: number;
  /** A stick, the first weapon. */
  graveto: number;
  /** How good a sword is, from 1 to 3. */
  arma: number;
  /** A broom. It sweeps dirt away. */
  vassoura: number;
  /** A pack of water. It puts fires out, and wells fill it. */
  mochila: number;
  /** Magic shots. */
  tiro: number;
  /** A shield. It takes one blow and is back after a while. */
  escudo: number;
  /** Strength. Each one makes all blows harder. */
  forca: number;
  /** Hearts that the player has beyond those of the level. */
  vida: number;
  /** How much dirt was swept in this level. */
  limpeza: number;
  /** How many fires were put out in this level. */
  fogo: number;
  /** Pieces of a coloured crystal. With them, the doors of a hub give the colour back. */
  peca_green: number;
  peca_blue: number;
  peca_red: number;
  peca_yellow: number;
}

export interface HudButtonDef {
  id: string;
  icon?: PictureKey;
  label?: string;
  /** The key that presses the button. In a game mode one has to click it. */
  key?: KeyCode;
  color?: Colour;
  /** The corner of the screen. */
  corner?: "tl" | "tr" | "bl" | "br" | (string & {});
}

/** What a rule can wait for. The name is the `type` of its `when`, and the fields stand beside it there. */
export interface RuleEvents {
  /** The level begins. */
  start: object;
  /** The count of an item or the score changes, or something gives time or mana. A clock that runs is no change. */
  change: object;
  /** A key is pressed. */
  key: { key: KeyCode };
  /** One of the level's `buttons` is pressed. */
  button: { target?: ButtonId };
  /** The player comes to an entity with that tag. */
  touch: { target?: TagName };
  /** A foe or an enemy with that tag, or of that kind, is defeated. */
  defeat: { target?: FoeName };
  /** A talk with the character of that tag ends. */
  talk: { target?: TagName };
  /** The dirt with that tag is swept, or a tool has cleaned that group of blocks or layer of the teeth. */
  clean: { target?: string };
  /** A tool is pressed on that group of blocks or part of the mouth. */
  press: { target?: string };
  /** So many seconds have gone by, again and again. */
  every: { seconds: number };
  /** So many seconds have gone by since the start. This happens once. */
  after: { seconds: number };
}

/** The components that are read anew all the time, so that a level can get and lose them while it is played. */
export const LIVE_COMPONENTS = [
  "combat",
  "spells",
  "timer",
  "score",
  "zones",
  "spawner",
  "swivelRotation",
  "colorPowers",
] as const satisfies readonly ComponentType[];
export type LiveComponent = (typeof LIVE_COMPONENTS)[number];

/** What a rule can do. The name is the `type` of an entry of its `do`, and the fields stand beside it there. `n` is 1
 * when missing. */
export interface RuleActions {
  give: { item: ItemId; n?: number };
  take: { item: ItemId; n?: number };
  /** A line that shows for a moment. `{coin}` in a text stands for how many of the item `coin` there are. */
  message: { text: string };
  /** Somebody says the text, line by line. */
  say: { text: string; name?: string };
  win: object;
  lose: object;
  damage: { n?: number };
  /** Hearts come back. For harm there is `damage`. */
  heal: { n?: number };
  score: { n?: number };
  time: { n?: number };
  mana: { n?: number };
  /** All entities with that tag appear. */
  show: { target: TagName };
  hide: { target: TagName };
  /** A group of blocks that is there vanishes, a hidden one appears. */
  blocks: { group: GroupName };
  /** Blocks of that colour become solid. Without a colour, no coloured block is solid. */
  channel: { channel?: ColorChannel | "" };
  /** The player is moved to the entity with that tag. */
  teleport: { target: TagName };
  /** The level gets this component with its default fields. */
  power: { mechanic: LiveComponent };
  unpower: { mechanic: LiveComponent };
  /** How often the player can jump again in the air. */
  airJumps: { n?: number };
  sound: { sound: SoundKey };
  /** How far the mouth opens, from 0 to 1. */
  mouth: { n?: number };
}

/** What a condition can ask for besides the number of an item. */
export interface GameVariables {
  /** The score. */
  $pontos: number;
  /** Seconds left on the clock. */
  $tempo: number;
  $mana: number;
  /** Hearts left. */
  $vida: number;
  /** Foes and enemies defeated in this level. */
  $inimigos: number;
  /** How much is clean, in percent. */
  $limpeza: number;
}

export type RuleTest = ">=" | ">" | "==" | "!=" | "<" | "<=";

export interface RuleCondition {
  /** An item or one of the game's variables. */
  var: ItemId | keyof GameVariables;
  op: RuleTest | (string & {});
  value: number | string;
}

export interface RuleAction {
  type: string;
  [key: string]: unknown;
}

export interface RuleEvent {
  type: string;
  target?: string;
  key?: string;
  seconds?: number;
}

export interface LevelRule {
  when: RuleEvent;
  /** The rule acts only if all of these hold. */
  if?: RuleCondition[];
  do?: RuleAction[];
  /** Runs at most once in a level load. */
  once?: boolean;
  /** Switches the rule off, for trying things. */
  off?: boolean;
}

export interface NpcTrade {
  /** What the character asks for. */
  need?: ItemId;
  needN?: number;
  /** What the player gets for it. */
  give?: ItemId;
  giveN?: number;
  /** Only `false` allows the trade again and again. */
  once?: boolean;
  /** A group of blocks that vanishes after the trade. */
  opens?: GroupName;
  /** The character vanishes after the trade. */
  leave?: boolean;
  /** What the character says at the trade, … */
  okLines?: string[];
  /** … while something is missing, … */
  missLines?: string[];
  /** … and after it. */
  doneLines?: string[];
}

export interface ShopItem {
  id: ItemId;
  name: string;
  desc?: string;
  icon?: PictureKey;
  /** How many `moeda` it costs. */
  price: number;
  /** The weapon's level after buying it. */
  level?: number;
  /** How many the player can have; 1 when missing. */
  max?: number;
  /** An item that the player must have first. */
  needs?: ItemId;
  /** How many stars the player must have first. */
  stars?: number;
}
