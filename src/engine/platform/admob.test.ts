import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { AdEvent, AdPlugin } from "./ad-plugin";
import { makeAdMobPlatform } from "./admob";
import type { AdUnits } from "./config";
import { makeSafeStorage } from "./storage";

const UNITS: AdUnits = { interstitial: "i", rewarded: "r", banner: "b" };

/** A plugin whose ads stay open until the test sends their events. */
class FakePlugin implements AdPlugin {
  readonly listeners = new Map<AdEvent, Set<(info: { height: number }) => void>>();
  initialize = vi.fn(async () => {});
  requestConsentInfo = vi.fn(async () => ({ status: "NOT_REQUIRED", isConsentFormAvailable: true }));
  showConsentForm = vi.fn(async () => {});
  prepareInterstitial = vi.fn(async (): Promise<unknown> => undefined);
  showInterstitial = vi.fn(async (): Promise<unknown> => undefined);
  prepareRewardVideoAd = vi.fn(async (): Promise<unknown> => undefined);
  showRewardVideoAd = vi.fn((): Promise<unknown> => new Promise(() => {}));
  showBanner = vi.fn(async (): Promise<unknown> => undefined);
  removeBanner = vi.fn(async () => {});

  async addListener(event: AdEvent, tell: (info: { height: number }) => void) {
    const group = this.listeners.get(event) ?? new Set();
    this.listeners.set(event, group.add(tell));
    return { remove: async () => void group.delete(tell) };
  }

  send(event: AdEvent, height = 0): void {
    for (const tell of this.listeners.get(event) ?? []) tell({ height });
  }
}

let plugin: FakePlugin;
let adBottom: string;
const hooks = { pause: vi.fn(), resume: vi.fn() };

beforeEach(() => {
  vi.useFakeTimers();
  vi.clearAllMocks();
  vi.spyOn(console, "warn").mockImplementation(() => {});
  plugin = new FakePlugin();
  adBottom = "";
  vi.stubGlobal("window", new EventTarget());
  vi.stubGlobal("document", {
    documentElement: { style: { setProperty: (_name: string, value: string) => (adBottom = value) } },
  });
});

afterEach(() => {
  vi.useRealTimers();
});

async function start(units: AdUnits = UNITS) {
  const platform = makeAdMobPlatform(makeSafeStorage(), units, false, async () => ({ AdMob: plugin }));
  await platform.init();
  await vi.advanceTimersByTimeAsync(0);
  return platform;
}

async function settled(promise: Promise<unknown>): Promise<boolean> {
  let done = false;
  promise.finally(() => {
    done = true;
  });
  await vi.advanceTimersByTimeAsync(0);
  return done;
}

test("an ad between levels pauses the game until it is closed, and the next one waits for 90 seconds", async () => {
  const platform = await start();
  const first = platform.midgameAd(hooks);
  expect(await settled(first)).toBe(false);
  expect(hooks.pause).toHaveBeenCalledTimes(1);
  // While one ad is open, a request for another answers at once and calls no hooks.
  expect(await platform.rewarded?.show(hooks)).toBe(false);
  await platform.midgameAd(hooks);
  expect(hooks.pause).toHaveBeenCalledTimes(1);

  plugin.send("interstitialAdDismissed");
  plugin.send("interstitialAdFailedToShow");
  await first;
  expect(hooks.resume).toHaveBeenCalledTimes(1);

  await vi.advanceTimersByTimeAsync(60_000);
  await platform.midgameAd(hooks);
  expect(hooks.pause).toHaveBeenCalledTimes(1);
  await vi.advanceTimersByTimeAsync(31_000);
  platform.midgameAd(hooks);
  expect(hooks.pause).toHaveBeenCalledTimes(2);
});

test.each([
  ["rejects the show request", () => plugin.showInterstitial.mockRejectedValue(new Error("no"))],
  ["never answers it", () => plugin.showInterstitial.mockReturnValue(new Promise(() => {}))],
])("the game goes on when the plugin %s", async (_what, breakIt) => {
  breakIt();
  const platform = await start();
  const shown = platform.midgameAd(hooks);
  await vi.advanceTimersByTimeAsync(10_000);
  await shown;
  expect(hooks.resume).toHaveBeenCalledTimes(1);
});

test("who waits for an ad hears of its end, even if the sound fails to come back", async () => {
  const platform = await start();
  const resume = () => {
    throw new Error("broken sound");
  };
  const shown = platform.midgameAd({ ...hooks, resume });
  expect(() => plugin.send("interstitialAdDismissed")).toThrow("broken sound");
  expect(await settled(shown)).toBe(true);
});

test("a press on the page ends an ad whose end was never reported", async () => {
  const platform = await start();
  const shown = platform.midgameAd(hooks);
  await vi.advanceTimersByTimeAsync(60_000);
  expect(hooks.resume).not.toHaveBeenCalled();
  window.dispatchEvent(new Event("pointerdown"));
  await shown;
  expect(hooks.resume).toHaveBeenCalledTimes(1);
});

test.each([
  {
    what: "after the reward event",
    events: ["onRewardedVideoAdReward", "onRewardedVideoAdDismissed"],
    earned: true,
  },
  {
    what: "right before it",
    events: ["onRewardedVideoAdDismissed", "onRewardedVideoAdReward"],
    earned: true,
  },
  { what: "without it", events: ["onRewardedVideoAdDismissed"], earned: false },
] as const)("a rewarded video closed $what gives $earned", async ({ events, earned }) => {
  const platform = await start();
  expect(platform.rewarded?.ready()).toBe(true);
  const shown = platform.rewarded?.show(hooks);
  plugin.send("onRewardedVideoAdShowed");
  await vi.advanceTimersByTimeAsync(60_000);
  for (const event of events) {
    expect(hooks.resume).not.toHaveBeenCalled();
    plugin.send(event);
    await vi.advanceTimersByTimeAsync(300);
  }
  await vi.advanceTimersByTimeAsync(1000);
  expect(await shown).toBe(earned);
  expect(hooks.resume).toHaveBeenCalledTimes(1);
});

test("only a video with a reward is loaded again after an error", async () => {
  plugin.prepareRewardVideoAd.mockRejectedValueOnce(new Error("none"));
  plugin.prepareInterstitial.mockRejectedValueOnce(new Error("none"));
  const platform = await start();
  expect(platform.rewarded?.ready()).toBe(false);
  await vi.advanceTimersByTimeAsync(30_000);
  expect(platform.rewarded?.ready()).toBe(true);
  await platform.midgameAd(hooks);
  expect(hooks.pause).not.toHaveBeenCalled();
});

test("the banner obeys the last call, and its height is published", async () => {
  const platform = makeAdMobPlatform(makeSafeStorage(), UNITS, false, async () => ({ AdMob: plugin }));
  platform.banner?.(true);
  await platform.init();
  plugin.send("bannerAdSizeChanged", 49.6);
  await vi.advanceTimersByTimeAsync(0);
  expect(adBottom).toBe("50px");

  platform.banner?.(false);
  await vi.advanceTimersByTimeAsync(500);
  platform.banner?.(true);
  await vi.advanceTimersByTimeAsync(1000);
  expect(plugin.removeBanner).not.toHaveBeenCalled();

  platform.banner?.(false);
  await vi.advanceTimersByTimeAsync(600);
  expect(plugin.removeBanner).toHaveBeenCalledTimes(1);
  expect(adBottom).toBe("0px");
  plugin.send("bannerAdSizeChanged", 50);
  expect(adBottom).toBe("0px");
});

test("a banner that is no longer wanted when it appears is hidden again", async () => {
  let appear = () => {};
  plugin.showBanner.mockReturnValue(new Promise<void>((resolve) => (appear = resolve)));
  const platform = await start();
  platform.banner?.(true);
  platform.banner?.(false);
  appear();
  await vi.advanceTimersByTimeAsync(600);
  expect(plugin.removeBanner).toHaveBeenCalledTimes(1);
});

test.each([
  ["has no ad units", {}, async () => ({ AdMob: plugin })],
  ["runs in a plain browser", UNITS, async () => null],
  ["can't load the plugin", UNITS, () => Promise.reject(new Error("gone"))],
  ["waits in vain for the plugin", UNITS, () => new Promise<never>(() => {})],
])("a build that %s starts without ads", async (_what, units, load) => {
  const platform = makeAdMobPlatform(makeSafeStorage(), units, false, load);
  const started = platform.init();
  await vi.advanceTimersByTimeAsync(10_000);
  await started;
  await platform.midgameAd(hooks);
  expect((await platform.rewarded?.show(hooks)) ?? false).toBe(false);
  expect(hooks.pause).not.toHaveBeenCalled();
});

test("a player who must consent sees the form, and ads also work if the form fails", async () => {
  plugin.requestConsentInfo.mockResolvedValue({ status: "REQUIRED", isConsentFormAvailable: true });
  plugin.showConsentForm.mockRejectedValue(new Error("form"));
  const platform = await start();
  expect(plugin.showConsentForm).toHaveBeenCalledTimes(1);
  expect(platform.rewarded?.ready()).toBe(true);
});
