// A game of checkers from its setup card to its result: two people at one device, or one against the machine.
import "./checkers.css";
import { BoardPointing } from "../../../kit/board/board-pointing";
import { type BoardPrefs, boardPlayerName, boardPrefs } from "../../../kit/board/board-prefs";
import { recordBoardResult } from "../../../kit/board/board-stats";
import { platform } from "../../../platform/platform";
import { translate } from "../../../texts/translate";
import { BoardGame } from "../board-game";
import type { BoardsConfig, BoardsHost } from "../boards-host";
import { levelName, settingsOf } from "../game-settings";
import { MatchSides } from "../match-sides";
import { above, PieceBoard, type PieceView } from "../piece-board";
import { CheckersBoard, type CheckersMove, CROWNED, landingOf } from "../rules/checkers";
import type { Side } from "../rules/squares";
import { SquareChoice } from "../square-choice";
import { askBoardAi } from "../worker/ask-board";
import { noSooner } from "../worker/no-sooner";
import type { CheckersAnswer } from "../worker/players";
import { checkersSheet, resultCard, setupCard, teamName } from "./checkers-cards";
import { checkersHud } from "./checkers-hud";
import { CHECKERS_SETTINGS } from "./checkers-settings";

const ORANGE = "#ffb02e";
const GOLD = "#ffe27a";
const RED = "#ff6b4a";
/** Seconds of a capture: from the blow to the first leap, the shortest leap, and the pause between two leaps. */
const CAPTURE = { wind: 0.25, leap: 0.42, pause: 0.18 };
/** A person who takes at least this many pieces at once sees it announced in large letters. */
const MANY = 3;

export class CheckersMatch extends BoardGame {
  board = CheckersBoard.initial();
  private readonly set = settingsOf(CHECKERS_SETTINGS);
  private legal: CheckersMove[] = [];
  private notes: string[] = [];
  private lastMove: CheckersMove | null = null;
  readonly pieces = new PieceBoard(this.cfg, this.scene);
  private readonly choice = new SquareChoice<CheckersMove>(this.pieces, {
    ready: () => this.sides.ready,
    legal: () => this.legal,
    landing: landingOf,
    pieceOn: (square) => this.board.b[square],
    play: ([move]) => this.play(move),
    changed: () => this.refreshMarks(),
    refused: (square) => this.refuse(square),
  });
  private readonly sides = new MatchSides<CheckersAnswer | null>(this.scene, this.set, {
    turn: () => this.board.turn,
    ask: () => noSooner(askBoardAi("checkers", { board: this.board.serialize(), level: this.set.level })),
    answered: (answer) => this.playAnswer(answer ?? null),
    takeBack: (plies) => this.takeBack(plies),
    nextTurn: () => this.nextTurn(),
    resignQuestion: () => (boardPrefs().confirmResign ? translate("Desistir mesmo?") : null),
    drawQuestion: (nome) => translate("{nome}, aceita o empate?", { nome }),
    finish: (winner, how) =>
      this.finish(
        winner,
        how === "agreement"
          ? translate("acordo entre os jogadores")
          : this.loss(winner, "o adversário desistiu", "você desistiu"),
      ),
    teamName,
    personName: boardPlayerName,
    machineName: (level) => `${translate("Máquina")} (${levelName(level)})`,
  });

  constructor(cfg: BoardsConfig, host: BoardsHost, again = false) {
    super(cfg, host, again);
    this.pointing = new BoardPointing(this.scene, this.pieces.figures, this.choice, cfg.boardY);
    this.syncPieces();
  }

  override dispose(): void {
    super.dispose();
    this.pieces.dispose();
  }

  protected override obey(before: Readonly<BoardPrefs>): void {
    this.set.level = settingsOf(CHECKERS_SETTINGS).level;
    if (this.scene.phase !== "play") return;
    const turns = boardPrefs().turnCamera && !before.turnCamera;
    if (turns && this.sides.twoPlayers) this.pieces.aimBehind(this.board.turn);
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

  private syncPieces(): void {
    this.choice.selected = -1;
    this.pieces.place(this.board.b, (piece) => checkersSheet(piece, Math.abs(piece) === CROWNED));
  }

  // Before a match.

  protected override showStart(): void {
    this.hideHud();
    Object.assign(this.set, settingsOf(CHECKERS_SETTINGS));
    const showParts = (card: HTMLElement) => {
      card.classList.toggle("is-ai", this.set.mode === "ai");
      card.classList.toggle("is-free", !this.set.forced);
    };
    const store = () => CHECKERS_SETTINGS.change((stored) => ({ ...stored, ...this.set }));
    const card = this.openSetup(setupCard(this.set), this.set, CHECKERS_SETTINGS, (changed) => {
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
    });
  }

  protected override startMatch(): void {
    this.beginAnew();
    this.board = CheckersBoard.initial({ forced: this.set.forced });
    this.syncPieces();
    this.notes = [];
    this.matchTime = 0;
    this.lastMove = null;
    this.sides.begin();
    this.showHud();
    this.pieces.aimBehind(this.sides.human);
    this.pieces.rivals.show(checkersSheet(1), checkersSheet(-1));
    this.scene.snd("chess_start", "portal");
    this.nextTurn();
  }

  // Turns.

  private get mustCapture(): boolean {
    return this.set.forced && (this.legal[0]?.caps.length ?? 0) > 0;
  }

  private warnOfCapture(): void {
    if (this.mustCapture) this.host.toast(translate("Captura obrigatória!"), ORANGE);
  }

  private nextTurn(): void {
    const { turn } = this.board;
    this.legal = this.board.legal();
    if (this.sides.twoPlayers && boardPrefs().turnCamera) this.pieces.aimBehind(turn);
    this.sides.handOver();
    if (!this.sides.thinking) this.warnOfCapture();
    this.refresh();
  }

  private playAnswer(answer: CheckersAnswer | null): void {
    const way = String(answer?.path);
    const move = this.legal.find(({ from, path }) => from === answer?.from && String(path) === way);
    if (move) this.play(move);
  }

  private play(move: CheckersMove): void {
    const mover = this.pieces.at(move.from);
    const victims = move.caps.map((square) => this.pieces.at(square));
    this.notes.push(this.board.notation(move));
    this.board.make(move);
    this.lastMove = move;
    this.choice.selected = -1;
    this.sides.busy = true;
    this.countMove(move);
    const status = this.board.status();
    if (status.over) this.decide(status.winner);
    this.refresh();
    this.scene.snd(move.caps.length > 0 ? "chess_jump" : "chess_go", "dash", { vol: 0.7 });
    if (!mover) {
      this.land(move, null);
    } else if (move.caps.length > 0) {
      const { squares } = this.pieces;
      const way = squares.pos(move.path[0]).sub(squares.pos(move.from));
      mover.facing.set(way.x, way.z).normalize();
      mover.play("fight");
      this.scene.snd("chess_attack", "dash");
      this.scene.after(CAPTURE.wind, () => this.leap(move, mover, victims, 0));
    } else {
      const [from, to] = [move.from, landingOf(move)].map((square) => this.pieces.squares.pos(square));
      this.pieces.figures.tween(mover, from, to, false, () => this.land(move, mover));
    }
  }

  /** Counts what a person has done with this move. He may leave before his piece has arrived. */
  private countMove({ caps, piece, promote }: CheckersMove): void {
    if (!this.sides.isHuman(Math.sign(piece) as Side)) return;
    if (promote) this.host.achieve("checkers_kings", 1);
    if (caps.length > 0) this.host.achieve("checkers_multi", caps.length, "max");
  }

  /** Shows the leap over one of the taken pieces, and then the next one. */
  private leap(
    move: CheckersMove,
    mover: PieceView,
    victims: readonly (PieceView | null)[],
    leg: number,
  ): void {
    const from = this.pieces.squares.pos(leg === 0 ? move.from : move.path[leg - 1]);
    const landed = () => {
      const victim = victims[leg];
      if (victim) this.take(victim);
      if (leg + 1 === move.path.length) this.land(move, mover);
      else this.scene.after(CAPTURE.pause, () => this.leap(move, mover, victims, leg + 1));
    };
    this.pieces.figures.tween(
      mover,
      from,
      this.pieces.squares.pos(move.path[leg]),
      true,
      landed,
      CAPTURE.leap,
    );
  }

  private take(victim: PieceView): void {
    victim.dying = true;
    victim.play("death", true);
    this.scene.snd("chess_hit", "hurt");
    this.scene.after(0.1, () => this.scene.snd(victim.squeak, "death", { vol: 0.7 }));
    this.host.burst(above(victim.root.position, 0.5), "#ffffff", 14);
  }

  private land(move: CheckersMove, mover: PieceView | null): void {
    this.sides.busy = false;
    const side = Math.sign(move.piece) as Side;
    if (mover) mover.square = landingOf(move);
    this.pieces.settle(mover, move.promote ? checkersSheet(side, true) : "");
    if (move.promote) this.scene.banner.show(translate("Dama!"));
    const taken = move.caps.length;
    if (this.sides.isHuman(side) && taken >= MANY) {
      this.scene.banner.show(translate("{n} de uma vez!", { n: taken }), "", GOLD);
    }
    this.afterMove();
  }

  private afterMove(): void {
    if (this.scene.phase !== "play") return;
    const status = this.board.status();
    if (!status.over) this.nextTurn();
    else if (status.reason === "quiet") {
      this.showEnd(status.winner, translate("20 lances só com damas, sem captura"));
    } else {
      const { winner } = status;
      const reason = this.loss(winner, "o adversário ficou sem lances", "você ficou sem lances");
      this.showEnd(winner, reason);
    }
  }

  /** The reason for the end as the winner reads it, or as a person reads it whom the machine has beaten. */
  private loss(winner: Side | 0, others: string, own: string): string {
    return translate(this.sides.isLost(winner) ? own : others);
  }

  private takeBack(plies: number): void {
    for (let i = 0; i < plies && this.board.unmake(); i++) this.notes.pop();
    this.lastMove = this.board.history.at(-1)?.move ?? null;
    this.syncPieces();
  }

  private refuse(square: number): void {
    if (this.board.b[square] * this.board.turn <= 0) return;
    this.scene.snd("chess_invalid", "deny");
    this.warnOfCapture();
  }

  // The end of a match.

  /** Counts the match. This happens before its last move is shown, since the player may leave meanwhile. */
  private decide(winner: Side | 0): void {
    this.sides.decide();
    this.countResult(winner);
  }

  /** Ends a match that no move has decided. */
  private finish(winner: Side | 0, reason: string): void {
    this.decide(winner);
    this.showEnd(winner, reason);
  }

  private showEnd(winner: Side | 0, reason: string): void {
    this.scene.phase = "over";
    this.choice.selected = -1;
    this.refresh();
    if (!this.sides.twoPlayers && winner === this.sides.human) platform.happytime();
    for (const piece of this.pieces.pieces()) {
      if (!piece.dying) piece.play(piece.side === winner ? "fight" : "idle");
    }
    this.sides.soundEnd(winner);
    this.scene.after(1.3, () => this.showResult(winner, reason));
  }

  private countResult(winner: Side | 0): void {
    if (this.sides.twoPlayers) {
      recordBoardResult("checkers", "played");
      return;
    }
    const won = winner === this.sides.human;
    recordBoardResult("checkers", won ? "win" : winner === 0 ? "draw" : "loss");
    this.host.achieve("checkers_games", 1);
    if (!won) return;
    this.host.achieve("checkers_wins", 1);
    this.host.achieve(`checkers_win_${this.sides.level}`, 1);
    this.host.markDone();
  }

  private showResult(winner: Side | 0, reason: string): void {
    const { board, matchTime, notes } = this;
    const card = this.openResult(
      resultCard({
        winner,
        name: winner === 0 ? "" : this.sides.nameOf(winner),
        reason,
        seconds: matchTime,
        plies: notes.length,
        left: [board.count(1), board.count(-1)],
      }),
      this.sides.resultOf(winner),
    );
    this.cards.bind(card, {
      ...this.ways,
      rematch: () => {
        this.sides.swapSides();
        this.afterAd(() => this.startMatch());
      },
      new: () => this.afterAd(() => this.showStart()),
    });
  }

  // HUD and marks.

  private refresh(): void {
    const { board, notes } = this;
    this.refreshMarks();
    this.scene.writeHud(checkersHud({ ...this.sides.state(this.matchTime), board, notes }));
  }

  private refreshMarks(): void {
    const { choice, sides, lastMove, pieces } = this;
    pieces.clearMarks();
    if (sides.busy) return;
    if (lastMove) pieces.markMove(lastMove.from, landingOf(lastMove));
    if (this.scene.phase !== "play" || !sides.isHuman(this.board.turn)) return;
    const { hints } = boardPrefs();
    if (choice.selected < 0) {
      const starts = new Set(hints ? this.legal.map(({ from }) => from) : []);
      for (const square of starts) pieces.tile(square, this.cfg.hintColor, 0.28, 0.009);
      return;
    }
    pieces.markChosen(choice.selected);
    const prey = new Set(hints ? choice.moves.flatMap(({ caps }) => caps) : []);
    for (const square of prey) pieces.dot(square, RED, 0.2);
    // Several ways may end on one square, which is marked once.
    const targets = new Map(choice.moves.map((move) => [landingOf(move), move.caps.length > 0]));
    for (const [square, takes] of targets) pieces.markTarget(square, takes, 0.16);
  }

  protected override useTool(name: string): void {
    this.sides.useTool(name);
  }
}
