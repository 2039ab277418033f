// The canvas of a little game. It draws the game, and gives it the places of fingers in units of the stage.
import { windowBox } from "../../../ui/window-box";
import type { OpenGame } from "../mini-games";
import { MINIGAME_HEIGHT, MINIGAME_WIDTH } from "../rules/mini-game";
import { Brush } from "./brush";
import { Overlay } from "./overlay";

const SHAKE = 13;
const calm = matchMedia("(prefers-reduced-motion: reduce)");

export class MiniStage {
  private readonly context: CanvasRenderingContext2D;
  private readonly brush: Brush;
  private readonly overlay: Overlay;

  constructor(
    private readonly canvas: HTMLCanvasElement,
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
    this.brush.fit(this.canvas.clientWidth / MINIGAME_WIDTH);
    // The canvas isn't cleared, since every game begins with a background that covers it.
    context.setTransform(1, 0, 0, 1, shaken(shake), shaken(shake));
    this.open.draw(this.brush);
    this.overlay.draw();
  }

  /** The listeners need no removal, since the canvas is removed with them. */
  private listen(canvas: HTMLCanvasElement): void {
    const { game } = this.open;
    const at = (event: PointerEvent, tell: (x: number, y: number, id: number) => void) => {
      const { left, top, width, height } = windowBox(canvas);
      const [right, down] = [(event.clientX - left) / width, (event.clientY - top) / height];
      // On a phone held upright, the stage is turned by a quarter.
      const [x, y] = height > width ? [down, 1 - right] : [right, down];
      tell(x * MINIGAME_WIDTH, y * MINIGAME_HEIGHT, event.pointerId);
    };
    canvas.addEventListener("pointerdown", (event) => {
      // A press without capture also works, as long as the finger stays on the canvas.
      if (event.isTrusted) canvas.setPointerCapture(event.pointerId);
      at(event, (x, y, id) => game.pointerDown(x, y, id));
    });
    canvas.addEventListener("pointermove", (event) => at(event, (x, y, id) => game.pointerMove(x, y, id)));
    for (const end of ["pointerup", "pointercancel"] as const) {
      canvas.addEventListener(end, ({ pointerId }) => game.pointerUp(pointerId));
    }
    canvas.addEventListener("contextmenu", (event) => event.preventDefault());
  }
}

const shaken = (strength: number) =>
  strength > 0 && !calm.matches ? (2 * Math.random() - 1) * SHAKE * strength : 0;
