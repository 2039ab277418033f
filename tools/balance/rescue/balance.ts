// Finds out whether every baby of the rescue levels can be reached and brought home, from wherever it runs when the
// line breaks. With enough lives, even players who never look for cats should win, and longer lines should pay more.
import { makeRng } from "../../../src/engine/core/random";
import { type ComponentOf, findComponent, levelComponents } from "../../../src/engine/level/components";
import type { LevelDef } from "../../../src/engine/level/level-def";
import { addThing, noThings } from "../../../src/engine/modes/rescue/rules/level-things";
import { makeState, type RescueState, type Spot } from "../../../src/engine/modes/rescue/rules/state";
import { TileGrid } from "../../../src/engine/modes/rescue/rules/tile-grid";
import { World } from "../../../src/engine/world/world";
import { readJsonFile } from "../../lib/read-json.mjs";
import { JumpMap } from "./jump-map";
import { playLevel } from "./player";

const LEVELS = ["midnight-pantry", "roof-gardens"];
const GAMES = 20;
/** How long the player lets the line grow. */
const LINES = [1, 3, 7];
const LIVES = 999;
/** A player who watches out for cats and brings two babies home at a time should win with the level's own lives in
 * this share of games. */
const AWAKE = { games: 60, line: 2, enough: 0.75 };
/** The least number of games that must end with all babies home. In the others, the player runs into the same cat for
 * ten minutes. */
const LEAST_HOME = 0.7 * GAMES;

type OpenLevel = (seed: number, lives?: number) => RescueState;

function openLevel(id: string): OpenLevel {
  const file = new URL(`../../../games/playground/levels/${id}.json`, import.meta.url);
  const def = readJsonFile(file) as LevelDef;
  const component = findComponent(levelComponents(def), "rescue") as ComponentOf<"rescue">;
  const grid = new TileGrid(new World(def).blocks, component);
  const [x, y] = def.start.pos;
  return (seed, lives = component.lives) => {
    const random = makeRng(seed);
    const things = noThings();
    for (const entity of def.entities) addThing(things, entity, random);
    const run = { lives, score: 0 };
    return makeState(grid, { x, y: y - 0.5 }, things, component, run, random);
  };
}

const mean = (values: readonly number[]) =>
  Math.round((10 * values.reduce((sum, value) => sum + value, 0)) / values.length) / 10;

type Rows = Record<string, Record<string, string | number | boolean>>;

/** Whether every baby can be reached from the start, brought home, and reached again from there. */
function findWays(id: string, { babies, door, start }: RescueState, map: JumpMap, rows: Rows): boolean {
  const leads = (from: Spot | null, to: Spot | null) =>
    from !== null && to !== null && map.path(from, to) !== null;
  return babies
    .map(({ colour, home }) => {
      const ways = { fetched: leads(start, home), home: leads(home, door), fetchedLater: leads(door, home) };
      rows[`${id}, ${colour} at ${home.x}, ${home.y + 0.5}`] = ways;
      return Object.values(ways).every(Boolean);
    })
    .every(Boolean);
}

/** Whether enough games ended with all babies home. */
function playGames(name: string, open: OpenLevel, map: JumpMap, line: number, rows: Rows): boolean {
  console.log(`plays   ${name}, ${GAMES} games`);
  const played = Array.from({ length: GAMES }, (_, i) => playLevel(open(i + 1, LIVES), map, line));
  const home = played.filter((game) => game.home).length;
  rows[name] = {
    home: `${home} of ${GAMES}`,
    seconds: mean(played.map(({ seconds }) => seconds)),
    score: mean(played.map(({ score }) => score)),
    deaths: mean(played.map(({ deaths }) => deaths)),
    "broken lines": mean(played.map(({ breaks }) => breaks)),
  };
  return home >= LEAST_HOME;
}

/** Whether players who watch out for cats have a fair chance in the level. */
function playAwake(id: string, open: OpenLevel, map: JumpMap): boolean {
  const { enough, games, line } = AWAKE;
  console.log(`plays   ${id} with the level's lives, ${games} games`);
  const played = Array.from({ length: games }, (_, i) => playLevel(open(i + 1), map, line, true));
  const home = played.filter((game) => game.home).length;
  const fair = home >= enough * games;
  console.log(
    `${fair ? "holds " : "MISSES"}  ${id}: who looks gets home with the level's lives, ${home} of ${games}`,
  );
  return fair;
}

export async function balance(): Promise<boolean> {
  const ways: Rows = {};
  const games: Rows = {};
  const good = LEVELS.flatMap((id) => {
    const open = openLevel(id);
    const level = open(1);
    const map = new JumpMap(level.grid, level.start);
    const lines = LINES.map((line) => playGames(`${id}, lines of ${line}`, open, map, line, games));
    return [findWays(id, level, map, ways), playAwake(id, open, map), ...lines];
  });
  console.table(ways);
  console.table(games);
  return good.every(Boolean);
}
