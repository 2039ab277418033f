// Plays whole journeys with chess programs that see as little as people do.
import { makeMulberryRng, type Rng } from "../../../src/engine/core/random";
import { JourneyBattle } from "../../../src/engine/modes/boards/journey/rules/battle";
import {
  isBattle,
  type JourneyStop,
  readJourney,
} from "../../../src/engine/modes/boards/journey/rules/journey-file";
import {
  applyGain,
  giveHeart,
  healAll,
  type JourneyOffer,
  type JourneyRun,
  newJourneyRun,
  offerPrice,
  rollOffers,
  rollShop,
  SALTS,
} from "../../../src/engine/modes/boards/journey/rules/run";
import type { Skill } from "../../../src/engine/modes/boards/rules/machine-mind";
import type { VariantBoard } from "../../../src/engine/modes/boards/rules/variant";
import {
  chooseVariantMove,
  VARIANT_PIECE_VALUES,
} from "../../../src/engine/modes/boards/rules/variant-search";
import { readJsonFile } from "../../lib/read-json.mjs";

const DATA = new URL("../../../games/playground/design/journey.json", import.meta.url);
const JOURNEY = readJourney(readJsonFile(DATA), (place) => console.warn("left out:", place))!;

interface Person extends Skill {
  /** Share of puzzles that the player solves at the owl's stop. */
  readonly puzzles: number;
}

/** A beginner knows little more than the moves, a casual player plays now and then, a good one plays in a club. */
export const PEOPLE = {
  beginner: { depth: 2, budget: 1, noise: 110, blunders: 0.12, puzzles: 0.3 },
  casual: { depth: 2, budget: 1, noise: 50, blunders: 0.03, puzzles: 0.6 },
  good: { depth: 3, budget: 1, noise: 20, blunders: 0, puzzles: 0.9 },
} as const satisfies Record<string, Person>;
export type PersonId = keyof typeof PEOPLE;

/** Share of further mistakes that people make in the fog. */
const FOG_BLUNDERS = 0.15;
/** People can win a won game; these simulated players often can't. So a lead of this size that has lasted for this many
 * moves ends the battle. */
const LEAD = { share: 2, worth: 900, moves: 10, from: 20 };
/** The players have no clock, so every search ends at its depth. */
const now = () => 0;

function strength(board: VariantBoard, side: number): number {
  let sum = 0;
  for (const piece of board.b) if (piece * side > 0) sum += VARIANT_PIECE_VALUES[piece * side];
  return sum;
}

/** Plays one battle. 1 when the player has won, -1 when he has lost, 0 when neither has. */
function fight(run: JourneyRun, stop: JourneyStop, person: Person, random: Rng): number {
  const battle = new JourneyBattle(run, stop);
  const { board } = battle;
  const mind = { random, now };
  const eyes = stop.rules.fog ? { ...person, blunders: Math.max(person.blunders, FOG_BLUNDERS) } : person;
  let ahead = 0;
  const end = (winner: number) => {
    if (winner > 0) battle.settle();
    return winner;
  };
  for (;;) {
    const status = board.status();
    if (status.over) return end(status.winner);
    const [light, dark] = [strength(board, 1), strength(board, -1)];
    const leads =
      Math.max(light, dark) >= LEAD.share * Math.min(light, dark) && Math.abs(light - dark) >= LEAD.worth;
    ahead = leads && board.plies > LEAD.from ? ahead + Math.sign(light - dark) : 0;
    if (Math.abs(ahead) >= LEAD.moves) return end(Math.sign(ahead));
    const own = board.turn > 0;
    const move = own
      ? chooseVariantMove(board, eyes, "normal", mind)
      : chooseVariantMove(board, stop.ai, stop.pers, mind);
    if (!move) return end(-board.turn);
    battle.track(move);
    board.make(move);
    board.stack.length = 0;
    battle.clear(move);
    if (own) continue;
    battle.enemyMoves++;
    battle.spawn(random);
  }
}

const worth = ({ kind, type }: JourneyOffer) =>
  kind === "unit" ? VARIANT_PIECE_VALUES[type!]! : kind === "cheese" ? 250 : 150;

function shop(run: JourneyRun): void {
  const stock = rollShop(run, run.stop).sort((a, b) => worth(b) - worth(a));
  const useful = [
    ...stock.filter(({ kind }) => kind === "heart" && run.hearts < run.maxHearts),
    ...stock.filter(({ kind }) => kind === "heal" || kind === "unit"),
  ];
  for (const offer of useful) {
    if (run.crumbs < offerPrice(offer)) continue;
    run.crumbs -= offerPrice(offer);
    applyGain(run, offer);
  }
}

function reward(run: JourneyRun, salt: number, withCheese: boolean): void {
  const [best] = rollOffers(run, run.stop + salt, withCheese).sort((a, b) => worth(b) - worth(a));
  if (best) applyGain(run, best);
}

export interface Battles {
  readonly won: number;
  readonly lost: number;
  /** Battles that nobody has won. They cost no heart, but much time. */
  readonly drawn: number;
}

export interface Tale {
  /** Number of stops passed. */
  readonly reached: number;
  readonly won: boolean;
  /** The results of the battles at each stop. */
  readonly battles: Readonly<Record<string, Battles>>;
}

export function tell(id: PersonId, seed: number): Tale {
  const person = PEOPLE[id];
  const random = makeMulberryRng(seed);
  const run = newJourneyRun("queijada", random, 0);
  const battles: Record<string, Battles> = {};
  const { stops } = JOURNEY;
  for (const stop of stops) {
    if (stop.kind === "rest") {
      healAll(run);
      giveHeart(run);
    } else if (stop.kind === "shop") shop(run);
    else if (stop.kind === "puzzle" && random() < person.puzzles) reward(run, SALTS.puzzle, false);
    if (isBattle(stop)) {
      const count = { won: 0, lost: 0, drawn: 0 };
      battles[stop.id] = count;
      for (;;) {
        const army = structuredClone(run.army);
        const result = fight(run, stop, person, random);
        count[result > 0 ? "won" : result < 0 ? "lost" : "drawn"]++;
        if (result > 0) break;
        run.army = army;
        if (result < 0 && --run.hearts <= 0) return { reached: run.stop, won: false, battles };
      }
      reward(run, SALTS.battle, stop.kind !== "duel");
    }
    run.stop++;
  }
  return { reached: run.stop, won: true, battles };
}
