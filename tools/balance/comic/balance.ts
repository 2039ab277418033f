// Plays the comic's little games with players of three skills: who wins, and what each star takes. npm run balance --
// comic --runs 400
import { parseArgs } from "node:util";
import type { MiniGameDef } from "../../../src/engine/modes/comic/rules/book";
import { quantile } from "../../lib/quantile";
import { readJsonFile } from "../../lib/read-json.mjs";
import { play, SKILLS, type Skill } from "./players";

const { values: options } = parseArgs({
  allowPositionals: true,
  strict: false,
  options: { runs: { type: "string", default: "200" } },
});

const BOOK = new URL("../../../games/playground/design/book.json", import.meta.url);
const TRIES = 3;
/** Share of eight-year-olds who should win within three tries. */
const TARGETS: Readonly<Record<string, number>> = { anzol: 0.6 };
const TARGET = 0.95;

const percent = (share: number) => `${Math.round(100 * share)} %`;

function tryOut(def: MiniGameDef, skill: Skill) {
  const games = Array.from({ length: Number(options.runs) }, (_, i) => play(def, skill, i + 1));
  const won = games.filter(({ failed }) => !failed);
  const lasts = won.length / games.length;
  const scores = won.map(({ score }) => score);
  return {
    lasts,
    inTries: 1 - (1 - lasts) ** TRIES,
    points: won.length > 0 ? [0.1, 0.5, 0.9].map((share) => quantile(scores, share)).join(", ") : "",
    stars: def.stars
      .map((_, i) => percent(won.filter(({ stars }) => stars > i).length / games.length))
      .join(", "),
  };
}

export async function balance(): Promise<boolean> {
  const { meta } = readJsonFile(BOOK) as { meta: { games: Record<string, MiniGameDef> } };
  const rows: Record<string, Record<string, string>> = {};
  const missed: string[] = [];
  for (const def of Object.values(meta.games)) {
    for (const [name, skill] of Object.entries(SKILLS)) {
      const { lasts, inTries, points, stars } = tryOut(def, skill);
      rows[`${def.id}, ${name}`] = {
        lasts: percent(lasts),
        "in three tries": percent(inTries),
        "points (1 in 10, median, 9 in 10)": points,
        "one, two, three stars": stars,
      };
      const target = TARGETS[def.id] ?? TARGET;
      if (skill === SKILLS["eight years"] && inTries < target) missed.push(`${def.id}: ${percent(target)}`);
    }
  }
  console.table(rows);
  console.log(
    missed.length > 0
      ? `Too hard for eight years, in three tries: ${missed.join(", ")}`
      : "All targets hold.",
  );
  return missed.length === 0;
}
