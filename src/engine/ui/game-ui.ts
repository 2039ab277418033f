// The HTML overlay over the 3D view, as the host sees it. Each call goes to the part that owns the matter.
import type { Action, RebindDevice } from "../input/bindings";
import { type Device, isTyping } from "../input/input";
import { learnKeyNames, learnKeyNamesBy } from "../input/key-names";
import type { ColorChannel } from "../level/constants";
import type { HudButtonDef } from "../level/rule-def";
import { onLanguageChange } from "../texts/translate";
import { holdSecondPresses } from "./fresh-view";
import { glyphMode, renewGlyphs, setGlyphMode } from "./glyphs";
import { DialogBox } from "./hud/dialog-box";
import { Hud } from "./hud/hud";
import { type MapAction, MapLayer } from "./hud/map-layer";
import { Notices } from "./hud/notices";
import { type Capture, KeyCapture } from "./key-capture";
import { LEGAL_CSS } from "./legal-links";
import { sendLostClicks } from "./lost-clicks";
import { overlayZoom } from "./overlay-zoom";
import { keepPageAround } from "./page-around";
import { makeDiv } from "./pieces";
import type {
  AchievementView,
  CompleteStats,
  DialogView,
  HudParts,
  HudStat,
  LevelListEntry,
  MapInfo,
  MapLabel,
  MenuAction,
  SaveInfo,
  ScreenPoint,
  WaysOut,
} from "./screen-data";
import { MenuContent } from "./screens/menu-content";
import { ScreenLayer } from "./screens/screen-layer";
import { onUiConfigChange, uiConfig } from "./screens-config";
import type { StyleSection } from "./screens-types";
import { TouchControls } from "./touch-controls";
import { TurnHint } from "./turn-hint";
import { endTurnedTouches } from "./turned-touches";
import "./style/overlay.css";
import "./style/screens.css";
import "./style/hud.css";

/** A tap is over within this many milliseconds. */
const TAP_MS = 400;

/** Colours that a game may leave to the style sheet, each with its CSS variable. */
const OPTIONAL_COLOURS = {
  hudBg: "--hud-bg",
  boxBg: "--box-bg",
  cardOff: "--card-off",
  cardOffText: "--card-off-text",
  toastBg: "--toast-bg",
  toastAccent: "--toast-accent",
} as const satisfies Partial<Record<keyof StyleSection, string>>;

export class GameUi {
  readonly el = makeDiv("ui");
  readonly touch: TouchControls;
  readonly turnHint = new TurnHint();

  // The host sets these.
  onAction: (screen: string, action: MenuAction) => void = () => {};
  onMenuMove: () => void = () => {};
  onMapAction: (action: MapAction) => void = () => {};
  onTouch: (action: string, down: boolean) => void = () => {};
  /** Tells where the buttons that leave play lead at the moment. */
  set ways(ways: () => WaysOut) {
    this.content.ways = ways;
  }
  redirect?: (screen: string | null) => boolean;
  onHud?: (on: boolean) => void;

  private readonly content = new MenuContent();
  private readonly screens: ScreenLayer;
  private readonly capture: KeyCapture;
  private readonly hud: Hud;
  private readonly dialog: DialogBox;
  private readonly map: MapLayer;
  private readonly notices: Notices;
  private zoom = 1;
  private touchedAt = Number.NEGATIVE_INFINITY;

  constructor(private readonly container: HTMLElement) {
    container.append(this.el);
    const legal = document.createElement("style");
    legal.textContent = LEGAL_CSS;
    document.head.append(legal);

    this.touch = new TouchControls(container, (action, down) => this.onTouch(action, down));
    this.screens = new ScreenLayer(this.content, {
      onAction: (screen, action) => (action === "sound" ? this.tap("mute") : this.onAction(screen, action)),
      onMenuMove: () => this.onMenuMove(),
      redirect: (screen) => this.redirect?.(screen) ?? false,
    });
    this.capture = new KeyCapture({
      changed: () => this.rerender(),
      toast: (text) => this.toast(text),
      bound: () => this.onMenuMove(),
    });
    this.content.capturing = () => this.capture.current;
    this.hud = new Hud(this.touch, () => this.tap("interact"));
    // The dialog isn't a part of the HUD, which a cutscene hides while people talk.
    this.dialog = new DialogBox(
      this.el,
      () => this.zoom,
      () => this.tap("tap"),
    );
    this.map = new MapLayer(this.el, (action) => this.onMapAction(action));
    this.notices = new Notices(this.el);
    this.el.append(
      this.hud.el,
      this.map.el,
      this.screens.screenEl,
      this.notices.flash,
      this.notices.popups,
      this.notices.toasts,
    );

    window.addEventListener("pointerdown", ({ timeStamp }) => (this.touchedAt = timeStamp), {
      capture: true,
    });
    holdSecondPresses();
    sendLostClicks();
    endTurnedTouches();
    keepPageAround();
    this.applyStyle();
    this.applyZoom();
    window.addEventListener("resize", () => this.applyZoom());
    // A phone that has just been turned may report its old size at first. Once the page has the new one, all who
    // listen are told again.
    new ResizeObserver(() => window.dispatchEvent(new Event("resize"))).observe(container);
    for (const event of ["gamepadconnected", "gamepaddisconnected"]) {
      window.addEventListener(event, () => {
        if (this.current === "controls" && !this.capturing) this.rerender();
      });
    }
    onUiConfigChange(() => {
      this.applyStyle();
      this.rerender();
    });
    onLanguageChange(() => {
      this.rerender();
      this.hud.redrawGlyphs();
      this.map.refreshHint();
    });
    this.hud.refreshCompass();
    const renameKeys = (changed: boolean) => {
      if (!changed) return;
      renewGlyphs();
      this.redrawGlyphs();
    };
    void learnKeyNames().then(renameKeys);
    // A screen that is drawn again loses what is being typed into it.
    const learn = (event: KeyboardEvent) => isTyping(event) || renameKeys(learnKeyNamesBy(event));
    window.addEventListener("keydown", learn, { capture: true });
  }

  // Menu screens.

  /** The name of the screen that shows, or null. Screens that the element UI shows count too. */
  get current(): string | null {
    return this.screens.current;
  }

  get menuIndex(): number {
    return this.screens.menuIndex;
  }

  show(screen: string | null): void {
    if (screen !== "controls") this.capture.end();
    this.screens.show(screen);
    // The player may have bound other keys in the settings.
    if (screen === null) this.redrawGlyphs();
  }

  rerender(): void {
    this.screens.rerender();
  }

  buttons(): HTMLElement[] {
    return this.screens.buttons();
  }

  select(index: number): void {
    this.screens.select(index);
  }

  menuMove(delta: number, sideways = false): void {
    this.screens.menuMove(delta, sideways);
  }

  menuConfirm(): void {
    this.screens.menuConfirm();
  }

  menuBack(): void {
    if (this.capturing) this.cancelCapture();
    else this.screens.menuBack();
  }

  showControls(saveInfo: SaveInfo, armed = false): void {
    const asks = armed && !this.content.resetArmed;
    this.content.saveInfo = saveInfo;
    this.content.resetArmed = armed;
    this.show("controls");
    // The harmless button is selected, so that a quick press without reading loses nothing.
    if (asks) this.screens.selectAction("back");
  }

  /** With progress, the title's play button says "continue". */
  setHasProgress(on: boolean): void {
    this.content.hasProgress = on;
  }

  showLevels(entries: readonly LevelListEntry[]): void {
    this.content.levelList = entries;
    this.show("levels");
  }

  showComplete(hasNext: boolean, finished: boolean, stats: CompleteStats): void {
    this.content.completeInfo = { hasNext, finished, stats };
    this.show("complete");
  }

  showGameOver(stats: Readonly<Record<string, string>> = {}): void {
    this.content.gameoverStats = stats;
    this.show("gameover");
  }

  showAchievements(list: readonly AchievementView[]): void {
    this.content.achievementList = list;
    this.show("achievements");
  }

  // Binding keys.

  get capturing(): Capture | null {
    return this.capture.current;
  }

  get justCaptured(): boolean {
    return this.capture.justCaptured;
  }

  set justCaptured(on: boolean) {
    this.capture.justCaptured = on;
  }

  startCapture(device: RebindDevice, action: Action): void {
    this.capture.start(device, action);
  }

  cancelCapture(): void {
    this.capture.cancel();
  }

  finishCapture(code: string): void {
    this.capture.finish(code);
  }

  // Screen edit mode.

  get editMode(): boolean {
    return this.screens.editor.editMode;
  }

  selectEditEl(part: string | null): void {
    this.screens.editor.select(part, this.current);
  }

  // Play.

  /** Called in every frame with the device that the player used last. */
  setDevice(device: Device): void {
    if (device === glyphMode) return;
    // The first tap on a menu must find the buttons that the player saw, which may change for fingers.
    if (this.current !== null && performance.now() - this.touchedAt < TAP_MS) return;
    setGlyphMode(device);
    document.documentElement.classList.toggle("touch-device", device === "touch");
    window.dispatchEvent(new Event("resize"));
    this.redrawGlyphs();
  }

  private redrawGlyphs(): void {
    this.hud.redrawGlyphs();
    this.dialog.redraw();
    this.map.refreshHint();
    if (!this.capturing) this.rerender();
  }

  showHud(on: boolean): void {
    this.hud.show(on);
    this.onHud?.(on);
  }

  setStats(stats: readonly HudStat[]): void {
    this.hud.setStats(stats);
  }

  setHearts(hp: number, max: number): void {
    this.hud.setHearts(hp, max);
  }

  bumpHeart(): void {
    this.hud.bumpHeart();
  }

  setGems(got: ReadonlySet<ColorChannel>, active: ColorChannel | null): void {
    this.hud.setGems(got, active);
  }

  setStars(got: number, total: number, needed = total): void {
    this.hud.setStars(got, total, needed);
  }

  setHudParts(parts: HudParts): void {
    this.hud.setHudParts(parts);
  }

  setCompass(yaw: number): void {
    this.hud.setCompass(yaw);
  }

  setHint(text: string | null): void {
    this.hud.setHint(text);
  }

  setPrompt(text: string | null): void {
    this.hud.setPrompt(text);
  }

  minimap(size: number | null): HTMLCanvasElement | null {
    return this.hud.minimap(size);
  }

  setDash(left: number | null, onPress: (down: boolean) => void): void {
    this.hud.setDash(left, onPress);
  }

  setButtons(defs: readonly HudButtonDef[], onPress: (id: string) => void): void {
    this.hud.setButtons(defs, onPress);
  }

  showDialog(view: DialogView | null): void {
    this.dialog.show(view);
  }

  moveDialog(point: ScreenPoint): void {
    this.dialog.move(point);
  }

  // Campaign map.

  showMap(on: boolean): void {
    this.map.show(on);
  }

  setMapLabels(labels: readonly MapLabel[]): void {
    this.map.setLabels(labels);
  }

  setMapInfo(info: MapInfo): void {
    this.map.setInfo(info);
  }

  // Notices.

  toast(text: string, colour?: string, once?: boolean): void {
    this.notices.toast(text, colour, once);
  }

  clearToasts(): void {
    this.notices.clearToasts();
  }

  achievementPopup(item: { name: string; icon: string }): void {
    this.notices.achievementPopup(item);
  }

  flashScreen(colour: string, opacity?: number): void {
    this.notices.flashScreen(colour, opacity);
  }

  fade(on: boolean, loads?: boolean): void {
    this.notices.fade(on, loads);
  }

  /** Acts like a touch control that is pressed for a moment. */
  private tap(action: string): void {
    this.onTouch(action, true);
    this.onTouch(action, false);
  }

  // Look.

  private applyStyle(): void {
    const { style } = uiConfig;
    const root = document.documentElement.style;
    for (const name of ["ink", "paper", "accent", "text"] as const)
      root.setProperty(`--${name}`, style[name]);
    root.setProperty("--font-title", `'${style.fontTitle}', monospace`);
    root.setProperty("--font-body", `'${style.fontBody}', monospace`);
    for (const [key, variable] of Object.entries(OPTIONAL_COLOURS)) {
      const colour = style[key as keyof typeof OPTIONAL_COLOURS];
      if (colour) root.setProperty(variable, colour);
      else root.removeProperty(variable);
    }
    this.hud.applyCompass();
  }

  private applyZoom(): void {
    const touch = document.documentElement.classList.contains("touch-device");
    const { clientWidth, clientHeight } = this.container;
    const { z, compact } = overlayZoom(clientWidth, clientHeight, touch);
    this.el.style.setProperty("--z", String(z));
    // Older Firefoxes round a zoom. Sizes must be divided by the one they draw with, or the overlay's edge would lie
    // outside the window.
    this.zoom = Number.parseFloat(getComputedStyle(this.el).zoom) || z;
    this.el.style.setProperty("--z", String(this.zoom));
    this.el.classList.toggle("compact", compact);
  }
}
