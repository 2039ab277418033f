// Plays the thirty levels of the menagerie some hundred times each, with a newcomer and a regular player.
import type { LevelDef } from "../../../src/engine/level/level-def";
import { readJsonFile } from "../../lib/read-json.mjs";
import { Workers } from "../workers";
import type { LevelReport, Player } from "./player";
import { WIN_RATES } from "./win-rates";
import type { Match3Tasks } from "./worker";

const PLAYS = 200;
const FIRST_SEED = 5011;
/** Percent by which a level's share of wins may differ from the planned one. */
const TOLERANCE = 5;

const mean = (values: readonly number[]) =>
  values.reduce((sum, value) => sum + value, 0) / (values.length || 1);
const percent = (list: readonly LevelReport[], holds: (played: LevelReport) => boolean) =>
  Math.round((100 * list.filter(holds).length) / list.length);

function readLevel(id: string): LevelDef {
  const file = new URL(`../../../games/menagerie/levels/${id}.json`, import.meta.url);
  return readJsonFile(file) as LevelDef;
}

export async function balance(): Promise<boolean> {
  const workers = new Workers<Match3Tasks>(new URL("./worker.ts", import.meta.url));
  const seeds = Array.from({ length: PLAYS }, (_, i) => FIRST_SEED + i);
  const play = (id: string, player: Player) => {
    const { components } = readLevel(id);
    return Promise.all(seeds.map((seed) => workers.ask("play", { components }, player, seed)));
  };
  const levels = await Promise.all(
    Object.keys(WIN_RATES).map(async (id) => ({
      id,
      newcomer: await play(id, "newcomer"),
      regular: await play(id, "regular"),
    })),
  );
  workers.dismiss();

  const rows: Record<string, Record<string, string | number>> = {};
  const strays: string[] = [];
  let stuck = 0;
  for (const { id, ...players } of levels) {
    const row: Record<string, string | number> = {};
    (["newcomer", "regular"] as const).forEach((player, i) => {
      const played = players[player];
      const wins = percent(played, ({ won }) => won);
      const meant = WIN_RATES[id][i];
      if (Math.abs(wins - meant) > TOLERANCE) strays.push(`${id}, ${player}: ${wins} %, not ${meant} %`);
      stuck += played.filter((each) => each.stuck).length;
      row[`${player} wins`] = `${wins} %`;
      row[`${player}: moves left`] = mean(played.filter(({ won }) => won).map(({ left }) => left)).toFixed(1);
      row[`${player}: 3 stars`] = `${percent(played, ({ stars }) => stars === 3)} %`;
    });
    row.shuffles = mean([...players.newcomer, ...players.regular].map(({ shuffles }) => shuffles)).toFixed(2);
    rows[id] = row;
  }
  console.table(rows);
  for (const stray of strays) console.log(`MISSES  ${stray}`);
  console.log(`${strays.length === 0 ? "holds " : "MISSES"}  every win rate within ${TOLERANCE} percent`);
  console.log(`${stuck === 0 ? "holds " : "MISSES"}  no board ends without a move: ${stuck}`);
  return strays.length === 0 && stuck === 0;
}
