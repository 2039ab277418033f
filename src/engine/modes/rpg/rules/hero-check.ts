// The check of a stored hero. Ids that the design data no longer knows stay in his record, and values of the wrong
// type take their defaults.
import { amount, type Check, fields, like, listOf, oneOf, tableOf, whole } from "../../../core/checks";
import { EQUIP_SLOTS } from "./data";
import { entry, numbers } from "./entry-check";
import { blankHero, type EarnedThing, type QuestProgress, type RpgHero } from "./hero-record";
import type { RpgItem } from "./items";

const count = amount(0, 0);
const text = like("");
const texts = listOf(text);
const named: Check<string> = (value) => (typeof value === "string" && value !== "" ? value : undefined);

const item = entry<RpgItem>(
  { uid: "", kind: "food", base: "", rarity: 0, ilvl: 1, req: 1, stats: {} },
  {
    slot: oneOf(EQUIP_SLOTS),
    affixes: texts,
    rare: numbers<[number, number]>([0, 0]),
    unique: text,
    dmg: numbers<[number, number]>([1, 3]),
    armor: count,
    n: whole(1, 1),
  },
  {
    kind: oneOf(["food", "equip", "quest", "scroll", "potion"]),
    rarity: oneOf([0, 1, 2, 3]),
    stats: tableOf(amount(0)),
  },
);
const cell: Check<RpgItem | null> = (value, report, place) =>
  value === null ? null : item(value, report, place);
const cells = listOf(cell);
const earned = listOf<EarnedThing>(
  fields<EarnedThing>({ x: 0, z: 0, item: null, gold: 0 }, { item: cell, gold: count }),
);
const progress: Check<QuestProgress> = fields<QuestProgress>(
  { s: "active", n: 0 },
  { s: oneOf(["active", "ready", "done"]), n: count },
);

const hero = entry<RpgHero>(
  blankHero(),
  {
    bar: texts,
    exploredW: count,
    where: text,
    fallen: like(false),
    untold: like(false),
    victor: like(false),
    earned: tableOf(earned),
    dungeons: tableOf(
      entry<{ done?: boolean; chest?: boolean }>({}, { done: like(false), chest: like(false) }),
    ),
  },
  {
    level: whole(1, 1),
    gold: count,
    ranks: tableOf(count),
    equip: tableOf(item) as Check<RpgHero["equip"]>,
    inv: cells,
    stash: cells,
    quests: tableOf(progress),
    wps: texts,
    pos: numbers<RpgHero["pos"]>([0, 0]),
    diff: whole(0),
    fog: tableOf(fields({ w: 0, b: "" })),
  },
);

/** The stored list of heroes. A hero without an id or a class can't be played and is left out. */
export const HEROES_CHECK: Check<RpgHero[]> = listOf((value, report, place) => {
  const read = hero(value, report, place);
  return read && named(read.id, report, place) && named(read.cls, report, place) ? read : undefined;
});
