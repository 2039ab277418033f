// Turns taps, drags and keys into moves, on the map and in a battle.
import type { CodeInput } from "../../contracts/mode";
import type { CanvasPointer } from "../../kit/canvas-layer";
import type { Hint } from "../../kit/hint-line";
import { TAP_REACH } from "../../ui/touch-gestures";
import type { DominoSiegeBattle, SiegeMove } from "./rules/battle";
import { BOSS, type Cell, isSameCell, PLAYER } from "./rules/field";
import { outer, RUBBLE } from "./rules/slabs";
import { letGoOfSlab, type SiegeRefusal, type SiegeState } from "./siege-state";
import {
  boardY,
  cellX,
  cellY,
  mapMax,
  nodeX,
  nodeY,
  type Rect,
  SIEGE_TILE,
  type SiegeLayout,
  type Spot,
} from "./view/layout";

/** What the line of control hints shows in a battle. The style sheet draws a mouse before the one without a key. */
export const HINTS: readonly Hint[] = [
  { press: [], text: "Pôr laje" },
  { press: ["ArrowLeft", "ArrowRight"], text: "Escolher laje" },
  { press: ["Space"], text: "Comprar laje" },
];

/** A press on a slab that moves farther than this is a drag, not a tap. */
const DRAG_FROM = 5;
/** A dragged slab is drawn this far above the finger, which would hide it otherwise. It also drops there. */
const SIEGE_DRAG_LIFT = 18;
const REACH = 0.95 * SIEGE_TILE;
const PAUSE_W = 34;
const PAUSE_H = 18;
const NODE_REACH = { x: 22, y: 26 };
const BOARD_MARGIN = 8;

export interface SiegeChoices {
  pause(): void;
  play(move: SiegeMove): void;
  /** Draws from the pile, or passes when it is empty. */
  buyOrPass(): void;
  openSiege(siege: number): void;
  /** Called when the player taps a castle that is still locked. */
  tellLocked(): void;
  sound(name: string, pitch?: number): void;
}

/** Lets the phone vibrate, where it can. */
export function buzz(ms: number): void {
  navigator.vibrate?.(ms);
}

function contains({ x, y, w, h }: Rect, at: Spot, marginX = 0, marginY = 0): boolean {
  return at.x >= x - marginX && at.x <= x + w + marginX && at.y >= y - marginY && at.y <= y + h + marginY;
}

/** Tells why none of the player's moves uses this slab. */
function whyUseless(board: DominoSiegeBattle, tile: number): SiegeRefusal {
  const slab = board.hands[PLAYER][tile];
  return board.ownEnds(PLAYER).some(({ v }) => outer(slab, v) !== undefined) ? "room" : "crest";
}

interface Candidate {
  readonly cell: Cell;
  choose(): void;
}

export class SiegeControls implements CanvasPointer {
  /** Where the finger and the map were when the drag began, and how many pixels of the window the finger has moved since
   * then. */
  private mapDrag: { readonly y: number; readonly from: number; moved: number } | null = null;

  constructor(
    private readonly state: SiegeState,
    private readonly layout: SiegeLayout,
    private readonly keys: CodeInput,
    private readonly choices: SiegeChoices,
  ) {}

  down(x: number, y: number): void {
    const { state } = this;
    if (state.phase === "map") this.mapDrag = { y, from: state.mapY, moved: 0 };
    if (state.phase !== "play" || !state.board) return;
    const at = this.layout.toLogic(x, y);
    if (at.x <= this.layout.view.x + PAUSE_W && at.y <= PAUSE_H) this.choices.pause();
    else if (state.myTurn) this.press(at);
  }

  private press(at: Spot): void {
    const { state } = this;
    const { boxes } = this.layout.handOf(state.board!.hands[0].length);
    // Where slabs overlap, the later one is seen. A tap beside a slab counts for it only if it hits no other.
    const slabAt = (beside: number) => boxes.findLastIndex((box) => contains(box, at, beside, 4));
    const hit = slabAt(0);
    const ti = hit >= 0 ? hit : slabAt(2);
    if (ti >= 0) {
      state.drag = { ti, sx: at.x, sy: at.y, x: at.x, y: at.y, moved: false, was: state.sel === ti };
      this.select(ti);
    } else if (state.moves.length === 0 && contains(this.layout.button, at)) this.choices.buyOrPass();
    else this.tapBoard(at);
  }

  private select(tile: number): void {
    const { board, playable } = this.state;
    const useful = playable.has(tile);
    this.state.sel = tile;
    this.state.pickN1 = null;
    this.state.refusal = useful ? null : whyUseless(board!, tile);
    this.choices.sound(useful ? "kp_select" : "kp_deny");
  }

  move(x: number, y: number): void {
    const { mapDrag, state } = this;
    if (state.drag) {
      const { drag } = state;
      Object.assign(drag, this.layout.toLogic(x, y));
      drag.moved ||= Math.hypot(drag.x - drag.sx, drag.y - drag.sy) > DRAG_FROM;
    }
    if (mapDrag) {
      const way = y - mapDrag.y;
      mapDrag.moved = Math.max(mapDrag.moved, Math.abs(way));
      state.mapY = Math.max(0, mapDrag.from + this.layout.length(way));
    }
  }

  up(x: number, y: number): void {
    const { mapDrag, state } = this;
    this.mapDrag = null;
    if (state.drag) this.drop(this.layout.toLogic(x, y));
    else if (mapDrag && mapDrag.moved <= TAP_REACH && state.phase === "map")
      this.tapMap(this.layout.toLogic(x, y));
  }

  cancel(): void {
    this.mapDrag = null;
    this.state.drag = null;
  }

  /** Must be called in every frame of a battle. */
  readKeys(): void {
    const { keys, state } = this;
    if (!state.board || !state.myTurn) return;
    const slabs = state.board.hands[0].length;
    if (keys.hit("ArrowRight")) this.select((state.sel + 1) % slabs);
    if (keys.hit("ArrowLeft")) this.select((state.sel - 1 + slabs) % slabs);
    if (keys.hit("Space")) this.choices.buyOrPass();
  }

  private drop(at: Spot): void {
    const { state } = this;
    const { drag, board } = state;
    state.drag = null;
    if (!drag || !board || !state.myTurn) return;
    if (!drag.moved) {
      if (drag.was) letGoOfSlab(state);
      return;
    }
    const { mode, cols, rows } = board.spec;
    const field = { x: cellX(0), y: boardY(mode), w: SIEGE_TILE * cols, h: SIEGE_TILE * rows };
    const slab = { x: at.x, y: at.y - SIEGE_DRAG_LIFT };
    if (contains(field, slab, BOARD_MARGIN, BOARD_MARGIN)) this.tapBoard(slab);
  }

  /** Uses the selected slab on the nearest cell where it can do something. */
  private tapBoard(at: Spot): void {
    const { board, pickN1, sel } = this.state;
    if (!board || sel < 0) return;
    const middle = SIEGE_TILE / 2;
    const distance = ([c, r]: Cell) =>
      Math.hypot(cellX(c) + middle - at.x, cellY(board.spec.mode, r) + middle - at.y);
    let nearest: Candidate | undefined;
    let least = REACH;
    for (const candidate of this.candidates()) {
      const away = distance(candidate.cell);
      if (away > least || (away === least && nearest)) continue;
      nearest = candidate;
      least = away;
    }
    if (nearest) nearest.choose();
    else if (pickN1) this.state.pickN1 = null;
    else {
      const open = board.ownEnds(BOSS).filter(({ v }) => v !== RUBBLE);
      if (open.some(({ c, r }) => distance([c, r]) <= REACH)) this.state.refusal = "block";
      this.choices.sound("kp_deny");
      buzz(25);
    }
  }

  private candidates(): Candidate[] {
    const { board, moves, pickN1, sel } = this.state;
    const play = (cell: Cell, move: SiegeMove) => ({ cell, choose: () => this.choices.play(move) });
    const directions: Candidate[] = [];
    const blocks: Candidate[] = [];
    const groups = new Map<string, SiegeMove[]>();
    for (const move of moves) {
      if (move.tile !== sel) continue;
      const [first, second] = move.cells;
      if (!first) {
        const end = board!.ends.find(({ id }) => id === move.end)!;
        blocks.push(play([end.c, end.r], move));
        continue;
      }
      if (second && isSameCell(first, pickN1)) directions.push(play(second, move));
      const group = groups.get(String(first));
      if (group) group.push(move);
      else groups.set(String(first), [move]);
    }
    return [...directions, ...blocks, ...[...groups.values()].map((group) => this.firstCell(group))];
  }

  /** If several moves begin on this cell, the player must still choose the slab's direction. */
  private firstCell(group: readonly SiegeMove[]): Candidate {
    const cell = group[0].cells[0];
    const choose = () => {
      // Two roads may reach the same gate. No direction is needed then, and the move with the stronger crest is
      // played.
      const arriving = group.filter(({ cells }) => cells.length === 1);
      if (group.length === 1 || arriving.length > 0) {
        this.choices.play(group.reduce((best, move) => (move.outer > best.outer ? move : best)));
        return;
      }
      this.state.pickN1 = cell;
      this.choices.sound("kp_select", 1.2);
    };
    return { cell, choose };
  }

  private tapMap(at: Spot): void {
    const { mapY, unlocked } = this.state;
    for (let siege = 1; siege <= mapMax(unlocked); siege++) {
      if (Math.abs(nodeX(siege) - at.x) >= NODE_REACH.x) continue;
      const y = nodeY(siege, mapY);
      if (Math.abs(y - at.y) >= NODE_REACH.y || this.layout.isUnderTitle(y)) continue;
      this.choices.sound(siege > unlocked ? "kp_deny" : "kp_select");
      if (siege > unlocked) this.choices.tellLocked();
      else this.choices.openSiege(siege);
      return;
    }
  }
}
