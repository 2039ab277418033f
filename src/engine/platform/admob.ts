// The ad network's adapter, for phones whose native app carries the ad plugin. If anything fails there, the game goes
// on without ads.
import { withinMs } from "../core/time-limit";
import { AdBanner } from "./ad-banner";
import { type AdPlugin, type AdPluginModule, loadNativePlugin } from "./ad-plugin";
import type { AdPauseHooks, Platform } from "./adapter";
import type { AdUnits } from "./config";
import { FullScreenAd, INTERSTITIAL, REWARDED } from "./full-screen-ad";
import type { KeyValueStorage } from "./storage";

/** Least seconds between the end of one full-screen ad and the start of the next. */
const INTERSTITIAL_GAP = 90;

/** The longest time that the game's start waits for the plugin. */
const START_LIMIT_MS = 8000;
/** The longest time that the game's start waits for the consent form. Players may read it calmly, but a form that
 * hangs must not block the game. */
const CONSENT_LIMIT_MS = 60_000;

/** The ad network's public sample units, for tests. */
const SAMPLE_UNITS = {
  interstitial: "ca-app-pub-3940256099942544/1033173712",
  rewarded: "ca-app-pub-3940256099942544/5224354917",
  banner: "ca-app-pub-3940256099942544/9214589741",
};

async function askConsent(plugin: AdPlugin): Promise<void> {
  try {
    const info = await withinMs(START_LIMIT_MS, plugin.requestConsentInfo());
    if (info.isConsentFormAvailable && info.status === "REQUIRED") {
      await withinMs(CONSENT_LIMIT_MS, plugin.showConsentForm());
    }
  } catch (error) {
    console.warn("[admob] consentimento", error);
  }
}

export function makeAdMobPlatform(
  storage: KeyValueStorage,
  units: AdUnits = {},
  testing = false,
  loadPlugin: () => Promise<AdPluginModule | null> = loadNativePlugin,
): Platform {
  const unit = (kind: keyof typeof SAMPLE_UNITS) =>
    units[kind] && (testing ? SAMPLE_UNITS[kind] : units[kind]);
  const bannerUnit = unit("banner");
  const rewardedUnit = unit("rewarded");
  const interstitialUnit = unit("interstitial");

  const banner = bannerUnit ? new AdBanner(bannerUnit, testing) : null;
  let interstitial: FullScreenAd | null = null;
  let rewarded: FullScreenAd | null = null;
  let lastBreak = Number.NEGATIVE_INFINITY;
  let showing = false;

  const seconds = () => performance.now() / 1000;

  async function show(ad: FullScreenAd, hooks: AdPauseHooks): Promise<boolean> {
    showing = true;
    try {
      return await ad.show(hooks);
    } finally {
      showing = false;
    }
  }

  async function start({ AdMob }: AdPluginModule): Promise<void> {
    await withinMs(START_LIMIT_MS, AdMob.initialize({ initializeForTesting: testing }));
    await askConsent(AdMob);
    if (banner) await withinMs(START_LIMIT_MS, banner.start(AdMob));
    if (interstitialUnit) interstitial = new FullScreenAd(AdMob, INTERSTITIAL, interstitialUnit, testing);
    if (rewardedUnit) rewarded = new FullScreenAd(AdMob, REWARDED, rewardedUnit, testing);
    interstitial?.prepare();
    rewarded?.prepare();
  }

  return {
    name: "admob",
    allowFullscreen: false,
    storage,
    async init() {
      if (!interstitialUnit && !rewardedUnit && !bannerUnit) {
        console.warn("[admob] sem blocos em android.admob no game.json: sem anúncios");
        return;
      }
      try {
        const module = await withinMs(START_LIMIT_MS, loadPlugin());
        if (module) await start(module);
      } catch (error) {
        console.warn("[admob] não iniciou — jogo segue sem anúncios", error);
      }
    },
    loading() {},
    gameplay() {},
    happytime() {},
    onMute() {},
    async midgameAd(hooks) {
      if (showing || !interstitial?.ready || seconds() - lastBreak < INTERSTITIAL_GAP) return;
      await show(interstitial, hooks);
      lastBreak = seconds();
    },
    ...(rewardedUnit && {
      rewarded: {
        ready: () => rewarded?.ready ?? false,
        show: async (hooks: AdPauseHooks) => {
          if (showing || !rewarded?.ready) return false;
          return show(rewarded, hooks);
        },
      },
    }),
    ...(banner && { banner: (on: boolean) => banner.wish(on) }),
  };
}
