// What the player has reached and owns, and how purchases and battles change it.
import { type Check, fields, listOf, oneOf, tableOf, whole } from "../../../core/checks";
import type { Rng } from "../../../core/random";
import type { DominoSiegeBattle } from "./battle";
import { isLastCastle } from "./bosses";
import { PLAYER } from "./field";
import type { SiegeMode } from "./levels";
import { SIEGE_MAX_CARRY, SIEGE_SPECIAL_INFO, SIEGE_SPECIALS, type SpecialId } from "./slabs";

type Owned = Partial<Record<SpecialId, number>>;

interface Spoils {
  readonly stars: number;
  readonly gold: number;
}

/** What the player has won in a battle. The spoils are paid already, but he still has to choose one of the slabs. */
export interface SiegeOffer extends Spoils {
  readonly siege: number;
  readonly mode: SiegeMode;
  readonly slabs: readonly SpecialId[];
}

export interface DominoSiegeSave {
  /** The highest siege that may be played. */
  unlocked: number;
  /** The most stars won in each siege, by its number. */
  stars: Record<string, number>;
  gold: number;
  owned: Owned;
  /** How many duels were won. */
  duels: number;
  /** The last castle that has fallen while the player hasn't seen the end yet, or 0. */
  endOwed: number;
  /** The offers from which the player hasn't chosen yet, the latest last. */
  offers: SiegeOffer[];
}

/** A damaged record can't open more sieges than this. The map is drawn up to the last open one. */
const MOST_SIEGES = 9999;

const FIRST_OWNED: Owned = { curinga: 1 };
const ownedCheck: Check<Owned> = (value = FIRST_OWNED, report, place) =>
  tableOf(whole(0))(value, report, place);

const OFFERED = 3;
const offerFields: Check<SiegeOffer> = fields<SiegeOffer>(
  { siege: 1, mode: "cerco", stars: 1, gold: 0, slabs: [] },
  {
    siege: whole(1, 1, MOST_SIEGES),
    mode: oneOf(["cerco", "ponte"]),
    stars: whole(1, 1, 3),
    gold: whole(0),
    slabs: listOf((value) => SIEGE_SPECIALS.find((kind) => kind === value)),
  },
);
/** The only way on from an offer is to choose a slab, so one without slabs is dropped. */
const offerCheck: Check<SiegeOffer> = (value, report, place) => {
  const offer = offerFields(value, report, place);
  return offer && offer.slabs.length > 0 ? offer : undefined;
};

export const siegeSaveCheck: Check<DominoSiegeSave> = fields<DominoSiegeSave>(
  { unlocked: 1, stars: {}, gold: 0, owned: FIRST_OWNED, duels: 0, endOwed: 0, offers: [] },
  {
    unlocked: whole(1, 1, MOST_SIEGES),
    stars: tableOf(whole(1, 1, 3)),
    gold: whole(0),
    owned: ownedCheck,
    duels: whole(0),
    endOwed: whole(0, 0, MOST_SIEGES),
    offers: listOf(offerCheck),
  },
);

/** The special slabs that the player has, in the smith's order. */
export function ownedKinds({ owned }: Readonly<DominoSiegeSave>): SpecialId[] {
  return SIEGE_SPECIALS.filter((kind) => (owned[kind] ?? 0) > 0);
}

/** Gives the special slabs that are chosen at first: those of the last battle that the player still has, or else the
 * first ones in the smith's order. */
export function carryAgain(save: Readonly<DominoSiegeSave>, last: readonly SpecialId[]): SpecialId[] {
  const kinds = ownedKinds(save);
  const still = last.filter((kind) => kinds.includes(kind));
  return (still.length > 0 ? still : kinds).slice(0, SIEGE_MAX_CARRY);
}

/** Adds slabs of a kind. A negative count takes them away. */
export function withSlab(save: DominoSiegeSave, kind: SpecialId, count = 1): DominoSiegeSave {
  return { ...save, owned: { ...save.owned, [kind]: Math.max(0, (save.owned[kind] ?? 0) + count) } };
}

/** Buys a slab. The same record comes back if the gold doesn't suffice. */
export function withPurchase(save: DominoSiegeSave, kind: SpecialId): DominoSiegeSave {
  const { price } = SIEGE_SPECIAL_INFO[kind];
  return save.gold < price ? save : withSlab({ ...save, gold: save.gold - price }, kind);
}

/** Gives what a won battle earns. The stars depend on the health that is left. */
export function spoilsOf({ spec, hp, maxHp, gold }: DominoSiegeBattle): Spoils {
  const left = hp[PLAYER] / maxHp[PLAYER];
  return {
    stars: left >= 0.6 ? 3 : left >= 0.3 ? 2 : 1,
    gold: gold + (spec.mode === "ponte" ? 15 : 20 + 5 * spec.n),
  };
}

/** Draws the special slabs that a winner is offered. */
export function drawOffer(rng: Rng): SpecialId[] {
  const kinds = [...SIEGE_SPECIALS];
  return Array.from({ length: OFFERED }, () => kinds.splice(Math.floor(rng() * kinds.length), 1)[0]);
}

/** Gives the record after a battle. Special slabs that were laid are used up. A winner gets stars and gold, and is
 * offered these slabs. */
export function withBattle(
  before: DominoSiegeSave,
  battle: DominoSiegeBattle,
  slabs: readonly SpecialId[],
): DominoSiegeSave {
  const save = battle.usedSpecials.reduce((rest, kind) => withSlab(rest, kind, -1), before);
  if (battle.state !== "won") return save;
  const { n, mode } = battle.spec;
  const { stars, gold } = spoilsOf(battle);
  const offers = [...save.offers, { siege: n, mode, stars, gold, slabs }];
  const paid = { ...save, gold: save.gold + gold, offers };
  if (mode === "ponte") return { ...paid, duels: save.duels + 1 };
  return {
    ...paid,
    unlocked: Math.max(save.unlocked, n + 1),
    stars: { ...save.stars, [n]: Math.max(save.stars[n] ?? 0, stars) },
    endOwed: isLastCastle(n) ? n : save.endOwed,
  };
}

/** Gives the player a slab of the latest offer. The same record comes back if there is none. */
export function withChoice(save: DominoSiegeSave, kind: SpecialId): DominoSiegeSave {
  return save.offers.length === 0 ? save : withSlab({ ...save, offers: save.offers.slice(0, -1) }, kind);
}

/** Whether the last castle has fallen at least once. */
export function isKingdomFree({ stars }: Readonly<DominoSiegeSave>): boolean {
  return Object.keys(stars).some((siege) => isLastCastle(Number(siege)));
}
