// What monsters drop, what grows in the valley, and how the hero picks it up.
import { lengthOf } from "../../../core/maths";
import { translate } from "../../../texts/translate";
import { addLoot, addToInv, beltRoom, type Dropped, pocketOf, removeLoot } from "./bag";
import { GOLD, REFUSED } from "./colours";
import { addGold, saveInTime } from "./heroes";
import { itemName, RARITY_COLORS, type Rarity, randInt, randomItem, randRange, stackItem } from "./items";
import { questEvent } from "./quests";
import { achieve, difficulty, OUT_OF_SIGHT } from "./state";
import { dist } from "./units";
import type { Valley } from "./valley-record";
import { type GatherSpot, type GroundLoot, RPG_GROUND_Y, type RpgUnit } from "./world";

/** The hero picks up what is this near. */
const REACH = 1;
const ORE = "minerio";

/** `earned` marks loot that the monster drops only once: it stays until the hero takes it. */
export function dropLoot(v: Valley, monster: RpgUnit, earned = false): void {
  const { boss, champion, lvl } = monster;
  const { hero, random, st } = v;
  const find = 1 + st.gold;
  const luck = (boss ? 6 : champion ? 2.5 : 1) * (1 + 0.5 * st.gold);
  if (boss || random() < 0.45) {
    const pile = lvl * randRange(random, 2, 7) * difficulty(v).gold * find * (boss ? 12 : champion ? 3 : 1);
    drop(v, monster, null, { gold: Math.max(1, Math.round(pile)), earned });
  }
  if (boss || random() < 0.1) {
    drop(v, monster, stackItem(v, random() < 0.6 ? "pocao_vida" : "pocao_mana"), { earned });
  }
  if (random() < 0.025) drop(v, monster, stackItem(v, "portal"), { earned });
  const pieces = boss ? randInt(random, 2, 4) : champion || random() < 0.11 ? 1 : 0;
  for (let i = 0; i < pieces; i++) {
    const minRarity: Rarity = boss && i === 0 ? 2 : boss || champion ? 1 : 0;
    const item = randomItem(v, lvl, { minRarity, cls: hero?.cls, luck, bonus: difficulty(v).lvl });
    drop(v, monster, item, { earned });
  }
  dropQuestItems(v, monster);
}

/** Drops quest items, but no more than the quests still need. An item that was left behind out of sight turns up here
 * instead. */
function dropQuestItems(v: Valley, monster: RpgUnit): void {
  for (const { goal, id } of v.data.quests) {
    const progress = v.hero?.quests[id];
    if (goal.type !== "collect" || progress?.s !== "active" || !goal.from?.includes(monster.mobId)) continue;
    const lying = v.loot.filter(({ quest }) => quest === goal.target);
    const enough = progress.n + lying.length >= goal.n;
    const forgotten = enough && lying.find((entry) => dist(entry, monster) > OUT_OF_SIGHT);
    if ((enough && !forgotten) || (!monster.boss && v.random() >= 0.3)) continue;
    if (forgotten) removeLoot(v, forgotten);
    drop(v, monster, stackItem(v, goal.target), { quest: goal.target });
  }
}

/** Drops loot at a random place round the monster. */
function drop(v: Valley, { x, z }: RpgUnit, item: GroundLoot["item"], dropped: Dropped = {}): void {
  const angle = v.random() * Math.PI * 2;
  const distance = randRange(v.random, 0.4, 1.4);
  const [dropX, dropZ] = v.grid.nearestWalkable(
    x + distance * Math.cos(angle),
    z + distance * Math.sin(angle),
  );
  addLoot(v, dropX, dropZ, item, dropped);
}

/** Picks up what the hero takes by walking over it: quest items, potions for the belt and, if the player likes,
 * gold. */
export function updateLoot(v: Valley): void {
  const { heroUnit, loot, prefs } = v;
  if (!heroUnit || heroUnit.dead) return;
  for (let i = loot.length - 1; i >= 0; i--) {
    const entry = loot[i];
    if (lengthOf(entry.x - heroUnit.x, entry.z - heroUnit.z) > REACH) continue;
    const { item, quest } = entry;
    if (item ? quest || beltRoom(v, item) > 0 : prefs.autoGold) pickUp(v, entry);
  }
}

/** Gives the hero what lies here, or tells him that his bag is full. */
export function pickUp(v: Valley, entry: GroundLoot): void {
  const { hero, random, stage } = v;
  const { item, quest, x, z } = entry;
  if (!hero) return;
  if (!item) {
    addGold(v, entry.gold);
    v.stage.popup(x, RPG_GROUND_Y + 1, z, `+${entry.gold}`, GOLD);
    stage.sound("rpg_coin", "crystal", { pitch: randRange(random, 0.9, 1.2), volume: 0.6 });
    removeLoot(v, entry);
  } else if (quest) {
    removeLoot(v, entry);
    questEvent(v, "collect", quest);
    stage.sound("rpg_pickup", "crystal");
  } else if (beltRoom(v, item) > 0) {
    const count = item.n ?? 1;
    const taken = Math.min(count, beltRoom(v, item));
    hero.belt[pocketOf(item.base)] += taken;
    item.n = count - taken;
    if (item.n === 0) removeLoot(v, entry);
    stage.sound("rpg_pickup", "crystal", { pitch: 1.3 });
  } else if (item.kind === "scroll") {
    hero.scrolls += item.n ?? 1;
    stage.sound("rpg_pickup", "crystal");
    removeLoot(v, entry);
  } else if (addToInv(v, item)) {
    if (item.rarity === 3) achieve(v, "rpg_legendary", 1, "add");
    stage.sound("rpg_pickup", "crystal");
    v.stage.popup(x, RPG_GROUND_Y + 1, z, itemName(v.data, item), RARITY_COLORS[item.rarity]);
    removeLoot(v, entry);
  } else bagFull(v);
  stage.changed();
  saveInTime(v);
}

function bagFull({ stage }: Valley): void {
  stage.toast(translate("Mochila cheia!"), REFUSED);
}

/** Picks a plant or ore, which then has to grow back. */
export function gather(v: Valley, spot: GatherSpot): void {
  if (!spot.ready) return;
  const { random, stage } = v;
  const ore = spot.item === ORE;
  const item = stackItem(v, spot.item, ore || random() >= 0.3 ? 1 : 2);
  const text = `+${item.n} ${itemName(v.data, item)}`;
  if (!addToInv(v, item)) {
    bagFull(v);
    return;
  }
  spot.ready = false;
  spot.t = 60 + random() * 30;
  v.stage.popup(spot.x, 1.7, spot.z, text, "#9aff8a");
  stage.burst(spot.x, 0.5, spot.z, {
    count: 14,
    colour: ore ? "#f0a850" : "#9aff8a",
    rise: 1.5,
    spread: 0.8,
    life: 0.6,
    gravity: 3,
  });
  if (ore) stage.sound("rpg_hit", "hurt");
  else stage.sound("rpg_pickup", "crystal", { pitch: randRange(random, 0.9, 1.2) });
  stage.changed();
  saveInTime(v);
}

/** Lets the plants and ore that the hero has gathered grow back. */
export function growSpots({ places }: Valley, dt: number): void {
  for (const spot of places.nodes) {
    if (spot.ready) continue;
    spot.t -= dt;
    spot.ready = spot.t <= 0;
  }
}
