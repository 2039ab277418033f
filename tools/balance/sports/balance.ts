// How each sport plays, in numbers: matches won by three kinds of people, and the nine cups at the first try.
import { SPORT_IDS, type SportId } from "../../../src/engine/modes/sports/rules/catalogue";
import type { MachineLevel } from "../../../src/engine/modes/sports/rules/skill";
import { quantile } from "../../lib/quantile";
import { Crew } from "../crew";
import { PEOPLE, type PersonKind } from "./person";
import { type Game, type Result, ROSTER } from "./play";
import type { SportsTasks } from "./worker";

const LEVELS: readonly MachineLevel[] = ["easy", "medium", "hard"];
const KINDS = Object.keys(PEOPLE) as PersonKind[];
const MATCHES = 20;
const LONGEST_MINUTES = 20;
/** Won by some and lost by others, on medium and on hard. The other sports are easy or hard on purpose. */
const CONTESTED: readonly SportId[] = ["soccer", "hockey", "badminton", "bowling"];

const share = (results: readonly Result[]) =>
  Math.round((100 * results.filter(({ won }) => won).length) / results.length);
const percent = (results: readonly Result[]) => `${share(results)} %`;

type Rows = Record<string, Record<string, string | number>>;

export async function balance(): Promise<boolean> {
  const crew = new Crew<SportsTasks>(new URL("./worker.ts", import.meta.url));
  const play = (game: Omit<Game, "seed">) =>
    Promise.all(Array.from({ length: MATCHES }, (_, i) => crew.ask("play", { ...game, seed: i + 1 })));
  const quick: Rows = {};
  const cups: Rows = {};
  const faults: string[] = [];

  await Promise.all(
    SPORT_IDS.map(async (sport) => {
      const byKind = await Promise.all(
        KINDS.map((person) => Promise.all(LEVELS.map((level) => play({ sport, person, level })))),
      );
      byKind.forEach((byLevel, i) => {
        quick[`${sport}, ${KINDS[i]}`] = quickRow(byLevel);
      });
      const all = byKind.flat(2);
      if (all.some(({ ended, minutes }) => !ended || minutes > LONGEST_MINUTES)) {
        faults.push(`${sport}: a match lasts over ${LONGEST_MINUTES} minutes`);
      }
      if (!CONTESTED.includes(sport)) return;
      for (const level of [1, 2]) {
        const wins = share(byKind.flatMap((byLevel) => byLevel[level]!));
        if (wins === 0 || wins === 100) faults.push(`${sport}, ${LEVELS[level]}: ${wins} % won`);
      }
    }),
  );
  await Promise.all(
    SPORT_IDS.flatMap((sport) =>
      (["beginner", "player"] as const).map(async (person) => {
        const rivals = ROSTER.cups[sport].rivals.map((_, rival) =>
          play({ sport, person, level: "medium", rival }),
        );
        const row = (await Promise.all(rivals)).map((results, i) => [`rival ${i + 1}`, percent(results)]);
        cups[`${sport}, ${person}`] = Object.fromEntries(row);
      }),
    ),
  );
  crew.dismiss();

  console.table(sorted(quick));
  console.log("Cups on medium, first tries won:");
  console.table(sorted(cups));
  for (const fault of faults) console.log(`MISSES  ${fault}`);
  if (faults.length === 0)
    console.log("holds   every match ends in time, and nobody always wins what is contested");
  return faults.length === 0;
}

function quickRow(byLevel: readonly (readonly Result[])[]): Record<string, string | number> {
  const all = byLevel.flat();
  const minutes = all.map((result) => result.minutes);
  const rallies = all.flatMap((result) => result.rallies);
  return {
    ...Object.fromEntries(LEVELS.map((level, i) => [level, percent(byLevel[i]!)])),
    minutes: quantile(minutes, 0.5).toFixed(1),
    longest: quantile(minutes, 1).toFixed(1),
    touches: quantile(rallies, 0.5),
  };
}

/** Answers come as they are ready; the tables keep the order of the sports. */
function sorted(rows: Rows): Rows {
  const place = (name: string) => SPORT_IDS.findIndex((sport) => name.startsWith(`${sport},`));
  return Object.fromEntries(
    Object.entries(rows).sort(([a], [b]) => place(a) - place(b) || a.localeCompare(b)),
  );
}
