// What every board game and the sports share: a camera that circles the board, figures that run and fight on it, marks,
// picking, cards, and steps that wait their turn. A game fills the hooks.
import "./board-scene.css";
import { Group, type Object3D, Vector3 } from "three";
import type { FxOptions, LoopOptions } from "../../audio/sound-engine";
import type { ModeController, ModeHost } from "../../contracts/mode";
import { Delays } from "../../core/delays";
import { html, type Markup } from "../../core/markup";
import { clamp, damp, wrapAngle } from "../../core/maths";
import { platform } from "../../platform/platform";
import { makeDiv } from "../../ui/pieces";
import { dressPage } from "../cards/dress";
import { Current } from "../current";
import { BoardCards, type CardHandlers, type SegOption, segHtml } from "./board-cards";
import { BOARD_EMOJI, BOARD_ICONS } from "./board-icons";
import { BoardLock } from "./board-lock";
import { type BoardMark, boardTileMesh } from "./board-marks";
import { BoardPicking, type Picked } from "./board-picking";
import { BoardPointer } from "./board-pointer";
import { boardPrefs } from "./board-prefs";
import { BoardSprite, type BoardSpriteOptions } from "./board-sprite";
import { moveFigures, type Tween } from "./figure-moves";

/** The services that the scene itself needs; a mode asks for these and its own. */
export const BOARD_HOST = [
  "dom",
  "uiEl",
  "camera",
  "cam",
  "input",
  "sfx",
  "loop",
  "burst",
  "toast",
] as const satisfies readonly (keyof ModeHost)[];
export type BoardHost = Pick<ModeHost, (typeof BOARD_HOST)[number]>;

/** What a level says about its board. */
export interface BoardConfig {
  /** Visible height to start with. */
  readonly zoom: number;
  /** Tilt of the camera in degrees. */
  readonly elevation: number;
  /** Radians a second. */
  readonly idleSpin: number;
  readonly ambience: string;
  readonly ambienceVolume: number;
  readonly pieceHeight: number;
  /** Squares a second. */
  readonly moveSpeed: number;
  /** Height of the board's top. */
  readonly boardY: number;
}

/** How figures move: height of a hop, the least seconds of a hop and of a run, and the seconds of a fight. */
interface Gait {
  readonly arc: number;
  readonly hop: number;
  readonly run: number;
  readonly fight: number;
}

const RUN_SOUND: LoopOptions = { vol: 0.35, rate: 1 };
const NEAREST = 5;
const PITCH = { least: 0.35, most: 1.45 };
/** A narrow window sees the board from higher up. */
const UPRIGHT_PITCH = 60;
const SPEEDS = { normal: 1, fast: 1.8, turbo: 3 };
const QUARTER_TURN = Math.PI / 4;
const BANNER = { stay: 1600, gone: 2100 };
const KEYS = [
  { action: "forward", right: 0, away: 1 },
  { action: "back", right: 0, away: -1 },
  { action: "left", right: -1, away: 0 },
  { action: "right", right: 1, away: 0 },
] as const;

export function degrees(angle: number): number {
  return (angle * Math.PI) / 180;
}

export abstract class BoardScene<Config extends BoardConfig = BoardConfig, Host extends BoardHost = BoardHost>
  implements ModeController
{
  readonly root = new Group();
  viewH: number;
  /** Where the camera is turning to. */
  yawWant = 0;
  pitchWant: number;
  readonly sprites: BoardSprite[] = [];
  readonly tweens: Tween[] = [];
  /** Steps of the running match. Clear them when it ends: what they would do belongs to it. */
  readonly waits = new Delays();
  readonly marks = new Group();
  readonly hoverMark = boardTileMesh("#ffffff", 0.22);
  readonly hud: HTMLElement;
  phase: "idle" | "setup" | "play" | "map" | "over" = "idle";
  /** What the camera looks at. */
  readonly lookAt = new Vector3();
  /** Turns slowly while nobody plays. */
  spin = true;

  /** For what waits for an ad or a machine: renew it when a match begins or ends. */
  protected readonly current = new Current();
  protected readonly gait: Gait = { arc: 0.8, hop: 0.4, run: 0.2, fight: 0.9 };

  protected readonly cards: BoardCards;
  private readonly pointer: BoardPointer;
  private readonly listeners = new AbortController();
  private readonly undress = dressPage({ icons: BOARD_ICONS, emoji: BOARD_EMOJI });
  private readonly picking: BoardPicking;
  private readonly ambienceSound: LoopOptions;
  private readonly lock: BoardLock;
  private hoverAtPoint: Vector3 | null = null;
  /** The square that the keys have reached; null while the pointer points. */
  private keyPoint: Vector3 | null = null;
  /** Width by height of the window that the view was fitted to. */
  private aspect = 0;

  constructor(
    readonly cfg: Config,
    readonly host: Host,
  ) {
    document.documentElement.classList.add("chess-game");
    this.viewH = cfg.zoom;
    this.ambienceSound = { vol: cfg.ambienceVolume };
    this.pitchWant = degrees(cfg.elevation);
    this.hoverMark.visible = false;
    this.root.add(this.marks, this.hoverMark);
    this.picking = new BoardPicking(cfg.boardY);
    this.hud = makeDiv("chess-hud bg-hud k-hud hidden");
    host.uiEl.append(this.hud);
    // A tool that the pointer pressed must not hear the next Space.
    this.on<MouseEvent>(this.hud, "click", ({ detail }) => {
      if (detail > 0) (document.activeElement as HTMLElement | null)?.blur();
    });
    this.cards = new BoardCards(host.uiEl, (name) => this.snd(name));
    this.pointer = this.bindInput();
    this.lock = new BoardLock(this.hud, host.uiEl, (notice) => {
      this.snd("ui_select");
      host.toast(notice, "#ffe27a");
    });
  }

  // Hooks of the games.

  /** Every frame of play, by its time. */
  protected tick(_dt: number): void {}
  /** Every frame. */
  protected visual(_dt: number): void {}
  /** The point to light up under the pointer. */
  protected hoverAt(_floor: Vector3 | null, _sprite: BoardSprite | null): Vector3 | null {
    return null;
  }
  /** A click on the lit point does something: the pointer becomes a hand. */
  protected answers(_point: Vector3): boolean {
    return true;
  }
  protected canClick(): boolean {
    return this.phase === "play" && !this.overlay && this.tweens.length === 0;
  }
  protected abstract onPick(floor: Vector3 | null, sprite: BoardSprite | null): void;
  /** Units that must fit into the window's width; 0 leaves the view as the level has it. */
  protected get boardWidth(): number {
    return 0;
  }
  /** The farthest view. */
  protected get farthest(): number {
    return 26;
  }
  /** The square beside `from` in that direction for the keys, or where they begin when `from` is null. Games that
   * can't be played by keys have none. */
  protected squareBeside(_from: Vector3 | null, _dx: number, _dz: number): Vector3 | null {
    return null;
  }

  // Called by the host.

  get focus(): Vector3 {
    return this.lookAt;
  }

  begin(): void {
    this.playAmbience();
  }

  idle(): void {
    this.silence();
    this.phase = "idle";
    this.closeOverlay();
    this.dropBanner();
    this.hud.classList.add("hidden");
  }

  leave(): void {
    this.current.renew();
    this.waits.clear();
    this.silence();
  }

  update(dt: number): void {
    platform.gameplay(!this.overlay && (this.phase === "play" || this.phase === "map"));
    const { input } = this.host;
    if (input.hit("rotateLeft")) this.yawWant -= QUARTER_TURN;
    if (input.hit("rotateRight")) this.yawWant += QUARTER_TURN;
    if (this.overlay) this.cards.navigate(input);
    else this.steerByKeys();
    this.playAmbience();
    this.tick(dt);
  }

  updateVisual(dt: number, active: boolean, uiOpen = false): void {
    this.hideUnder(uiOpen);
    this.fitWindow();
    const turns = this.phase === "idle" || (this.phase === "setup" && !boardPrefs().lockCamera);
    if (this.spin && turns) this.yawWant += dt * this.cfg.idleSpin;
    this.lock.update(this.hudAway || this.phase === "map");
    if (active || this.phase !== "idle") this.turnCamera(dt);
    this.waits.update(dt);
    this.moveSprites(dt);
    const { cam } = this.host;
    const camera = this.host.camera();
    for (let i = this.sprites.length - 1; i >= 0; i--) {
      const sprite = this.sprites[i]!;
      sprite.update(dt, camera, cam.yaw);
      if (sprite.dead) this.removeSprite(sprite);
    }
    this.visual(dt);
    this.updateHover();
  }

  dispose(): void {
    this.current.renew();
    this.silence();
    this.listeners.abort();
    this.waits.clear();
    this.closeOverlay();
    this.dropBanner();
    this.hud.remove();
    this.lock.dispose();
    this.clearSprites();
    this.clearMarks();
    this.hoverMark.geometry.dispose();
    this.hoverMark.material.dispose();
    this.host.dom.style.cursor = "";
    this.undress();
  }

  // Camera.

  /** Turns the view there, unless the player has locked the board. */
  aim(yaw: number): void {
    if (!boardPrefs().lockCamera) this.yawWant = this.near(yaw, this.host.cam.yaw);
  }

  /** The same angle as `a`, less than half a turn from `b`. */
  near(a: number, b: number): number {
    return b + wrapAngle(a - b);
  }

  /** The yaw that looks along a direction on the ground. */
  yawToward(dx: number, dz: number): number {
    return Math.atan2(-dx, -dz);
  }

  /** Far enough to see the whole board, as the level has it or farther. */
  protected fitView(): void {
    const { cfg, boardWidth } = this;
    if (!boardWidth) return;
    this.viewH = this.withRoomFor(cfg.zoom, boardWidth);
    this.pitchWant = degrees(this.aspect < 1 ? Math.max(cfg.elevation, UPRIGHT_PITCH) : cfg.elevation);
  }

  protected withRoomFor(height: number, width: number): number {
    return clamp(Math.max(height, (width + 0.9) / this.aspect), NEAREST, this.farthest);
  }

  private fitWindow(): void {
    const { clientWidth, clientHeight } = this.host.dom;
    const aspect = clientWidth / clientHeight || 1;
    if (aspect === this.aspect) return;
    this.aspect = aspect;
    this.fitView();
  }

  private turnCamera(dt: number): void {
    const { cam } = this.host;
    cam.yaw = damp(cam.yaw, this.near(this.yawWant, cam.yaw), 7, dt);
    cam.pitch = damp(cam.pitch, this.pitchWant, 7, dt);
  }

  // Time and sound.

  /** Seconds of the scene's time, which runs on under the pause screen. */
  after(seconds: number, step: () => void): void {
    this.waits.later(seconds * 1000, step);
  }

  happy(): void {
    platform.happytime();
  }

  snd(name: string, fallback?: string, options?: FxOptions): void {
    this.host.sfx(name, options, fallback);
  }

  /** Again and again: its clip may still be on its way, or the player has only now switched the sound on. */
  private playAmbience(): void {
    if (this.cfg.ambience) this.host.loop("chess-amb", this.cfg.ambience, this.ambienceSound);
  }

  private silence(): void {
    this.host.loop("chess-amb", null);
    this.host.loop("chess-run", null);
  }

  // Figures.

  addSprite(sheet: string, options: Partial<BoardSpriteOptions> = {}): BoardSprite {
    return this.keepSprite(new BoardSprite(sheet, { h: this.cfg.pieceHeight, ...options }));
  }

  protected keepSprite<T extends BoardSprite>(sprite: T): T {
    this.sprites.push(sprite);
    this.root.add(sprite.root);
    return sprite;
  }

  removeSprite(sprite: BoardSprite): void {
    sprite.dispose();
    const place = this.sprites.indexOf(sprite);
    if (place >= 0) this.sprites.splice(place, 1);
  }

  clearSprites(): void {
    for (const sprite of this.sprites) sprite.dispose();
    this.sprites.length = 0;
    this.tweens.length = 0;
  }

  /** Squares a second, as the player likes it. */
  get speed(): number {
    return this.cfg.moveSpeed * SPEEDS[boardPrefs().speed];
  }

  tween(s: BoardSprite, from: Vector3, to: Vector3, hop: boolean, done?: () => void, minDur = 0): void {
    const distance = from.distanceTo(to);
    if (distance > 0.01) s.facing.set(to.x - from.x, to.z - from.z).normalize();
    s.play("run");
    const { arc, hop: hopTime, run } = this.gait;
    const dur = Math.max(minDur, hop ? hopTime : run, distance / this.speed);
    this.tweens.push({ s, from: from.clone(), to: to.clone(), t: 0, dur, arc: hop ? arc : 0, done });
  }

  /** From point to point. `onStep` hears how many steps are done. */
  walk(
    s: BoardSprite,
    points: readonly Vector3[],
    hop: boolean,
    done?: () => void,
    onStep?: (steps: number) => void,
  ): void {
    const step = (i: number): void => {
      const [from, to] = [points[i], points[i + 1]];
      if (!from || !to) {
        done?.();
        return;
      }
      const next = () => {
        onStep?.(i + 1);
        step(i + 1);
      };
      this.tween(s, from, to, hop, next, hop ? 0.3 : 0.12);
    };
    step(0);
  }

  /** One figure strikes another down. The victim leaves the board by itself. */
  strike(attacker: BoardSprite | null, victim: BoardSprite, done?: () => void): void {
    if (attacker) {
      const [from, to] = [attacker.root.position, victim.root.position];
      if (from.distanceTo(to) > 0.01) {
        attacker.facing.set(to.x - from.x, to.z - from.z).normalize();
        victim.facing.copy(attacker.facing).negate();
      }
      attacker.play("fight", true);
    }
    this.snd("chess_attack", "dash");
    this.after(0.22, () => this.fell(victim));
    if (done) this.after(this.gait.fight, done);
  }

  /** What a struck figure says. */
  protected squeakOf(_victim: BoardSprite): string {
    return "chess_squeak";
  }

  private fell(victim: BoardSprite): void {
    victim.dying = true;
    victim.play("death", true);
    this.snd("chess_hit", "hurt");
    const { x, y, z } = victim.root.position;
    this.host.burst(new Vector3(x, y + 0.6, z), "#ffffff", 18);
    this.after(0.12, () => this.snd(this.squeakOf(victim), "death", { vol: 0.8 }));
  }

  private moveSprites(dt: number): void {
    const running = this.tweens.some((tween) => tween.arc === 0);
    this.host.loop("chess-run", running ? "chess_run" : null, RUN_SOUND);
    moveFigures(this.tweens, dt);
  }

  // Marks.

  clearMarks(): void {
    for (const child of [...this.marks.children] as BoardMark[]) {
      child.removeFromParent();
      child.geometry.dispose();
      child.material.dispose();
    }
  }

  mark<T extends Object3D>(mesh: T, point: Vector3, lift = 0.006): T {
    mesh.position.copy(point);
    mesh.position.y += lift;
    this.marks.add(mesh);
    return mesh;
  }

  // Cards and notices.

  get overlay(): HTMLElement | null {
    return this.cards.overlay;
  }

  openOverlay(classes: string, content: Markup): HTMLElement {
    return this.cards.open(classes, content);
  }

  closeOverlay(): void {
    this.cards.close();
  }

  /** Every element with `data-a` under `el` presses the handler of that name. */
  bind(el: HTMLElement, handlers: CardHandlers): void {
    this.cards.bind(el, handlers);
  }

  seg(name: string, current: unknown, options: readonly SegOption[]): Markup {
    return segHtml(name, current, options);
  }

  bindSegs(el: HTMLElement, values: object, onChange: () => void = () => {}): void {
    this.cards.bindSegs(el, values, onChange);
  }

  confirm(text: string, onYes: () => void): void {
    this.cards.confirm(text, onYes);
  }

  /** One at a time: a count of three would pile up. */
  banner(title: string, sub = "", colour = ""): void {
    this.dropBanner();
    const el = makeDiv("bg-banner");
    el.innerHTML = html`<b>${title}</b>${sub && html`<small>${sub}</small>`}`.text;
    if (colour) (el.firstElementChild as HTMLElement).style.color = colour;
    this.host.uiEl.append(el);
    setTimeout(() => el.classList.add("out"), BANNER.stay);
    setTimeout(() => el.remove(), BANNER.gone);
  }

  private dropBanner(): void {
    this.host.uiEl.querySelector(":scope > .bg-banner")?.remove();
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

  // Pointer and keys.

  /** A listener that goes with the scene. */
  on<E extends Event>(
    target: EventTarget,
    type: string,
    fn: (event: E) => void,
    options?: AddEventListenerOptions,
  ): void {
    target.addEventListener(type, fn as EventListener, { ...options, signal: this.listeners.signal });
  }

  private bindInput(): BoardPointer {
    return new BoardPointer(this.host.dom, (...listener) => this.on(...listener), {
      presses: () => this.phase !== "idle" && this.phase !== "setup",
      zooms: () => this.phase !== "idle",
      turn: (dx, dy) => {
        if (boardPrefs().lockCamera) return;
        this.yawWant -= dx * 0.008;
        this.pitchWant = clamp(this.pitchWant + dy * 0.005, PITCH.least, PITCH.most);
      },
      zoom: (factor) => {
        this.viewH = clamp(this.viewH * factor, NEAREST, this.farthest);
      },
      click: () => this.click(),
      used: () => {
        this.keyPoint = null;
      },
    });
  }

  private click(): void {
    if (!this.canClick()) return;
    const { floor, sprite } = this.pick();
    this.onPick(floor?.clone() ?? null, sprite);
  }

  /** What lies under the pointer, or where the keys have gone. The point is good until the next call. */
  pick(): Picked {
    if (this.keyPoint) return { floor: this.keyPoint, sprite: null };
    return this.picking.pick(this.pointer.mouse, this.host.camera(), this.sprites);
  }

  protected updateHover(): void {
    let point: Vector3 | null = null;
    if (this.canClick()) {
      const { floor, sprite } = this.pick();
      point = this.hoverAt(floor, sprite);
    }
    const before = this.hoverAtPoint;
    if (point !== before && !(point && before?.equals(point))) {
      this.hoverAtPoint = point?.clone() ?? null;
      this.host.dom.style.cursor = point && this.answers(point) ? "pointer" : "";
    }
    // The keys need their square lit wherever they are.
    const lit = point ?? (this.canClick() ? this.keyPoint : null);
    this.hoverMark.visible = lit !== null;
    if (!lit) return;
    this.hoverMark.position.copy(lit);
    this.hoverMark.position.y += 0.02;
  }

  private steerByKeys(): void {
    if (!this.canClick()) return;
    const { cam, input } = this.host;
    if (this.keyPoint && input.hit("confirm")) {
      this.click();
      return;
    }
    const way = KEYS.find(({ action }) => input.hit(action));
    if (!way) return;
    // Along the board's lines, as the camera sees them.
    const x = way.right * Math.cos(cam.yaw) - way.away * Math.sin(cam.yaw);
    const z = -way.right * Math.sin(cam.yaw) - way.away * Math.cos(cam.yaw);
    const along = Math.abs(x) > Math.abs(z);
    const next = this.squareBeside(this.keyPoint, along ? Math.sign(x) : 0, along ? 0 : Math.sign(z));
    if (!next) return;
    this.keyPoint = next;
    this.snd("ui_move");
  }
}
