// Leads from card to card: what each choice of the player does, and what shows when the ship has gone down or won.
import { platform } from "../../platform/platform";
import { type CardChoices, PirateCards } from "./cards/pirate-cards";
import type { PirateHost } from "./pirate-host";
import {
  continueWithAd,
  continueWithBuoy,
  doubleCoins,
  finishRun,
  type RunResult,
  startRun,
} from "./rules/run";
import type { ShopItem } from "./rules/shop";
import type { PirateRun } from "./rules/state";
import type { Vault } from "./vault";

export class CardFlow implements CardChoices {
  readonly cards: PirateCards;
  /** Whether the mode runs, from `begin` to `idle`. */
  started = false;

  /** Whether an ad is open or about to open. Until it is over, no card answers. */
  private watching = false;
  /** The card from which the shop was opened. Leaving the shop leads back to it. */
  private shopFrom: "ready" | "results" = "ready";
  private result: RunResult = { value: 0, record: false };

  constructor(
    private readonly run: PirateRun,
    private readonly vault: Vault,
    private readonly host: PirateHost,
    /** Clears the sea for the next run. */
    private readonly reset: () => void,
  ) {
    this.cards = new PirateCards(host.uiEl, run, this, (name, fallback) => host.sfx(name, {}, fallback));
  }

  /** Whether the ship sails or sinks. Otherwise a card is open. */
  get underWay(): boolean {
    return this.run.phase === "play" || this.run.phase === "sinking";
  }

  begin(): void {
    this.started = true;
    if (this.underWay) return;
    this.reset();
    platform.gameplay(false);
    this.run.phase = "ready";
    this.cards.showReady();
    this.host.banner(true);
  }

  idle(): void {
    this.started = false;
    platform.gameplay(false);
    this.cards.hide();
    this.host.banner(false);
  }

  /** Moves over the open card by keys and gamepad. */
  navigate(): void {
    if (!this.watching) this.cards.navigate(this.host.menuKeys);
  }

  /** Call it when the ship has gone down. */
  afterSink(): void {
    platform.gameplay(false);
    const { run } = this;
    if (run.phase !== "sinking") return;
    if (run.save.buoys > 0) this.offer("buoy");
    else if (!run.adRevived && this.adReady) this.offer("ad");
    else this.showResults();
  }

  showResults(): void {
    platform.gameplay(false);
    this.result = finishRun(this.run);
    this.drawResults(this.run.runCoins > 0 && this.adReady);
    this.host.banner(true);
  }

  dispose(): void {
    this.started = false;
    this.cards.dispose();
  }

  // What the player chooses.

  pause(): void {
    this.host.pause();
  }

  play(): void {
    const { phase } = this.run;
    if (this.watching) return;
    if (phase === "ready" || (phase === "shop" && this.shopFrom === "ready")) this.start();
    else if (phase === "results" || phase === "shop") void this.playAgain();
  }

  openShop(): void {
    const { phase } = this.run;
    if (this.watching || (phase !== "ready" && phase !== "results")) return;
    platform.gameplay(false);
    this.shopFrom = phase;
    this.run.phase = "shop";
    this.cards.showShop(phase);
  }

  buy(item: ShopItem): boolean {
    if (!this.vault.buy(item)) {
      this.host.sfx("bw_deny", {}, "ui_select");
      return false;
    }
    this.host.sfx("bw_buy", {}, "bw_coin");
    if (item !== "buoy") this.host.achieve("bw_upgrades", 1);
    return true;
  }

  useBuoy(): void {
    if (this.run.phase !== "offer" || this.watching) return;
    // Another window may have used the life buoy meanwhile.
    this.vault.store();
    if (continueWithBuoy(this.run)) this.sailOn();
    else this.showResults();
  }

  async continueWithAd(): Promise<void> {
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

  refuse(): void {
    if (this.run.phase === "offer" && !this.watching) this.showResults();
  }

  async doubleCoins(): Promise<void> {
    if (this.watching || this.run.phase !== "results") return;
    if (await this.watch(() => this.host.rewarded())) doubleCoins(this.run);
    if (this.started) this.drawResults(false);
  }

  // What follows.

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

  private offer(by: "buoy" | "ad"): void {
    this.run.phase = "offer";
    this.cards.showOffer(by);
  }

  private drawResults(canDouble: boolean): void {
    this.cards.showResults({ ...this.result, won: this.run.survWon, canDouble });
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
}
