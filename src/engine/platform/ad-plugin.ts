// The part of the native ad plugin that the game uses, and how it is loaded.
import { inNativeApp } from "./native-app";

export type AdEvent =
  | "interstitialAdShowed"
  | "interstitialAdDismissed"
  | "interstitialAdFailedToShow"
  | "onRewardedVideoAdShowed"
  | "onRewardedVideoAdReward"
  | "onRewardedVideoAdDismissed"
  | "onRewardedVideoAdFailedToShow"
  | "bannerAdSizeChanged"
  | "bannerAdFailedToLoad";

interface AdRequest {
  adId: string;
  isTesting: boolean;
}

interface BannerRequest extends AdRequest {
  adSize: "ADAPTIVE_BANNER";
  position: "BOTTOM_CENTER";
  margin: number;
}

export interface AdPlugin {
  initialize(options: { initializeForTesting: boolean }): Promise<void>;
  requestConsentInfo(): Promise<{ status: string; isConsentFormAvailable?: boolean }>;
  showConsentForm(): Promise<unknown>;
  prepareInterstitial(request: AdRequest): Promise<unknown>;
  showInterstitial(): Promise<unknown>;
  prepareRewardVideoAd(request: AdRequest): Promise<unknown>;
  /** Resolves when the player has earned the reward. */
  showRewardVideoAd(): Promise<unknown>;
  showBanner(request: BannerRequest): Promise<unknown>;
  removeBanner(): Promise<void>;
  addListener(event: AdEvent, tell: (info: { height: number }) => void): Promise<{ remove(): Promise<void> }>;
}

/** The plugin inside its module record. The plugin answers to every method name, also to `then`, so a promise that
 * resolved to the bare plugin would wait for it for ever. */
export type AdPluginModule = { AdMob: AdPlugin };

/** Null in a plain browser, where the plugin's replacement opens ads that never report their end. */
export async function loadNativePlugin(): Promise<AdPluginModule | null> {
  if (!inNativeApp()) return null;
  return (await import("@capacitor-community/admob")) as unknown as AdPluginModule;
}
