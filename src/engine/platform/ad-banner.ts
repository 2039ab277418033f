// The ad banner at the bottom of the screen. It appears while the game wants it, and tells the page's styles how high
// it is.
import type { AdPlugin } from "./ad-plugin";

/** Milliseconds that the banner stays after the last screen with a banner closed, so that it doesn't flicker between
 * two such screens. */
const HIDE_DELAY_MS = 600;

/** Tells the styles how many pixels at the bottom are covered by the ad. */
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
      // The size may arrive before the request to show the banner has ended.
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
    // The game may have changed its wish while the request ran. After a failure, the banner is tried again at the
    // next wish.
    if (this.shown) this.follow();
  }

  private hide(): void {
    this.plugin?.removeBanner().catch(() => {});
    this.shown = false;
    this.publishHeight();
  }
}
