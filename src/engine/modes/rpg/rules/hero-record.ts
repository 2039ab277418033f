// The hero as he is kept, and what his things and points make of him.
import type { Attribute, Attributes, Range, Slot } from "./data";
import type { RpgItem } from "./items";

/** A reward that lies where he left it. Without an item it is gold. */
export interface EarnedThing {
  x: number;
  z: number;
  item: RpgItem | null;
  gold: number;
}

export interface QuestProgress {
  s: "active" | "ready" | "done";
  n: number;
}

/** Saves outlive code: the names of these fields stay. */
export interface RpgHero {
  id: string;
  name: string;
  cls: string;
  level: number;
  xp: number;
  gold: number;
  add: Attributes;
  statPts: number;
  skillPts: number;
  ranks: Record<string, number>;
  /** The skill on the right button. */
  rmb: string;
  /** The player's choice for the keys 1 to 4. */
  bar?: string[];
  equip: Partial<Record<Slot, RpgItem>>;
  inv: (RpgItem | null)[];
  stash: (RpgItem | null)[];
  belt: { hp: number; mp: number };
  scrolls: number;
  quests: Record<string, QuestProgress>;
  /** Names of the waypoints he has found. */
  wps: string[];
  /** [0, 0] is none. */
  pos: [x: number, z: number];
  diff: number;
  /** What he has seen of each level: the walk grid's width, and the packed cells. */
  fog: Record<string, { w: number; b: string }>;
  /** The valley's seen cells in saves from before there were dungeons. */
  explored: string;
  exploredW?: number;
  where?: string;
  dungeons?: Record<string, { done?: boolean; chest?: boolean }>;
  /** What he has earned and not picked up yet, by the level where it lies. */
  earned?: Record<string, EarnedThing[]>;
  kills: number;
  deaths: number;
  /** He lies dead, and has not paid for it yet. */
  fallen?: boolean;
  time: number;
  ally: boolean;
  ended: boolean;
  /** The ending's pages are still to be shown. */
  untold?: boolean;
  /** He has finished a dungeon's quest and not come out since. */
  victor?: boolean;
  introSeen: boolean;
  created: number;
  last: number;
}

export interface HeroStats extends Record<Attribute, number> {
  maxHp: number;
  maxRes: number;
  armor: number;
  /** The weapon's. */
  dmg: Range;
  dmgPct: number;
  crit: number;
  ias: number;
  leech: number;
  ms: number;
  regen: number;
  gold: number;
  skill: number;
  undead: number;
}

/** Nobody yet: what a hero holds before his class gives him anything. */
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
