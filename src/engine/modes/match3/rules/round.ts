// One try at a level. It takes the player's moves, plays each of them step by step, and reports what happens.
import type { Rng } from "../../../core/random";
import type { Match3Board } from "./board";
import type { Match3ApplyResult, Match3ClearPlan, PlacedTile } from "./clear-plan";
import type { Match3Config } from "./config";
import type { CellPair } from "./moves";
import { TileMotion } from "./tile-motion";

export type Match3Phase =
  /** The intro card is open, and the tiles drop in. */
  | "intro"
  | "idle"
  | "swap"
  /** A swap that clears nothing goes there and back. */
  | "bad"
  | "pop"
  | "fall"
  /** The goals are met. The moves that are left become specials, and then all specials go off. */
  | "bonus"
  | "won"
  | "lost"
  | "done";

export type Match3Event =
  | { readonly type: "swapped" | "refused" | "goals" | "shuffled" | "won" | "complete" }
  | {
      readonly type: "cleared";
      readonly result: Match3ApplyResult;
      readonly step: number;
      /** True when the animals pop one by one, and false in the blast of a special. */
      readonly pops: boolean;
      readonly bonus: boolean;
    }
  | { readonly type: "cheese"; readonly delivered: readonly PlacedTile[] }
  | { readonly type: "stripe"; readonly cell: number; readonly used: number }
  | {
      readonly type: "settled";
      readonly cascade: number;
      /** True when this is the longest cascade of the level so far. */
      readonly longest: boolean;
      readonly bonus: boolean;
    }
  | { readonly type: "fewMoves"; readonly left: number }
  /** With `stuck`, the player has moves left, but no swap helps, and shuffling doesn't either. */
  | { readonly type: "lost"; readonly stuck: boolean }
  /** The player has had time to see that the level is lost. */
  | { readonly type: "over"; readonly stuck: boolean };

const LONGEST_STEP = 0.05;
const BAD_TIME = 0.26;
const POP_TIME = 0.16;
const STRIPE_TIME = 0.13;
/** The bonus begins after this many seconds, in which the player reads the banner about the goals. */
const BONUS_WAIT = 1.1;
const WON_TIME = 1.4;
const LOST_TIME = 1.6;
/** The phases from a move to the end of the bonus, in which the player only watches. */
const WATCHED: readonly Match3Phase[] = ["swap", "pop", "fall", "bonus"];
/** Seconds of a bonus that are played for a player who leaves. On a large board with few colours, lines fall into place
 * without end. */
const LONGEST_BONUS = 200;
/** The player is warned when this many moves are left. */
export const FEW_MOVES = 3;

export class Match3Round {
  phase: Match3Phase = "intro";
  /** Seconds since the phase began. */
  phaseT = 0;
  playTime = 0;
  /** Seconds since the player has last done something. */
  idleT = 0;
  /** The number of steps that the current move has had so far. Each new line that falls into place is one more
   * step. */
  cascade = 0;
  bestCascade = 0;
  specialsMade = 0;
  /** How many moves the player has made. */
  movesMade = 0;
  /** The selected cell, or -1. */
  sel = -1;
  /** The cell under the cursor of players with keys, or -1. */
  cursor = -1;
  /** The move that the player is shown, or null. */
  hint: CellPair | null = null;
  /** The two cells of a swap that did nothing, while the tiles go back. */
  badPair: CellPair | null = null;
  readonly motion: TileMotion;

  private pendingClear: Match3ClearPlan | null = null;
  private bonusMode = false;
  private warned = false;
  private stuck = false;
  private toldOver = false;

  constructor(
    readonly board: Match3Board,
    private readonly config: Match3Config,
    /** Called for each event when it happens. */
    private readonly tell: (event: Match3Event) => void,
    looks: Rng,
  ) {
    this.motion = new TileMotion(board);
    this.motion.dropIn(looks);
  }

  update(dt: number): void {
    if (this.phase === "done") return;
    const step = Math.min(LONGEST_STEP, dt) * this.config.speed;
    this.playTime += step;
    this.phaseT += step;
    const rest = this.motion.update(step);
    switch (this.phase) {
      case "idle":
        this.idleT += step;
        if (this.config.hints && !this.hint && this.idleT > this.config.hintDelay) this.showHint();
        break;
      case "swap":
        if (rest) this.startClear(this.pendingClear!);
        break;
      case "bad":
        if (this.phaseT >= BAD_TIME) this.toIdle();
        break;
      case "pop":
        if (this.phaseT >= POP_TIME) this.refill();
        break;
      case "fall":
        if (rest) this.goOn();
        break;
      case "bonus":
        if (rest && this.phaseT >= STRIPE_TIME) this.stepBonus();
        break;
      case "won":
        if (this.phaseT >= WON_TIME) {
          this.setPhase("done");
          this.tell({ type: "complete" });
        }
        break;
      case "lost":
        if (this.phaseT >= LOST_TIME && !this.toldOver) {
          this.toldOver = true;
          this.tell({ type: "over", stuck: this.stuck });
        }
        break;
    }
  }

  /** Gives the turn to the player, after the intro or when moves were added. A board without a move is shuffled
   * first. */
  nextTurn(): void {
    if (!this.board.findHint()) {
      if (!this.board.shuffle()) {
        this.lose(true);
        return;
      }
      this.tell({ type: "shuffled" });
    }
    this.toIdle();
  }

  /** Lets a lost level go on with more moves. */
  addMoves(count: number): void {
    this.board.moves += count;
    this.warned = false;
    this.toldOver = false;
    this.nextTurn();
  }

  /** Ends a lost level whose player wants no more moves. */
  giveUp(): void {
    this.setPhase("done");
  }

  /** Plays a level whose goals are met to the end of its bonus, in no time. */
  finishBonus(): void {
    for (let t = 0; t < LONGEST_BONUS; t += LONGEST_STEP) {
      if (!this.board.goalsDone() || !WATCHED.includes(this.phase)) return;
      this.update(LONGEST_STEP);
    }
  }

  showHint(): void {
    this.hint = this.board.findHint();
  }

  /** Must be called when the player does something, so that the next hint comes later. */
  wake(): void {
    this.idleT = 0;
    this.hint = null;
  }

  /** Swaps two tiles. This costs a move only if it clears something. */
  trySwap(a: number, b: number): void {
    if (this.phase !== "idle" || !this.board.canSwap(a, b)) return;
    this.sel = -1;
    this.hint = null;
    this.pendingClear = this.board.trySwap(a, b);
    if (!this.pendingClear) {
      this.badPair = [a, b];
      this.setPhase("bad");
      this.tell({ type: "refused" });
      return;
    }
    this.board.moves--;
    this.movesMade++;
    this.cascade = 0;
    this.setPhase("swap");
    this.tell({ type: "swapped" });
  }

  private setPhase(phase: Match3Phase): void {
    this.phase = phase;
    this.phaseT = 0;
  }

  private toIdle(): void {
    this.badPair = null;
    this.wake();
    this.setPhase("idle");
  }

  private startClear(plan: Match3ClearPlan): void {
    this.pendingClear = null;
    this.cascade++;
    const result = this.board.apply(plan, this.cascade);
    this.specialsMade += result.created.length;
    this.setPhase("pop");
    const bonus = this.bonusMode;
    this.tell({ type: "cleared", result, step: this.cascade, pops: plan.match || bonus, bonus });
  }

  private refill(): void {
    this.board.collapse();
    this.setPhase("fall");
  }

  /** Called when all tiles lie still. Cheese at the bottom leaves, new lines are cleared, or the move is over. */
  private goOn(): void {
    const delivered = this.board.deliverCheese();
    if (delivered.length > 0) {
      this.tell({ type: "cheese", delivered });
      this.refill();
      return;
    }
    const plan = this.board.matchClear();
    if (plan) this.startClear(plan);
    else this.settle();
  }

  private settle(): void {
    const { board, cascade } = this;
    const longest = cascade > this.bestCascade;
    if (longest) this.bestCascade = cascade;
    this.cascade = 0;
    this.tell({ type: "settled", cascade, longest, bonus: this.bonusMode });
    if (this.bonusMode) {
      this.setPhase("bonus");
    } else if (board.goalsDone()) {
      this.startBonus();
    } else if (board.moves <= 0) {
      this.lose(false);
    } else {
      if (board.moves <= FEW_MOVES && !this.warned) {
        this.warned = true;
        this.tell({ type: "fewMoves", left: board.moves });
      }
      this.nextTurn();
    }
  }

  private startBonus(): void {
    this.bonusMode = true;
    this.setPhase("bonus");
    this.phaseT = -BONUS_WAIT;
    this.tell({ type: "goals" });
  }

  private stepBonus(): void {
    const { board } = this;
    this.phaseT = 0;
    if (board.moves > 0) {
      board.moves--;
      const cell = board.bonusStripe();
      if (cell >= 0) this.tell({ type: "stripe", cell, used: this.config.moves - board.moves });
      return;
    }
    const plan = board.specialsClear();
    if (plan) this.startClear(plan);
    else this.finishWin();
  }

  private finishWin(): void {
    this.setPhase("won");
    this.tell({ type: "won" });
  }

  private lose(stuck: boolean): void {
    this.stuck = stuck;
    this.setPhase("lost");
    this.tell({ type: "lost", stuck });
  }
}
