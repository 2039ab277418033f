// Ads as the host shows them: the game stands still and is silent for as long as one is open.
import type { SoundEngine } from "../../audio/sound-engine";
import type { AdPauseHooks, Platform } from "../../platform/adapter";
import type { GameClock } from "../game-clock";

export class AdBreaks {
  private readonly hooks: AdPauseHooks;

  constructor(
    private readonly platform: Platform,
    clock: GameClock,
    sfx: SoundEngine,
  ) {
    const hold = (on: boolean) => {
      clock.adPause = on;
      sfx.setExternalMute("ad", on);
    };
    this.hooks = { pause: () => hold(true), resume: () => hold(false) };
  }

  /** Settles when the break is over, at once when there is no ad to show. */
  adBreak(): Promise<void> {
    return this.platform.midgameAd(this.hooks);
  }

  rewardReady(): boolean {
    return this.platform.rewarded?.ready() ?? false;
  }

  /** True when the reward was earned. */
  async rewarded(): Promise<boolean> {
    return (await this.platform.rewarded?.show(this.hooks)) ?? false;
  }

  banner(show: boolean): void {
    this.platform.banner?.(show);
  }
}
