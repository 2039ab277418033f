// Everything that can happen in a battle. The rules give these events in their order, and the view shows them one by
// one.
import type { Side } from "./field";
import type { Crest, SiegeSlab } from "./slabs";

/** The open end of a road, where the next slab can be laid. */
export interface SiegeEnd {
  readonly id: number;
  readonly owner: Side;
  c: number;
  r: number;
  /** The crest that the next slab has to match. After a block or a curse it is rubble. */
  v: Crest;
  /** True when the road has reached a tower, where it can't go on. */
  dead: boolean;
}

export interface PlacedSlab {
  readonly tile: SiegeSlab;
  readonly owner: Side;
  readonly cells: readonly (readonly [column: number, row: number])[];
  /** The crest on each cell. */
  readonly vals: readonly Crest[];
}

/** Why a round ends: the player has reached the gate, the boss has reached the camp, a hand is empty, nobody can move,
 * or a side has no health left. */
export type RoundReason = "gate" | "camp" | "batida" | "trancado" | "ko";
/** What does damage: a slab, the toad's poison, a falling tower, arrows, or the end of a round. */
export type DamageReason = "laje" | "veneno" | "torre" | "flechas" | RoundReason;

export type SiegeEvent =
  | { type: "place"; owner: Side; p: PlacedSlab; dmg: number; branch: boolean }
  | { type: "block"; owner: Side; end: Readonly<SiegeEnd> }
  | { type: "shield"; n: number }
  | { type: "dmg"; to: Side; n: number; why: DamageReason }
  | { type: "chest"; c: number; r: number; gold: number }
  | { type: "tower"; i: number }
  | { type: "round"; reason: RoundReason; winner: Side; dmg: number }
  | { type: "end"; winner: Side }
  | { type: "revive"; hp: number }
  | { type: "draw"; owner: Side }
  | { type: "pass"; owner: Side }
  | { type: "arrows"; n: number }
  | { type: "extra" }
  | { type: "curse"; end: Readonly<SiegeEnd> }
  | { type: "dam"; c: number; r: number }
  | { type: "steal"; tile: SiegeSlab };
