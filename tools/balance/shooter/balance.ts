// Five bots against five at each difficulty: whether both sides of the market have their chance.
import { quantile } from "../../lib/quantile";
import { Crew } from "../crew";
import type { ShooterTasks } from "./worker";

/** The goals are about "normal": sixty matches would leave three points of chance on its shares. */
const MATCHES = { facil: 60, normal: 240, dificil: 60 } as const;
const DIFFICULTIES = ["facil", "normal", "dificil"] as const;

export async function balance(): Promise<boolean> {
  const crew = new Crew<ShooterTasks>(new URL("./worker.ts", import.meta.url));
  const played = await Promise.all(
    DIFFICULTIES.map(async (difficulty) => {
      const seeds = Array.from({ length: MATCHES[difficulty] }, (_, i) => 101 + 7 * i);
      const matches = await Promise.all(seeds.map((seed) => crew.ask("play", difficulty, seed)));
      return { difficulty, matches };
    }),
  );
  crew.dismiss();

  const rows: Record<string, Record<string, number>> = {};
  for (const { difficulty, matches } of played) {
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
  }
  console.table(rows);

  const { normal } = rows;
  const goals: readonly [string, boolean][] = [
    ["attackers win 45 to 55 of 100 rounds", Math.abs(normal["attackers win, %"] - 50) <= 5],
    ["the bomb is planted in more than half", normal["bomb planted, %"] > 50],
    ["half of the fights are over in 15 to 40 s", Math.abs(normal["fight, median s"] - 27.5) <= 12.5],
    ["every match ends", Object.values(rows).every((row) => row["without an end"] === 0)],
  ];
  for (const [goal, holds] of goals) console.log(`${holds ? "holds " : "MISSES"}  ${goal}`);
  return goals.every(([, holds]) => holds);
}
