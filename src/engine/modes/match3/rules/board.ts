// A match-3 board. It is built from a level, tells which moves it has, and is changed by them step by step.
import { anyOf, type Rng } from "../../../core/random";
import {
  BoardState,
  CHEESE,
  type Match3Cell,
  type Match3Goal,
  type Match3GoalType,
  type Match3Tile,
  SPECIAL,
} from "./board-state";
import { emptyPlan, type Match3ApplyResult, type Match3ClearPlan, type PlacedTile } from "./clear-plan";
import { activate, applyPlan } from "./hits";
import { countLayers, type Match3LayoutCell, readLayout } from "./layout";
import { findGroups, type Match3Group, matchClear } from "./matches";
import { type CellPair, findHint, lineAt, shuffle } from "./moves";
import { makeMatch3Rng } from "./random";
import { collapse, deliverCheese } from "./refill";
import { anyStripe, swapClear } from "./swaps";

export interface Match3GoalSetup {
  readonly type: Match3GoalType;
  readonly piece?: number;
  /** How much the goal asks for. 0 means everything that the board holds. */
  readonly n: number;
}

export interface Match3Setup {
  readonly layout: string;
  /** The board's size when the layout is empty. */
  readonly cols: number;
  readonly rows: number;
  readonly colors: number;
  readonly moves: number;
  readonly goals: readonly Match3GoalSetup[];
  readonly cheeseMax?: number;
  readonly seed: number;
}

/** With fewer kinds of animals, lines fall into place almost without end. */
export const FEWEST_COLORS = 4;
export const MOST_COLORS = 7;
const FILLS = 60;
const DRAWS = 20;
const STRIPE_POINTS = 100;

export class Match3Board extends BoardState {
  constructor(setup: Match3Setup, rand: Rng = makeMatch3Rng(setup.seed)) {
    const layout = readLayout(setup.layout, setup.cols, setup.rows);
    const colors = Math.min(MOST_COLORS, Math.max(FEWEST_COLORS, setup.colors));
    const goals = setup.goals.map((goal) => ({
      ...goal,
      n: goal.n || wholeOf(goal.type, layout.cells),
      got: 0,
    }));
    super(layout, colors, setup.moves, goals, setup.cheeseMax ?? 1, rand);
    this.cheeseLeft = goals.find(({ type }) => type === "cheese")?.n ?? 0;
    const starts = layout.cells.flatMap(({ cheese }, i) => (cheese ? [i] : []));
    for (const i of starts.slice(0, this.cheeseLeft)) this.cells[i].tile = this.newTile(CHEESE);
    this.fillStart();
  }

  clone(): Match3Board {
    const copy = Object.assign(Object.create(Match3Board.prototype) as Match3Board, this);
    copy.cells = this.cells.map((cell) => ({ ...cell, tile: cell.tile && { ...cell.tile } }));
    copy.goals = this.goals.map((goal) => ({ ...goal }));
    return copy;
  }

  // Moves.

  /** Gives the best move, or null when there is none. */
  findHint(): CellPair | null {
    return findHint(this);
  }

  lineAt(i: number): number {
    return lineAt(this, i);
  }

  findGroups(): Match3Group[] {
    return findGroups(this);
  }

  matchClear(preferred: readonly number[] = []): Match3ClearPlan | null {
    return matchClear(this, preferred);
  }

  /** Gives what two tiles clear that have already changed places, or null. */
  swapClear(a: number, b: number): Match3ClearPlan | null {
    return swapClear(this, a, b);
  }

  /** Swaps two tiles and gives what that clears. If it clears nothing, the tiles go back and null is returned. */
  trySwap(a: number, b: number): Match3ClearPlan | null {
    if (!this.canSwap(a, b)) return null;
    this.swap(a, b);
    const plan = this.swapClear(a, b);
    if (!plan) this.swap(a, b);
    return plan;
  }

  // What follows from a move.

  apply(plan: Match3ClearPlan, step = 1): Match3ApplyResult {
    return applyPlan(this, plan, step);
  }

  activate(tile: Match3Tile, r: number, c: number, queue: number[], result: Match3ApplyResult): void {
    activate(this, tile, r, c, queue, result);
  }

  collapse(): boolean {
    return collapse(this);
  }

  deliverCheese(): PlacedTile[] {
    return deliverCheese(this);
  }

  shuffle(): boolean {
    return shuffle(this);
  }

  /** Turns a random plain tile into a stripe and gives its cell, or -1 when there is none. */
  bonusStripe(): number {
    const plain = this.cells.flatMap((cell, i) => (this.isPlain(cell) ? [i] : []));
    if (plain.length === 0) return -1;
    const i = anyOf(plain, this.rand);
    this.cells[i].tile!.sp = anyStripe(this.rand);
    this.score += STRIPE_POINTS;
    return i;
  }

  /** Gives a plan that sets off all special tiles at once, or null when there is none. */
  specialsClear(): Match3ClearPlan | null {
    const hits = this.specials();
    return hits.length > 0 ? { ...emptyPlan(false), hits } : null;
  }

  /** Plays a whole move at once. If no move is left after it, the board is shuffled. */
  resolveAll(plan: Match3ClearPlan | null): void {
    this.resolveLines(plan);
    if (!this.findHint()) this.shuffle();
  }

  /** Clears and refills until no line is left. */
  resolveLines(plan: Match3ClearPlan | null): void {
    let step = 0;
    for (let next = plan; next; next = this.matchClear()) {
      this.apply(next, ++step);
      this.collapse();
      while (this.deliverCheese().length > 0) this.collapse();
    }
  }

  /** Whether the cell has an animal that can move and isn't a special. */
  isPlain(cell: Match3Cell): boolean {
    return this.movable(cell) && cell.tile.kind >= 0 && cell.tile.sp === SPECIAL.none;
  }

  /** Fills the board at the start. It has no line yet, and at least one move if its shape allows that. */
  private fillStart(): void {
    for (let attempt = 0; attempt < FILLS; attempt++) {
      for (const cell of this.cells) if (cell.tile?.kind !== CHEESE) cell.tile = null;
      this.cells.forEach((cell, i) => {
        if (!cell.hole && cell.crate === 0 && !cell.tile) cell.tile = this.newTile(this.startKind(i));
      });
      if (this.findHint()) return;
    }
  }

  private startKind(i: number): number {
    const [r, c] = this.rc(i);
    const isLine = (kind: number) =>
      (this.kindAt(r, c - 1) === kind && this.kindAt(r, c - 2) === kind) ||
      (this.kindAt(r - 1, c) === kind && this.kindAt(r - 2, c) === kind);
    let kind = this.randKind();
    for (let draw = 1; draw < DRAWS && isLine(kind); draw++) kind = this.randKind();
    return kind;
  }
}

/** Gives how much of a goal's thing the whole board holds. */
function wholeOf(type: Match3Goal["type"], cells: readonly Match3LayoutCell[]): number {
  switch (type) {
    case "mud":
    case "ice":
    case "crate":
      return countLayers(cells, type);
    case "cheese":
      return Math.max(1, cells.filter(({ cheese }) => cheese).length);
    default:
      return 0;
  }
}
