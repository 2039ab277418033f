// The cards of a stop: who waits there, the shop, a rest, a choice, and a reward.
import "./stop-cards.css";
import type { CardHandlers } from "../../../kit/board/board-cards";
import { translate } from "../../../texts/translate";
import { offerCard, shopCard, stopCard } from "./cards";
import type { Journey, Visit } from "./journey";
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
    private readonly journey: Journey,
    private readonly visit: Visit,
    /** What the buttons do that lead to play on the board. */
    private readonly plays: CardHandlers,
  ) {}

  showStop(): void {
    const { journey } = this;
    const { run, stop } = this.visit;
    const { cards } = journey.scene;
    const last = run.stop === journey.total - 1;
    cards.bind(cards.open("chess-setup", stopCard(run, stop, last)), {
      ...this.plays,
      army: () => journey.showArmy(() => this.showStop()),
      shop: () => this.showShop(),
      rest: () => this.rest(),
      skip: () => journey.completeStop(),
      ...Object.fromEntries(
        stop.choices.map(({ effect }, i) => [`choice${i}`, () => this.takeEffect(effect)]),
      ),
    });
  }

  showOffer(offers: readonly JourneyOffer[]): void {
    const { journey } = this;
    const { cards } = journey.scene;
    const take = (offer: JourneyOffer) => () => {
      this.gain(offer);
      journey.scene.snd("chess_promote", "crystal");
      journey.completeStop();
    };
    cards.bind(cards.open("chess-setup", offerCard(offers)), {
      army: () => journey.showArmy(() => this.showOffer(offers)),
      none: () => journey.completeStop(),
      ...Object.fromEntries(offers.map((offer, i) => [`take${i}`, take(offer)])),
    });
  }

  private rest(): void {
    const { journey } = this;
    const { run } = this.visit;
    const before = run.hearts;
    healAll(run);
    giveHeart(run);
    journey.refreshMap();
    journey.scene.snd("chess_promote", "crystal");
    journey.host.toast(translate(run.hearts > before ? "Todos curados! ❤️ +1" : "Todos curados!"), GREEN);
    journey.completeStop();
  }

  private takeEffect(effect: string): void {
    const { host, scene } = this.journey;
    const result = applyEffect(this.visit.run, effect, Math.random);
    if (result === "poor") {
      host.toast(translate("Migalhas insuficientes"), RED);
      return;
    }
    if (result === "missing") {
      host.toast(translate("Você não tem as peças para trocar"), RED);
      return;
    }
    this.journey.refreshMap();
    if (result !== "leave") scene.snd("chess_promote", "crystal");
    if (typeof result === "object") {
      if ("gained" in result) {
        if (result.gained) this.journey.tellGain(result.gained);
      } else if ("won" in result)
        scene.banner.show(translate("Ganhou! +{n} 🍞", { n: result.won }), "", GREEN);
      else scene.banner.show(translate("Perdeu… −{n} 🍞", { n: result.lost }), "", RED);
    }
    this.journey.completeStop();
  }

  /** `goods` is given when the shop is already open: what it has shown so far. What was sold keeps its place, so that the
   * same press again buys nothing else. */
  private showShop(goods?: readonly JourneyOffer[]): void {
    const { journey } = this;
    const { run, stop } = this.visit;
    const { cards } = journey.scene;
    run.shop ??= rollShop(run, run.stop);
    journey.save();
    const stock = run.shop;
    const shown = goods ?? [...stock];
    const buy = (offer: JourneyOffer) => () => {
      const price = offerPrice(offer);
      if (run.crumbs < price || !stock.includes(offer)) return;
      run.crumbs -= price;
      this.gain(offer);
      stock.splice(stock.indexOf(offer), 1);
      journey.scene.snd("chess_promote", "crystal");
      this.showShop(shown);
    };
    const card = shopCard(stop, run, shown);
    if (goods) cards.redraw(card, ".jr-offers");
    const overlay = goods ? cards.overlay : cards.open("chess-setup", card);
    if (!overlay) return;
    cards.bind(overlay, {
      army: () => journey.showArmy(() => this.showShop()),
      on: () => journey.completeStop(),
      ...Object.fromEntries(shown.map((offer, i) => [`buy${i}`, buy(offer)])),
    });
  }

  private gain(offer: JourneyOffer): void {
    const { run } = this.visit;
    const { host } = this.journey;
    applyGain(run, offer);
    this.journey.refreshMap();
    this.journey.tellGain(offer);
    if (offer.kind === "unit") host.achieve("journey_recruits", 1);
    if (offer.kind === "cheese") host.achieve("journey_cheeses", run.cheeses.length, "max");
  }
}
