// What moves over HUD and cards: banners, and coins on their way to the counter.
import type { Markup } from "../../../core/markup";

const BANNER_MS = 2600;
/** Milliseconds that a banner stays at least when others wait. Longer texts stay longer. */
const SHORT_BANNER_MS = 1100;
const LONG_BANNER_MS = 2100;
const LONG_BANNER = 16;
const FLIGHT_MS = 620;
const LANDS_AFTER_MS = 560;
const MOST_IN_FLIGHT = 40;
const MEASURED_FOR_MS = 500;

/** A place in the overlay's own pixels. */
interface Place {
  readonly x: number;
  readonly y: number;
}

interface Flight {
  readonly coin: HTMLElement;
  readonly amount: number;
  readonly landsAt: number;
}

export class FlyLayer {
  /** The layer's element. The view puts speech bubbles and escorts' tags into it, too. */
  readonly el = document.createElement("div");
  private readonly banners = document.createElement("div");
  private readonly waiting: { readonly key: string; readonly text: Markup }[] = [];
  /** Times at which the current banner has been read, and at which it ends. */
  private readAt = 0;
  private endsAt = 0;
  private readonly flights: Flight[] = [];
  /** Coins that fly to the counter. The player owns them already, but the counter doesn't show them yet. */
  coinsInFlight = 0;
  private counter: Place = { x: 0, y: 0 };
  private measuredAt = Number.NEGATIVE_INFINITY;
  private readonly calm = window.matchMedia("(prefers-reduced-motion: reduce)");

  /** `onLanding` is called for each coin that reaches the counter. */
  constructor(private readonly onLanding: () => void) {
    this.el.className = "bw-fly";
    this.banners.className = "bw-banners";
    this.banners.setAttribute("role", "status");
    this.reset();
  }

  reset(): void {
    this.flights.length = 0;
    this.coinsInFlight = 0;
    this.waiting.length = 0;
    this.readAt = 0;
    this.banners.replaceChildren();
    this.el.replaceChildren(this.banners);
  }

  /** Shows a banner after those that wait. `key` names the banner for the style sheet. */
  banner(key: string, text: Markup): void {
    this.waiting.push({ key, text });
  }

  /** Whether a banner shows or waits. */
  get announcing(): boolean {
    return this.waiting.length > 0 || this.banners.childElementCount > 0;
  }

  /** Lets a coin fly to the counter. None flies when many do already, or when the player wants little motion. */
  launch(amount: number, from: Place, target: HTMLElement): void {
    if (this.flights.length > MOST_IN_FLIGHT || this.calm.matches) return;
    const to = this.counterPlace(target);
    const x = to.x - from.x;
    const y = to.y - from.y;
    const swing = 70 * (Math.random() - 0.5);
    const coin = document.createElement("i");
    coin.className = "k-coin bw-flycoin";
    coin.style.left = `${from.x}px`;
    coin.style.top = `${from.y}px`;
    coin.animate(
      [
        { transform: "scale(0.9)", opacity: 1 },
        { transform: `translate(${0.35 * x + swing}px, ${0.35 * y - 46}px) scale(1.15)`, offset: 0.4 },
        { transform: `translate(${x}px, ${y}px) scale(0.6)`, opacity: 0.95 },
      ],
      { duration: FLIGHT_MS, easing: "cubic-bezier(.35,.1,.45,1)", fill: "forwards" },
    );
    this.el.append(coin);
    this.flights.push({ coin, amount, landsAt: performance.now() + LANDS_AFTER_MS });
    this.coinsInFlight += amount;
  }

  /** Moves coins and banners. Call it in every frame. Waiting banners need `bannersAllowed`. Coins are stored in the
   * order in which they land. */
  update(bannersAllowed: boolean): void {
    if (this.flights.length === 0 && !this.announcing) return;
    const now = performance.now();
    const next = bannersAllowed && this.waiting.length > 0;
    if (this.announcing && now >= (next ? this.readAt : this.endsAt)) {
      this.banners.replaceChildren();
      if (next) this.showBanner(this.waiting.shift()!, now);
    }
    while (this.flights.length > 0 && now >= this.flights[0].landsAt) {
      const { coin, amount } = this.flights.shift()!;
      coin.remove();
      this.coinsInFlight -= amount;
      this.onLanding();
    }
  }

  private showBanner({ key, text }: { key: string; text: Markup }, now: number): void {
    const banner = document.createElement("div");
    banner.className = "bw-banner";
    banner.dataset.text = key;
    banner.innerHTML = text.text;
    const long = banner.textContent.length > LONG_BANNER;
    banner.classList.toggle("long", long);
    this.banners.append(banner);
    this.readAt = now + (long ? LONG_BANNER_MS : SHORT_BANNER_MS);
    this.endsAt = now + BANNER_MS;
  }

  /** Where the counter is. Measuring makes the page compute its layout, and a chest pays twenty times a second, so the
   * place is measured rarely. */
  private counterPlace(target: HTMLElement): Place {
    const now = performance.now();
    if (now - this.measuredAt > MEASURED_FOR_MS) {
      this.counter = this.middleOf(target);
      this.measuredAt = now;
    }
    return this.counter;
  }

  /** The middle of an element. Browsers differ in whether a measured box contains the overlay's zoom, so it is
   * compared with the layer's own box. */
  private middleOf(target: HTMLElement): Place {
    const layer = this.el.getBoundingClientRect();
    const box = target.getBoundingClientRect();
    const scale = this.el.offsetWidth / layer.width;
    return {
      x: (box.left + box.width / 2 - layer.left) * scale,
      y: (box.top + box.height / 2 - layer.top) * scale,
    };
  }
}
