// What the host hands to the overlay to be shown.
import type { ColorChannel } from "../level/constants";
import type { SaveSummary } from "./progress";

/** A chosen button: a plain word, "bind:<device>:<action>", "<kind>:<argument>", or a level's index. */
export type MenuAction = string;

/** Texts for the ways out of play, where they don't lead where they usually do. */
export interface WaysOut {
  /** In the place of "Restart level"; null when nothing stands there. */
  readonly retry?: string | null;
  /** Where one comes from a level behind a door. */
  readonly home?: string;
  /** In the place of "Next level". */
  readonly next?: string;
}

export interface LevelListEntry {
  /** Place in the campaign, from 0. */
  index: number;
  /** Not translated yet. */
  name: string;
  /** Translated. */
  region?: string | null;
  locked: boolean;
  done: boolean;
  percent?: number;
  stars: number;
  starsTotal: number;
}

export interface SaveInfo extends SaveSummary {
  /** False when the campaign has no stars. */
  hasStars: boolean;
  levelsTotal: number;
  achievementsTotal: number;
}

/** Texts as they are shown. Without one there is no box for crystals, falls and stars. */
export interface CompleteStats {
  time: string;
  crystals: string;
  hits: string;
  falls: string;
  stars: string;
  percent: string;
  /** What a mode calls them where the screen's own words don't fit. */
  labels?: Partial<Record<"time" | "crystals" | "hits" | "falls" | "percent", string>>;
  /** A mode's own heading, and the line below it, for a level that no other follows. */
  ending?: { readonly title: string; readonly text: string };
}

export interface AchievementView {
  name: string;
  description: string;
  /** Art key or emoji. */
  icon: string;
  hidden?: boolean;
  unlocked: boolean;
}

export interface HudStat {
  id: string;
  /** A text, or "img:<art key>". */
  icon: string;
  value: string;
  /** 0 to 1. */
  bar?: number;
  /** Place on the bar that it has to reach. */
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
  /** More lines follow. */
  more: boolean;
  /** Pixels of the window: the dialog becomes a balloon there. */
  at?: ScreenPoint | null;
}

export interface MapInfo {
  /** From 1. */
  n: number;
  name: string;
  locked: boolean;
  done: boolean;
  percent: number;
  stars: number;
  starsTotal: number;
  /** "m:ss" */
  bestTime?: string | null;
  /** Colours that the level needs. */
  crystals: readonly ColorChannel[];
  region?: string | null;
}

export interface MapLabel {
  /** Pixels of the container. */
  x: number;
  y: number;
  n: number;
  locked: boolean;
  stars: number;
  starsTotal: number;
  selected: boolean;
  isNew: boolean;
}
