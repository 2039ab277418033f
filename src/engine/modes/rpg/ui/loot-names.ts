// The names of the items on the ground: which of them show, and where each has room.
import { translate } from "../../../texts/translate";
import { GOLD } from "../rules/colours";
import { itemName, RARITY_COLORS } from "../rules/items";
import { dist } from "../rules/units";
import type { Valley } from "../rules/valley-record";
import type { GroundLoot } from "../rules/world";
import { FONTS, type WorldPen } from "./world-pen";

/** How far from the hero names still show. */
const SIGHT = 16;
/** How many names show at most, unless the player asks for all. */
const MOST_NAMES = 6;
/** For each step of rarity an item counts as this much nearer. */
const RARITY_REACH = 2;

/** A name, with its box in window pixels. */
interface Label {
  readonly text: string;
  readonly colour: string;
  x: number;
  y: number;
  readonly w: number;
  readonly h: number;
}

export class LootNames {
  /** The names that this frame shows. */
  readonly shown = new Map<GroundLoot, Label>();
  /** Whether the player asks for the names of all items. */
  all = false;
  private labels = new WeakMap<GroundLoot, Label>();
  /** The distances of the nearest items, the farthest of them first. */
  private readonly nearest = new Float64Array(MOST_NAMES);
  /** How many items have got their names in this frame. */
  private named = 0;

  constructor(
    private readonly v: Valley,
    private readonly pen: WorldPen,
  ) {}

  /** Has to run when the language or the size of the letters has changed. */
  forget(): void {
    this.labels = new WeakMap();
  }

  draw(hovered: GroundLoot | null): void {
    const { loot } = this.v;
    this.findNearest(loot);
    for (const thing of loot) this.drawName(thing, thing === hovered);
  }

  /** Finds out how near an item has to be for its name to show. More names would hide the fight. */
  private findNearest(loot: readonly GroundLoot[]): void {
    const { nearest } = this;
    this.named = 0;
    nearest.fill(SIGHT);
    if (this.all) return;
    for (const thing of loot) {
      if (!this.hasLabel(thing)) continue;
      const way = this.wayTo(thing);
      // The nearer item takes the place of the farthest one.
      if (way >= nearest[0]) continue;
      nearest[0] = way;
      nearest.sort();
      nearest.reverse();
    }
  }

  /** Gives an item's distance from the hero. Rare items count as nearer. */
  private wayTo(loot: GroundLoot): number {
    return dist(loot, this.v.heroUnit!) - RARITY_REACH * (loot.item?.rarity ?? 0);
  }

  /** Answers whether an item is near enough for its name. Items in a heap are all equally near, so their names are
   * counted too. */
  private isNear(loot: GroundLoot): boolean {
    return this.all || (this.wayTo(loot) <= this.nearest[0] && this.named++ < MOST_NAMES);
  }

  private hasLabel({ item }: GroundLoot): boolean {
    if (this.all || this.v.prefs.labels === "all" || !item) return true;
    return item.rarity > 0 || item.kind !== "equip";
  }

  private drawName(loot: GroundLoot, hovered: boolean): void {
    if (dist(loot, this.v.heroUnit!) > SIGHT) return;
    if (!hovered && !(this.hasLabel(loot) && this.isNear(loot))) return;
    const { pen } = this;
    const { context } = pen;
    const label = this.labels.get(loot) ?? this.makeLabel(loot);
    const { y } = pen.atFree(loot.x, 0.95, loot.z, label.w);
    const x = pen.keepIn(label.w);
    label.x = x - label.w / 2;
    label.y = y - label.h / 2;
    this.stack(label);
    this.shown.set(loot, label);
    context.fillStyle = hovered ? "rgba(60,40,20,.92)" : "rgba(10,6,10,.78)";
    context.fillRect(label.x, label.y, label.w, label.h);
    pen.writeAt(label.text, x, label.y + label.h / 2, label.colour, FONTS.name, false);
  }

  /** Moves a name up until it covers no other name. */
  private stack(label: Label): void {
    let free = false;
    while (!free) {
      free = true;
      for (const other of this.shown.values()) {
        const beside = label.x >= other.x + other.w || other.x >= label.x + label.w;
        if (beside || Math.abs(label.y - other.y) >= label.h) continue;
        label.y = other.y - label.h - 1;
        free = false;
      }
    }
  }

  private makeLabel(loot: GroundLoot): Label {
    const { gold, item, quest } = loot;
    const count = item?.n ?? 1;
    const text = item
      ? itemName(this.v.data, item) + (count > 1 ? ` ×${count}` : "")
      : `${gold} ${translate("ouro")}`;
    const colour = quest ? "#7aff9a" : item ? RARITY_COLORS[item.rarity] : GOLD;
    const { name } = FONTS;
    const label = { text, colour, x: 0, y: 0, w: this.pen.widthOf(text, name) + 10, h: name.size + 4 };
    this.labels.set(loot, label);
    return label;
  }
}
