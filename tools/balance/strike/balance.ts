// Plays five bots against five at each difficulty, and checks whether both sides of the market have a chance.
import { quantile } from "../../lib/quantile";
import { Workers } from "../workers";
import type { StrikeTasks } from "./worker";

/** With only sixty matches, chance would change the shares by three points. */
const MATCHES = 240;
const WITH_PERSON = 60;
const DIFFICULTIES = ["facil", "normal", "dificil"] as const;

export async function balance(): Promise<boolean> {
  const workers = new Workers<StrikeTasks>(new URL("./worker.ts", import.meta.url));
  const played = await Promise.all(
    DIFFICULTIES.map(async (difficulty) => {
      const seeds = Array.from({ length: MATCHES }, (_, i) => 101 + 7 * i);
      const matches = Promise.all(seeds.map((seed) => workers.ask("play", difficulty, seed)));
      const asPerson = seeds
        .slice(0, WITH_PERSON)
        .map((seed) => workers.ask("playWithPerson", difficulty, seed));
      return { difficulty, matches: await matches, asPerson: await Promise.all(asPerson) };
    }),
  );
  workers.dismiss();

  const rows: Record<string, Record<string, number>> = {};
  const persons: Record<string, Record<string, number>> = {};
  for (const { asPerson, difficulty, matches } of played) {
    const rounds = matches.flatMap((match) => match.rounds);
    const share = (holds: (round: (typeof rounds)[number]) => boolean) =>
      Math.round((100 * rounds.filter(holds).length) / rounds.length);
    rows[difficulty] = {
      "attackers win, %": share(({ attackersWon }) => attackersWon),
      "bomb planted, %": share(({ planted }) => planted),
      "time ran out, %": share(({ reason }) => reason === "Tempo esgotado"),
      "fight, median s": Math.round(
        quantile(
          rounds.map(({ seconds }) => seconds),
          0.5,
        ),
      ),
      "rounds a match": Math.round((10 * rounds.length) / matches.length) / 10,
      "step, median ms":
        Math.round(
          1000 *
            quantile(
              matches.map(({ step }) => step),
              0.5,
            ),
        ) / 1000,
      "without an end": matches.filter(({ ended }) => !ended).length,
    };
    const sum = (of: (match: (typeof asPerson)[number]) => number) =>
      asPerson.reduce((all, match) => all + of(match), 0);
    const perRound = (count: number) => Math.round((100 * count) / sum((match) => match.rounds)) / 100;
    persons[difficulty] = {
      "beats, a round": perRound(sum(({ kills }) => kills)),
      "is beaten, a round": perRound(sum(({ deaths }) => deaths)),
      "wins, % of matches": Math.round((100 * sum(({ won }) => Number(won))) / WITH_PERSON),
    };
  }
  console.table(rows);

  console.log("A person who reacts in 0.3 s, among bots:");
  console.table(persons);

  const { normal } = rows;
  const goals: readonly [string, boolean][] = [
    [
      "attackers win 45 to 55 of 100 rounds at every difficulty",
      Object.values(rows).every((row) => Math.abs(row["attackers win, %"] - 50) <= 5),
    ],
    ["on hard, a person beats somebody in every third round", persons.dificil["beats, a round"] >= 0.33],
    ["the bomb is planted in more than half", normal["bomb planted, %"] > 50],
    ["half of the fights are over in 15 to 40 s", Math.abs(normal["fight, median s"] - 27.5) <= 12.5],
    ["every match ends", Object.values(rows).every((row) => row["without an end"] === 0)],
  ];
  for (const [goal, holds] of goals) console.log(`${holds ? "holds " : "MISSES"}  ${goal}`);
  return goals.every(([, holds]) => holds);
}
