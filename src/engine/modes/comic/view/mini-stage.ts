// The stage of a little game. Behind the canvas with the game itself lies a wider one, on which the scene goes on to
// the edges of the window. Both get the places of fingers in units of the stage.
import { clamp } from "../../../core/maths";
import { windowBox } from "../../../ui/window-box";
import type { OpenGame } from "../mini-games";
import { MINIGAME_HEIGHT, MINIGAME_WIDTH } from "../rules/mini-game";
import { Brush, WING_X, WING_Y } from "./brush";
import { Overlay } from "./overlay";

const SHAKE = 13;
const calm = matchMedia("(prefers-reduced-motion: reduce)");

export class MiniStage {
  private readonly brush: Brush;
  private readonly overlay: Overlay;
  private readonly wingsBrush: Brush;
  private readonly wingsOverlay: Overlay;
  /** The width and the height of the scene beyond each edge of the stage, in units of the stage. */
  private wingX = 0;
  private wingY = 0;

  private readonly canvas: HTMLCanvasElement;
  private readonly wings: HTMLCanvasElement;

  constructor(
    private readonly frame: HTMLElement,
    private readonly open: OpenGame,
  ) {
    this.wings = frame.querySelector<HTMLCanvasElement>(".wg-wings")!;
    this.canvas = frame.querySelector<HTMLCanvasElement>(".wg-canvas")!;
    this.canvas.width = MINIGAME_WIDTH;
    this.canvas.height = MINIGAME_HEIGHT;
    this.brush = brushFor(this.canvas);
    this.overlay = new Overlay(this.brush, open.game);
    this.wingsBrush = brushFor(this.wings);
    this.wingsOverlay = new Overlay(this.wingsBrush, open.game);
    this.listen();
  }

  draw(): void {
    const { brush, canvas, open, wingsBrush } = this;
    const scale = canvas.clientWidth / MINIGAME_WIDTH;
    if (scale === 0) return;
    const { shake } = open.game;
    const [x, y] = [shaken(shake), shaken(shake)];
    // No canvas is cleared, since every game begins with a background that covers it.
    if (this.spread(scale)) {
      wingsBrush.fit(scale);
      wingsBrush.context.setTransform(1, 0, 0, 1, x + this.wingX, y + this.wingY);
      open.draw(wingsBrush);
      this.wingsOverlay.drawEffects();
    }
    brush.fit(scale);
    brush.context.setTransform(1, 0, 0, 1, x, y);
    open.draw(brush);
    this.overlay.draw();
  }

  /** Gives the wings the size of the window. `scale` is how many pixels a unit of the stage takes. Answers whether
   * the window shows anything of them. */
  private spread(scale: number): boolean {
    const { frame, wings } = this;
    const wingX = clamp(Math.ceil((frame.clientWidth / scale - MINIGAME_WIDTH) / 2), 0, WING_X);
    const wingY = clamp(Math.ceil((frame.clientHeight / scale - MINIGAME_HEIGHT) / 2), 0, WING_Y);
    if (wingX !== this.wingX || wingY !== this.wingY) {
      this.wingX = wingX;
      this.wingY = wingY;
      wings.width = MINIGAME_WIDTH + 2 * wingX;
      wings.height = MINIGAME_HEIGHT + 2 * wingY;
      wings.style.width = `${(100 * wings.width) / MINIGAME_WIDTH}%`;
      // A canvas that gets a new size forgets this.
      this.wingsBrush.context.imageSmoothingEnabled = false;
    }
    return wingX + wingY > 0;
  }

  /** The listeners need no removal, since the frame is removed with them. */
  private listen(): void {
    const { canvas, frame } = this;
    const { game } = this.open;
    const at = (event: PointerEvent, tell: (x: number, y: number, id: number) => void) => {
      const { left, top, width, height } = windowBox(canvas);
      const [right, down] = [(event.clientX - left) / width, (event.clientY - top) / height];
      // On a phone held upright, the stage is turned by a quarter.
      const [x, y] = height > width ? [down, 1 - right] : [right, down];
      tell(x * MINIGAME_WIDTH, y * MINIGAME_HEIGHT, event.pointerId);
    };
    frame.addEventListener("pointerdown", (event) => {
      // A press without capture also works, as long as the finger stays on the stage.
      if (event.isTrusted) frame.setPointerCapture(event.pointerId);
      at(event, (x, y, id) => game.pointerDown(x, y, id));
    });
    frame.addEventListener("pointermove", (event) => at(event, (x, y, id) => game.pointerMove(x, y, id)));
    for (const end of ["pointerup", "pointercancel"] as const) {
      frame.addEventListener(end, ({ pointerId }) => game.pointerUp(pointerId));
    }
    frame.addEventListener("contextmenu", (event) => event.preventDefault());
  }
}

function brushFor(canvas: HTMLCanvasElement): Brush {
  const context = canvas.getContext("2d", { alpha: false })!;
  context.imageSmoothingEnabled = false;
  return new Brush(context);
}

const shaken = (strength: number) =>
  strength > 0 && !calm.matches ? (2 * Math.random() - 1) * SHAKE * strength : 0;
