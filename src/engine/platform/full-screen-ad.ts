// One kind of full-screen ad. It is loaded in advance, and the game pauses while it shows.
import type { AdEvent, AdPlugin } from "./ad-plugin";
import type { AdPauseHooks } from "./adapter";

interface AdKind {
  readonly prepare: "prepareInterstitial" | "prepareRewardVideoAd";
  readonly show: "showInterstitial" | "showRewardVideoAd";
  readonly shown: AdEvent;
  readonly dismissed: AdEvent;
  readonly failed: AdEvent;
  readonly earned?: AdEvent;
  readonly noneYet: string;
  /** Milliseconds until a failed load is tried again. Without it, a failed load isn't repeated. */
  readonly retryMs?: number;
}

export const INTERSTITIAL: AdKind = {
  prepare: "prepareInterstitial",
  show: "showInterstitial",
  shown: "interstitialAdShowed",
  dismissed: "interstitialAdDismissed",
  failed: "interstitialAdFailedToShow",
  noneYet: "[admob] sem anúncio agora",
};

export const REWARDED: AdKind = {
  prepare: "prepareRewardVideoAd",
  show: "showRewardVideoAd",
  shown: "onRewardedVideoAdShowed",
  dismissed: "onRewardedVideoAdDismissed",
  failed: "onRewardedVideoAdFailedToShow",
  earned: "onRewardedVideoAdReward",
  noneYet: "[admob] sem premiado agora",
  retryMs: 30_000,
};

/** Milliseconds after which an ad that hasn't appeared is given up, so that the game needn't wait for its end. */
const OPENING_LIMIT_MS = 10_000;
/** Milliseconds for which a closed ad waits for its reward. Some networks report it only after the end. */
const LATE_REWARD_MS = 1000;

export class FullScreenAd {
  ready = false;

  constructor(
    private readonly plugin: AdPlugin,
    private readonly kind: AdKind,
    private readonly adId: string,
    private readonly isTesting: boolean,
  ) {}

  async prepare(): Promise<void> {
    this.ready = false;
    try {
      await this.plugin[this.kind.prepare]({ adId: this.adId, isTesting: this.isTesting });
      this.ready = true;
    } catch (error) {
      console.warn(this.kind.noneYet, error);
      if (this.kind.retryMs) setTimeout(() => this.prepare(), this.kind.retryMs);
    }
  }

  /** Resolves when the ad is over: to true when the player earned a reward. The next ad is loading by then. */
  show(hooks: AdPauseHooks): Promise<boolean> {
    const { plugin, kind } = this;
    this.ready = false;
    return new Promise((resolve) => {
      let earned = false;
      const over = new AbortController();
      const end = () => {
        if (over.signal.aborted) return;
        over.abort();
        clearTimeout(opening);
        for (const handle of handles) handle.then((listener) => listener.remove()).catch(() => {});
        this.prepare();
        resolve(earned);
        // If this fails, the player still gets his reward or his next level.
        hooks.resume();
      };
      const opening = setTimeout(end, OPENING_LIMIT_MS);
      let closed = false;
      const close = () => {
        closed = true;
        if (earned || !kind.earned) end();
        else setTimeout(end, LATE_REWARD_MS);
      };
      const reward = () => {
        earned = true;
        if (closed) end();
      };
      const opened = () => {
        clearTimeout(opening);
        // The ad covers the page. A press that reaches the page proves that the ad is gone, even if it never reported
        // its end.
        window.addEventListener("pointerdown", close, { signal: over.signal });
      };
      const listen = async (event: AdEvent, tell: () => void) => plugin.addListener(event, tell);
      const handles = [listen(kind.shown, opened), listen(kind.dismissed, close), listen(kind.failed, end)];
      if (kind.earned) handles.push(listen(kind.earned, reward));
      // If a listener can't be added, the ad couldn't report its end. So it counts as over.
      for (const handle of handles) handle.catch(end);
      hooks.pause();
      const request = async () => plugin[kind.show]();
      request().then(() => {
        opened();
        if (kind.earned) reward();
      }, end);
    });
  }
}
