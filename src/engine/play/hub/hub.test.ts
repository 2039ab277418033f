import { Vector3 } from "three";
import { afterAll, beforeAll, beforeEach, expect, test, vi } from "vitest";
import type { BlockEntry, EntityDef, LevelDef, RegionDef } from "../../level/level-def";
import type { LevelRule } from "../../level/rule-def";
import { stubStorage } from "../../platform/storage-for-tests";
import type { Door } from "../../world/entities/door";
import type { Npc } from "../../world/entities/npc";
import type { Portal } from "../../world/entities/portal";
import type { Well } from "../../world/entities/well";
import { box, levelOf } from "../../world/world-for-tests";
import { FLOOR, Stage } from "../play-for-tests";
import { canGo, HUB, ofLayout } from "./hub-record";

beforeAll(() => void vi.spyOn(console, "warn").mockImplementation(() => {}));
afterAll(() => vi.restoreAllMocks());

const DOOR: EntityDef = { type: "door", pos: [12, 1, 0], level: "garden", needStars: 0 };
const THINGS: EntityDef[] = [
  DOOR,
  { type: "star", pos: [3, 1, 0] },
  { type: "npc", pos: [-8, 1, 0], showFriend: "mole" },
  { type: "star", pos: [-5, 1, 0], showWhenLevel: "garden" },
];
const MOLE: EntityDef = { type: "npc", pos: [0, 1, 0], friend: "mole", name: "Mole", thanks: ["!"] };

let stage: Stage;
beforeEach(() => {
  stubStorage();
  HUB.erase();
  stage = new Stage();
  stage.levels.set("garden", levelOf([], { id: "garden" }));
  stage.levels.set("hub", levelOf([], { id: "hub" }));
});

const enterHub = (more: Partial<LevelDef> = {}, things = THINGS) =>
  stage.load({ id: "hub", components: [{ type: "isoFree" }, { type: "health" }], ...more }, ...things);
const enterGarden = (...entities: EntityDef[]) => stage.load({ id: "garden", piece: "blue" }, ...entities);
const count = (item: string) => stage.play.rules.count(item);

test("the hub remembers what was taken, and what the player owns", () => {
  enterHub();
  stage.play.rules.add("moeda", 7);
  stage.keys.hold("right");
  stage.run(0.6);
  stage.keys.hold();
  stage.run(3.1);
  enterHub();
  expect([stage.level.entities[1].alive, count("moeda")]).toEqual([false, 7]);
  expect(Math.round(stage.play.rig.player.x)).toBeGreaterThan(1);
  // In a new layout everything else stands again, but not a star that was won.
  enterHub({}, [...THINGS, { type: "heart", pos: [-20, 1, 0] }]);
  stage.run(3.1);
  expect([stage.level.entities[1].alive, stage.play.runInfo().stars, HUB.get().stars]).toEqual([
    false,
    "1/2",
    1,
  ]);
});

test.each([
  ["a wall", 1, 4],
  ["a low ceiling", 2, 2],
])("who stood where an update puts %s can still walk", (_, low, high) => {
  const enterWith = (x: number) => enterHub({ blocks: [FLOOR, box([x, low, 0], [x, high, 0])] });
  enterWith(-20);
  stage.play.rig.spawn([8, 1, 0]);
  stage.run(3.1);
  enterWith(-20);
  expect(stage.play.rig.player.x).toBe(8);
  enterWith(8);
  const { x } = stage.play.rig.player;
  stage.keys.hold("left");
  stage.run(0.5);
  expect(stage.play.rig.player.x).toBeLessThan(x - 1);
});

test("a door opens even if its effect fails", () => {
  enterHub();
  const burst = () => {
    throw new Error("broken effect");
  };
  Object.assign(stage.play.host, { burst });
  stage.play.rig.spawn([12, 1, 0]);
  expect(() => stage.run(0.1)).toThrow("broken effect");
  expect(stage.opened).toBe("garden");
});

test("a completed level brings coins, a piece of crystal and a friend to the hub, even if the page is closed then", () => {
  enterHub();
  stage.play.rules.add("arma", 1);
  stage.play.rig.spawn([12, 1, 0]);
  stage.run(0.1);
  expect(stage.opened).toBe("garden");
  enterGarden(MOLE);
  expect(count("arma")).toBe(1);
  stage.play.rules.add("moeda", 5);
  stage.play.rules.add("tiro", 1);
  stage.play.visits.noteBought("tiro");
  stage.play.rules.add("mochila", 1);
  stage.play.goal.completeLevel(stage.play.rig.player as never);
  expect(HUB.get().items).toMatchObject({ moeda: 15, peca_blue: 1, arma: 1, tiro: 1 });
  expect(HUB.get().items.mochila ?? 0).toBe(0);

  stage.play.leaveLevel();
  expect(stage.opened).toBe("hub");
  stage.clock.setState("playing");
  enterHub();
  expect([count("moeda"), stage.toasts]).toEqual([
    15,
    ["+15 coins from the level", "Shard of the blue crystal: 1/3"],
  ]);
  const [, , inVillage, star] = stage.level.entities;
  const atDoor = stage.level.entities.at(-1) as Npc;
  expect([inVillage.alive, star.alive, atDoor.name]).toEqual([false, true, "Mole"]);
  stage.play.hub.talkedTo(atDoor);
  expect([inVillage.alive, atDoor.alive]).toEqual([true, false]);
  enterHub();
  expect(stage.level.entities[2].alive).toBe(true);
});

test("leaving a level early brings its coins, but no friend and no reward, and another try starts without coins", () => {
  enterHub();
  stage.play.hub.touchDoor(stage.level.entities[0] as never);
  enterGarden(MOLE);
  stage.play.rules.add("moeda", 5);
  enterGarden(MOLE);
  expect(count("moeda")).toBe(0);
  stage.play.rules.add("moeda", 3);
  stage.play.leaveLevel();
  expect([HUB.get().items.moeda, HUB.get().friends]).toEqual([3, {}]);
});

test("what was found in a level is stored within seconds, and what a failed try had found is taken back", () => {
  enterHub();
  stage.play.hub.touchDoor(stage.level.entities[0] as never);
  enterGarden();
  stage.play.rules.add("moeda", 5);
  stage.run(3.1);
  expect(HUB.get().items.moeda).toBe(5);
  const change = vi.spyOn(HUB, "change");
  stage.run(10);
  expect(change).not.toHaveBeenCalled();
  change.mockRestore();
  stage.play.rules.add("tiro", 1);
  stage.play.visits.noteBought("tiro");
  enterGarden();
  stage.run(3.1);
  expect([HUB.get().items, count("tiro")]).toEqual([{ moeda: 0, tiro: 1 }, 1]);
  stage.play.rules.add("moeda", 3);
  stage.run(3.1);
  stage.play.leaveLevel();
  enterHub();
  expect([count("moeda"), stage.toasts]).toEqual([3, ["+3 coins from the level"]]);
});

test("who erases his progress in a level behind a door takes nothing into its next try", () => {
  enterHub();
  stage.play.rules.add("arma", 1);
  stage.play.hub.touchDoor(stage.level.entities[0] as never);
  enterGarden();
  stage.play.rules.add("moeda", 5);
  stage.play.keep();
  HUB.erase();
  stage.play.forgetVisit();
  stage.play.keep();
  enterGarden();
  expect([count("arma"), stage.play.goesHome, HUB.kept]).toEqual([0, false, false]);
  enterHub();
  expect(stage.toasts).toEqual([]);
});

test("closing the page keeps the coins found so far, and counts them once", () => {
  enterHub();
  stage.play.hub.touchDoor(stage.level.entities[0] as never);
  enterGarden();
  stage.play.rules.add("moeda", 5);
  stage.play.keep();
  expect(HUB.get().items.moeda).toBe(5);
  stage.play.rules.add("moeda", 2);
  stage.play.keep();
  stage.play.leaveLevel();
  expect(HUB.get().items.moeda).toBe(7);
});

test("the player wakes at the well that was used, even if nothing else was saved", () => {
  enterHub({}, [...THINGS, { type: "well", pos: [9, 1, 0] }]);
  stage.play.hub.useWell(stage.level.entities[4] as Well);
  enterHub({}, [...THINGS, { type: "well", pos: [9, 1, 0] }]);
  expect([HUB.get().well, HUB.get().wellsOn, Math.round(stage.play.rig.player.x)]).toEqual([4, [4], 9]);
});

test("only the hub's wells save the game, and the prompts say so", () => {
  const well: EntityDef = { type: "well", pos: [0, 1, 0] };
  const prompts = ["hub", "garden"].map((id) => {
    stage.load({ id, components: [{ type: "isoFree" }] }, well);
    stage.run(0.1);
    return stage.prompt;
  });
  expect(prompts).toEqual(["Save the game [@interact]", "Checkpoint · drink water [@interact]"]);
});

test("the map of a level leads to every well that was used in this try", () => {
  stage.load({ id: "garden" }, { type: "well", pos: [0, 1, 0] }, { type: "well", pos: [9, 1, 0] });
  const wells = stage.level.entities as Well[];
  for (const well of wells) stage.play.hub.useWell(well);
  expect(wells.map((well) => [stage.play.hub.wasUsed(well), well.saved])).toEqual([
    [true, false],
    [true, true],
  ]);
});

test("a trade in the square is stored together with the gate that it opens", () => {
  const gate: BlockEntry = { at: [5, 1, 0], type: "stone", group: "gate" };
  const giver: EntityDef = { type: "npc", pos: [1, 1, 0], trade: { give: "moeda", opens: "gate" } };
  const enter = () => enterHub({ blocks: [box([-5, 0, -5], [9, 0, 5]), gate] }, [giver]);
  enter();
  expect(stage.level.world.groupHidden("gate")).toBe(false);
  stage.play.conversations.talkTo(stage.level.entities[0] as Npc);
  while (stage.play.talk.open) stage.play.talk.advance();
  // The page closes at once.
  enter();
  expect([count("moeda"), stage.level.world.groupHidden("gate")]).toEqual([1, true]);
});

test("who comes home into a door or wakes in it, in a square without depth, stays until he has left it", () => {
  enterHub({ components: [] });
  stage.play.hub.touchDoor(stage.level.entities[0] as Door);
  enterGarden();
  stage.play.leaveLevel();
  stage.opened = "";
  enterHub({ components: [] });
  stage.run(1);
  expect(stage.opened).toBe("");
  stage.play.rig.spawn([8, 1, 0]);
  stage.run(0.5);
  stage.play.respawn();
  stage.run(1);
  expect(stage.opened).toBe("");
  stage.play.rig.spawn([8, 1, 0]);
  stage.run(0.5);
  stage.play.rig.spawn([12, 1, 0]);
  stage.run(0.1);
  expect(stage.opened).toBe("garden");
});

test("a portal is open at once for a player who brings the crystal that it asks for", () => {
  enterHub({ startColors: ["blue"] });
  stage.play.hub.touchDoor(stage.level.entities[0] as Door);
  stage.load({ id: "garden", requiredCrystals: ["blue"] }, { type: "portal", pos: [5, 1, 0] });
  expect((stage.level.entities[0] as Portal).open).toBe(true);
});

test("a win that a mode has stored before the doors had ticks counts, pays nothing, and isn't paid later", () => {
  stage.wonBefore = "garden";
  enterHub();
  const [door] = stage.level.entities as Door[];
  expect([door.done, HUB.get().items]).toEqual([true, {}]);
  stage.play.hub.touchDoor(door);
  enterGarden();
  stage.play.markLevelDone();
  expect(HUB.get().items).toEqual({ moeda: 0 });
});

test("a friend at a door names the next open door that can be seen", () => {
  const friend = { id: "mole", name: "Mole", look: "", level: "garden", thanks: [], met: false };
  HUB.change((save) => ({ ...save, friends: { mole: friend } }));
  stage.levels.set("mine", levelOf([], { id: "mine", name: "Mina" }));
  stage.levels.set("cave", levelOf([], { id: "cave", name: "Gruta" }));
  const secret: EntityDef = { type: "door", pos: [11, 1, 0], level: "cave", showWhenLevel: "mine" };
  enterHub({}, [DOOR, secret, { type: "door", pos: [-12, 1, 0], level: "mine" }]);
  expect((stage.level.entities.at(-1) as Npc).def.lines?.at(-1)).toContain("Mina");
});

test("a locked door says what is missing", () => {
  const needs = { needLevels: ["garden", "other"], needStars: 2, needItems: { key: 1 } };
  enterHub({ items: [{ id: "key", name: "Chave" }] }, [{ ...DOOR, ...needs }]);
  stage.play.rig.spawn([12, 1, 0]);
  stage.run(1);
  expect([stage.opened, stage.toasts]).toEqual([
    "",
    ["Door locked. To open it: finish 2 more levels on this island + 2 stars + 1 chave"],
  ]);
});

test("a part of the square sends the player back until its levels are won", () => {
  const regions: RegionDef[] = [{ from: [4, 0, -9], to: [19, 9, 9], needLevels: ["garden"] }];
  const walk = () => {
    enterHub({ regions }, [DOOR]);
    stage.play.rig.spawn([0, 1, 0]);
    stage.keys.hold("right");
    stage.run(1.5);
    return stage.play.rig.player.x;
  };
  expect(walk()).toBeLessThan(4);
  expect(stage.toasts.at(-1)).toContain("garden");
  stage.progress.complete("garden");
  expect(walk()).toBeGreaterThan(5);
});

test("a door within a level opens as soon as the player has its key", () => {
  stage.load({ id: "loft" }, { ...DOOR, needItems: { key: 1 } });
  const [door] = stage.level.entities as Door[];
  const before = door.open;
  stage.play.rules.add("key", 1);
  expect([before, door.open]).toEqual([false, true]);
});

test("changes of another window are kept and joined with those of this one", () => {
  enterHub();
  stage.play.rules.add("moeda", 7);
  const other = HUB.get();
  HUB.change((save) => ({ ...save, items: { moeda: 27, arma: 1 }, gone: [1], colors: ["blue"] }));
  stage.play.rules.add("moeda", -5);
  expect(HUB.get()).toMatchObject({ items: { moeda: 22, arma: 1 }, gone: [1], colors: ["blue"] });
  expect(other.items).toEqual({ moeda: 7 });
});

test("a shop counts the coins that another window has left", () => {
  enterHub();
  stage.play.rules.add("moeda", 30);
  HUB.change((save) => ({ ...save, items: { moeda: 10, vida: 1 } }));
  stage.play.hub.meetPurse();
  expect([count("moeda"), count("vida")]).toEqual([10, 1]);
  stage.play.rules.add("moeda", -10);
  expect(HUB.get().items).toMatchObject({ moeda: 0, vida: 1 });
});

test("after a fall off the hub the player is back at the last safe place", () => {
  enterHub();
  stage.keys.hold("right");
  stage.run(0.8);
  stage.keys.hold();
  stage.run(0.2);
  const { x } = stage.play.rig.player;
  stage.play.hardships.fall();
  stage.play.respawn();
  expect([x > 1, Math.abs(stage.play.rig.player.x - x) < 1]).toEqual([true, true]);
});

test("a new layout keeps only what the player owns, and no door ever counts as taken", () => {
  const save = { ...HUB.get(), sig: "old", gone: [0], items: { moeda: 4 }, well: 3 };
  expect(ofLayout(save, "new")).toMatchObject({ sig: "new", gone: [], well: -1, items: { moeda: 4 } });
  expect(ofLayout(save, "old").gone).toEqual([0]);
  expect(["door", "dirt", "deco", "star"].map((type) => canGo({ type, pos: [0, 0, 0] }))).toEqual([
    false,
    true,
    false,
    true,
  ]);
  const returning = { type: "collect", item: "berry", respawn: 4 };
  expect(canGo({ type: "block", pos: [0, 0, 0], components: [returning] })).toBe(false);
});

test("what comes back a while after it was taken is there again at the next visit", () => {
  const berry = { type: "collect", item: "berry", respawn: 60 };
  const things: EntityDef[] = [
    { type: "thing", pos: [0, 1, 0], components: [berry] },
    { type: "light", pos: [0, 1, 0] },
  ];
  const alive = () => stage.level.entities.map((entity) => entity.alive);
  enterHub({}, things);
  stage.run(3.1);
  expect(alive()).toEqual([false, false]);
  enterHub({}, things);
  expect(alive()).toEqual([true, true]);
});

test("a level leads on to its `next`, and from there the player can return to the hub", () => {
  enterHub();
  stage.play.rules.add("arma", 1);
  stage.play.rig.spawn([12, 1, 0]);
  stage.run(0.1);
  stage.load({ id: "garden", next: "pond" });
  expect(stage.play.leadsOn).toBe(false);
  stage.levels.set("pond", levelOf([], { id: "pond" }));
  stage.play.keepWin();
  stage.play.rules.add("moeda", 2);
  stage.play.completeLevel(new Vector3());
  stage.clock.setState("playing");
  stage.play.goOn();
  expect(stage.opened).toBe("pond");
  stage.load({ id: "pond" });
  stage.run(3.1);
  expect(HUB.get().items.moeda).toBe(10 + 2);
  expect([stage.play.leadsOn, stage.play.goesHome, count("arma")]).toEqual([false, true, 1]);
  stage.play.movesOn("cellar");
  stage.load({ id: "cellar" });
  expect(stage.play.goesHome).toBe(true);
  stage.play.leaveLevel();
  expect(stage.opened).toBe("hub");
});

test.each([
  [1e100, 1e100, 1e100],
  [0, 1e9, 0],
])("a damaged record with the place %s, %s, %s and endless hearts still lets the player in", (...pos) => {
  enterHub();
  stage.run(3.1);
  HUB.change((save) => ({ ...save, pos, items: { vida: 1e9 } }));
  enterHub();
  stage.run(0.1);
  expect(stage.play.rig.player.y).toBeLessThan(10);
  expect(stage.play.attempt.maxHp).toBeLessThan(100);
});

test("a victory in a mode completes the door that led there, even from a later level, and the play goes on", () => {
  enterHub();
  const door = () => stage.level.entities[0] as Door;
  stage.play.hub.touchDoor(door());
  enterGarden();
  stage.play.movesOn("cellar");
  stage.load({ id: "cellar" }, MOLE);
  stage.play.rules.add("moeda", 5);
  stage.play.markLevelDone();
  stage.play.markLevelDone();
  expect(stage.clock.state).toBe("playing");
  stage.play.rules.add("moeda", 2);
  stage.play.leaveLevel();
  expect(HUB.get().items.moeda).toBe(5 + 10 + 2);
  enterHub();
  expect([door().done, (stage.level.entities.at(-1) as Npc).name]).toEqual([true, "Mole"]);
});

test("a door within a level leads to its next part, and the player keeps what was found and the way back", () => {
  enterHub();
  stage.play.hub.touchDoor(stage.level.entities[0] as Door);
  stage.levels.set("loft", levelOf([], { id: "loft" }));
  enterGarden({ type: "door", pos: [3, 1, 0], level: "loft" });
  stage.play.rules.add("moeda", 4);
  stage.play.hub.touchDoor(stage.level.entities[0] as Door);
  for (let tries = 0; tries < 2; tries++) {
    stage.load({ id: "loft" });
    stage.play.rules.add("moeda", 3);
    // What the first try found is stored, and taken back in the second.
    stage.run(3.1);
  }
  stage.play.goal.completeLevel(stage.play.rig.player as never);
  expect([HUB.get().items.moeda, stage.progress.level("garden").done]).toEqual([4 + 3 + 10, true]);
});

test("a character who takes another one's place is still there at the next visit", () => {
  const rules: LevelRule[] = [
    {
      when: { type: "after", seconds: 1 },
      do: [
        { type: "hide", target: "sad" },
        { type: "show", target: "happy" },
      ],
    },
  ];
  const visit = (seconds: number) => {
    enterHub({ rules }, [
      { type: "npc", pos: [-9, 1, 0], tag: "sad" },
      { type: "npc", pos: [-9, 1, 0], tag: "happy", hidden: true },
    ]);
    stage.run(seconds);
    return stage.level.entities.map(({ alive }) => alive);
  };
  visit(5);
  expect(visit(0)).toEqual([false, true]);
});

test("characters appear and vanish as levels are won, and after the last one a friend names no further door", () => {
  const both = ["garden", "mine"];
  const signs = [{ hideWhenLevel: both }, { showWhenLevel: both, hideWhenLevel: "tower" }];
  const shown = () => {
    enterHub({}, [DOOR, ...signs.map((when): EntityDef => ({ type: "npc", pos: [-9, 1, 0], ...when }))]);
    return stage.level.entities.slice(1, 3).map(({ alive }) => alive);
  };
  const friend = { id: "mole", name: "Mole", look: "", level: "garden", thanks: ["!"], met: false };
  HUB.change((save) => ({ ...save, friends: { mole: friend } }));
  const states = [shown()];
  for (const level of [...both, "tower"]) {
    stage.progress.complete(level);
    states.push(shown());
  }
  expect(states).toEqual([
    [true, false],
    [true, false],
    [false, true],
    [false, false],
  ]);
  expect((stage.level.entities.at(-1) as Npc).def.lines).toEqual(["!"]);
});
