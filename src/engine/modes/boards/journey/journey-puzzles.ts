// The mate puzzle of a stop: three tries, and the way goes on in any case.
import { translate } from "../../../texts/translate";
import { setMarkup } from "../../../ui/pieces";
import { CHESS_PUZZLES } from "../puzzles/puzzles-store";
import { boardFromFen, type ChessPuzzle, isMate, moveKey } from "../rules/puzzles";
import type { VariantMove } from "../rules/variant";
import { askDefence } from "../worker/ask-board";
import { puzzleCard } from "./cards";
import { puzzleHud } from "./hud";
import { JourneyBattles } from "./journey-battles";
import { rollOffers, SALTS, seededRng } from "./rules/run";

const TRIES = 3;
const CRUMBS = 15;
/** Seconds. */
const PACE = { wrong: 1.1, reply: 0.4 };

export abstract class JourneyPuzzles extends JourneyBattles {
  private puzzle: ChessPuzzle | null = null;
  private tries = 0;
  /** The first move of a mate in 2 has been found. */
  private keyFound = false;

  protected abstract completeStop(): void;

  protected startPuzzle(): void {
    const { run } = this;
    const deep = CHESS_PUZZLES.filter(({ mate }) => mate === 2);
    const pool = deep.length > 0 ? deep : CHESS_PUZZLES;
    const puzzle = run && pool[Math.floor(seededRng(run, run.stop + SALTS.choice)() * pool.length)];
    if (!puzzle) {
      this.completeStop();
      return;
    }
    this.puzzle = puzzle;
    this.tries = 0;
    this.mode = "puzzle";
    this.resetPuzzle();
    this.snd("chess_start", "portal");
  }

  private resetPuzzle(): void {
    if (!this.puzzle) return;
    this.keyFound = false;
    this.faceBoard(boardFromFen(this.puzzle.fen), {}, false);
    this.refresh();
  }

  protected override refresh(): void {
    const { keyFound, puzzle, run, stop, thinking, tries } = this;
    if (this.mode !== "puzzle") {
      super.refresh();
      return;
    }
    this.refreshMarks();
    if (!puzzle || !run || !stop) return;
    const ready = this.phase === "play" && !this.busy;
    const total = this.stops.length;
    setMarkup(this.hud, puzzleHud({ run, total, stop, mate: puzzle.mate, tries, thinking, keyFound, ready }));
  }

  protected override chooseMove(move: VariantMove): void {
    const { puzzle } = this;
    if (this.mode !== "puzzle" || !puzzle) {
      super.chooseMove(move);
      return;
    }
    const mates = isMate(this.board, move);
    const isKey = puzzle.mate === 2 && !this.keyFound && moveKey(move) === puzzle.key;
    this.animateMove(move, () => {
      if (mates) this.puzzleDone(true);
      else if (isKey) this.askReply();
      else this.missed();
    });
    this.refresh();
  }

  private missed(): void {
    this.tries++;
    if (this.tries >= TRIES) {
      this.puzzleDone(false);
      return;
    }
    const left = translate("Restam {n} tentativas", { n: TRIES - this.tries });
    this.banner(translate("Não é esse…"), left, "#ff6b6b");
    this.snd("chess_invalid", "deny");
    this.after(PACE.wrong, () => this.resetPuzzle());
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
      this.missed();
      return;
    }
    this.animateMove(move, () => {
      this.thinking = false;
      this.legal = this.board.legal();
      this.host.toast(translate("Agora o mate!"), "#ffe27a");
      this.refresh();
    });
  }

  private puzzleDone(solved: boolean): void {
    const { run, stop } = this;
    if (!run || !stop) return;
    const crumbs = stop.crumbs ?? CRUMBS;
    this.phase = "over";
    this.current.renew();
    this.waits.clear();
    this.thinking = false;
    if (solved) {
      run.crumbs += crumbs;
      run.offer = rollOffers(run, run.stop + SALTS.puzzle, false);
      this.host.achieve("puzzles_solved", 1);
    }
    this.snd(solved ? "chess_win" : "chess_lose", "checkpoint");
    this.save();
    this.refresh();
    this.bind(this.openOverlay("chess-result", puzzleCard(stop, solved, crumbs)), {
      on: () => (solved ? this.enterMap() : this.completeStop()),
    });
  }

  protected override useTool(name: string): void {
    if (this.mode !== "puzzle") super.useTool(name);
    else if (name === "resign" && this.phase === "play" && !this.busy) this.puzzleDone(false);
  }
}
