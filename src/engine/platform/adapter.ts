// What every platform adapter offers. A build carries one.
import type { KeyValueStorage } from "./storage";

/** Given by whoever asks for an ad: `pause` right before it shows, `resume` once when it is over. When no ad
 * shows neither is called. */
export interface AdPauseHooks {
  pause(): void;
  resume(): void;
}

export interface Platform {
  readonly name: "admob" | "crazygames";
  /** The page may go fullscreen on the first touch. */
  readonly allowFullscreen: boolean;
  /** Settles in every case. */
  init(): Promise<void>;
  readonly storage: KeyValueStorage;
  loading(on: boolean): void;
  gameplay(on: boolean): void;
  happytime(): void;
  /** Settles when the break is over, or at once when there is no ad to show. */
  midgameAd(hooks: AdPauseHooks): Promise<void>;
  onMute(callback: (muted: boolean) => void): void;
  readonly rewarded?: {
    ready(): boolean;
    /** True when the reward was earned. */
    show(hooks: AdPauseHooks): Promise<boolean>;
  };
  /** The wish for a bottom banner. */
  banner?(on: boolean): void;
  lang?(): string;
  readonly fallbackLang?: string;
}
