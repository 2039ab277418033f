// Plays the chess journey: beginners should get on, casual players should lose a heart now and then and sometimes win
// it all.
import { Workers } from "../workers";
import { type Battles, PEOPLE, type PersonId, type Tale } from "./play";
import type { JourneyTasks } from "./worker";

const RUNS = 20;
const percent = (share: number) => `${Math.round(100 * share)} %`;

function countOf(tales: readonly Tale[], stop: string, what: keyof Battles): number {
  return tales.reduce((sum, { battles }) => sum + (battles[stop]?.[what] ?? 0), 0);
}

/** Share of the battles at a stop that the player won, of those that had a winner. */
function shareWon(tales: readonly Tale[], stop: string): number {
  const won = countOf(tales, stop, "won");
  return won / Math.max(1, won + countOf(tales, stop, "lost"));
}

function told(tales: readonly Tale[], stop: string): string {
  const drawn = countOf(tales, stop, "drawn");
  return `${percent(shareWon(tales, stop))}${drawn > 0 ? `, ${drawn} drawn` : ""}`;
}

export async function balance(): Promise<boolean> {
  const workers = new Workers<JourneyTasks>(new URL("worker.ts", import.meta.url));
  const people = Object.keys(PEOPLE) as PersonId[];
  const seeds = Array.from({ length: RUNS }, (_, i) => 1 + i);
  const all = await Promise.all(
    people.map((id) => Promise.all(seeds.map((seed) => workers.ask("tell", id, seed)))),
  );
  workers.dismiss();
  const tales = Object.fromEntries(people.map((id, i) => [id, all[i]])) as Record<PersonId, Tale[]>;
  const stops = [...new Set(all.flat().flatMap(({ battles }) => Object.keys(battles)))];
  console.table(
    Object.fromEntries(
      stops.map((stop) => [stop, Object.fromEntries(people.map((id) => [id, told(tales[id], stop)]))]),
    ),
  );
  const journeys = (id: PersonId) => tales[id].filter(({ won }) => won).length / RUNS;
  const middle = (id: PersonId) => tales[id].map(({ reached }) => reached).sort((a, b) => a - b)[RUNS >> 1];
  for (const id of people) {
    console.log(
      `${id}: ${percent(journeys(id))} of the journeys won, the middle one reaches stop ${middle(id)}`,
    );
  }
  const goals = {
    "a beginner wins the first battle nine times in ten": shareWon(tales.beginner, "portao") >= 0.9,
    "a casual player wins one journey in two to eight":
      journeys("casual") >= 1 / 8 && journeys("casual") <= 1 / 2,
    "a good player wins more journeys than a casual one": journeys("good") > journeys("casual"),
    "before the last boss a casual player wins three battles in four everywhere, and few are drawn": stops
      .slice(0, -1)
      .every(
        (stop) => shareWon(tales.casual, stop) >= 0.75 && countOf(tales.casual, stop, "drawn") <= RUNS / 2,
      ),
    "a beginner passes the garden in most journeys": middle("beginner") >= 5,
  };
  for (const [goal, holds] of Object.entries(goals)) console.log(holds ? "holds:" : "FAILS:", goal);
  return Object.values(goals).every(Boolean);
}
