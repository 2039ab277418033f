// How a mode works with the built-in play instead of replacing it: levels of one controller have a room of their own,
// and host and play call it at a few fixed places.
import type { Camera, Scene, Vector3, WebGLRenderer } from "three";
import type { ComponentRecord, ComponentType } from "../level/components";
import type { CompleteStats, HudStat } from "../ui/screen-data";
import type { Particles } from "../world/particles";
import type { PlayerRigFace, PlayHost } from "./play";

/** From where a room wants to be seen. */
export interface RoomView {
  /** Places the camera behind the title, and gives its field of view in degrees. Without it the level's own looks on. */
  placeTitle?(camera: Camera, aspect: number): number;
  /** Field of view in play, from that of the level. */
  playFov(own: number, aspect: number): number;
}

export interface PlayRoom {
  readonly view: RoomView;
  /** World, entities and camera of a level stand. */
  load(): void;
  /** Play starts. */
  begin(): void;
  /** A level with another controller was loaded. */
  dispose(): void;
  /** Each fixed step, in place of a walking figure. */
  step(dt: number): void;
  /** Each frame, in every state. */
  update(dt: number): void;
  /** The frame's picture is drawn. */
  afterDraw(): void;
  /** A press since last asked; an open dialog takes it first. */
  clicked(): boolean;
  /** `$limpeza` of the level rules. */
  readonly percent: number;
  /** Texts laid over the host's own on the level-complete card. */
  completeStats(): Partial<CompleteStats>;
  /** Its rows of the HUD: the same list until one of them changes. */
  readonly stats: readonly HudStat[];
  /** Their action `mouth`, 0 to 1. */
  openMouth(share: number): void;
}

/** What a room may ask of the play around it. */
export interface RoomPlay {
  readonly rig: PlayerRigFace;
  /** A dialog or window of the play is open. */
  readonly dialogOpen: boolean;
  /** Tells the level's rules that something happened. */
  fire(event: string, ...args: readonly string[]): void;
  addScore(points: number): void;
  damage(amount: number, dir: number): void;
  completeLevel(pos: Vector3): void;
}

/** What a room is built with: all that play may ask of the host, and some more. */
export interface RoomHost {
  readonly host: PlayHost;
  readonly play: RoomPlay;
  readonly renderer: WebGLRenderer;
  /** Holds what outlives a level; the level's own things go to `host.level.levelRoot`. */
  readonly scene: Scene;
  /** Particles that shine through each other. */
  readonly fxAdd: Particles;
  camera(): Camera;
  /** Loads the level anew and plays on, as after a change of its graphics style. */
  reload(): void;
}

export interface RoomDefinition {
  /** The controller component whose levels have this room. */
  readonly type: ComponentType;
  /** It plays well on a phone held upright, so nobody is asked to turn his. */
  readonly upright?: boolean;
  /** Rewrites the level's components before they are read, as the player wants them drawn. */
  prepare(components: ComponentRecord[]): void;
  build(host: RoomHost): PlayRoom;
}
