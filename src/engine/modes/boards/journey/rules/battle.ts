// A battle of the journey on the variant board: its position at the start, the unit behind each of the player's
// pieces, and what is left of the army after it.
import type { Rng } from "../../../../core/random";
import { KING, KNIGHT, PAWN, QUEEN } from "../../rules/squares";
import { parseSquare, VariantBoard, type VariantMove } from "../../rules/variant";
import { type ArmyUnit, deployArmy, VETERAN } from "./army";
import { PIECE_BY_LETTER } from "./catalogue";
import type { JourneyStop } from "./journey-file";
import type { BattlePosition, KeptBattle } from "./kept-battle";
import { type JourneyRun, seededRng } from "./run";

const FLED = 2;
const CRUMBS = 10;
/** New pawns appear on these ranks, on one of their first `places` free squares. */
const SPAWN = { ranks: [6, 5], places: 8 } as const;

/** Kinds of the taken pieces, by what has become of them. */
export interface Losses {
  readonly wounded: number[];
  readonly veterans: number[];
  readonly dead: number[];
}

const isDeadly = ({ cheeses }: JourneyRun) => cheeses.includes("roquefort");

/** The crumbs that the player gets for a won battle. */
export function crumbsFor(run: JourneyRun, { crumbs = CRUMBS }: JourneyStop): number {
  return Math.round(crumbs * (run.cheeses.includes("brie") ? 1.5 : 1) * (isDeadly(run) ? 2 : 1));
}

export class JourneyBattle {
  readonly board = new VariantBoard();
  /** The ids of the player's units, by the square on which each stands. */
  unitAt = new Map<number, number>();
  enemyMoves = 0;
  /** The value of `enemyMoves` when the last pawn appeared. */
  private hatched = 0;
  private deployed = new Set<number>();

  constructor(
    private readonly run: JourneyRun,
    readonly stop: JourneyStop,
  ) {
    const { board } = this;
    const has = (cheese: JourneyRun["cheeses"][number]) => run.cheeses.includes(cheese);
    board.opts = {
      kingStyle: [has("mussarela") ? "frog" : "normal", stop.rules.kingStyle],
      swiss: [has("suico"), false],
      promoRank: [has("cheddar") ? 6 : 7, 0],
    };
    this.placeArmy(has("parmesao"));
    stop.rows.forEach((row, n) => {
      [...row].slice(0, 8).forEach((letter, file) => {
        const piece = PIECE_BY_LETTER.get(letter);
        if (piece) board.b[8 * (7 - n) + file] = -piece;
      });
    });
    if (has("gorgonzola")) this.scarePawns();
    for (const name of stop.rocks) board.rocks[parseSquare(name)] = 1;
  }

  /** Continues a battle that the player had left. */
  restore(kept: KeptBattle): void {
    this.deployed = new Set(deployArmy(kept).map(({ unit }) => unit.id));
    this.goTo(kept);
  }

  goTo({ enemyMoves, hatched, pieces, plies, traps, turn, units }: BattlePosition): void {
    Object.assign(this.board, { b: Int8Array.from(pieces), traps: Int8Array.from(traps), plies, turn });
    this.board.stack.length = 0;
    this.unitAt = new Map(units.flatMap((unit, square) => (unit > 0 ? [[square, unit]] : [])));
    this.enemyMoves = enemyMoves;
    this.hatched = hatched;
  }

  /** All that has to be stored so that the battle can go on later. The board has to have made its move. */
  keep(): BattlePosition {
    const { b, plies, traps, turn } = this.board;
    const pieces = [...b];
    // A unit that has just been blown up may still be in the list.
    const units = pieces.map((piece, square) => (piece > 0 && this.unitAt.get(square)) || 0);
    const { enemyMoves, hatched } = this;
    return { pieces, units, traps: [...traps], turn, plies, enemyMoves, hatched };
  }

  private placeArmy(knighted: boolean): void {
    let left = knighted;
    for (const { sq, unit } of deployArmy(this.run)) {
      const first = left && unit.type === PAWN;
      if (first) left = false;
      this.board.b[sq] = first ? KNIGHT : unit.type;
      this.unitAt.set(sq, unit.id);
      this.deployed.add(unit.id);
    }
  }

  private scarePawns(): void {
    const random = seededRng(this.run, this.run.stop * 31 + 7);
    for (let i = 0; i < FLED; i++) {
      const pawns = this.squaresOf(-PAWN);
      const square = pawns[Math.floor(random() * pawns.length)];
      if (square !== undefined) this.board.b[square] = 0;
    }
  }

  private squaresOf(piece: number): number[] {
    return [...this.board.b.keys()].filter((square) => this.board.b[square] === piece);
  }

  unitOn(square: number): ArmyUnit | undefined {
    const id = this.unitAt.get(square);
    return this.run.army.find((unit) => unit.id === id);
  }

  /** Keeps track of the units while the board makes a move: call it before the board does. Gives the unit that has
   * just become a veteran. */
  track({ captured, from, piece, promo, shoot, swap, to }: VariantMove): ArmyUnit | null {
    const { unitAt } = this;
    const mover = this.unitOn(from);
    if (swap) {
      const [a, b] = [unitAt.get(from), unitAt.get(to)];
      this.put(to, a);
      this.put(from, b);
      return null;
    }
    if (piece < 0) {
      if (captured) unitAt.delete(to);
      return null;
    }
    if (!shoot) this.move(from, to);
    if (!mover) return null;
    if (promo) mover.type = QUEEN;
    if (!captured) return null;
    mover.xp++;
    return mover.xp === VETERAN ? mover : null;
  }

  /** Moves a unit without a move of the board. */
  move(from: number, to: number): void {
    this.put(to, this.unitAt.get(from));
    this.unitAt.delete(from);
  }

  private put(square: number, unit: number | undefined): void {
    if (unit === undefined) this.unitAt.delete(square);
    else this.unitAt.set(square, unit);
  }

  /** Forgets the units that were blown up or caught, once the board has made the move. */
  clear({ boom, to, trapped }: VariantMove): void {
    for (const square of boom ?? []) this.unitAt.delete(square);
    if (trapped) this.unitAt.delete(to);
  }

  /** Puts a new enemy pawn on the board when one is due. Returns its square, or -1. */
  spawn(random: Rng): number {
    const { spawn } = this.stop.rules;
    const { enemyMoves } = this;
    if (spawn === 0 || enemyMoves % spawn !== 0 || enemyMoves === this.hatched) return -1;
    this.hatched = enemyMoves;
    const free = SPAWN.ranks
      .flatMap((rank) => Array.from({ length: 8 }, (_, file) => 8 * rank + file))
      .filter((square) => this.board.free(square))
      .slice(0, SPAWN.places);
    const square = free[Math.floor(random() * free.length)];
    if (square === undefined) return -1;
    this.board.b[square] = -PAWN;
    return square;
  }

  /** Pays the crumbs of a won battle and settles what becomes of the units that were taken. They miss the next battle,
   * but veterans don't; with the roquefort all of them are dead. */
  settle(): { losses: Losses; crumbs: number } {
    const { deployed, run } = this;
    const losses: Losses = { wounded: [], veterans: [], dead: [] };
    const standing = new Set(this.unitAt.values());
    const deadly = isDeadly(run);
    for (const unit of [...run.army]) {
      if (!deployed.has(unit.id)) unit.hurt = Math.max(0, unit.hurt - 1);
      else if (standing.has(unit.id) || unit.type === KING) continue;
      else if (deadly) {
        run.army.splice(run.army.indexOf(unit), 1);
        losses.dead.push(unit.type);
      } else if (unit.xp >= VETERAN) losses.veterans.push(unit.type);
      else {
        unit.hurt = 1;
        losses.wounded.push(unit.type);
      }
    }
    const crumbs = crumbsFor(run, this.stop);
    run.crumbs += crumbs;
    run.won++;
    return { losses, crumbs };
  }
}
