// The checks that each entry of the design data has to pass.
import { amount, type Check, fields, like, listOf, oneOf, tableOf, whole } from "../../../core/checks";
import {
  type AffixDef,
  type BaseDef,
  type BossDef,
  type ClassDef,
  type ConsumableDef,
  type DifficultyDef,
  type DungeonDef,
  ELEMENT_COLORS,
  type Element,
  EQUIP_SLOTS,
  type MonsterDef,
  type NpcDef,
  type QuestGoal,
  type QuestItemDef,
  type QuestReward,
  type Range,
  type ResourceDef,
  type RpgData,
  type RpgQuest,
  type RpgRules,
  type RpgSkill,
  SKILL_KINDS,
  type StoryPage,
  type Table,
  type UniqueDef,
  type Weights,
  type ZoneDef,
} from "./data";
import { entry, numbers } from "./entry-check";

function atLeastOne<T>(list: Check<T[]>): Check<[T, ...T[]]> {
  return (value, report, place) => {
    const read = list(value, report, place);
    return read && read.length > 0 ? (read as [T, ...T[]]) : undefined;
  };
}

const text = like("");
const yes = like(false);
const positive = amount(0, 0);
const texts = listOf(text);
const range = numbers<Range>([0, 0]);
const element = oneOf(Object.keys(ELEMENT_COLORS) as [Element, ...Element[]]);
const slot = oneOf(EQUIP_SLOTS);
const weight: Check<Weights[number]> = (value) =>
  Array.isArray(value) && typeof value[0] === "string" && typeof value[1] === "number" && value[1] > 0
    ? [value[0], value[1]]
    : undefined;

const attributes = fields({ for: 0, des: 0, vit: 0, ene: 0 });
const resource = entry<ResourceDef>(
  { name: "", color: "#4a7ae8", max: 50, regen: 3, start: true },
  { perHit: positive },
);
const classDef: Check<ClassDef> = fields<ClassDef>(
  {
    name: "",
    role: "",
    desc: "",
    sheet: "",
    base: { for: 8, des: 8, vit: 8, ene: 8 },
    main: "for",
    hp: 40,
    hpLvl: 8,
    resource: { name: "", color: "#4a7ae8", max: 50, regen: 3, start: true },
    skills: [""],
    start: "",
    range: 1.5,
  },
  {
    base: attributes,
    main: oneOf(["for", "des", "vit", "ene"]),
    resource,
    skills: atLeastOne(texts),
  },
);
const skillDef = entry<RpgSkill>(
  { name: "", desc: "", icon: "", unlock: 1, kind: "melee", cost: 0, cd: 1 },
  {
    range: positive,
    el: element,
    dmg: range,
    weapon: positive,
    arc: positive,
    gain: positive,
    count: whole(1, 1),
    spread: positive,
    arrow: yes,
    color: text,
    speed: positive,
    pierce: yes,
    jumps: whole(0),
    radius: positive,
    stun: positive,
    dur: positive,
    slow: amount(0, 0, 1),
    delay: positive,
    burn: positive,
    tick: amount(0.5, 0.05),
    mob: text,
    buff: fields({ dmg: 0, armor: 0 }),
    amp: positive,
    leech: positive,
    explode: positive,
  },
  { kind: oneOf(SKILL_KINDS) },
);
const baseDef = entry<BaseDef>(
  { name: "", icon: "", slot: "arma" },
  {
    dmg: range,
    armor: positive,
    cls: texts,
    speed: positive,
    undead: positive,
    ene: positive,
    des: positive,
    skill: positive,
    ms: positive,
    mana: positive,
  },
  { slot },
);
const uniqueDef: Check<UniqueDef> = fields(
  { id: "", name: "", base: "", lvl: 1, stats: {}, lore: "" },
  { stats: tableOf(amount(0)) },
);
const affixDef = entry<AffixDef>(
  { id: "", name: "", stat: "", min: 0, max: 0, fmt: "" },
  { pct: yes, slots: listOf(slot), minLvl: positive },
);
const consumableDef = entry<ConsumableDef>(
  { name: "", desc: "", icon: "", price: 0 },
  { heal: positive, mana: positive, time: amount(5, 0.1) },
);
const questItemDef: Check<QuestItemDef> = fields({ name: "", desc: "", icon: "" });
const monsterDef = entry<MonsterDef>(
  { name: "", sheet: "", h: 1.5, hp: 20, dmg: [1, 2], speed: 2.5, range: 1, cd: 1.3, xp: 5 },
  {
    ai: text,
    aggro: positive,
    chase: positive,
    flee: amount(0, 0, 1),
    proj: text,
    el: element,
    boss: yes,
    skill: oneOf(["dash", "nova", "summon", "all"]),
    summon: text,
    undead: yes,
    dummy: yes,
  },
  { dmg: range, hp: amount(20, 1) },
);
const bossDef: Check<BossDef> = fields<BossDef>({ mob: "", pos: [0, 0], level: 1 }, { pos: range });
const zoneDef = entry<ZoneDef>(
  { id: "", name: "", rect: [0, 0, 0, 0], level: 1, count: 0, mobs: [] },
  { safe: yes },
  { rect: numbers<ZoneDef["rect"]>([0, 0, 0, 0]), mobs: listOf(weight) },
);
const dungeonDef = entry<DungeonDef>(
  { id: "", name: "", level: "", from: "", entrance: [0, 0], mlevel: 1, count: 0, mobs: [], boss: "" },
  { quest: text },
  { entrance: range, mobs: listOf(weight) },
);
const npcDef = entry<NpcDef>(
  { name: "", sheet: "", lines: [] },
  { afterwards: texts, role: oneOf(["shop", "smith", "baker", "healer", "stash"]) },
  { lines: texts },
);
const goal = entry<QuestGoal>(
  { type: "kill", target: "", n: 1 },
  { from: texts },
  { type: oneOf(["kill", "boss", "collect", "talk", "bring", "reach"]), n: whole(1, 1) },
);
const reward = entry<QuestReward>(
  {},
  {
    xp: positive,
    gold: positive,
    potions: positive,
    item: (value) => (value === "unique" || value === "rare" ? value : "magic"),
    ally: text,
    opens: text,
    ending: yes,
  },
);
const questDef = entry<RpgQuest>(
  {
    id: "",
    name: "",
    desc: "",
    act: 1,
    giver: "",
    goal: { type: "kill", target: "", n: 1 },
    reward: {},
    offer: [],
    progress: [],
    done: [],
  },
  { turnin: text, requires: text, dungeon: text },
  { goal, reward, offer: texts, progress: texts, done: texts },
);
const NORMAL: DifficultyDef = { name: "Normal", lvl: 0, hp: 1, dmg: 1, xp: 1, gold: 1 };
const pages = listOf<StoryPage>(fields({ title: "", text: "" }));
/** The rules for data that doesn't set its own. */
const RULES: RpgRules = {
  invCols: 8,
  invRows: 4,
  stashCols: 8,
  stashRows: 5,
  maxLevel: 30,
  statPerLevel: 4,
  skillPerLevel: 1,
  maxRank: 10,
  potionMax: 8,
  potionHeal: 0.45,
  potionMana: 0.5,
  respawnTime: 40,
  deathGoldLoss: 0.1,
};
const side = whole(8, 1, 20);

/** The design data as its file has it: tables are plain objects, and nobody has checked yet whether the ids in it
 * exist. */
export type WrittenData = {
  readonly [K in keyof RpgData]: RpgData[K] extends Table<infer E> ? Record<string, E> : RpgData[K];
};

export const DATA_CHECK: Check<WrittenData> = fields<WrittenData>(
  {
    classes: {},
    skills: {},
    weapons: {},
    armors: {},
    uniques: [],
    affixes: [],
    consumables: {},
    questItems: {},
    monsters: {},
    bosses: [],
    zones: [],
    dungeons: [],
    npcs: {},
    quests: [],
    difficulties: [NORMAL],
    story: { intro: [], ending: [] },
    rules: RULES,
  },
  {
    classes: tableOf(classDef),
    skills: tableOf(skillDef),
    weapons: tableOf(baseDef),
    armors: tableOf(baseDef),
    uniques: listOf(uniqueDef),
    affixes: listOf(affixDef),
    consumables: tableOf(consumableDef),
    questItems: tableOf(questItemDef),
    monsters: tableOf(monsterDef),
    bosses: listOf(bossDef),
    zones: listOf(zoneDef),
    dungeons: listOf(dungeonDef),
    npcs: tableOf(npcDef),
    quests: listOf(questDef),
    difficulties: atLeastOne(listOf(fields(NORMAL))),
    story: fields<RpgData["story"]>({ intro: [], ending: [] }, { intro: pages, ending: pages }),
    rules: fields(RULES, {
      invCols: side,
      invRows: side,
      stashCols: side,
      stashRows: side,
      maxLevel: whole(RULES.maxLevel, 1),
    }),
  },
);
