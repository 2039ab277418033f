// The slabs of which roads are built. Each has two halves with a crest. Six special kinds exist, which only the
// player has.

/** A crest from 1 to 6, or 0 for rubble. */
export type Crest = number;

/** The crest on one half of a special slab. It matches every crest. */
export const ANY = -1;
export const RUBBLE = 0;

/** How much damage a shield takes. */
export const SHIELD_POINTS = 6;

interface Special {
  readonly name: string;
  /** What the slab does. `{n}` stands for `SHIELD_POINTS`. */
  readonly text: string;
  /** The price at the smith's, in gold. */
  readonly price: number;
}

export const SIEGE_SPECIAL_INFO = {
  curinga: { name: "Curinga", text: "Casa com qualquer brasão", price: 60 },
  ponte: { name: "Ponte", text: "Pode ser posta sobre o rio", price: 45 },
  tunel: { name: "Túnel", text: "Passa por cima das pedras", price: 70 },
  catapulta: { name: "Catapulta", text: "Dano em dobro", price: 80 },
  escudo: { name: "Escudo", text: "Bloqueia os próximos {n} de dano", price: 40 },
  bandeira: { name: "Bandeira", text: "+1 de dano em toda laje desta batalha", price: 90 },
} as const satisfies Record<string, Special>;

export type SpecialId = keyof typeof SIEGE_SPECIAL_INFO;
export const SIEGE_SPECIALS = Object.keys(SIEGE_SPECIAL_INFO) as readonly SpecialId[];

/** The most kinds of special slabs that the player can take into a battle. */
export const SIEGE_MAX_CARRY = 3;

export interface SiegeSlab {
  readonly id: number;
  readonly a: Crest;
  readonly b: Crest;
  readonly sp?: SpecialId;
}

const SPECIAL_PIPS = 3;

/** Gives what a slab in the hand is worth: the sum of its crests. */
export function pips({ a, b, sp }: SiegeSlab): number {
  return sp ? SPECIAL_PIPS : a + b;
}

/** Gives the crest that stays open when a slab is laid against this crest, or undefined when it doesn't match. */
export function outer({ a, b }: SiegeSlab, against: Crest): Crest | undefined {
  if (a === ANY || a === against) return b;
  return b === against ? a : undefined;
}
