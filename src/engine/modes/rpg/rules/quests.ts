// The quests: who offers them, what advances them, and what they give.
import { translate } from "../../../texts/translate";
import { nearestEnemy } from "./aim";
import { addToInv, bringCount, dropItem, takeItems } from "./bag";
import { GOLD } from "./colours";
import type { QuestGoal, QuestReward, RpgQuest } from "./data";
import { dungeonDone, markDungeonDone } from "./dungeons";
import { addGold, gainXp, saveInTime, saveNow } from "./heroes";
import { itemName, RARITY_COLORS, randomItem, randRange } from "./items";
import { spawnAlly } from "./spawn";
import { achieve, after, difficulty, inSafe, shake } from "./state";
import { halt } from "./units";
import type { Valley } from "./valley-record";
import type { RpgUnit } from "./world";

export type QuestState = "locked" | "available" | "active" | "ready" | "done";

/** Seconds between the end of a quest and the window that follows: the story's ending, or the offer of the next
 * difficulty. */
const ENDING_AFTER = 2.5;
/** Outside the towns, a monster that is this near and in sight keeps that window from opening, since the player may be
 * striking. */
const FIGHT_RANGE = 10;

/** Gives the state of a quest by its id. */
export function qs(v: Valley, id: string): QuestState {
  const quest = v.data.quests.find((each) => each.id === id);
  return quest ? stateOf(v, quest) : (v.hero?.quests[id]?.s ?? "locked");
}

function stateOf(v: Valley, { dungeon, id, requires, reward }: RpgQuest): QuestState {
  const quests = v.hero?.quests;
  const progress = quests?.[id];
  if (progress) return progress.s;
  // On a later difficulty the companion is still with the hero, so nobody has to look for him.
  if (reward.ally && v.hero?.ally) return "locked";
  // A beaten dungeon stays beaten on every difficulty, so its quest could never be finished there.
  if (dungeon && dungeonDone(v, dungeon)) return "locked";
  // A hero who finds a dungeon early gets its quest, even if another quest should come first.
  if (dungeon && v.dungeon?.id === dungeon) return "available";
  return !requires || quests?.[requires]?.s === "done" ? "available" : "locked";
}

/** Answers whether the quest log shows this quest as something to do. A dungeon's quest appears there once the hero
 * has entered the dungeon. */
export function isOpen(v: Valley, quest: RpgQuest): boolean {
  const state = stateOf(v, quest);
  return state === "active" || state === "ready" || (state === "available" && !quest.dungeon);
}

/** Counts the quests that the hero still has to do. */
export function openQuests(v: Valley): number {
  return v.data.quests.filter((quest) => isOpen(v, quest)).length;
}

/** Answers whether the hero can go on to the next difficulty: the story has ended, no quest is left, and there is a
 * harder valley. */
export function canGoOn(v: Valley): boolean {
  const { data, dungeon, hero, test } = v;
  if (test || dungeon || !hero?.ended) return false;
  return hero.diff + 1 < data.difficulties.length && openQuests(v) === 0;
}

/** Answers whether an accepted quest asks for the death of this boss. */
export function isWanted({ data, hero }: Valley, mobId: string): boolean {
  for (const { goal, id } of data.quests) {
    if (goal.type === "boss" && goal.target === mobId && hero?.quests[id]?.s === "active") return true;
  }
  return false;
}

export function acceptQuest(v: Valley, quest: RpgQuest): void {
  const { hero, stage } = v;
  if (!hero || stateOf(v, quest) !== "available") return;
  hero.quests[quest.id] = { s: "active", n: 0 };
  stage.sound("rpg_quest", "checkpoint");
  stage.toast(translate("Nova missão: {q}", { q: translate(quest.name) }), GOLD);
  if (quest.goal.type === "reach" && hero.wps.includes(quest.goal.target)) questReady(v, quest);
  lookIntoBag(v, quest.giver);
  stage.changed();
  saveNow(v);
}

/** Advances the active quests that wait for this event. */
export function questEvent(v: Valley, type: QuestGoal["type"], target: string): void {
  for (const quest of v.data.quests) {
    if (quest.goal.type === type && quest.goal.target === target) advance(v, quest);
  }
}

function advance(v: Valley, quest: RpgQuest): void {
  const { data, hero, stage } = v;
  const { n, target, type } = quest.goal;
  const progress = hero?.quests[quest.id];
  if (progress?.s !== "active") return;
  progress.n++;
  saveInTime(v);
  if (type === "collect") {
    stage.toast(`${translate(data.questItems.get(target)?.name ?? target)} ${progress.n}/${n}`, GOLD);
  }
  if (progress.n >= n) questReady(v, quest);
  else if (type === "kill") stage.questTick(quest.id);
}

/** Marks a quest whose goal is met. A dungeon's quest is completed at once, without a hand-in. */
function questReady(v: Valley, quest: RpgQuest): void {
  const { data, hero, stage } = v;
  const progress = hero?.quests[quest.id];
  if (!progress) return;
  if (quest.dungeon) {
    markDungeonDone(v, quest.dungeon);
    stage.banner(translate("Masmorra completa!"), translate("O baú da masmorra foi destrancado"), GOLD);
    completeQuest(v, quest);
    return;
  }
  progress.s = "ready";
  const receiver = data.npcs.get(quest.turnin ?? quest.giver);
  stage.toast(
    translate("Missão cumprida: volte a falar com {n}", { n: translate(receiver?.name ?? "") }),
    "#7aff9a",
  );
  stage.sound("rpg_quest", "checkpoint", { pitch: 1.2 });
  stage.changed();
}

export function talkTo(v: Valley, { npc }: RpgUnit): void {
  v.stage.sound("rpg_talk", "ui_select", { pitch: randRange(v.random, 0.9, 1.2) });
  questEvent(v, "talk", npc);
  lookIntoBag(v, npc);
  v.stage.changed();
  v.stage.open("dialog", npc);
}

/** Marks this character's quests as ready whose things the hero has brought. */
function lookIntoBag(v: Valley, npc: string): void {
  for (const { giver, goal, id } of v.data.quests) {
    const progress = v.hero?.quests[id];
    if (giver !== npc || goal.type !== "bring" || progress?.s !== "active") continue;
    if (bringCount(v, goal.target) >= goal.n) progress.s = "ready";
  }
}

/** Answers whether a character has to do with a quest in this state. */
function concerns(npcId: string, { giver, turnin }: RpgQuest, state: QuestState): boolean {
  if (state === "ready") return (turnin ?? giver) === npcId;
  return giver === npcId && (state === "available" || state === "active");
}

/** Gives the quests that a character offers, waits for or can receive. */
export function npcQuests(v: Valley, npcId: string): { quest: RpgQuest; state: QuestState }[] {
  return v.data.quests
    .map((quest) => ({ quest, state: stateOf(v, quest) }))
    .filter(({ quest, state }) => concerns(npcId, quest, state));
}

/** Gives the sign over a character's head: "?" for a quest to hand in, "!" for a new one. It runs in every frame and
 * makes no garbage. */
export function npcMark(v: Valley, npcId: string): "?" | "!" | "" {
  let mark: "!" | "" = "";
  for (const quest of v.data.quests) {
    if (quest.giver !== npcId && quest.turnin !== npcId) continue;
    const state = stateOf(v, quest);
    if (!concerns(npcId, quest, state)) continue;
    if (state === "ready") return "?";
    if (state === "available") mark = "!";
  }
  return mark;
}

/** Hands a quest in. When the hero no longer has the items that he should bring, the quest is active again. */
export function completeQuest(v: Valley, quest: RpgQuest): void {
  const { data, hero, stage } = v;
  const progress = hero?.quests[quest.id];
  if (!hero || !progress || progress.s === "done") return;
  const { goal, id, name, reward } = quest;
  if (goal.type === "bring") {
    if (bringCount(v, goal.target) < goal.n) {
      progress.s = "active";
      stage.changed();
      return;
    }
    takeItems(v, goal.target, goal.n);
  }
  hero.quests[id] = { s: "done", n: goal.n };
  giveReward(v, reward);
  achieve(v, "rpg_quests", data.quests.filter((each) => stateOf(v, each) === "done").length, "max");
  stage.sound("rpg_quest_done", "portal");
  stage.banner(translate("Missão concluída"), translate(name), GOLD);
  if (reward.ending) {
    hero.ended = true;
    hero.untold = true;
    stage.storyCompleted();
    after(v, ENDING_AFTER, () => openInPlay(v, "ending"));
  } else if (v.dungeon) {
    hero.victor = true;
  } else if (canGoOn(v)) {
    after(v, ENDING_AFTER, () => openInPlay(v, "nightmare"));
  }
  stage.changed();
  saveNow(v);
}

function giveReward(v: Valley, { ally, gold, item, opens, potions, xp }: QuestReward): void {
  const { hero, data } = v;
  if (!hero) return;
  const factor = difficulty(v);
  if (xp) gainXp(v, xp * factor.xp);
  if (gold) addGold(v, Math.round(gold * factor.gold));
  if (potions) hero.belt.hp = Math.max(hero.belt.hp, Math.min(data.rules.potionMax, hero.belt.hp + potions));
  if (item) giveItem(v, item);
  if (ally) joinHero(v, ally);
  if (opens) openGroup(v, opens, true);
}

function giveItem(v: Valley, kind: NonNullable<QuestReward["item"]>): void {
  const { data, hero, stage } = v;
  if (!hero) return;
  const minRarity = ({ unique: 3, rare: 2, magic: 1 } as const)[kind];
  const level = hero.level + (kind === "unique" ? 2 : 1);
  const { lvl: bonus } = difficulty(v);
  const owned = [...Object.values(hero.equip), ...hero.inv, ...hero.stash].map((each) => each?.unique);
  const item = randomItem(v, level, { minRarity, cls: hero.cls, wearable: true, owned, bonus });
  item.req = Math.min(item.req, hero.level);
  const taken = addToInv(v, item);
  if (!taken) dropItem(v, item, true);
  const line = taken ? "Recompensa: {i}" : "Mochila cheia! A recompensa está no chão: {i}";
  stage.toast(translate(line, { i: itemName(data, item) }), RARITY_COLORS[item.rarity]);
}

function joinHero(v: Valley, id: string): void {
  if (v.hero) v.hero.ally = true;
  for (const npc of v.npcs) if (npc.npc === id) npc.hidden = true;
  spawnAlly(v, id);
  achieve(v, "rpg_ally", 1, "add");
}

/** Opens a window as soon as the hero is alive and out of danger, and the player isn't reading anything else. */
function openInPlay(v: Valley, window: "ending" | "nightmare"): void {
  const { heroUnit: hero } = v;
  const fighting =
    hero !== null &&
    !inSafe(v, hero.x, hero.z) &&
    nearestEnemy(v, hero.x, hero.z, FIGHT_RANGE, true) !== null;
  if (v.phase !== "play" || fighting || v.stage.isReading()) {
    after(v, 0.5, () => openInPlay(v, window));
    return;
  }
  if (window === "ending") {
    v.phase = "story";
    // Nobody runs on the spot behind the pages.
    v.units.forEach(halt);
  }
  v.stage.open(window);
}

/** Opens a gate of the level. */
function openGroup(v: Valley, group: string, announce: boolean): void {
  v.stage.gate(group, true);
  v.grid.rebuild();
  if (!announce) return;
  shake(v, 0.3);
  v.stage.toast(translate("Um portão se abriu em algum lugar…"), GOLD);
}
