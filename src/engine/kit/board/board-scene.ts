// What all board games and the sports need: a camera that circles the place, a HUD and cards over it, the pointer,
// and steps that run after a while.
import "./board-scene.css";
import { Group, type Vector3 } from "three";
import type { FxOptions, LoopOptions } from "../../audio/sound-engine";
import type { ModeHost } from "../../contracts/mode";
import { Delays } from "../../core/delays";
import type { Markup } from "../../core/markup";
import { platform } from "../../platform/platform";
import { redrawView } from "../../ui/fresh-view";
import { makeDiv, setMarkup } from "../../ui/pieces";
import { addIcons } from "../cards/dress";
import { Current } from "../current";
import { BoardBanner } from "./board-banner";
import { BoardCamera } from "./board-camera";
import { BoardCards } from "./board-cards";
import { BoardGestures } from "./board-gestures";
import { BOARD_EMOJI, BOARD_ICONS } from "./board-icons";
import { BoardLock } from "./board-lock";
import { boardPrefs } from "./board-prefs";
import { ToolSelection } from "./tool-selection";

/** The host's services that the scene needs. A mode asks for these and for those that it needs itself. */
export const BOARD_HOST = [
  "dom",
  "uiEl",
  "camera",
  "cam",
  "input",
  "menuKeys",
  "sfx",
  "loop",
  "burst",
  "toast",
  "device",
] as const satisfies readonly (keyof ModeHost)[];
type BoardHost = Pick<ModeHost, (typeof BOARD_HOST)[number]>;

interface BoardSceneConfig {
  /** Height that is visible at first, in world units. */
  readonly zoom: number;
  /** Tilt of the camera in degrees. */
  readonly elevation: number;
  /** How fast the camera circles while nobody plays, in radians a second. */
  readonly idleSpin: number;
  readonly ambience: string;
  readonly ambienceVolume: number;
}

/** What a game does for its scene. */
interface SceneActs {
  /** Called when the window's shape has changed. */
  fitView(): void;
  /** Called when the player has pressed the canvas without dragging. */
  press(): void;
  /** Called when the pointer has moved or pressed. */
  pointed?(): void;
}

export class BoardScene {
  readonly root = new Group();
  phase: "idle" | "setup" | "play" | "map" | "over" = "idle";
  readonly camera: BoardCamera;
  readonly hud = makeDiv("chess-hud bg-hud k-hud hidden");
  readonly tools: ToolSelection;
  readonly cards: BoardCards;
  readonly banner: BoardBanner;
  readonly pointer: BoardGestures;
  /** Guards waiting for an ad or for the machine's move. Renew it when a match begins or ends. */
  readonly current = new Current();
  /** Steps of the running match that wait for their time. Clear them when the match ends. */
  readonly waits = new Delays();
  /** The seconds of this frame for whatever glides to its place in the picture. They have no end when the window has just
   * changed its shape, since everything then stands in its new place at once. */
  glide = 0;

  private readonly listeners = new AbortController();
  private readonly removeIcons = addIcons(BOARD_ICONS, BOARD_EMOJI);
  private readonly ambienceSound: LoopOptions;
  private readonly lock: BoardLock;

  constructor(
    private readonly cfg: BoardSceneConfig,
    readonly host: BoardHost,
    private readonly acts: SceneActs,
  ) {
    document.documentElement.classList.add("chess-game");
    this.ambienceSound = { vol: cfg.ambienceVolume };
    this.camera = new BoardCamera(host, { height: cfg.zoom, elevation: cfg.elevation });
    host.uiEl.append(this.hud);
    // A tool that the pointer has pressed loses the focus, or the next Space would press it again.
    this.on<MouseEvent>(this.hud, "click", ({ detail }) => {
      if (detail > 0) (document.activeElement as HTMLElement | null)?.blur();
    });
    this.tools = new ToolSelection(this.hud, () => this.snd("ui_move"));
    this.cards = new BoardCards(host.uiEl, (name) => this.snd(name));
    this.banner = new BoardBanner(host.uiEl);
    this.pointer = new BoardGestures(host.dom, (...listener) => this.on(...listener), {
      presses: () => this.phase !== "idle" && this.phase !== "setup",
      zooms: () => this.phase !== "idle",
      turn: (dx, dy) => this.camera.drag(dx, dy),
      zoom: (factor) => this.camera.zoom(factor),
      click: () => acts.press(),
      used: () => {
        this.tools.leave();
        acts.pointed?.();
      },
    });
    this.lock = new BoardLock(this.hud, host.uiEl, (notice) => {
      this.snd("ui_select");
      host.toast(notice, "#ffe27a");
    });
  }

  begin(): void {
    this.playAmbience();
  }

  idle(): void {
    this.silence();
    this.phase = "idle";
    this.cards.close();
    this.banner.drop();
    this.hud.classList.add("hidden");
  }

  leave(): void {
    this.current.renew();
    this.waits.clear();
    this.silence();
  }

  /** Call it in every frame of play. */
  update(): void {
    const { camera, cards, host, phase } = this;
    const { input } = host;
    platform.gameplay(!cards.overlay && (phase === "play" || phase === "map"));
    if (input.hit("rotateLeft")) camera.step(-1);
    if (input.hit("rotateRight")) camera.step(1);
    cards.navigate(host.menuKeys);
    this.playAmbience();
  }

  /** Call it in every frame. `active` tells whether play runs or is paused, `uiOpen` whether one of the host's screens
   * is open. */
  updateVisual(dt: number, active: boolean, uiOpen: boolean): void {
    const { camera, cfg, phase } = this;
    this.hideUnder(uiOpen);
    const reshaped = camera.reshaped();
    if (reshaped) this.acts.fitView();
    this.glide = reshaped ? Number.POSITIVE_INFINITY : dt;
    if (phase === "idle" || (phase === "setup" && !boardPrefs().lockCamera)) {
      camera.yawWant += dt * cfg.idleSpin;
    }
    this.lock.update(this.hudAway || phase === "map");
    if (active || phase !== "idle") camera.turn(this.glide);
    this.waits.update(dt);
  }

  /** Call it in every frame, after the game has moved its focus. The host's camera follows the focus slowly, but in a
   * window of a new shape it must be there at once. */
  settleOn(focus: Vector3): void {
    if (this.glide === Number.POSITIVE_INFINITY) this.host.cam.target.copy(focus);
  }

  dispose(): void {
    this.current.renew();
    this.silence();
    this.listeners.abort();
    this.waits.clear();
    this.cards.close();
    this.banner.dispose();
    this.hud.remove();
    this.lock.dispose();
    this.removeIcons();
  }

  /** Writes the HUD. Parts that haven't changed stay as they are. */
  writeHud(content: Markup): void {
    this.tools.renew(() =>
      redrawView(this.hud, () => {
        setMarkup(this.hud, content);
        this.lock.settle();
      }),
    );
  }

  /** Runs `step` after this many seconds of the scene's time, which also passes under the pause screen. */
  after(seconds: number, step: () => void): void {
    this.waits.later(seconds * 1000, step);
  }

  snd(name: string, fallback?: string, options?: FxOptions): void {
    this.host.sfx(name, options, fallback);
  }

  /** Adds a listener that is removed together with the scene. */
  on<E extends Event>(
    target: EventTarget,
    type: string,
    fn: (event: E) => void,
    options?: AddEventListenerOptions,
  ): void {
    target.addEventListener(type, fn as EventListener, { ...options, signal: this.listeners.signal });
  }

  /** Starts the ambient sound. It tries again while the clip is loading or the sound is off. */
  private playAmbience(): void {
    const { ambience } = this.cfg;
    if (ambience) this.host.loop("chess-amb", ambience, this.ambienceSound);
  }

  private silence(): void {
    this.host.loop("chess-amb", null);
    this.host.loop("chess-run", null);
  }

  private get hudAway(): boolean {
    return this.hud.classList.contains("hidden") || this.hud.style.visibility === "hidden";
  }

  private hideUnder(uiOpen: boolean): void {
    const visibility = uiOpen ? "hidden" : "";
    if (this.hud.style.visibility === visibility) return;
    this.hud.style.visibility = visibility;
    const covered = this.host.uiEl.querySelectorAll<HTMLElement>(":scope > :is(.chess-overlay, .bg-banner)");
    for (const el of covered) el.style.visibility = visibility;
  }
}
