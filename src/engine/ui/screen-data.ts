// The data that the host hands to the overlay.
import type { ColorChannel } from "../level/constants";
import type { SaveSummary } from "./progress";

/** What a button does: a plain word, "bind:<device>:<action>", "<kind>:<argument>", or the index of a level. */
export type MenuAction = string;

/** Texts for the buttons that leave play, if these lead elsewhere than usual. */
export interface WaysOut {
  /** The text in place of "Restart level", or null to hide that button. */
  readonly retry?: string | null;
  /** The text of the way home from a level behind a door. */
  readonly home?: string;
  /** The text in place of "Next level". */
  readonly next?: string;
}

export interface LevelListEntry {
  /** The level's place in the campaign, from 0. */
  index: number;
  /** The name before translation. */
  name: string;
  /** The translated name of the region. */
  region?: string | null;
  locked: boolean;
  done: boolean;
  percent?: number;
  stars: number;
  starsTotal: number;
}

export interface SaveInfo extends SaveSummary {
  /** False if the campaign has no stars. */
  hasStars: boolean;
  levelsTotal: number;
  achievementsTotal: number;
}

/** The translated texts of the results card. Crystals, falls and stars have a box only if their text isn't empty. */
export interface CompleteStats {
  time: string;
  crystals: string;
  hits: string;
  falls: string;
  stars: string;
  percent: string;
  /** A mode's own names for the boxes, where the usual ones don't fit. */
  labels?: Partial<Record<"time" | "crystals" | "hits" | "falls" | "percent", string>>;
  /** A mode's own heading and the line below it, for the last level. */
  ending?: { readonly title: string; readonly text: string };
}

export interface AchievementView {
  name: string;
  description: string;
  /** The name of a picture, or an emoji. */
  icon: string;
  hidden?: boolean;
  unlocked: boolean;
}

export interface HudStat {
  id: string;
  /** A text, or "img:" and the name of a picture. */
  icon: string;
  value: string;
  /** The filled share of the bar, from 0 to 1. */
  bar?: number;
  /** The place on the bar that must be reached, from 0 to 1. */
  mark?: number;
  color?: string;
  warn?: boolean;
}

export interface HudParts {
  gems: boolean;
  hearts: boolean;
  compass: boolean;
}

export interface ScreenPoint {
  x: number;
  y: number;
}

export interface DialogView {
  name?: string;
  text: string;
  /** True if more lines follow. */
  more: boolean;
  /** The place of the speaker's head in window pixels. With it the dialog is a balloon, without it a box. */
  at?: ScreenPoint | null;
}

export interface MapInfo {
  /** The level's number, from 1. */
  n: number;
  name: string;
  locked: boolean;
  done: boolean;
  percent: number;
  stars: number;
  starsTotal: number;
  /** The best time as "m:ss". */
  bestTime?: string | null;
  /** The colours of the crystals that the level needs. */
  crystals: readonly ColorChannel[];
  region?: string | null;
}

export interface MapLabel {
  /** The place in pixels of the page's container. */
  x: number;
  y: number;
  n: number;
  locked: boolean;
  stars: number;
  starsTotal: number;
  selected: boolean;
  isNew: boolean;
}
