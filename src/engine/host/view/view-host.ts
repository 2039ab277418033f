// What the rooms of the view ask of their neighbours. Each room names the members that it uses.
import type { FxOptions } from "../../audio/sound-engine";
import type { CameraState } from "../../contracts/camera-state";
import type { StateClock } from "../../contracts/game-state";
import type { ModeController } from "../../contracts/mode";
import type { PlayerRigFace } from "../../contracts/play";
import type { PlayExtension } from "../../contracts/play-extension";
import type { RunningLevel } from "../../contracts/running-level";

export interface ViewHost {
  /** The element that holds the canvas. */
  readonly container: HTMLElement;
  readonly clock: Pick<StateClock, "state"> & {
    /** Asks for a picture also while the loop stands still. */
    requestFrame(): void;
  };
  readonly level: RunningLevel;
  readonly cam: CameraState;
  /** The mode slot. */
  readonly slot: { controller(): ModeController | null };
  /** The slot of the extension that a mode adds to the built-in play. */
  readonly extension: { current(): PlayExtension | null };
  readonly cutscenes: { readonly running: boolean; readonly playerHidden: boolean };
  /** Asked for late: the play is built after the view. */
  player(): PlayerRigFace;
  readonly input: {
    /** The key went down in this frame. */
    key(code: string): boolean;
    touch(action: string, down: boolean): void;
  };
  readonly sfx: {
    fx(name: string, options?: FxOptions): boolean;
    play(name: string, options?: FxOptions): void;
    ambience(kind: string): void;
  };
  readonly ui: {
    readonly el: HTMLElement;
    toast(text: string, colour?: string): void;
    /** The canvas of the minimap at that size; null hides it. */
    minimap(size: number | null): HTMLCanvasElement | null;
    /** Share of the dash's rest that is left; null hides its button. */
    setDash(left: number | null, onPress: (down: boolean) => void): void;
  };
  /** The element screens, when the game has them. */
  readonly eui: { readonly minimapCanvas: HTMLCanvasElement } | null;
  /** The player's choice of cinema bars: "on", "off" or nothing. Asked for in every frame. */
  cinemaPref(): string;
  /** Fills the settings block in which the player chooses them. */
  cinemaRender(block: HTMLElement): void;
}
