// Everything flat that lies over the sea: HUD, cards, banners and flying coins. It reads the run and hands the
// player's choices back.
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

/** What the player can choose. The game checks each choice again: a late second tap does nothing. */
export interface CardChoices {
  pause(): void;
  /** "JOGAR" and "Jogar de novo", on the cards and in the shop. */
  play(): void;
  /** From the ready card or the results. */
  openShop(): void;
  useBuoy(): void;
  continueWithAd(): void;
  /** "Não, obrigado" on the continue offer. */
  refuse(): void;
  doubleCoins(): void;
  /** False when the item is at its maximum or too dear, or has got another price in another window. */
  buy(item: ShopItem): boolean;
}

type CardName = "ready" | "offer" | "results" | "shop";

export class PirateCards {
  private readonly hud: Hud;
  private readonly fly = new FlyLayer(() => this.hud.bumpCoins());
  private readonly layer: CardLayer;
  private readonly undress: () => void;

  private language = getLanguage();
  /** Makes the open card's content as the run stands now. */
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
      // Buying has sounds of its own.
      if (name !== "ui_select") sound(name);
      else if (!act?.startsWith("buy-")) sound("bw_select", name);
    });
  }

  /** Over HUD and card; what follows things on the sea (speech bubbles, escort tags) is put in here too. */
  get flyLayer(): HTMLElement {
    return this.fly.el;
  }

  /** A new run begins: nothing of the last one flies on. */
  reset(): void {
    this.fly.reset();
  }

  /** A banner is up, or waits to be. */
  get announcing(): boolean {
    return this.fly.announcing;
  }

  /** Every frame; `visible` while neither the title nor another screen covers the game. Beside a card only the pause
   * button stays. */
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

  /** Every frame in which a card may be open. */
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

  /** Coins won at a place on the screen, in the overlay's own pixels; they fly to the counter. */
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

  /** The open card as things stand now. */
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
