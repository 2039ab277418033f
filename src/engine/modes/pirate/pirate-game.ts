// The pirate game's controller. It steps the run, tells picture, sound and cards what has happened in it, and leads
// from card to card.
import type { ModeController } from "../../contracts/mode";
import { makeRng } from "../../core/random";
import { HintLine } from "../../kit/hint-line";
import type { ComponentOf } from "../../level/components";
import { storageKey } from "../../platform/config";
import { platform } from "../../platform/platform";
import { StoredRecord } from "../../platform/stored-record";
import { type CardChoices, PirateCards } from "./cards/pirate-cards";
import { PirateControls } from "./pirate-controls";
import type { PirateHost } from "./pirate-host";
import {
  isSurvivor,
  PIRATE_DEFAULTS,
  type PirateConfig,
  pirateSaveCheck,
  pirateSaveKey,
  showsWin,
} from "./rules/config";
import { payDelayed, settleDelayed } from "./rules/delayed";
import type { PirateEvent } from "./rules/events";
import {
  continueWithAd,
  continueWithBuoy,
  countVoyage,
  createRun,
  doubleCoins,
  driftRun,
  finishRun,
  keepRecord,
  type RunResult,
  resetRun,
  startRun,
  stepRun,
} from "./rules/run";
import type { ShopItem } from "./rules/shop";
import type { PiratePhase, PirateRun } from "./rules/state";
import { crewScale, readSwitches } from "./switches";
import { Vault } from "./vault";
import { PirateView } from "./view/pirate-view";

const LONGEST_STEP = 0.05;
/** Seconds of play between two looks at whether something has to be stored. A device that fails tells nobody before, so
 * this is all that the player can lose. */
const STORE_EVERY = 4;

const save = (survivor: boolean) =>
  new StoredRecord(storageKey(pirateSaveKey(survivor)), "earned", pirateSaveCheck);
/** The saves of both variants. They are made when the file loads, so that erasing the progress also reaches the
 * variant that isn't being played. */
const SAVES = { run: save(false), survivor: save(true) };

export function hasWon(component: ComponentOf<"pirate">): boolean {
  const config = { ...PIRATE_DEFAULTS, ...component };
  const survivor = isSurvivor(config, readSwitches());
  return showsWin(SAVES[survivor ? "survivor" : "run"].get(), config, survivor);
}

export class PirateGame implements ModeController {
  readonly viewH = 20;
  readonly directRender = true;
  readonly settings = { actions: { left: null, right: null, forward: null, back: null, confirm: null } };
  /** True while a captain goes down, and until the banners about that are read. */
  celebrates = false;

  private readonly cfg: PirateConfig;
  private readonly vault: Vault;
  private readonly run: PirateRun;
  private readonly view: PirateView;
  private readonly cards: PirateCards;
  private readonly controls: PirateControls;
  private readonly hints: HintLine;
  private readonly listeners = new AbortController();

  /** Whether the mode runs, from `begin` to `idle`. */
  private started = false;
  /** Whether an ad is open or about to open. Until it is over, no card answers. */
  private watching = false;
  private menuOpen = false;
  private storeT = STORE_EVERY;
  private readonly gainPlace = { x: 0, y: 0 };
  private result: RunResult = { value: 0, record: false };

  constructor(
    component: ComponentOf<"pirate">,
    private readonly host: PirateHost,
  ) {
    this.cfg = { ...PIRATE_DEFAULTS, ...component };
    const switches = readSwitches();
    const survivor = isSurvivor(this.cfg, switches);
    this.vault = new Vault(SAVES[survivor ? "survivor" : "run"]);
    this.run = createRun(this.cfg, this.vault.save, switches, makeRng(Date.now()));

    this.cards = new PirateCards(host.uiEl, this.run, this.choices, (name, fallback) =>
      host.sfx(name, {}, fallback),
    );
    this.view = new PirateView(this.run, crewScale(this.cfg), {
      canvas: host.renderer.domElement,
      overlay: host.uiEl,
      labelLayer: this.cards.flyLayer,
    });
    this.hints = new HintLine(host.uiEl, "bw-hints", Number.POSITIVE_INFINITY);
    this.controls = new PirateControls(this.run, host, () => this.isOpen("play"));
    const { signal } = this.listeners;
    const turn = () => (document.hidden ? this.keepAll() : this.store());
    document.addEventListener("visibilitychange", turn, { signal });
    window.addEventListener("focus", () => this.store(), { signal });
    window.addEventListener("pagehide", () => this.keepAll(), { signal });
  }

  get root() {
    return this.view.root;
  }

  get look() {
    return this.view.look;
  }

  get focus() {
    return this.view.camera.focus;
  }

  get cam3d() {
    return this.view.camera.cam3d;
  }

  begin(): void {
    this.started = true;
    this.controls.letGo();
    if (this.underWay) return;
    this.reset();
    this.showReady();
  }

  leave(): void {
    const { run } = this;
    if (this.unfinished) finishRun(run);
    else settleDelayed(run);
    this.showEvents();
    this.keepAll();
  }

  idle(): void {
    this.started = false;
    platform.gameplay(false);
    this.cards.hide();
    this.view.hideSpeech();
    this.host.banner(false);
  }

  update(dt: number): void {
    if (!this.started) this.begin();
    if (!this.underWay) {
      if (!this.watching) this.cards.navigate(this.host.menuKeys);
      return;
    }
    this.controls.read();
    stepRun(this.run, Math.min(LONGEST_STEP, dt));
    this.storeT -= dt;
    if (this.storeT > 0) return;
    this.storeT = STORE_EVERY;
    keepRecord(this.run);
    if (this.vault.isBehind) this.store();
  }

  updateVisual(dt: number, active: boolean, menuOpen: boolean): void {
    const step = Math.min(LONGEST_STEP, dt);
    if (menuOpen !== this.menuOpen) this.onMenu(menuOpen);
    this.showEvents();
    if (!active || !this.underWay) driftRun(this.run, step);
    this.view.update(step, !this.started);
    const captainSinks = this.underWay && this.run.bossState === "dying";
    this.cards.update(this.started && active, this.underWay, !captainSinks);
    this.celebrates = captainSinks || (this.celebrates && this.cards.announcing);
    this.hints.update(step, this.host.device(), this.isOpen("ready") ? this.controls.hint : null);
  }

  dispose(): void {
    this.started = false;
    this.listeners.abort();
    this.controls.dispose();
    this.hints.dispose();
    this.view.dispose();
    this.cards.dispose();
  }

  /** Whether this phase shows, with neither the title nor another of the host's screens over it. */
  private isOpen(phase: PiratePhase): boolean {
    return this.started && !this.menuOpen && this.run.phase === phase;
  }

  private get underWay(): boolean {
    return this.run.phase === "play" || this.run.phase === "sinking";
  }

  /** Whether the run could still go on, even if only by a life buoy. */
  private get unfinished(): boolean {
    return this.underWay || this.run.phase === "offer";
  }

  /** Called when one of the host's screens opens or closes. */
  private onMenu(open: boolean): void {
    this.menuOpen = open;
    // Phones may close a paused game without notice.
    this.store();
    if (!open) this.cards.redraw();
  }

  /** Stores what the player has earned and spent, and takes over what other windows have stored. */
  private store(): void {
    if (this.unfinished) keepRecord(this.run);
    // The open card must show the new prices.
    if (this.vault.store()) this.cards.redraw();
  }

  /** Stores everything, since the page may be closed in a moment. */
  private keepAll(): void {
    payDelayed(this.run);
    if (this.unfinished) countVoyage(this.run);
    this.showEvents();
    this.store();
  }

  private reset(): void {
    resetRun(this.run);
    this.view.reset();
    this.cards.reset();
  }

  private readonly choices: CardChoices = {
    pause: () => this.host.pause(),
    play: () => this.play(),
    openShop: () => this.openShop(),
    useBuoy: () => {
      if (this.run.phase !== "offer" || this.watching) return;
      // Another window may have used the life buoy meanwhile.
      this.store();
      if (continueWithBuoy(this.run)) this.sailOn();
      else this.showResults();
    },
    continueWithAd: () => void this.continueWithAd(),
    refuse: () => {
      if (this.run.phase === "offer" && !this.watching) this.showResults();
    },
    doubleCoins: () => void this.doubleCoins(),
    buy: (item) => this.buy(item),
  };

  private showReady(): void {
    platform.gameplay(false);
    this.run.phase = "ready";
    this.cards.showReady();
    this.host.banner(true);
  }

  /** The card from which the shop was opened. Leaving the shop leads back to it. */
  private shopFrom: "ready" | "results" = "ready";

  private openShop(): void {
    const { phase } = this.run;
    if (this.watching || (phase !== "ready" && phase !== "results")) return;
    platform.gameplay(false);
    this.shopFrom = phase;
    this.run.phase = "shop";
    this.cards.showShop(phase);
  }

  private play(): void {
    const { phase } = this.run;
    if (this.watching) return;
    if (phase === "ready" || (phase === "shop" && this.shopFrom === "ready")) this.start();
    else if (phase === "results" || phase === "shop") void this.playAgain();
  }

  private start(): void {
    startRun(this.run);
    this.host.banner(false);
    this.sailOn();
  }

  private async playAgain(): Promise<void> {
    this.cards.hide();
    await this.watch(() => this.host.adBreak());
    if (!this.started) return;
    this.reset();
    this.start();
  }

  /** Starts the run or continues it. */
  private sailOn(): void {
    platform.gameplay(true);
    this.cards.hide();
  }

  private afterSink(): void {
    platform.gameplay(false);
    const { run } = this;
    if (run.phase !== "sinking") return;
    if (run.save.buoys > 0) this.offer("buoy");
    else if (!run.adRevived && this.adReady) this.offer("ad");
    else this.showResults();
  }

  private offer(by: "buoy" | "ad"): void {
    this.run.phase = "offer";
    this.cards.showOffer(by);
  }

  private async continueWithAd(): Promise<void> {
    if (this.watching || this.run.phase !== "offer") return;
    const earned = await this.watch(() => this.host.rewarded());
    if (!this.started) return;
    if (earned) {
      continueWithAd(this.run);
      this.sailOn();
    } else {
      this.showResults();
    }
  }

  private showResults(): void {
    platform.gameplay(false);
    this.result = finishRun(this.run);
    this.drawResults(this.run.runCoins > 0 && this.adReady);
    this.host.banner(true);
  }

  private drawResults(canDouble: boolean): void {
    this.cards.showResults({ ...this.result, won: this.run.survWon, canDouble });
  }

  private async doubleCoins(): Promise<void> {
    if (this.watching || this.run.phase !== "results") return;
    if (await this.watch(() => this.host.rewarded())) doubleCoins(this.run);
    if (this.started) this.drawResults(false);
  }

  private get adReady(): boolean {
    return this.host.adsAllowed && this.host.rewardReady();
  }

  /** Waits for an ad. An ad that fails gives undefined, and the player earns nothing. */
  private async watch<T>(ad: () => Promise<T>): Promise<T | undefined> {
    this.watching = true;
    try {
      return await ad();
    } catch {
      return undefined;
    } finally {
      this.watching = false;
    }
  }

  private buy(item: ShopItem): boolean {
    if (!this.vault.buy(item)) {
      this.host.sfx("bw_deny", {}, "ui_select");
      return false;
    }
    this.host.sfx("bw_buy", {}, "bw_coin");
    if (item !== "buoy") this.host.achieve("bw_upgrades", 1);
    return true;
  }

  /** Shows the events of this frame. Answers can add further events, which show in the same frame. */
  private showEvents(): void {
    const { events } = this.run;
    for (const event of events.list) {
      this.view.show(event);
      this.answer(event);
    }
    events.clear();
  }

  /** What an event changes besides the picture. */
  private answer(event: PirateEvent): void {
    const { host } = this;
    switch (event.type) {
      case "sound":
        host.sfx(event.name, { pitch: event.pitch, vol: event.volume }, event.fallback || undefined);
        break;
      case "gain":
        this.view.placeOnScreen(event.x, event.z, this.gainPlace);
        this.cards.gain(event.amount, this.gainPlace.x, this.gainPlace.y);
        break;
      case "achieve":
        // The run along the lane has no end, so its first sunk captain counts as completing the level.
        if (event.counter === "bw_boss" && !this.run.survivor && this.run.bossesRun === 1) host.markDone();
        host.achieve(event.counter, event.amount, event.how);
        break;
      case "banner":
        this.cards.banner(event.text, event.name, event.count);
        break;
      case "save":
        this.store();
        break;
      case "sunk":
        this.afterSink();
        break;
      case "won":
        host.sfx("bw_win");
        host.markDone();
        this.showResults();
        break;
    }
  }
}
