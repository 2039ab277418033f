// A match of ludo from its setup card to its result, for two to four seats of people and machines.
import "./ludo.css";
import { Mesh, MeshBasicMaterial, PlaneGeometry, Vector3 } from "three";
import { type BoardView, yawToward } from "../../../kit/board/board-camera";
import { BoardFigures } from "../../../kit/board/board-figures";
import { BoardMarks, boardDotMesh, boardTileMesh } from "../../../kit/board/board-marks";
import type { Picked } from "../../../kit/board/board-picking";
import { BoardPointing } from "../../../kit/board/board-pointing";
import { boardPlayerName, boardPrefs } from "../../../kit/board/board-prefs";
import { BoardSprite, type BoardSpriteOptions } from "../../../kit/board/board-sprite";
import { recordBoardResult } from "../../../kit/board/board-stats";
import { platform } from "../../../platform/platform";
import { translate } from "../../../texts/translate";
import { BoardGame } from "../board-game";
import type { BoardsConfig, BoardsHost } from "../boards-host";
import { settingsOf } from "../game-settings";
import {
  type Cell,
  chooseLudoMove,
  HOME,
  type LudoMove,
  LudoState,
  PIECES,
  SEATS,
  tokenCell,
  YARD,
  yardSpot,
} from "../rules/ludo";
import { colourName, draftOf, ludoHud, resultCard, seatSheet, settingsFrom, setupCard } from "./ludo-cards";
import { LudoDie } from "./ludo-die";
import { LUDO_PALETTE, ludoBoardTexture } from "./ludo-pictures";
import { canPlay, LUDO_SETTINGS } from "./ludo-settings";

const ORANGE = "#ffb02e";
const GOLD = "#ffe27a";
const CELLS = 15;
const MIDDLE: Cell = [7, 7];
/** Tokens on one cell stand round its middle. */
const SPREAD = 0.22;
const REACH = { die: 1.6, token: 0.6 };
/** Seconds until a machine rolls, until it moves, until an only move is made, and until a turn without one ends. */
const PACE = { roll: 0.6, move: 0.45, only: 0.35, void: 1.2, stuck: 0.9 };

class TokenView extends BoardSprite {
  constructor(
    readonly seat: number,
    readonly piece: number,
    options: BoardSpriteOptions,
  ) {
    super(seatSheet(seat), options);
    this.facing.set(0, 1);
  }
}

export class LudoMatch extends BoardGame {
  private st = new LudoState();
  private set = settingsOf(LUDO_SETTINGS);
  private step: "roll" | "rolling" | "choose" | "moving" = "roll";
  /** The last roll, 0 before it. */
  private die = 0;
  private options: LudoMove[] = [];
  private winner = -1;
  private readonly dice: LudoDie;
  private readonly ground: Mesh<PlaneGeometry, MeshBasicMaterial>;
  private readonly middle = this.at(MIDDLE);
  private readonly figures = new BoardFigures(this.scene, this.cfg);
  private readonly marks = new BoardMarks();

  constructor(cfg: BoardsConfig, host: BoardsHost, again = false) {
    super(cfg, host, again);
    this.ground = new Mesh(
      new PlaneGeometry(CELLS, CELLS).rotateX(-Math.PI / 2),
      new MeshBasicMaterial({ map: ludoBoardTexture() }),
    );
    this.ground.position.copy(this.middle).y += 0.004;
    this.dice = new LudoDie(this.at(MIDDLE, 0.75));
    this.root.add(this.ground, this.dice.mesh, this.marks.root);
    this.scene.camera.lookAt.copy(this.middle);
    this.pointing = new BoardPointing(
      this.scene,
      this.figures,
      {
        ready: () => this.isHuman() && (this.step === "roll" || this.step === "choose"),
        hoverAt: (picked) => this.hoverAt(picked),
        press: (picked) => this.press(picked),
        beside: (from, dx, dz) => this.beside(from, dx + dz > 0),
      },
      cfg.boardY,
    );
    this.st.active = this.activeSeats();
    this.syncSprites();
  }

  override idle(): void {
    super.idle();
    this.dice.mesh.visible = false;
  }

  override dispose(): void {
    super.dispose();
    this.figures.clear();
    this.marks.clear();
    this.dice.dispose();
    this.ground.geometry.dispose();
    this.ground.material.map?.dispose();
    this.ground.material.dispose();
  }

  // Places and tokens.

  protected override get framing(): BoardView {
    return { ...super.framing, width: CELLS };
  }

  private at([column, row]: Cell, up = 0): Vector3 {
    const { boardX, boardY, boardZ } = this.cfg;
    return new Vector3(boardX + column, boardY + up, boardZ - CELLS + 1 + row);
  }

  private posOf(seat: number, piece: number, position = this.st.pos[seat]![piece]!): Vector3 {
    const cell = tokenCell(seat, piece, position);
    const point = this.at(cell);
    if (position < 0 || position >= HOME) return point;
    const there = this.tokensOn(cell);
    if (there.length < 2) return point;
    const place = there.findIndex((token) => token.seat === seat && token.piece === piece);
    const angle = (2 * Math.PI * place) / there.length;
    return point.add(new Vector3(Math.cos(angle) * SPREAD, 0, Math.sin(angle) * SPREAD));
  }

  private tokensOn([column, row]: Cell): { seat: number; piece: number }[] {
    return SEATS.flatMap((seat) =>
      PIECES.filter((piece) => {
        const position = this.st.pos[seat]![piece]!;
        if (position < 0 || position >= HOME) return false;
        const [c, r] = tokenCell(seat, piece, position);
        return c === column && r === row;
      }).map((piece) => ({ seat, piece })),
    );
  }

  private syncSprites(): void {
    this.figures.clear();
    for (const seat of SEATS)
      if (this.st.active[seat]) for (const piece of PIECES) this.addToken(seat, piece);
  }

  private addToken(seat: number, piece: number): TokenView {
    const ring = LUDO_PALETTE[seat]!;
    const tint = seatSheet(seat) === "peao_claro" && { tint: ring };
    const token = new TokenView(seat, piece, { h: this.cfg.pieceHeight * 0.85, ring, ...tint });
    token.root.position.copy(this.posOf(seat, piece));
    return this.figures.keep(token);
  }

  private tokenOf(seat: number, piece: number): TokenView | null {
    for (const sprite of this.figures.all) {
      if (!(sprite instanceof TokenView) || sprite.dying) continue;
      if (sprite.seat === seat && sprite.piece === piece) return sprite;
    }
    return null;
  }

  private relayout(): void {
    for (const sprite of this.figures.all) {
      if (!(sprite instanceof TokenView) || sprite.dying) continue;
      if (this.figures.moves(sprite)) continue;
      sprite.root.position.copy(this.posOf(sprite.seat, sprite.piece));
    }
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
      if (canPlay(set.seats)) LUDO_SETTINGS.change((stored) => ({ ...stored, ...set }));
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
    this.syncSprites();
    this.showHud();
    this.scene.snd("chess_start", "portal");
    this.dice.mesh.visible = true;
    this.turnStart();
  }

  // Turns.

  private isHuman(seat = this.st.turn): boolean {
    return this.set.seats[seat] === "human";
  }

  private turnStart(): void {
    if (this.scene.phase !== "play") return;
    this.step = "roll";
    this.pointing?.lead(this.middle);
    this.die = 0;
    this.options = [];
    this.marks.clear();
    const { turn } = this.st;
    if (this.isHuman() && boardPrefs().turnCamera) {
      const { x, z } = this.at(yardSpot(turn, 0)).sub(this.middle);
      // Straight, with the seat's yard at the far left: turned to a corner the board wouldn't fit.
      this.scene.camera.aim(yawToward(-x, -z) + (Math.PI * 3) / 4);
    }
    this.renderHud();
    if (!this.isHuman()) this.scene.after(PACE.roll, () => this.roll());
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
    this.figures.update(dt);
    const waits = this.step === "roll" && this.scene.phase === "play";
    if (this.dice.update(dt, waits)) this.rolled();
  }

  private rolled(): void {
    if (this.scene.phase !== "play") return;
    const { st, die } = this;
    this.scene.snd("chess_place", "land", { pitch: 1.3 });
    if (die === 6) {
      this.host.burst(this.at(MIDDLE, 1), GOLD, 12);
      if (this.isHuman()) this.host.achieve("ludo_sixes", st.sixes + 1, "max");
    }
    if (st.countRoll(die)) {
      this.scene.banner.show(translate("Três 6 seguidos!"), translate("Perdeu a vez"), "#ff6b6b");
      this.passOn(PACE.void, false);
      return;
    }
    this.options = st.moves(st.turn, die);
    if (this.options.length === 0) {
      this.host.toast(translate("Sem lance com {n}", { n: die }), ORANGE);
      this.passOn(PACE.stuck, die === 6);
      return;
    }
    this.step = "choose";
    this.pointing?.lead(this.posOf(st.turn, this.options[0]!.piece));
    this.renderHud();
    this.refreshMarks();
    const machines = this.isHuman() ? null : chooseLudoMove(st, this.options, this.set.level, Math.random);
    const only = this.options.length === 1 ? this.options[0]! : null;
    if (machines) this.scene.after(PACE.move, () => this.move(machines));
    else if (only) this.scene.after(PACE.only, () => this.move(only));
  }

  /** Nobody moves; the roll stays in sight for so long. */
  private passOn(seconds: number, again: boolean): void {
    this.step = "moving";
    this.renderHud();
    this.scene.after(seconds, () => this.endTurn(again));
  }

  private move(option: LudoMove): void {
    if (this.step !== "choose") return;
    this.step = "moving";
    this.marks.clear();
    const { seat, piece, from, to, hit } = option;
    const leaves = from < 0;
    const way = leaves
      ? [this.posOf(seat, piece, YARD), this.at(tokenCell(seat, piece, 0))]
      : Array.from({ length: to - from + 1 }, (_, i) => this.at(tokenCell(seat, piece, from + i)));
    const token = this.tokenOf(seat, piece);
    const victim = hit ? this.tokenOf(hit.seat, hit.piece) : null;
    this.st.apply(option);
    this.scene.snd(leaves ? "chess_jump" : "chess_go", "dash", { vol: 0.7 });
    const arrive = () => this.arrive(option, token, victim);
    if (!token) arrive();
    else {
      const tap = () => this.scene.snd("chess_place", "land", { vol: 0.35, pitch: 1.4 });
      this.figures.walk(token, way, leaves, arrive, tap);
    }
  }

  private arrive(option: LudoMove, token: TokenView | null, victim: TokenView | null): void {
    const { seat, piece, to, hit } = option;
    token?.root.position.copy(this.posOf(seat, piece));
    token?.facing.set(0, 1);
    this.scene.snd("chess_place", "land", { pitch: 0.9 + Math.random() * 0.2 });
    if (to >= HOME) this.welcome(seat);
    const end = () => {
      this.relayout();
      if (this.st.done(seat)) this.finish(seat);
      else this.endTurn(this.st.rollsAgain(this.die, option));
    };
    if (hit && this.isHuman(seat)) this.host.achieve("ludo_captures", 1);
    if (!hit || !victim) {
      end();
      return;
    }
    this.figures.strike(token, victim, () => {
      const { x, y, z } = this.addToken(hit.seat, hit.piece).root.position;
      this.host.burst(new Vector3(x, y + 0.6, z), LUDO_PALETTE[hit.seat]!, 12);
      end();
    });
  }

  private welcome(seat: number): void {
    const colour = LUDO_PALETTE[seat]!;
    this.host.burst(this.at(MIDDLE, 0.8), colour, 30);
    this.scene.snd("chess_promote", "crystal");
    this.scene.banner.show(translate("{nome}: um ratinho chegou!", { nome: this.nameOf(seat) }), "", colour);
  }

  private endTurn(again: boolean): void {
    if (this.scene.phase !== "play") return;
    if (again) this.host.toast(translate("Joga de novo!"), GOLD);
    else this.st.passTurn();
    this.turnStart();
  }

  private finish(seat: number): void {
    this.scene.phase = "over";
    this.winner = seat;
    this.dice.mesh.visible = false;
    this.cards.close();
    this.renderHud();
    this.countResult(seat);
    for (const sprite of this.figures.all) if ((sprite as TokenView).seat === seat) sprite.play("fight");
    const lost = !this.isHuman(seat) && this.set.seats.includes("human");
    this.scene.after(0.5, () => this.scene.snd(lost ? "chess_lose" : "chess_win", "checkpoint"));
    this.scene.after(1.3, () => this.showResult());
  }

  private countResult(seat: number): void {
    const people = this.set.seats.filter((each) => each === "human").length;
    if (people !== 1 || !this.set.seats.includes("ai")) {
      recordBoardResult("ludo", "played");
      return;
    }
    const won = this.isHuman(seat);
    recordBoardResult("ludo", won ? "win" : "loss");
    this.host.achieve("ludo_games", 1);
    if (!won) return;
    this.host.achieve("ludo_wins", 1);
    platform.happytime();
  }

  private showResult(): void {
    const { st, winner, matchTime } = this;
    const content = resultCard(st, winner, matchTime, (seat) => this.nameOf(seat));
    this.cards.bind(this.cards.open("chess-result", content), {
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

  // The board under the pointer.

  override update(dt: number): void {
    // The die needs no aiming.
    if (
      this.step === "roll" &&
      this.pointing?.ready &&
      !this.scene.tools.open &&
      this.host.input.hit("confirm")
    )
      this.roll();
    super.update(dt);
  }

  /** The keys go from token to token. */
  private beside(from: Vector3 | null, forth: boolean): Vector3 | null {
    if (this.step === "roll") return from ? null : this.middle.clone();
    const places = this.options.map(({ seat, piece }) => this.posOf(seat, piece));
    const now = from ? places.findIndex((place) => place.distanceTo(from) < 0.01) : -1;
    if (now < 0) return places[0] ?? null;
    return places[(now + (forth ? 1 : places.length - 1)) % places.length]!;
  }

  private optionAt({ floor, sprite }: Picked): LudoMove | null {
    if (this.step !== "choose") return null;
    if (sprite instanceof TokenView && sprite.seat === this.st.turn) {
      const own = this.options.find(({ piece }) => piece === sprite.piece);
      if (own) return own;
    }
    let best: LudoMove | null = null;
    let nearest = REACH.token;
    for (const option of floor ? this.options : []) {
      const { seat, piece, to } = option;
      for (const { x, z } of [this.at(tokenCell(seat, piece, to)), this.posOf(seat, piece)]) {
        const distance = Math.hypot(floor!.x - x, floor!.z - z);
        if (distance >= nearest) continue;
        nearest = distance;
        best = option;
      }
    }
    return best;
  }

  private isOnDie(floor: Vector3 | null): boolean {
    const { x, z } = this.middle;
    return floor !== null && Math.hypot(floor.x - x, floor.z - z) < REACH.die;
  }

  private hoverAt(picked: Picked): Vector3 | null {
    if (this.step === "roll") return this.isOnDie(picked.floor) ? this.middle : null;
    const option = this.optionAt(picked);
    return option && this.posOf(option.seat, option.piece);
  }

  private press(picked: Picked): void {
    if (this.step === "roll" && this.isOnDie(picked.floor)) {
      this.roll();
      return;
    }
    const option = this.optionAt(picked);
    if (option) this.move(option);
    else this.scene.snd("chess_invalid", "deny");
  }

  // HUD and marks.

  private refreshMarks(): void {
    this.marks.clear();
    if (this.step !== "choose" || !this.isHuman()) return;
    const { hints } = boardPrefs();
    for (const { seat, piece, to, hit } of this.options) {
      this.marks.add(boardTileMesh(LUDO_PALETTE[seat]!, 0.5, 0.9), this.posOf(seat, piece), 0.01);
      if (!hints) continue;
      const dot = hit ? boardDotMesh("#ff6b4a", 0, true) : boardDotMesh(this.cfg.hintColor, 0.18);
      this.marks.add(dot, this.at(tokenCell(seat, piece, to)), 0.012);
    }
  }

  private statusText(): string {
    if (this.scene.phase !== "play") return "";
    const nome = this.nameOf(this.st.turn);
    if (this.step === "roll") {
      return this.isHuman()
        ? translate("{nome}, role o dado!", { nome })
        : translate("{nome} vai rolar…", { nome });
    }
    if (this.step === "rolling") return translate("Rolando…");
    if (this.step === "choose" && this.isHuman()) {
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
