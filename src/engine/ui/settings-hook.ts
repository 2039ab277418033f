// Here the game mode and the view add their own parts to the settings screen.
import type { Volume } from "../audio/volume";
import { type Action, ALWAYS, type LevelKeys } from "../input/bindings";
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
  /** Must be called exactly once, when the page closes. */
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

/** A page that a mode shows in place of the built-in settings screen. */
export interface SettingsPage {
  open(options: SettingsPageOptions): void;
  /** Does nothing when the page isn't open. */
  close(): void;
  readonly isOpen: boolean;
  /** Writes the open page again. */
  render(): void;
  /** Moves the gamepad's selection by one step on the open page. */
  nav(directions: SettingsDirections, padCode: string): void;
}

/** What a mode adds to the settings: a block at the top of the built-in screen, or a page of its own. */
export interface ModeSettings {
  /** The actions that the mode uses, each with its own name for it (a source text) or null for the usual one. The
   * player can bind no others while the mode plays. Without this member all can be bound. A mode with cards names
   * `confirm`, too: then Pause can't take the last key or button that confirms. */
  readonly actions?: Readonly<Partial<Record<Action, string | null>>>;
  /** The keys and gamepad buttons that some of these actions have in this mode until the player chooses others. */
  readonly keys?: LevelKeys["keys"];
  readonly pad?: LevelKeys["pad"];
  readonly render?: RenderBlock;
  readonly page?: SettingsPage;
}

/** Gives what a level with these settings listens to. */
export function modeKeys({ actions = {}, keys, pad }: ModeSettings): LevelKeys {
  return { actions: [...ALWAYS, ...(Object.keys(actions) as Action[])], keys, pad };
}

interface SettingsHook {
  /** The settings of the mode in the slot, or null. */
  mode: ModeSettings | null;
  /** Fills the view's block, which shows where the mode has none. */
  render?: RenderBlock;
}

export const settingsHook: SettingsHook = { mode: null };
