// An extension is what a mode adds to the built-in play instead of replacing it. It belongs to the levels of one
// controller; host and play call it at a few fixed places.
import type { Camera, Scene, Vector3, WebGLRenderer } from "three";
import type { ComponentDef, ComponentType } from "../level/components";
import type { RuleEvents } from "../level/rule-def";
import type { CompleteStats, HudStat } from "../ui/screen-data";
import type { Particles } from "../world/particles";
import type { PlayerRigFace, PlayHost } from "./play";

/** How the camera looks at an extension's levels. */
export interface ExtensionView {
  /** Places the camera that shows the level behind the title, and gives its field of view in degrees. Without this
   * member the level's own camera is used. */
  placeTitle?(camera: Camera, aspect: number): number;
  /** Gives the field of view in play; `own` is what the level asks for. */
  playFov(own: number, aspect: number): number;
  /** Shadows have soft edges. */
  readonly softShadows?: boolean;
}

export interface PlayExtension {
  readonly view: ExtensionView;
  /** A level of the extension was loaded: its world, entities and camera exist. */
  load(): void;
  /** Play starts. */
  begin(): void;
  /** A level with another controller was loaded, so the extension is no longer needed. */
  dispose(): void;
  /** Runs in each fixed step, where other levels move a walking figure. */
  step(dt: number): void;
  /** Runs in each frame, in every state of the game. */
  update(dt: number): void;
  /** The frame's picture has just been drawn. */
  afterDraw(): void;
  /** Answers whether the player has pressed since the last call. An open dialog asks first. */
  clicked(): boolean;
  /** How much is cleaned, from 0 to 100. Level rules read it as `$limpeza`. */
  readonly percent: number;
  /** Gives texts that replace the host's own on the level-complete card. */
  completeStats(): Partial<CompleteStats>;
  /** The extension's rows of the HUD. The list is a new one only when a row has changed. */
  readonly stats: readonly HudStat[];
  /** Opens the mouth by a share from 0 to 1, for the rules' action `mouth`. */
  openMouth(share: number): void;
}

/** What an extension may ask of the play around it. */
export interface ExtensionPlay {
  readonly rig: PlayerRigFace;
  /** True while a dialog or window of the play is open. */
  readonly dialogOpen: boolean;
  /** Tells the level's rules that something happened. */
  fire(event: keyof RuleEvents, ...args: readonly string[]): void;
  addScore(points: number): void;
  /** Takes hearts. `dir` is the side to which the player is thrown: -1 or 1. */
  damage(amount: number, dir: number): void;
  /** Stores the win. It is called in the moment that decides the level, since the player may leave before
   * `completeLevel` shows the card. */
  keepWin(): void;
  /** Ends the level as completed. Sparks fly at `pos`. */
  completeLevel(pos: Vector3): void;
}

/** What an extension is built with: the services of the built-in play, and some of the view. */
export interface ExtensionHost {
  readonly host: PlayHost;
  readonly play: ExtensionPlay;
  readonly renderer: WebGLRenderer;
  /** Holds objects that stay when another level loads. Objects of one level belong into `host.level.levelRoot`. */
  readonly scene: Scene;
  /** Particles that shine through each other. */
  readonly fxAdd: Particles;
  /** Gives the camera that draws the picture now. */
  camera(): Camera;
  /** Loads the level anew and plays on, as after a change of its graphics style. */
  reload(): void;
}

export interface ExtensionDefinition {
  /** The controller component whose levels have this extension. */
  readonly type: ComponentType;
  /** The levels play well on a phone held upright, so the player isn't asked to turn it. */
  readonly upright?: boolean;
  /** Rewrites the level's components before they are read, as the player wants them drawn. */
  prepare(components: ComponentDef[]): void;
  build(host: ExtensionHost): PlayExtension;
}
