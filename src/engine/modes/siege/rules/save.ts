// What the player has reached and owns, and how purchases and battles change it.
import { type Check, fields, tableOf, whole } from "../../../core/checks";
import type { DominoSiegeBattle } from "./battle";
import { isLastCastle } from "./bosses";
import { PLAYER } from "./field";
import { SIEGE_MAX_CARRY, SIEGE_SPECIALS, SPECIALS, type SpecialId } from "./slabs";

type Owned = Partial<Record<SpecialId, number>>;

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
}

/** A damaged record can't open more sieges than this. The map is drawn up to the last open one. */
const MOST_SIEGES = 9999;

const FIRST_OWNED: Owned = { curinga: 1 };
const ownedCheck: Check<Owned> = (value = FIRST_OWNED, report, place) =>
  tableOf(whole(0))(value, report, place);

export const siegeSaveCheck: Check<DominoSiegeSave> = fields<DominoSiegeSave>(
  { unlocked: 1, stars: {}, gold: 0, owned: FIRST_OWNED, duels: 0, endOwed: 0 },
  {
    unlocked: whole(1, 1, MOST_SIEGES),
    stars: tableOf(whole(1, 1, 3)),
    gold: whole(0),
    owned: ownedCheck,
    duels: whole(0),
    endOwed: whole(0, 0, MOST_SIEGES),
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
  const { price } = SPECIALS[kind];
  return save.gold < price ? save : withSlab({ ...save, gold: save.gold - price }, kind);
}

export interface Spoils {
  readonly stars: number;
  readonly gold: number;
}

/** Gives what a won battle earns. The stars depend on the health that is left. */
export function spoilsOf({ spec, hp, maxHp, gold }: DominoSiegeBattle): Spoils {
  const left = hp[PLAYER] / maxHp[PLAYER];
  return {
    stars: left >= 0.6 ? 3 : left >= 0.3 ? 2 : 1,
    gold: gold + (spec.mode === "ponte" ? 15 : 20 + 5 * spec.n),
  };
}

/** Gives the record after a battle. Special slabs that were laid are used up, and a winner gets stars and gold. */
export function withBattle(before: DominoSiegeSave, battle: DominoSiegeBattle): DominoSiegeSave {
  const save = battle.usedSpecials.reduce((rest, kind) => withSlab(rest, kind, -1), before);
  if (battle.state !== "won") return save;
  const { n, mode } = battle.spec;
  const { stars, gold } = spoilsOf(battle);
  const paid = { ...save, gold: save.gold + gold };
  if (mode === "ponte") return { ...paid, duels: save.duels + 1 };
  return {
    ...paid,
    unlocked: Math.max(save.unlocked, n + 1),
    stars: { ...save.stars, [n]: Math.max(save.stars[n] ?? 0, stars) },
    endOwed: isLastCastle(n) ? n : save.endOwed,
  };
}
