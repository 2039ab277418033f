// The banner at the bottom of the screen: follows the game's wish, and publishes the height it covers.
import type { AdPlugin } from "./ad-plugin";

/** Screens that follow one another each wish for the banner anew; it stays up in between. */
const HIDE_DELAY_MS = 600;

/** Keeps the layout clear of the bottom strip that an ad covers. */
function setAdBottom(height: number): void {
  const pixels = Math.max(0, Math.round(height));
  document.documentElement.style.setProperty("--ad-bottom", `${pixels}px`);
  window.dispatchEvent(new Event("resize"));
}

export class AdBanner {
  private plugin: AdPlugin | null = null;
  private wanted = false;
  private shown = false;
  private busy = false;
  private height = 0;
  private hideTimer: ReturnType<typeof setTimeout> | undefined;

  constructor(
    private readonly adId: string,
    private readonly isTesting: boolean,
  ) {}

  async start(plugin: AdPlugin): Promise<void> {
    await plugin.addListener("bannerAdSizeChanged", ({ height }) => {
      // The size may arrive before the show request settles.
      this.height = height;
      this.publishHeight();
    });
    await plugin.addListener("bannerAdFailedToLoad", () => setAdBottom(0));
    this.plugin = plugin;
    this.follow();
  }

  wish(on: boolean): void {
    this.wanted = on;
    this.follow();
  }

  private publishHeight(): void {
    setAdBottom(this.shown ? this.height : 0);
  }

  private follow(): void {
    clearTimeout(this.hideTimer);
    if (!this.plugin || this.busy || this.wanted === this.shown) return;
    if (this.wanted) this.show(this.plugin);
    else this.hideTimer = setTimeout(() => this.hide(), HIDE_DELAY_MS);
  }

  private async show(plugin: AdPlugin): Promise<void> {
    this.busy = true;
    try {
      await plugin.showBanner({
        adId: this.adId,
        isTesting: this.isTesting,
        adSize: "ADAPTIVE_BANNER",
        position: "BOTTOM_CENTER",
        margin: 0,
      });
      this.shown = true;
      this.publishHeight();
    } catch (error) {
      console.warn("[admob] banner", error);
    }
    this.busy = false;
    // The wish may have changed meanwhile. A failed banner waits for the next wish.
    if (this.shown) this.follow();
  }

  private hide(): void {
    this.plugin?.removeBanner().catch(() => {});
    this.shown = false;
    this.publishHeight();
  }
}
