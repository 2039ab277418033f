// Turns finger, mouse, keys and gamepad into swaps.
import type { ActionInput } from "../../contracts/mode";
import type { CanvasPointer } from "../../kit/canvas-layer";
import type { Hint } from "../../kit/hint-line";
import type { Match3Round } from "./rules/round";
import type { Match3View } from "./view/match3-view";

interface Drag {
  readonly cell: number;
  readonly x: number;
  readonly y: number;
}

/** The row and column to which each steering action leads on the board. */
const WAYS = [
  { action: "forward", dr: -1, dc: 0 },
  { action: "back", dr: 1, dc: 0 },
  { action: "left", dr: 0, dc: -1 },
  { action: "right", dr: 0, dc: 1 },
] as const;

/** What the line of control hints shows in a level. */
export const HINTS: readonly Hint[] = [
  { press: ["left", "forward", "back", "right"], text: "Escolher" },
  { press: ["confirm"], text: "Pegar" },
  { press: ["left", "forward", "back", "right"], text: "Trocar de lugar" },
];

export interface ControlledGame {
  readonly round: Match3Round | null;
  readonly view: Match3View;
  /** True while the player may move. */
  readonly takesMoves: boolean;
  closeIntro(): void;
  picked(): void;
}

export class Match3Controls implements CanvasPointer {
  /** A press that may still become a swap. */
  private drag: Drag | null = null;

  constructor(private readonly game: ControlledGame) {}

  down(x: number, y: number): void {
    const { round, view } = this.game;
    if (round?.phase === "intro") this.game.closeIntro();
    else if (round && this.game.takesMoves) {
      const cell = view.cellAt(x, y);
      if (cell >= 0) this.press(round, cell, x, y);
    }
  }

  move(x: number, y: number): void {
    const { drag } = this;
    const { round, view } = this.game;
    if (!drag || !round) return;
    const dx = x - drag.x;
    const dy = y - drag.y;
    if (Math.max(Math.abs(dx), Math.abs(dy)) < view.dragReach) return;
    this.drag = null;
    if (Math.abs(dx) > Math.abs(dy)) swapTowards(round, drag.cell, 0, Math.sign(dx));
    else swapTowards(round, drag.cell, Math.sign(dy), 0);
  }

  up(): void {
    this.drag = null;
  }

  /** A hand that only holds the phone selects no tile either. Otherwise, a press beside it would swap the two. */
  cancel(): void {
    const { round } = this.game;
    if (this.drag && round?.sel === this.drag.cell) round.sel = -1;
    this.drag = null;
  }

  /** Must be called in every frame in which the player may move. */
  readKeys(input: ActionInput): void {
    const { round } = this.game;
    if (!round) return;
    const way = WAYS.find(({ action }) => input.hit(action));
    const confirmed = input.hit("confirm");
    if (!way && !confirmed) return;
    const { board } = round;
    if (round.cursor < 0) round.cursor = board.cells.findIndex(({ hole }) => !hole);
    if (way) this.steer(round, way.dr, way.dc);
    else round.sel = round.sel === round.cursor ? -1 : round.cursor;
  }

  private press(round: Match3Round, cell: number, x: number, y: number): void {
    const { board, sel } = round;
    round.wake();
    if (sel >= 0 && sel !== cell && board.canSwap(sel, cell)) {
      round.trySwap(sel, cell);
      return;
    }
    this.drag = { cell, x, y };
    if (!board.swappable(board.cells[cell])) return;
    round.sel = cell;
    this.game.picked();
  }

  /** Moves the cursor. If the tile under it is selected, the tile is swapped instead. */
  private steer(round: Match3Round, dr: number, dc: number): void {
    const { board, cursor, sel } = round;
    if (sel === cursor) {
      swapTowards(round, sel, dr, dc);
      return;
    }
    const [r, c] = board.rc(cursor);
    if (board.playable(board.at(r + dr, c + dc))) round.cursor = board.idx(r + dr, c + dc);
  }
}

function swapTowards(round: Match3Round, cell: number, dr: number, dc: number): void {
  const { board } = round;
  const [r, c] = board.rc(cell);
  if (board.at(r + dr, c + dc)) round.trySwap(cell, board.idx(r + dr, c + dc));
}
