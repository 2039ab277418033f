// A match of chess from its setup card to its result: two people at one device, or one against the machine.

import type { Vector3 } from "three";
import { boardPrefs } from "../../../kit/board/board-prefs";
import type { BoardSprite } from "../../../kit/board/board-sprite";
import { recordBoardResult } from "../../../kit/board/board-stats";
import { CHESS_SETTINGS, type ChessSettings } from "../../../kit/board/chess-settings";
import type { BoardsConfig, BoardsHost } from "../boards-host";
import { type ChessMove, type ChessResult, KING, type Side } from "../rules/chess";
import { chessBudget } from "../rules/chess-search";
import { Machine } from "../worker/machine";
import type { ChessAnswer } from "../worker/players";
import { ChessBoardView } from "./chess-board-view";
import { promotionCard, resultCard, setupCard } from "./chess-cards";
import { ChessGame } from "./chess-game";
import { ChessHud } from "./chess-hud";
import { type ChessMatchRecord, recordMatch } from "./chess-records";
import { chessText } from "./chess-text";
import { openChessRanking } from "./ranking";
import type { ChessTextKey } from "./texts";

const REASONS: Readonly<Record<ChessResult, ChessTextKey>> = {
  mate: "byMate",
  stalemate: "byStalemate",
  fifty: "byFifty",
  repetition: "byRepetition",
  material: "byMaterial",
};
/** The machine takes at least so many milliseconds, or its moves would come out of nowhere. */
const SOONEST_ANSWER = 450;
const RED = "#ff6b6b";

function defaults({
  defaultMode,
  defaultLevel,
  defaultClock,
  defaultIncrement,
}: BoardsConfig): ChessSettings {
  return {
    mode: defaultMode,
    level: defaultLevel,
    team: 1,
    nameLight: "",
    nameDark: "",
    yourName: "",
    clock: defaultClock,
    inc: defaultIncrement,
    turnCamera: true,
  };
}

export class ChessMatch extends ChessBoardView {
  private readonly set: ChessSettings;
  private game = new ChessGame(0, 0);
  /** The machine thinks. */
  private aiPending = false;
  private humanSide: Side = 1;
  private check = false;
  private readonly machine = new Machine();
  private readonly panel = new ChessHud(this.hud);

  constructor(cfg: BoardsConfig, host: BoardsHost, again = false) {
    super(cfg, host, again);
    this.set = { ...defaults(cfg), ...CHESS_SETTINGS.get() };
    this.syncViews(this.game.board);
  }

  override dispose(): void {
    super.dispose();
    this.machine.dispose();
  }

  // Before a match.

  protected override showStart(): void {
    this.hideHud();
    const card = this.openOverlay("chess-setup", setupCard(this.set));
    const showParts = () => {
      card.classList.toggle("is-ai", this.set.mode === "ai");
      card.classList.toggle("has-clock", this.set.clock > 0);
    };
    showParts();
    this.bindSegs(card, this.set, showParts);
    this.bind(card, {
      ...this.ways,
      start: () => {
        CHESS_SETTINGS.change((stored) => ({ ...stored, ...this.set }));
        this.afterAd(() => this.startMatch());
      },
      ranking: () => this.openRanking(() => this.showStart()),
    });
  }

  protected override startMatch(): void {
    this.beginAnew();
    this.matchTime = 0;
    this.game = new ChessGame(this.set.clock, this.set.inc);
    this.syncViews(this.game.board);
    this.selected = -1;
    this.busy = false;
    this.humanSide = this.twoPlayers ? 1 : this.set.team || (Math.random() < 0.5 ? 1 : -1);
    this.showHud();
    this.aim(this.squares.yawFor(this.humanSide));
    this.snd("chess_start", "portal");
    this.nextTurn();
  }

  private openRanking(back: () => void): void {
    openChessRanking(this.cards, back, (name) => this.snd(name));
  }

  // Turns.

  private get twoPlayers(): boolean {
    return this.set.mode === "2p";
  }

  private isHuman(side: Side): boolean {
    return this.twoPlayers || side === this.humanSide;
  }

  private nextTurn(): void {
    const { board, turn } = this.game;
    this.check = board.inCheck();
    if (this.twoPlayers && this.set.turnCamera) this.aim(this.squares.yawFor(turn));
    this.aiPending = !this.isHuman(turn);
    this.refresh();
    if (this.aiPending) this.askAi();
  }

  private askAi(): void {
    const { level } = this.set;
    const question = { board: this.game.board.serialize(), level };
    const soonest = new Promise((resolve) => setTimeout(resolve, SOONEST_ANSWER));
    const answer = this.machine.ask("chess", question, chessBudget(level));
    void this.current.wait(Promise.all([answer, soonest]), (both) => this.onAiMove(both?.[0] ?? null));
  }

  private onAiMove(answer: ChessAnswer | null): void {
    if (this.phase !== "play") return;
    this.aiPending = false;
    const move = this.game.legal.find(
      ({ from, to, promo }) => from === answer?.from && to === answer.to && promo === answer.promo,
    );
    if (move) this.play(move);
  }

  private play(move: ChessMove): void {
    this.game.play(move);
    this.selected = -1;
    this.check = false;
    this.busy = true;
    this.refresh();
    this.showMove(move, () => {
      this.busy = false;
      this.afterMove();
    });
  }

  private afterMove(): void {
    if (this.phase !== "play") return;
    const status = this.game.status();
    if (status.over) {
      this.check = status.result === "mate";
      if (this.check) this.snd("chess_mate", "portal");
      this.finish(status.winner, REASONS[status.result]);
      return;
    }
    if (status.check) {
      this.host.toast(chessText("check"), RED);
      this.snd("chess_check", "deny");
    }
    this.nextTurn();
  }

  private undo(): void {
    if (this.phase !== "play" || this.busy) return;
    const ownTurn = !this.twoPlayers && this.isHuman(this.game.turn);
    this.current.renew();
    this.waits.clear();
    this.game.undo(ownTurn ? 2 : 1);
    this.selected = -1;
    this.syncViews(this.game.board);
    this.nextTurn();
  }

  protected override tick(dt: number): void {
    super.tick(dt);
    if (this.phase !== "play" || this.overlay || this.busy) return;
    this.runClock(dt);
    this.panel.renderClocks(this.game);
  }

  private runClock(dt: number): void {
    const { game } = this;
    const event = game.runClock(dt);
    if (event === "low") {
      this.host.toast(chessText("timeLeft"), "#ffb02e");
      this.snd("chess_tick", "toggle");
    } else if (event === "out") {
      const winner = -game.turn as Side;
      if (game.hasMatingMaterial(winner)) this.finish(winner, "byTime");
      else this.finish(0, "byMaterial");
    }
  }

  // The board under the pointer.

  protected override canClick(): boolean {
    return super.canClick() && !this.aiPending && this.isHuman(this.game.turn);
  }

  /** Every square lights up, also where nothing happens. */
  protected override hoverAt(floor: Vector3 | null, sprite: BoardSprite | null): Vector3 | null {
    const square = this.cellOf(floor, sprite);
    return square < 0 ? null : this.squares.pos(square);
  }

  protected override answers({ x, z }: Vector3): boolean {
    const square = this.squares.at(x, z);
    return this.isTarget(square) || this.canLeave(square);
  }

  protected override canLeave(square: number): boolean {
    return this.game.movesFrom(square).length > 0;
  }

  protected override isTarget(square: number): boolean {
    return this.game.movesFrom(this.selected).some(({ to }) => to === square);
  }

  protected override pieceOn(square: number): number {
    return this.game.board.b[square]!;
  }

  protected override onPick(floor: Vector3 | null, sprite: BoardSprite | null): void {
    const square = this.cellOf(floor, sprite);
    if (square < 0) return;
    const moves = this.game.movesFrom(this.selected).filter(({ to }) => to === square);
    if (moves.length > 0) {
      if (moves.length > 1) this.askPromotion(moves);
      else this.play(moves[0]!);
      return;
    }
    this.pressPiece(square);
  }

  private askPromotion(moves: readonly ChessMove[]): void {
    const card = this.openOverlay("chess-confirm", promotionCard(this.game.turn));
    const choose = (move: ChessMove) => () => {
      this.closeOverlay();
      this.play(move);
    };
    this.bind(card, Object.fromEntries(moves.map((move) => [String(move.promo), choose(move)])));
  }

  // The end of a match.

  private finish(winner: Side | 0, reason: ChessTextKey): void {
    this.phase = "over";
    this.closeOverlay();
    this.current.renew();
    this.aiPending = false;
    this.selected = -1;
    this.refresh();
    const record = this.recordOf(winner, reason);
    const place = this.game.sanList.length > 0 ? recordMatch(record) : 0;
    this.countResult(record);
    if (winner !== 0) {
      this.kingOf(winner)?.play("fight", true);
      this.kingOf(-winner)?.play("death", true);
      this.happy();
    }
    this.after(0.5, () => this.endSound(winner));
    this.after(1.4, () => this.showResult(record, place));
  }

  private recordOf(winner: Side | 0, reason: ChessTextKey): ChessMatchRecord {
    const { game, set } = this;
    return {
      date: Date.now(),
      mode: this.twoPlayers ? "2p" : `ai-${set.level}`,
      light: this.nameOf(1),
      dark: this.nameOf(-1),
      winner,
      reason: chessText(reason),
      time: Math.round(this.matchTime),
      moves: game.fullMoves,
      clock: set.clock,
    };
  }

  private countResult({ mode, winner, moves, time }: ChessMatchRecord): void {
    const { humanSide } = this;
    const own = winner === 0 ? "draw" : winner === humanSide ? "win" : "loss";
    recordBoardResult("chess", this.twoPlayers ? "played" : own);
    this.host.onMatchEnd({ mode, winner, humanSide, moves, time });
  }

  private endSound(winner: Side | 0): void {
    const lost = winner !== 0 && !this.isHuman(winner);
    this.snd(winner === 0 ? "chess_draw" : lost ? "chess_lose" : "chess_win", "checkpoint");
  }

  private kingOf(side: number) {
    return this.spriteAt(this.game.board.b.indexOf(KING * side));
  }

  private showResult(record: ChessMatchRecord, place: number): void {
    const card = this.openOverlay("chess-result", resultCard(record, place));
    const again = (then: () => void) => () => {
      this.closeOverlay();
      this.afterAd(then);
    };
    this.bind(card, {
      ...this.ways,
      rematch: () => {
        this.swapSides();
        again(() => this.startMatch())();
      },
      new: again(() => this.showStart()),
      ranking: () => this.openRanking(() => this.showResult(record, 0)),
    });
  }

  /** For the next match alone: what is stored stays. */
  private swapSides(): void {
    const { set } = this;
    if (this.twoPlayers) [set.nameLight, set.nameDark] = [set.nameDark, set.nameLight];
    else set.team = -set.team as ChessSettings["team"];
  }

  private nameOf(side: Side): string {
    const { set } = this;
    if (this.twoPlayers) {
      return side > 0 ? set.nameLight || chessText("lightTeam") : set.nameDark || chessText("darkTeam");
    }
    if (side === this.humanSide) return set.yourName || chessText("colPlayer");
    return `${chessText("machine")} (${chessText(set.level)})`;
  }

  // HUD and marks.

  private refresh(): void {
    this.refreshMarks();
    this.hud.classList.toggle("big", boardPrefs().bigBoard);
    this.panel.render({
      game: this.game,
      matchTime: this.matchTime,
      playing: this.phase === "play",
      twoPlayers: this.twoPlayers,
      thinking: this.aiPending,
      busy: this.busy,
      check: this.check,
      nameOf: (side) => this.nameOf(side),
    });
  }

  protected override refreshMarks(): void {
    const { game, selected, check } = this;
    this.showMarks({
      last: game.lastMove,
      check: check ? game.board.kings[game.turn > 0 ? 0 : 1] : -1,
      selected,
      moves: game.movesFrom(selected),
    });
  }

  protected override useTool(name: string): void {
    if (this.phase !== "play") return;
    if (name === "undo") this.undo();
    else if (name === "resign") this.confirm(chessText("resignConfirm"), () => this.resign());
    else if (name === "draw") {
      const nome = this.nameOf(-this.game.turn as Side);
      this.confirm(chessText("drawConfirm", { nome }), () => this.finish(0, "byAgreement"));
    }
  }

  private resign(): void {
    const side = this.twoPlayers ? this.game.turn : this.humanSide;
    this.finish(-side as Side, "byResign");
  }
}
