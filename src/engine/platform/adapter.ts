// What every platform adapter offers. A build uses one adapter.
import type { KeyValueStorage } from "./storage";

/** Callbacks of whoever asks for an ad: `pause` is called right before the ad shows, `resume` once when it is over.
 * Without an ad, neither is called. */
export interface AdPauseHooks {
  pause(): void;
  resume(): void;
}

export interface Platform {
  readonly name: "admob" | "crazygames";
  /** Whether the page may go fullscreen on the first touch. */
  readonly allowFullscreen: boolean;
  /** The promise resolves even if the platform's services fail. */
  init(): Promise<void>;
  readonly storage: KeyValueStorage;
  loading(on: boolean): void;
  gameplay(on: boolean): void;
  happytime(): void;
  /** Resolves when the ad is over, or at once when there is no ad to show. */
  midgameAd(hooks: AdPauseHooks): Promise<void>;
  onMute(callback: (muted: boolean) => void): void;
  readonly rewarded?: {
    ready(): boolean;
    /** Resolves to true when the player has earned the reward. */
    show(hooks: AdPauseHooks): Promise<boolean>;
  };
  /** Tells whether the game wants a banner at the bottom. */
  banner?(on: boolean): void;
  lang?(): string;
  readonly fallbackLang?: string;
}
