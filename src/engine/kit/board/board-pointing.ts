// What a press on a board means: the figure or the place that the pointer or the keys have reached, and its light.
import type { Vector3 } from "three";
import type { BoardFigures } from "./board-figures";
import { type BoardMark, boardTileMesh, disposeMark } from "./board-marks";
import { BoardPicking, type Picked } from "./board-picking";
import type { BoardScene } from "./board-scene";

/** How a game takes them. A picked floor point is good until the next one. */
export interface PointingActs {
  /** Somebody may press now. While figures run or a card is open nobody is asked. */
  ready(): boolean;
  /** The point to light up. */
  hoverAt(picked: Picked): Vector3 | null;
  /** A press on the lit point does something: the pointer becomes a hand. */
  answers?(point: Vector3): boolean;
  press(picked: Picked): void;
  /** The place beside `from` in that direction for the keys, or where they begin when `from` is null. */
  beside(from: Vector3 | null, dx: number, dz: number): Vector3 | null;
}

const KEYS = [
  { action: "forward", right: 0, away: 1 },
  { action: "back", right: 0, away: -1 },
  { action: "left", right: -1, away: 0 },
  { action: "right", right: 1, away: 0 },
] as const;

export class BoardPointing {
  private readonly light: BoardMark = boardTileMesh("#ffffff", 0.22);
  private readonly picking: BoardPicking;
  private lit: Vector3 | null = null;
  /** Where the keys have gone; null while the pointer points. */
  private keyPoint: Vector3 | null = null;

  constructor(
    private readonly scene: BoardScene,
    private readonly figures: BoardFigures,
    private readonly acts: PointingActs,
    height: number,
  ) {
    this.picking = new BoardPicking(height);
    this.light.visible = false;
    scene.root.add(this.light);
  }

  get ready(): boolean {
    const { cards, phase } = this.scene;
    return phase === "play" && !cards.overlay && !this.figures.moving && this.acts.ready();
  }

  press(): void {
    if (this.ready) this.acts.press(this.pick());
  }

  /** The pointer moved or pressed: the keys' place is forgotten. */
  byPointer(): void {
    this.keyPoint = null;
  }

  /** Every frame of play without a card. */
  steer(): void {
    if (!this.ready) return;
    const { cam, input } = this.scene.host;
    if (this.keyPoint && input.hit("confirm")) {
      this.press();
      return;
    }
    const way = KEYS.find(({ action }) => input.hit(action));
    if (!way) return;
    // Along the board's lines, as the camera sees them.
    const x = way.right * Math.cos(cam.yaw) - way.away * Math.sin(cam.yaw);
    const z = -way.right * Math.sin(cam.yaw) - way.away * Math.cos(cam.yaw);
    const along = Math.abs(x) > Math.abs(z);
    const next = this.acts.beside(this.keyPoint, along ? Math.sign(x) : 0, along ? 0 : Math.sign(z));
    if (!next) return;
    this.keyPoint = next;
    this.scene.snd("ui_move");
  }

  /** Every frame. */
  update(): void {
    const { ready } = this;
    const point = ready ? this.acts.hoverAt(this.pick()) : null;
    const before = this.lit;
    if (point !== before && !(point && before?.equals(point))) {
      this.lit = point?.clone() ?? null;
      const answers = point !== null && (this.acts.answers?.(point) ?? true);
      this.scene.host.dom.style.cursor = answers ? "pointer" : "";
    }
    // The keys need their square lit wherever they are.
    const lit = point ?? (ready ? this.keyPoint : null);
    this.light.visible = lit !== null;
    if (lit) this.light.position.copy(lit).y += 0.02;
  }

  dispose(): void {
    disposeMark(this.light);
    this.scene.host.dom.style.cursor = "";
  }

  private pick(): Picked {
    if (this.keyPoint) return { floor: this.keyPoint, sprite: null };
    return this.picking.pick(this.scene.pointer.mouse, this.scene.host.camera(), this.figures.all);
  }
}
