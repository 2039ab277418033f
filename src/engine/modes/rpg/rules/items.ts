// Things to wear, drink, eat and deliver: how they are rolled, called and priced.
import type { Slot } from "./data";

export interface RpgItem {
  uid: string;
  kind: "equip" | "quest" | "scroll" | "potion" | "food";
  /** A weapon, armour, consumable or quest item of the design data. */
  base: string;
  slot?: Slot;
  rarity: 0 | 1 | 2 | 3;
  ilvl: number;
  /** The level that it takes to use it. */
  req: number;
  stats: Record<string, number>;
  affixes?: string[];
  /** Places of the two words of its name. */
  rare?: [prefix: number, suffix: number];
  unique?: string;
  dmg?: [min: number, max: number];
  armor?: number;
  /** How many, of what stacks; missing for one. */
  n?: number;
}
