// The state of a board: its cells and tiles, the goals, the points and the random numbers. The other files of this
// folder change it, and board.ts joins them.
import type { Rng } from "../../../core/random";
import type { Match3Layers, Match3Layout } from "./layout";

/** What a tile does when it goes off. */
export const SPECIAL = { none: 0, row: 1, column: 2, bomb: 3, rainbow: 4 } as const;
export type Match3Special = (typeof SPECIAL)[keyof typeof SPECIAL];

/** The kind of a cheese. Kinds from 0 on are animals. */
export const CHEESE = -1;
export const RAINBOW = -2;
/** The kind of a cell without an animal. No line can contain it. */
const NO_KIND = -9;

export interface Match3Tile {
  /** The tile's own number. No other tile on any board has it. */
  readonly id: number;
  kind: number;
  sp: Match3Special;
  /** The row above the board from which a new tile falls in. */
  fromR?: number;
  fromC?: number;
}

export interface Match3Cell extends Match3Layers {
  readonly hole: boolean;
  tile: Match3Tile | null;
}

export type Match3GoalType = "score" | "collect" | "mud" | "ice" | "crate" | "cheese";

export interface Match3Goal {
  readonly type: Match3GoalType;
  /** The kind of animal to collect. */
  readonly piece?: number;
  readonly n: number;
  got: number;
}

export const MUD_POINTS = 50;
export const ICE_POINTS = 40;
export const CRATE_POINTS = 60;

let nextTileId = 1;

export abstract class BoardState {
  readonly rows: number;
  readonly cols: number;
  cells: Match3Cell[];
  score = 0;
  /** How many cheeses the player still has to bring down. */
  cheeseLeft = 0;

  constructor(
    layout: Match3Layout,
    /** How many kinds of animals the board has. */
    readonly colors: number,
    public moves: number,
    public goals: Match3Goal[],
    /** New cheeses only come in while fewer than this are on the board. */
    readonly cheeseMax: number,
    readonly rand: Rng,
  ) {
    this.rows = layout.rows;
    this.cols = layout.cols;
    this.cells = layout.cells.map(({ hole, mud, ice, crate }) => ({ hole, mud, ice, crate, tile: null }));
  }

  /** Gives the index of a cell. */
  idx(r: number, c: number): number {
    return r * this.cols + c;
  }

  rc(i: number): [row: number, column: number] {
    return [Math.floor(i / this.cols), i % this.cols];
  }

  at(r: number, c: number): Match3Cell | null {
    return r < 0 || c < 0 || r >= this.rows || c >= this.cols ? null : this.cells[this.idx(r, c)];
  }

  /** Whether the cell is on the board and no hole. */
  playable(cell: Match3Cell | null): cell is Match3Cell {
    return cell !== null && !cell.hole;
  }

  /** Whether the cell has a tile that can move. */
  movable(cell: Match3Cell | null): cell is Match3Cell & { tile: Match3Tile } {
    return this.playable(cell) && cell.tile !== null && cell.ice === 0 && cell.crate === 0;
  }

  swappable(cell: Match3Cell | null): cell is Match3Cell & { tile: Match3Tile } {
    return this.movable(cell);
  }

  newTile(kind: number, sp: Match3Special = SPECIAL.none): Match3Tile {
    return { id: nextTileId++, kind, sp };
  }

  randKind(): number {
    return Math.floor(this.rand() * this.colors);
  }

  cheeseOnBoard(): number {
    return this.cells.reduce((sum, { tile }) => sum + (tile?.kind === CHEESE ? 1 : 0), 0);
  }

  /** Gives the kind of animal in that cell, also under ice. */
  kindAt(r: number, c: number): number {
    const kind = this.at(r, c)?.tile?.kind ?? NO_KIND;
    return kind >= 0 ? kind : NO_KIND;
  }

  /** Adds to every goal of that type. With `piece`, only goals for that kind of animal count. */
  goal(type: Match3GoalType, amount = 1, piece?: number): void {
    for (const goal of this.goals) {
      if (goal.type !== type || (piece !== undefined && goal.piece !== piece)) continue;
      goal.got = Math.min(goal.n, goal.got + amount);
    }
  }

  /** Writes the points into the goals that ask for points. */
  syncScore(): void {
    for (const goal of this.goals) if (goal.type === "score") goal.got = Math.min(goal.n, this.score);
  }

  /** Whether every goal is met, or at least this share of each. */
  goalsDone(share = 1): boolean {
    this.syncScore();
    return this.goals.every(({ got, n }) => got >= share * n);
  }

  /** Exchanges two tiles, even if the move isn't allowed. */
  swap(a: number, b: number): void {
    const { tile } = this.cells[a];
    this.cells[a].tile = this.cells[b].tile;
    this.cells[b].tile = tile;
  }

  canSwap(a: number, b: number): boolean {
    const { cells, cols } = this;
    const steps = Math.abs((a % cols) - (b % cols)) + Math.abs(Math.floor(a / cols) - Math.floor(b / cols));
    return steps === 1 && this.swappable(cells[a] ?? null) && this.swappable(cells[b] ?? null);
  }

  /** Gives the cells of all special tiles, also of those under ice. */
  specials(): number[] {
    return this.cells.flatMap(({ tile }, i) => (tile && tile.sp !== SPECIAL.none ? [i] : []));
  }
}
