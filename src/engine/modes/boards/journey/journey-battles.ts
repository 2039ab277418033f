// The battles of the journey as they are played on the board: turns, tricks, and what comes after the last move.
import { boardDotMesh } from "../../../kit/board/board-marks";
import { translate } from "../../../texts/translate";
import { setMarkup } from "../../../ui/pieces";
import { SOONEST_ANSWER } from "../board-game";
import { KING, VariantBoard, type VariantMove, type VariantStatus } from "../rules/variant";
import type { PieceView } from "../square-board";
import { type DarkKing, VariantBoardView } from "../variant/variant-board-view";
import { answeredMove, askBoardAi } from "../worker/ask-board";
import type { VariantAnswer } from "../worker/players";
import { againCard, victoryCard } from "./cards";
import { battleHud } from "./hud";
import { JOURNEY_DATA, JOURNEY_META, saveRun } from "./records";
import { JourneyBattle } from "./rules/battle";
import { JOURNEY_HEROES, JOURNEY_PIECES, type TrickId } from "./rules/catalogue";
import type { JourneyStop } from "./rules/journey-file";
import { type ArmyUnit, type JourneyRun, rollOffers, SALTS, VETERAN } from "./rules/run";
import { lifted } from "./trail";

const GOLD = "#ffe27a";
const GREEN = "#5fe08a";
const RED = "#ff6b6b";
const EARTH = "#6b4a2a";
const STAR = "⭐";
/** Own ranks into which a tunnel may lead. */
const OWN_HALF = 32;

interface Snapshot {
  readonly board: ReturnType<VariantBoard["serialize"]>;
  readonly units: ReadonlyMap<number, number>;
  readonly army: ArmyUnit[];
  readonly enemyMoves: number;
  readonly extraMove: boolean;
}

export abstract class JourneyBattles extends VariantBoardView {
  protected mode: "home" | "map" | "walk" | "battle" | "puzzle" = "home";
  protected run: JourneyRun | null = null;
  /** The other side thinks. */
  protected thinking = false;
  private battle: JourneyBattle | null = null;
  /** As the army was before this battle; a lost one leaves no trace on it. */
  private armyBefore: ArmyUnit[] = [];
  private trick: TrickId | "" = "";
  /** The square of the piece that goes through the tunnel, once it is chosen. */
  private tunnelFrom = -1;
  private extraMove = false;
  private undos: Snapshot[] = [];

  protected abstract enterMap(): void;
  protected abstract showRunEnd(): void;
  protected abstract showArmy(back: () => void): void;
  protected abstract clearMap(): void;

  protected get stops(): readonly JourneyStop[] {
    return JOURNEY_DATA?.stops ?? [];
  }

  protected get stop(): JourneyStop | undefined {
    return this.run ? this.stops[this.run.stop] : undefined;
  }

  protected save(): void {
    if (this.run) saveRun(this.run);
  }

  protected override humanTurn(): boolean {
    const fights = this.mode === "battle" || this.mode === "puzzle";
    return fights && this.phase === "play" && this.board.turn > 0 && !this.thinking;
  }

  /** Sets a board up and turns to it. */
  protected faceBoard(board: VariantBoard, darkKing: DarkKing, fog: boolean): void {
    this.beginAnew();
    this.clearMap();
    this.board = board;
    this.darkKing = darkKing;
    this.fog = fog;
    this.legal = board.legal();
    this.lastMove = null;
    this.selected = -1;
    this.busy = false;
    this.thinking = false;
    this.syncSprites();
    this.lookAt.copy(this.squares.center);
    this.showHud();
    this.aim(this.squares.yawFor(1));
  }

  protected startBattle(retry = false): void {
    const { run, stop } = this;
    if (!run || !stop) return;
    if (retry) run.army = structuredClone(this.armyBefore);
    else {
      this.armyBefore = structuredClone(run.army);
      if (run.cheeses.includes("gouda")) run.tricks.trap = (run.tricks.trap ?? 0) + 1;
    }
    const battle = new JourneyBattle(run, stop);
    const { scale, sheet, tint } = stop;
    this.mode = "battle";
    this.battle = battle;
    this.matchTime = 0;
    this.dropTrick();
    this.extraMove = false;
    this.undos = [];
    const king = { sheet, scale, badge: "👑", ...(tint && { tint }) };
    this.faceBoard(battle.board, stop.kind === "boss" ? king : {}, stop.rules.fog);
    this.snd("chess_start", "portal");
    this.refresh();
    if (stop.kind === "boss") this.banner(`👑 ${translate(stop.npc)}`, translate("Chefe!"), "#ffd23f");
  }

  protected refresh(): void {
    this.refreshMarks();
    const { battle, run } = this;
    if (!battle || !run) return;
    const playing = this.phase === "play";
    const state = {
      run,
      total: this.stops.length,
      stop: battle.stop,
      playing,
      thinking: this.thinking,
      check: playing && this.board.inCheck(1),
      ready: this.humanTurn() && !this.busy,
      trick: this.trick,
      shouting: this.extraMove,
    };
    setMarkup(this.hud, battleHud(state));
  }

  protected override badgeOf(square: number, piece: number): string | undefined {
    const veteran = piece > 0 && this.mode === "battle" && (this.battle?.unitOn(square)?.xp ?? 0) >= VETERAN;
    return veteran ? STAR : super.badgeOf(square, piece);
  }

  // Turns.

  /** Who gives up while a piece still runs has given up: its move decides nothing any more. */
  protected override animateMove(move: VariantMove, done: (move: VariantMove) => void): void {
    super.animateMove(move, (made) => {
      if (this.phase === "play") done(made);
    });
  }

  protected override chooseMove(move: VariantMove): void {
    const { battle, run } = this;
    if (!battle || !run) return;
    this.undos.push({
      board: this.board.serialize(),
      units: new Map(battle.unitAt),
      army: structuredClone(run.army),
      enemyMoves: battle.enemyMoves,
      extraMove: this.extraMove,
    });
    this.trick = "";
    this.track(battle, move);
    this.animateMove(move, () => {
      battle.clear(move);
      if (this.endIfOver()) return;
      if (this.extraMove) this.playAgain();
      else this.enemyTurn();
    });
    this.refresh();
  }

  private track(battle: JourneyBattle, move: VariantMove): void {
    const veteran = battle.track(move);
    if (!veteran) return;
    const nome = translate(JOURNEY_PIECES[veteran.type]!.name);
    this.host.toast(translate("{nome} virou veterano! ⭐", { nome }), GOLD);
    this.host.achieve("journey_veterans", 1);
    this.spriteAt(move.from)?.setBadge(STAR);
  }

  private playAgain(): void {
    this.extraMove = false;
    this.board.turn = 1;
    this.legal = this.board.legal();
    if (this.legal.length === 0) {
      this.endIfOver(true);
      return;
    }
    this.host.toast(translate("Mais um lance!"), GOLD);
    this.refresh();
  }

  private enemyTurn(): void {
    const { battle } = this;
    if (!battle) return;
    this.thinking = true;
    this.refresh();
    const { ai, pers } = battle.stop;
    const soonest = new Promise((resolve) => setTimeout(resolve, SOONEST_ANSWER));
    const answer = askBoardAi("variant", { board: this.board.serialize(), level: ai, pers });
    void this.current.wait(Promise.all([answer, soonest]), (both) => this.answer(battle, both?.[0] ?? null));
  }

  private answer(battle: JourneyBattle, asked: VariantAnswer | null): void {
    const move = answeredMove(this.board, asked);
    if (!move) {
      this.endIfOver(true);
      return;
    }
    battle.track(move);
    this.animateMove(move, () => {
      battle.clear(move);
      this.thinking = false;
      battle.enemyMoves++;
      if (!this.endIfOver()) this.ownTurn(battle);
    });
  }

  private ownTurn(battle: JourneyBattle): void {
    const spawned = battle.spawn(Math.random);
    if (spawned >= 0) this.showSpawned(spawned);
    this.legal = this.board.legal();
    if (this.legal.length === 0) {
      this.endIfOver(true);
      return;
    }
    if (this.board.inCheck(1)) {
      this.host.toast(translate("Xeque!"), RED);
      this.snd("chess_check", "deny");
    }
    this.refresh();
  }

  private showSpawned(square: number): void {
    this.makeSprite(square, this.board.b[square]!);
    this.host.burst(lifted(this.squares.pos(square), 0.5), "#c08850", 22);
    this.snd("chess_promote", "crystal", { pitch: 0.7 });
    this.host.toast(translate("Nasceu um filhote de barata!"), "#c08850");
    this.applyFog();
  }

  // The end of a battle.

  /** `force`: who is to move has no move left, whatever the board says. */
  private endIfOver(force = false): boolean {
    const status = this.board.status();
    if (!status.over && !force) return false;
    const winner = status.over ? status.winner : -this.board.turn;
    this.finish(status);
    this.after(1, () => {
      if (winner > 0) this.battleWon();
      else if (winner < 0) this.battleLost(false);
      else this.battleDraw();
    });
    return true;
  }

  private finish(status?: VariantStatus): void {
    this.phase = "over";
    this.current.renew();
    this.waits.clear();
    this.thinking = false;
    this.busy = false;
    this.selected = -1;
    this.trick = "";
    this.refresh();
    this.clearMarks();
    if (status?.over && status.result === "mate") this.snd("chess_mate", "portal");
  }

  private cheer(side: number): void {
    for (const sprite of this.sprites as PieceView[]) if (sprite.side === side) sprite.play("fight", true);
  }

  private battleWon(): void {
    const { battle, run } = this;
    if (!battle || !run) return;
    const { stop } = battle;
    const last = run.stop === this.stops.length - 1;
    this.snd("chess_win", "checkpoint");
    this.happy();
    this.cheer(1);
    const { crumbs, losses } = battle.settle();
    this.host.achieve("journey_battles", 1);
    const unlocked = stop.kind === "boss" ? this.countBoss(stop) : "";
    if (last) this.winRun(run);
    else run.offer = rollOffers(run, run.stop + SALTS.battle, stop.kind !== "duel");
    this.save();
    const card = victoryCard({ stop, run, losses, crumbs, seconds: this.matchTime, unlocked, last });
    this.bind(this.openOverlay("chess-result", card), {
      on: () => (last ? this.enterMap() : this.afterAd(() => this.enterMap())),
    });
  }

  /** The run is won with its last victory, whether anybody sees the end of it or not. */
  protected winRun(run: JourneyRun): void {
    run.stop = this.stops.length;
    run.over = "win";
    JOURNEY_META.change((meta) => ({ ...meta, bestStop: Math.max(meta.bestStop, run.stop) }));
  }

  /** Gives the name of the hero whom this first victory sets free. */
  private countBoss({ id }: JourneyStop): string {
    this.host.achieve(`journey_boss_${id}`, 1);
    if (JOURNEY_META.get().bosses.includes(id)) return "";
    JOURNEY_META.change((meta) => ({ ...meta, bosses: [...new Set([...meta.bosses, id])] }));
    return Object.values(JOURNEY_HEROES).find(({ unlock }) => unlock === id)?.name ?? "";
  }

  private battleLost(retreat: boolean): void {
    const { battle, run } = this;
    if (!battle || !run) return;
    run.army = structuredClone(this.armyBefore);
    run.hearts--;
    run.heartsLost++;
    this.snd("chess_lose", "checkpoint");
    this.cheer(-1);
    if (run.hearts <= 0) run.over = "lose";
    this.save();
    if (run.over) {
      this.after(0.8, () => this.showRunEnd());
      return;
    }
    const line = "Perdeu 1 coração. Seu exército volta como estava antes da batalha.";
    const card = againCard(battle.stop, run, retreat ? "Você recuou" : "Derrota…", line, true);
    this.bind(this.openOverlay("chess-result", card), {
      again: () => this.afterAd(() => this.startBattle(true)),
      map: () => this.enterMap(),
    });
  }

  private battleDraw(): void {
    const { battle, run } = this;
    if (!battle || !run) return;
    run.army = structuredClone(this.armyBefore);
    this.save();
    this.snd("chess_draw", "checkpoint");
    const line = "Ninguém passou. Tente de novo (sem perder coração).";
    const card = againCard(battle.stop, run, "Empate!", line, false);
    this.bind(this.openOverlay("chess-result", card), {
      again: () => this.startBattle(true),
      map: () => this.enterMap(),
    });
  }

  private resign(): void {
    this.confirm(translate("Desistir desta batalha? Você perde 1 coração."), () => {
      if (this.phase !== "play") return;
      this.finish();
      this.battleLost(true);
    });
  }

  protected override useTool(name: string): void {
    if (this.mode !== "battle") return;
    if (name === "army") this.showArmy(() => this.closeOverlay());
    else if (name === "resign" && this.phase === "play") this.resign();
    else if (name.startsWith("trick:")) this.useTrick(name.slice("trick:".length) as TrickId);
  }

  // Tricks.

  private useTrick(id: TrickId): void {
    if (!this.run?.tricks[id] || !this.humanTurn() || this.busy) return;
    // A second press puts it back: there may be no square for it.
    if (id === this.trick) this.dropTrick();
    else if (id === "trap") this.waitForSquare(id, "Clique numa casa vazia para armar a ratoeira");
    else if (id === "tunnel") this.waitForSquare(id, "Escolha a peça que vai pela toca");
    else if (id === "undo") this.turnBack();
    else if (!this.extraMove) {
      this.extraMove = true;
      this.spend(id);
      this.snd("jr_shout", "portal");
      this.banner(`📣 ${translate("Grito de Guerra!")}`, translate("Você joga duas vezes"));
    }
    this.refresh();
  }

  private waitForSquare(trick: TrickId, hint: string): void {
    this.dropTrick();
    this.trick = trick;
    this.host.toast(translate(hint), GOLD);
  }

  private dropTrick(): void {
    this.trick = "";
    this.tunnelFrom = -1;
    this.selected = -1;
  }

  private spend(id: TrickId): void {
    const { run } = this;
    if (run) run.tricks[id] = (run.tricks[id] ?? 1) - 1;
  }

  private turnBack(): void {
    const { battle, run } = this;
    const last = this.undos.pop();
    if (!battle || !run || !last) {
      this.host.toast(translate("Nada para desfazer"), "#ffb02e");
      return;
    }
    const before = VariantBoard.from(last.board);
    // A trap laid since then is paid for and stays.
    this.board.traps.forEach((side, square) => {
      before.traps[square] ||= side;
    });
    Object.assign(this.board, {
      b: before.b,
      rocks: before.rocks,
      traps: before.traps,
      turn: before.turn,
      plies: before.plies,
    });
    this.board.stack.length = 0;
    battle.unitAt = new Map(last.units);
    battle.enemyMoves = last.enemyMoves;
    run.army = last.army;
    // Of two moves in a row the first one comes back with the right to both.
    this.extraMove ||= last.extraMove;
    this.spend("undo");
    this.dropTrick();
    this.lastMove = null;
    this.syncSprites();
    this.legal = this.board.legal();
    this.snd("chess_castle", "lever");
  }

  /** Whether the trick that waits can go there. */
  protected override trickHover(square: number): boolean {
    const { board, trick, tunnelFrom } = this;
    if (trick === "trap") return board.free(square) && board.traps[square] === 0;
    if (trick !== "tunnel") return false;
    if (tunnelFrom >= 0) return board.free(square) && square < OWN_HALF;
    return board.b[square]! > 0 && board.b[square] !== KING;
  }

  protected override onSquare(square: number): boolean {
    const { trick } = this;
    if (!trick) return false;
    if (!this.trickHover(square)) this.snd("chess_invalid", "deny");
    else if (trick === "trap") this.layTrap(square);
    else if (this.tunnelFrom < 0) this.enterTunnel(square);
    else this.leaveTunnel(this.tunnelFrom, square);
    return true;
  }

  private layTrap(square: number): void {
    this.board.traps[square] = 1;
    this.snd("chess_castle", "lever");
    this.host.toast(translate("Ratoeira armada!"), GREEN);
    this.endTrick("trap");
  }

  private enterTunnel(square: number): void {
    this.tunnelFrom = square;
    this.selected = square;
    this.host.toast(translate("Agora a casa de chegada (na sua metade)"), GOLD);
    this.refreshMarks();
  }

  /** No move of the board: it is still the player's turn, and nothing before it can be taken back. */
  private leaveTunnel(from: number, to: number): void {
    const { battle, board } = this;
    board.b[to] = board.b[from]!;
    board.b[from] = 0;
    battle?.move(from, to);
    const sprite = this.spriteAt(from);
    if (sprite) {
      sprite.square = to;
      sprite.root.position.copy(this.squares.pos(to));
    }
    for (const square of [from, to]) this.host.burst(lifted(this.squares.pos(square), 0.4), EARTH, 16);
    this.undos = [];
    this.snd("chess_jump", "dash");
    this.endTrick("tunnel");
  }

  private endTrick(id: TrickId): void {
    this.spend(id);
    this.dropTrick();
    this.legal = this.board.legal();
    this.applyFog();
    this.refresh();
    // A tunnel may take away the only piece that could still move.
    if (this.legal.length === 0) this.endIfOver(true);
  }

  protected override extraMarks(): void {
    if (this.trick !== "tunnel" || this.tunnelFrom < 0) return;
    for (let square = 0; square < OWN_HALF; square++) {
      if (this.trickHover(square)) this.mark(boardDotMesh("#8a5a2b", 0.12), this.squares.pos(square), 0.01);
    }
  }
}
