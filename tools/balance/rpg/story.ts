// Leads a simulated player through the story, part by part, like somebody who follows the marks over the characters'
// heads.
import { bringCount } from "../../../src/engine/modes/rpg/rules/bag";
import { dungeonDone, useProp } from "../../../src/engine/modes/rpg/rules/dungeons";
import { basicEquip, itemBase, itemPrice, usableBy } from "../../../src/engine/modes/rpg/rules/items";
import { acceptQuest, completeQuest, npcQuests, qs } from "../../../src/engine/modes/rpg/rules/quests";
import { difficulty } from "../../../src/engine/modes/rpg/rules/state";
import { buyConsumable, buyItem, newStock, sell } from "../../../src/engine/modes/rpg/rules/trade";
import { wear } from "../../../src/engine/modes/rpg/rules/wear";
import type { Prop, RpgUnit } from "../../../src/engine/modes/rpg/rules/world";
import { DATA, type Gear, type Mark, Player } from "./player";

interface StoryPart {
  /** The id of a zone or a dungeon. */
  readonly where: string;
  readonly quests: readonly string[];
  /** The player stays until his hero has this level. */
  readonly level?: number;
}

const PARTS: readonly StoryPart[] = [
  { where: "trevo", quests: ["q_besouros"] },
  { where: "trevo", quests: ["q_cartas", "q_amigo"], level: 3 },
  { where: "pomar", quests: ["q_torta"], level: 5 },
  { where: "adega", quests: ["q_adega"] },
  { where: "brejo", quests: ["q_ponte", "q_lorde"], level: 8 },
  { where: "colina", quests: ["q_tomilho", "q_ossos"], level: 10 },
  { where: "cripta", quests: ["q_cripta"] },
  { where: "colina", quests: ["q_sino", "q_minerio"], level: 12 },
  { where: "milharal", quests: ["q_palha", "q_recrutas"], level: 14 },
  { where: "celeiro", quests: ["q_celeiro"] },
  { where: "fazenda", quests: ["q_malaquias"], level: 16 },
];

/** How the story went on one difficulty. */
export interface Chapter {
  readonly seconds: number;
  readonly deaths: number;
  readonly level: number;
  readonly gear: Readonly<Gear>;
  /** Where the player gave up and with which quests, or "" when he came to the end. */
  readonly stuck: string;
}

export interface StoryRun {
  readonly marks: Partial<Record<Mark, number>>;
  readonly earlyDeaths: number;
  readonly lost: readonly string[];
  readonly chapters: readonly Chapter[];
}

/** Plays the whole story, on one difficulty after the other. */
export function playStory(cls: string, seed: number, hasty: boolean): StoryRun {
  const player = new Player(cls, seed, hasty);
  const chapters: Chapter[] = [];
  do {
    chapters.push(playDifficulty(player));
  } while (chapters.at(-1)!.stuck === "" && player.goOn());
  const { earlyDeaths, lost, marks } = player;
  return { marks, earlyDeaths, lost, chapters };
}

function playDifficulty(player: Player): Chapter {
  const begun = { deaths: player.deaths, time: player.time };
  player.gear = { found: 0, worn: 0 };
  let stuck = "";
  for (const part of PARTS) {
    // A beaten dungeon stays beaten on every difficulty.
    if (dungeonDone(player.v, part.where)) continue;
    if (!play(player, part)) {
      const states = part.quests.map((id) => `${id} ${qs(player.v, id)}`);
      stuck = `${part.where}, level ${player.hero.level}: ${states.join(", ")}`;
      break;
    }
  }
  // The ending comes a little after the last quest.
  player.rest(4);
  if (player.hasty && stuck === "") {
    for (const { dungeon, id } of DATA.quests) {
      if (!dungeon && isDue(player, id) && qs(player.v, id) !== "done") player.lost.push(id);
    }
    player.lost.push(...player.owed);
    player.owed.clear();
  }
  const { gear, hero } = player;
  return {
    seconds: player.time - begun.time,
    deaths: player.deaths - begun.deaths,
    level: hero.level,
    gear,
    stuck,
  };
}

/** Answers whether the hero has to do this quest. Nobody looks for the companion on a later difficulty, since he is
 * with the hero. */
const isDue = ({ v }: Player, id: string) => {
  const { reward } = DATA.quests.find((quest) => quest.id === id)!;
  return !reward.ally || qs(v, id) !== "locked" || !v.hero?.ally;
};

function play(player: Player, { level = 0, quests: all, where }: StoryPart): boolean {
  const quests = all.filter((id) => isDue(player, id));
  const dungeon = DATA.dungeons.find(({ id }) => id === where);
  const done = () => quests.every((id) => qs(player.v, id) === "done") && player.hero.level >= level;
  const end = player.time + 45 * 60;
  if (player.hasty && !dungeon) for (const id of quests) beatEarly(player, id);
  for (const id of quests) meet(player, id);
  while (!done()) {
    if (player.time > end) return false;
    if (dungeon) crawl(player, dungeon);
    else hunt(player, where, quests, level);
    goHome(player);
    for (const id of quests) meet(player, id);
  }
  return true;
}

/** Kills the boss of a quest before the hero has accepted it. */
function beatEarly(player: Player, id: string): void {
  const { goal } = DATA.quests.find((quest) => quest.id === id)!;
  const boss = DATA.bosses.find(({ mob }) => goal.type === "boss" && mob === goal.target);
  if (!boss || qs(player.v, id) === "done") return;
  player.walkTo(...boss.pos, 8);
  const lives = () => player.v.units.some(({ dead, mobId }) => mobId === boss.mob && !dead);
  player.until(
    () => !lives(),
    () => player.fightNear(40, ({ mobId }) => mobId === boss.mob),
    900,
  );
}

/** Talks to whoever gives the quest, is its goal, or receives it. */
function meet(player: Player, id: string): void {
  const quest = DATA.quests.find((each) => each.id === id)!;
  const state = qs(player.v, id);
  if (quest.dungeon || state === "done" || state === "locked") return;
  if (state === "available") talk(player, quest.giver);
  if (qs(player.v, id) === "active" && quest.goal.type === "talk") talk(player, quest.goal.target);
  if (qs(player.v, id) === "active" && quest.goal.type === "bring") talk(player, quest.giver);
  if (qs(player.v, id) === "ready") talk(player, quest.turnin ?? quest.giver);
}

function talk(player: Player, npcId: string): void {
  const unit = player.v.npcs.find(({ hidden, npc }) => npc === npcId && !hidden);
  if (!unit) return;
  player.dialog = "";
  if (!player.walkTo(unit.x, unit.z, 3)) return;
  player.until(
    () => player.dialog === npcId,
    () => player.order({ type: "talk", x: unit.x, z: unit.z, unit }),
    10,
  );
  player.time += 3;
  for (const { quest, state } of npcQuests(player.v, npcId)) {
    if (state === "ready") {
      completeQuest(player.v, quest);
      player.closePage();
    } else if (state === "available") acceptQuest(player.v, quest);
  }
}

const inZone = (id: string) => {
  const [x0, z0, x1, z1] = DATA.zones.find((zone) => zone.id === id)!.rect;
  return ({ x, z }: { x: number; z: number }) => x >= x0 && x <= x1 && z >= z0 && z <= z1;
};

/** Fights and gathers in a zone until its quests are done and the level is reached, or until the hero has no life
 * potions left. */
function hunt(player: Player, zone: string, quests: readonly string[], level: number): void {
  const here = inZone(zone);
  const goals = quests.map((id) => DATA.quests.find((quest) => quest.id === id)!);
  const open = () => goals.filter(({ id }) => qs(player.v, id) === "active");
  const start = player.time;
  while (player.time < start + 600) {
    const left = open();
    if (left.length === 0 && player.hero.level >= level) return;
    const { belt } = player.hero;
    if (belt.hp === 0 && player.v.hp < 0.5 * player.v.st.maxHp) return;
    const errand = left.find(({ goal }) => goal.type === "bring" || goal.type === "reach");
    if (errand?.goal.type === "reach") {
      const waypoint = player.v.places.waypoints.find(({ name }) => name === errand.goal.target)!;
      player.walkTo(waypoint.x, waypoint.z, 1.5);
      continue;
    }
    if (errand && !gatherSome(player, errand.goal.target)) return;
    const deaths = player.deaths;
    const strong = (unit: RpgUnit) =>
      !unit.boss ||
      (player.hero.level >= unit.lvl - difficulty(player.v).lvl - 1 &&
        left.some(({ goal }) => goal.target === unit.mobId));
    let empty = false;
    const sought = new Set(left.flatMap(({ goal }) => goal.from ?? [goal.target]));
    const all = (unit: RpgUnit) => here(unit) && strong(unit);
    const some = player.v.units.some((unit) => !unit.dead && all(unit) && sought.has(unit.mobId));
    const wanted = (unit: RpgUnit) => all(unit) && (!some || sought.has(unit.mobId));
    player.until(
      () => empty || player.deaths > deaths || open().length < left.length,
      () => {
        empty = !player.fightNear(80, wanted);
      },
      20,
    );
    if (player.deaths > deaths) return;
    player.tidyUp();
    if (!empty) continue;
    player.rest(10);
    return;
  }
}

/** Gathers one item of this kind. Gives false when there is none to be had. */
function gatherSome(player: Player, item: string): boolean {
  const { places } = player.v;
  const ready = places.nodes.filter((node) => node.item === item && node.ready);
  const near = (node: { x: number; z: number }) => Math.hypot(node.x - player.body.x, node.z - player.body.z);
  const [spot] = ready.sort((a, b) => near(a) - near(b));
  if (!spot) return false;
  if (!player.walkTo(spot.x, spot.z, 2.5)) return false;
  player.until(
    () => !spot.ready,
    () => player.fightNear(5) || player.order({ type: "gather", x: spot.x, z: spot.z, node: spot }),
    15,
  );
  return true;
}

/** Enters the dungeon, beats its boss, opens the chest and leaves. */
function crawl(player: Player, { entrance }: (typeof DATA.dungeons)[number]): void {
  const [x, z] = entrance;
  if (!player.walkTo(x, z, 2.5)) return;
  const door = player.v.places.props.find(
    (prop) => prop.kind === "door" && Math.hypot(prop.x - x, prop.z - z) < 4,
  );
  if (!door) return;
  if (!pass(player, door)) return;
  const { deaths } = player;
  if (player.hasty) fillBag(player);
  const bossLives = () => player.v.units.some(({ boss, dead, faction }) => boss && !dead && faction === 1);
  const start = player.time;
  while (bossLives() && player.deaths === deaths && player.time < start + 900) {
    player.until(
      () => player.deaths > deaths || !bossLives(),
      () => player.fightNear(200, () => true),
      15,
    );
    if (player.deaths === deaths) player.tidyUp();
  }
  if (!bossLives()) {
    if (player.hasty && !comeBack(player, door)) return;
    emptyChest(player, door);
  }
  leave(player);
}

/** Fills the bag with rings, which the hero sells again in town. */
function fillBag({ hero, v }: Player): void {
  hero.inv.forEach((item, cell) => {
    hero.inv[cell] = item ?? basicEquip(v, "anel");
  });
}

/** Since nothing more went into his bag, the hero empties it in town and returns for what he left behind. */
function comeBack(player: Player, door: Prop): boolean {
  leave(player);
  goHome(player);
  if (!player.walkTo(door.x, door.z, 2.5) || !pass(player, door)) return false;
  const { bossSpot } = player.v.places;
  // Other monsters may interrupt him, so he tries several times.
  for (let i = 0; i < 5 && player.owed.size > 0; i++) {
    if (bossSpot) player.walkTo(bossSpot.x, bossSpot.z, 2);
    player.tidyUp();
  }
  return true;
}

function leave(player: Player): void {
  const exit = player.v.places.props.find(({ kind }) => kind === "exit");
  if (!exit) return;
  player.walkTo(exit.x, exit.z, 2.5);
  pass(player, exit);
}

/** Goes through a dungeon's door, in or out. */
function pass(player: Player, door: Prop): boolean {
  const { level } = player.v.places;
  useProp(player.v, door);
  return player.until(
    () => player.v.places.level !== level,
    () => {},
    5,
  );
}

/** Opens the chest, closes the page before anything is picked up, and comes back for it. */
function emptyChest(player: Player, door: Prop): void {
  const chest = player.v.places.props.find(({ hidden, kind }) => kind === "chest" && !hidden);
  if (!chest || !player.walkTo(chest.x, chest.z, 2)) return;
  useProp(player.v, chest);
  player.closePage();
  if (player.v.dungeon || (player.walkTo(door.x, door.z, 2.5) && pass(player, door))) {
    player.walkTo(chest.x, chest.z, 2);
    player.tidyUp();
  }
}

/** Returns to town: the hero is healed, sells the equipment in his bag, and buys food and potions. */
function goHome(player: Player): void {
  const shop = player.v.npcs.find(({ npc }) => npc === "avela");
  if (!shop || !player.walkTo(shop.x, shop.z, 3)) return;
  const { hero, v } = player;
  player.time += 6;
  hero.inv.forEach((item, cell) => {
    if (item?.kind === "equip") sell(v, cell);
  });
  const { potionMax } = DATA.rules;
  const cheese = () => bringCount(v, "queijo");
  while (cheese() < 6 && buyConsumable(v, "queijo"));
  while (hero.belt.hp < potionMax && buyConsumable(v, "pocao_vida"));
  while (hero.belt.mp < potionMax / 2 && buyConsumable(v, "pocao_mana"));
  v.hp = v.st.maxHp;
  shopForGear(player);
}

/** Buys the smith's equipment that is clearly better than the hero's own and leaves money for potions. */
function shopForGear(player: Player): void {
  const { hero, v } = player;
  const stock = newStock(v, "smith");
  for (const item of [...stock]) {
    player.countGear(item);
    const base = itemBase(v.data, item)!;
    const fits = usableBy(base, hero.cls) && item.req <= hero.level;
    if (!fits || hero.gold - itemPrice(v.data, item) < 60) continue;
    if (player.worth(item) < 1.06 * player.worth(hero.equip[base.slot])) continue;
    if (buyItem(v, stock, stock.indexOf(item))) wear(v, hero.inv.indexOf(item));
  }
}
