// The record that says what every menu screen and HUD text of a game looks like. Each game writes its own.
// Texts are Portuguese source texts; an empty one means that nothing is shown.
import type { MusicKey, PictureKey } from "../level/names";

type Align = "left" | "center" | "right";

/** How far a part of a screen was moved: percent of the window, and a scale. */
export interface LayoutOffset {
  x?: number;
  y?: number;
  s?: number;
}

/** What a button can do. Some ask for more behind a colon, as "level:meadow" does. */
export type ButtonCommand =
  // On to the level or the hub where the player is.
  | "play"
  // Straight into the level behind the colon.
  | "level"
  | "levels"
  | "achievements"
  // The settings.
  | "controls"
  | "ranking"
  | "daily"
  | "tutorial"
  // The game's own screen behind the colon, one of `custom`.
  | "screen"
  // The address behind the colon.
  | "url"
  | "title"
  | "back"
  | "quit"
  | "editor-soon"
  | "community-soon"
  // In a level.
  | "pause"
  | "resume"
  | "retry"
  | "menu"
  | "next"
  // Element screens of these names.
  | "leaderboard"
  | "credits"
  // Picks the next level on an element screen.
  | "nextLevel"
  // The game mode does what stands behind the colon.
  | "game"
  // In the settings and in the list of levels.
  | "bind"
  | "restore"
  | "reset"
  | "index"
  // The lesson of the dentist.
  | "edu";

/** A command with what it asks for. */
type ButtonAction = string;

export interface ScreenButtonDef {
  label: string;
  action: ButtonAction;
  /** What the action asks for, if that doesn't stand behind its colon. */
  target?: string;
  icon?: PictureKey;
}

/** What every screen section may carry. */
export interface ScreenSection {
  /** Colour over the 3D view behind the screen. */
  overlay?: string;
  layout?: Record<string, LayoutOffset>;
  align?: Align;
  /** Below the overlay colour. */
  bgImage?: PictureKey;
  /** Replace the screen's own buttons. */
  buttons?: ScreenButtonDef[];
}

export interface StyleSection {
  fontTitle: string;
  fontBody: string;
  ink: string;
  paper: string;
  accent: string;
  text: string;
  hudBg?: string;
  boxBg?: string;
  cardOff?: string;
  cardOffText?: string;
  toastBg?: string;
  toastAccent?: string;
}

/** Pairs of pictures, closed and open, by the shape of the window. */
export interface TitleArt {
  land: [PictureKey, PictureKey];
  port?: [PictureKey, PictureKey];
  tall?: [PictureKey, PictureKey];
  /** Ellipse of the pointer's hot spot in fractions of the window: centre x, centre y, radius x, radius y. */
  hot?: { land?: [number, number, number, number]; port?: [number, number, number, number] };
}

interface TitleSection extends ScreenSection {
  logoLine1: string;
  logoSmall: string;
  logoLine2: string;
  image: PictureKey;
  showColorSquares: boolean;
  tag: string;
  /** Radians per second. */
  cameraSpin: number;
  music: MusicKey;
  buttonPlay: string;
  buttonContinue: string;
  buttonLevels: string;
  buttonAchievements: string;
  buttonCommunity: string;
  buttonEditor: string;
  buttonSettings: string;
  /** Shows the button. Nothing stands behind it yet: it says `communitySoonInfo`. */
  communityEnabled: boolean;
  /** Shows the button, which says `editorSoonInfo`. */
  editorEnabled: boolean;
  /** `false` shows both buttons anyway, marked with `comingSoon`. */
  hideComingSoon?: boolean;
  comingSoon: string;
  communitySoonInfo: string;
  editorSoonInfo: string;
  /** Shown instead of the 3D scene. */
  stillImage?: PictureKey;
  art?: TitleArt;
}

interface LevelsSection extends ScreenSection {
  style: "list" | "map";
  /** Every campaign level is open. */
  allOpen?: boolean;
  title: string;
  locked: string;
  back: string;
  mapHint: string;
  mapHintTouch: string;
  play: string;
  lockedInfo: string;
  best: string;
  bestTime: string;
  need: string;
  newLevel: string;
}

export interface ControlsSection extends ScreenSection {
  title: string;
  keyboard: string;
  pad: string;
  pressKey: string;
  pressPad: string;
  padOn: string;
  padNone: string;
  extraInfo?: string;
  restore: string;
  restored: string;
  back: string;
  saveTitle: string;
  saveEmpty: string;
  saveLast: string;
  saveLevels: string;
  saveStars: string;
  saveAchievements: string;
  reset: string;
  resetConfirm: string;
  resetDone: string;
  /** Label of each rebindable action: empty hides its row, absent shows the action's name. */
  [label: `a_${string}`]: string | undefined;
}

interface AchievementsSection extends ScreenSection {
  title: string;
  locked: string;
  back: string;
}

interface PauseSection extends ScreenSection {
  title: string;
  resume: string;
  retry: string;
  settings: string;
  menu: string;
}

interface GameoverSection extends ScreenSection {
  title: string;
  subtitle: string;
  image: PictureKey;
  /** Degrees. */
  imageRotate: number;
  imageGray: boolean;
  titleColor: string;
  retry: string;
  menu: string;
}

interface CompleteSection extends ScreenSection {
  title: string;
  titleFinal: string;
  subtitleFinal: string;
  image: PictureKey;
  titleColor: string;
  next: string;
  retry: string;
  menu: string;
  statTime: string;
  statCrystals: string;
  statHits: string;
  statFalls: string;
  statStars: string;
  statPercent: string;
}

interface HudSection {
  /** Placeholders: {fase}, {cristais}, {estrelas}. */
  intro: string;
  leverPrompt: string;
  showCompass: boolean;
  achievementPopup: string;
  starToast: string;
  rotatePhone: string;
  rotateAnyway: string;
}

/** A screen of the game's own, shown as "custom:<id>". */
export interface CustomScreenDef extends ScreenSection {
  title?: string;
  /** May hold key marks such as "[@interact]"; line breaks are kept. */
  text?: string;
  image?: PictureKey;
}

export interface ElementUiStyle {
  font: string;
  text: string;
  hover: string;
  accent: string;
  /** "#rrggbb" */
  panel: string;
  panelOpacity: number;
  hoverScale: number;
  /** "chip" boxes the buttons; anything else leaves them plain text. */
  buttons: string;
  hudTop?: string;
  hudBottom?: string;
  /** The classic top HUD stays visible. */
  keepHud?: boolean;
}

export type UiElementType =
  | "text"
  | "image"
  | "button"
  | "options"
  | "timer"
  | "score"
  | "minimap"
  | "pauseButton"
  | "stats"
  | "achStats"
  | "achList"
  | "combo"
  | "effects"
  | "zone"
  | "tutorialBox"
  | "levelSelect"
  // The grid of levels, whatever the game.
  | "teethMap"
  | "board";

export interface UiElementDef {
  id?: string;
  type: UiElementType;
  key?: string;
  /** Text key by platform name, in place of `key`. */
  portalKey?: Record<string, string>;
  action?: ButtonAction;
  icon?: PictureKey;
  /** Anchor position in percent of the window. */
  x: number;
  y: number;
  /** Anchor point inside the element, as fractions. */
  ax?: number;
  ay?: number;
  /** Font size: min(size vh, size × 1.15 vw). */
  size: number;
  color?: string;
  opacity?: number;
  weight?: number;
  /** In vw. */
  width?: number;
  /** At most, in vh. */
  height?: number;
  shadow?: boolean;
  cls?: string;
  primary?: boolean;
  visible?: boolean;
  only?: "leaderboard" | "desktopApp" | "multiLevel" | "touch" | "desktop";
  /** Laid over this element when the window is taller than wide. */
  portrait?: Partial<UiElementDef>;
}

export interface ElementScreenDef {
  panel?: boolean;
  bgImage?: PictureKey;
  elements: UiElementDef[];
}

export interface ElementUiDef {
  style: ElementUiStyle;
  screens: Record<string, ElementScreenDef>;
}

export interface ScreensConfig {
  style: StyleSection;
  title: TitleSection;
  levels: LevelsSection;
  controls: ControlsSection;
  achievements: AchievementsSection;
  pause: PauseSection;
  gameover: GameoverSection;
  complete: CompleteSection;
  hud: HudSection;
  elements?: ElementUiDef;
  custom?: Record<string, CustomScreenDef>;
  /** Board-game texts by text key, laid over the built-in ones. */
  chess?: Record<string, string>;
}
