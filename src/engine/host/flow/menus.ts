// Everything that a menu button can ask for. Which button asks for what stands in the table of rules.
import type { SoundEngine } from "../../audio/sound-engine";
import { GAMEPLAY_STATES } from "../../contracts/game-state";
import type { BuiltInPlay } from "../../contracts/play";
import type { RunningLevel } from "../../contracts/running-level";
import { REBIND_ACTIONS } from "../../input/bindings";
import { translate } from "../../texts/translate";
import type { GameUi } from "../../ui/game-ui";
import type { Progress } from "../../ui/progress";
import type { MenuAction } from "../../ui/screen-data";
import { uiConfig } from "../../ui/screens-config";
import { settingsHook } from "../../ui/settings-hook";
import type { GameClock } from "../game-clock";
import type { AdBreaks } from "./ad-breaks";
import type { Awards } from "./awards";
import { LEVELS_BY_ID } from "./campaign";
import type { CampaignMapFlow } from "./campaign-map-flow";
import type { LevelChange } from "./level-change";
import { isLocked, levelStates } from "./level-list";
import type { LevelLoader } from "./level-loader";
import { dispatch, type MenuCommands, readRequest } from "./menu-rules";
import type { ModeSlot } from "./mode-slot";
import { type PlayEntry, tutorialLevel } from "./play-entry";
import type { Session } from "./session";
import { Settings } from "./settings";

interface MenusHost {
  readonly clock: GameClock;
  readonly level: RunningLevel;
  readonly ui: GameUi;
  readonly sfx: SoundEngine;
  readonly progress: Progress;
  readonly ads: AdBreaks;
  readonly awards: Awards;
  readonly slot: ModeSlot;
  readonly play: BuiltInPlay;
  readonly loader: LevelLoader;
  readonly change: LevelChange;
  readonly session: Session;
  readonly playEntry: PlayEntry;
  readonly mapFlow: CampaignMapFlow;
  readonly elementMenus: { startDaily(): void };
}

export class Menus implements MenuCommands {
  /** The screens to which "back" leads from the game's own screens, the latest last. */
  private menuStack: string[] = [];
  private interrupted = false;
  private readonly settings: Settings;

  constructor(private readonly host: MenusHost) {
    const { ui, sfx, progress, clock, play } = host;
    const endPlay = (erase: () => void) => this.endPlay(erase);
    this.settings = new Settings({ ui, sfx, progress, clock, play, back: () => this.back(), endPlay });
  }

  /** The player has pressed a button of a screen. `heard` is true if the press has already clicked. */
  onMenu(screen: string, action: MenuAction, heard = false): void {
    const { change, clock, sfx } = this.host;
    if (change.busy) return;
    if (!heard) sfx.play("ui_select");
    dispatch(this, readRequest(screen, action, clock.state === "title"));
  }

  pause(): void {
    const { change, clock, ui } = this.host;
    if (clock.state !== "playing" || change.busy) return;
    // The screen comes first, since a pause without one would never end.
    ui.show("pause");
    clock.setState("paused");
  }

  /** The player was called away: by a phone call, another app, an empty gamepad, or a graphics card that dropped its
   * memory. The game pauses now, or as soon as play would go on. */
  interrupt(): void {
    const { clock, slot } = this.host;
    // A lost attempt ends in a menu anyway, where nothing can happen to the player.
    const goesOn = GAMEPLAY_STATES.has(clock.state) && clock.state !== "dying";
    // Modes that hide the world are for reading or thinking, and stop their own clocks where it matters.
    this.interrupted = goesOn && !clock.adPause && slot.controller()?.hidesWorld !== true;
    this.pauseIfInterrupted();
  }

  /** Runs in every frame of play. Answers whether play stops because the player was called away. */
  pauseIfInterrupted(): boolean {
    if (!this.interrupted || this.host.clock.state !== "playing") return false;
    this.interrupted = false;
    this.pause();
    return true;
  }

  resume(): void {
    const { clock } = this.host;
    if (clock.state === "paused") clock.setState("playing");
    this.back();
  }

  // Ways from screen to screen.

  /** Shows the screen that belongs to the game's state. In play there is none. */
  back(): void {
    this.settings.disarm();
    this.host.ui.show(this.home());
  }

  goToTitle(): void {
    this.menuStack = [];
    if (this.host.clock.state === "title") this.host.ui.show("title");
    else this.restart("menu");
  }

  openCustom(id: string): void {
    const { ui } = this.host;
    if (ui.current !== null) this.menuStack.push(ui.current);
    ui.show(`custom:${id}`);
  }

  backFromCustom(): void {
    this.host.ui.show(this.menuStack.pop() ?? this.home());
  }

  /** Opens the settings. `back` runs when they close; without it the screen of the game's state shows again. */
  openSettings(back?: () => void): void {
    this.settings.open(back);
  }

  bind(device: string, action: string): void {
    const known = REBIND_ACTIONS.find((each) => each === action);
    if (known && (device === "keys" || device === "pad")) this.host.ui.startCapture(device, known);
  }

  restoreBindings(): void {
    this.settings.restoreBindings();
  }

  eraseProgress(): void {
    this.settings.eraseProgress();
  }

  openAchievements(): void {
    this.host.awards.openList();
  }

  openRanking(): void {
    const { ui, slot } = this.host;
    const before = ui.current ?? this.home();
    ui.show(null);
    void slot.openRanking(ui.el).finally(() => ui.show(before));
  }

  /** `style` takes the place of the list's style from the screens config. */
  openLevels(style = uiConfig.levels.style): void {
    if (style === "map") this.host.mapFlow.openMap();
    else this.host.ui.showLevels(levelStates(this.host.progress));
  }

  announce(feature: "editor" | "community"): void {
    const { editorSoonInfo, communitySoonInfo } = uiConfig.title;
    this.host.ui.toast(translate(feature === "editor" ? editorSoonInfo : communitySoonInfo), "#ffd21f");
  }

  openAddress(url: string): void {
    window.open(url, "_blank", "noopener");
  }

  quit(): void {
    window.close();
  }

  // Ways into a level.

  play(): void {
    this.host.playEntry.play();
  }

  startDaily(): void {
    this.host.elementMenus.startDaily();
  }

  startTutorial(): void {
    const tutorial = tutorialLevel();
    if (tutorial) this.host.playEntry.startTutorial(tutorial);
    else this.host.ui.toast(translate("Este jogo não tem tutorial"), "#ffb0a0");
  }

  startListed(index: number): void {
    if (isLocked(index)) return;
    this.host.loader.loadCampaignLevel(index);
    this.host.session.startGame();
  }

  startLevel(id: string): void {
    const level = LEVELS_BY_ID.get(id);
    if (!level) {
      this.host.ui.toast(translate("Fase não encontrada: {f}", { f: id }), "#ff6b6b");
      return;
    }
    this.menuStack = [];
    void this.host.change.run(() => this.host.playEntry.start(level, true));
  }

  restart(how: "retry" | "menu" | "next"): void {
    const { ads, change, clock, level, loader, play, session, slot } = this.host;
    const way = clock.state === "paused" && how === "retry" && slot.controller()?.pauseWay;
    if (way) {
      this.resume();
      way.run();
      return;
    }
    if (how === "next" && play.leadsOn) {
      play.goOn();
      return;
    }
    // The results card has one button that leads home. It is the first one, or the last where the first leads on.
    const leavesPlay = clock.state !== "complete" || play.leadsOn;
    if (play.goesHome && (how === "next" || (how === "menu" && leavesPlay))) {
      play.leaveLevel();
      return;
    }
    if (how === "menu") play.keep();
    if (how === "retry") slot.queueRestart();
    const begin = () => {
      if (how === "next") loader.loadCampaignLevel(level.levelIndex + 1);
      else loader.loadDef(level.def, level.levelIndex);
      if (how === "menu") session.toTitle();
      else session.startGame(true);
    };
    void change.run(begin, { during: () => ads.adBreak() });
  }

  /** Builds the running level anew after a change of its settings. No ad shows, since nothing was finished. */
  rebuildLevel(): void {
    const { change, level, loader, session } = this.host;
    void change.run(() => {
      loader.loadDef(level.def, level.levelIndex);
      session.startGame(true);
    });
  }

  private endPlay(erase: () => void): void {
    const { change, loader, session } = this.host;
    // This page belongs to the mode that ends. Once the mode is gone, a gamepad couldn't close it any more.
    const page = settingsHook.mode?.page;
    void change.run(() => {
      erase();
      loader.loadCampaignLevel(0);
      session.toTitle();
      page?.close();
    });
  }

  private home(): string | null {
    switch (this.host.clock.state) {
      case "title":
        return "title";
      case "paused":
        return "pause";
      case "gameover":
        return "gameover";
      case "complete":
        return "complete";
      default:
        return null;
    }
  }
}
