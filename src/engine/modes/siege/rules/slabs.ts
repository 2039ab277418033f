// The slabs of the roads: two halves with a crest each, and the six special ones that only the player has.

/** A crest of 1 to 6; 0 is rubble. */
export type Crest = number;

/** What the crest side of a special slab shows: it matches every crest. */
export const ANY = -1;
export const RUBBLE = 0;

interface Special {
  readonly name: string;
  readonly text: string;
  /** What it costs at the smith's, in gold. */
  readonly price: number;
}

export const SPECIALS = {
  curinga: { name: "Curinga", text: "Casa com qualquer brasão", price: 60 },
  ponte: { name: "Ponte", text: "Pode ser posta sobre o rio", price: 45 },
  tunel: { name: "Túnel", text: "Passa por cima das pedras", price: 70 },
  catapulta: { name: "Catapulta", text: "Dano em dobro", price: 80 },
  escudo: { name: "Escudo", text: "Bloqueia os próximos 6 de dano", price: 40 },
  bandeira: { name: "Bandeira", text: "+1 de dano em toda laje desta batalha", price: 90 },
} as const satisfies Record<string, Special>;

export type SpecialId = keyof typeof SPECIALS;
export const SIEGE_SPECIALS = Object.keys(SPECIALS) as readonly SpecialId[];

/** So many kinds of special slabs can be taken into a battle. */
export const SIEGE_MAX_CARRY = 3;

export interface SiegeSlab {
  readonly id: number;
  readonly a: Crest;
  readonly b: Crest;
  readonly sp?: SpecialId;
}

const SPECIAL_PIPS = 3;

export function pips({ a, b, sp }: SiegeSlab): number {
  return sp ? SPECIAL_PIPS : a + b;
}

/** The crest that a slab leaves open when it is laid against another; undefined when it doesn't match. */
export function outer({ a, b }: SiegeSlab, against: Crest): Crest | undefined {
  if (a === ANY || a === against) return b;
  return b === against ? a : undefined;
}
