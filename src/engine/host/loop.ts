// The order of one frame, from top to bottom.
import type { SoundEngine } from "../audio/sound-engine";
import type { CameraState } from "../contracts/camera-state";
import { type GameState, TOUCH_STATES } from "../contracts/game-state";
import type { BuiltInPlay } from "../contracts/play";
import type { RunningLevel } from "../contracts/running-level";
import type { Delays } from "../core/delays";
import type { Input } from "../input/input";
import { COLOR_CHANNELS, GAME_TUNING } from "../level/constants";
import { translate } from "../texts/translate";
import type { GameUi } from "../ui/game-ui";
import { isInSight } from "../ui/page-around";
import type { Progress } from "../ui/progress";
import { uiConfig } from "../ui/screens-config";
import { settingsHook } from "../ui/settings-hook";
import { wrapView } from "../world/views";
import type { Debug } from "./dev/debug";
import type { Awards } from "./flow/awards";
import { HUB_LEVEL_ID } from "./flow/campaign";
import type { CampaignMapFlow } from "./flow/campaign-map-flow";
import type { Cutscenes } from "./flow/cutscenes";
import type { ElementMenus } from "./flow/element-menus";
import type { ExtensionSlot } from "./flow/extension-slot";
import type { LevelChange } from "./flow/level-change";
import type { MenuInput } from "./flow/menu-input";
import type { Menus } from "./flow/menus";
import type { ModeSlot } from "./flow/mode-slot";
import type { Session } from "./flow/session";
import type { TitlePicture } from "./flow/title-picture";
import type { GameClock } from "./game-clock";
import type { View } from "./view/view";

const LONGEST_FRAME = 0.05;
/** While a menu lies over a paused game, this many milliseconds pass at least from frame to frame. The sea behind it still
 * moves smoothly, and a game left there warms the device half as much. At 20, screens of 50 or 100 Hz would sometimes
 * miss a frame by a hair, and stutter. */
const PAUSED_FRAME_MS = 19;
const INTRO_SECONDS = 1;
const HUB_INTRO_SECONDS = 0.6;
const RESPAWN_AT = 0.45;
const RESPAWNED_AT = 0.75;
const GAME_OVER_AT = 2.1;
const COMPLETE_AT = 1.3;
/** How fast the keys turn the camera, in radians a second. */
const KEY_ORBIT = 2.2;
const KEY_TILT = 1.2;

interface LoopHost {
  readonly clock: GameClock;
  readonly level: RunningLevel;
  readonly cam: CameraState;
  readonly input: Input;
  readonly sfx: SoundEngine;
  readonly ui: GameUi;
  readonly progress: Progress;
  readonly view: View;
  readonly play: BuiltInPlay;
  readonly slot: ModeSlot;
  readonly extension: ExtensionSlot;
  readonly awards: Awards;
  readonly session: Session;
  readonly change: LevelChange;
  readonly timers: Delays;
  readonly menus: Menus;
  readonly menuInput: MenuInput;
  readonly elementMenus: ElementMenus;
  readonly mapFlow: CampaignMapFlow;
  readonly cutscenes: Cutscenes;
  readonly titlePicture: TitlePicture;
  readonly debug: Debug;
}

export class FrameLoop {
  private last = 0;

  constructor(private readonly host: LoopHost) {}

  start(): void {
    this.last = performance.now();
    requestAnimationFrame(this.tick);
  }

  private readonly tick = (now: number): void => {
    // The next frame is asked for first, so that an error in this one doesn't stop the game.
    requestAnimationFrame(this.tick);
    const { clock, input, extension, sfx, slot, ui } = this.host;
    // Presses wait for the next frame, also those of a gamepad, which only tells its present state.
    input.poll();
    if (this.underMenu && now - this.last < PAUSED_FRAME_MS) return;
    const dt = Math.min(LONGEST_FRAME, Math.max(0, now - this.last) / 1000);
    this.last = now;
    // Key and pointer events switch the sound on by themselves, but a gamepad has no such events.
    if (input.device === "pad" && input.pressed.size > 0) sfx.unlock();
    ui.setDevice(input.device);
    clock.covered = ui.turnHint.covers(!slot.upright && !extension.upright);
    ui.touch.setVisible(this.touchShown);
    // Some browsers go on with the frames of a game that the page around it hides.
    if (isInSight() && clock.takeFrame()) this.frame(clock.frozen || clock.covered ? 0 : dt);
    // A press while nothing moves must not act later.
    else input.endFrame();
  };

  frame(dt: number, draw = true): void {
    try {
      this.runFrame(dt, draw);
    } finally {
      // A press that leads to an error would otherwise lead there again in every frame.
      this.host.input.endFrame();
    }
  }

  private runFrame(dt: number, draw: boolean): void {
    const { awards, change, clock, cutscenes, menuInput, timers, titlePicture, view } = this.host;
    menuInput.update();
    this.readSwitches();
    const slowDt = clock.advance(dt);
    if (!change.busy) {
      // Nobody sees what happens behind a menu.
      if (!this.underMenu) timers.update(dt);
      this.steps[clock.state]?.(dt, slowDt);
      if (!cutscenes.running) view.rig.updateCameraFollow(dt);
    }
    this.updateVisuals(dt, slowDt);
    awards.update();
    if (draw && !titlePicture.covering) {
      view.render(dt);
      this.host.play.afterDraw();
      this.host.extension.current()?.afterDraw();
      this.host.mapFlow.updateMapLabels();
    }
  }

  /** True while a menu lies over the paused game. While the large map takes the player to a well, the play is paused, too,
   * but without a menu. */
  private get underMenu(): boolean {
    return this.host.clock.state === "paused" && this.host.ui.current !== null;
  }

  /** What happens in a frame in each state. States that are missing here only wait for a menu. */
  private readonly steps: Partial<Record<GameState, (dt: number, slowDt: number) => void>> = {
    title: (dt) => {
      this.host.cam.yaw += dt * uiConfig.title.cameraSpin;
    },
    map: (dt) => this.host.mapFlow.updateMap(dt),
    intro: (dt) => this.updateIntro(dt),
    playing: (dt, slowDt) => {
      const { cam, level, session, view } = this.host;
      if (level.incomplete) {
        // The level to which a door or a mode has led failed to load.
        session.toTitle();
        return;
      }
      cam.viewH = view.rig.camViewH();
      this.updatePlaying(dt, slowDt);
    },
    rotating: () => {
      const { clock, view } = this.host;
      const progress = clock.stateT / GAME_TUNING.rotateDuration;
      view.rig.updateTurn(progress);
      if (progress >= 1) clock.setState("playing");
    },
    respawning: (dt) => {
      const { clock, play, ui } = this.host;
      if (clock.stateT >= RESPAWN_AT && clock.stateT - dt < RESPAWN_AT) play.respawn();
      if (clock.stateT > RESPAWNED_AT) {
        ui.fade(false);
        clock.setState("playing");
      }
    },
    dying: () => {
      const { clock, session } = this.host;
      if (clock.stateT > GAME_OVER_AT) session.gameOver();
    },
    complete: (dt) => {
      const { clock, play, session } = this.host;
      play.rig.lumo.root.scale.multiplyScalar(Math.max(0, 1 - 2.5 * dt));
      // The results are shown once only. Opening them again in every frame would close any page opened from there.
      if (clock.stateT <= COMPLETE_AT || clock.stateT - dt > COMPLETE_AT) return;
      try {
        session.showResults();
      } catch (error) {
        // Without them the player couldn't go on, so they are due once more.
        clock.setState("complete");
        throw error;
      }
    },
  };

  private updateIntro(dt: number): void {
    const { clock, level, view } = this.host;
    const length = level.def.id === HUB_LEVEL_ID ? HUB_INTRO_SECONDS : INTRO_SECONDS;
    view.rig.updateIntro(clock.stateT / length, clock.stateT < 1.5 * dt);
    if (clock.stateT >= length) clock.setState("playing");
  }

  private updatePlaying(dt: number, slowDt: number): void {
    const { cutscenes, debug, input, menus, play, slot } = this.host;
    const mode = slot.controller();
    if (cutscenes.running) cutscenes.updateCutscene(dt);
    else if (menus.pauseIfInterrupted()) return;
    else if (input.hit("pause") && !mode?.ownsBack) {
      if (!play.back()) menus.pause();
    } else if (mode) mode.update(dt);
    else if (play.dialogOpen) play.update(slowDt);
    else if (!this.turnView(dt)) {
      this.switchColours();
      debug.readKeys();
      if (debug.fly) debug.updateFly(slowDt);
      else play.update(slowDt);
    }
  }

  /** Answers whether a quarter turn has begun. */
  private turnView(dt: number): boolean {
    const { input, view } = this.host;
    if (view.rig.camKind === "cameraFollow") {
      this.orbit(dt);
      return false;
    }
    const right = input.hit("rotateRight");
    if (!right && !input.hit("rotateLeft")) return false;
    return view.rig.turn === "quarters" && this.startTurn(right ? 1 : -1);
  }

  private orbit(dt: number): void {
    const { input, play, view } = this.host;
    const yaw = Number(input.held("rotateLeft")) - Number(input.held("rotateRight"));
    const tilt = Number(input.held("forward")) - Number(input.held("back"));
    view.rig.orbit(yaw * KEY_ORBIT * dt, play.rig.ctrl === "pointer" ? tilt * KEY_TILT * dt : 0);
  }

  /** Answers false if the player would end up in a wall. */
  private startTurn(direction: 1 | -1): boolean {
    const { awards, clock, play, progress, sfx, view } = this.host;
    const { rig } = view;
    if (play.rig.ctrl === "platformer" && !play.rig.fitsIn(wrapView(rig.view + direction))) {
      play.deny(translate("Sem espaço para girar aqui!"));
      return false;
    }
    rig.startTurn(direction);
    clock.setState("rotating");
    sfx.play("rotate");
    awards.show(progress.rotate());
    return true;
  }

  private switchColours(): void {
    const { input, level, play } = this.host;
    if (!level.has("colorPowers")) return;
    for (const colour of COLOR_CHANNELS) if (input.hit(colour)) play.toggleColor(colour);
  }

  /** Reads the keys that count in every state. */
  private readSwitches(): void {
    const { debug, elementMenus, input, sfx, ui } = this.host;
    if (input.hit("mute")) {
      ui.toast(translate(sfx.toggleMute() ? "Som desligado" : "Som ligado"));
      elementMenus.eui?.refreshOptions();
      if (ui.current === "controls") ui.rerender();
      settingsHook.mode?.page?.render();
    }
    if (input.hit("debug")) debug.toggle();
  }

  private updateVisuals(dt: number, slowDt: number): void {
    const { cam, clock, cutscenes, debug, level, play, slot, titlePicture, ui, view } = this.host;
    const { state } = clock;
    const mode = slot.controller();
    level.worldR.update(dt);
    for (const entity of level.entities) if (entity.alive) entity.update(dt, cam.yaw);
    const halted = state === "paused" || play.dialogOpen;
    play.rig.updateFigure(slowDt, state === "title" || state === "intro", halted);
    play.updateVisual(dt);
    const { ctrl, lumo } = play.rig;
    const stands = ctrl !== "pointer" && mode === null && state !== "map";
    lumo.root.visible = stands && !lumo.dead && !cutscenes.playerHidden;
    titlePicture.update(dt);
    mode?.updateVisual(
      dt,
      state === "playing" || state === "paused",
      ui.current !== null && state !== "title",
    );
    view.update(dt, slowDt);
    debug.update(dt);
    ui.setCompass(cam.yaw);
  }

  private get touchShown(): boolean {
    const { clock, cutscenes, input, slot, ui } = this.host;
    return (
      input.device === "touch" &&
      ui.current === null &&
      slot.controller() === null &&
      !cutscenes.running &&
      TOUCH_STATES.has(clock.state)
    );
  }
}
