import { expect, test } from "vitest";
import { bringCount } from "./bag";
import { basicEquip, stackItem } from "./items";
import { dropLoot, pickUp, updateLoot } from "./loot";
import { acceptQuest, completeQuest, npcMark, npcQuests, qs, questEvent, talkTo } from "./quests";
import { spawnMob } from "./spawn";
import { runWaits } from "./state";
import { closeStory, nextDifficulty, startHero } from "./valley";
import { DATA, valleyWith } from "./valley-for-tests";
import type { Valley } from "./valley-record";
import { wear } from "./wear";

const quest = (id: string) => DATA.quests.find((each) => each.id === id)!;
const npc = (id: string) => ({
  places: { npcs: [{ id, x: 1, z: 1, facingX: 0, facingZ: 1, look: "", name: "" }] },
});

function finish(v: Valley, id: string): void {
  acceptQuest(v, quest(id));
  v.hero!.quests[id].s = "ready";
  completeQuest(v, quest(id));
}

test("kills count only after the quest was accepted, and the reward is paid once", () => {
  const ticks: string[] = [];
  const v = valleyWith({ stage: { questTick: (id) => ticks.push(id) } });
  const beetles = quest("q_besouros");
  questEvent(v, "kill", "besouro");
  expect(npcMark(v, "ricota")).toBe("!");
  acceptQuest(v, beetles);
  for (let i = 0; i < 4; i++) questEvent(v, "kill", "besouro");
  questEvent(v, "kill", "corvo");
  expect(v.hero.quests.q_besouros).toEqual({ s: "active", n: 4 });
  expect(ticks).toHaveLength(4);
  questEvent(v, "kill", "besouro");
  expect([qs(v, "q_besouros"), npcMark(v, "ricota")]).toEqual(["ready", "?"]);
  v.hero.belt.hp = DATA.rules.potionMax - 1;
  const { gold } = v.hero;
  completeQuest(v, beetles);
  completeQuest(v, beetles);
  expect(v.hero).toMatchObject({ gold: gold + 24, xp: 60, belt: { hp: DATA.rules.potionMax } });
  expect(v.hero.inv.filter((item) => item?.kind === "equip")).toHaveLength(1);
  expect(qs(v, "q_amigo")).toBe("available");
});

test("a gate that opens doesn't shake the picture of a player who wants none of that", () => {
  const heard: unknown[] = [];
  const stage = {
    gate: (group: string, open: boolean) => heard.push([group, open]),
    shake: (amount: number) => heard.push(amount),
  };
  for (const shake of [true, false]) {
    const v = valleyWith({ stage });
    Object.assign(v, { prefs: { ...v.prefs, shake } });
    finish(v, "q_besouros");
    heard.length = 0;
    finish(v, "q_lorde");
    expect(heard).toEqual([["portao_norte", true], ...(shake ? [0.3] : [])]);
  }
});

test("things for a quest can be sold before they are handed in", () => {
  const v = valleyWith(npc("fermina"));
  const pie = quest("q_torta");
  acceptQuest(v, pie);
  v.hero.inv[1] = stackItem(v, "maca", 4);
  talkTo(v, v.npcs[0]);
  expect(npcQuests(v, "fermina")[0]).toMatchObject({ quest: pie, state: "ready" });
  v.hero.inv[1].n = 2;
  completeQuest(v, pie);
  expect([qs(v, pie.id), bringCount(v, "maca")]).toEqual(["active", 2]);
  v.hero.inv[1].n = 4;
  talkTo(v, v.npcs[0]);
  completeQuest(v, pie);
  expect([qs(v, pie.id), bringCount(v, "maca")]).toEqual(["done", 1]);
});

test("a hero who already has the things can hand them in within the same talk", () => {
  const v = valleyWith(npc("fermina"));
  v.hero.inv[1] = stackItem(v, "maca", 3);
  talkTo(v, v.npcs[0]);
  acceptQuest(v, quest("q_torta"));
  expect(qs(v, "q_torta")).toBe("ready");
});

test("only as many quest items appear as are needed, and the hero collects them by walking over them", () => {
  const v = valleyWith({ seed: 3 });
  const post = quest("q_cartas");
  acceptQuest(v, post);
  v.hero.quests.q_cartas!.n = 2;
  const crow = spawnMob(v, "corvo", 3, 3, 1)!;
  for (let i = 0; i < 100; i++) dropLoot(v, crow);
  const letters = v.loot.filter((entry) => entry.quest === "carta");
  expect(letters).toHaveLength(2);
  letters[0].x = v.heroUnit!.x;
  letters[0].z = v.heroUnit!.z;
  updateLoot(v);
  expect(v.hero.quests.q_cartas).toEqual({ s: "active", n: 3 });
  // A letter that lies far away is replaced by a new one, so the hero can still finish the quest.
  Object.assign(letters[1], { x: 40, z: 3 });
  for (let i = 0; i < 100; i++) dropLoot(v, crow);
  const [left, ...more] = v.loot.filter((entry) => entry.quest === "carta");
  expect([left.x < 6, more.length]).toEqual([true, 0]);
  pickUp(v, left);
  expect(v.hero.quests.q_cartas).toEqual({ s: "ready", n: 4 });
});

test("a quest for a place that was already found is done at once, and a dungeon's quest ends by itself, but only once", () => {
  const v = valleyWith();
  finish(v, "q_besouros");
  v.hero.wps.push("Ponte do Brejo");
  acceptQuest(v, quest("q_ponte"));
  expect(qs(v, "q_ponte")).toBe("ready");
  acceptQuest(v, quest("q_adega"));
  questEvent(v, "boss", "tia_seda");
  expect(qs(v, "q_adega")).toBe("done");
  expect(v.hero.dungeons).toEqual({ adega: { done: true } });
  // Rewards that the hero has left in any level wait for him in town, where the next difficulty begins.
  const { inv } = v.hero;
  const ring = { x: 9, z: 9, item: basicEquip(v, "anel"), gold: 0 };
  v.hero.earned = { "masmorra-adega": [ring] };
  v.hero.inv = inv.map(() => basicEquip(v, "anel"));
  finish(v, "q_lorde");
  Object.assign(v.heroUnit!, { x: 12, z: 12 });
  nextDifficulty(v);
  expect([v.heroUnit!.x, v.heroUnit!.z]).toEqual([0, 0]);
  expect(v.loot.map(({ item, x, z }) => [item?.kind, Math.hypot(x, z) < 3])).toEqual([
    ["equip", true],
    ["equip", true],
  ]);
  expect([v.hero.diff, qs(v, "q_adega"), qs(v, "q_besouros"), qs(v, "q_ponte")]).toEqual([
    1,
    "locked",
    "available",
    "locked",
  ]);
});

test("a reward suits the hero's class, and waits if his bag is full", () => {
  const { id, reward } = quest("q_lorde");
  expect(reward.item).toBe("unique");
  for (const cls of DATA.classes.keys()) {
    for (let seed = 1; seed <= 20; seed++) {
      const v = valleyWith({ cls, seed, hero: { level: 4, diff: seed % DATA.difficulties.length } });
      v.hero.inv.fill({ ...stackItem(v, "minerio"), kind: "quest" });
      finish(v, "q_besouros");
      finish(v, id);
      expect(v.loot).toHaveLength(2);
      const back = valleyWith({ cls, hero: structuredClone(v.hero) });
      const [, { item }] = back.loot;
      expect(item).toEqual(v.loot[1].item);
      back.hero.inv.fill(null);
      const things = back.loot.map((entry) => structuredClone(entry.item));
      for (const entry of [...back.loot]) pickUp(back, entry);
      // Starting the hero once more doesn't change them.
      startHero(back, back.hero);
      expect(back.hero.inv.slice(0, 2)).toEqual(things);
      expect([cls, item!.unique, wear(back, 1)]).toEqual([cls, item!.unique, true]);
    }
  }
});

test("a legendary reward is one that the hero doesn't have yet", () => {
  const rewards = DATA.quests.filter(({ reward }) => reward.item === "unique");
  for (const cls of DATA.classes.keys()) {
    const v = valleyWith({ cls, hero: { level: 12 } });
    for (const each of rewards) {
      v.hero.quests[each.id] = { s: "ready", n: 0 };
      completeQuest(v, each);
    }
    const given = v.hero.inv.flatMap((item) => item?.unique ?? []);
    expect([cls, new Set(given).size]).toEqual([cls, rewards.length]);
  }
});

test("the ending waits until the hero is alive and out of danger, and a player who has missed it is offered the next difficulty later", () => {
  const opened: string[] = [];
  const open = (window: string) => opened.push(window);
  const v = valleyWith({ stage: { open } });
  finish(v, "q_besouros");
  finish(v, "q_lorde");
  finish(v, "q_tomilho");
  finish(v, "q_ossos");
  finish(v, "q_sino");
  finish(v, "q_malaquias");
  expect(v.hero.ended).toBe(true);
  v.phase = "dead";
  for (let i = 0; i < 80; i++) runWaits(v, 0.05);
  v.phase = "play";
  const beetle = spawnMob(v, "besouro", 18, 0, 1)!;
  v.heroUnit!.x = 17;
  for (let i = 0; i < 80; i++) runWaits(v, 0.05);
  expect(opened).toEqual([]);
  // No monster comes into the town.
  v.heroUnit!.x = 14;
  v.heroUnit!.pose.anim = "run";
  for (let i = 0; i < 30; i++) runWaits(v, 0.05);
  expect([v.phase, beetle.dead, ...opened]).toEqual(["story", false, "ending"]);
  expect(v.heroUnit!.pose.anim).toBe("idle");
  // A player who leaves before the ending's pages are read sees them when he comes back.
  opened.length = 0;
  valleyWith({ hero: structuredClone(v.hero), stage: { open } });
  expect(opened).toEqual(["ending"]);
  closeStory(v, "ending");
  expect([v.phase, ...opened]).toEqual(["play", "ending", "nightmare"]);
  // While the hero has a quest left, the next difficulty isn't offered at each start.
  opened.length = 0;
  valleyWith({ hero: v.hero, stage: { open } });
  expect(opened).toEqual([]);
  for (const { id } of DATA.quests) v.hero.quests[id] ??= { s: "done", n: 1 };
  delete v.hero.quests.q_cartas;
  finish(v, "q_cartas");
  for (let i = 0; i < 60; i++) runWaits(v, 0.05);
  expect(opened).toEqual(["nightmare"]);
  opened.length = 0;
  valleyWith({ hero: v.hero, stage: { open } });
  expect(opened).toEqual(["nightmare"]);
  const where = "masmorra-adega";
  valleyWith({ hero: { ...v.hero, where }, stage: { open } });
  expect(opened).toHaveLength(1);
  // When the last quest ends inside a dungeon, the offer comes once the hero is out.
  const quests = { ...v.hero.quests, q_adega: { s: "active", n: 0 } as const };
  const cellar = valleyWith({
    hero: { ...v.hero, quests, where },
    places: { level: where },
    stage: { open },
  });
  questEvent(cellar, "boss", "tia_seda");
  expect(opened).toHaveLength(1);
  const out = valleyWith({ hero: cellar.hero, stage: { open } });
  expect(opened).toHaveLength(2);
  valleyWith({ hero: { ...out.hero, where }, stage: { open } });
  expect(opened).toHaveLength(2);
});
