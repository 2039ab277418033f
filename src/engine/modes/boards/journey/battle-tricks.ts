// The tricks of a battle: a trap, a tunnel, two moves in a row, and taking back.
import { translate } from "../../../texts/translate";
import { above } from "../piece-board";
import { KING } from "../rules/squares";
import type { Journey } from "./journey";
import type { JourneyBattle } from "./rules/battle";
import type { TrickId } from "./rules/catalogue";
import type { BattleMoment } from "./rules/kept-battle";
import type { JourneyRun } from "./rules/run";

const GOLD = "#ffe27a";
const GREEN = "#5fe08a";
const EARTH = "#6b4a2a";
/** Number of squares, from the first one on, that belong to the player's half. A tunnel may only lead there. */
const OWN_HALF = 32;

export class BattleTricks {
  /** The chosen trick that still needs a square; empty without one. */
  waiting: TrickId | "" = "";
  /** Whether the player has two moves in this turn. */
  twice = false;
  /** The battle before each of the last moves, as many as can be taken back. */
  earlier: BattleMoment[] = [];
  /** The square of the piece that goes through the tunnel, once it is chosen. */
  private tunnelFrom = -1;

  constructor(
    private readonly journey: Journey,
    private readonly run: JourneyRun,
    private readonly battle: JourneyBattle,
    /** Called when a trick has changed the board. */
    private readonly done: () => void,
  ) {}

  /** Keeps the battle as it is before a move of the player. */
  remember(): void {
    const { battle, earlier, run, twice } = this;
    this.waiting = "";
    earlier.push({ ...battle.keep(), army: structuredClone(run.army), twice });
    earlier.splice(0, earlier.length - (run.tricks.undo ?? 0));
  }

  use(id: TrickId): void {
    const { scene } = this.journey;
    if (!this.run.tricks[id]) return;
    // A second press cancels the trick, since there may be no square for it.
    if (id === this.waiting) this.drop();
    else if (id === "trap") this.wait(id, "Clique numa casa vazia para armar a ratoeira");
    else if (id === "tunnel") this.wait(id, "Escolha a peça que vai pela toca");
    else if (id === "undo") this.turnBack();
    else if (!this.twice) {
      this.twice = true;
      this.spend(id);
      scene.snd("jr_shout", "portal");
      scene.banner.show(`📣 ${translate("Grito de Guerra!")}`, translate("Você joga duas vezes"));
    }
  }

  drop(): void {
    this.waiting = "";
    this.tunnelFrom = -1;
    this.journey.view.choice.selected = -1;
  }

  /** Whether the chosen trick can be used on this square. */
  takes(square: number): boolean {
    const { board } = this.journey.view;
    if (this.waiting === "trap") return board.free(square) && board.traps[square] === 0;
    if (this.waiting !== "tunnel") return false;
    if (this.tunnelFrom >= 0) return board.free(square) && square < OWN_HALF;
    return board.b[square] > 0 && board.b[square] !== KING;
  }

  take(square: number): boolean {
    if (!this.waiting) return false;
    if (!this.takes(square)) this.journey.scene.snd("chess_invalid", "deny");
    else if (this.waiting === "trap") this.layTrap(square);
    else if (this.tunnelFrom < 0) this.enterTunnel(square);
    else this.leaveTunnel(this.tunnelFrom, square);
    return true;
  }

  markWays(): void {
    if (this.waiting !== "tunnel" || this.tunnelFrom < 0) return;
    this.journey.view.pieces.markChosen(this.tunnelFrom);
    for (let square = 0; square < OWN_HALF; square++) {
      if (this.takes(square)) this.journey.view.pieces.dot(square, "#8a5a2b", 0.12);
    }
  }

  private wait(trick: TrickId, hint: string): void {
    this.drop();
    this.waiting = trick;
    this.journey.host.toast(translate(hint), GOLD);
  }

  private spend(id: TrickId): void {
    const { tricks } = this.run;
    tricks[id] = (tricks[id] ?? 1) - 1;
  }

  private turnBack(): void {
    const { battle, journey, run } = this;
    const { board } = journey.view;
    const last = this.earlier.pop();
    if (!last) {
      journey.host.toast(translate("Nada para desfazer"), "#ffb02e");
      return;
    }
    // A trap that was laid since then is paid for and stays.
    const traps = last.traps.map((side, square) => side || board.traps[square]);
    battle.goTo({ ...last, traps });
    run.army = last.army;
    // When the first of two moves in a row is taken back, the player has both again.
    this.twice ||= last.twice;
    this.spend("undo");
    this.drop();
    journey.view.lastMove = null;
    journey.view.syncSprites();
    journey.view.legal = board.legal();
    journey.scene.snd("chess_castle", "lever");
  }

  private layTrap(square: number): void {
    this.journey.view.board.traps[square] = 1;
    this.journey.scene.snd("chess_castle", "lever");
    this.journey.host.toast(translate("Ratoeira armada!"), GREEN);
    this.end("trap");
  }

  private enterTunnel(square: number): void {
    const { host, view } = this.journey;
    this.tunnelFrom = square;
    host.toast(translate("Agora a casa de chegada (na sua metade)"), GOLD);
    view.refreshMarks();
  }

  /** Moves the piece without a move of the game. It is still the player's turn, and nothing before it can be taken
   * back. */
  private leaveTunnel(from: number, to: number): void {
    const { host, scene, view } = this.journey;
    const { b } = view.board;
    const { squares } = view.pieces;
    b[to] = b[from];
    b[from] = 0;
    this.battle.move(from, to);
    const sprite = view.pieces.at(from);
    if (sprite) {
      sprite.square = to;
      sprite.root.position.copy(squares.pos(to));
    }
    for (const square of [from, to]) host.burst(above(squares.pos(square), 0.4), EARTH, 16);
    this.earlier = [];
    scene.snd("chess_jump", "dash");
    this.end("tunnel");
  }

  private end(id: TrickId): void {
    const { view } = this.journey;
    this.spend(id);
    this.drop();
    view.legal = view.board.legal();
    view.applyFog();
    this.done();
  }
}
