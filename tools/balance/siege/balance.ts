// Plays the sieges and duels with three players who choose their moves as the bosses do, with more or less care.
import { DominoSiegeBattle } from "../../../src/engine/modes/siege/rules/battle";
import { genLevel, type SiegeLevel, type SiegeMode } from "../../../src/engine/modes/siege/rules/levels";
import { autoTurn } from "../../../src/engine/modes/siege/rules/machine";
import { spoilsOf } from "../../../src/engine/modes/siege/rules/save";
import type { SpecialId } from "../../../src/engine/modes/siege/rules/slabs";

const BATTLES = 300;
const SIEGES = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 12, 16, 18, 20, 22, 24];
const DUELS = [1, 2, 3, 4, 5, 6, 7, 8];
/** A battle with more turns than this will never end. */
const MOST_TURNS = 2000;

interface Player {
  /** How far the player's choice may be from the best move. Bosses have the same number. */
  readonly noise: number;
  readonly carry: readonly SpecialId[];
}

const PLAYERS = {
  careless: { noise: 1.4, carry: [] },
  plain: { noise: 0.5, carry: [] },
  good: { noise: 0.15, carry: ["curinga", "escudo", "catapulta"] },
} as const satisfies Record<string, Player>;

interface Report {
  readonly wins: number;
  readonly threeStars: number;
  readonly rounds: number;
  readonly hanging: number;
}

function play(level: SiegeLevel, { carry, noise }: Player): Report {
  let [wins, threeStars, rounds, hanging] = [0, 0, 0, 0];
  for (let i = 0; i < BATTLES; i++) {
    const battle = new DominoSiegeBattle(level, carry, 1 + 7 * i + level.n);
    for (let turn = 0; turn < MOST_TURNS && battle.state === "play"; turn++) {
      if (battle.roundOver) battle.deal();
      autoTurn(battle, battle.turn, battle.turn === 0 ? noise : level.boss.noise);
    }
    rounds += battle.round;
    if (battle.state === "play") hanging++;
    if (battle.state !== "won") continue;
    wins++;
    if (spoilsOf(battle).stars === 3) threeStars++;
  }
  return { wins: wins / BATTLES, threeStars: threeStars / BATTLES, rounds: rounds / BATTLES, hanging };
}

const percent = (share: number) => `${Math.round(100 * share)} %`;

function measure(mode: SiegeMode, numbers: readonly number[]) {
  return numbers.map((n) => {
    const level = genLevel(n, mode);
    const { careless, good, plain } = PLAYERS;
    return { level, careless: play(level, careless), plain: play(level, plain), good: play(level, good) };
  });
}

type Rows = ReturnType<typeof measure>;

function print(name: string, rows: Rows): void {
  const table = rows.map(({ careless, good, level, plain }) => [
    `${name} ${level.n}, ${level.boss.id}`,
    {
      careless: percent(careless.wins),
      plain: percent(plain.wins),
      "plain, 3 stars": percent(plain.threeStars),
      "good, 3 slabs": percent(good.wins),
      rounds: plain.rounds.toFixed(1),
    },
  ]);
  console.table(Object.fromEntries(table));
}

type Target = [text: string, found: string, holds: boolean];

/** The aim that a player wins this share of each siege up to the last one given. */
function target(text: string, rows: Rows, player: keyof typeof PLAYERS, last: number, share: number): Target {
  const least = Math.min(...rows.filter(({ level }) => level.n <= last).map((row) => row[player].wins));
  return [`${text} (${percent(share)} of the tries)`, percent(least), least >= share];
}

export async function balance(): Promise<boolean> {
  const sieges = measure("cerco", SIEGES);
  const duels = measure("ponte", DUELS);
  print("siege", sieges);
  print("duel", duels);

  const hanging = [...sieges, ...duels].reduce(
    (sum, { careless, good, plain }) => sum + careless.hanging + good.hanging + plain.hanging,
    0,
  );
  const targets: Target[] = [
    target("whoever taps about wins the first siege", sieges, "careless", 1, 0.9),
    target("a plain player wins the first five", sieges, "plain", 5, 0.8),
    target("a good one with special slabs wins the first eight", sieges, "good", 8, 0.5),
    target("and no later one is hopeless for him", sieges, "good", Number.POSITIVE_INFINITY, 0.1),
    ["every battle ends", `${hanging} don't`, hanging === 0],
  ];
  for (const [text, found, holds] of targets)
    console.log(`${holds ? "holds " : "MISSES"}  ${text}: ${found}`);
  return targets.every(([, , holds]) => holds);
}
