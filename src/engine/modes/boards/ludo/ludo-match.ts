// A match of ludo from its setup card to its result, for two to four seats of people and machines.
import "./ludo.css";
import { Vector3 } from "three";
import { type BoardView, yawToward } from "../../../kit/board/board-camera";
import { boardSpeed } from "../../../kit/board/board-figures";
import { BoardPointing } from "../../../kit/board/board-pointing";
import { type BoardPrefs, boardPlayerName, boardPrefs } from "../../../kit/board/board-prefs";
import { recordBoardResult } from "../../../kit/board/board-stats";
import { platform } from "../../../platform/platform";
import { translate } from "../../../texts/translate";
import { BoardGame } from "../board-game";
import type { BoardsConfig, BoardsHost } from "../boards-host";
import { settingsOf } from "../game-settings";
import { above } from "../piece-board";
import { chooseLudoMove, HOME, type LudoMove, LudoState, yardSpot } from "../rules/ludo";
import { CELLS, LudoBoard, type TokenView } from "./ludo-board";
import { aimText, colourName, draftOf, ludoHud, resultCard, settingsFrom, setupCard } from "./ludo-cards";
import { LudoDie } from "./ludo-die";
import { LUDO_PALETTE } from "./ludo-pictures";
import { canPlay, LUDO_SETTINGS } from "./ludo-settings";
import { TokenChoice } from "./token-choice";

const ORANGE = "#ffb02e";
const GOLD = "#ffe27a";
/** How far before another token one stops to strike it. */
const STRIKES_FROM = 0.55;
/** Seconds until a machine rolls, until it moves, until an only move is made, and until a turn without one ends. */
const PACE = { roll: 0.6, move: 0.45, only: 0.35, void: 1.2, stuck: 0.9 };

export class LudoMatch extends BoardGame {
  private st = new LudoState();
  private set = settingsOf(LUDO_SETTINGS);
  private step: "roll" | "rolling" | "choose" | "moving" = "roll";
  /** The value of the last roll; 0 while nobody has rolled in this turn. */
  private die = 0;
  private options: LudoMove[] = [];
  private winner = -1;
  private readonly dice: LudoDie;
  private readonly board: LudoBoard;
  private readonly choice: TokenChoice;

  constructor(cfg: BoardsConfig, host: BoardsHost, again = false) {
    super(cfg, host, again);
    this.st.active = this.activeSeats();
    this.board = new LudoBoard(this.scene, cfg, this.st);
    this.dice = new LudoDie(this.scene, this.board.middle);
    this.root.add(this.dice.mesh);
    this.scene.camera.lookAt.copy(this.board.middle);
    this.choice = new TokenChoice(this.scene, this.board, {
      ready: () => this.isHuman() && (this.step === "roll" || this.step === "choose"),
      options: () => (this.step === "roll" ? null : this.options),
      roll: () => this.roll(),
      move: (option) => this.move(option),
    });
    this.pointing = new BoardPointing(this.scene, this.board.figures, this.choice, cfg.boardY);
    // The die beside the button rolls, too. With a `data-a`, it would take no press for a moment after its dots change.
    this.hud.addEventListener("click", ({ target }) => {
      if ((target as Element).closest(".bg-die")) this.useTool("roll");
    });
  }

  override update(dt: number): void {
    // The die needs no aiming.
    if (
      this.step === "roll" &&
      this.pointing?.ready &&
      !this.scene.tools.open &&
      this.host.input.hit("confirm")
    ) {
      this.pointing.takeUp(this.choice.diePlace);
      this.roll();
    }
    super.update(dt);
  }

  override idle(): void {
    super.idle();
    this.dice.mesh.visible = false;
  }

  override dispose(): void {
    super.dispose();
    this.board.dispose();
    this.dice.dispose();
  }

  protected override get decided(): boolean {
    return this.winner >= 0;
  }

  protected override get moving(): boolean {
    return this.step === "moving";
  }

  protected override get framing(): BoardView {
    return { ...super.framing, width: CELLS };
  }

  // Before a match.

  private activeSeats(): boolean[] {
    return this.set.seats.map((seat) => seat !== "off");
  }

  protected override showStart(): void {
    this.hideHud();
    this.dice.mesh.visible = false;
    this.set = settingsOf(LUDO_SETTINGS);
    const draft = draftOf(this.set);
    const store = () => {
      const set = settingsFrom(draft);
      card.querySelector(".bg-sub")!.textContent = aimText(set);
      if (!canPlay(set.seats)) return;
      card.querySelector(".bg-warn")!.classList.add("hidden");
      LUDO_SETTINGS.change((stored) => ({ ...stored, ...set }));
    };
    const card = this.openSetup(setupCard(this.set), draft, LUDO_SETTINGS, store);
    this.cards.bind(card, {
      ...this.ways,
      start: () => {
        const set = settingsFrom(draft);
        if (!canPlay(set.seats)) {
          card.querySelector(".bg-warn")!.classList.remove("hidden");
          return;
        }
        this.set = set;
        store();
        this.afterAd(() => this.startMatch());
      },
    });
  }

  protected override startMatch(): void {
    this.beginAnew();
    const { needSix, threeSixes, bonus } = this.set;
    this.st = new LudoState();
    this.st.active = this.activeSeats();
    this.st.rules = { needSix, threeSixes, bonus };
    this.st.turn = this.st.firstSeat();
    this.winner = -1;
    this.matchTime = 0;
    this.board.show(this.st);
    this.dice.rest();
    this.showHud();
    this.scene.snd("chess_start", "portal");
    this.dice.mesh.visible = true;
    this.turnStart();
  }

  // Turns.

  private isHuman(seat = this.st.turn): boolean {
    return this.set.seats[seat] === "human";
  }

  /** Machines also roll and wait faster when the player wants fast pieces, or he would hardly notice it. */
  private get speed(): number {
    return this.isHuman() ? 1 : boardSpeed();
  }

  private turnStart(): void {
    if (this.scene.phase !== "play") return;
    this.step = "roll";
    this.pointing?.lead(this.choice.diePlace);
    this.die = 0;
    this.options = [];
    this.board.clearMarks();
    this.rotateBoard();
    this.renderHud();
    if (!this.isHuman()) this.scene.after(PACE.roll / this.speed, () => this.roll());
  }

  /** Turns the board to the person whose turn it is. */
  private rotateBoard(): void {
    if (!this.isHuman() || !boardPrefs().turnCamera) return;
    const { x, z } = this.board.at(yardSpot(this.st.turn, 0)).sub(this.board.middle);
    // Straight, with the seat's yard at the far left: turned to a corner the board wouldn't fit.
    this.scene.camera.aim(yawToward(-Math.sign(x), -Math.sign(z)) + (Math.PI * 3) / 4);
  }

  protected override obey(before: Readonly<BoardPrefs>): void {
    this.set.level = settingsOf(LUDO_SETTINGS).level;
    if (this.scene.phase !== "play") return;
    if (!before.turnCamera) this.rotateBoard();
    if (this.step === "choose" && this.isHuman()) this.board.markMoves(this.options, boardPrefs().hints);
    this.renderHud();
  }

  private roll(): void {
    if (this.step !== "roll" || this.scene.phase !== "play") return;
    this.step = "rolling";
    this.die = 1 + Math.floor(Math.random() * 6);
    this.dice.roll(this.die, Math.random);
    this.scene.snd("ludo_roll", "toggle");
    this.renderHud();
  }

  protected override visual(dt: number): void {
    this.board.update(dt);
    const waits = this.step === "roll" && this.scene.phase === "play";
    if (this.dice.update(dt * this.speed, waits)) this.rolled();
  }

  private rolled(): void {
    if (this.scene.phase !== "play") return;
    const { st, die } = this;
    this.scene.snd("chess_place", "land", { pitch: 1.3 });
    if (die === 6) {
      this.host.burst(above(this.board.middle, 1), GOLD, 12);
      if (this.isHuman()) this.host.achieve("ludo_sixes", st.sixes + 1, "max");
    }
    if (st.countRoll(die)) {
      this.scene.banner.show(translate("Três 6 seguidos!"), translate("Perdeu a vez"), "#ff6b6b");
      this.passOn(PACE.void, false);
      return;
    }
    this.options = st.moves(st.turn, die);
    if (this.options.length === 0) {
      this.host.toast(translate("{nome}: sem lance com {n}", { nome: this.nameOf(st.turn), n: die }), ORANGE);
      this.passOn(PACE.stuck, die === 6);
      return;
    }
    this.step = "choose";
    this.pointing?.lead(this.board.posOf(st.turn, this.options[0]!.piece));
    this.renderHud();
    if (this.isHuman()) this.board.markMoves(this.options, boardPrefs().hints);
    const machines = this.isHuman() ? null : chooseLudoMove(st, this.options, this.set.level, Math.random);
    const only = this.options.length === 1 ? this.options[0]! : null;
    if (machines) this.scene.after(PACE.move / this.speed, () => this.move(machines));
    else if (only) this.scene.after(PACE.only, () => this.move(only));
  }

  /** Ends a turn in which nobody can move. The roll stays in sight for this many seconds. */
  private passOn(seconds: number, again: boolean): void {
    this.step = "moving";
    this.renderHud();
    this.scene.after(seconds / this.speed, () => this.endTurn(again));
  }

  private move(option: LudoMove): void {
    if (this.step !== "choose") return;
    this.step = "moving";
    this.board.clearMarks();
    const { seat, piece, from, hit } = option;
    const leaves = from < 0;
    const way = this.board.wayOf(option);
    const token = this.board.tokenOf(seat, piece);
    const victim = hit ? this.board.tokenOf(hit.seat, hit.piece) : null;
    // The token stops before whom it strikes.
    if (victim) way.at(-1)!.add(way.at(-2)!.clone().sub(way.at(-1)!).setLength(STRIKES_FROM));
    this.st.apply(option);
    if (hit && this.isHuman(seat)) this.host.achieve("ludo_captures", 1);
    if (this.st.done(seat)) this.decide(seat);
    this.scene.snd(leaves ? "chess_jump" : "chess_go", "dash", { vol: 0.7 });
    const arrive = () => this.arrive(option, token, victim);
    if (!token) arrive();
    else {
      const tap = () => this.scene.snd("chess_place", "land", { vol: 0.35, pitch: 1.4 });
      this.board.figures.walk(token, way, leaves, arrive, tap);
    }
  }

  private arrive(option: LudoMove, token: TokenView | null, victim: TokenView | null): void {
    const { seat, piece, to, hit } = option;
    const place = this.board.posOf(seat, piece);
    if (!victim) token?.root.position.copy(place);
    this.scene.snd("chess_place", "land", { pitch: 0.9 + Math.random() * 0.2 });
    if (to >= HOME) this.welcome(seat);
    const end = () => {
      this.board.relayout();
      if (this.decided) this.showEnd();
      else this.endTurn(this.st.rollsAgain(this.die, option));
    };
    if (!hit || !victim) {
      end();
      return;
    }
    this.board.figures.strike(token, victim, () => {
      const { x, y, z } = this.board.addToken(hit.seat, hit.piece).root.position;
      this.host.burst(new Vector3(x, y + 0.6, z), LUDO_PALETTE[hit.seat]!, 12);
      if (token) this.board.figures.tween(token, token.root.position, place, false, end);
      else end();
    });
  }

  private welcome(seat: number): void {
    const colour = LUDO_PALETTE[seat]!;
    this.host.burst(above(this.board.middle, 0.8), colour, 30);
    this.scene.snd("chess_promote", "crystal");
    this.scene.banner.show(translate("{nome}: um ratinho chegou!", { nome: this.nameOf(seat) }), "", colour);
  }

  private endTurn(again: boolean): void {
    if (this.scene.phase !== "play") return;
    if (again) this.host.toast(translate("Joga de novo!"), GOLD);
    else this.st.passTurn();
    this.turnStart();
  }

  /** Counts the match. This happens before its last move is shown, since the player may leave meanwhile. */
  private decide(seat: number): void {
    this.winner = seat;
    this.countResult(seat);
  }

  private showEnd(): void {
    if (this.scene.phase !== "play") return;
    this.scene.phase = "over";
    this.dice.mesh.visible = false;
    this.cards.close();
    this.renderHud();
    if (this.isRated && this.isHuman(this.winner)) platform.happytime();
    for (const sprite of this.board.figures.all)
      if ((sprite as TokenView).seat === this.winner) sprite.play("fight");
    this.scene.after(0.5, () => this.scene.snd(this.isLost ? "chess_lose" : "chess_win", "checkpoint"));
    this.scene.after(1.3, () => this.showResult());
  }

  /** A machine has beaten all people. */
  private get isLost(): boolean {
    return !this.isHuman(this.winner) && this.set.seats.includes("human");
  }

  /** Whether one person plays against machines. Only such a match is won or lost for the records. */
  private get isRated(): boolean {
    const { seats } = this.set;
    return seats.filter((each) => each === "human").length === 1 && seats.includes("ai");
  }

  private countResult(seat: number): void {
    if (!this.isRated) {
      recordBoardResult("ludo", "played");
      return;
    }
    const won = this.isHuman(seat);
    recordBoardResult("ludo", won ? "win" : "loss");
    this.host.achieve("ludo_games", 1);
    if (!won) return;
    this.host.achieve("ludo_wins", 1);
    this.host.markDone();
  }

  private showResult(): void {
    const { st, winner, matchTime } = this;
    const content = resultCard(st, winner, matchTime, (seat) => this.nameOf(seat));
    this.cards.bind(this.openResult(content, this.isLost ? "lost" : "won"), {
      ...this.ways,
      rematch: () => this.afterAd(() => this.startMatch()),
      new: () => this.afterAd(() => this.showStart()),
    });
  }

  private nameOf(seat: number): string {
    if (!this.isHuman(seat)) return `${translate("Máquina")} ${colourName(seat)}`;
    const alone = this.set.seats.filter((each) => each === "human").length === 1;
    return this.set.names[seat] || (alone ? boardPlayerName() : colourName(seat));
  }

  // HUD.

  private statusText(): string {
    if (this.scene.phase !== "play") return "";
    const nome = this.nameOf(this.st.turn);
    if (this.step === "roll") {
      return this.isHuman()
        ? translate("{nome}, role o dado!", { nome })
        : translate("{nome} vai rolar…", { nome });
    }
    if (this.step === "rolling") return translate("Rolando…");
    if (this.step === "choose" && this.isHuman() && this.options.length > 1) {
      return translate("Tirou {n}: escolha um ratinho", { n: this.die });
    }
    return translate("{nome} tirou {n}", { nome, n: this.die });
  }

  private renderHud(): void {
    const playing = this.scene.phase === "play";
    this.scene.writeHud(
      ludoHud({
        state: this.st,
        playing,
        die: this.step === "rolling" ? 0 : this.die,
        canRoll: playing && this.step === "roll" && this.isHuman(),
        text: this.statusText(),
        matchTime: this.matchTime,
        nameOf: (seat) => this.nameOf(seat),
      }),
    );
  }

  protected override useTool(name: string): void {
    if (name === "roll" && this.isHuman()) this.roll();
  }
}
