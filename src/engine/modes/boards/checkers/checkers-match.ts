// A game of checkers from its setup card to its result: two people at one device, or one against the machine.
import "./checkers.css";
import { Vector3 } from "three";
import { boardDotMesh, boardTileMesh } from "../../../kit/board/board-marks";
import { boardPlayerName, boardPrefs } from "../../../kit/board/board-prefs";
import type { BoardSprite } from "../../../kit/board/board-sprite";
import { recordBoardResult } from "../../../kit/board/board-stats";
import { translate } from "../../../texts/translate";
import { setMarkup } from "../../../ui/pieces";
import { SOONEST_ANSWER } from "../board-game";
import type { BoardsConfig, BoardsHost } from "../boards-host";
import { levelName, settingsOf } from "../game-settings";
import { CheckersBoard, type CheckersMove, KING, landingOf, type Side } from "../rules/checkers";
import { type PieceView, SquareBoard } from "../square-board";
import { askBoardAi } from "../worker/ask-board";
import type { CheckersAnswer } from "../worker/players";
import { pieceSheet, resultCard, setupCard, teamName } from "./checkers-cards";
import { checkersHud } from "./checkers-hud";
import { CHECKERS_SETTINGS, type CheckersSettings } from "./checkers-settings";

const ORANGE = "#ffb02e";
const GOLD = "#ffe27a";
const RED = "#ff6b4a";
/** Seconds: from the blow to the first leap, the shortest leap, and between two of them. */
const CAPTURE = { wind: 0.25, leap: 0.42, pause: 0.18 };
/** A person who takes so many at once is told. */
const MANY = 3;

function above({ x, y, z }: Vector3, height: number): Vector3 {
  return new Vector3(x, y + height, z);
}

export class CheckersMatch extends SquareBoard {
  private readonly set = settingsOf(CHECKERS_SETTINGS);
  board = CheckersBoard.initial();
  private legal: CheckersMove[] = [];
  private notes: string[] = [];
  private lastMove: CheckersMove | null = null;
  private humanSide: Side = 1;
  /** The machine thinks. */
  private aiPending = false;

  constructor(cfg: BoardsConfig, host: BoardsHost, again = false) {
    super(cfg, host, again);
    this.lookAt.copy(this.squares.center);
    this.syncSprites();
  }

  private syncSprites(): void {
    this.clearSprites();
    this.board.b.forEach((piece, square) => {
      const side = Math.sign(piece);
      if (side !== 0) this.addPiece(pieceSheet(side, Math.abs(piece) === KING), square, side);
    });
  }

  // Before a match.

  protected override showStart(): void {
    this.hideHud();
    this.lookAt.copy(this.squares.center);
    const card = this.openOverlay("chess-setup", setupCard(this.set));
    const showParts = () => card.classList.toggle("is-ai", this.set.mode === "ai");
    showParts();
    this.bindSegs(card, this.set, showParts);
    this.bind(card, {
      ...this.ways,
      start: () => {
        CHECKERS_SETTINGS.change((stored) => ({ ...stored, ...this.set }));
        this.afterAd(() => this.startMatch());
      },
    });
  }

  protected override startMatch(): void {
    this.beginAnew();
    this.board = CheckersBoard.initial({ forced: this.set.forced });
    this.syncSprites();
    this.notes = [];
    this.matchTime = 0;
    this.lastMove = null;
    this.selected = -1;
    this.busy = false;
    this.humanSide = this.twoPlayers ? 1 : this.set.team || (Math.random() < 0.5 ? 1 : -1);
    this.showHud();
    this.aim(this.squares.yawFor(this.humanSide));
    this.snd("chess_start", "portal");
    this.nextTurn();
  }

  // Turns.

  private get twoPlayers(): boolean {
    return this.set.mode === "2p";
  }

  private isHuman(side: Side): boolean {
    return this.twoPlayers || side === this.humanSide;
  }

  private get mustCapture(): boolean {
    return this.set.forced && (this.legal[0]?.caps.length ?? 0) > 0;
  }

  private warnOfCapture(): void {
    if (this.mustCapture) this.host.toast(translate("Captura obrigatória!"), ORANGE);
  }

  private nextTurn(): void {
    const { turn } = this.board;
    this.legal = this.board.legal();
    if (this.twoPlayers && boardPrefs().turnCamera) this.aim(this.squares.yawFor(turn));
    this.aiPending = !this.isHuman(turn);
    if (this.aiPending) this.askAi();
    else this.warnOfCapture();
    this.refresh();
  }

  private askAi(): void {
    const question = { board: this.board.serialize(), level: this.set.level };
    const soonest = new Promise((resolve) => setTimeout(resolve, SOONEST_ANSWER));
    const answer = askBoardAi("checkers", question);
    void this.current.wait(Promise.all([answer, soonest]), (both) => this.onAiMove(both?.[0] ?? null));
  }

  private onAiMove(answer: CheckersAnswer | null): void {
    if (this.phase !== "play") return;
    this.aiPending = false;
    const way = String(answer?.path);
    const move = this.legal.find(({ from, path }) => from === answer?.from && String(path) === way);
    if (move) this.play(move);
  }

  private play(move: CheckersMove): void {
    const mover = this.spriteAt(move.from);
    const victims = move.caps.map((square) => this.spriteAt(square));
    this.notes.push(this.board.notation(move));
    this.board.make(move);
    this.lastMove = move;
    this.selected = -1;
    this.busy = true;
    this.refresh();
    this.snd(move.caps.length > 0 ? "chess_jump" : "chess_go", "dash", { vol: 0.7 });
    if (!mover) {
      this.land(move, null);
    } else if (move.caps.length > 0) {
      mover.play("fight");
      this.snd("chess_attack", "dash");
      this.after(CAPTURE.wind, () => this.leap(move, mover, victims, 0));
    } else {
      const [from, to] = [move.from, landingOf(move)].map((square) => this.squares.pos(square));
      this.tween(mover, from!, to!, false, () => this.land(move, mover));
    }
  }

  /** One leap for each piece taken. */
  private leap(
    move: CheckersMove,
    mover: PieceView,
    victims: readonly (PieceView | null)[],
    leg: number,
  ): void {
    const from = this.squares.pos(leg === 0 ? move.from : move.path[leg - 1]!);
    const landed = () => {
      const victim = victims[leg];
      if (victim) this.take(victim);
      if (leg + 1 === move.path.length) this.land(move, mover);
      else this.after(CAPTURE.pause, () => this.leap(move, mover, victims, leg + 1));
    };
    this.tween(mover, from, this.squares.pos(move.path[leg]!), true, landed, CAPTURE.leap);
  }

  private take(victim: PieceView): void {
    victim.dying = true;
    victim.play("death", true);
    this.snd("chess_hit", "hurt");
    this.after(0.1, () => this.snd(this.squeakOf(victim), "death", { vol: 0.7 }));
    this.host.burst(above(victim.root.position, 0.5), "#ffffff", 14);
  }

  private land(move: CheckersMove, mover: PieceView | null): void {
    this.busy = false;
    const side = Math.sign(move.piece) as Side;
    const person = this.isHuman(side);
    if (mover) {
      mover.square = landingOf(move);
      this.faceAhead(mover);
    }
    if (move.promote) this.crown(mover, side, person);
    this.snd("chess_place", "land", { pitch: 0.9 + Math.random() * 0.2 });
    const taken = move.caps.length;
    if (person && taken >= MANY) this.banner(translate("{n} de uma vez!", { n: taken }), "", GOLD);
    if (person && taken > 0) this.host.achieve("checkers_multi", taken, "max");
    this.afterMove();
  }

  private crown(mover: PieceView | null, side: Side, person: boolean): void {
    if (mover) {
      mover.setSheet(pieceSheet(side, true));
      this.host.burst(above(mover.root.position, 0.8), GOLD, 30);
    }
    this.snd("chess_promote", "crystal");
    this.banner(translate("Dama!"));
    if (person) this.host.achieve("checkers_kings", 1);
  }

  private afterMove(): void {
    if (this.phase !== "play") return;
    const status = this.board.status();
    if (!status.over) this.nextTurn();
    else if (status.reason === "quiet") {
      this.finish(status.winner, translate("20 lances só com damas, sem captura"));
    } else this.finish(status.winner, translate("o adversário ficou sem lances"));
  }

  private undo(): void {
    if (this.phase !== "play" || this.busy) return;
    const plies = !this.twoPlayers && this.isHuman(this.board.turn) ? 2 : 1;
    this.current.renew();
    this.waits.clear();
    for (let i = 0; i < plies && this.board.unmake(); i++) this.notes.pop();
    this.lastMove = this.board.history.at(-1)?.move ?? null;
    this.selected = -1;
    this.syncSprites();
    this.nextTurn();
  }

  // The board under the pointer.

  protected override canClick(): boolean {
    return super.canClick() && !this.aiPending && this.isHuman(this.board.turn);
  }

  protected override canLeave(square: number): boolean {
    return this.legal.some(({ from }) => from === square);
  }

  protected override isTarget(square: number): boolean {
    return this.moveTo(square) !== undefined;
  }

  protected override pieceOn(square: number): number {
    return this.board.b[square]!;
  }

  private moveTo(square: number): CheckersMove | undefined {
    return this.legal.find((move) => move.from === this.selected && landingOf(move) === square);
  }

  protected override onPick(floor: Vector3 | null, sprite: BoardSprite | null): void {
    const square = this.cellOf(floor, sprite);
    if (square < 0) return;
    const move = this.moveTo(square);
    if (move) {
      this.play(move);
      return;
    }
    this.pressPiece(square);
  }

  protected override refuse(square: number): void {
    if (this.pieceOn(square) * this.board.turn <= 0) return;
    super.refuse(square);
    this.warnOfCapture();
  }

  // The end of a match.

  private finish(winner: Side | 0, reason: string): void {
    this.phase = "over";
    this.closeOverlay();
    this.current.renew();
    this.aiPending = false;
    this.selected = -1;
    this.refresh();
    this.countResult(winner);
    for (const sprite of this.sprites) {
      const fights = winner !== 0 && (sprite as PieceView).side === winner;
      if (!sprite.dying) sprite.play(fights ? "fight" : "idle");
    }
    const lost = winner !== 0 && !this.isHuman(winner);
    const sound = winner === 0 ? "chess_draw" : lost ? "chess_lose" : "chess_win";
    this.after(0.5, () => this.snd(sound, "checkpoint"));
    this.after(1.3, () => this.showResult(winner, reason));
  }

  private countResult(winner: Side | 0): void {
    if (this.twoPlayers) {
      recordBoardResult("checkers", "played");
      return;
    }
    const won = winner === this.humanSide;
    recordBoardResult("checkers", won ? "win" : winner === 0 ? "draw" : "loss");
    this.host.achieve("checkers_games", 1);
    if (!won) return;
    this.happy();
    this.host.achieve("checkers_wins", 1);
    this.host.achieve(`checkers_win_${this.set.level}`, 1);
  }

  private showResult(winner: Side | 0, reason: string): void {
    const { board, matchTime, notes } = this;
    const card = this.openOverlay(
      "chess-result",
      resultCard({
        winner,
        name: winner === 0 ? "" : this.nameOf(winner),
        reason,
        seconds: matchTime,
        plies: notes.length,
        left: [board.count(1), board.count(-1)],
      }),
    );
    this.bind(card, {
      ...this.ways,
      rematch: () => {
        this.swapSides();
        this.afterAd(() => this.startMatch());
      },
      new: () => this.afterAd(() => this.showStart()),
    });
  }

  /** For the next match alone: what is stored stays. */
  private swapSides(): void {
    const { set } = this;
    if (this.twoPlayers) [set.nameLight, set.nameDark] = [set.nameDark, set.nameLight];
    else if (set.team !== 0) set.team = -set.team as CheckersSettings["team"];
  }

  private nameOf(side: Side): string {
    const { set } = this;
    if (this.twoPlayers) return (side > 0 ? set.nameLight : set.nameDark) || teamName(side);
    if (side === this.humanSide) return boardPlayerName();
    return `${translate("Máquina")} (${levelName(set.level)})`;
  }

  // HUD and marks.

  private refresh(): void {
    this.refreshMarks();
    const { board, notes, matchTime, twoPlayers, aiPending, busy } = this;
    setMarkup(
      this.hud,
      checkersHud({
        board,
        notes,
        matchTime,
        playing: this.phase === "play",
        twoPlayers,
        thinking: aiPending,
        busy,
        nameOf: (side) => this.nameOf(side),
      }),
    );
  }

  protected override refreshMarks(): void {
    this.clearMarks();
    const { lastMove, selected } = this;
    const { hintColor } = this.cfg;
    const tile = (square: number, colour: string, opacity: number, lift?: number) =>
      this.mark(boardTileMesh(colour, opacity, 1), this.squares.pos(square), lift);
    if (lastMove && !this.busy) {
      tile(lastMove.from, GOLD, 0.3);
      tile(landingOf(lastMove), GOLD, 0.42);
    }
    if (this.phase !== "play" || this.busy || !this.isHuman(this.board.turn)) return;
    const { hints } = boardPrefs();
    if (selected < 0) {
      const starts = new Set(this.legal.map(({ from }) => from));
      if (hints) for (const square of starts) tile(square, hintColor, 0.28, 0.009);
      return;
    }
    tile(selected, hintColor, 0.55, 0.009);
    const moves = this.legal.filter(({ from }) => from === selected);
    const prey = new Set(hints ? moves.flatMap(({ caps }) => caps) : []);
    for (const square of prey) this.mark(boardDotMesh(RED, 0.2), this.squares.pos(square), 0.01);
    // Several ways may end on one square.
    for (const [square, takes] of new Map(moves.map((move) => [landingOf(move), move.caps.length > 0]))) {
      const dot = takes ? boardDotMesh(RED, 0, true) : boardDotMesh(hintColor, 0.16);
      this.mark(dot, this.squares.pos(square), 0.01);
    }
  }

  protected override useTool(name: string): void {
    if (this.phase !== "play") return;
    if (name === "undo") this.undo();
    else if (name === "resign") {
      if (boardPrefs().confirmResign) this.confirm(translate("Desistir mesmo?"), () => this.resign());
      else this.resign();
    } else if (name === "draw") {
      const nome = this.nameOf(-this.board.turn as Side);
      this.confirm(translate("{nome}, aceita o empate?", { nome }), () =>
        this.finish(0, translate("acordo entre os jogadores")),
      );
    }
  }

  private resign(): void {
    const side = this.twoPlayers ? this.board.turn : this.humanSide;
    this.finish(-side as Side, translate("o adversário desistiu"));
  }
}
