// How the built-in play and the host meet. `PlayHost` is what play may ask of the host; `BuiltInPlay` is what
// the host's loop, loading, menus and test drivers ask of play.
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
  /** What a mode adds to the play of this level. */
  readonly extension: PlayExtension | null;
  /** The element screens; null when the game has none. */
  readonly eui: ElementUi | null;
  /** The place of a point of the world on the page, in window pixels. */
  screenPoint(pos: Vector3Like): ScreenPoint;
  /** Darkens the picture of levels with post-processing, 0 to 1. */
  setDarkness(share: number): void;
  /** HUD and touch controls show what the level has a use for, after a rule gave or took a component. */
  fitOverlay(): void;
  /** Parent of what belongs to the player and outlives a level, such as the figure. */
  readonly scene: Object3D;
  /** Index of the quarter-turn view, 0 to 3. */
  view: number;
  /** The camera's yaw in whole quarter turns: steps by it stay on the world's axes. */
  gridYaw(): number;
  /** The camera goes to the player at once, and looks the way of the current view. */
  showPlayer(): void;
  shake(amount: number): void;
  burst(pos: Vector3, colour: string, count: number, spread: number): void;
  dust(pos: Vector3, count: number): void;
  blood(pos: Vector3, count: number, dir: number, spread?: number): void;
  showAchievements(list: readonly Achievement[]): void;
  /** Achievements that wait for the complete screen. */
  queueAchievements(list: readonly Achievement[]): void;
  /** The run that just ended was, or was not, a new record. */
  setLastRecord(record: boolean): void;
  /** Runs after so many milliseconds of this level; dropped when another level loads. */
  later(ms: number, action: () => void): void;
  readonly campaign: readonly LevelDef[];
  /** Every level of the game, by id. */
  readonly levels: ReadonlyMap<string, LevelDef>;
  /** Through a door: the picture fades, and play goes on there. Dropped while another change runs. */
  openLevel(level: LevelDef): void;
  readonly hubId: string | null;
  /** Opens the campaign up to and with this index. */
  raiseCampaignProgress(index: number): void;
}

export type ControllerKind = "platformer" | "swim" | "grid" | "pointer";

export interface PlayerPosition {
  x: number;
  y: number;
  z: number;
  vx: number;
  vy: number;
  facing: number;
  invuln: number;
  readonly hh: number;
  readonly grounded: boolean;
  readonly pose: string;
}

/** The player's bodies and figure. One controller moves at a time; `player` always holds the position. */
export interface PlayerRigFace {
  readonly ctrl: ControllerKind;
  readonly player: PlayerPosition;
  readonly lumo: Avatar;
  /** The boss who fights the player: both stay in the picture. */
  readonly rival: Vector3Like | null;
  /** A place that the camera shows for a moment while the player stands elsewhere, or null. */
  readonly lookAt: Vector3Like | null;
  /** Of the swimmer, radians. */
  readonly heading: number;
  /** Dash of the swimmer, 0 (just used) to 1 (ready); null when the level has none. */
  readonly dashReady: number | null;
  /** Picks controller and figure for the level's components. */
  load(): void;
  /** Puts the body and the active controller at a block position. */
  spawn(pos: Vec3): void;
  spawnController(pos: Vec3): void;
  /** A story walks the player along the ground; the speed shows as running, none as standing. */
  puppet(x: number, z: number, vx: number, vz: number): void;
  fitsIn(view: number): boolean;
  /** Moves the figure to the body and animates it; `dt` is slowed by slow motion. */
  updateFigure(dt: number, still: boolean): void;
}

export interface BuiltInPlay {
  readonly rig: PlayerRigFace;
  readonly attempt: Readonly<Attempt>;
  /** A dialog, tutorial or window of the play itself holds the keys. */
  readonly dialogOpen: boolean;
  /** The level's start: hearts, colours, stats, stars, portals, rules. Called when world and entities stand. */
  load(): void;
  /** Play starts (also after a retry). */
  begin(): void;
  /** One displayed frame of play: buffered presses, the fixed steps, prompts. `dt` is slowed by slow motion. */
  update(dt: number): void;
  /** Per-frame pictures of play in every state: weapon, stamina, explore map. */
  updateVisual(dt: number): void;
  /** What lies over the picture is placed by the camera that drew it. */
  afterDraw(): void;
  toggleColor(colour: ColorChannel): void;
  damage(amount: number, dir: number): void;
  /** Puts the player back at the checkpoint. */
  respawn(): void;
  /** A mode may bring a time of its own. */
  completeLevel(pos: Vector3, time?: number): void;
  /** The level counts as completed, and play goes on in it. */
  markLevelDone(): void;
  /** A mode has won the level's first `count` stars. */
  collectStars(count: number): void;
  unlockColors(): void;
  teleportNextCheckpoint(): void;
  deny(text: string): void;
  /** The level was entered by a door of the hub, and its end leads back there. */
  readonly goesHome: boolean;
  /** Back to the hub, with what the player has won. */
  leaveLevel(): void;
  /** Writes down what the player has won: the page may be about to close. */
  keep(): void;
  /** The level itself names one that follows it. */
  readonly leadsOn: boolean;
  /** To that one, as a guest of the hub still. */
  goOn(): void;
  /** A mode leads to another of its levels: who is a guest of the hub stays one. */
  movesOn(level: string): void;
  /** Closes a window of the play; false when none was open. */
  back(): boolean;
  readonly starsNeeded: number;
  /** What the player carries, by item id; texts name the counts as {id}. */
  readonly items: Readonly<Record<string, number>>;
  percent(): number;
  refreshHud(): void;
  runInfo(): { stars: string; percent: number };
}
