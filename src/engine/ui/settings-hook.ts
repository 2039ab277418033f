// How others than the settings screen add to it: the game mode in the slot, and the view.
import type { Volume } from "../audio/volume";
import type { Action } from "../input/bindings";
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

type RenderBlock = (block: HTMLElement) => void;

/** A page in place of the built-in settings screen. */
export interface SettingsPage {
  open(options: SettingsPageOptions): void;
  readonly isOpen: boolean;
  /** One gamepad step on the open page. */
  nav(directions: SettingsDirections, padCode: string): void;
}

/** What a mode brings: a block at the top of the built-in screen, or a page of its own. */
export interface ModeSettings {
  /** The actions that the mode takes by the player's bindings, each with its own word for it (a source text) or null for
   * the usual one. No other can be bound while it plays; without this member all can. */
  readonly actions?: Readonly<Partial<Record<Action, string | null>>>;
  readonly render?: RenderBlock;
  readonly page?: SettingsPage;
}

interface SettingsHook {
  /** Of the mode in the slot; comes and goes with it. */
  mode: ModeSettings | null;
  /** The view's own block, where the mode has none. */
  render?: RenderBlock;
}

export const settingsHook: SettingsHook = { mode: null };
