// A mate puzzle on the board: judges the person's moves, lets the other side answer, and begins again after a wrong one.
import type { BoardScene } from "../../../kit/board/board-scene";
import { translate } from "../../../texts/translate";
import { boardFromFen, type ChessPuzzle, isMate, moveKey } from "../rules/puzzles";
import type { VariantBoard, VariantMove } from "../rules/variant";
import type { VariantBoardView } from "../variant/variant-board-view";
import { askDefence } from "../worker/ask-board";

/** Seconds. */
const PACE = { wrong: 1.1, reply: 0.4 };

interface TaskActs {
  /** Shows this position in place of the last one. */
  show(board: VariantBoard): void;
  /** Called when HUD and marks must be drawn again. */
  changed(): void;
  /** Called with each move that solves the puzzle or is wrong. What counts is stored here, since the player may leave
   * before the piece has arrived. */
  judged(solves: boolean): void;
  /** Called when the piece that mates has arrived. */
  solved(): void;
  /** Called when the piece of a wrong move has arrived. Returns what the player is told, or null if he may not try
   * again. */
  missed(): string | null;
}

export class MateTask {
  /** Wrong moves so far. */
  tries = 0;
  /** The machine is thinking of its answer. */
  thinking = false;
  /** The first move of a mate in 2 has been found. */
  private keyFound = false;

  constructor(
    readonly puzzle: ChessPuzzle,
    private readonly scene: BoardScene,
    private readonly view: VariantBoardView,
    private readonly acts: TaskActs,
  ) {}

  begin(): void {
    this.reset();
    this.scene.snd("chess_start", "portal");
  }

  reset(): void {
    this.keyFound = false;
    this.thinking = false;
    this.acts.show(boardFromFen(this.puzzle.fen));
    this.acts.changed();
  }

  /** What the player has to do now. */
  get text(): string {
    if (this.thinking) return translate("As pretas respondem…");
    if (this.keyFound) return translate("Dê o xeque-mate!");
    return translate("Brancas jogam e dão mate em {n}", { n: this.puzzle.mate });
  }

  /** The move to find, among the legal ones. */
  get wanted(): VariantMove | undefined {
    const { board, legal } = this.view;
    return legal.find((move) => (this.keyIsDue ? this.isKey(move) : isMate(board, move)));
  }

  play(move: VariantMove): void {
    const mates = isMate(this.view.board, move);
    const found = !mates && this.keyIsDue && this.isKey(move);
    this.view.play(move, () => {
      if (mates) this.acts.solved();
      else if (found) this.askReply();
      else this.miss();
    });
    this.acts.changed();
    if (!found) this.judge(mates);
  }

  private get keyIsDue(): boolean {
    return this.puzzle.mate === 2 && !this.keyFound;
  }

  private isKey(move: VariantMove): boolean {
    return moveKey(move) === this.puzzle.key;
  }

  private judge(solves: boolean): void {
    if (!solves) this.tries++;
    this.acts.judged(solves);
  }

  private miss(): void {
    const said = this.acts.missed();
    if (said === null) return;
    this.scene.banner.show(translate("Não é esse…"), said, "#ff6b6b");
    this.scene.snd("chess_invalid", "deny");
    this.scene.after(PACE.wrong, () => this.reset());
  }

  private askReply(): void {
    this.keyFound = true;
    this.thinking = true;
    this.acts.changed();
    void this.scene.current.wait(askDefence(this.view.board), (move) => {
      this.scene.after(PACE.reply, () => this.reply(move ?? null));
    });
  }

  private reply(move: VariantMove | null): void {
    if (!move) {
      this.judge(false);
      this.miss();
      return;
    }
    this.view.play(move, () => {
      this.thinking = false;
      this.view.legal = this.view.board.legal();
      this.scene.host.toast(translate("Agora o mate!"), "#ffe27a");
      this.acts.changed();
    });
  }
}
