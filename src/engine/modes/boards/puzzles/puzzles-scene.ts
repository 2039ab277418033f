// Mate puzzles: a list to choose from, one puzzle a day for everybody, and the board on which they are solved.
import "./puzzles.css";
import { boardTileMesh } from "../../../kit/board/board-marks";
import { recordBoardResult } from "../../../kit/board/board-stats";
import { translate } from "../../../texts/translate";
import { setMarkup } from "../../../ui/pieces";
import {
  boardFromFen,
  type ChessPuzzle,
  dailyPuzzle,
  dayOf,
  isMate,
  moveKey,
  nextPuzzle,
  solveDaily,
  streakNow,
} from "../rules/puzzles";
import type { VariantMove } from "../rules/variant";
import type { PieceView } from "../square-board";
import { VariantBoardView } from "../variant/variant-board-view";
import { askDefence } from "../worker/ask-board";
import { type Depth, listCard, puzzleHud, solvedCard } from "./puzzles-cards";
import { CHESS_PUZZLES, DAILY, SOLVED } from "./puzzles-store";

/** Seconds. */
const PACE = { wrong: 1.1, reply: 0.4, result: 1.3 };

export class PuzzlesScene extends VariantBoardView {
  private cur: ChessPuzzle | null = null;
  /** The first move of a mate in 2 has been found. */
  private keyFound = false;
  /** Wrong ones on this puzzle. */
  private tries = 0;
  private isDaily = false;
  /** The depth that the list shows. */
  private tab: Depth = 1;
  /** Square of the piece to move, once the player has asked. */
  private hint = -1;
  /** The machine answers. */
  private thinking = false;

  protected override humanTurn(): boolean {
    return this.phase === "play" && this.board.turn > 0 && !this.thinking;
  }

  protected override showStart(): void {
    this.beginAnew();
    this.hideHud();
    this.lookAt.copy(this.squares.center);
    const now = Date.now();
    const daily = dailyPuzzle(CHESS_PUZZLES, now);
    const content = listCard({
      puzzles: CHESS_PUZZLES,
      solved: new Set(SOLVED.get()),
      tab: this.tab,
      daily,
      solvedToday: DAILY.get().last === dayOf(now),
      streak: streakNow(DAILY.get(), now),
    });
    const open = (puzzle: ChessPuzzle, isDaily: boolean) => () =>
      this.afterAd(() => this.start(puzzle, isDaily));
    const show = (tab: Depth) => () => {
      this.tab = tab;
      this.showStart();
    };
    this.bind(this.openOverlay("chess-setup", content), {
      ...this.ways,
      ...Object.fromEntries(CHESS_PUZZLES.map((puzzle) => [puzzle.id, open(puzzle, false)])),
      ...(daily && { daily: open(daily, true) }),
      tab1: show(1),
      tab2: show(2),
    });
  }

  private start(puzzle: ChessPuzzle, isDaily: boolean): void {
    this.cur = puzzle;
    this.isDaily = isDaily;
    this.tries = 0;
    this.reset();
    this.snd("chess_start", "portal");
  }

  private reset(): void {
    if (!this.cur) return;
    this.beginAnew();
    this.board = boardFromFen(this.cur.fen);
    this.legal = this.board.legal();
    this.keyFound = false;
    this.hint = -1;
    this.lastMove = null;
    this.selected = -1;
    this.thinking = false;
    this.busy = false;
    this.syncSprites();
    this.showHud();
    this.aim(this.squares.yawFor(1));
    this.refresh();
  }

  protected override chooseMove(move: VariantMove): void {
    const mates = isMate(this.board, move);
    const isKey = this.cur?.mate === 2 && !this.keyFound && moveKey(move) === this.cur.key;
    this.animateMove(move, () => {
      if (mates) this.solve();
      else if (isKey) this.askReply();
      else this.fail();
    });
  }

  private fail(): void {
    this.tries++;
    this.banner(translate("Não é esse…"), translate("Tente de novo"), "#ff6b6b");
    this.snd("chess_invalid", "deny");
    this.after(PACE.wrong, () => this.reset());
  }

  private askReply(): void {
    this.keyFound = true;
    this.thinking = true;
    this.refresh();
    void this.current.wait(askDefence(this.board), (move) => {
      this.after(PACE.reply, () => this.reply(move ?? null));
    });
  }

  private reply(move: VariantMove | null): void {
    if (!move) {
      this.fail();
      return;
    }
    this.animateMove(move, () => {
      this.thinking = false;
      this.legal = this.board.legal();
      this.host.toast(translate("Agora o mate!"), "#ffe27a");
      this.refresh();
    });
  }

  private solve(): void {
    const { cur, tries } = this;
    if (!cur) return;
    this.phase = "over";
    this.refresh();
    this.snd("chess_mate", "portal");
    this.happy();
    this.after(0.4, () => this.snd("chess_win", "checkpoint"));
    for (const sprite of this.sprites as PieceView[]) if (sprite.side > 0) sprite.play("fight");
    this.countSolved(cur);
    if (tries === 0) this.host.achieve("puzzles_first_try", 1);
    const streak = this.isDaily ? this.countDaily() : null;
    this.after(PACE.result, () => this.showSolved(cur, streak));
  }

  private countSolved({ id, mate }: ChessPuzzle): void {
    if (SOLVED.get().includes(id)) return;
    SOLVED.change((ids) => (ids.includes(id) ? ids : [...ids, id]));
    recordBoardResult("puzzles", "win");
    this.host.achieve("puzzles_solved", 1);
    if (mate === 2) this.host.achieve("puzzles_mate2", 1);
  }

  private countDaily(): number {
    DAILY.change((state) => solveDaily(state, Date.now()));
    const { streak } = DAILY.get();
    this.host.achieve("puzzles_daily", 1);
    this.host.achieve("puzzles_streak", streak, "max");
    return streak;
  }

  private showSolved(puzzle: ChessPuzzle, streak: number | null): void {
    this.bind(this.openOverlay("chess-result", solvedCard(this.tries, streak)), {
      ...this.ways,
      list: () => this.showStart(),
      next: () => {
        const next = nextPuzzle(CHESS_PUZZLES, puzzle, new Set(SOLVED.get()));
        this.afterAd(() => this.start(next, false));
      },
    });
  }

  // HUD and marks.

  private refresh(): void {
    this.refreshMarks();
    const { cur, isDaily, thinking, keyFound } = this;
    if (!cur) return;
    const number = CHESS_PUZZLES.filter(({ mate }) => mate === cur.mate).indexOf(cur) + 1;
    setMarkup(this.hud, puzzleHud({ puzzle: cur, number, isDaily, thinking, keyFound }));
  }

  protected override extraMarks(): void {
    if (this.phase !== "play" || this.hint < 0) return;
    this.mark(boardTileMesh("#ffd23f", 0.6, 1), this.squares.pos(this.hint), 0.02);
  }

  protected override useTool(name: string): void {
    if (name === "hint") this.showHint();
    else if (this.busy) return;
    else if (name === "reset") this.reset();
    else if (name === "list") this.showStart();
  }

  private showHint(): void {
    if (!this.humanTurn() || this.busy) return;
    const { cur, legal, board } = this;
    const isWanted = (move: VariantMove) =>
      cur?.mate === 2 && !this.keyFound ? moveKey(move) === cur.key : isMate(board, move);
    const move = legal.find(isWanted);
    if (!move) return;
    this.hint = move.from;
    this.selected = move.from;
    this.refreshMarks();
  }
}
