// The one record through which a game mode adds its options to the settings screen, or replaces that screen.
import type { Volume } from "../audio/volume";
import type { SaveSummary } from "./progress";
import type { ControlsSection } from "./screens-types";

interface SettingsDirections {
  up: boolean;
  down: boolean;
  left: boolean;
  right: boolean;
  ok: boolean;
  back: boolean;
}

interface SettingsPageOptions {
  from: "title" | "pause";
  /** To be called exactly once, when the page closes. */
  back(): void;
  resetProgress(): void;
  summary(): SaveSummary & { achievementsTotal: number };
  sound(name: string): void;
  toast(text: string, colour?: string): void;
  texts: ControlsSection;
  volume: { get(): Volume; set(part: Partial<Volume>): void };
  muted(): boolean;
  setMuted(on: boolean): void;
}

interface SettingsHook {
  /** Fills a block at the top of the built-in settings screen. */
  render?: (block: HTMLElement) => void;
  /** Opens a page in place of the built-in settings screen. */
  page?: (options: SettingsPageOptions) => void;
  isOpen: () => boolean;
  /** One gamepad step on the open page. */
  nav?: (directions: SettingsDirections, padCode: string) => void;
}

export const settingsHook: SettingsHook = { isOpen: () => false };
