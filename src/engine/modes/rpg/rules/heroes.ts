// The hero as he is kept, and what his class, points and things make of him.
import type { Attribute, Attributes, Range, Slot } from "./data";
import type { RpgItem } from "./items";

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
  kills: number;
  deaths: number;
  time: number;
  ally: boolean;
  ended: boolean;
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
