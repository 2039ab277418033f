// Which place or figure of a board the player points at, by pointer or by keys, and the light that shows it.
import { Vector2, type Vector3 } from "three";
import type { BoardFigures } from "./board-figures";
import { type BoardMark, boardEdgeMesh, boardTileMesh, disposeMark } from "./board-marks";
import { BoardPicking, type Picked } from "./board-picking";
import type { BoardScene } from "./board-scene";

/** What a game tells about its board. */
export interface PointingActs {
  /** Whether the player may press now. While figures run or a card is open, he may not. */
  ready(): boolean;
  /** The place to light up under the pointer, or null. */
  hoverAt(picked: Picked): Vector3 | null;
  /** Whether a press on this place does something. The pointer then looks like a hand. */
  answers?(point: Vector3): boolean;
  press(picked: Picked): void;
  /** Whether a press there would only choose a figure. */
  chooses?(picked: Picked): boolean;
  /** The place beside `from` in this direction, for the keys. When `from` is null, the place where the keys begin. */
  beside(from: Vector3 | null, dx: number, dz: number): Vector3 | null;
}

/** The share of a frame's width in which its figure stands. */
const MIDDLE = 0.5;
/** Pixels round a fingertip within which a figure is searched, and the directions of that search. Most presses land
 * too high. */
const FINGER = 10;
const WAYS = [6, 5, 7, 4, 0, 3, 1, 2]
  .map((eighth) => (eighth * Math.PI) / 4)
  .map((angle) => new Vector2(Math.cos(angle), Math.sin(angle)));
const KEYS = [
  { action: "forward", right: 0, away: 1 },
  { action: "back", right: 0, away: -1 },
  { action: "left", right: -1, away: 0 },
  { action: "right", right: 1, away: 0 },
] as const;

export class BoardPointing {
  private readonly light: BoardMark = boardTileMesh("#ffffff", 0.22);
  /** The frame round the place that the keys have reached. Gold with a dark edge can be seen on every square. */
  private readonly frame = [boardEdgeMesh("#1b1230", 0.75, 1.07), boardEdgeMesh("#ffd23f", 0.81, 1.01)];
  private readonly picking: BoardPicking;
  /** The pointer's place, the view and the game's state when the light was last moved. */
  private readonly looked = { stale: true, x: 0, y: 0, yaw: 0, pitch: 0, viewH: 0, ready: false };
  /** The place that the keys have reached; null while the player uses the pointer. */
  private keyPoint: Vector3 | null = null;
  /** Whether the player has used the pointer since he last used the keys. */
  private pointed = false;
  private readonly tip = new Vector2();

  constructor(
    private readonly scene: BoardScene,
    private readonly figures: BoardFigures,
    private readonly acts: PointingActs,
    height: number,
    middle = MIDDLE,
  ) {
    this.picking = new BoardPicking(height, middle);
    this.light.visible = false;
    scene.root.add(this.light, ...this.frame);
  }

  get ready(): boolean {
    const { cards, phase } = this.scene;
    return phase === "play" && !cards.overlay && !this.figures.moving && this.acts.ready();
  }

  press(): void {
    if (this.ready) this.acts.press(this.pressed());
    this.looked.stale = true;
  }

  /** Call it when a match begins. Players with keys or gamepad see at once where they are. */
  begin(): void {
    if (this.pointed || this.scene.host.device() === "touch") return;
    this.keyPoint ??= this.acts.beside(null, 0, 0);
  }

  /** Moves the keys' frame to this place, whatever the player used before. */
  takeUp(at: Vector3): void {
    this.keyPoint = at.clone();
    this.pointed = false;
  }

  /** Moves the keys' frame to where the game continues, if the player uses keys. */
  lead(to: Vector3): void {
    if (this.keyPoint) this.keyPoint = to.clone();
  }

  /** Removes the keys' frame, since the player has moved the pointer or pressed. */
  byPointer(): void {
    this.keyPoint = null;
    this.pointed = true;
  }

  /** Call it in every frame of play without a card. */
  steer(): void {
    const { cam, input } = this.scene.host;
    const way = KEYS.find(({ action }) => input.hit(action));
    const next = way && this.ready ? this.beside(way, cam.yaw) : null;
    if (next) {
      this.keyPoint = next;
      this.pointed = false;
      this.looked.stale = true;
      this.scene.snd("ui_move");
    } else if (way?.action === "back") {
      this.scene.tools.enter();
    } else if (!way && this.keyPoint && input.hit("confirm")) {
      this.press();
    }
  }

  /** The place beside the keys' frame, along the board's lines as the camera sees them. */
  private beside({ away, right }: (typeof KEYS)[number], yaw: number): Vector3 | null {
    const x = right * Math.cos(yaw) - away * Math.sin(yaw);
    const z = -right * Math.sin(yaw) - away * Math.cos(yaw);
    const along = Math.abs(x) > Math.abs(z);
    return this.acts.beside(this.keyPoint, along ? Math.sign(x) : 0, along ? 0 : Math.sign(z));
  }

  /** Every frame. */
  update(): void {
    const { keyPoint, ready } = this;
    if (this.looksElsewhere(ready)) {
      const point = ready && !keyPoint ? this.acts.hoverAt(this.pick()) : null;
      const answers = this.answers(point);
      this.scene.host.dom.style.cursor = answers ? "pointer" : "";
      this.light.visible = point !== null;
      if (point) this.light.position.copy(point).y += 0.02;
    }
    const framed = keyPoint !== null && ready && !this.scene.tools.open;
    for (const part of this.frame) {
      part.visible = framed;
      if (framed) part.position.copy(keyPoint).y += 0.03;
    }
  }

  /** Whether something else may be under the pointer than in the last frame. */
  private looksElsewhere(ready: boolean): boolean {
    const { camera, host, pointer } = this.scene;
    const { pitch, yaw } = host.cam;
    const { x, y } = pointer.mouse;
    const { looked } = this;
    const same =
      !looked.stale &&
      looked.x === x &&
      looked.y === y &&
      looked.yaw === yaw &&
      looked.pitch === pitch &&
      looked.viewH === camera.viewH &&
      looked.ready === ready;
    looked.stale = false;
    looked.x = x;
    looked.y = y;
    looked.yaw = yaw;
    looked.pitch = pitch;
    looked.viewH = camera.viewH;
    looked.ready = ready;
    return !same;
  }

  dispose(): void {
    for (const mark of [this.light, ...this.frame]) disposeMark(mark);
    this.scene.host.dom.style.cursor = "";
  }

  private answers(point: Vector3 | null): boolean {
    return point !== null && (this.acts.answers?.(point) ?? true);
  }

  /** What the player has pressed. A finger on bare floor where nothing happens was meant for the figure right beside
   * it. */
  private pressed(): Picked {
    const { host, pointer } = this.scene;
    const exact = this.pick();
    const byFinger = host.device() === "touch" && !this.keyPoint && !exact.sprite;
    if (!byFinger || this.answers(this.acts.hoverAt(exact))) return exact;
    const { clientWidth, clientHeight } = host.dom;
    for (const { x, y } of WAYS) {
      this.tip.set((2 * FINGER * x) / clientWidth, (2 * FINGER * y) / clientHeight).add(pointer.mouse);
      const near = this.pick(this.tip);
      if (this.acts.chooses?.(near)) return near;
    }
    return this.pick();
  }

  private pick(at = this.scene.pointer.mouse): Picked {
    if (this.keyPoint) return { floor: this.keyPoint, sprite: null };
    return this.picking.pick(at, this.scene.host.camera(), this.figures.all);
  }
}
