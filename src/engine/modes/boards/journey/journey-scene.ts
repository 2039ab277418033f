// The chess journey: a hero walks round the board from stop to stop, with an army that he keeps.
import type { PauseWay } from "../../../contracts/mode";
import type { BoardView } from "../../../kit/board/board-camera";
import { recordBoardResult } from "../../../kit/board/board-stats";
import { translate } from "../../../texts/translate";
import { BoardGame } from "../board-game";
import type { BoardsConfig, BoardsHost } from "../boards-host";
import { VariantBoard } from "../rules/variant";
import { type DarkKing, VariantBoardView } from "../variant/variant-board-view";
import { BattlePlay } from "./battle-play";
import { armyCard, endCard, homeCard, noJourneyCard } from "./cards";
import { GainNote } from "./gain-note";
import { mapHud } from "./hud";
import type { Journey, Visit } from "./journey";
import {
  beginRun,
  closeRun,
  isNewest,
  JOURNEY_DATA,
  JOURNEY_META,
  JOURNEY_RUN,
  loadRun,
  reachStop,
  recordWonRun,
  saveRun,
} from "./records";
import { heroOf, JOURNEY_HEROES } from "./rules/catalogue";
import { isBattle, type JourneyFile } from "./rules/journey-file";
import type { JourneyRun } from "./rules/run";
import { StopCards } from "./stop-cards";
import { puzzleOf, StopPuzzle } from "./stop-puzzle";
import { TrailMap } from "./trail-map";

/** The view of the map: how near the camera comes, and the least width that it shows. */
const MAP_VIEW = { height: 10, width: 8.2 };
/** How long the name of a region that the hero enters stands alone in the picture. */
const REGION_SECONDS = 1.2;
const NO_JOURNEY: JourneyFile = { title: "", regions: [], stops: [] };

export class JourneyScene extends BoardGame {
  readonly view = new VariantBoardView(this.cfg, this.scene, {
    ready: () => this.onBoard?.ready() === true && this.view.board.turn > 0,
    play: (move) => this.onBoard?.play(move),
    take: (square) => this.battle?.take(square) ?? false,
    takes: (square) => this.battle?.takes(square) ?? false,
    extraMarks: () => this.battle?.extraMarks(),
    badgeOf: (square, piece) => this.battle?.badgeOf(square, piece),
  });
  private readonly data = JOURNEY_DATA ?? NO_JOURNEY;
  private readonly map = new TrailMap(this.data, this.view.pieces);
  /** The run in progress; null without one. */
  private run: JourneyRun | null = null;
  private place: "home" | "map" | "walk" | "board" = "home";
  /** The stored run and records that the open home card shows. */
  private told: readonly unknown[] | null = null;
  /** The battle or puzzle on the board; null while there is none. */
  private onBoard: BattlePlay | StopPuzzle | null = null;
  /** Whether the map was already open in the last frame, with no key held. */
  private rested = false;
  private readonly gains = new GainNote(this.host.uiEl);
  private readonly journey: Journey;

  constructor(cfg: BoardsConfig, host: BoardsHost) {
    super(cfg, host);
    this.pointing = this.view.pointing;
    const seconds = () => this.matchTime;
    this.journey = {
      host,
      scene: this.scene,
      view: this.view,
      total: this.data.stops.length,
      get seconds() {
        return seconds();
      },
      save: () => this.save(),
      faceBoard: (...position) => this.faceBoard(...position),
      afterAd: (then) => this.afterAd(then),
      fightAgain: () => this.fight(true),
      showMap: () => this.showMap(),
      refreshMap: () => this.refreshMap(),
      showArmy: (back) => this.showArmy(back),
      tellGain: (gain) => this.gains.show(gain),
      completeStop: () => this.completeStop(),
      countWonRun: () => this.countWonRun(),
      showRunEnd: () => this.showRunEnd(),
    };
  }

  protected override get moving(): boolean {
    return this.view.busy;
  }

  /** The pause menu offers to give up what is played on the board. There is nothing to begin again. */
  override get pauseWay(): PauseWay | null {
    const { onBoard, run } = this;
    if (!onBoard || this.battle?.isWon || run?.offer || this.scene.phase !== "play") return null;
    return { label: "Desistir", run: () => onBoard.useTool("resign") };
  }

  override update(dt: number): void {
    if (this.overtaken) this.giveWay();
    else if (this.told && this.toldChanged()) this.showStart();
    else super.update(dt);
  }

  override updateVisual(dt: number, active: boolean, uiOpen: boolean): void {
    // Another window may have continued or erased the run while a battle waited for its result.
    if (this.overtaken) this.beginAnew();
    super.updateVisual(dt, active, uiOpen);
  }

  override idle(): void {
    super.idle();
    // A battle that was left must not show anything over the title.
    this.beginAnew();
    this.place = "home";
    this.run = null;
    this.gains.drop();
    this.map.clear();
  }

  /** A hero who is on his way to a stop doesn't arrive there any more. */
  override leave(): void {
    super.leave();
    this.save();
    if (this.place !== "walk") return;
    this.place = "map";
    this.refreshMap();
  }

  override dispose(): void {
    this.gains.drop();
    this.map.dispose();
    super.dispose();
    this.view.dispose();
  }

  protected override obey(): void {
    if (this.place === "board" && this.scene.phase === "play") this.view.refreshMarks();
  }

  protected override visual(dt: number): void {
    this.view.update(dt);
    if (this.onTrail) this.map.follow(dt);
  }

  /** On the map, a key or the pad lets the hero walk on. A key that is held since a card was open doesn't count. */
  protected override tick(dt: number): void {
    super.tick(dt);
    if (this.run?.seconds !== undefined) this.run.seconds += dt;
    const { input } = this.host;
    const onMap = this.place === "map" && !this.cards.overlay && !this.scene.tools.open;
    if (onMap && this.rested && input.hit("confirm")) this.advance();
    this.rested = onMap && !input.held("confirm");
  }

  protected override get framing(): BoardView {
    const { figures, ...view } = super.framing;
    if (this.onTrail)
      return { ...view, height: Math.min(view.height, MAP_VIEW.height), width: MAP_VIEW.width };
    // The camera shows a boss from head to foot.
    const { scale = 1 } = this.view.darkKing;
    return { ...view, figures: figures && figures * scale };
  }

  private get onTrail(): boolean {
    return this.place === "map" || this.place === "walk";
  }

  private get battle(): BattlePlay | null {
    return this.onBoard instanceof BattlePlay ? this.onBoard : null;
  }

  private get visit(): Visit | null {
    const { run } = this;
    const stop = run && this.data.stops[run.stop];
    return stop ? { run, stop } : null;
  }

  private save(): void {
    if (this.run) saveRun(this.run);
  }

  /** Whether another window has continued the run, or the player has erased it. */
  private get overtaken(): boolean {
    return this.run !== null && !isNewest(this.run);
  }

  private giveWay(): void {
    this.showStart();
    // A player who has erased his progress needs no notice.
    if (JOURNEY_META.get().runs > 0)
      this.host.toast(translate("A jornada seguiu em outra janela"), "#ffe27a");
  }

  // Home.

  protected override showStart(): void {
    this.beginAnew();
    this.place = "home";
    this.run = null;
    this.clearBoard();
    this.hideHud();
    this.lookAtBoard();
    if (!JOURNEY_DATA) {
      const { games, menu } = this.ways;
      this.cards.bind(this.cards.open("chess-setup", noJourneyCard()), { games: games ?? menu });
      return;
    }
    const stored = loadRun();
    if (stored?.over) {
      this.run = stored;
      this.showRunEnd();
      return;
    }
    this.told = [JOURNEY_RUN.get(), JOURNEY_META.get()];
    const begin = (id: string) => () => {
      if (!stored) this.startRun(id);
      else {
        this.cards.confirm(translate("Começar de novo? A jornada atual será perdida."), () =>
          this.startRun(id),
        );
      }
    };
    this.cards.bind(this.cards.open("chess-setup", homeCard(this.data, stored, JOURNEY_META.get())), {
      ...this.ways,
      awards: () => this.host.achievements(),
      continue: () =>
        this.ifStillTold(() => {
          this.run = stored;
          if (stored?.battle && this.visit && isBattle(this.visit.stop)) this.fight(false);
          else this.showMap();
        }),
      ...Object.fromEntries(Object.keys(JOURNEY_HEROES).map((id) => [`hero:${id}`, begin(id)])),
    });
  }

  private toldChanged(): boolean {
    return this.told?.[0] !== JOURNEY_RUN.get() || this.told[1] !== JOURNEY_META.get();
  }

  /** Continues only if the home card still shows what is stored, since it may have been open for a long time. */
  private ifStillTold(then: () => void): void {
    JOURNEY_RUN.lookAgain();
    JOURNEY_META.lookAgain();
    if (this.toldChanged()) this.showStart();
    else then();
  }

  private startRun(hero: string): void {
    this.ifStillTold(() => {
      this.run = beginRun(hero);
      this.host.achieve("journey_runs", 1);
      this.showMap();
      const [region] = this.data.regions;
      const place = translate("Parada {n} de {total}", { n: 1, total: this.data.stops.length });
      if (!region) return;
      this.scene.after(0.6, () => this.scene.banner.show(`${region.icon} ${translate(region.name)}`, place));
    });
  }

  // The map.

  private showMap(): void {
    const { run } = this;
    if (!run) return;
    this.beginAnew();
    this.clearBoard();
    this.place = "map";
    this.showHud();
    this.scene.phase = "map";
    this.refreshMap();
    this.map.show(run);
    if (run.over) this.showRunEnd();
    else if (run.offer) this.stopCards()?.showOffer(run.offer);
  }

  private refreshMap(): void {
    if (this.run) this.scene.writeHud(mapHud(this.run, this.data));
  }

  protected override beginAnew(): void {
    super.beginAnew();
    this.told = null;
  }

  private clearBoard(): void {
    this.onBoard = null;
    this.map.clear();
    this.view.show(new VariantBoard());
    this.view.pieces.clearMarks();
  }

  private lookAtBoard(): void {
    this.scene.camera.lookAt.copy(this.view.pieces.squares.center);
  }

  protected override useTool(name: string): void {
    if (name === "army" && this.place !== "walk") this.showArmy(() => this.cards.close());
    else if (this.place === "board") this.onBoard?.useTool(name);
    else if (this.place !== "map") return;
    else if (name === "go") this.advance();
    else if (name === "home") this.showStart();
  }

  private advance(): void {
    const { visit } = this;
    if (!visit) return;
    const { run } = visit;
    this.place = "walk";
    const go = this.hud.querySelector<HTMLButtonElement>('[data-a="go"]');
    if (go) go.disabled = true;
    this.map.walk(run.stop, () => {
      if (this.place !== "walk") return;
      this.gains.drop();
      this.scene.after(this.announceRegion(run.stop) ? REGION_SECONDS : 0, () => {
        this.place = "map";
        this.scene.banner.drop();
        this.stopCards()?.showStop();
      });
    });
  }

  /** Shows the name of the stop's region if the hero has just entered it. Returns whether it does. */
  private announceRegion(stop: number): boolean {
    const { regions, stops } = this.data;
    const { region } = stops[stop];
    const { icon = "", name = "" } = regions[region] ?? {};
    const entered = name !== "" && stops[stop - 1]?.region !== region;
    if (entered) this.scene.banner.show(`${icon} ${translate(name)}`);
    return entered;
  }

  // Stops.

  private stopCards(): StopCards | null {
    return (
      this.visit &&
      new StopCards(this.journey, this.visit, {
        fight: () => this.afterAd(() => this.fight(false)),
        puzzle: () => this.solve(),
      })
    );
  }

  private fight(again: boolean): void {
    if (!this.visit) return;
    this.matchTime = this.visit.run.battle?.seconds ?? 0;
    const battle = new BattlePlay(this.journey, this.visit, again);
    this.onBoard = battle;
    battle.begin();
  }

  private solve(): void {
    const { visit } = this;
    if (!visit) return;
    const puzzle = puzzleOf(visit.run);
    if (!puzzle) {
      this.completeStop();
      return;
    }
    const task = new StopPuzzle(this.journey, visit, puzzle);
    this.onBoard = task;
    task.begin();
  }

  private faceBoard(position: VariantBoard, darkKing?: DarkKing, fog?: boolean): void {
    this.beginAnew();
    this.map.clear();
    this.place = "board";
    this.view.show(position, darkKing, fog);
    this.lookAtBoard();
    this.showHud();
    this.view.pieces.aimBehind(1);
    const { visit } = this;
    if (visit) this.view.pieces.rivals.show(heroOf(visit.run.hero).sheet, visit.stop.sheet, visit.stop.tint);
  }

  private completeStop(): void {
    const { run } = this;
    if (!run) return;
    this.cards.close();
    this.map.open(run.stop);
    run.stop++;
    delete run.shop;
    delete run.offer;
    delete run.tries;
    const { length } = this.data.stops;
    if (run.stop >= length) {
      run.over = "win";
      this.countWonRun();
    } else reachStop(run.stop);
    this.save();
    // The hero walks on once the figure before him has left.
    this.place = "walk";
    this.scene.after(run.over ? 0.6 : 0.7, () =>
      this.map.enter(run.stop, () => {
        if (this.place === "walk") this.showMap();
      }),
    );
  }

  private showArmy(back: () => void): void {
    if (this.run) this.cards.bind(this.cards.open("chess-setup", armyCard(this.run)), { back });
  }

  /** Shows how the run has ended, and forgets it. */
  private showRunEnd(): void {
    const { run } = this;
    if (!run?.over) return;
    const won = run.over === "win";
    // Runs that an older build has ended aren't counted yet.
    if (won) this.countWonRun();
    if (closeRun(run) && !won) recordBoardResult("journey", "loss");
    this.run = null;
    if (won) this.scene.snd("chess_win", "checkpoint");
    this.cards.bind(this.openResult(endCard(run, this.data.stops.length), won ? "won" : "lost"), {
      ...this.ways,
      new: () => this.showStart(),
    });
  }

  private countWonRun(): void {
    const { run } = this;
    if (!run || !recordWonRun(run, this.data.stops.length)) return;
    this.host.achieve("journey_wins", 1);
    this.host.markDone();
    if (run.heartsLost === 0) this.host.achieve("journey_perfect", 1);
  }
}
