// What passes by over HUD and cards: banners, and coins on their way to the counter.
import type { Markup } from "../../../core/markup";

const BANNER_MS = 2600;
/** So long a banner stands at least when others wait; a long text takes longer to read. */
const SHORT_BANNER_MS = 1100;
const LONG_BANNER_MS = 2100;
const LONG_BANNER = 16;
const FLIGHT_MS = 620;
const LANDS_AFTER_MS = 560;
const MOST_IN_FLIGHT = 40;
const MEASURED_FOR_MS = 500;

/** In the overlay's own pixels. */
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
  /** What follows things on the sea (speech bubbles, escort tags) is put in here too. */
  readonly el = document.createElement("div");
  private readonly banners = document.createElement("div");
  private readonly waiting: { readonly key: string; readonly text: Markup }[] = [];
  /** Of the banner on show: when it has been read, and when its time is over. */
  private readAt = 0;
  private endsAt = 0;
  private readonly flights: Flight[] = [];
  /** They are in the vault already, but not yet for the player's eyes. */
  coinsInFlight = 0;
  private counter: Place = { x: 0, y: 0 };
  private measuredAt = Number.NEGATIVE_INFINITY;
  private readonly calm = window.matchMedia("(prefers-reduced-motion: reduce)");

  /** `onLanding` is told of each coin that reached the counter. */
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

  /** They come one at a time; `key` names the text for the style sheet. */
  banner(key: string, text: Markup): void {
    this.waiting.push({ key, text });
  }

  /** A banner is up, or waits to be. */
  get announcing(): boolean {
    return this.waiting.length > 0 || this.banners.childElementCount > 0;
  }

  /** No coin flies when too many do already, or when the player wants little motion. */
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

  /** Every frame; banners wait unless they are allowed. The coins are in the order of their landing. */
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

  /** Measuring makes the page lay itself out, and a chest pays out twenty times a second. */
  private counterPlace(target: HTMLElement): Place {
    const now = performance.now();
    if (now - this.measuredAt > MEASURED_FOR_MS) {
      this.counter = this.middleOf(target);
      this.measuredAt = now;
    }
    return this.counter;
  }

  /** Browsers disagree on whether the overlay's zoom is in a measured box, so the layer itself is the measure. */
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
