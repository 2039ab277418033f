// The hero's record as it is saved, and the stats that follow from it.
import type { Attribute, Attributes, Range, Slot } from "./data";
import type { RpgItem } from "./items";

/** A reward that the hero left on the ground. `item` is null for gold. */
export interface EarnedThing {
  x: number;
  z: number;
  item: RpgItem | null;
  gold: number;
}

export interface QuestProgress {
  s: "active" | "ready" | "done";
  /** How many of the goal's kills, items or visits are done. */
  n: number;
}

/** Saved heroes outlive the code, so the names of these fields must stay. */
export interface RpgHero {
  id: string;
  name: string;
  cls: string;
  level: number;
  xp: number;
  gold: number;
  /** The points that the player has put into each attribute. */
  add: Attributes;
  statPts: number;
  skillPts: number;
  /** The learned ranks by skill id. */
  ranks: Record<string, number>;
  /** The skill on the right mouse button. */
  rmb: string;
  /** The skills that the player has put on the keys 1 to 4. */
  bar?: string[];
  equip: Partial<Record<Slot, RpgItem>>;
  inv: (RpgItem | null)[];
  stash: (RpgItem | null)[];
  /** How many potions of each kind the belt holds. */
  belt: { hp: number; mp: number };
  scrolls: number;
  quests: Record<string, QuestProgress>;
  /** The names of the waypoints that the hero has found. */
  wps: string[];
  /** Where the hero stood when he was saved. [0, 0] stands for no place. */
  pos: [x: number, z: number];
  /** The difficulty, as its place in the data's list. */
  diff: number;
  /** The cells that the hero has seen, by level: the grid's width `w`, and the packed cells `b`. */
  fog: Record<string, { w: number; b: string }>;
  /** The seen cells of the valley in old saves, which knew no other level. */
  explored: string;
  exploredW?: number;
  /** The id of the level in which the hero was saved. */
  where?: string;
  /** What the hero has done in each dungeon: whether it is beaten, and whether its chest is opened. */
  dungeons?: Record<string, { done?: boolean; chest?: boolean }>;
  /** The rewards that the hero has earned but not picked up, by the id of the level in which they lie. */
  earned?: Record<string, EarnedThing[]>;
  kills: number;
  deaths: number;
  /** Whether the hero lies dead and hasn't paid for it yet. */
  fallen?: boolean;
  time: number;
  /** Whether the companion has joined. */
  ally: boolean;
  /** Whether the hero has completed the story on his difficulty. */
  ended: boolean;
  /** Whether the player has still to see the pages of the story's ending. */
  untold?: boolean;
  /** Whether the hero has finished a quest inside a dungeon and hasn't come out yet. */
  victor?: boolean;
  introSeen: boolean;
  /** The times of his creation and of his last save, in milliseconds. */
  created: number;
  last: number;
}

export interface HeroStats extends Record<Attribute, number> {
  maxHp: number;
  /** The most that the resource can hold. */
  maxRes: number;
  armor: number;
  /** The damage of the weapon. */
  dmg: Range;
  /** Extra damage, as a share. */
  dmgPct: number;
  /** The chance of a critical hit, from 0 to 1. */
  crit: number;
  /** Extra attack speed, as a share. */
  ias: number;
  /** The share of his damage that heals the hero. */
  leech: number;
  /** Extra walking speed, as a share. */
  ms: number;
  /** Life that comes back in a second. */
  regen: number;
  /** Extra gold from monsters, as a share. */
  gold: number;
  /** Ranks that items add to each learned skill. */
  skill: number;
  /** The weapon's extra damage against the undead, as a share. */
  undead: number;
}

/** Gives a hero without a name and a class. Fields that a save lacks take their values from here. */
export function blankHero(): RpgHero {
  return {
    id: "",
    name: "",
    cls: "",
    level: 1,
    xp: 0,
    gold: 0,
    add: { for: 0, des: 0, vit: 0, ene: 0 },
    statPts: 0,
    skillPts: 0,
    ranks: {},
    rmb: "",
    equip: {},
    inv: [],
    stash: [],
    belt: { hp: 0, mp: 0 },
    scrolls: 0,
    quests: {},
    wps: [],
    pos: [0, 0],
    diff: 0,
    fog: {},
    explored: "",
    kills: 0,
    deaths: 0,
    time: 0,
    ally: false,
    ended: false,
    introSeen: false,
    created: 0,
    last: 0,
  };
}
