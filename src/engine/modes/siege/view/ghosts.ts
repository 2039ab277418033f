// Draws the glowing cells where the selected slab may go.
import type { DominoSiegeBattle, SiegeMove } from "../rules/battle";
import { type Cell, isSameCell } from "../rules/field";
import type { SiegeState } from "../siege-state";
import { boardY, cellX, cellY, SIEGE_TILE, SIEGE_VIEW_W } from "./layout";
import type { TextLook } from "./lettering";
import { word } from "./phrases";
import type { Scene } from "./scene";

const GOLD = "#ffd23f";
const GREEN = "#8fdc5a";
const ORANGE = "#ff9a3a";
const BLOCK_TEXT: TextLook = { size: 6, colour: "#ffb070" };
const QUESTION: TextLook = { size: 6, colour: "#fff", widest: 204 };

interface Mark {
  readonly cell: Cell;
  readonly colour: string;
}

export class Ghosts {
  private marks: readonly Mark[] = [];
  /** The moves for which the cells were worked out last. */
  private moves: readonly SiegeMove[] | null = null;
  private sel = -1;
  private pick: Cell | null = null;

  draw({ letters, screen, state }: Scene, battle: DominoSiegeBattle): void {
    if (!state.myTurn || state.sel < 0) return;
    if (this.moves !== state.moves || this.sel !== state.sel || this.pick !== state.pickN1) {
      this.moves = state.moves;
      this.sel = state.sel;
      this.pick = state.pickN1;
      this.marks = findMarks(state, battle);
    }
    const { mode } = battle.spec;
    const glow = 0.35 + 0.25 * Math.sin(6 * state.time);
    for (const { cell, colour } of this.marks) {
      const x = cellX(cell[0]);
      const y = cellY(mode, cell[1]);
      screen.context.globalAlpha = glow;
      screen.rect(colour, x, y, SIEGE_TILE, SIEGE_TILE);
      screen.context.globalAlpha = 1;
      screen.box(colour, x, y, SIEGE_TILE, SIEGE_TILE);
      if (colour === ORANGE) letters.write(word("TRANCAR"), x + SIEGE_TILE / 2, y - 4, BLOCK_TEXT);
    }
    if (!state.pickN1) return;
    const above = mode === "cerco" ? 6 : 16;
    letters.write(word("PARA ONDE A LAJE APONTA?"), SIEGE_VIEW_W / 2, boardY(mode) - above, QUESTION);
  }
}

function findMarks({ moves, pickN1, sel }: SiegeState, battle: DominoSiegeBattle): readonly Mark[] {
  const found = new Map<string, Mark>();
  const mark = (cell: Cell, colour: string) => found.set(String(cell), { cell, colour });
  if (pickN1) mark(pickN1, GOLD);
  for (const move of moves) {
    if (move.tile !== sel) continue;
    const [first, second] = move.cells;
    if (pickN1) {
      if (second && isSameCell(first, pickN1)) mark(second, GREEN);
    } else if (first) mark(first, GOLD);
    else {
      const end = battle.ends.find(({ id }) => id === move.end)!;
      mark([end.c, end.r], ORANGE);
    }
  }
  return [...found.values()];
}
