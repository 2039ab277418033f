// The cards of a stop: who waits there, the shop, a rest, a choice, and a reward.
import "./stop-cards.css";
import type { CardHandlers } from "../../../kit/board/board-cards";
import { translate } from "../../../texts/translate";
import { offerCard, shopCard, stopCard } from "./cards";
import type { JourneyDoor, Stage } from "./journey-door";
import {
  applyEffect,
  applyGain,
  giveHeart,
  healAll,
  type JourneyOffer,
  offerPrice,
  rollShop,
} from "./rules/run";

const GREEN = "#5fe08a";
const RED = "#ff6b6b";

export class StopCards {
  constructor(
    private readonly door: JourneyDoor,
    private readonly stage: Stage,
    /** What the buttons do that lead to play on the board. */
    private readonly plays: CardHandlers,
  ) {}

  showStop(): void {
    const { door } = this;
    const { run, stop } = this.stage;
    const { cards } = door.scene;
    const last = run.stop === door.total - 1;
    cards.bind(cards.open("chess-setup", stopCard(run, stop, last)), {
      ...this.plays,
      army: () => door.showArmy(() => this.showStop()),
      shop: () => this.showShop(),
      rest: () => this.rest(),
      skip: () => door.completeStop(),
      ...Object.fromEntries(
        stop.choices.map(({ effect }, i) => [`choice${i}`, () => this.takeEffect(effect)]),
      ),
    });
  }

  showOffer(offers: readonly JourneyOffer[]): void {
    const { door } = this;
    const { cards } = door.scene;
    const take = (offer: JourneyOffer) => () => {
      this.gain(offer);
      door.scene.snd("chess_promote", "crystal");
      door.completeStop();
    };
    cards.bind(cards.open("chess-setup", offerCard(offers)), {
      army: () => door.showArmy(() => this.showOffer(offers)),
      none: () => door.completeStop(),
      ...Object.fromEntries(offers.map((offer, i) => [`take${i}`, take(offer)])),
    });
  }

  private rest(): void {
    const { door } = this;
    const { run } = this.stage;
    const before = run.hearts;
    healAll(run);
    giveHeart(run);
    door.refreshMap();
    door.scene.snd("chess_promote", "crystal");
    door.host.toast(translate(run.hearts > before ? "Todos curados! ❤️ +1" : "Todos curados!"), GREEN);
    door.completeStop();
  }

  private takeEffect(effect: string): void {
    const { host, scene } = this.door;
    const result = applyEffect(this.stage.run, effect, Math.random);
    if (result === "poor") {
      host.toast(translate("Migalhas insuficientes"), RED);
      return;
    }
    if (result === "missing") {
      host.toast(translate("Você não tem as peças para trocar"), RED);
      return;
    }
    this.door.refreshMap();
    if (result !== "leave") scene.snd("chess_promote", "crystal");
    if (typeof result === "object") {
      if ("gained" in result) {
        if (result.gained) this.door.tellGain(result.gained);
      } else if ("won" in result)
        scene.banner.show(translate("Ganhou! +{n} 🍞", { n: result.won }), "", GREEN);
      else scene.banner.show(translate("Perdeu… −{n} 🍞", { n: result.lost }), "", RED);
    }
    this.door.completeStop();
  }

  /** `goods` is given when the shop is already open: what it has shown so far. What was sold keeps its place, so that the
   * same press again buys nothing else. */
  private showShop(goods?: readonly JourneyOffer[]): void {
    const { door } = this;
    const { run, stop } = this.stage;
    const { cards } = door.scene;
    run.shop ??= rollShop(run, run.stop);
    door.save();
    const stock = run.shop;
    const shown = goods ?? [...stock];
    const buy = (offer: JourneyOffer) => () => {
      const price = offerPrice(offer);
      if (run.crumbs < price || !stock.includes(offer)) return;
      run.crumbs -= price;
      this.gain(offer);
      stock.splice(stock.indexOf(offer), 1);
      door.scene.snd("chess_promote", "crystal");
      this.showShop(shown);
    };
    const card = shopCard(stop, run, shown);
    if (goods) cards.redraw(card, ".jr-offers");
    const overlay = goods ? cards.overlay : cards.open("chess-setup", card);
    if (!overlay) return;
    cards.bind(overlay, {
      army: () => door.showArmy(() => this.showShop()),
      on: () => door.completeStop(),
      ...Object.fromEntries(shown.map((offer, i) => [`buy${i}`, buy(offer)])),
    });
  }

  private gain(offer: JourneyOffer): void {
    const { run } = this.stage;
    const { host } = this.door;
    applyGain(run, offer);
    this.door.refreshMap();
    this.door.tellGain(offer);
    if (offer.kind === "unit") host.achieve("journey_recruits", 1);
    if (offer.kind === "cheese") host.achieve("journey_cheeses", run.cheeses.length, "max");
  }
}
