// The parts of a level definition that the built-in play reads: rules, items, buttons, trade and shops.

export interface ItemDef {
  id: string;
  /** Translated; the id when missing. */
  name?: string;
  start?: number;
  icon?: string;
  /** `false` keeps it off the HUD, "auto" shows it while the player has some. */
  hud?: boolean | "auto";
}

export interface HudButtonDef {
  id: string;
  icon?: string;
  label?: string;
  /** Keyboard code that presses it. */
  key?: string;
  color?: string;
  /** Corner of the screen: "tl", "tr", "bl" or "br". */
  corner?: string;
}

export interface RuleCondition {
  /** An item id, or a game variable that begins with "$". */
  var: string;
  op: string;
  value: number | string;
}

export interface RuleAction {
  type: string;
  [key: string]: unknown;
}

export interface LevelRule {
  when: { type: string; target?: string; key?: string; seconds?: number };
  if?: RuleCondition[];
  do?: RuleAction[];
  /** Runs at most once in a level load. */
  once?: boolean;
  off?: boolean;
}

export interface NpcTrade {
  need?: string;
  needN?: number;
  give?: string;
  giveN?: number;
  /** Only `false` allows the trade again and again. */
  once?: boolean;
  /** Block group that vanishes after the trade. */
  opens?: string;
  leave?: boolean;
  okLines?: string[];
  missLines?: string[];
  doneLines?: string[];
}

export interface ShopItem {
  id: string;
  name: string;
  desc?: string;
  icon?: string;
  price: number;
  /** Weapon level that buying it sets. */
  level?: number;
  max?: number;
  needs?: string;
  stars?: number;
}
