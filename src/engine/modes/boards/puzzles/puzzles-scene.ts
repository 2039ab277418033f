// Mate puzzles: a list to choose from, one puzzle a day for everybody, and the board on which they are solved.
import "./puzzles.css";
import type { PauseWay } from "../../../contracts/mode";
import { boardTileMesh } from "../../../kit/board/board-marks";
import { recordBoardResult } from "../../../kit/board/board-stats";
import { platform } from "../../../platform/platform";
import { translate } from "../../../texts/translate";
import { BoardGame } from "../board-game";
import type { BoardsConfig, BoardsHost } from "../boards-host";
import {
  type ChessPuzzle,
  dailyPuzzle,
  dayOf,
  endReached,
  isSameDay,
  nextPuzzle,
  type PuzzlesEnd,
  solveDaily,
  streakNow,
} from "../rules/puzzles";
import type { VariantBoard } from "../rules/variant";
import { VariantBoardView } from "../variant/variant-board-view";
import { MateTask } from "./mate-task";
import { type Depth, listCard, puzzleHud, solvedCard } from "./puzzles-cards";
import { CHESS_PUZZLES, DAILY, SOLVED } from "./puzzles-store";

/** Seconds until the result shows. */
const RESULT_AFTER = 1.3;

/** What the card of a solved puzzle tells. */
interface Solved {
  /** Days in a row on which the puzzle of the day was solved; null after any other puzzle. */
  readonly streak: number | null;
  readonly ending: PuzzlesEnd | null;
}

export class PuzzlesScene extends BoardGame {
  readonly view = new VariantBoardView(this.cfg, this.scene, {
    ready: () => this.task !== null && this.view.board.turn > 0 && !this.task.thinking,
    play: (move) => this.task?.play(move),
    extraMarks: () => this.markHint(),
  });
  task: MateTask | null = null;
  private isDaily = false;
  private solved: Solved = { streak: null, ending: null };
  /** The depth that the list shows. */
  private tab: Depth = 1;
  /** When the list was last shown. Its puzzle of the day counts for that day, also when it is solved after midnight. */
  private listedAt = 0;
  /** The square of the piece that must move, while the player sees the hint; else -1. */
  private hint = -1;

  constructor(cfg: BoardsConfig, host: BoardsHost) {
    super(cfg, host);
    this.pointing = this.view.pointing;
  }

  override dispose(): void {
    super.dispose();
    this.view.dispose();
  }

  protected override obey(): void {
    if (this.scene.phase === "play") this.view.refreshMarks();
  }

  protected override visual(dt: number): void {
    this.view.update(dt);
  }

  protected override tick(dt: number): void {
    super.tick(dt);
    // The list may stay open until the next day, which has another puzzle.
    const listed = this.scene.phase === "setup" && this.cards.overlay;
    if (listed && !isSameDay(this.listedAt, Date.now())) this.showStart();
  }

  protected override get moving(): boolean {
    return this.view.busy;
  }

  override get pauseWay(): PauseWay | null {
    const begun = this.scene.phase === "play" && !this.view.busy;
    return begun ? { label: "Recomeçar", run: () => this.useTool("reset") } : null;
  }

  protected override showStart(): void {
    this.beginAnew();
    this.hideHud();
    const now = Date.now();
    this.listedAt = now;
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
    this.cards.bind(this.cards.open("chess-setup", content), {
      ...this.ways,
      ...Object.fromEntries(CHESS_PUZZLES.map((puzzle) => [puzzle.id, open(puzzle, false)])),
      ...(daily && { daily: open(daily, true) }),
      tab1: show(1),
      tab2: show(2),
    });
  }

  private start(puzzle: ChessPuzzle, isDaily: boolean): void {
    this.isDaily = isDaily;
    this.task = new MateTask(puzzle, this.scene, this.view, {
      show: (position) => this.show(position),
      changed: () => this.refresh(),
      judged: (solves) => {
        if (solves) this.solved = this.count(puzzle);
      },
      solved: () => this.showEnd(),
      missed: () => translate("Tente de novo"),
    });
    this.task.begin();
  }

  private show(position: VariantBoard): void {
    this.beginAnew();
    this.hint = -1;
    this.view.show(position);
    this.showHud();
    this.view.pieces.aimBehind(1);
  }

  private showEnd(): void {
    this.scene.phase = "over";
    this.refresh();
    this.scene.snd("chess_mate", "portal");
    platform.happytime();
    this.scene.after(0.4, () => this.scene.snd("chess_win", "checkpoint"));
    this.view.pieces.cheer(1);
    this.scene.after(RESULT_AFTER, () => this.showSolved());
  }

  private count(puzzle: ChessPuzzle): Solved {
    const ending = this.countSolved(puzzle);
    if (this.task?.tries === 0) this.host.achieve("puzzles_first_try", 1);
    return { ending, streak: this.isDaily ? this.countDaily() : null };
  }

  /** Counts a puzzle that is solved for the first time. If it was the last one of its depth, returns what the player
   * is told. */
  private countSolved(puzzle: ChessPuzzle): PuzzlesEnd | null {
    const { id, mate } = puzzle;
    if (SOLVED.get().includes(id)) return null;
    SOLVED.change((ids) => (ids.includes(id) ? ids : [...ids, id]));
    recordBoardResult("puzzles", "win");
    this.host.achieve("puzzles_solved", 1);
    if (mate === 2) this.host.achieve("puzzles_mate2", 1);
    const end = endReached(CHESS_PUZZLES, puzzle, new Set(SOLVED.get()));
    if (end) this.host.markDone();
    if (end && !end.all) this.tab = end.other.depth;
    return end;
  }

  private countDaily(): number {
    DAILY.change((state) => solveDaily(state, this.listedAt, Date.now()));
    const { streak } = DAILY.get();
    this.host.achieve("puzzles_daily", 1);
    this.host.achieve("puzzles_streak", streak, "max");
    return streak;
  }

  private showSolved(): void {
    const { task } = this;
    if (!task) return;
    const { puzzle, tries } = task;
    const { streak, ending } = this.solved;
    this.cards.bind(this.openResult(solvedCard(tries, streak, ending), "won"), {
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
    const { isDaily, task } = this;
    this.view.refreshMarks();
    if (!task) return;
    const { puzzle, text } = task;
    const number = CHESS_PUZZLES.filter(({ mate }) => mate === puzzle.mate).indexOf(puzzle) + 1;
    this.scene.writeHud(puzzleHud({ puzzle, number, isDaily, text }));
  }

  private markHint(): void {
    if (this.scene.phase !== "play" || this.hint < 0) return;
    this.view.pieces.mark(boardTileMesh("#ffd23f", 0.6, 1), this.hint, 0.02);
  }

  protected override useTool(name: string): void {
    if (name === "hint") this.showHint();
    else if (this.view.busy) return;
    else if (name === "reset") this.task?.reset();
    else if (name === "list") this.showStart();
  }

  private showHint(): void {
    const { choice } = this.view;
    const move = this.scene.phase === "play" && choice.ready() ? this.task?.wanted : undefined;
    if (!move) return;
    this.hint = move.from;
    choice.selected = move.from;
    this.view.refreshMarks();
  }
}
