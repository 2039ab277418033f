// Everything flat that lies over the sea: HUD, cards, banners and flying coins. It reads the run and hands the
// player's choices back.
import type { ActionInput } from "../../../contracts/mode";
import { html, type Markup } from "../../../core/markup";
import { getLanguage } from "../../../texts/translate";
import type { BannerKey } from "../rules/events";
import type { PirateRun } from "../rules/state";
import { wearTheme } from "../theme/theme";
import { BANNERS } from "./banners";
import { offerCard, type ResultsCard, readyCard, resultsCard, type ShopItem, shopCard } from "./card-content";
import { CardSelection } from "./card-selection";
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
  /** False when the item is at its maximum or too dear. */
  buy(item: ShopItem): boolean;
}

type CardName = "ready" | "offer" | "results" | "shop";

export class PirateCards {
  readonly card = document.createElement("div");
  private readonly hud: Hud;
  private readonly fly = new FlyLayer(() => this.hud.bumpCoins());
  private readonly selection: CardSelection;
  private readonly undress: () => void;

  private language = getLanguage();
  /** Makes the open card's content as the run stands now. */
  private content: (() => Markup) | null = null;

  constructor(
    parent: HTMLElement,
    private readonly run: PirateRun,
    private readonly choices: CardChoices,
    private readonly sound: (name: string, fallback?: string) => void,
  ) {
    this.undress = wearTheme(run.survivor);
    this.hud = new Hud(run);
    this.hud.el.addEventListener("click", (event) => {
      if ((event.target as Element).closest('[data-act="pause"]')) choices.pause();
    });
    this.card.className = "bw-card hidden";
    this.card.setAttribute("role", "dialog");
    this.card.addEventListener("click", (event) => this.onClick(event));
    this.selection = new CardSelection(this.card, () => sound("ui_move"));
    parent.append(this.hud.el, this.fly.el, this.card);
  }

  /** Over HUD and card; what follows things on the sea (speech bubbles, escort tags) is put in here too. */
  get flyLayer(): HTMLElement {
    return this.fly.el;
  }

  /** A new run begins: nothing of the last one flies on. */
  reset(): void {
    this.fly.reset();
  }

  /** Every frame; `visible` while a run is under way and the title or another screen doesn't cover it. */
  update(visible: boolean): void {
    if (this.language !== getLanguage()) {
      this.language = getLanguage();
      this.hud.build();
      this.draw();
    }
    this.fly.update();
    if (this.hud.el.hidden === visible) this.hud.el.hidden = !visible;
    if (visible) this.hud.update(this.run.save.coins - this.fly.coinsInFlight);
  }

  /** Every frame in which a card may be open. */
  navigate(input: ActionInput): void {
    if (this.content) this.selection.navigate(input);
  }

  showReady(): void {
    this.open("ready", () => readyCard(this.run));
  }

  showOffer(by: "buoy" | "ad"): void {
    this.open("offer", () => offerCard(this.run, by));
  }

  showResults(results: ResultsCard): void {
    this.open("results", () => resultsCard(this.run, results));
    this.card.classList.toggle("bw-rays", results.record || results.won);
  }

  showShop(from: "ready" | "results"): void {
    this.open("shop", () => shopCard(this.run, from));
  }

  hide(): void {
    this.content = null;
    this.card.classList.add("hidden");
    this.card.replaceChildren();
  }

  banner(text: BannerKey, name: string, count: number): void {
    this.fly.banner(BANNERS[text](name, count));
  }

  /** Coins won at a place on the screen, in the overlay's own pixels; they fly to the counter. */
  gain(amount: number, x: number, y: number): void {
    if (!this.hud.el.hidden) this.fly.launch(amount, { x, y }, this.hud.coinIcon);
  }

  dispose(): void {
    for (const element of [this.hud.el, this.fly.el, this.card]) element.remove();
    this.undress();
  }

  private open(name: CardName, content: () => Markup): void {
    // The entrance plays when a card opens, not when it is drawn again.
    const entering = this.content === null || this.card.dataset.card !== name;
    this.card.className = entering ? "bw-card enter" : "bw-card";
    this.card.dataset.card = name;
    this.content = content;
    this.draw(entering);
  }

  private draw(entering = false): void {
    if (!this.content) return;
    const { card, selection } = this;
    const act = entering ? undefined : selection.act;
    const scrolled = entering ? 0 : (card.querySelector(".bw-ups")?.scrollTop ?? 0);
    card.innerHTML = html`<div class="bw-panel">${this.content()}</div>`.text;
    card.setAttribute("aria-label", card.querySelector("h2")?.textContent?.trim() ?? "");
    card.querySelector(".bw-ups")?.scrollTo(0, scrolled);
    selection.open(act);
  }

  private readonly acts: Readonly<Record<string, () => void>> = {
    go: () => this.choices.play(),
    again: () => this.choices.play(),
    back: () => this.choices.play(),
    shop: () => this.choices.openShop(),
    buoy: () => this.choices.useBuoy(),
    revive: () => this.choices.continueWithAd(),
    no: () => this.choices.refuse(),
    double: () => this.choices.doubleCoins(),
  };

  private onClick(event: MouseEvent): void {
    event.stopPropagation();
    const act = (event.target as Element).closest<HTMLElement>("[data-act]")?.dataset.act;
    if (!act) return;
    if (act.startsWith("buy-")) {
      // Buying has sounds of its own.
      if (this.choices.buy(act.slice("buy-".length) as ShopItem)) this.draw();
      return;
    }
    this.sound("bw_select", "ui_select");
    this.acts[act]?.();
  }
}
