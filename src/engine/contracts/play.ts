// How the built-in play and the host use each other. `PlayHost` is what play may ask of the host. `BuiltInPlay` is
// what the host's loop, loading, menus and test drivers ask of play.
import type { Object3D, Vector3, Vector3Like } from "three";
import type { SoundEngine } from "../audio/sound-engine";
import type { Input } from "../input/input";
import type { ColorChannel } from "../level/constants";
import type { LevelDef, Vec3 } from "../level/level-def";
import type { Achievement } from "../ui/achievements";
import type { ElementUi } from "../ui/element-ui";
import type { GameUi } from "../ui/game-ui";
import type { Progress } from "../ui/progress";
import type { ScreenPoint } from "../ui/screen-data";
import type { Avatar } from "../world/avatar";
import type { Particles } from "../world/particles";
import type { Attempt } from "./attempt";
import type { CameraState } from "./camera-state";
import type { StateClock } from "./game-state";
import type { PlayExtension } from "./play-extension";
import type { RunningLevel } from "./running-level";

export interface PlayHost {
  readonly clock: StateClock;
  readonly level: RunningLevel;
  readonly cam: CameraState;
  readonly input: Input;
  readonly sfx: SoundEngine;
  readonly ui: GameUi;
  readonly progress: Progress;
  readonly fx: Particles;
  /** What a mode adds to the play of this level, or null. */
  readonly extension: PlayExtension | null;
  /** The element screens, or null when the game has none. */
  readonly eui: ElementUi | null;
  /** Gives the place of a point of the world on the page, in window pixels. It is written into `into` if that is given. */
  screenPoint(pos: Vector3Like, into?: ScreenPoint): ScreenPoint;
  /** Darkens the picture by a share from 0 to 1. Only levels with post-processing can be darkened. */
  setDarkness(share: number): void;
  /** Shows the HUD parts and touch controls that the level's components need. It must be called when a rule has added
   * or removed a component. */
  fitOverlay(): void;
  /** Holds objects that stay when another level loads, such as the player's figure. */
  readonly scene: Object3D;
  /** The index of the quarter-turn view, from 0 to 3. */
  view: number;
  /** Gives the camera's yaw in whole quarter turns, so that moves on the grid stay on the world's axes. */
  gridYaw(): number;
  /** Moves the camera to the player at once, in the current view. */
  showPlayer(): void;
  /** Shakes the camera. A hit has 0.3, a death 0.6. */
  shake(amount: number): void;
  /** Lets glowing sparks fly apart. `spread` is their speed. */
  burst(pos: Vector3, colour: string, count: number, spread: number): void;
  dust(pos: Vector3, count: number): void;
  blood(pos: Vector3, count: number, dir: number, spread?: number): void;
  showAchievements(list: readonly Achievement[]): void;
  /** Keeps achievements until the level-complete card shows. */
  queueAchievements(list: readonly Achievement[]): void;
  /** Tells whether the run that has just ended was a new record. */
  setLastRecord(record: boolean): void;
  /** Runs the action after so many milliseconds, unless another level loads before. Pauses don't count. */
  later(ms: number, action: () => void): void;
  readonly campaign: readonly LevelDef[];
  /** Every level of the game, by id. */
  readonly levels: ReadonlyMap<string, LevelDef>;
  /** Fades the picture and starts play in that level. Nothing happens while another level change runs. */
  openLevel(level: LevelDef): void;
  /** The level whose doors lead to the others, or null in a game without one. */
  readonly hubId: string | null;
  /** Opens the campaign's levels up to this index. */
  raiseCampaignProgress(index: number): void;
  /** Answers whether the player has won this level, by what its mode has stored. */
  hasWon(level: LevelDef): boolean;
}

export type ControllerKind = "platformer" | "swim" | "grid" | "pointer";

/** The player's body. All lengths are in blocks. */
export interface PlayerPosition {
  /** The middle of the body. */
  x: number;
  y: number;
  z: number;
  vx: number;
  vy: number;
  /** The side of the screen to which the player looks: -1 or 1. */
  facing: number;
  /** Seconds for which nothing can hurt the player. */
  invuln: number;
  /** Half the body's height. */
  readonly hh: number;
  readonly grounded: boolean;
  readonly pose: string;
}

/** The player's body and figure. One controller moves the player at a time, and `player` always holds the position. */
export interface PlayerRigFace {
  readonly ctrl: ControllerKind;
  /** Whether the player runs and jumps freely. `ctrl` is "grid" then. */
  readonly isoFree: boolean;
  readonly player: PlayerPosition;
  /** The player's figure. */
  readonly lumo: Avatar;
  /** The boss who fights the player, or null. The camera keeps boss and player in the picture. */
  readonly rival: Vector3Like | null;
  /** A place that the camera shows for a moment while the player stands elsewhere, or null. */
  readonly lookAt: Vector3Like | null;
  /** The direction in which the swimmer moves, in radians. */
  readonly heading: number;
  /** How far the swimmer's dash has recovered, from 0 to 1 (ready). Null when the level has no dash. */
  readonly dashReady: number | null;
  /** Chooses the controller and the figure that the level's components ask for. */
  load(): void;
  /** Puts the player into this cell of the world. */
  spawn(pos: Vec3): void;
  /** Puts only the active controller there. The side view has none, so its body stays. */
  spawnController(pos: Vec3): void;
  /** Moves the player through a story. The figure runs if it has speed, and stands otherwise. */
  puppet(x: number, z: number, vx: number, vz: number): void;
  /** Answers whether the player would be free of walls in that quarter-turn view. */
  fitsIn(view: number): boolean;
  /** Moves the figure to the body and animates it. If `still` is true, it only stands. While `halted`, the body waits
   * where it is, and the figure doesn't run on the spot. `dt` is slowed by slow motion. */
  updateFigure(dt: number, still: boolean, halted: boolean): void;
}

export interface BuiltInPlay {
  readonly rig: PlayerRigFace;
  readonly attempt: Readonly<Attempt>;
  /** True while a conversation, a window or the large map is open. The player stands still then. */
  readonly dialogOpen: boolean;
  /** Prepares the try: hearts, colours, stats, stars, portals and rules. World and entities must exist already. */
  load(): void;
  /** Play starts, also after a retry. */
  begin(): void;
  /** Plays one frame: it reads the keys, runs the fixed steps and shows prompts. `dt` is slowed by slow motion. */
  update(dt: number): void;
  /** Draws in every frame, whatever the game's state is: weapon, stamina, map. */
  updateVisual(dt: number): void;
  /** Places the signs of doors over the picture that was just drawn. */
  afterDraw(): void;
  /** Switches this colour on instead of any other, or off if it was on. */
  toggleColor(colour: ColorChannel): void;
  /** Takes hearts. `dir` is the side to which the player is thrown: -1 or 1. */
  damage(amount: number, dir: number): void;
  /** Puts the player back at the checkpoint. */
  respawn(): void;
  /** Ends the level as completed. Sparks fly at `pos`. `time` replaces the seconds that the play itself has counted. */
  completeLevel(pos: Vector3, time?: number): void;
  /** Stores the win, which `completeLevel` shows later. `time` is in seconds, as there. */
  keepWin(time?: number): void;
  /** True from `keepWin` to `completeLevel`. */
  readonly celebrates: boolean;
  /** Counts the level as completed, while play in it goes on. */
  markLevelDone(): void;
  /** Gives the player the level's first `count` stars. */
  collectStars(count: number): void;
  /** Gives the player all colours. */
  unlockColors(): void;
  teleportNextCheckpoint(): void;
  /** Tells the player why something isn't possible now. */
  deny(text: string): void;
  /** True when the player came by a door of the hub. The level's end then leads back there. */
  readonly goesHome: boolean;
  /** Takes the player back to the hub, with everything that was won. */
  leaveLevel(): void;
  /** Stores what the player has won, since the page may be about to close. */
  keep(): void;
  /** Ends a visit to a level behind a door of the hub, since the player has erased what he took there. */
  forgetVisit(): void;
  /** True when the level names another one that follows it. */
  readonly leadsOn: boolean;
  /** Starts the following level. A player who came by a door of the hub can still go back there. */
  goOn(): void;
  /** Must be called before a mode or a story starts another level, so that a player who came by a door of the hub can
   * still go back there. */
  movesOn(level: string): void;
  /** Closes an open window of the play. Gives false if there was none. */
  back(): boolean;
  /** How many stars the portal asks for. */
  readonly starsNeeded: number;
  /** How many of each item the player carries, by item id. Texts show these numbers in place of {id}. */
  readonly items: Readonly<Record<string, number>>;
  /** Gives how much of the level's crystals and stars the player has, from 0 to 100. */
  percent(): number;
  refreshHud(): void;
  /** Gives the stars as "2/5", and the same share as `percent`. */
  runInfo(): { stars: string; percent: number };
}
