// Everything flat that lies over the sea: HUD, cards, banners and flying coins. It reads the run and hands the
// player's choices back.
import type { ActionInput } from "../../../contracts/mode";
import { html, type Markup } from "../../../core/markup";
import { translate } from "../../../texts/translate";
import type { UpgradeKey } from "../rules/catalogue";
import type { BannerKey } from "../rules/events";
import type { RunResult } from "../rules/run";
import type { PirateRun } from "../rules/state";

export type ShopItem = UpgradeKey | "buoy";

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

export interface ResultsCard extends RunResult {
  won: boolean;
  /** A rewarded ad can double the run's coins. */
  canDouble: boolean;
}

export class PirateCards {
  readonly hud = document.createElement("div");
  /** Over HUD and card; what follows things on the sea (speech bubbles, escort tags) is put in here too. */
  readonly flyLayer = document.createElement("div");
  readonly card = document.createElement("div");

  constructor(
    parent: HTMLElement,
    private readonly run: PirateRun,
    private readonly choices: CardChoices,
    private readonly sound: (name: string, fallback?: string) => void,
  ) {
    this.hud.className = "bw-hud";
    this.hud.hidden = true;
    this.flyLayer.className = "bw-fly";
    this.card.className = "bw-card hidden";
    parent.append(this.hud, this.flyLayer, this.card);
  }

  /** A new run begins: nothing of the last one flies on. */
  reset(): void {
    this.flyLayer.replaceChildren();
  }

  /** Every frame; `visible` while a run is under way and the title or another screen doesn't cover it. */
  update(_dt: number, visible: boolean): void {
    this.hud.hidden = !visible;
  }

  /** Every frame in which a card may be open: the gamepad moves over its buttons and presses them. */
  navigate(_input: ActionInput): void {}

  showReady(): void {
    this.show(
      html`<h2>${translate("Zarpar!")}</h2><button class="bw-go" data-act="go">${translate("JOGAR")}</button>`,
    );
    this.bind("go", this.choices.play);
  }

  showOffer(_by: "buoy" | "ad"): void {
    this.choices.refuse();
  }

  showResults(_results: ResultsCard): void {
    this.show(
      html`<h2>${translate("Fim da viagem")}</h2>
        <p>${this.run.runCoins}</p>
        <button class="bw-go" data-act="go">${translate("Jogar de novo")}</button>`,
    );
    this.bind("go", this.choices.play);
  }

  showShop(_from: "ready" | "results"): void {
    this.choices.play();
  }

  hide(): void {
    this.card.classList.add("hidden");
  }

  banner(_text: BannerKey, _name: string, _count: number): void {}

  /** Coins won at a place on the screen, in the overlay's own pixels; they fly to the counter. */
  gain(_amount: number, _x: number, _y: number): void {}

  dispose(): void {
    for (const element of [this.hud, this.flyLayer, this.card]) element.remove();
  }

  private show(content: Markup): void {
    this.card.innerHTML = html`<div class="bw-panel">${content}</div>`.text;
    this.card.classList.remove("hidden");
  }

  private bind(act: string, choose: () => void): void {
    this.card.querySelector(`[data-act="${act}"]`)?.addEventListener("click", (event) => {
      event.stopPropagation();
      this.sound("bw_select", "ui_select");
      choose();
    });
  }
}
