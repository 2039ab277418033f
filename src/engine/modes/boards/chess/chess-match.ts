// A match of chess from its setup card to its result: two people at one device, or one against the machine.
import type { BoardView } from "../../../kit/board/board-camera";
import { BoardPointing } from "../../../kit/board/board-pointing";
import { type BoardPrefs, boardPrefs } from "../../../kit/board/board-prefs";
import { chessSheet } from "../../../kit/board/board-sheets";
import { recordBoardResult } from "../../../kit/board/board-stats";
import { CHESS_SETTINGS, type ChessSettings } from "../../../kit/board/chess-settings";
import { platform } from "../../../platform/platform";
import { BoardGame } from "../board-game";
import type { BoardsConfig, BoardsHost } from "../boards-host";
import { MatchSides } from "../match-sides";
import { PieceBoard } from "../piece-board";
import type { ChessMove, ChessResult, ChessStatus } from "../rules/chess";
import { CHESS_SKILLS } from "../rules/chess-search";
import { KING, type Side, sideIndex } from "../rules/squares";
import { SquareChoice } from "../square-choice";
import { Machine } from "../worker/machine";
import { noSooner } from "../worker/no-sooner";
import type { ChessAnswer } from "../worker/players";
import { promotionCard, resultCard, setupCard } from "./chess-cards";
import { ChessGame } from "./chess-game";
import { ChessHud } from "./chess-hud";
import { CHESS_GAIT, showChessMove } from "./chess-moves";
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
/** Least milliseconds before the machine's move shows. */
const SOONEST_ANSWER = 450;
/** The view for players who want a big board: nearer and steeper. */
const BIG_BOARD = { height: 10.6, elevation: 62 };
const FARTHEST = 22;
/** The share of a frame's width in which a press counts for its figure. Slim pieces stand side by side. */
const MIDDLE = 0.4;
const RED = "#ff6b6b";
/** The reasons as a person reads them who has lost. The other texts are written for the winner. */
const OWN_REASONS: Partial<Record<ChessTextKey, ChessTextKey>> = {
  byTime: "byOwnTime",
  byResign: "byOwnResign",
};

interface ChessOutcome {
  readonly record: ChessMatchRecord;
  /** The place among the fastest wins, 1 to 10, or 0. */
  readonly place: number;
  readonly mate: boolean;
}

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

export class ChessMatch extends BoardGame {
  private readonly set: ChessSettings;
  private game = new ChessGame(0, 0);
  private check = false;
  private readonly machine = new Machine();
  private readonly panel = new ChessHud(this.scene);
  readonly pieces = new PieceBoard(this.cfg, this.scene, CHESS_GAIT);
  private readonly sides: MatchSides<ChessAnswer | null>;
  private readonly choice = new SquareChoice<ChessMove>(this.pieces, {
    ready: () => this.sides.ready,
    legal: () => this.game.legal,
    landing: ({ to }) => to,
    pieceOn: (square) => this.game.board.b[square],
    play: (moves) => (moves.length > 1 ? this.askPromotion(moves) : this.play(moves[0])),
    changed: () => this.refreshMarks(),
    lightsAll: true,
  });

  constructor(cfg: BoardsConfig, host: BoardsHost, again = false) {
    super(cfg, host, again);
    this.set = this.stored;
    this.scene.camera.farthest = FARTHEST;
    this.pointing = new BoardPointing(this.scene, this.pieces.figures, this.choice, cfg.boardY, MIDDLE);
    this.sides = new MatchSides(this.scene, this.set, {
      turn: () => this.game.turn,
      ask: () => this.askMachine(),
      answered: (answer) => this.playAnswer(answer ?? null),
      takeBack: (plies) => {
        this.game.undo(plies);
        this.syncPieces();
      },
      nextTurn: () => this.nextTurn(),
      resignQuestion: () => chessText("resignConfirm"),
      drawQuestion: (nome) => chessText("drawConfirm", { nome }),
      finish: (winner, how) => this.finish(winner, how === "resign" ? "byResign" : "byAgreement"),
      teamName: (side) => chessText(side > 0 ? "lightTeam" : "darkTeam"),
      personName: () => this.set.yourName || chessText("colPlayer"),
      machineName: (level) => `${chessText("machine")} (${chessText(level)})`,
    });
    this.syncPieces();
  }

  override dispose(): void {
    super.dispose();
    this.pieces.dispose();
    this.machine.dispose();
  }

  protected override get framing(): BoardView {
    const { elevation, zoom } = this.cfg;
    if (!boardPrefs().bigBoard) return super.framing;
    return {
      ...super.framing,
      height: Math.min(zoom, BIG_BOARD.height),
      elevation: Math.max(elevation, BIG_BOARD.elevation),
    };
  }

  /** The player's settings, with the level's defaults for what he never chose. */
  private get stored(): ChessSettings {
    return { ...defaults(this.cfg), ...CHESS_SETTINGS.get() };
  }

  /** Names and armies stay those of this match, since the players may have changed sides. */
  protected override obey(before: Readonly<BoardPrefs>): void {
    const { level, turnCamera, yourName } = this.stored;
    const turns = turnCamera && !this.set.turnCamera;
    Object.assign(this.set, { level, turnCamera, yourName });
    if (boardPrefs().bigBoard !== before.bigBoard) this.fitView();
    if (this.scene.phase !== "play") return;
    if (turns && this.sides.twoPlayers) this.pieces.aimBehind(this.game.turn);
    this.refresh();
  }

  protected override get decided(): boolean {
    return this.sides.decided;
  }

  protected override get moving(): boolean {
    return this.sides.busy;
  }

  protected override visual(dt: number): void {
    this.pieces.update(dt);
  }

  /** Puts every piece on its square, without a move. */
  private syncPieces(): void {
    this.choice.selected = -1;
    const { pieces } = this;
    pieces.place(
      this.game.board.b,
      (code) => chessSheet(Math.abs(code), code),
      (code) => ({ h: pieces.heightOf(code) }),
    );
  }

  // Before a match.

  protected override showStart(): void {
    this.hideHud();
    Object.assign(this.set, CHESS_SETTINGS.get());
    const showParts = (card: HTMLElement) => {
      card.classList.toggle("is-ai", this.set.mode === "ai");
      card.classList.toggle("has-clock", this.set.clock > 0);
    };
    const store = () => CHESS_SETTINGS.change((stored) => ({ ...stored, ...this.set }));
    const card = this.openSetup(setupCard(this.set), this.set, CHESS_SETTINGS, (changed) => {
      showParts(changed);
      store();
    });
    showParts(card);
    this.cards.bind(card, {
      ...this.ways,
      start: () => {
        store();
        this.afterAd(() => this.startMatch());
      },
      ranking: () => this.openRanking(() => this.showStart()),
    });
  }

  protected override startMatch(): void {
    this.beginAnew();
    this.matchTime = 0;
    this.game = new ChessGame(this.set.clock, this.set.inc);
    this.syncPieces();
    this.sides.begin();
    this.showHud();
    this.pieces.aimBehind(this.sides.human);
    this.pieces.rivals.show(chessSheet(KING, 1), chessSheet(KING, -1));
    this.scene.snd("chess_start", "portal");
    this.nextTurn();
  }

  private openRanking(back: () => void): void {
    openChessRanking(this.cards, back, (name) => this.scene.snd(name));
  }

  // Turns.

  private nextTurn(): void {
    const { board, turn } = this.game;
    this.check = board.inCheck();
    if (this.sides.twoPlayers && this.set.turnCamera) this.pieces.aimBehind(turn);
    this.sides.handOver();
    this.refresh();
  }

  private askMachine(): Promise<ChessAnswer | null> {
    const { level } = this.set;
    const time = this.game.allowance;
    const question = { board: this.game.board.serialize(), level, time };
    const answer = this.machine.ask("chess", question, CHESS_SKILLS[level].budget);
    return noSooner(answer, Math.min(SOONEST_ANSWER, time));
  }

  private playAnswer(answer: ChessAnswer | null): void {
    const move = this.game.legal.find(
      ({ from, to, promo }) => from === answer?.from && to === answer.to && promo === answer.promo,
    );
    if (move) this.play(move);
  }

  private play(move: ChessMove): void {
    this.game.play(move);
    this.choice.selected = -1;
    this.check = false;
    this.sides.busy = true;
    const status = this.game.status();
    const outcome = status.over ? this.decide(status.winner, REASONS[status.result]) : null;
    this.refresh();
    showChessMove(this.pieces, move, () => {
      this.sides.busy = false;
      this.afterMove(status, outcome);
    });
  }

  private afterMove(status: ChessStatus, outcome: ChessOutcome | null): void {
    if (this.scene.phase !== "play") return;
    if (outcome) {
      this.showEnd(outcome);
      return;
    }
    if (!status.over && status.check) {
      this.host.toast(chessText("check"), RED);
      this.scene.snd("chess_check", "deny");
    }
    this.nextTurn();
  }

  protected override tick(dt: number): void {
    super.tick(dt);
    if (this.scene.phase !== "play" || this.cards.overlay || this.sides.busy) return;
    this.runClock(dt);
    this.panel.renderClocks(this.game);
  }

  private runClock(dt: number): void {
    const { game } = this;
    const event = game.runClock(dt);
    if (event === "low") {
      this.host.toast(chessText("timeLeft"), "#ffb02e");
      this.scene.snd("chess_tick", "toggle");
    } else if (event === "out") {
      const winner = -game.turn as Side;
      if (game.hasMatingMaterial(winner)) this.finish(winner, "byTime");
      else this.finish(0, "byTimeDraw");
    }
  }

  private askPromotion(moves: readonly ChessMove[]): void {
    const card = this.cards.open("chess-confirm", promotionCard(this.game.turn));
    const choose = (move: ChessMove) => () => {
      this.cards.close();
      this.play(move);
    };
    this.cards.bind(card, Object.fromEntries(moves.map((move) => [String(move.promo), choose(move)])));
  }

  // The end of a match.

  /** Counts the match. This happens before its last move is shown, since the player may leave meanwhile. */
  private decide(winner: Side | 0, reason: ChessTextKey): ChessOutcome {
    this.sides.decide();
    const record = this.recordOf(winner, reason);
    const place = this.game.sanList.length > 0 ? recordMatch(record) : 0;
    this.countResult(record);
    return { record, place, mate: reason === "byMate" };
  }

  /** Ends a match that no move has decided. */
  private finish(winner: Side | 0, reason: ChessTextKey): void {
    this.showEnd(this.decide(winner, reason));
  }

  private showEnd({ record, place, mate }: ChessOutcome): void {
    const { scene } = this;
    const { winner } = record;
    if (mate) {
      this.check = true;
      scene.snd("chess_mate", "portal");
    }
    scene.phase = "over";
    this.choice.selected = -1;
    this.refresh();
    if (winner !== 0) {
      this.kingOf(winner)?.play("fight", true);
      this.kingOf(-winner)?.play("death", true);
      platform.happytime();
    }
    this.sides.soundEnd(winner);
    scene.after(1.4, () => this.showResult(record, place));
  }

  private recordOf(winner: Side | 0, reason: ChessTextKey): ChessMatchRecord {
    const { sides, game, set } = this;
    return {
      date: Date.now(),
      mode: sides.twoPlayers ? "2p" : `ai-${sides.level}`,
      light: sides.nameOf(1),
      dark: sides.nameOf(-1),
      winner,
      reason: chessText((sides.isLost(winner) && OWN_REASONS[reason]) || reason),
      time: Math.round(this.matchTime),
      moves: game.fullMoves,
      clock: set.clock,
      resigned: reason === "byResign",
    };
  }

  private countResult({ mode, winner, moves, time }: ChessMatchRecord): void {
    const { human, twoPlayers } = this.sides;
    const own = winner === 0 ? "draw" : winner === human ? "win" : "loss";
    recordBoardResult("chess", twoPlayers ? "played" : own);
    if (!twoPlayers && own === "win") this.host.markDone();
    this.host.onMatchEnd({ mode, winner, humanSide: human, moves, time });
  }

  private kingOf(side: number) {
    return this.pieces.at(this.game.board.b.indexOf(KING * side));
  }

  private showResult(record: ChessMatchRecord, place: number): void {
    const result = this.sides.resultOf(record.winner);
    // A person who has lost isn't told that the machine has set a record.
    const card = this.openResult(resultCard(record, result === "lost" ? 0 : place), result);
    const again = (then: () => void) => () => {
      this.cards.close();
      this.afterAd(then);
    };
    this.cards.bind(card, {
      ...this.ways,
      rematch: () => {
        this.sides.swapSides();
        again(() => this.startMatch())();
      },
      new: again(() => this.showStart()),
      ranking: () => this.openRanking(() => this.showResult(record, 0)),
    });
  }

  // HUD and marks.

  private refresh(): void {
    this.refreshMarks();
    const { bigBoard } = boardPrefs();
    this.hud.classList.toggle("big", bigBoard);
    this.pieces.rivals.away = bigBoard;
    this.panel.render({ ...this.sides.state(this.matchTime), game: this.game, check: this.check });
  }

  private refreshMarks(): void {
    const { check, choice, game, pieces } = this;
    const { lastMove } = game;
    pieces.clearMarks();
    if (lastMove) pieces.markMove(lastMove.from, lastMove.to);
    if (check) pieces.markCheck(game.board.kings[sideIndex(game.turn)]);
    if (choice.selected < 0) return;
    pieces.markChosen(choice.selected);
    // A promotion is four moves to one square, which is marked once.
    const targets = new Map(choice.moves.map((move) => [move.to, move.captured !== 0]));
    for (const [square, takes] of targets) pieces.markTarget(square, takes);
  }

  protected override useTool(name: string): void {
    this.sides.useTool(name);
  }
}
