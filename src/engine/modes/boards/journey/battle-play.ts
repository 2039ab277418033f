// A battle of the journey as it is played on the board: turns, and what comes after the last move.
import { platform } from "../../../platform/platform";
import { translate } from "../../../texts/translate";
import { chessText } from "../chess/chess-text";
import { above } from "../piece-board";
import { LONGEST, type VariantMove, type VariantStatus } from "../rules/variant";
import { answeredMove, askBoardAi } from "../worker/ask-board";
import { noSooner } from "../worker/no-sooner";
import type { VariantAnswer } from "../worker/players";
import { BattleTricks } from "./battle-tricks";
import { againCard, victoryCard } from "./cards";
import { battleHud } from "./hud";
import type { Journey, Visit } from "./journey";
import { JOURNEY_META } from "./records";
import { type ArmyUnit, VETERAN } from "./rules/army";
import { JourneyBattle } from "./rules/battle";
import { JOURNEY_HEROES, JOURNEY_PIECES, type TrickId } from "./rules/catalogue";
import type { JourneyStop } from "./rules/journey-file";
import type { KeptBattle } from "./rules/kept-battle";
import { applyGain, type JourneyOffer, rollOffers, SALTS } from "./rules/run";

const GOLD = "#ffe27a";
const RED = "#ff6b6b";
const ORANGE = "#ffb02e";
const STAR = "⭐";
/** Number of moves before a coming draw at which the player is told. */
const LAST_MOVES = 10;
const TRAP: JourneyOffer = { kind: "trick", id: "trap" };

export class BattlePlay {
  private readonly battle: JourneyBattle;
  private readonly tricks: BattleTricks;
  private readonly armyBefore: ArmyUnit[];
  /** Whether the hunter's gouda has laid a trap in this battle. */
  private readonly trapped: boolean;
  /** Whether the enemy is thinking. */
  private thinking = false;
  /** What the victory card will tell; undefined before the battle is won. */
  private victory: KeptBattle["won"];

  constructor(
    private readonly journey: Journey,
    private readonly visit: Visit,
    /** Whether the player tries again after a defeat. */
    again: boolean,
  ) {
    const { run, stop } = visit;
    const { battle: kept } = run;
    this.armyBefore = structuredClone(kept?.army ?? run.army);
    this.trapped = !again && !kept && run.cheeses.includes("gouda");
    if (this.trapped) applyGain(run, TRAP);
    this.battle = new JourneyBattle(run, stop);
    if (kept) this.battle.restore(kept);
    this.tricks = new BattleTricks(journey, run, this.battle, () => {
      this.refresh();
      this.keep();
      // A tunnel may take away the only piece that could still move.
      if (journey.view.legal.length === 0) this.endIfOver(true);
    });
    this.tricks.twice = kept?.twice ?? false;
    this.tricks.earlier = kept?.earlier ?? [];
    this.victory = kept?.won;
  }

  begin(): void {
    const { scene } = this.journey;
    const { kind, npc, rules, scale, sheet, tint } = this.visit.stop;
    const boss = kind === "boss";
    const king = { sheet, scale, badge: "👑", ...(tint && { tint }) };
    this.journey.faceBoard(this.battle.board, boss ? king : {}, rules.fog);
    const [from, to] = this.visit.run.battle?.last ?? [];
    if (from !== undefined && to !== undefined) this.journey.view.lastMove = { from, to };
    scene.snd("chess_start", "portal");
    this.refresh();
    if (this.trapped) this.journey.tellGain(TRAP);
    if (boss) scene.banner.show(`👑 ${translate(npc)}`, translate("Chefe!"), "#ffd23f");
    if (this.visit.run.battle) this.goOn();
    else this.keep();
  }

  /** Stores the battle as it stands. A player who leaves finds it again: he loses no heart by that, and escapes no
   * defeat. */
  private keep(): void {
    const { run } = this.visit;
    const { earlier, twice } = this.tricks;
    const { seconds, view } = this.journey;
    const last = view.lastMove ? [view.lastMove.from, view.lastMove.to] : [];
    const won = this.victory && { won: this.victory };
    run.battle = { ...this.battle.keep(), army: this.armyBefore, earlier, twice, seconds, last, ...won };
    this.journey.save();
  }

  /** The player can't give up a battle that he has won, though his last piece may still be on its way. */
  get isWon(): boolean {
    return this.victory !== undefined;
  }

  // What the board asks the battle.

  ready(): boolean {
    return !this.thinking;
  }

  take(square: number): boolean {
    return this.tricks.take(square);
  }

  takes(square: number): boolean {
    return this.tricks.takes(square);
  }

  extraMarks(): void {
    this.tricks.markWays();
  }

  badgeOf(square: number, piece: number): string | undefined {
    return piece > 0 && (this.battle.unitOn(square)?.xp ?? 0) >= VETERAN ? STAR : undefined;
  }

  play(move: VariantMove): void {
    const { battle } = this;
    this.tricks.remember();
    this.track(move);
    this.journey.view.play(move, () => {
      battle.clear(move);
      this.goOn();
    });
    const status = battle.board.status();
    if (status.over && status.winner > 0) this.countVictory();
    else this.keep();
    this.refresh();
  }

  private goOn(): void {
    if (this.endIfOver()) return;
    // The player may have left before his turn began. Then a pawn may still have to hatch.
    if (this.battle.board.turn > 0) this.ownTurn();
    else if (this.tricks.twice) this.playAgain();
    else this.enemyTurn();
  }

  useTool(name: string): void {
    const { phase } = this.journey.scene;
    if (name === "resign" && phase === "play" && !this.isWon) this.resign();
    else if (name.startsWith("trick:") && phase === "play" && this.journey.view.choice.ready()) {
      this.tricks.use(name.slice("trick:".length) as TrickId);
      this.keep();
      this.refresh();
    }
  }

  private refresh(): void {
    const { scene, total, view } = this.journey;
    view.refreshMarks();
    const playing = scene.phase === "play";
    const state = {
      ...this.visit,
      total,
      playing,
      decided: this.isWon,
      thinking: this.thinking,
      check: playing && view.board.inCheck(1),
      ready: playing && view.choice.ready(),
      trick: this.tricks.waiting,
      shouting: this.tricks.twice,
    };
    scene.writeHud(battleHud(state));
  }

  // Turns.

  private track(move: VariantMove): void {
    const { host, view } = this.journey;
    const veteran = this.battle.track(move);
    if (!veteran) return;
    const nome = translate(JOURNEY_PIECES[veteran.type].name);
    host.toast(translate("{nome} virou veterano! ⭐", { nome }), GOLD);
    host.achieve("journey_veterans", 1);
    view.pieces.at(move.from)?.setBadge(STAR);
  }

  private playAgain(): void {
    const { host, view } = this.journey;
    this.tricks.twice = false;
    view.board.turn = 1;
    view.legal = view.board.legal();
    if (view.legal.length === 0) {
      this.endIfOver(true);
      return;
    }
    host.toast(translate("Mais um lance!"), GOLD);
    this.refresh();
  }

  private enemyTurn(): void {
    const { scene, view } = this.journey;
    this.thinking = true;
    this.refresh();
    const { ai: level, pers } = this.visit.stop;
    const answer = noSooner(askBoardAi("variant", { board: view.board.serialize(), level, pers }));
    void scene.current.wait(answer, (given) => this.answer(given ?? null));
  }

  private answer(asked: VariantAnswer | null): void {
    const { battle } = this;
    const move = answeredMove(this.journey.view.board, asked);
    if (!move) {
      this.endIfOver(true);
      return;
    }
    battle.track(move);
    battle.enemyMoves++;
    this.journey.view.play(move, () => {
      battle.clear(move);
      this.thinking = false;
      if (!this.endIfOver()) this.ownTurn();
    });
    this.keep();
  }

  private ownTurn(): void {
    const { host, scene, view } = this.journey;
    const spawned = this.battle.spawn(Math.random);
    if (spawned >= 0) {
      this.showSpawned(spawned);
      this.keep();
    }
    view.legal = view.board.legal();
    if (view.legal.length === 0) {
      this.endIfOver(true);
      return;
    }
    if (view.board.inCheck(1)) {
      host.toast(translate("Xeque!"), RED);
      scene.snd("chess_check", "deny");
    }
    const left = Math.ceil((LONGEST - view.board.plies) / 2);
    if (left === LAST_MOVES) host.toast(translate("Mais {n} lances e é empate", { n: left }), ORANGE);
    this.refresh();
  }

  private showSpawned(square: number): void {
    const { host, scene, view } = this.journey;
    view.addPiece(square);
    host.burst(above(view.pieces.squares.pos(square), 0.5), "#c08850", 22);
    scene.snd("chess_promote", "crystal", { pitch: 0.7 });
    host.toast(translate("Nasceu um filhote de barata!"), "#c08850");
    view.applyFog();
  }

  // The end of a battle.

  /** Ends the battle when it is decided. With `force` the side to move has no move left, whatever the board says. */
  private endIfOver(force = false): boolean {
    const { board } = this.journey.view;
    const status = board.status();
    if (!status.over && !force) return false;
    const winner = status.over ? status.winner : -board.turn;
    if (winner > 0 && !this.victory) this.countVictory();
    this.finish(status);
    this.journey.scene.after(1, () => {
      if (winner > 0) this.won();
      else if (winner < 0) this.lost(false);
      else this.drawn(status);
    });
    return true;
  }

  /** Counts the victory and stores it with the battle. A player who leaves now finds the end of the battle when he comes
   * back. */
  private countVictory(): void {
    const { run, stop } = this.visit;
    this.journey.host.achieve("journey_battles", 1);
    this.victory = { unlocked: stop.kind === "boss" ? this.countBoss(stop) : "" };
    this.keep();
    if (run.stop === this.journey.total - 1) this.journey.countWonRun();
  }

  private finish(status?: VariantStatus): void {
    const { scene, view } = this.journey;
    scene.phase = "over";
    scene.current.renew();
    scene.waits.clear();
    this.thinking = false;
    view.busy = false;
    this.tricks.drop();
    this.showOutcome();
    if (status?.over && status.result === "mate") scene.snd("chess_mate", "portal");
  }

  /** Shows hearts and crumbs as they are after the battle, and a board without marks. */
  private showOutcome(): void {
    this.refresh();
    this.journey.view.pieces.clearMarks();
  }

  private won(): void {
    const { journey } = this;
    const { run, stop } = this.visit;
    const last = run.stop === journey.total - 1;
    journey.scene.snd("chess_win", "checkpoint");
    platform.happytime();
    journey.view.pieces.cheer(1);
    delete run.battle;
    const { crumbs, losses } = this.battle.settle();
    this.showOutcome();
    const { unlocked = "" } = this.victory ?? {};
    // The last victory wins the run, whether or not the player watches the end of it.
    if (last) {
      run.stop = journey.total;
      run.over = "win";
    } else run.offer = rollOffers(run, run.stop + SALTS.battle, stop.kind !== "duel");
    journey.save();
    const card = victoryCard({ stop, run, losses, crumbs, seconds: journey.seconds, unlocked, last });
    const { cards } = journey.scene;
    cards.bind(cards.open("chess-result k-rays", card), {
      on: () => (last ? journey.showMap() : journey.afterAd(() => journey.showMap())),
    });
  }

  /** Counts a boss that was beaten for the first time. Returns the name of the hero who is free by that. */
  private countBoss({ id }: JourneyStop): string {
    this.journey.host.achieve(`journey_boss_${id}`, 1);
    if (JOURNEY_META.get().bosses.includes(id)) return "";
    JOURNEY_META.change((meta) => ({ ...meta, bosses: [...new Set([...meta.bosses, id])] }));
    return Object.values(JOURNEY_HEROES).find(({ unlock }) => unlock === id)?.name ?? "";
  }

  /** Gives the army back as it was before the battle, since only a won battle changes it. */
  private forget(): void {
    const { run } = this.visit;
    run.army = structuredClone(this.armyBefore);
    delete run.battle;
  }

  private lost(retreat: boolean): void {
    const { journey } = this;
    const { run, stop } = this.visit;
    this.forget();
    run.hearts--;
    run.heartsLost++;
    this.showOutcome();
    journey.scene.snd("chess_lose", "checkpoint");
    journey.view.pieces.cheer(-1);
    if (run.hearts <= 0) run.over = "lose";
    journey.save();
    if (run.over) {
      journey.scene.after(0.8, () => journey.showRunEnd());
      return;
    }
    const line = "Perdeu 1 coração. Seu exército volta como estava antes da batalha.";
    const card = againCard(stop, run, retreat ? "Você recuou" : "Derrota…", line, true);
    const { cards } = journey.scene;
    cards.bind(cards.open("chess-result k-lost", card), {
      again: () => journey.afterAd(() => journey.fightAgain()),
      map: () => journey.showMap(),
    });
  }

  private drawn(status: VariantStatus): void {
    const { journey } = this;
    const { run, stop } = this.visit;
    this.forget();
    journey.save();
    journey.scene.snd("chess_draw", "checkpoint");
    const stalemate = status.over && status.result === "stalemate";
    const reason = stalemate
      ? chessText("byStalemate")
      : translate("{n} lances sem vencedor", { n: LONGEST / 2 });
    const line = "Ninguém passou. Tente de novo (sem perder coração).";
    const { cards } = journey.scene;
    cards.bind(cards.open("chess-result", againCard(stop, run, "Empate!", line, false, reason)), {
      again: () => journey.fightAgain(),
      map: () => journey.showMap(),
    });
  }

  private resign(): void {
    const { scene } = this.journey;
    scene.cards.confirm(translate("Desistir desta batalha? Você perde 1 coração."), () => {
      if (scene.phase !== "play") return;
      this.finish();
      this.lost(true);
    });
  }
}
