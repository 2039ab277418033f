// Plays careers of a beginner through the adventure levels. He tries each level until he wins, and buys in the square
// what he can pay. Nobody should need more than three tries, and the queen should be hard enough for practised
// players, too.
import { makeRng, type Rng } from "../../../src/engine/core/random";
import type { LevelDef } from "../../../src/engine/level/level-def";
import { readLevel } from "../../../src/engine/level/level-reader";
import { COIN, offerId, purchase } from "../../../src/engine/play/tools/shop";
import { quantile } from "../../lib/quantile";
import { readJsonFile } from "../../lib/read-json.mjs";
import { Adventure } from "./adventure";
import { ROUTES } from "./routes";
import { BEGINNER, PRACTISED, type Skill, Visitor } from "./visitor";

const CAREERS = 300;
const FEW_TRIES = 3;
/** Share of beginners who should win each level within three tries. */
const WANTED = [0.95, 0.95, 0.97, 0.97];
/** The longest time in seconds that a level may take the simulated player, since a defeat at its end costs all of it.
 * A new player needs three times as long, some three minutes. */
const LONGEST = 65;
const MASTERS = 60;
const FINALE = 40;
const MOST_TRIES = 20;
/** What the player wants to buy, the most important things first. */
const WISHES = ["vassoura", "arma:1", "vida", "mochila", "arma:2", "escudo", "vida", "forca"];

function load(id: string): LevelDef {
  const file = new URL(`../../../games/playground/levels/${id}.json`, import.meta.url);
  return readLevel(readJsonFile(file), id)!;
}

const LEVELS = Object.keys(ROUTES).map(load);
const OFFERS = load("plaza").entities.flatMap(({ shop }) => shop ?? []);

interface Visit {
  readonly tries: number;
  /** Seconds of the try that won. */
  readonly seconds: number;
  /** Seconds from the queen's first word to her last. */
  readonly finale: number;
  readonly coins: number;
  readonly hits: readonly string[];
}

function visit(level: LevelDef, owned: Readonly<Record<string, number>>, random: Rng, skill: Skill): Visit {
  const hits: string[] = [];
  for (let tries = 1; ; tries++) {
    const adventure = new Adventure(level, owned, random);
    const won = new Visitor(adventure, skill).play(ROUTES[level.id]);
    hits.push(...adventure.hits);
    if (!won && tries < MOST_TRIES) continue;
    const coins = adventure.rules.count(COIN) + (level.reward ?? 0);
    return { tries, seconds: adventure.t, finale: adventure.finale, coins, hits };
  }
}

/** Buys each thing on the list once, as long as the coins last. */
function shop(owned: Record<string, number>): void {
  const count = (item: string) => owned[item] ?? 0;
  for (const [i, wish] of WISHES.entries()) {
    const offer = OFFERS.find((each) => offerId(each) === wish);
    const wanted = WISHES.slice(0, i + 1).filter((each) => each === wish).length;
    if (!offer || (!offer.level && count(offer.id) >= wanted)) continue;
    for (const [item, n] of Object.entries(purchase(offer, count, 0) ?? {})) owned[item] = count(item) + n;
  }
}

function career(seed: number, skill: Skill): Visit[] {
  const random = makeRng(seed);
  const owned: Record<string, number> = { graveto: 1, [COIN]: 0 };
  return LEVELS.map((level) => {
    const { [COIN]: purse = 0, ...powers } = owned;
    const result = visit(level, powers, random, skill);
    owned[COIN] = purse + result.coins;
    shop(owned);
    return result;
  });
}

export async function balance(): Promise<boolean> {
  const careers = Array.from({ length: CAREERS }, (_, i) => career(i + 1, BEGINNER));
  let good = true;
  const rows = LEVELS.map(({ id }, i) => {
    const visits = careers.map((each) => each[i]);
    const tries = visits.reduce((sum, each) => sum + each.tries, 0);
    const few = visits.filter((each) => each.tries <= FEW_TRIES).length / CAREERS;
    good &&= few >= WANTED[i];
    const hits = visits.flatMap((each) => each.hits);
    const blame = [...new Set(hits)]
      .map((by) => ({ by, n: hits.filter((each) => each === by).length / tries }))
      .sort((a, b) => b.n - a.n);
    const middle = (values: number[]) => Math.round(quantile(values, 0.5));
    const seconds = middle(visits.map((each) => each.seconds));
    good &&= seconds <= LONGEST;
    return {
      level: id,
      "tries won, %": Math.round((100 * CAREERS) / tries),
      "within three, %": Math.round(100 * few),
      seconds,
      coins: middle(visits.map(({ coins }) => coins)),
      "hearts lost a try": blame
        .slice(0, 4)
        .map(({ by, n }) => `${by} ${n.toFixed(1)}`)
        .join(", "),
    };
  });
  console.table(rows);
  const masters = Array.from({ length: MASTERS }, (_, i) => career(i + 1, PRACTISED).at(-1)!);
  const finale = masters.map((each) => each.finale);
  const shortest = quantile(finale, 0.1);
  good &&= shortest >= FINALE;
  console.log(
    `The queen against a practised player: ${Math.round(quantile(finale, 0.5))} s, one fight in ten under ${Math.round(shortest)} s (wanted: ${FINALE} s)`,
  );
  return good;
}
