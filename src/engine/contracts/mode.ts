// How a game mode and the host meet: the controller that the host drives, the services that a mode may ask
// for, and the definition by which a mode enters the modes' table.
import type {
  Camera,
  Color,
  Object3D,
  PerspectiveCamera,
  ShadowMapType,
  ToneMapping,
  Vector3,
  WebGLRenderer,
} from "three";
import type { FxOptions, LoopOptions } from "../audio/sound-engine";
import type { Device } from "../input/input";
import type { ComponentOf, ComponentType } from "../level/components";
import type { LevelDef } from "../level/level-def";
import type { CompleteStats } from "../ui/screen-data";
import type { ModeSettings } from "../ui/settings-hook";
import type { Entity } from "../world/entities/entity";
import type { ParticleSpec } from "../world/particles";
import type { World } from "../world/world";
import type { CameraState } from "./camera-state";

/** How a mode wants to be drawn. The view applies it while the mode is in the slot and takes it back after. */
export interface ModeLook {
  readonly toneMapping: ToneMapping;
  readonly exposure: number;
  readonly shadowMap: ShadowMapType;
  /** Colour of the open sky, in place of the level's. The mode may change it from frame to frame. */
  readonly sky?: Color;
  /** Where things begin to fade and where they are gone, unless the level has an environment of its own. */
  readonly fog?: { readonly near: number; readonly far: number };
}

/** A way out of the middle of play, as the pause menu offers it. */
export interface PauseWay {
  readonly label: string;
  run(): void;
}

/** A mode at work. While one is in the slot it replaces the built-in play. */
export interface ModeController {
  readonly root: Object3D;
  /** Where the host's camera looks. */
  readonly focus: Vector3;
  /** Visible height of the host's orthographic camera. */
  readonly viewH: number;
  /** The mode's own camera; the host sets its aspect, the mode places it. */
  readonly cam3d?: PerspectiveCamera;
  /** Drawn straight to the screen at device resolution, without the pixel pipeline. */
  readonly directRender?: boolean;
  readonly look?: ModeLook;
  /** The mode's own page or canvas covers the window now: the view draws nothing beneath it. */
  readonly hidesWorld?: boolean;
  /** The mode handles the pause action itself. */
  readonly ownsBack?: boolean;
  /** What the pause menu offers in the place of "Restart level": a way of the mode's own, or nothing (null). Without
   * this member the level starts anew. Play goes on when `run` is called. */
  readonly pauseWay?: PauseWay | null;
  /** Codes of keys that must not scroll the page or do anything else of the browser's while the mode is in the slot. */
  readonly takenKeys?: readonly string[];
  /** The mode's own part of the settings screen, shown while the mode is in the slot. */
  readonly settings?: ModeSettings;
  /** Play starts. */
  begin(): void;
  /** The title screen is shown. */
  idle(): void;
  /** Runs in every frame of play, but not while a menu of the host is open. */
  update(dt: number): void;
  /** Runs in every frame, on the title and behind menus too. */
  updateVisual(dt: number, active: boolean, menuOpen: boolean): void;
  /** The player leaves by a door of the host: retry, menu, next, another level. Told at once, before fade and ad;
   * only `updateVisual` and `dispose` follow. */
  leave?(): void;
  /** Takes back all that the mode made and nobody else frees: elements, listeners, timers, and the geometries, materials
   * and textures of its figures. The view only takes `root` out of the scene. */
  dispose(): void;
  /** Texts laid over the host's own on the level-complete card. */
  completeStats?(): Partial<CompleteStats>;
  /** What a lost game was worth, by label, for the game-over card. Labels are source texts. */
  gameoverStats?(): Readonly<Record<string, string>>;
  /** A button "game:<command>" of the element screens. */
  onAction?(command: string): void;
}

export interface ActionInput {
  held(action: string): boolean;
  hit(action: string): boolean;
}

/** Keys and pad buttons by their code, whatever the player bound them to. */
export interface CodeInput {
  held(code: string): boolean;
  hit(code: string): boolean;
}

export interface MatchEndInfo {
  /** Whom the player played: "2p" for another person, "ai-<level>" for the computer. */
  mode: string;
  winner: 1 | -1 | 0;
  humanSide: 1 | -1;
  moves: number;
  time: number;
}

/** Everything that a mode may ask of the host. A mode names the members it wants and gets no others. */
export interface ModeHost {
  dom: HTMLCanvasElement;
  uiEl: HTMLElement;
  renderer: WebGLRenderer;
  camera(): Camera;
  cam: CameraState;
  input: ActionInput;
  keys: CodeInput;
  /** A thumb control of the mode goes down or up; `input` then answers for that action. The host's own thumb controls,
   * its pause button among them, are for the built-in play: on a phone a mode shows what it needs (`ui/thumbs.ts`). */
  touch(action: string, down: boolean): void;
  device(): Device;
  sfx(name: string, options?: FxOptions, fallback?: string): void;
  loop(channel: string, name: string | null, options?: LoopOptions): void;
  /** True while nothing may sound: the player, an ad or the platform has muted the game, or its page is hidden. */
  muted(): boolean;
  /** The level's music rests while the mode plays a tune of its own. */
  restMusic(on: boolean): void;
  fx(spec: ParticleSpec, count: number): void;
  burst(pos: Vector3, colour: string, count: number): void;
  pause(): void;
  /** Opens the settings. The game pauses until they are closed. */
  settings(): void;
  toMenu(): void;
  toast(text: string, colour?: string): void;
  /** Counts for the achievements of the game that ask for this counter. */
  achieve(counter: string, amount?: number, how?: "add" | "max"): void;
  achievements(): void;
  shake(amount: number): void;
  goto(levelId: string): void;
  /** Whether the game has a level with this id. A mode offers no way to one that is missing. */
  hasLevel(levelId: string): boolean;
  adBreak(): Promise<void>;
  rewardReady(): boolean;
  rewarded(): Promise<boolean>;
  banner(show: boolean): void;
  adsAllowed: boolean;
  /** The level ends as completed, with the host's card. */
  complete(pos: Vector3, time: number): void;
  /** The level counts as completed (its door in the square gets a tick), and play goes on without a card. For modes
   * without an end of their own: they tell at their great moment, such as the last boss or a first cup. */
  markDone(): void;
  gameover(): void;
  stars(count: number): void;
  levelNo(): number;
  levelName(): string;
  world: World;
  def: LevelDef;
  entities: Entity[];
  worldRoot: Object3D;
  onMatchEnd(info: MatchEndInfo): void;
}

/** What plays when a mode asks for a sound that has no clip: the synthesised sound of that name, a crystal's chime,
 * another clip and only then the chime, or nothing. */
export type SoundFallback = "same-name" | "crystal" | "clip-then-crystal" | "none";

interface ModeDefinition<T extends ComponentType = ComponentType, M extends keyof ModeHost = keyof ModeHost> {
  readonly type: T;
  /** The host services that the mode asks for. */
  readonly host: readonly M[];
  readonly sounds: SoundFallback;
  build(component: ComponentOf<T>, host: Pick<ModeHost, M>): ModeController;
  /** Names the kind of match that a level plays, such as "checkers". Without this member it is "hub". */
  kind?(component: ComponentOf<T>): string;
  /** Makes the next match start at once, without the mode's menu. Called before a retry. */
  queueRestart?(kind: string): void;
  /** Opens the mode's ranking page. The promise settles when the page is closed. */
  openRanking?(parent: HTMLElement): Promise<void>;
  /** A game whose first level has this mode opens in it, without a title. */
  readonly startsAtOnce?: boolean;
  /** The mode plays well on a phone held upright, so the player isn't asked to turn it. */
  readonly upright?: boolean;
}

/** A definition as the modes' table lists it: its component type and members are its own business. */
export interface AnyMode {
  readonly type: ComponentType;
  readonly host: readonly (keyof ModeHost)[];
  readonly sounds: SoundFallback;
  build(component: ComponentOf<ComponentType>, host: ModeHost): ModeController;
  kind?(component: ComponentOf<ComponentType>): string;
  queueRestart?(kind: string): void;
  openRanking?(parent: HTMLElement): Promise<void>;
  readonly startsAtOnce?: boolean;
  readonly upright?: boolean;
}

/** Checks a definition against the services it names, then lets it stand in the table beside the others. */
export function defineMode<T extends ComponentType, M extends keyof ModeHost>(
  mode: ModeDefinition<T, M>,
): AnyMode {
  return mode as unknown as AnyMode;
}
