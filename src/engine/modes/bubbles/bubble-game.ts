// The bubble shooter's controller. It leads from the map into levels and back, lets shots fly, and shows, sounds and
// counts what they did.
import type { ModeHost, PauseWay } from "../../contracts/mode";
import { clamp } from "../../core/maths";
import { CanvasGame } from "../../kit/canvas-game";
import type { CardActs, CardContent } from "../../kit/cards/card-layer";
import type { ComponentOf } from "../../level/components";
import { storageKey } from "../../platform/config";
import { StoredRecord } from "../../platform/stored-record";
import { translate } from "../../texts/translate";
import { BubbleControls, HINTS } from "./bubble-controls";
import { introCard, lostCard, offerCard, wonCard } from "./cards/card-content";
import { BubbleHud } from "./cards/hud";
import { BubbleBoard, type BubbleShotResult, FEW_SHOTS } from "./rules/board";
import { FIELD_WIDTH, type Point } from "./rules/field";
import { BubbleFlight, muzzle } from "./rules/flight";
import { genLevel } from "./rules/levels";
import { bubbleLossesCheck, bubbleSaveCheck, dealSeed, withWin } from "./rules/save";
import { type BubblePhase, type BubbleState, isOpen } from "./rules/state";
import { BubbleView } from "./view/bubble-view";
import { CLEARING } from "./view/effects";
import "./bubbles.css";

export const BUBBLE_HOST = [
  "uiEl",
  "menuKeys",
  "keys",
  "device",
  "sfx",
  "achieve",
  "pause",
  "adBreak",
  "rewardReady",
  "rewarded",
  "banner",
  "markDone",
] as const satisfies readonly (keyof ModeHost)[];

type BubbleHost = Pick<ModeHost, (typeof BUBBLE_HOST)[number]>;

const LONGEST_STEP = 0.05;
const HIGHEST_RATIO = 3;
/** The speed of a shot, in field units a second. */
const SHOT_SPEED = 300;
const NEXT_SHOT_AFTER = 0.12;
const FINISH_AFTER = 1.1;
const BUBBLE_EXTRA_SHOTS = 5;
const BIG_CATCH = 8;

const CARD_LOOKS: Partial<Record<BubblePhase, string>> = { won: "k-rays", lost: "k-lost" };

/** Half the width of the text that appears over a locked level, in map units. It keeps the text inside the window. */
const LOCKED_TEXT = 76;

export const BUBBLE_SAVE = new StoredRecord("fizzlewick.save", "earned", bubbleSaveCheck);
const LOSSES = new StoredRecord(storageKey("bubbles.losses"), "earned", bubbleLossesCheck);

export class BubbleGame extends CanvasGame<BubbleHost> {
  readonly state: BubbleState;
  protected readonly controls: BubbleControls;

  private readonly view: BubbleView;
  private readonly hud: BubbleHud;

  /** Seconds since the last shot has landed. */
  private phaseT = 0;
  private extraUsed = false;
  private warned = false;
  /** Whether the current try is counted among the losses. */
  private counted = false;
  /** The level up to which the map is open without a win. It isn't stored. */
  private opened = 1;

  constructor(
    private readonly cfg: ComponentOf<"bubbleshooter">,
    host: BubbleHost,
  ) {
    super(host, "bb", HIGHEST_RATIO, (name) => host.sfx(name === "ui_select" ? "bb_select" : name, {}, name));
    const unlocked = () => Math.max(this.opened, BUBBLE_SAVE.get().unlocked);
    this.state = {
      phase: "cover",
      level: 1,
      board: null,
      fly: null,
      ang: 0,
      aimGuide: cfg.aimGuide,
      openMap: cfg.openMap,
      get unlocked() {
        return unlocked();
      },
      get save() {
        return BUBBLE_SAVE.get();
      },
    };
    this.hud = new BubbleHud(this.state, () => host.pause());
    this.layer.hud.append(this.hud.el);
    this.view = new BubbleView(this.layer, this.state, this.hud.el);
    this.controls = new BubbleControls(this.state, this.view, host.keys, {
      isActive: () => this.active,
      shoot: () => this.shoot(),
      swap: () => this.state.board?.swap(),
      tapMap: (level) => this.tapMap(level),
      sound: (name, vol) => host.sfx(name, { vol }),
    });
    this.enter("cover");
  }

  /** The pause menu offers the level's first card, from which the player can also reach the map. */
  get pauseWay(): PauseWay | null {
    const { level, phase } = this.state;
    return phase === "map" ? null : { label: "Recomeçar fase", run: () => this.startLevel(level) };
  }

  begin(): void {
    const { startLevel, openMap } = this.cfg;
    this.state.board = null;
    this.state.level = Math.max(1, Math.floor(startLevel) || BUBBLE_SAVE.get().unlocked);
    this.opened = openMap ? this.state.level : 1;
    this.openMap();
  }

  idle(): void {
    Object.assign(this.state, { board: null, fly: null });
    this.enter("cover");
  }

  update(dt: number): void {
    const step = Math.min(LONGEST_STEP, dt);
    if (this.layer.cards.open) {
      this.layer.cards.navigate(this.host.menuKeys);
      return;
    }
    this.phaseT += step;
    this.controls.update(step);
    const { phase, board } = this.state;
    if (phase === "fly") this.flight(step);
    else if (phase === "settle" && board) {
      if (board.state !== "play") {
        if (this.phaseT > FINISH_AFTER) this.finish(board);
      } else if (this.phaseT > NEXT_SHOT_AFTER) this.enter("aim");
    }
  }

  get celebrates(): boolean {
    return this.state.phase === "settle" && this.state.board?.state === "won";
  }

  protected get onTitle(): boolean {
    return this.state.phase === "cover";
  }

  protected get hints() {
    const { phase } = this.state;
    return phase === "aim" || phase === "fly" || phase === "settle" ? HINTS : null;
  }

  protected override translated(): void {
    this.hud.render();
    this.view.renew();
  }

  protected show(dt: number): void {
    const { controls, state, view } = this;
    view.update(dt);
    view.draw(state.aimGuide && (controls.aiming || controls.pointer !== null));
  }

  onAction(name: string): void {
    if (name === "hint") this.state.aimGuide = !this.state.aimGuide;
    else if (name === "map" && this.state.phase !== "cover") this.openMap();
  }

  // Phases.

  /** Begins a phase and shows its card. A phase without a card closes the last one. */
  private enter(phase: BubblePhase, card: CardContent | null = null, acts: CardActs = {}): void {
    const { el, cards } = this.layer;
    this.current.renew();
    this.state.phase = phase;
    if (phase === "cover" || phase === "map" || phase === "intro") {
      el.classList.remove("bb-cover", "bb-map", "bb-play");
      el.classList.add(phase === "intro" ? "bb-play" : `bb-${phase}`);
      this.view.renew();
    }
    if (card) cards.show(card, acts, `bb-card ${CARD_LOOKS[phase] ?? ""}`);
    else if (cards.open) cards.hide();
    this.hud.render();
  }

  private openMap(): void {
    const { state, view } = this;
    state.fly = null;
    view.effects.clear();
    this.enter("map");
    view.map.open(state.openMap ? state.level : state.unlocked);
  }

  private tapMap(level: number | null): void {
    if (level === null) return;
    if (isOpen(this.state, level)) {
      this.host.sfx("bb_select");
      this.startLevel(level);
      return;
    }
    this.host.sfx("bb_bounce", { vol: 0.5 });
    const { effects, map } = this.view;
    const x = clamp(map.nodeX(level), LOCKED_TEXT, map.width - LOCKED_TEXT);
    effects.float(x, map.nodeY(level) - 14, translate("Termine a fase anterior"), "#fff");
  }

  private startLevel(level: number): void {
    const { state } = this;
    const spec = genLevel(level);
    const board = new BubbleBoard(spec, dealSeed(spec.seed, LOSSES.get()[level]));
    const bonus = Math.floor(this.cfg.shotBonus);
    board.shots += bonus;
    board.shotsMax += bonus;
    Object.assign(state, { level, board, fly: null, ang: 0 });
    this.extraUsed = this.warned = this.counted = false;
    this.controls.cancel();
    this.view.effects.clear();
    const boost = this.host.rewardReady();
    this.enter("intro", () => introCard(board, boost), {
      go: () => this.enter("aim"),
      boost: () => this.watchFor((paid) => this.boost(board, paid)),
      map: () => this.openMap(),
    });
  }

  private shoot(): void {
    const { board, phase, ang } = this.state;
    if (phase !== "aim" || board?.state !== "play") return;
    this.countTry();
    const { x, y } = muzzle(ang);
    const { effects } = this.view;
    this.state.fly = new BubbleFlight(board.trace(x, y, ang), board.queue[0]);
    this.enter("fly");
    effects.recoil = 1;
    effects.burst(x, y, "#ffffff", 5, 40);
    this.host.sfx("bb_shoot", { pitch: 0.95 + 0.1 * Math.random() });
  }

  private flight(dt: number): void {
    const { fly, board } = this.state;
    if (!fly || !board) return;
    fly.t += dt;
    if (!fly.fly(SHOT_SPEED * this.cfg.shotSpeed * dt, this.bounce)) return;
    this.state.fly = null;
    try {
      this.land(board, board.resolve(fly.end.x, fly.end.y));
    } finally {
      // The game goes on, and a win is stored, even if the landing fails to show.
      this.settle(board);
    }
  }

  private readonly bounce = ({ x, y }: Point): void => {
    this.host.sfx("bb_bounce", { vol: 0.5 });
    this.view.effects.burst(x, y, "#ffffff", 3, 25);
  };

  private land(board: BubbleBoard, shot: BubbleShotResult): void {
    this.view.effects.land(shot);
    this.soundLanding(shot);
    this.countLanding(board, shot);
    if (!this.warned && board.state === "play" && board.shots <= FEW_SHOTS) {
      this.warned = true;
      const text = translate("Só mais {n} tiros!", { n: board.shots });
      this.view.effects.float(FIELD_WIDTH / 2, 60, text, "#ff9a8a", true);
    }
  }

  /** Gives the player time to see what has happened. A win is stored at once, since he may leave meanwhile. */
  private settle(board: BubbleBoard): void {
    this.phaseT = 0;
    if (board.state === "won") this.keepWin(board);
    this.enter("settle");
  }

  private soundLanding({ events, popped, dropped, rowAdded }: BubbleShotResult): void {
    const { host } = this;
    host.sfx("bb_land", { vol: 0.7 });
    for (const { type } of events) {
      if (type === "crack") host.sfx("bb_crack");
      else if (type === "free") host.sfx("bb_free");
    }
    if (popped > 0) host.sfx("bb_pop", { pitch: 1 + Math.min(0.5, 0.04 * popped) });
    if (dropped > 0) host.sfx("bb_drop");
    if (popped + dropped >= BIG_CATCH) host.sfx("bb_combo");
    if (rowAdded) host.sfx("bb_row");
  }

  private countLanding({ score }: BubbleBoard, { events, popped, dropped }: BubbleShotResult): void {
    const { host } = this;
    const freed = events.filter(({ type }) => type === "free").length;
    if (freed > 0) host.achieve("bb_rats", freed);
    if (popped > 0) host.achieve("bb_pop", popped);
    if (popped + dropped >= BIG_CATCH) host.achieve("bb_combo", popped + dropped, "max");
    if (score > 0) host.achieve("bb_score", score, "max");
  }

  private finish(board: BubbleBoard): void {
    if (board.state === "won") this.showWin(board);
    else if (!this.extraUsed && this.host.rewardReady()) this.offer(board);
    else this.lose(board, true);
  }

  private keepWin(board: BubbleBoard): void {
    const { host, state } = this;
    const { level } = state;
    const stars = board.stars();
    const win = { level, stars, score: board.paidScore, unlocked: Math.max(state.unlocked, level + 1) };
    BUBBLE_SAVE.change((save) => withWin(save, win));
    LOSSES.change(({ [level]: _, ...others }) => others);
    host.achieve("bb_wins", 1);
    host.achieve("bb_level", level, "max");
    if (stars === 3) host.achieve("bb_3stars", 1);
    if (board.spec.boss) {
      host.achieve("bb_boss", 1);
      host.markDone();
    }
  }

  private showWin(board: BubbleBoard): void {
    const { state } = this;
    const { level } = state;
    board.payForShots();
    this.host.sfx("bb_win");
    this.enter("won", () => wonCard(board, board.stars(), state.save), {
      next: () => this.after(this.host.adBreak, () => this.startLevel(level + 1)),
      again: () => this.after(this.host.adBreak, () => this.startLevel(level)),
      map: () =>
        this.after(this.host.adBreak, () => {
          state.level = Math.min(level + 1, state.unlocked);
          this.openMap();
        }),
    });
  }

  private offer(board: BubbleBoard): void {
    this.host.sfx("bb_lose");
    this.enter("offer", () => offerCard(board, BUBBLE_EXTRA_SHOTS), {
      shots: () => this.watchFor((paid) => (paid ? this.rescue(board) : this.lose(board, false))),
      giveup: () => this.lose(board, true),
    });
  }

  /** Counts the current try as lost until it is won, since the player may give it up at any moment. */
  private countTry(): void {
    if (this.counted) return;
    this.counted = true;
    const { level } = this.state;
    LOSSES.change((losses) => ({ ...losses, [level]: (losses[level] ?? 0) + 1 }));
  }

  private lose(board: BubbleBoard, withSound: boolean): void {
    const { level } = this.state;
    if (withSound) this.host.sfx("bb_lose");
    this.enter("lost", () => lostCard(board), {
      retry: () => this.after(this.host.adBreak, () => this.startLevel(level)),
      map: () => this.after(this.host.adBreak, () => this.openMap()),
    });
  }

  // Ads.

  /** Shows a rewarded ad and counts it. `paid` tells whether the player has earned the reward. */
  private watchFor(then: (paid: boolean) => void): void {
    this.watch(this.host.rewarded, (paid) => {
      if (paid) {
        this.host.sfx("bb_star");
        this.host.achieve("bb_ads", 1);
      }
      then(paid);
    });
  }

  /** Begins the level. If the player has earned it, the first two shots are a bomb and a rainbow. */
  private boost(board: BubbleBoard, paid: boolean): void {
    if (paid) board.queue = [{ t: "bomb" }, { t: "rainbow" }, ...board.queue.slice(2)];
    this.enter("aim");
  }

  /** Goes on with a lost level: the player gets more shots, and the lowest rows are removed. */
  private rescue(board: BubbleBoard): void {
    const { effects } = this.view;
    this.extraUsed = true;
    effects.showEvents(board.rescue(BUBBLE_EXTRA_SHOTS), CLEARING);
    const text = translate("+{n} tiros!", { n: BUBBLE_EXTRA_SHOTS });
    effects.float(FIELD_WIDTH / 2, 80, text, "#9cff8a", true);
    // Removing the rows may have reached the last goal, so the game checks again whether the level is over.
    this.settle(board);
  }
}
