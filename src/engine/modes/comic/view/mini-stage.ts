// The canvas that a little game is played on: its picture, and the pointer in the stage's own units.
import type { OpenGame } from "../mini-games";
import { MINIGAME_HEIGHT, MINIGAME_WIDTH } from "../rules/mini-game";
import { Brush } from "./brush";
import { Overlay } from "./overlay";

const SHAKE = 13;

export class MiniStage {
  private readonly context: CanvasRenderingContext2D;
  private readonly brush: Brush;
  private readonly overlay: Overlay;

  constructor(
    canvas: HTMLCanvasElement,
    private readonly open: OpenGame,
  ) {
    canvas.width = MINIGAME_WIDTH;
    canvas.height = MINIGAME_HEIGHT;
    this.context = canvas.getContext("2d", { alpha: false })!;
    this.context.imageSmoothingEnabled = false;
    this.brush = new Brush(this.context);
    this.overlay = new Overlay(this.brush, open.game);
    this.listen(canvas);
  }

  draw(): void {
    const { shake } = this.open.game;
    const { context } = this;
    // Not cleared: every game begins with a backdrop that covers the stage.
    context.setTransform(1, 0, 0, 1, shaken(shake), shaken(shake));
    this.open.draw(this.brush);
    this.overlay.draw();
  }

  /** The listeners go with the canvas. */
  private listen(canvas: HTMLCanvasElement): void {
    const { game } = this.open;
    const at = (event: PointerEvent, tell: (x: number, y: number) => void) => {
      const { left, top, width, height } = canvas.getBoundingClientRect();
      tell(
        ((event.clientX - left) / width) * MINIGAME_WIDTH,
        ((event.clientY - top) / height) * MINIGAME_HEIGHT,
      );
    };
    canvas.addEventListener("pointerdown", (event) => {
      // Without capture the press still works, as long as it stays on the canvas.
      if (event.isTrusted) canvas.setPointerCapture(event.pointerId);
      at(event, (x, y) => game.pointerDown(x, y));
    });
    canvas.addEventListener("pointermove", (event) => at(event, (x, y) => game.pointerMove(x, y)));
    for (const end of ["pointerup", "pointercancel"] as const) {
      canvas.addEventListener(end, () => game.pointerUp());
    }
    canvas.addEventListener("contextmenu", (event) => event.preventDefault());
  }
}

const shaken = (strength: number) => (strength > 0 ? (2 * Math.random() - 1) * SHAKE * strength : 0);
