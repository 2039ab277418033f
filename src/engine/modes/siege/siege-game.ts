// The domino siege's controller. It leads the player through map, shop and battles, gives the boss his turns, and
// stores what the player wins.
import type { ModeHost, PauseWay } from "../../contracts/mode";
import { CanvasGame } from "../../kit/canvas-game";
import type { CardActs, CardContent } from "../../kit/cards/card-layer";
import { NEEDS_POINTER } from "../../kit/pointer-texts";
import type { ComponentOf } from "../../level/components";
import { storageKey } from "../../platform/config";
import { StoredRecord } from "../../platform/stored-record";
import { translate } from "../../texts/translate";
import {
  afterWinCard,
  helpCard,
  introCard,
  lostCard,
  mapBar,
  roundCard,
  shopCard,
  wonCard,
} from "./cards/card-content";
import { MapKeys } from "./map-keys";
import { SiegeMoves } from "./moves";
import { BattlePlayback } from "./playback";
import { DominoSiegeBattle, type SiegeMove } from "./rules/battle";
import { isLastCastle, SIEGE_BOSS_COUNT } from "./rules/bosses";
import { genLevel, type SiegeMode } from "./rules/levels";
import {
  carryAgain,
  drawOffer,
  type SiegeOffer,
  siegeSaveCheck,
  spoilsOf,
  withBattle,
  withChoice,
  withPurchase,
} from "./rules/save";
import { SIEGE_MAX_CARRY, SIEGE_SPECIALS, type SpecialId } from "./rules/slabs";
import { HINTS, type SiegeChoices, SiegeControls } from "./siege-controls";
import type { SiegePhase, SiegeState } from "./siege-state";
import { SIEGE_SPEED } from "./switches";
import { TurnPhoneNote } from "./turn-phone-note";
import { mapYAt, SiegeLayout } from "./view/layout";
import { SIEGE_PICTURES } from "./view/pictures";
import { SiegeView } from "./view/siege-view";
import "./siege.css";

export const SIEGE_HOST = [
  "uiEl",
  "menuKeys",
  "keys",
  "device",
  "sfx",
  "toast",
  "achieve",
  "pause",
  "adBreak",
  "banner",
  "markDone",
] as const satisfies readonly (keyof ModeHost)[];

type SiegeHost = Pick<ModeHost, (typeof SIEGE_HOST)[number]>;

const LONGEST_STEP = 0.05;
const HIGHEST_RATIO = 3;
/** The number of open sieges in a level whose map is open from the start: all bosses twice. */
const TWO_LOOPS = 2 * SIEGE_BOSS_COUNT;

export const SIEGE_SAVE = new StoredRecord(storageKey("keepstone"), "earned", siegeSaveCheck);

export class DominoSiegeGame extends CanvasGame<SiegeHost> {
  readonly state: SiegeState;
  protected readonly controls: SiegeControls;

  private readonly layout = new SiegeLayout();
  private readonly playback: BattlePlayback;
  private readonly turns: SiegeMoves;
  private readonly mapKeys: MapKeys;
  private readonly view: SiegeView;
  private readonly bar = document.createElement("nav");
  private readonly turnPhoneNote: TurnPhoneNote;

  private mode: SiegeMode = "cerco";
  /** The number of the siege that is played. In a duel on the bridge, it tells which boss the player meets. */
  private cerco = 1;
  /** Special slabs for the next battle, in the order in which they are dealt. */
  private carry: SpecialId[] = [];
  /** How many sieges the level opens, whatever the player has won. This isn't stored. */
  private opened = 1;

  constructor(
    private readonly cfg: ComponentOf<"keepstone">,
    host: SiegeHost,
  ) {
    super(host, "kp", HIGHEST_RATIO, (name, act = "") => {
      // These two buttons have sounds of their own, for buying and for taking a slab.
      if (/^(buy|take)-/.test(act)) return;
      host.sfx(name === "ui_select" ? "kp_select" : name, {}, name);
    });
    this.state = this.makeState();
    this.playback = new BattlePlayback(host, this.layout);
    this.turns = new SiegeMoves(this.state, this.playback, host, cfg.bossDelay, (board) =>
      this.keepResult(board),
    );
    const choices: SiegeChoices = {
      pause: () => host.pause(),
      play: (move) => this.playMove(move),
      buyOrPass: () => this.buyOrPass(),
      openSiege: (siege) => this.showIntro(siege, "cerco"),
      tellLocked: () => host.toast(translate("Termine a fase anterior"), "#fff"),
      sound: (name, pitch = 1) => host.sfx(name, { pitch }),
    };
    this.controls = new SiegeControls(this.state, this.layout, host.keys, choices);
    this.mapKeys = new MapKeys(this.state, this.bar, host.menuKeys, host.keys, choices);
    this.view = new SiegeView(this.layer, this.layout, this.state, this.playback);
    this.turnPhoneNote = new TurnPhoneNote(this.layer.el, () => {
      if (this.state.phase === "intro") this.openMap(this.cerco);
      else host.pause();
    });
    this.buildBar();
    this.enter("cover");
  }

  private makeState(): SiegeState {
    const isMyTurn = () => this.turns.isMyTurn;
    const unlocked = () => Math.max(this.opened, SIEGE_SAVE.get().unlocked);
    return {
      phase: "cover",
      board: null,
      get save() {
        return SIEGE_SAVE.get();
      },
      get unlocked() {
        return unlocked();
      },
      mapY: 0,
      chosen: 0,
      hints: this.cfg.hints,
      time: 0,
      get myTurn() {
        return isMyTurn();
      },
      moves: [],
      playable: new Set(),
      sel: -1,
      pickN1: null,
      refusal: null,
      drag: null,
    };
  }

  private buildBar(): void {
    this.bar.className = "k-hud kp-bar";
    this.bar.addEventListener("click", (event) => {
      const act = (event.target as Element).closest<HTMLElement>("[data-act]")?.dataset.act;
      if (act) this.pressBar(act);
    });
    this.layer.hud.append(this.bar);
  }

  get pauseWay(): PauseWay | null {
    const { board } = this.state;
    if (!board || board.state === "won") return null;
    return { label: "Recomeçar fase", run: () => this.showIntro(this.cerco, this.mode) };
  }

  begin(): void {
    const { goldBonus, openMap, startCerco } = this.cfg;
    if (goldBonus > SIEGE_SAVE.get().gold)
      SIEGE_SAVE.change((save) => ({ ...save, gold: Math.max(save.gold, Math.floor(goldBonus)) }));
    this.opened = openMap ? TWO_LOOPS : 1;
    this.cerco = Math.max(1, Math.floor(startCerco) || this.state.unlocked);
    this.openMap(this.cerco);
  }

  idle(): void {
    this.state.board = null;
    this.enter("cover");
  }

  update(dt: number): void {
    if (this.layer.cards.open) {
      this.layer.cards.navigate(this.host.menuKeys);
      return;
    }
    const { board, phase } = this.state;
    if (phase === "map") this.mapKeys.read();
    if (phase !== "play" || !board) return;
    this.controls.readKeys();
    const step = Math.min(LONGEST_STEP, dt) * SIEGE_SPEED;
    if (this.playback.play(step)) return;
    if (board.state !== "play") this.finish(board);
    else if (board.roundOver) this.showRound(board);
    else this.turns.playMachine(board, step);
  }

  get celebrates(): boolean {
    return this.state.phase === "play" && !this.playback.idle;
  }

  protected get onTitle(): boolean {
    return this.state.phase === "cover";
  }

  protected get hints() {
    const device = this.host.device();
    const { moves, myTurn, phase } = this.state;
    if (phase !== "play" || device === "touch") return null;
    // On the panel beside the battle, the button that draws a slab takes the hints' room.
    if (this.layout.landscape && myTurn && moves.length === 0) return null;
    return device === "pad" ? NEEDS_POINTER : HINTS;
  }

  protected override translated(): void {
    this.renderBar();
    this.fit();
  }

  protected show(dt: number): void {
    const { layer, layout, playback, state } = this;
    if (layer.fit()) this.fit();
    playback.updateFx(dt * SIEGE_SPEED);
    state.time = playback.time;
    if (layout.width > 1) this.view.draw();
  }

  onAction(name: string): void {
    if (name === "hint") this.state.hints = !this.state.hints;
    else if (name === "map" && this.state.phase !== "cover") this.openMap();
  }

  // From phase to phase

  /** Starts that phase and shows its card. Without a card, an open one closes. */
  private enter(phase: SiegePhase, card: CardContent | null = null, acts: CardActs = {}): void {
    this.current.renew();
    this.controls.cancel();
    this.state.phase = phase;
    for (const name of ["cover", "map", "play"] as const) {
      this.layer.el.classList.toggle(`kp-${name}`, phase === name);
    }
    this.fit();
    this.showCard(card, acts);
  }

  private showCard(card: CardContent | null, acts: CardActs = {}): void {
    const { cards } = this.layer;
    if (card) cards.show(card, acts, `kp-card ${this.state.phase === "won" ? "k-rays" : ""}`);
    else if (cards.open) cards.hide();
  }

  /** Lays out the scene. It must be called when the window has changed, and between map and battle. */
  private fit(): void {
    this.layer.fit();
    const { board, phase } = this.state;
    this.view.fit(board !== null, phase !== "map" && phase !== "cover");
    const { hintRoom, landscape, turned } = this.layout;
    this.layer.el.classList.toggle("kp-landscape", landscape);
    for (const side of ["left", "top", "width"] as const)
      this.layer.el.style.setProperty(`--hint-${side}`, String(hintRoom[side]));
    this.turnPhoneNote.show(turned, phase === "intro");
  }

  // The map

  private openMap(siege = this.state.unlocked): void {
    this.state.board = null;
    this.state.mapY = mapYAt(siege);
    this.state.chosen = 0;
    this.enter("map");
    this.renderBar();
    // The smith's icon is cut from a picture that may still be loading.
    void SIEGE_PICTURES.load("npc_ferreiro").then(() => this.renderBar());
    const { endOwed, offers } = SIEGE_SAVE.get();
    if (offers.length > 0 || endOwed > 0) this.showWin();
  }

  private renderBar(): void {
    this.bar.innerHTML = mapBar().text;
  }

  private pressBar(act: string): void {
    if (this.state.phase !== "map" || this.layer.cards.open) return;
    this.host.sfx("kp_select");
    if (act === "pause") this.host.pause();
    else if (act === "shop") this.showShop();
    else if (act === "help") this.showCard(helpCard, { close: () => this.showCard(null) });
    else this.showIntro(Math.min(this.state.unlocked, SIEGE_BOSS_COUNT), "ponte");
  }

  private showShop(): void {
    const card = () => shopCard(SIEGE_SAVE.get());
    const buying = SIEGE_SPECIALS.map((kind) => [`buy-${kind}`, () => this.buy(kind)] as const);
    this.showCard(card, { ...Object.fromEntries(buying), close: () => this.showCard(null) });
  }

  private buy(kind: SpecialId): void {
    let bought = false;
    SIEGE_SAVE.change((save) => {
      const after = withPurchase(save, kind);
      bought = after !== save;
      return after;
    });
    this.host.sfx(bought ? "kp_buy" : "kp_deny");
    if (bought) this.host.achieve("kp_buy");
    this.layer.cards.redraw();
  }

  // Before a battle

  private showIntro(siege: number, mode: SiegeMode): void {
    this.cerco = siege;
    this.mode = mode;
    const level = genLevel(siege, mode);
    this.carry = carryAgain(SIEGE_SAVE.get(), this.carry);
    const choosing = SIEGE_SPECIALS.map((kind) => [`carry-${kind}`, () => this.toggleCarried(kind)] as const);
    this.enter("intro", () => introCard(level, SIEGE_SAVE.get(), this.carry), {
      ...Object.fromEntries(choosing),
      go: () => this.startBattle(),
      map: () => this.openMap(),
    });
  }

  private toggleCarried(kind: SpecialId): void {
    if (this.carry.includes(kind)) this.carry = this.carry.filter((other) => other !== kind);
    else if (this.carry.length < SIEGE_MAX_CARRY) this.carry = [...this.carry, kind];
    this.layer.cards.redraw();
  }

  private startBattle(): void {
    const seed = (Date.now() % 100000) + this.cerco;
    const board = new DominoSiegeBattle(genLevel(this.cerco, this.mode), this.carry, seed);
    this.state.board = board;
    this.enter("play");
    this.playback.start(board);
    this.turns.find(board);
  }

  // The battle

  /** Stores the result before it is shown: the player may leave before the castle has fallen. */
  private keepResult(board: DominoSiegeBattle): void {
    const { host } = this;
    const { mode, n } = board.spec;
    const slabs = drawOffer(board.rng);
    SIEGE_SAVE.change((save) => withBattle(save, board, slabs));
    if (board.state !== "won") return;
    if (mode === "ponte") {
      host.achieve("kp_duels");
      return;
    }
    host.achieve("kp_wins");
    host.achieve("kp_cerco", n, "max");
    if (spoilsOf(board).stars === 3) host.achieve("kp_3stars");
    if (isLastCastle(n)) host.markDone();
  }

  playMove(move: SiegeMove): void {
    this.turns.playMove(move);
  }

  /** Draws from the pile, or passes when it is empty. */
  buyOrPass(): void {
    this.turns.buyOrPass();
  }

  private showRound(board: DominoSiegeBattle): void {
    this.enter("round", () => roundCard(board), {
      next: () => {
        board.deal();
        this.enter("play");
        this.playback.newRound();
        this.turns.find(board);
      },
    });
  }

  // After the battle

  private finish(board: DominoSiegeBattle): void {
    if (board.state === "won") {
      this.enter("won");
      this.showWin();
    } else
      this.enter("lost", () => lostCard(board), {
        retry: () => this.after(this.host.adBreak, () => this.showIntro(this.cerco, this.mode)),
        map: () => this.after(this.host.adBreak, () => this.openMap()),
      });
  }

  /** Shows the next card after a win. A player who left before he had seen them all sees the rest when he comes back. */
  private showWin(): void {
    const { endOwed, offers } = SIEGE_SAVE.get();
    const offer = offers.at(-1);
    if (offer) this.showOffer(offer);
    else if (endOwed > 0) this.showEnd(endOwed);
    else this.showAfterWin();
  }

  private showOffer(offer: SiegeOffer): void {
    this.cerco = offer.siege;
    this.mode = offer.mode;
    const taking = offer.slabs.map((kind) => [`take-${kind}`, () => this.take(kind)] as const);
    this.showCard(() => wonCard(offer), Object.fromEntries(taking));
  }

  private take(kind: SpecialId): void {
    SIEGE_SAVE.change((save) => withChoice(save, kind));
    if (SIEGE_SAVE.get().endOwed === 0) this.host.sfx("kp_buy");
    this.showWin();
  }

  /** Tells that the kingdom is free. */
  private showEnd(siege: number): void {
    this.cerco = siege;
    this.mode = "cerco";
    SIEGE_SAVE.change((save) => ({ ...save, endOwed: 0 }));
    this.host.sfx("kp_win");
    this.showAfterWin();
  }

  private showAfterWin(): void {
    this.showCard(() => afterWinCard(this.cerco, this.mode, SIEGE_SAVE.get()), {
      next: () => this.after(this.host.adBreak, () => this.showIntro(this.cerco + 1, "cerco")),
      map: () => this.after(this.host.adBreak, () => this.openMap()),
    });
  }

  /** Lets this many seconds pass at once. Only page scripts for tests use it. */
  step(seconds: number) {
    for (let i = 0; i < seconds * 20; i++) {
      this.update(LONGEST_STEP / SIEGE_SPEED);
      this.playback.updateFx(LONGEST_STEP);
    }
    this.updateVisual(0, true, false);
    const { board, phase } = this.state;
    const card = this.layer.cards.el.textContent.slice(0, 200);
    return { phase, hp: board?.hp, round: board?.round, turn: board?.turn, card };
  }
}
