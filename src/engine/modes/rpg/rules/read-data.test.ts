import { expect, test } from "vitest";
import file from "../../../../../games/playground/design/rpg.json";
import { TEXTS as GAME_TEXTS } from "../../../../../games/playground/texts/rpg-texts";
import { lengthOf } from "../../../core/maths";
import type { LevelDef } from "../../../level/level-def";
import { World } from "../../../world/world";
import { TEXTS as MODE_TEXTS } from "../texts";
import { EQUIP_SLOTS } from "./data";
import { LevelPlaces } from "./places";
import { readRpgData } from "./read-data";
import { DATA, valleyWith } from "./valley-for-tests";
import { CELL, WalkGrid } from "./walk-grid";

const LEVELS = import.meta.glob<LevelDef>("/games/playground/levels/{vale,masmorra-*}.json", {
  eager: true,
  import: "default",
});
const levels = Object.values(LEVELS);
const level = (id: string) => levels.find((each) => each.id === id)!;
const tags = (id: string, type: string) =>
  level(id).entities.flatMap((each) => (each.type === type ? (each.tag ?? []) : []));

test("the data has no mistakes, and its levels contain everything that it names", () => {
  const { bosses, dungeons, npcs, quests, zones } = DATA;
  for (const slot of EQUIP_SLOTS) {
    expect([...DATA.weapons.values(), ...DATA.armors.values()].some((base) => base.slot === slot)).toBe(true);
  }
  expect(zones.filter(({ count, mobs }) => count > 0 && mobs.length === 0)).toEqual([]);
  expect(bosses.length).toBeGreaterThan(0);
  expect(tags("vale", "npc").toSorted()).toEqual([...npcs.keys()].toSorted());
  for (const { boss, from, id, level: own } of dungeons) {
    expect(tags(from, "deco")).toContain(`masmorra:${id}`);
    expect(tags(own, "deco")).toEqual(expect.arrayContaining(["saida", "bau_masmorra", `chefe:${boss}`]));
  }
  const groups = new Set(level("vale").blocks.map(({ group }) => group));
  for (const { goal, requires, reward } of quests) {
    if (goal.type === "reach") expect(tags("vale", "checkpoint")).toContain(goal.target);
    if (reward.opens) expect(groups).toContain(reward.opens);
    // A beaten dungeon stays beaten on the next difficulty, so no quest may require a dungeon's quest.
    expect(quests.find(({ id }) => id === requires)?.dungeon).toBeUndefined();
  }
});

test("the hero can walk to every place where somebody or something may be put, so nobody wakes inside a fence", () => {
  const vale = level("vale");
  const world = new World(vale);
  for (const { group } of vale.blocks) if (group) world.setGroupHidden(group, true);
  const grid = new WalkGrid(world, vale);
  const [x, , z] = vale.start.pos;
  const reached = new Set([grid.idx(x, z)]);
  for (const cell of reached) {
    const column = grid.x0 + (cell % grid.W);
    const row = grid.z0 + Math.floor(cell / grid.W);
    for (const [dx, dz] of [
      [1, 0],
      [-1, 0],
      [0, 1],
      [0, -1],
    ] as const) {
      if (grid.walkable(column + dx, row + dz)) reached.add(grid.idx(column + dx, row + dz));
    }
  }
  const closed = [...grid.cells.keys()].filter((i) => grid.cells[i] === CELL.floor && !reached.has(i));
  expect(closed).toEqual([]);
  expect(reached.size).toBeGreaterThan(5000);
});

test("a hero who comes out of a dungeon stands before its door", () => {
  for (const { from, id, level: inside } of DATA.dungeons) {
    const outside = level(from);
    const grid = new WalkGrid(new World(outside), outside);
    const { places } = new LevelPlaces(outside, outside.entities, 1.5);
    const { x, z } = valleyWith({ grid, places, hero: { where: inside } }).heroUnit!;
    const door = places.props.find((prop) => prop.id === id)!;
    expect(lengthOf(door.x - x, door.z - z), id).toBeLessThan(3);
    expect(grid.los(x, z, door.x, door.z, false), id).toBe(true);
  }
});

const SHOWN = new Set("name desc lore fmt lines offer progress done title text".split(" "));

function textsOf(data: unknown, member = ""): string[] {
  if (typeof data === "string") return SHOWN.has(member) ? [data] : [];
  if (Array.isArray(data)) return data.flatMap((each) => textsOf(each, member));
  return typeof data === "object" && data !== null
    ? Object.entries(data).flatMap(([name, each]) => textsOf(each, name))
    : [];
}

test("every text of the data has four translations", () => {
  const texts = [...textsOf(file), ...Object.values(file.classes).map(({ role }) => role)];
  expect(texts.length).toBeGreaterThan(300);
  const translated = { ...MODE_TEXTS, ...GAME_TEXTS };
  expect(texts.filter((text) => Object.keys(translated[text] ?? {}).length < 4)).toEqual([]);
});

test("entries that name missing things are reported and left out", () => {
  const told: string[] = [];
  const { besouro, ...monsters } = file.monsters;
  const { golpe, ...skills } = file.skills;
  const data = readRpgData(
    { ...file, monsters, skills, rules: { ...file.rules, potionMax: "many" } },
    (place) => told.push(place),
  )!;
  expect(data.classes.get("cavaleiro")!.skills[0]).toBe("corte_largo");
  expect(data.zones.find(({ id }) => id === "trevo")!.mobs).toEqual([["corvo", 3]]);
  // The first quest asked for beetles and is left out. The quests that required it can be played.
  expect(data.quests.some(({ id }) => id === "q_besouros")).toBe(false);
  expect(data.quests.find(({ id }) => id === "q_lorde")!.requires).toBeUndefined();
  expect(data.rules.potionMax).toBe(8);
  expect(told).toEqual(
    expect.arrayContaining([
      "rules.potionMax",
      "classes.cavaleiro.skills[0]: golpe",
      "zones[1].mobs[0]: besouro",
      "quests[0].goal.target: besouro",
      "quests.q_lorde.requires: q_besouros",
    ]),
  );
});

test("without a class the game can't be played", () => {
  expect(readRpgData(undefined, () => {})).toBeNull();
  expect(readRpgData({ ...file, weapons: {} }, () => {})).toBeNull();
  expect(readRpgData("?", () => {})).toBeNull();
});
