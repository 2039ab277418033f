// The game. It builds the subsystems (called rooms) and hands them to each other. Each room names what it needs from
// here.
import { SoundEngine } from "../audio/sound-engine";
import { CameraState } from "../contracts/camera-state";
import type { PlayerRigFace } from "../contracts/play";
import { RunningLevel } from "../contracts/running-level";
import { Delays } from "../core/delays";
import { bindsCtrl } from "../input/bindings";
import { Input } from "../input/input";
import { dressPage } from "../kit/cards/dress";
import { guardCtrl } from "../kit/guard-ctrl";
import { GAME_TUNING } from "../level/constants";
import type { LevelDef } from "../level/level-def";
import { MODES } from "../modes/table";
import { platform } from "../platform/platform";
import { CampaignMap } from "../play/map/campaign-map";
import { MAP_LEVEL } from "../play/map/map-level";
import { Play } from "../play/play";
import { onLanguageChange } from "../texts/translate";
import type { ElementUi } from "../ui/element-ui";
import { GameUi } from "../ui/game-ui";
import { menuHook, menuName } from "../ui/menu-name";
import { isInSight, watchFrame } from "../ui/page-around";
import { Progress } from "../ui/progress";
import { onUiConfigChange } from "../ui/screens-config";
import { Debug } from "./dev/debug";
import { EditorPreview } from "./dev/editor-preview";
import { RouteTester } from "./dev/route-tester";
import { TestDrivers } from "./dev/test-drivers";
import { AdBreaks } from "./flow/ad-breaks";
import { Awards } from "./flow/awards";
import { HUB_LEVEL_ID, LEVELS_BY_ID } from "./flow/campaign";
import { CampaignMapFlow } from "./flow/campaign-map-flow";
import { CinemaSettings } from "./flow/cinema-settings";
import { Cutscenes } from "./flow/cutscenes";
import { ElementMenus } from "./flow/element-menus";
import { ExtensionSlot } from "./flow/extension-slot";
import { LevelChange } from "./flow/level-change";
import { LevelLoader } from "./flow/level-loader";
import { steerMapWith } from "./flow/map-pointer";
import { MenuInput } from "./flow/menu-input";
import { Menus } from "./flow/menus";
import { makeModeHost } from "./flow/mode-host";
import { ModeSlot } from "./flow/mode-slot";
import { steerOrbitWith } from "./flow/orbit-pointer";
import { PlayEntry } from "./flow/play-entry";
import { makePlayHost } from "./flow/play-host";
import { Session } from "./flow/session";
import { TitlePicture } from "./flow/title-picture";
import { GameClock } from "./game-clock";
import { FrameLoop } from "./loop";
import { View } from "./view/view";

const AUTOTEST_DELAY_MS = 300;
const MAP_DELAY_MS = 50;

declare global {
  /** The game for scripts in the page. It is set only when the page's address asks for it. */
  var __game: Game | undefined;
  var __test: RouteTester | undefined;
}

export class Game {
  // Parts that all rooms share.
  readonly platform = platform;
  readonly clock = new GameClock((on) => platform.gameplay(on));
  readonly level = new RunningLevel();
  readonly cam = new CameraState(GAME_TUNING.titleViewHeight);
  readonly input = new Input();
  readonly sfx = new SoundEngine();
  readonly progress = new Progress();
  readonly timers = new Delays();
  readonly ui: GameUi;

  readonly change: LevelChange;
  readonly ads: AdBreaks;
  readonly awards: Awards;
  readonly slot: ModeSlot;
  readonly view: View;
  readonly play: Play;
  readonly extension: ExtensionSlot;
  readonly loader: LevelLoader;
  readonly cutscenes: Cutscenes;
  readonly session: Session;
  readonly playEntry: PlayEntry;
  readonly cinema: CinemaSettings;
  readonly titlePicture: TitlePicture;
  readonly mapFlow: CampaignMapFlow;
  readonly menus: Menus;
  readonly elementMenus: ElementMenus;
  readonly menuInput: MenuInput;
  readonly debug: Debug;
  readonly loop: FrameLoop;
  readonly drivers: TestDrivers;

  // Methods that scripts in the page call on `__game`.
  readonly sim: TestDrivers["sim"] = (...args) => this.drivers.sim(...args);
  readonly restartForTest = () => this.drivers.restartForTest();
  readonly loadCampaignLevel = (index: number) => this.drivers.loadCampaignLevel(index);
  readonly runInfo = () => this.drivers.runInfo();
  readonly lookTest: TestDrivers["lookTest"] = (options) => this.drivers.lookTest(options);
  readonly applyTheme: TestDrivers["applyTheme"] = (theme) => this.drivers.applyTheme(theme);
  readonly autotest = () => this.drivers.autotest();
  readonly combatTest = () => this.drivers.combatTest();
  readonly levelsOrder = () => this.drivers.levelsOrder();
  readonly hubDef = () => this.drivers.hubDef();

  constructor(readonly container: HTMLElement) {
    this.ui = new GameUi(container);
    dressPage();
    this.change = new LevelChange(
      this.clock,
      (closed) => this.ui.fade(closed, true),
      () => {
        this.ui.clearToasts();
        this.slot.controller()?.leave?.();
      },
    );
    this.ads = new AdBreaks(platform, this.clock, this.sfx);
    this.awards = new Awards(this);
    this.slot = new ModeSlot(this.level, this.sfx, MODES, makeModeHost(this), this.input);
    this.view = new View(this);
    const playHost = makePlayHost(this);
    this.play = new Play(playHost);
    this.extension = new ExtensionSlot(this.level, () => ({
      host: playHost,
      play: this.play,
      renderer: this.view.pipeline.renderer,
      scene: this.view.pipeline.scene,
      fxAdd: this.view.effects.fxAdd,
      camera: () => this.view.rig.activeCam,
      reload: () => this.menus.rebuildLevel(),
    }));
    this.loader = new LevelLoader(this);
    this.cutscenes = new Cutscenes(this);
    this.session = new Session(this);
    this.playEntry = new PlayEntry(this);
    this.cinema = new CinemaSettings(this);
    this.titlePicture = new TitlePicture(this);
    this.mapFlow = new CampaignMapFlow(
      this,
      (levels, selected) => new CampaignMap(levels, selected, MAP_LEVEL),
    );
    this.menus = new Menus(this);
    this.elementMenus = new ElementMenus(this);
    this.menuInput = new MenuInput(this);
    this.debug = new Debug(this);
    this.loop = new FrameLoop(this);
    this.drivers = new TestDrivers(this);
    this.listen();
    this.readAddress();
  }

  start(): void {
    this.loop.start();
  }

  get rules() {
    return this.play.rules;
  }

  /** What the player takes into a level behind a door, or null in the hub. */
  get hubReturn() {
    return this.play.visits.current;
  }

  get currentLevel(): LevelDef {
    return this.level.def;
  }

  get currentLevelId(): string {
    return this.drivers.currentLevelId;
  }

  get campaignLength(): number {
    return this.drivers.campaignLength;
  }

  get eui(): ElementUi | null {
    return this.elementMenus.eui;
  }

  player(): PlayerRigFace {
    return this.play.rig;
  }

  cinemaPref(): string {
    return this.cinema.cinemaPref();
  }

  get cinemaRender(): (block: HTMLElement) => void {
    return this.cinema.cinemaRender;
  }

  /** Adds the page's listeners. They and the game stay as long as the page. */
  private listen(): void {
    const { clock, input, menus, sfx, ui } = this;
    ui.onTouch = (action, down) => input.touch(action, down);
    ui.onAction = (screen, action) => menus.onMenu(screen, action);
    ui.onMenuMove = () => sfx.play("ui_move");
    menuHook.leadsToSquare = () => this.play.goesHome;
    ui.ways = () => {
      const home = this.play.goesHome ? menuName() : undefined;
      // The square always starts in the same way, so "Restart level" would do nothing there.
      const retry = this.level.def.id === HUB_LEVEL_ID ? null : this.slot.pauseWay;
      return { retry, home, next: this.play.leadsOn ? undefined : home };
    };
    platform.onMute((muted) => sfx.setExternalMute("platform", muted));
    const shownOrHidden = () => {
      const hidden = document.hidden || !isInSight();
      sfx.setExternalMute("hidden", hidden);
      if (!hidden) return;
      menus.interrupt();
      this.play.keep();
    };
    document.addEventListener("visibilitychange", shownOrHidden);
    watchFrame(this.container, shownOrHidden);
    window.addEventListener("pagehide", () => this.play.keep());
    window.addEventListener("gamepaddisconnected", () => {
      // A gamepad that is put down may switch itself off. Only a player who uses it needs a pause then.
      if (input.device === "pad") menus.interrupt();
    });
    // Phones count a touch only when it ends, and older iPhones only by its own event. Cards keep presses from what is
    // behind them, so these listeners come first.
    for (const press of ["keydown", "pointerup", "touchend"]) {
      window.addEventListener(press, () => sfx.unlock(), { capture: true });
    }
    guardCtrl(() => clock.state === "playing" && bindsCtrl());
    window.addEventListener("resize", () => clock.requestFrame());
    // Only the page of an editor changes the screens, or the language while the map or the achievements are open.
    for (const listen of [onLanguageChange, onUiConfigChange]) {
      listen(() => {
        if (ui.current === "levels") menus.openLevels("list");
        else if (ui.current === "achievements") menus.openAchievements();
        else if (clock.state === "map") this.mapFlow.openMap();
      });
    }
    const canvas = this.view.pipeline.renderer.domElement;
    canvas.addEventListener("webglcontextlost", () => menus.interrupt());
    steerMapWith(canvas, this.mapFlow, clock);
    steerOrbitWith(canvas, this.view.rig, clock, () => this.play.rig);
  }

  /** A game whose first level is a page of its own opens there, without a title. The loop behind it rests. */
  private openAtOnce(): void {
    this.session.startGame(true);
    this.clock.frozen = true;
    this.clock.requestFrame();
  }

  /** Reads the page's address, which can open another place than the title. */
  private readAddress(): void {
    const address = new URLSearchParams(location.search);
    const level = LEVELS_BY_ID.get(address.get("level") ?? "");
    const screen = address.get("screen");
    const tested = Boolean(address.get("autotest"));
    this.sfx.silent = screen !== null || tested;
    if (address.has("abertura")) this.playEntry.forgetOpening();
    if (level && !address.has("map") && screen === null) {
      this.playEntry.start(level, true);
      if (tested) setTimeout(() => this.drivers.autotest(), AUTOTEST_DELAY_MS);
    } else {
      this.loader.loadCampaignLevel(0);
      this.session.toTitle();
      if (this.slot.startsAtOnce && !address.has("map") && screen === null) this.openAtOnce();
      if (address.has("map")) setTimeout(() => this.mapFlow.openMap(), MAP_DELAY_MS);
      else if (screen !== null) new EditorPreview(this, address.get("anim") === "1").previewScreen(screen);
    }
    if (address.has("shots")) {
      globalThis.__game = this;
      globalThis.__test = new RouteTester(this.drivers);
    }
  }
}
