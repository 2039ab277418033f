// The game's design data: classes, skills, items, monsters, places and quests. Its texts are Portuguese and the keys
// of their translations. Tables keep the order of the file. Saves and levels may name entries that are missing here.

/** The least and the most that a roll can give. */
export type Range = readonly [least: number, most: number];
/** Entries by their ids. */
export type Table<T> = ReadonlyMap<string, T>;

/** The elements of damage: physical, fire, ice, lightning, poison, shadow, bone and holy. */
export type Element = "fisico" | "fogo" | "gelo" | "raio" | "veneno" | "sombra" | "osso" | "sagrado";

/** The hero's attributes: strength, dexterity, vitality and energy. */
export const ATTRIBUTES = ["for", "des", "vit", "ene"] as const;
export type Attribute = (typeof ATTRIBUTES)[number];
export type Attributes = Record<Attribute, number>;

/** The places where the hero wears something: weapon, head, body, hands, feet, ring and amulet. */
export const EQUIP_SLOTS = ["arma", "cabeca", "corpo", "maos", "pes", "anel", "amuleto"] as const;
export type Slot = (typeof EQUIP_SLOTS)[number];

/** The colours of damage numbers. */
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
  /** The change in a second. A positive value refills the resource, a negative one drains it. */
  readonly regen: number;
  /** Whether a new or revived hero begins with a full resource. */
  readonly start: boolean;
  /** What each swing that hits something gives back. */
  readonly perHit?: number;
}

export interface ClassDef {
  readonly name: string;
  readonly role: string;
  readonly desc: string;
  /** The picture of the class's figure. */
  readonly sheet: string;
  readonly base: Readonly<Attributes>;
  /** The attribute of which each point adds one percent of damage. */
  readonly main: Attribute;
  /** Life at level 1, before attributes and items. */
  readonly hp: number;
  /** Life that each further level adds. */
  readonly hpLvl: number;
  readonly resource: ResourceDef;
  /** The class's skills. The first one is the basic attack. */
  readonly skills: readonly [string, ...string[]];
  /** The weapon that a new hero wields. */
  readonly start: string;
  /** The reach of the basic attack. */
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

export interface RpgSkill {
  readonly name: string;
  readonly desc: string;
  readonly icon: string;
  /** The hero's level from which he can learn the skill. */
  readonly unlock: number;
  readonly kind: SkillKind;
  /** What a cast takes from the hero's resource. */
  readonly cost: number;
  /** Seconds until the skill can be cast again. */
  readonly cd: number;
  readonly range?: number;
  /** The element of the damage. */
  readonly el?: Element;
  readonly dmg?: Range;
  /** The share of the weapon's damage that is added to the skill's own. */
  readonly weapon?: number;
  /** The width of a swing in degrees. */
  readonly arc?: number;
  /** What each monster that is hit gives back to the resource. */
  readonly gain?: number;
  /** The number of shots or summoned helpers. */
  readonly count?: number;
  /** The angle between the outermost shots, in degrees. */
  readonly spread?: number;
  /** Whether the shot is an arrow. */
  readonly arrow?: boolean;
  readonly color?: string;
  readonly speed?: number;
  /** Whether the shot flies on through those that it hits. */
  readonly pierce?: boolean;
  /** How often lightning leaps on to another monster. */
  readonly jumps?: number;
  readonly radius?: number;
  /** Seconds for which those who are hit can't move. */
  readonly stun?: number;
  /** Seconds that the effect lasts. */
  readonly dur?: number;
  /** The share of their speed that slowed monsters lose. */
  readonly slow?: number;
  /** Seconds until a meteor lands. */
  readonly delay?: number;
  /** Damage that the fire of a meteor deals every half second. */
  readonly burn?: number;
  /** Seconds between two hits of a lasting effect. */
  readonly tick?: number;
  /** The monster that a summoning skill calls. */
  readonly mob?: string;
  /** The shares by which a shout raises damage and armour. */
  readonly buff?: { readonly dmg: number; readonly armor: number };
  /** The share of extra damage that cursed monsters take. */
  readonly amp?: number;
  /** The share of the damage that heals the hero. */
  readonly leech?: number;
  /** The radius of the explosion in which a shot ends. */
  readonly explode?: number;
}

/** A kind of weapon, armour or jewellery, from which items are made. */
export interface BaseDef {
  readonly name: string;
  readonly icon: string;
  readonly slot: Slot;
  readonly dmg?: Range;
  readonly armor?: number;
  /** The classes that may use it. Without a list, all may. */
  readonly cls?: readonly string[];
  /** The attack speed that a weapon adds, as a share. */
  readonly speed?: number;
  /** The extra damage against the undead, as a share. */
  readonly undead?: number;
  /** Points that it adds to the attributes energy and dexterity. */
  readonly ene?: number;
  readonly des?: number;
  /** Ranks that it adds to each learned skill. */
  readonly skill?: number;
  /** The walking speed that it adds, as a share. */
  readonly ms?: number;
  /** What it adds to the most that the resource can hold. */
  readonly mana?: number;
}

export interface UniqueDef {
  readonly id: string;
  readonly name: string;
  readonly base: string;
  /** The item's level, and the hero's level from which he can wear it. */
  readonly lvl: number;
  readonly stats: Readonly<Record<string, number>>;
  readonly lore: string;
}

export interface AffixDef {
  readonly id: string;
  readonly name: string;
  /** The stat that the affix raises, by a value between `min` and `max`. */
  readonly stat: string;
  readonly min: number;
  readonly max: number;
  /** Whether the value is a share, which shows as a percentage. */
  readonly pct?: boolean;
  readonly slots?: readonly Slot[];
  /** The least level of an item that can have the affix. */
  readonly minLvl?: number;
  /** The text that describes the stat, with `{v}` for its value. */
  readonly fmt: string;
}

export interface ConsumableDef {
  readonly name: string;
  readonly desc: string;
  readonly icon: string;
  readonly price: number;
  /** The share of the full life that it heals, over `time` seconds. */
  readonly heal?: number;
  /** The share of the full resource that it restores at once. */
  readonly mana?: number;
  /** The seconds over which it heals, 5 if this is missing. */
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
  /** The height of the figure. */
  readonly h: number;
  readonly hp: number;
  readonly dmg: Range;
  readonly speed: number;
  readonly range: number;
  /** Seconds between two attacks. */
  readonly cd: number;
  /** The experience that its death gives at level 1. */
  readonly xp: number;
  /** "ally", "ranged", "caster", "brute", "boss" or "passive". Monsters with anything else fight hand to hand. */
  readonly ai?: string;
  /** How far the monster notices somebody. */
  readonly aggro?: number;
  /** How far from its home it follows somebody. */
  readonly chase?: number;
  /** The share of its life below which it runs away, once. */
  readonly flee?: number;
  /** What it shoots: "flecha", "veneno" or "magia". Anything else is a stone. */
  readonly proj?: string;
  readonly el?: Element;
  readonly boss?: boolean;
  /** What a boss does from time to time besides its attacks. */
  readonly skill?: "dash" | "nova" | "summon" | "all";
  /** The monster that a boss calls for help. */
  readonly summon?: string;
  readonly undead?: boolean;
  /** Whether it is a training dummy, which can't die. */
  readonly dummy?: boolean;
}

export interface BossDef {
  /** The boss's id in the monster table. */
  readonly mob: string;
  readonly pos: readonly [x: number, z: number];
  readonly level: number;
}

/** How often each id is drawn, compared with the others. */
export type Weights = readonly (readonly [id: string, weight: number])[];

export interface ZoneDef {
  readonly id: string;
  readonly name: string;
  /** The first and the last column and row that belong to the zone. */
  readonly rect: readonly [x0: number, z0: number, x1: number, z1: number];
  readonly level: number;
  /** How many monsters the zone keeps. */
  readonly count: number;
  readonly mobs: Weights;
  /** Whether the zone is a town, which monsters don't enter. */
  readonly safe?: boolean;
}

export interface DungeonDef {
  readonly id: string;
  readonly name: string;
  /** The id of the dungeon's own level. */
  readonly level: string;
  /** The level that has the dungeon's door. */
  readonly from: string;
  /** A place near the door. A hero who leaves the dungeon arrives at x + 1 and z - 1.5, which has to be right before
   * the door. */
  readonly entrance: readonly [x: number, z: number];
  /** The level of the monsters. */
  readonly mlevel: number;
  /** How many monsters the dungeon has when the hero enters. */
  readonly count: number;
  readonly mobs: Weights;
  readonly boss: string;
  /** The quest that begins when the hero enters. */
  readonly quest?: string;
}

export interface NpcDef {
  readonly name: string;
  readonly sheet: string;
  readonly lines: readonly string[];
  /** What the character says in place of `lines` once the story has ended. */
  readonly afterwards?: readonly string[];
  readonly role?: "shop" | "smith" | "baker" | "healer" | "stash";
}

export interface QuestGoal {
  readonly type: "kill" | "boss" | "collect" | "talk" | "bring" | "reach";
  /** The id of a monster, quest item, character or item, or the name of a waypoint. */
  readonly target: string;
  /** How many are needed. */
  readonly n: number;
  /** The monsters that drop the quest items to collect. */
  readonly from?: readonly string[];
}

export interface QuestReward {
  readonly xp?: number;
  readonly gold?: number;
  readonly potions?: number;
  readonly item?: "unique" | "rare" | "magic";
  /** The character who joins the hero. From then on the monster of the same id follows him. */
  readonly ally?: string;
  /** The group of the level's blocks that is the gate to open. */
  readonly opens?: string;
  /** Whether the quest ends the story. */
  readonly ending?: boolean;
}

export interface RpgQuest {
  readonly id: string;
  readonly name: string;
  readonly desc: string;
  readonly act: number;
  readonly giver: string;
  /** The character who receives the result, if that isn't the giver. */
  readonly turnin?: string;
  /** The quest that has to be done first. */
  readonly requires?: string;
  /** The dungeon to which the quest belongs. Entering it accepts the quest. */
  readonly dungeon?: string;
  readonly goal: QuestGoal;
  readonly reward: QuestReward;
  /** What the giver says when offering the quest, while it is active, and at its end. */
  readonly offer: readonly string[];
  readonly progress: readonly string[];
  readonly done: readonly string[];
}

export interface DifficultyDef {
  readonly name: string;
  /** Added to the level of each monster. */
  readonly lvl: number;
  /** The factor of the monsters' life. */
  readonly hp: number;
  /** The factor of the monsters' damage. */
  readonly dmg: number;
  /** The factor of the experience that the hero gains. */
  readonly xp: number;
  /** The factor of the gold that the hero finds. */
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
  /** How many potions of each kind the belt holds. */
  readonly potionMax: number;
  /** The share of the full life that a potion heals. */
  readonly potionHeal: number;
  /** The share of the full resource that a potion restores. */
  readonly potionMana: number;
  /** Seconds until a zone with too few monsters is refilled. */
  readonly respawnTime: number;
  /** The share of the hero's gold that a death costs. */
  readonly deathGoldLoss: number;
}

export interface RpgData {
  /** The table holds at least one class. */
  readonly classes: Table<ClassDef>;
  readonly skills: Table<RpgSkill>;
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
  readonly quests: readonly RpgQuest[];
  readonly difficulties: readonly [DifficultyDef, ...DifficultyDef[]];
  readonly story: { readonly intro: readonly StoryPage[]; readonly ending: readonly StoryPage[] };
  readonly rules: RpgRules;
}
