// The life of the valley: how it is made, how a hero arrives in it, and how one step of it goes.
import { lengthOf } from "../../../core/maths";
import { translate } from "../../../texts/translate";
import { bringEarned, layOutEarned } from "./bag";
import { updateUnits } from "./behaviour";
import { GOLD, HERO_RING } from "./colours";
import type { DungeonDef } from "./data";
import { dungeonDone } from "./dungeons";
import { payForDeath, wakingPlace } from "./harm";
import { updateHero, updateHeroInput } from "./hero-control";
import type { HeroStats, RpgHero } from "./hero-record";
import { refreshStats, saveInTime, saveNow, unpackBits } from "./heroes";
import { levelNeeded, type RpgItem } from "./items";
import { growSpots, updateLoot } from "./loot";
import { acceptQuest, canGoOn, qs } from "./quests";
import { updateAreas, updateProjs } from "./shots";
import { COMPANION, spawnAlly } from "./spawn";
import { difficulty, heroClass, place, reveal, SAFE_AT_FIRST, SIGHT } from "./state";
import { makeUnit } from "./units";
import type { HeroCommands, Valley } from "./valley-record";
import type { Places, Point, RpgUnit } from "./world";
import { safeCells, spawnAll, updateZones } from "./zones";

type Setting = Pick<Valley, "data" | "prefs" | "grid" | "places" | "random" | "stage" | "test">;

/** Old saves keep the seen cells of this level without its name. */
const FIRST_LEVEL = "vale";

/** Seconds between two updates of the cells that the hero has seen. */
const REVEAL_EVERY = 0.4;

const NO_STATS: HeroStats = {
  for: 0,
  des: 0,
  vit: 0,
  ene: 0,
  maxHp: 1,
  maxRes: 1,
  armor: 0,
  dmg: [1, 3],
  dmgPct: 0,
  crit: 0,
  ias: 0,
  leech: 0,
  ms: 0,
  regen: 0,
  gold: 0,
  skill: 0,
  undead: 0,
};

export function makeValley(setting: Setting): Valley {
  const { data, grid, places, test } = setting;
  const dungeon = data.dungeons.find(({ level }) => level === places.level) ?? null;
  return {
    ...setting,
    dungeon,
    safe: test || dungeon ? new Uint8Array() : safeCells(setting),
    commands: noCommands(),
    phase: "idle",
    time: 0,
    explored: new Uint8Array(grid.cells.length),
    hero: null,
    heroUnit: null,
    st: NO_STATS,
    hp: 1,
    res: 0,
    cds: new Map(),
    buff: { t: 0, dmg: 0, armor: 0 },
    potHeal: { t: 0, rate: 0 },
    whirl: { t: 0, tick: 0, skill: "" },
    portalCast: 0,
    felledBy: "",
    dodgeT: 0,
    order: null,
    units: [],
    npcs: places.npcs.map((npc) => makeNpc(setting, npc)),
    loot: [],
    projs: [],
    areas: [],
    portals: null,
    waits: [],
    zoneNow: null,
    respawn: new Map(),
    bossNear: null,
    selected: null,
    saveT: Number.POSITIVE_INFINITY,
    exploreT: 0,
    cheat: { god: false, infRes: false, noCd: false },
    dmgLog: [],
    dmgTotal: 0,
  };
}

function noCommands(): HeroCommands {
  return {
    moveX: 0,
    moveZ: 0,
    skills: [false, false, false, false],
    attack: false,
    right: false,
    holding: false,
    lifePotion: false,
    resourcePotion: false,
    interact: false,
    dodge: false,
    pointing: false,
    pointX: 0,
    pointZ: 0,
    pointUnit: null,
  };
}

function makeNpc({ data, places, random }: Setting, npc: Places["npcs"][number]): RpgUnit {
  const known = data.npcs.get(npc.id);
  const unit = makeUnit(random, {
    kind: "npc",
    faction: 2,
    sheet: known?.sheet || npc.look || "npc_guarda",
    height: places.heroHeight,
    name: known?.name || npc.name || npc.id,
    x: npc.x,
    z: npc.z,
    npc: npc.id,
  });
  unit.pose.facingX = npc.facingX;
  unit.pose.facingZ = npc.facingZ;
  return unit;
}

/** Takes out the hero with all his effects, the monsters and the loot. Town characters, doors and waypoints stay. */
export function clearWorld(v: Valley): void {
  if (v.whirl.t > 0) v.stage.whirling(false);
  for (const list of [v.units, v.projs, v.areas, v.loot]) list.length = 0;
  v.waits = [];
  v.portals = null;
  v.heroUnit = null;
  v.selected = null;
  v.bossNear = null;
  v.order = null;
  v.buff = { t: 0, dmg: 0, armor: 0 };
  v.potHeal = { t: 0, rate: 0 };
  v.whirl = { t: 0, tick: 0, skill: "" };
  v.portalCast = 0;
  v.dodgeT = 0;
}

/** Clears the valley and begins to play with this hero. */
export function startHero(v: Valley, hero: RpgHero): void {
  clearWorld(v);
  v.hero = hero;
  fitHero(v, hero);
  v.explored = seenCells(v, hero);
  setGates(v);

  const { places, random, stage } = v;
  const { resource, sheet } = heroClass(v);
  const unit = makeUnit(random, {
    kind: "hero",
    faction: 0,
    sheet,
    height: places.heroHeight,
    name: hero.name,
    x: 0,
    z: 0,
  });
  unit.pose.ring = HERO_RING;
  v.heroUnit = unit;
  refreshStats(v);
  v.hp = v.st.maxHp;
  v.res = resource.start ? v.st.maxRes : 0;
  const fromElsewhere = hero.where !== undefined && hero.where !== places.level;
  place(v, unit, ...(hero.fallen ? wakingPlace(v) : arrival(v, hero)));
  hero.where = places.level;
  v.units.push(unit);
  if (hero.ally) spawnAlly(v, COMPANION);
  for (const npc of v.npcs) npc.hidden = hero.ally && npc.npc === COMPANION;
  spawnAll(v);
  layOutEarned(v, hero);
  v.cds.clear();
  v.dodgeT = SAFE_AT_FIRST;
  v.time = 0;
  // He sees what is around him at once.
  v.exploreT = REVEAL_EVERY;
  v.phase = "play";
  if (v.dungeon && !v.test) announceDungeon(v, v.dungeon);
  const story = hero.introSeen ? hero.untold && !v.dungeon && "ending" : "intro";
  if (story) {
    v.phase = "story";
    stage.open(story);
  } else if ((!fromElsewhere || hero.victor) && canGoOn(v)) {
    // The player may have declined the next difficulty before. Since nothing else is left to do, it is offered again.
    stage.open("nightmare");
  }
  if (!v.dungeon) hero.victor = undefined;
  payForDeath(v);
  stage.teleported();
  stage.changed();
  saveNow(v);
}

/** Makes a saved hero fit the present data. He always knows his basic attack. Bags grow to the size that the rules
 * give them, and larger ones stay as they are. No item in them needs a higher level than an item found on his
 * difficulty. */
function fitHero(v: Valley, hero: RpgHero): void {
  const { invCols, invRows, stashCols, stashRows } = v.data.rules;
  hero.ranks[heroClass(v).skills[0]] ||= 1;
  const grow = (cells: (RpgItem | null)[], size: number) => {
    while (cells.length < size) cells.push(null);
  };
  grow(hero.inv, invCols * invRows);
  grow(hero.stash, stashCols * stashRows);
  const bonus = difficulty(v).lvl;
  for (const item of [...hero.inv, ...hero.stash]) {
    if (item?.kind === "equip" && !item.unique) item.req = Math.min(item.req, levelNeeded(item.ilvl, bonus));
  }
}

function seenCells({ grid, places }: Valley, hero: RpgHero): Uint8Array {
  const size = grid.cells.length;
  const old = places.level === FIRST_LEVEL && hero.explored;
  const seen =
    hero.fog[places.level] ?? (old ? { w: hero.exploredW ?? grid.W, b: hero.explored } : undefined);
  return seen?.w === grid.W ? unpackBits(seen.b, size) : new Uint8Array(size);
}

/** Opens the gates that this hero has opened before, and shuts all others. */
function setGates(v: Valley): void {
  const gates = new Map<string, boolean>();
  for (const { id, reward } of v.data.quests) {
    if (reward.opens) gates.set(reward.opens, gates.get(reward.opens) || qs(v, id) === "done");
  }
  for (const [group, open] of gates) v.stage.gate(group, open);
  v.grid.rebuild();
}

/** Gives where the hero arrives: where he was, beside the door of the dungeon that he comes out of, or at the level's
 * start. */
function arrival({ data, grid, places }: Valley, hero: RpgHero): Point {
  let [x, z] = hero.pos;
  if (hero.where !== undefined && hero.where !== places.level) {
    const left = data.dungeons.find(({ from, level }) => level === hero.where && from === places.level);
    [x, z] = left ? [left.entrance[0] + 1, left.entrance[1] - 1.5] : [0, 0];
  }
  const nowhere = (x === 0 && z === 0) || !grid.walkable(x, z);
  return nowhere ? [places.startX, places.startZ] : [x, z];
}

function announceDungeon(v: Valley, { id, mlevel, name, quest: questId }: DungeonDef): void {
  const done = dungeonDone(v, id);
  const line = done
    ? translate("Masmorra completa ✔ · os monstros voltaram")
    : translate("Masmorra · nível {n}", { n: mlevel + difficulty(v).lvl });
  v.stage.banner(translate(name), line, done ? GOLD : "#ff8a6a");
  const quest = v.data.quests.find((each) => each.id === questId);
  if (quest && !done) acceptQuest(v, quest);
}

/** Runs when the player has closed the pages of a story. */
export function closeStory(v: Valley, story: "intro" | "ending"): void {
  if (v.phase !== "story" || !v.hero) return;
  v.phase = "play";
  if (story === "ending") {
    v.hero.untold = undefined;
    v.stage.open("nightmare");
  } else v.hero.introSeen = true;
  saveNow(v);
}

/** Begins the next difficulty: all quests start again in town, and the monsters are stronger. */
export function nextDifficulty(v: Valley): void {
  const { data, hero, stage } = v;
  if (!hero || hero.diff + 1 >= data.difficulties.length) return;
  hero.diff++;
  hero.quests = {};
  hero.ended = false;
  hero.untold = undefined;
  saveNow(v);
  bringEarned(v, hero);
  hero.pos = [0, 0];
  startHero(v, hero);
  stage.banner(
    translate(difficulty(v).name),
    translate("Os monstros ficaram mais fortes… e os tesouros melhores."),
    "#ff5a4a",
  );
}

/** Plays one step of this many seconds. The valley goes on round a dead hero, and stands still during stories and
 * behind the title. */
export function stepValley(v: Valley, dt: number): void {
  if (v.phase !== "play" && v.phase !== "dead") return;
  v.time += dt;
  if (v.hero) v.hero.time += dt;
  updateHeroInput(v);
  updateHero(v, dt);
  updateUnits(v, dt);
  updateProjs(v, dt);
  updateAreas(v, dt);
  updateLoot(v);
  growSpots(v, dt);
  updateZones(v, dt);
  v.saveT -= dt;
  if (v.saveT <= 0) saveNow(v);
  v.exploreT += dt;
  if (v.exploreT < REVEAL_EVERY || !v.hero || !v.heroUnit) return;
  v.exploreT = 0;
  const { x, z } = v.heroUnit;
  reveal(v, x, z, SIGHT);
  if (lengthOf(x - v.hero.pos[0], z - v.hero.pos[1]) > 1) saveInTime(v);
}
