// What the subsystems of the view ask of their neighbours. Each one names the members that it uses.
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
    /** Asks for a new picture, even while the loop stands still. */
    requestFrame(): void;
  };
  readonly level: RunningLevel;
  readonly cam: CameraState;
  /** Holds the game mode, if one plays. */
  readonly slot: { controller(): ModeController | null };
  /** Holds the extension that a mode adds to the built-in play, if there is one. */
  readonly extension: { current(): PlayExtension | null };
  readonly cutscenes: { readonly running: boolean; readonly playerHidden: boolean };
  /** This is a function because the built-in play is made after the view. */
  player(): PlayerRigFace;
  readonly input: {
    /** True if the key went down in this frame. */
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
    /** Gives the canvas for a minimap of that size, or hides the minimap when the size is null. */
    minimap(size: number | null): HTMLCanvasElement | null;
    /** Shows how much of the rest between two dashes is left, or hides the dash's button with null. */
    setDash(left: number | null, onPress: (down: boolean) => void): void;
  };
  /** The element screens, when the game has them. */
  readonly eui: { readonly minimapCanvas: HTMLCanvasElement } | null;
  /** Gives the player's choice of cinema bars: "on", "off" or nothing. It is read in every frame. */
  cinemaPref(): string;
  /** Fills the block of the settings screen in which the player chooses cinema bars. */
  cinemaRender(block: HTMLElement): void;
}
