// Everything flat over the sea: HUD, cards, banners and flying coins. It reads the run, and reports what the player
// chooses.
import type { ActionInput } from "../../../contracts/mode";
import { html, type Markup } from "../../../core/markup";
import { type CardActs, CardLayer } from "../../../kit/cards/card-layer";
import { getLanguage } from "../../../texts/translate";
import type { BannerKey } from "../rules/events";
import { SHOP_ITEMS, type ShopItem } from "../rules/shop";
import type { PirateRun } from "../rules/state";
import { wearTheme } from "../theme/theme";
import { BANNERS } from "./banners";
import { offerCard, type ResultsCard, readyCard, resultsCard, shopCard } from "./card-content";
import { FlyLayer } from "./fly-layer";
import { Hud } from "./hud";
import "./hud.css";
import "./cards.css";

/** Called for what the player chooses. The game checks each choice again, so a late second press does nothing. */
export interface CardChoices {
  pause(): void;
  /** The player pressed "JOGAR" or "Jogar de novo", on a card or in the shop. */
  play(): void;
  /** The player opened the shop, from the ready card or the results. */
  openShop(): void;
  useBuoy(): void;
  continueWithAd(): void;
  /** The player pressed "Não, obrigado" on the offer to continue. */
  refuse(): void;
  doubleCoins(): void;
  /** Buys an item. False when it is at its maximum, too expensive, or has another price since another window bought
   * it. */
  buy(item: ShopItem): boolean;
}

type CardName = "ready" | "offer" | "results" | "shop";

export class PirateCards {
  private readonly hud: Hud;
  private readonly fly = new FlyLayer(() => this.hud.bumpCoins());
  private readonly layer: CardLayer;
  private readonly undress: () => void;

  private language = getLanguage();
  /** Writes the open card's content from what is true now. */
  private content: (() => Markup) | null = null;

  constructor(
    parent: HTMLElement,
    private readonly run: PirateRun,
    private readonly choices: CardChoices,
    sound: (name: string, fallback?: string) => void,
  ) {
    this.undress = wearTheme(run.survivor);
    this.hud = new Hud(run);
    this.hud.el.addEventListener("click", (event) => {
      if ((event.target as Element).closest('[data-act="pause"]')) choices.pause();
    });
    parent.append(this.hud.el, this.fly.el);
    this.layer = new CardLayer(parent, (name, act) => {
      // Buying plays its own sounds instead.
      if (name !== "ui_select") sound(name);
      else if (!act?.startsWith("buy-")) sound("bw_select", name);
    });
  }

  /** The layer over HUD and cards. The view puts speech bubbles and escorts' tags into it, too. */
  get flyLayer(): HTMLElement {
    return this.fly.el;
  }

  /** Call it when a new run begins. It removes banners and coins of the last one. */
  reset(): void {
    this.fly.reset();
  }

  /** Whether a banner shows or waits. */
  get announcing(): boolean {
    return this.fly.announcing;
  }

  /** Call it in every frame. `visible` is true while neither the title nor another screen covers the game. Beside a
   * card, only the pause button shows. */
  update(visible: boolean, underWay: boolean, bannersAllowed: boolean): void {
    if (this.language !== getLanguage()) {
      this.language = getLanguage();
      this.hud.build();
      this.redraw();
    }
    this.fly.update(bannersAllowed);
    if (this.hud.el.hidden === visible) this.hud.el.hidden = !visible;
    if (this.hud.resting === underWay) this.hud.resting = !underWay;
    if (visible && underWay) this.hud.update(this.run.save.coins - this.fly.coinsInFlight);
  }

  /** Moves over the open card by keys and gamepad. Call it in every frame in which a card may be open. */
  navigate(input: ActionInput): void {
    this.layer.navigate(input);
  }

  showReady(): void {
    this.open("ready", () => readyCard(this.run));
  }

  showOffer(by: "buoy" | "ad"): void {
    this.open("offer", () => offerCard(this.run, by));
  }

  showResults(results: ResultsCard): void {
    this.open("results", () => resultsCard(this.run, results), results.record || results.won ? "k-rays" : "");
  }

  showShop(from: "ready" | "results"): void {
    this.open("shop", () => shopCard(this.run, from));
  }

  hide(): void {
    this.content = null;
    this.layer.hide();
  }

  banner(text: BannerKey, name: string, count: number): void {
    this.fly.banner(text, BANNERS[text](name, count));
  }

  /** Lets coins fly from a place on the screen to the counter. The place is in the overlay's own pixels. */
  gain(amount: number, x: number, y: number): void {
    if (!this.hud.el.hidden && !this.hud.resting) this.fly.launch(amount, { x, y }, this.hud.coinIcon);
  }

  dispose(): void {
    this.hud.el.remove();
    this.fly.el.remove();
    this.layer.dispose();
    this.undress();
  }

  private open(name: CardName, content: () => Markup, classes = ""): void {
    this.content = content;
    this.layer.el.dataset.card = name;
    this.layer.show(panel(content), this.acts, classes);
  }

  /** Writes the open card again with what is true now. */
  redraw(): void {
    if (this.content) this.layer.redraw(panel(this.content));
  }

  private readonly acts: CardActs = {
    go: () => this.choices.play(),
    again: () => this.choices.play(),
    back: () => this.choices.play(),
    shop: () => this.choices.openShop(),
    buoy: () => this.choices.useBuoy(),
    revive: () => this.choices.continueWithAd(),
    no: () => this.choices.refuse(),
    double: () => this.choices.doubleCoins(),
    ...Object.fromEntries(SHOP_ITEMS.map((item) => [`buy-${item}`, () => this.buy(item)])),
  };

  private buy(item: ShopItem): void {
    this.choices.buy(item);
    this.redraw();
  }
}

function panel(content: () => Markup): Markup {
  return html`<div class="k-panel">${content()}</div>`;
}
