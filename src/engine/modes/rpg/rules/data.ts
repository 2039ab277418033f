// What the game's design data says: classes, skills, things, monsters, places and quests. Texts are Portuguese and the
// keys of their translations. Tables keep the order of the file. Whatever a save or a level names may be missing here.

export type Range = readonly [least: number, most: number];
export type Table<T> = ReadonlyMap<string, T>;

export type Element = "fisico" | "fogo" | "gelo" | "raio" | "veneno" | "sombra" | "osso" | "sagrado";

export const ATTRIBUTES = ["for", "des", "vit", "ene"] as const;
export type Attribute = (typeof ATTRIBUTES)[number];
export type Attributes = Record<Attribute, number>;

export const EQUIP_SLOTS = ["arma", "cabeca", "corpo", "maos", "pes", "anel", "amuleto"] as const;
export type Slot = (typeof EQUIP_SLOTS)[number];

/** Colours of damage numbers. */
export const ELEMENT_COLORS: Readonly<Record<Element, string>> = {
  fisico: "#ffffff",
  fogo: "#ff8a3a",
  gelo: "#8ad8ff",
  raio: "#9ac4ff",
  veneno: "#7ae04a",
  sombra: "#c070ff",
  osso: "#ece4d0",
  sagrado: "#ffe27a",
};

export interface ResourceDef {
  readonly name: string;
  readonly color: string;
  readonly max: number;
  /** A second. Above 0 it refills, below 0 it drains. */
  readonly regen: number;
  /** A fresh or revived hero has it full. */
  readonly start: boolean;
  /** For each blow that strikes something. */
  readonly perHit?: number;
}

export interface ClassDef {
  readonly name: string;
  readonly role: string;
  readonly desc: string;
  readonly sheet: string;
  readonly base: Readonly<Attributes>;
  /** Each point of it adds one percent of damage. */
  readonly main: Attribute;
  readonly hp: number;
  readonly hpLvl: number;
  readonly resource: ResourceDef;
  /** The first is the basic attack. */
  readonly skills: readonly [string, ...string[]];
  /** The weapon of a new hero. */
  readonly start: string;
  /** Reach of the basic attack. */
  readonly range: number;
}

export const SKILL_KINDS = [
  "melee",
  "projectile",
  "chain",
  "raise",
  "nova",
  "dash",
  "blink",
  "meteor",
  "cloud",
  "summon",
  "buff",
  "curse",
  "whirl",
  "hammer",
  "roll",
  "rain",
] as const;
export type SkillKind = (typeof SKILL_KINDS)[number];

export interface SkillDef {
  readonly name: string;
  readonly desc: string;
  readonly icon: string;
  /** The level from which it can be learned. */
  readonly unlock: number;
  readonly kind: SkillKind;
  readonly cost: number;
  readonly cd: number;
  readonly range?: number;
  readonly el?: Element;
  readonly dmg?: Range;
  /** Share of a roll of the weapon's damage that comes on top. */
  readonly weapon?: number;
  /** Degrees. */
  readonly arc?: number;
  readonly gain?: number;
  readonly count?: number;
  /** Degrees. */
  readonly spread?: number;
  readonly arrow?: boolean;
  readonly color?: string;
  readonly speed?: number;
  readonly pierce?: boolean;
  readonly jumps?: number;
  readonly radius?: number;
  readonly stun?: number;
  readonly dur?: number;
  readonly slow?: number;
  readonly delay?: number;
  readonly burn?: number;
  readonly tick?: number;
  /** Whom it calls. */
  readonly mob?: string;
  readonly buff?: { readonly dmg: number; readonly armor: number };
  readonly amp?: number;
  readonly leech?: number;
  readonly explode?: number;
}

/** Something to wear or to wield. */
export interface BaseDef {
  readonly name: string;
  readonly icon: string;
  readonly slot: Slot;
  readonly dmg?: Range;
  readonly armor?: number;
  /** The classes that may use it; none named means all. */
  readonly cls?: readonly string[];
  readonly speed?: number;
  /** More damage against the undead. */
  readonly undead?: number;
  readonly ene?: number;
  readonly des?: number;
  readonly skill?: number;
  readonly ms?: number;
  readonly mana?: number;
}

export interface UniqueDef {
  readonly id: string;
  readonly name: string;
  readonly base: string;
  readonly lvl: number;
  readonly stats: Readonly<Record<string, number>>;
  readonly lore: string;
}

export interface AffixDef {
  readonly id: string;
  readonly name: string;
  readonly stat: string;
  readonly min: number;
  readonly max: number;
  /** The value is a part and shows as percent. */
  readonly pct?: boolean;
  readonly slots?: readonly Slot[];
  readonly minLvl?: number;
  /** The stat as text, with `{v}`. */
  readonly fmt: string;
}

export interface ConsumableDef {
  readonly name: string;
  readonly desc: string;
  readonly icon: string;
  readonly price: number;
  /** Part of the whole life, over `time` seconds. */
  readonly heal?: number;
  /** Part of the whole resource, at once. */
  readonly mana?: number;
  readonly time?: number;
}

export interface QuestItemDef {
  readonly name: string;
  readonly desc: string;
  readonly icon: string;
}

export interface MonsterDef {
  readonly name: string;
  readonly sheet: string;
  readonly h: number;
  readonly hp: number;
  readonly dmg: Range;
  readonly speed: number;
  readonly range: number;
  readonly cd: number;
  readonly xp: number;
  /** "ally", "ranged", "caster", "brute", "boss" or "passive"; all others fight hand to hand. */
  readonly ai?: string;
  readonly aggro?: number;
  readonly chase?: number;
  readonly flee?: number;
  /** "flecha", "veneno", "magia", or anything else that is thrown. */
  readonly proj?: string;
  readonly el?: Element;
  readonly boss?: boolean;
  readonly skill?: "dash" | "nova" | "summon" | "all";
  readonly summon?: string;
  readonly undead?: boolean;
  readonly dummy?: boolean;
}

export interface BossDef {
  readonly mob: string;
  readonly pos: readonly [x: number, z: number];
  readonly level: number;
}

export type Weights = readonly (readonly [id: string, weight: number])[];

export interface ZoneDef {
  readonly id: string;
  readonly name: string;
  readonly rect: readonly [x0: number, z0: number, x1: number, z1: number];
  readonly level: number;
  readonly count: number;
  readonly mobs: Weights;
  readonly safe?: boolean;
}

export interface DungeonDef {
  readonly id: string;
  readonly name: string;
  readonly level: string;
  /** The level with its door, and where that is. */
  readonly from: string;
  readonly entrance: readonly [x: number, z: number];
  readonly mlevel: number;
  readonly count: number;
  readonly mobs: Weights;
  readonly boss: string;
  readonly quest?: string;
}

export interface NpcDef {
  readonly name: string;
  readonly sheet: string;
  readonly lines: readonly string[];
  /** What he says in their place once the story has come to its end. */
  readonly afterwards?: readonly string[];
  readonly role?: "shop" | "smith" | "baker" | "healer" | "stash";
}

export interface QuestGoal {
  readonly type: "kill" | "boss" | "collect" | "talk" | "bring" | "reach";
  /** A monster, quest item, character, item or waypoint. */
  readonly target: string;
  readonly n: number;
  /** The monsters that drop what is to be collected. */
  readonly from?: readonly string[];
}

export interface QuestReward {
  readonly xp?: number;
  readonly gold?: number;
  readonly potions?: number;
  readonly item?: "unique" | "rare" | "magic";
  /** A character who joins, and the monster of the same id that then follows the hero. */
  readonly ally?: string;
  /** A group of the level's blocks. */
  readonly opens?: string;
  readonly ending?: boolean;
}

export interface QuestDef {
  readonly id: string;
  readonly name: string;
  readonly desc: string;
  readonly act: number;
  readonly giver: string;
  readonly turnin?: string;
  readonly requires?: string;
  readonly dungeon?: string;
  readonly goal: QuestGoal;
  readonly reward: QuestReward;
  readonly offer: readonly string[];
  readonly progress: readonly string[];
  readonly done: readonly string[];
}

export interface DifficultyDef {
  readonly name: string;
  /** Added to every monster's level. */
  readonly lvl: number;
  /** The rest are factors. */
  readonly hp: number;
  readonly dmg: number;
  readonly xp: number;
  readonly gold: number;
}

export interface StoryPage {
  readonly title: string;
  readonly text: string;
}

export interface RpgRules {
  readonly invCols: number;
  readonly invRows: number;
  readonly stashCols: number;
  readonly stashRows: number;
  readonly maxLevel: number;
  readonly statPerLevel: number;
  readonly skillPerLevel: number;
  readonly maxRank: number;
  readonly potionMax: number;
  /** Part of the whole life. */
  readonly potionHeal: number;
  /** Part of the whole resource. */
  readonly potionMana: number;
  readonly respawnTime: number;
  readonly deathGoldLoss: number;
}

export interface RpgData {
  /** At least one. */
  readonly classes: Table<ClassDef>;
  readonly skills: Table<SkillDef>;
  readonly weapons: Table<BaseDef>;
  readonly armors: Table<BaseDef>;
  readonly uniques: readonly UniqueDef[];
  readonly affixes: readonly AffixDef[];
  readonly consumables: Table<ConsumableDef>;
  readonly questItems: Table<QuestItemDef>;
  readonly monsters: Table<MonsterDef>;
  readonly bosses: readonly BossDef[];
  readonly zones: readonly ZoneDef[];
  readonly dungeons: readonly DungeonDef[];
  readonly npcs: Table<NpcDef>;
  readonly quests: readonly QuestDef[];
  readonly difficulties: readonly [DifficultyDef, ...DifficultyDef[]];
  readonly story: { readonly intro: readonly StoryPage[]; readonly ending: readonly StoryPage[] };
  readonly rules: RpgRules;
}
