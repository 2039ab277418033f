// How a game mode and the host use each other: the controller that the host drives, the services that a mode may ask
// for, and the definition by which the host finds a mode.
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

/** How a mode wants to be drawn. These settings hold only while the mode is loaded. */
export interface ModeLook {
  readonly toneMapping: ToneMapping;
  readonly exposure: number;
  readonly shadowMap: ShadowMapType;
  /** The colour of the open sky, in place of the level's. The mode may change it from frame to frame. */
  readonly sky?: Color;
  /** The distances at which fog begins and at which it hides everything. A level with an environment of its own ignores
   * them. */
  readonly fog?: { readonly near: number; readonly far: number };
}

/** A button of the pause menu that leads out of the middle of play, such as "Restart match". */
export interface PauseWay {
  /** A source text, which the menu translates. */
  readonly label: string;
  run(): void;
}

/** A mode at work. It replaces the built-in play while its level is loaded. */
export interface ModeController {
  /** Holds all 3D objects of the mode. The host adds it to the scene. */
  readonly root: Object3D;
  /** Where the host's camera looks. */
  readonly focus: Vector3;
  /** The height that the host's camera shows, in world units. */
  readonly viewH: number;
  /** The mode's own camera. The mode places it, and the host sets its aspect. */
  readonly cam3d?: PerspectiveCamera;
  /** True when the mode is drawn at the screen's full resolution, without the pixel look. */
  readonly directRender?: boolean;
  readonly look?: ModeLook;
  /** True while a page or canvas of the mode covers the window. The view then draws nothing beneath it. */
  readonly hidesWorld?: boolean;
  /** True while the mode handles the pause key itself. */
  readonly ownsBack?: boolean;
  /** The button that replaces "Restart level" in the pause menu, or null for no button. When undefined, the usual one
   * stays. The menu closes before `run` is called. */
  readonly pauseWay?: PauseWay | null;
  /** The codes of keys that must do nothing in the browser, such as scroll the page, while the mode is loaded. */
  readonly takenKeys?: readonly string[];
  /** The mode's own part of the settings screen. */
  readonly settings?: ModeSettings;
  /** True while the mode still shows how the player has done something that is stored already. Pop-ups of achievements
   * wait until then, since they would cover it or give it away. */
  readonly celebrates?: boolean;
  /** Play starts. */
  begin(): void;
  /** The title screen is shown. */
  idle(): void;
  /** Runs in every frame of play, but not while a menu of the host is open. */
  update(dt: number): void;
  /** Runs in every frame, also on the title screen and behind menus. `active` is true while the game plays or is
   * paused, `menuOpen` while a screen other than the title is open. */
  updateVisual(dt: number, active: boolean, menuOpen: boolean): void;
  /** The player leaves for another level, the title, or a new try. The host calls it at once, before fade and ad, and
   * after it only `updateVisual` and `dispose`. */
  leave?(): void;
  /** Removes everything that the mode has made: elements, listeners, timers, and the geometries, materials and textures
   * of its figures. The host only takes `root` out of the scene. */
  dispose(): void;
  /** Gives texts that replace the host's own on the level-complete card. */
  completeStats?(): Partial<CompleteStats>;
  /** Gives the rows of the game-over card: each value by its label. Labels are source texts. */
  gameoverStats?(): Readonly<Record<string, string>>;
  /** The player has pressed a button "game:<command>" of the element screens. */
  onAction?(command: string): void;
}

/** Named actions, such as "jump", by the keys and buttons that the player has bound to them. */
export interface ActionInput {
  held(action: string): boolean;
  /** Answers whether the action was pressed in this frame. */
  hit(action: string): boolean;
}

/** Keys and gamepad buttons by their code. One that the player has given to an action of the level stays silent here. */
export interface CodeInput {
  held(code: string): boolean;
  /** Answers whether the code was pressed in this frame. */
  hit(code: string): boolean;
}

/** The result of a match between two sides, which are called 1 and -1. */
export interface MatchEndInfo {
  /** Whom the player played: "2p" for another person, "ai-<level>" for the computer. */
  mode: string;
  /** The side that has won, or 0 for a draw. */
  winner: 1 | -1 | 0;
  humanSide: 1 | -1;
  /** The number of full moves: one of each side. */
  moves: number;
  /** The length of the match in seconds. */
  time: number;
}

/** Everything that a mode may ask of the host. A mode names the members it wants and gets no others. */
export interface ModeHost {
  /** The canvas that shows the 3D picture. */
  dom: HTMLCanvasElement;
  /** The page element above the canvas, to which a mode adds its own elements. */
  uiEl: HTMLElement;
  renderer: WebGLRenderer;
  /** Gives the camera that draws the picture now. */
  camera(): Camera;
  /** The record by which a mode steers the host's camera. */
  cam: CameraState;
  input: ActionInput;
  /** Steers over cards and maps, by the actions `left`, `right`, `forward`, `back`, `confirm` and `cancel`. Keys such as
   * the arrows and Enter always do this, whatever the player has bound them to. On a gamepad, `previous` and `next` are
   * for windows with pages, and `drop` for those that hold things. */
  menuKeys: ActionInput;
  keys: CodeInput;
  /** Tells that a touch control of the mode is pressed or released, so that `input` answers for its action. The host's
   * own touch controls and its pause button show only in the built-in play. A mode brings those that it needs
   * (`ui/thumbs.ts`). */
  touch(action: string, down: boolean): void;
  /** Gives the device that the player has used last. */
  device(): Device;
  /** Plays a sound once. `SoundFallback` tells what plays if it has no clip. */
  sfx(name: string, options?: FxOptions, fallback?: string): void;
  /** Keeps one sound looping on a channel. Null stops it. */
  loop(channel: string, name: string | null, options?: LoopOptions): void;
  /** Answers whether the game is silent: muted by the player, an ad or the platform, or because its page is hidden. */
  muted(): boolean;
  /** Silences the level's music while the mode plays a tune of its own. */
  restMusic(on: boolean): void;
  /** Adds glowing particles. */
  fx(spec: ParticleSpec, count: number): void;
  /** Lets glowing sparks fly apart. */
  burst(pos: Vector3, colour: string, count: number): void;
  pause(): void;
  /** Opens the settings. The game pauses until they are closed. */
  settings(): void;
  /** Leaves the level for the hub, if the player came from there, or for the title. */
  toMenu(): void;
  /** Shows a short message. The text must be translated already. */
  toast(text: string, colour?: string): void;
  /** Adds to a counter, or raises it to `amount`, and shows the achievements that this unlocks. */
  achieve(counter: string, amount?: number, how?: "add" | "max"): void;
  /** Opens the list of achievements. */
  achievements(): void;
  /** Shakes the camera. A hard hit has 0.6. */
  shake(amount: number): void;
  /** Starts another level. */
  goto(levelId: string): void;
  /** Answers whether the game has a level with this id. A mode offers no way to one that is missing. */
  hasLevel(levelId: string): boolean;
  /** Shows an ad. The promise settles when it is over, or at once when there is none. */
  adBreak(): Promise<void>;
  /** Answers whether an ad that earns a reward can be shown now. */
  rewardReady(): boolean;
  /** Shows such an ad. The promise gives true when the player has earned the reward. */
  rewarded(): Promise<boolean>;
  /** Shows or hides the ad banner. */
  banner(show: boolean): void;
  /** True on platforms that can show ads. */
  adsAllowed: boolean;
  /** Stores the win. A mode calls it in the moment that decides the level, since the player may leave before `complete`
   * shows the card, and again when stars follow. `time` is in seconds. */
  keepWin(time: number): void;
  /** Ends the level as completed, with the host's card. Sparks fly at `pos`; `time` is in seconds. */
  complete(pos: Vector3, time: number): void;
  /** Counts the level as completed, so that its door in the square gets a tick, while play goes on without a card. This
   * is for modes without an end of their own. They call it at a great moment, such as the last boss or a first cup. */
  markDone(): void;
  /** Ends the level as lost, with the game-over card. */
  gameover(): void;
  /** Gives the player the level's first `count` stars. */
  stars(count: number): void;
  /** Gives the level's place in the campaign, counted from 1. It is 0 outside the campaign. */
  levelNo(): number;
  /** Gives the level's name, not translated. */
  levelName(): string;
  world: World;
  def: LevelDef;
  entities: Entity[];
  /** Holds the blocks of the world as 3D objects. */
  worldRoot: Object3D;
  /** Counts a finished match for the achievements. */
  onMatchEnd(info: MatchEndInfo): void;
}

/** What plays when a mode asks for a sound that has no clip: the synthesised sound of that name, a crystal's chime,
 * another clip and only then the chime, or nothing. */
export type SoundFallback = "same-name" | "crystal" | "clip-then-crystal" | "none";

type Counters = Readonly<Record<string, number>>;

/** What the file of a mode exports. */
interface ModeDefinition<T extends ComponentType = ComponentType, M extends keyof ModeHost = keyof ModeHost> {
  readonly type: T;
  /** The host services that the mode asks for. */
  readonly host: readonly M[];
  readonly sounds: SoundFallback;
  build(component: ComponentOf<T>, host: Pick<ModeHost, M>): ModeController;
  /** Answers whether the mode's own records, or the counters of `achieve`, show the win for which it calls `markDone`.
   * The square asks this for wins that are older than the ticks on its doors. */
  hasWon?(component: ComponentOf<T>, counters: Counters): boolean;
  /** Names the kind of match that a level plays, such as "checkers". Without this member it is "hub". */
  kind?(component: ComponentOf<T>): string;
  /** Makes the next match start at once, without the mode's menu. Called before a retry. */
  queueRestart?(kind: string): void;
  /** Opens the mode's ranking page. The promise settles when the page is closed. */
  openRanking?(parent: HTMLElement): Promise<void>;
  /** True when a game whose first level has this mode starts in it, without a title screen. */
  readonly startsAtOnce?: boolean;
  /** True when the mode plays well on a phone held upright, so that the player isn't asked to turn it. */
  readonly upright?: boolean;
  /** True when two people may play it at one screen. The buttons of every gamepad count then. */
  readonly forTwo?: boolean;
}

/** A mode's definition without its type parameters, so that all modes fit into one table. */
export interface AnyMode {
  readonly type: ComponentType;
  readonly host: readonly (keyof ModeHost)[];
  readonly sounds: SoundFallback;
  build(component: ComponentOf<ComponentType>, host: ModeHost): ModeController;
  hasWon?(component: ComponentOf<ComponentType>, counters: Counters): boolean;
  kind?(component: ComponentOf<ComponentType>): string;
  queueRestart?(kind: string): void;
  openRanking?(parent: HTMLElement): Promise<void>;
  readonly startsAtOnce?: boolean;
  readonly upright?: boolean;
  readonly forTwo?: boolean;
}

/** Lets the compiler check that a mode uses only the services that it names. */
export function defineMode<T extends ComponentType, M extends keyof ModeHost>(
  mode: ModeDefinition<T, M>,
): AnyMode {
  return mode as unknown as AnyMode;
}
