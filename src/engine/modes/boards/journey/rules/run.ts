// A run of the journey: its state, what it is offered, and how a gain changes it.
import { amount, type Check, fields, listOf, oneOf, whole } from "../../../../core/checks";
import { mulberryFrom, type Rng } from "../../../../core/random";
import { KING } from "../../rules/squares";
import { type ArmyUnit, armyCheck, isPiece } from "./army";
import {
  CHEESE_IDS,
  type CheeseId,
  heroOf,
  JOURNEY_PIECES,
  JOURNEY_TRICKS,
  PIECE_BY_LETTER,
  RECRUIT_WEIGHTS,
  TRICK_IDS,
  type TrickId,
} from "./catalogue";
import { type KeptBattle, keptBattleCheck } from "./kept-battle";

export interface JourneyOffer {
  readonly kind: "unit" | "cheese" | "trick" | "heart" | "heal";
  readonly type?: number;
  readonly id?: string;
  readonly price?: number;
}

export interface JourneyRun {
  hero: string;
  /** Number of stops behind the hero. */
  stop: number;
  hearts: number;
  maxHearts: number;
  crumbs: number;
  army: ArmyUnit[];
  cheeses: CheeseId[];
  tricks: Partial<Record<TrickId, number>>;
  nextId: number;
  seed: number;
  /** Battles won. */
  won: number;
  heartsLost: number;
  /** When the run began, in milliseconds. */
  startedAt: number;
  /** Seconds of play so far. Missing in a run that began in an older build, which didn't count them. */
  seconds?: number;
  /** A reward that waits to be chosen. */
  offer?: JourneyOffer[];
  /** What the shop here has left. */
  shop?: JourneyOffer[];
  /** The battle under way. */
  battle?: KeptBattle;
  /** Wrong moves at the puzzle here. */
  tries?: number;
  over?: "win" | "lose";
  /** Whether the won run is counted in the records, though its end may not have been shown. */
  counted?: boolean;
}

export interface JourneyMeta {
  runs: number;
  wins: number;
  bestStop: number;
  /** Boss stops that were ever won. */
  bosses: string[];
}

const HEARTS = 3;
/** No journey gives more hearts than this. The limit keeps a damaged record from filling the screen with hearts. */
const MOST_HEARTS = 12;
const SEEDS = 1_000_000_000;
const PRICES = { cheese: 32, heart: 22, heal: 8 } as const;
/** Numbers that are added to the stop's number, so that each kind of draw has a seed of its own. */
export const SALTS = { battle: 101, puzzle: 303, shop: 777, choice: 55 } as const;

const offerCheck: Check<JourneyOffer> = (value, report, place) => {
  const offer = fields<{ kind: JourneyOffer["kind"] | "" }>(
    { kind: "" },
    {
      kind: oneOf(["", "unit", "cheese", "trick", "heart", "heal"]),
    },
  )(value, report, place) as JourneyOffer | undefined;
  if (!offer) return undefined;
  const { id = "", kind, price, type } = offer;
  const known =
    kind === "unit"
      ? isPiece(type)
      : kind === "cheese"
        ? CHEESE_IDS.includes(id as CheeseId)
        : kind === "trick"
          ? TRICK_IDS.includes(id as TrickId)
          : kind === "heart" || kind === "heal";
  return known && (price === undefined || Number.isFinite(price)) ? offer : undefined;
};

const offersCheck: Check<JourneyOffer[] | undefined> = (value, report, place) =>
  value === undefined ? undefined : listOf(offerCheck)(value, report, place);

const runShape = fields<JourneyRun>(
  {
    hero: "queijada",
    stop: 0,
    hearts: HEARTS,
    maxHearts: HEARTS,
    crumbs: 0,
    army: [],
    cheeses: [],
    tricks: {},
    nextId: 1,
    seed: 0,
    won: 0,
    heartsLost: 0,
    startedAt: 0,
  },
  {
    stop: whole(0),
    hearts: whole(HEARTS, 0, MOST_HEARTS),
    maxHearts: whole(HEARTS, 1, MOST_HEARTS),
    crumbs: amount(0),
    army: armyCheck,
    cheeses: listOf((value) => CHEESE_IDS.find((id) => id === value)),
    tricks: (value = {}) =>
      typeof value === "object" && value !== null
        ? Object.fromEntries(
            Object.entries(value).filter(
              ([id, count]) => TRICK_IDS.includes(id as TrickId) && Number.isInteger(count) && count >= 0,
            ),
          )
        : undefined,
  },
);

/** Reads a stored run. Without an army and its king there is no run. */
export const runCheck: Check<JourneyRun | null> = (value = null, report, place) => {
  if (value === null) return null;
  const run = runShape(value, report, place);
  if (!run?.army.some(({ type }) => type === KING)) return undefined;
  run.nextId = Math.max(run.nextId, 1 + Math.max(...run.army.map(({ id }) => id)));
  for (const list of ["offer", "shop"] as const) {
    const offers = offersCheck(run[list], report, list);
    if (offers?.length || (offers && list === "shop")) run[list] = offers;
    else delete run[list];
  }
  const battle = keptBattleCheck(run.battle, report, "battle");
  if (battle) run.battle = battle;
  else delete run.battle;
  if (!Number.isInteger(run.tries)) delete run.tries;
  if (!Number.isFinite(run.seconds)) delete run.seconds;
  if (run.counted !== true) delete run.counted;
  if (run.over !== "win" && run.over !== "lose") delete run.over;
  return run;
};

export const metaCheck = fields<JourneyMeta>(
  { runs: 0, wins: 0, bestStop: 0, bosses: [] },
  { bosses: listOf((value) => (typeof value === "string" ? value : undefined)) },
);

export function isHeroUnlocked(hero: string, { bosses }: Readonly<JourneyMeta>): boolean {
  const { unlock } = heroOf(hero);
  return unlock === "" || bosses.includes(unlock);
}

export function newJourneyRun(hero: string, random: Rng, now: number): JourneyRun {
  const { army, cheeses, crumbs, tricks } = heroOf(hero);
  return {
    hero,
    stop: 0,
    hearts: HEARTS,
    maxHearts: HEARTS,
    crumbs,
    army: army.map((type, i) => ({ id: i + 1, type, xp: 0, hurt: 0 })),
    cheeses: [...cheeses],
    tricks: { ...tricks },
    nextId: army.length + 1,
    seed: Math.floor(random() * SEEDS),
    won: 0,
    heartsLost: 0,
    startedAt: now,
    seconds: 0,
  };
}

/** Random numbers that are the same each time for the same run and salt. */
export function seededRng({ seed }: Pick<JourneyRun, "seed">, salt: number): Rng {
  const state = (seed ^ Number(BigInt.asIntN(32, BigInt(salt) * 2654435761n))) >>> 0;
  return mulberryFrom(state);
}

function weightedPick<T>(random: Rng, pairs: readonly (readonly [value: T, weight: number])[]): T {
  let left = random() * pairs.reduce((sum, [, weight]) => sum + weight, 0);
  for (const [value, weight] of pairs) {
    left -= weight;
    if (left < 0) return value;
  }
  return pairs[pairs.length - 1][0];
}

/** Draws one thing of the list. An empty list gives undefined and takes no random number. */
function drawFrom<T>(random: Rng, list: readonly T[]): T | undefined {
  return list.length > 0 ? list[Math.floor(random() * list.length)] : undefined;
}

function missingCheeses({ cheeses }: JourneyRun): CheeseId[] {
  return CHEESE_IDS.filter((id) => !cheeses.includes(id));
}

/** Draws three different things for the player to choose from. */
export function rollOffers(run: JourneyRun, salt: number, withCheese: boolean): JourneyOffer[] {
  const random = seededRng(run, salt);
  const offers: JourneyOffer[] = [];
  const has = (id: string | number) => offers.some((offer) => offer.id === id || offer.type === id);
  const offerCheese = () => {
    const id = drawFrom(
      random,
      missingCheeses(run).filter((cheese) => !has(cheese)),
    );
    if (id) offers.push({ kind: "cheese", id });
  };
  if (withCheese) offerCheese();
  while (offers.length < 3) {
    const draw = random();
    if (draw < 0.55) {
      const type = weightedPick(random, RECRUIT_WEIGHTS);
      if (!has(type)) offers.push({ kind: "unit", type });
    } else if (draw < 0.8) {
      const id = drawFrom(random, TRICK_IDS)!;
      if (!has(id)) offers.push({ kind: "trick", id });
    } else {
      offerCheese();
    }
  }
  return offers;
}

export function rollShop(run: JourneyRun, stop: number): JourneyOffer[] {
  const random = seededRng(run, stop + SALTS.shop);
  const pieces = new Set<number>();
  while (pieces.size < 3) pieces.add(weightedPick(random, RECRUIT_WEIGHTS));
  const stock: JourneyOffer[] = [...pieces].map((type) => ({ kind: "unit", type }));
  stock.push({ kind: "trick", id: drawFrom(random, TRICK_IDS)! });
  const cheese = drawFrom(random, missingCheeses(run));
  if (cheese) stock.push({ kind: "cheese", id: cheese, price: PRICES.cheese });
  stock.push({ kind: "heart", price: PRICES.heart });
  if (run.army.some(({ hurt }) => hurt > 0)) stock.push({ kind: "heal", price: PRICES.heal });
  return stock;
}

export function offerPrice({ id, kind, price, type }: JourneyOffer): number {
  if (price !== undefined) return price;
  if (kind === "unit") return JOURNEY_PIECES[type!]!.price;
  return kind === "trick" ? JOURNEY_TRICKS[id as TrickId].price : PRICES[kind];
}

export function healAll({ army }: JourneyRun): void {
  for (const unit of army) unit.hurt = 0;
}

export function giveHeart(run: JourneyRun): void {
  run.hearts = Math.min(run.maxHearts, run.hearts + 1);
}

/** Whether the offer would change anything. Hearts and healing aren't sold to a player who doesn't need them. */
export function isNeeded({ army, hearts, maxHearts }: JourneyRun, { kind }: JourneyOffer): boolean {
  if (kind === "heart") return hearts < maxHearts;
  return kind !== "heal" || army.some(({ hurt }) => hurt > 0);
}

export function applyGain(run: JourneyRun, { id, kind, type }: JourneyOffer): void {
  if (kind === "unit") run.army.push({ id: run.nextId++, type: type!, xp: 0, hurt: 0 });
  else if (kind === "trick") run.tricks[id as TrickId] = (run.tricks[id as TrickId] ?? 0) + 1;
  else if (kind === "heart") giveHeart(run);
  else if (kind === "heal") healAll(run);
  else if (!run.cheeses.includes(id as CheeseId)) {
    run.cheeses.push(id as CheeseId);
    if (id !== "provolone") return;
    run.maxHearts++;
    giveHeart(run);
  }
}

export type EffectResult =
  | "leave"
  | "poor"
  | "missing"
  | { readonly won: number }
  | { readonly lost: number }
  /** What the player has gained; undefined where there was nothing left to gain. */
  | { readonly gained: JourneyOffer | undefined };

/** Applies the effect of an event's choice to the run. If the player can't pay, nothing changes. */
export function applyEffect(run: JourneyRun, effect: string, random: Rng): EffectResult {
  const [verb, argument = "", ...rest] = effect.split(":");
  const price = Number(argument) || 0;
  if (verb === "leave") return "leave";
  if ((verb === "pay" || verb === "gamble") && run.crumbs < price) return "poor";
  if (verb === "gamble") {
    const lucky = random() < 0.5;
    run.crumbs += lucky ? price : -price;
    return lucky ? { won: price } : { lost: price };
  }
  if (verb === "pay") run.crumbs -= price;
  else if (verb === "trade") {
    const given = new Set<ArmyUnit>();
    for (const letter of argument) {
      const unit = run.army.find((each) => JOURNEY_PIECES[each.type].letter === letter && !given.has(each));
      if (!unit) return "missing";
      given.add(unit);
    }
    run.army = run.army.filter((unit) => !given.has(unit));
  } else return { gained: undefined };
  const gained = eventGain(run, rest, random);
  if (gained) applyGain(run, gained);
  return { gained };
}

function eventGain(
  run: JourneyRun,
  [kind, what = ""]: readonly string[],
  random: Rng,
): JourneyOffer | undefined {
  if (kind === "heart") return { kind };
  if (kind === "unit") {
    const type = PIECE_BY_LETTER.get(what);
    return type === undefined ? undefined : { kind, type };
  }
  if (kind === "trick") return TRICK_IDS.includes(what as TrickId) ? { kind, id: what } : undefined;
  const id = kind === "cheese" && drawFrom(random, missingCheeses(run));
  return id ? { kind: "cheese", id } : undefined;
}
