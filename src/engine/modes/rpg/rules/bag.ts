// The hero's bag and belt, and the loot on the ground.
import type { RpgHero } from "./hero-record";
import type { RpgItem } from "./items";
import type { Valley } from "./valley-record";
import type { GroundLoot } from "./world";

/** How loot differs from a plain item: it can be gold, belong to a quest, or come only once. */
export type Dropped = Partial<Pick<GroundLoot, "gold" | "quest" | "earned">>;

export function addLoot(v: Valley, x: number, z: number, item: RpgItem | null, dropped: Dropped = {}): void {
  v.loot.push({ x, z, item, gold: 0, quest: "", ...dropped });
  if (item?.rarity === 3) v.stage.sound("rpg_legendary", "crystal");
}

export function removeLoot({ loot }: Valley, entry: GroundLoot): void {
  const i = loot.indexOf(entry);
  if (i >= 0) loot.splice(i, 1);
}

/** Notes in the hero's record which rewards still lie in this level, so that they are saved with him. */
export function keepEarned({ loot, places }: Valley, hero: RpgHero): void {
  const lying = loot.filter(({ earned }) => earned);
  const { [places.level]: before, ...elsewhere } = hero.earned ?? {};
  if (!before && lying.length === 0) return;
  const here = lying.map(({ gold, item, x, z }) => ({ x, z, item, gold }));
  hero.earned = lying.length > 0 ? { ...elsewhere, [places.level]: here } : elsewhere;
}

/** Lays the rewards that the hero left in this level on the ground again. */
export function layOutEarned({ grid, loot, places }: Valley, { earned }: RpgHero): void {
  for (const thing of earned?.[places.level] ?? []) {
    // The level may have changed since.
    const [x, z] = grid.nearestWalkable(thing.x, thing.z);
    loot.push({ ...thing, x, z, quest: "", earned: true });
  }
}

/** Moves the rewards that the hero has left in any level to this level's start. The next difficulty needs this, since
 * it closes the ways to them. */
export function bringEarned({ grid, places }: Valley, hero: RpgHero): void {
  const all = Object.values(hero.earned ?? {}).flat();
  if (all.length === 0) return;
  hero.earned = {
    [places.level]: all.map((thing, i) => {
      const angle = (i * Math.PI) / 4;
      const far = 1.5 + 0.2 * i;
      const [x, z] = grid.nearestWalkable(
        places.startX + far * Math.cos(angle),
        places.startZ + far * Math.sin(angle),
      );
      return { ...thing, x, z };
    }),
  };
}

/** Lays an item on the ground in front of the hero. */
export function dropItem(v: Valley, item: RpgItem, earned = false): void {
  const { grid, heroUnit } = v;
  if (!heroUnit) return;
  const { facingX, facingZ } = heroUnit.pose;
  const [x, z] = grid.nearestWalkable(heroUnit.x + 0.8 * facingX, heroUnit.z + 0.8 * facingZ);
  addLoot(v, x, z, item, { earned });
}

/** Gives the stack in the bag to which this item can be added, if there is one. */
function stackFor({ inv }: RpgHero, { base, kind }: RpgItem): RpgItem | null | undefined {
  return kind === "equip" ? undefined : inv.find((each) => each?.base === base && each.kind === kind);
}

/** Answers whether the hero could pick this loot up now. */
export function hasRoomFor(v: Valley, { item, quest }: GroundLoot): boolean {
  const { hero } = v;
  if (!item || quest || item.kind === "scroll" || beltRoom(v, item) > 0) return true;
  return hero !== null && (hero.inv.includes(null) || Boolean(stackFor(hero, item)));
}

/** Puts an item into the bag. Answers whether there was room. */
export function addToInv({ hero }: Valley, item: RpgItem): boolean {
  if (!hero) return false;
  const stack = stackFor(hero, item);
  if (stack) {
    stack.n = (stack.n ?? 1) + (item.n ?? 1);
    return true;
  }
  const free = hero.inv.indexOf(null);
  if (free < 0) return false;
  hero.inv[free] = item;
  return true;
}

/** Counts the items of this base in the bag. */
export function bringCount({ hero }: Valley, base: string): number {
  let count = 0;
  for (const item of hero?.inv ?? []) if (item?.base === base) count += item.n ?? 1;
  return count;
}

/** Takes this many items of this base out of the bag. */
export function takeItems({ hero }: Valley, base: string, count: number): void {
  if (!hero) return;
  let left = count;
  for (const item of hero.inv) {
    if (left <= 0) return;
    if (item?.base !== base) continue;
    const taken = Math.min(left, item.n ?? 1);
    takeFrom(hero, item, taken);
    left -= taken;
  }
}

/** Takes some items off one stack in the bag. An empty stack frees its cell. */
export function takeFrom({ inv }: RpgHero, item: RpgItem, count: number): void {
  item.n = (item.n ?? 1) - count;
  const cell = inv.indexOf(item);
  if (item.n <= 0 && cell >= 0) inv[cell] = null;
}

/** Names the belt's pocket for a potion: "hp" for life, "mp" for the class's resource. */
export function pocketOf(base: string): "hp" | "mp" {
  return base === "pocao_vida" ? "hp" : "mp";
}

/** Gives how many more of this potion the belt can hold, and 0 for any other item. */
export function beltRoom({ data, hero }: Valley, { base, kind }: RpgItem): number {
  if (!hero || kind !== "potion") return 0;
  return Math.max(0, data.rules.potionMax - hero.belt[pocketOf(base)]);
}

/** Puts one potion into the belt, or one scroll at hand. Answers whether there was room. */
export function stow(v: Valley, item: RpgItem): boolean {
  const { hero } = v;
  if (!hero) return false;
  if (item.kind === "scroll") hero.scrolls++;
  else if (beltRoom(v, item) > 0) hero.belt[pocketOf(item.base)]++;
  else return false;
  return true;
}
