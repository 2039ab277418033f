// Items of all kinds: how they are rolled, named and priced.
import { anyOf, type Rng } from "../../../core/random";
import { translate } from "../../../texts/translate";
import type { BaseDef, ConsumableDef, QuestItemDef, RpgData, Slot, UniqueDef, Weights } from "./data";

export type Rarity = 0 | 1 | 2 | 3;

export interface RpgItem {
  uid: string;
  kind: "equip" | "quest" | "scroll" | "potion" | "food";
  /** The id of a weapon, armour, consumable or quest item in the design data. */
  base: string;
  slot?: Slot;
  rarity: Rarity;
  /** The item's own level. It decides how strong the item is. */
  ilvl: number;
  /** The hero's level from which he can use the item. */
  req: number;
  stats: Record<string, number>;
  /** The ids of its affixes. The first one is part of its name. */
  affixes?: string[];
  /** The two words of a rare item's name, as places in their lists. */
  rare?: [prefix: number, suffix: number];
  /** The id of a legendary item in the design data. */
  unique?: string;
  dmg?: [min: number, max: number];
  armor?: number;
  /** The size of a stack. It is missing for a single item. */
  n?: number;
}

/** What it takes to create items: the design data and a source of chance. A valley has both. */
export interface ItemSource {
  readonly data: RpgData;
  readonly random: Rng;
}

interface RollOptions {
  /** Multiplies the odds of the better rarities. */
  luck?: number;
  minRarity?: Rarity;
  slot?: Slot;
  /** How many of the item's levels come from the difficulty. They make it better, but no harder to wear. */
  bonus?: number;
  /** The class whose equipment is rolled more often. */
  cls?: string;
  /** Whether only equipment that the class can use is rolled. */
  wearable?: boolean;
  /** Legendary items that are rolled only when no others are left. */
  owned?: readonly (string | undefined)[];
}

export const SLOT_LABELS: Readonly<Record<Slot, string>> = {
  arma: "Arma",
  cabeca: "Cabeça",
  corpo: "Corpo",
  maos: "Mãos",
  pes: "Pés",
  anel: "Anel",
  amuleto: "Amuleto",
};

/** The names of the rarities, as text keys. */
export const RARITY_NAMES = ["Comum", "Mágico", "Raro", "Lendário"] as const;
export const RARITY_COLORS = ["#e8e2d4", "#6a8cff", "#ffd84a", "#ff8a2a"] as const;

const RARE_PREFIXES = [
  "Garra",
  "Presa",
  "Sombra",
  "Brasa",
  "Trovão",
  "Espinho",
  "Lua",
  "Raiz",
  "Cinza",
  "Juba",
] as const;
const RARE_SUFFIXES = [
  "Faminta",
  "Sangrenta",
  "do Celeiro",
  "Silenciosa",
  "Eterna",
  "do Brejo",
  "Roedora",
  "Torta",
  "Uivante",
  "de Queijo",
] as const;

/** The odds that a roll with luck 1 gives at least this rarity, best first. */
const RARITY_ODDS = [
  [3, 0.015],
  [2, 0.1],
  [1, 0.38],
] as const;

export function randRange(random: Rng, a: number, b: number): number {
  return a + random() * (b - a);
}

/** Gives a whole number from `a` to `b`, both included. */
export function randInt(random: Rng, a: number, b: number): number {
  return a + Math.floor(random() * (b - a + 1));
}

/** Draws an id by its weight. An empty list gives none. */
export function pickWeighted(random: Rng, weights: Weights): string | undefined {
  let left = random() * weights.reduce((sum, [, weight]) => sum + weight, 0);
  for (const [id, weight] of weights) {
    left -= weight;
    if (left < 0) return id;
  }
  return weights.at(-1)?.[0];
}

function newUid(random: Rng): string {
  const part = () => Math.floor(random() * 36 ** 6).toString(36);
  return part() + part();
}

function baseOf(data: RpgData, id: string): BaseDef | undefined {
  return data.weapons.get(id) ?? data.armors.get(id);
}

/** Gives the base of a weapon, armour or jewel. Other items have none, nor has an item whose base the data no longer
 * knows. */
export function itemBase(data: RpgData, item: RpgItem): BaseDef | undefined {
  return item.kind === "equip" ? baseOf(data, item.base) : undefined;
}

/** Gives the base of a consumable or quest item. */
export function stackBase(data: RpgData, { base }: RpgItem): ConsumableDef | QuestItemDef | undefined {
  return data.consumables.get(base) ?? data.questItems.get(base);
}

/** Answers whether a class can use items of this base. */
export function usableBy({ cls }: BaseDef, classId: string | undefined): boolean {
  return !cls || classId === undefined || cls.includes(classId);
}

/** Gives the hero's level from which he can wear an item of this level. The `bonus` levels that the difficulty has
 * added don't count. */
export function levelNeeded(level: number, bonus = 0): number {
  return Math.max(1, level - bonus - 2);
}

/** Rolls a weapon, armour or jewel of this level. */
export function randomItem(from: ItemSource, level: number, options: RollOptions = {}): RpgItem {
  const { random } = from;
  const rarity = rollRarity(random, options);
  if (rarity === 3) {
    const unique = pickUnique(from, level, options);
    if (unique) return uniqueItem(from, unique, level);
  }
  const [id, base] = pickBase(from, options);
  const req = levelNeeded(level, options.bonus);
  const item = newEquip(from, id, base, Math.min(2, rarity) as Rarity, level, req);
  item.affixes = [];
  if (item.rarity > 0) addAffixes(from, item, base.slot, randInt(random, 1, 2) + (item.rarity === 2 ? 2 : 0));
  if (item.rarity === 2) {
    item.rare = [randInt(random, 0, RARE_PREFIXES.length - 1), randInt(random, 0, RARE_SUFFIXES.length - 1)];
  }
  return item;
}

function rollRarity(random: Rng, { luck = 1, minRarity = 0 }: RollOptions): Rarity {
  const roll = random();
  const rarity = RARITY_ODDS.find(([, odds]) => roll < odds * luck)?.[0] ?? 0;
  return Math.max(rarity, minRarity) as Rarity;
}

function pickUnique(
  { data, random }: ItemSource,
  level: number,
  { slot, cls, wearable, owned = [] }: RollOptions,
): UniqueDef | undefined {
  const found = data.uniques.filter(
    ({ base, lvl }) => lvl <= level + 4 && (!slot || baseOf(data, base)?.slot === slot),
  );
  if (found.length === 0) return undefined;
  const usable = found.filter(({ base }) => usableBy(baseOf(data, base)!, cls));
  const drawn = usable.length > 0 && (wearable || random() < 0.7) ? usable : found;
  const fresh = drawn.filter(({ id }) => !owned.includes(id));
  return anyOf(fresh.length > 0 ? fresh : drawn, random);
}

function pickBase({ data, random }: ItemSource, { slot, cls, wearable }: RollOptions): [string, BaseDef] {
  const weapons = [...data.weapons];
  const armors = [...data.armors];
  if (slot) {
    const all = [...weapons, ...armors];
    const fitting = all.filter(([, base]) => base.slot === slot);
    return anyOf(fitting.length > 0 ? fitting : all, random);
  }
  if (armors.length > 0 && random() >= 0.4) return anyOf(armors, random);
  const usable = cls === undefined ? [] : weapons.filter(([, base]) => usableBy(base, cls));
  return anyOf(usable.length > 0 && (wearable || random() < 0.75) ? usable : weapons, random);
}

function newEquip(
  { random }: ItemSource,
  id: string,
  base: BaseDef,
  rarity: Rarity,
  level: number,
  req: number,
): RpgItem {
  const item: RpgItem = {
    uid: newUid(random),
    kind: "equip",
    base: id,
    slot: base.slot,
    rarity,
    ilvl: level,
    req,
    stats: {},
  };
  applyBaseStats(item, base, level);
  return item;
}

function applyBaseStats(item: RpgItem, base: BaseDef, level: number): void {
  if (base.dmg) {
    const growth = 1 + 0.13 * level;
    item.dmg = [Math.round(base.dmg[0] * growth), Math.round(base.dmg[1] * growth)];
  }
  if (base.armor !== undefined) item.armor = Math.round(base.armor * (1 + 0.16 * level));
  const { des, ene, mana, ms, skill } = base;
  for (const [stat, value] of Object.entries({ ene, des, skill, ms, res: mana }))
    addStat(item, stat, value ?? 0);
}

function addStat({ stats }: RpgItem, stat: string, value: number): void {
  if (value !== 0) stats[stat] = (stats[stat] ?? 0) + value;
}

function addAffixes({ data, random }: ItemSource, item: RpgItem, slot: Slot, count: number): void {
  const pool = data.affixes.filter(
    ({ minLvl = 0, slots }) => (!slots || slots.includes(slot)) && minLvl <= item.ilvl,
  );
  for (let left = count; left > 0 && pool.length > 0; left--) {
    const affix = pool.splice(randInt(random, 0, pool.length - 1), 1)[0];
    item.affixes!.push(affix.id);
    addStat(item, affix.stat, rollAffix(random, affix.min, affix.max, item.ilvl, affix.pct ?? false));
  }
}

function rollAffix(random: Rng, min: number, max: number, level: number, pct: boolean): number {
  const share = Math.min(1, 0.25 + level / 24) * randRange(random, 0.55, 1);
  const value = min + (max - min) * share;
  return pct ? Math.round(value * 100) / 100 : Math.max(1, Math.round(value));
}

/** Creates a legendary item. It has at least its own level. */
export function uniqueItem(from: ItemSource, unique: UniqueDef, level: number): RpgItem {
  const base = baseOf(from.data, unique.base)!;
  const item = newEquip(from, unique.base, base, 3, Math.max(level, unique.lvl), unique.lvl);
  item.unique = unique.id;
  if (item.dmg) item.dmg = [Math.round(item.dmg[0] * 1.25), Math.round(item.dmg[1] * 1.3)];
  for (const [stat, value] of Object.entries(unique.stats)) addStat(item, stat, value);
  return item;
}

/** Creates a common weapon, armour or jewel. The data has to know the base. */
export function basicEquip(from: ItemSource, id: string, level = 1): RpgItem {
  return newEquip(from, id, baseOf(from.data, id)!, 0, level, 1);
}

/** Creates a stack of `n` potions, scrolls, food or quest items. */
export function stackItem({ data, random }: ItemSource, id: string, n = 1): RpgItem {
  return {
    uid: newUid(random),
    kind: stackKind(data, id),
    base: id,
    rarity: 0,
    ilvl: 1,
    req: 1,
    stats: {},
    n,
  };
}

function stackKind(data: RpgData, id: string): RpgItem["kind"] {
  if (data.questItems.has(id)) return "quest";
  if (id === "portal") return "scroll";
  return id.startsWith("pocao") ? "potion" : "food";
}

export function itemIcon(data: RpgData, item: RpgItem): string {
  return (itemBase(data, item) ?? stackBase(data, item))?.icon ?? "it_ouro";
}

export function itemName(data: RpgData, item: RpgItem): string {
  if (item.kind !== "equip") return translate(stackBase(data, item)?.name ?? item.base);
  const baseName = translate(baseOf(data, item.base)?.name ?? item.base);
  if (item.unique) {
    const unique = data.uniques.find(({ id }) => id === item.unique);
    return unique ? translate(unique.name) : baseName;
  }
  if (item.rare) {
    const [prefix, suffix] = item.rare;
    return `${translate(RARE_PREFIXES[prefix] ?? "")} ${translate(RARE_SUFFIXES[suffix] ?? "")}`.trim();
  }
  const affix = data.affixes.find(({ id }) => id === item.affixes?.[0]);
  return affix ? `${baseName} ${translate(affix.name)}`.trim() : baseName;
}

/** Gives what a shop asks for an item, or with `selling` what it pays. */
export function itemPrice(data: RpgData, item: RpgItem, selling = false): number {
  if (item.kind !== "equip") {
    const price = data.consumables.get(item.base)?.price ?? 0;
    return Math.round(price * (selling ? 0.3 : 1)) * (item.n ?? 1);
  }
  const price = Math.round(
    (12 + 7 * item.ilvl) * (1 + 1.6 * item.rarity) + 2 * (item.dmg?.[1] ?? 0) + 1.5 * (item.armor ?? 0),
  );
  return selling ? Math.max(1, Math.round(price * 0.25)) : price;
}

/** Describes a stat, for example "+3 Strength". A stat that no affix describes gives "". */
export function statText({ affixes }: RpgData, stat: string, value: number): string {
  const affix = affixes.findLast((each) => each.stat === stat);
  return affix ? translate(affix.fmt, { v: affix.pct ? Math.round(value * 100) : value }) : "";
}
