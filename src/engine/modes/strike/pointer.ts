// The mouse in a match: its buttons, its wheel, its place, and how the page captures it to turn the view.
import { Wheel } from "../../input/wheel";

interface PointerRules {
  /** Whether a press counts as a shot now. */
  readonly aims: () => boolean;
  /** Whether the mouse turns the view. The page must capture it for that. */
  readonly catches: boolean;
  /** Called when the player has taken the captured mouse back. */
  readonly lost: () => void;
}

const LEFT = 0;
const RIGHT = 2;

export class AimPointer {
  left = false;
  right = false;
  /** Whether the left button was pressed since the last step. */
  leftHit = false;
  /** How far the captured mouse has moved since this was last read. */
  dx = 0;
  dy = 0;
  /** Notches of the wheel since the last step. */
  wheel = 0;
  /** The mouse's place in the canvas, in window pixels. */
  x = 0;
  y = 0;
  width = 1;
  height = 1;
  caught = false;

  private readonly turned = new Wheel();
  private readonly listeners = new AbortController();
  /** The canvas gets its new size only some frames after the window. */
  private readonly sizes = new ResizeObserver(() => this.measure());
  private letsGo = false;
  private boxLeft = 0;
  private boxTop = 0;

  constructor(
    private readonly canvas: HTMLCanvasElement,
    private readonly rules: PointerRules,
  ) {
    const { signal } = this.listeners;
    // Presses on buttons and cards never reach the canvas, so they don't count as shots.
    canvas.addEventListener("mousedown", (event) => this.press(event), { signal });
    window.addEventListener("mouseup", (event) => this.release(event), { signal });
    window.addEventListener("mousemove", (event) => this.move(event), { signal });
    window.addEventListener("wheel", (event) => this.turnWheel(event), { signal, passive: true });
    window.addEventListener("blur", () => this.letGo(), { signal });
    window.addEventListener("contextmenu", (event) => rules.aims() && event.preventDefault(), { signal });
    document.addEventListener("pointerlockchange", () => this.lockChanged(), { signal });
    this.measure();
    this.sizes.observe(canvas);
    // From above, the player's figure is in the middle. Until the mouse moves, it aims at what is before it.
    this.x = this.width / 2;
    this.y = this.height * 0.38;
  }

  /** Captures the mouse so that it turns the view. The browser may refuse for a moment; the next press then asks
   * again. */
  catch(): void {
    const { aims, catches } = this.rules;
    if (!catches || !aims() || this.caught) return;
    // Older browsers return nothing here.
    const asked = this.canvas.requestPointerLock?.() as Promise<void> | undefined;
    asked?.catch(() => {});
  }

  free(): void {
    this.letGo();
    if (document.pointerLockElement !== this.canvas) return;
    this.letsGo = true;
    document.exitPointerLock();
  }

  /** Forgets all buttons, as if none was held or had been pressed. */
  letGo(): void {
    this.left = this.right = this.leftHit = false;
    this.dx = this.dy = this.wheel = 0;
  }

  /** Call it after each step, which has used the presses. */
  used(): void {
    this.leftHit = false;
    this.wheel = 0;
  }

  /** Reads the canvas's size and place in the window. */
  measure(): void {
    const { height, left, top, width } = this.canvas.getBoundingClientRect();
    this.boxLeft = left;
    this.boxTop = top;
    this.width = width || 1;
    this.height = height || 1;
  }

  dispose(): void {
    this.free();
    this.listeners.abort();
    this.sizes.disconnect();
    this.canvas.classList.remove("rf-locked");
  }

  private press({ button }: MouseEvent): void {
    if (!this.rules.aims()) return;
    if (this.rules.catches && !this.caught) {
      this.catch();
      return;
    }
    if (button === LEFT) this.left = this.leftHit = true;
    if (button === RIGHT) this.right = true;
  }

  private release(event: MouseEvent): void {
    const { button } = event;
    if (button === LEFT) this.left = false;
    if (button === RIGHT) this.right = false;
    // The buttons at the mouse's side would lead the browser back to another page, in mid-fight.
    if (button > RIGHT && this.rules.aims()) event.preventDefault();
  }

  private move({ clientX, clientY, movementX, movementY }: MouseEvent): void {
    this.x = clientX - this.boxLeft;
    this.y = clientY - this.boxTop;
    if (!this.caught) return;
    this.dx += movementX;
    this.dy += movementY;
  }

  private turnWheel(event: WheelEvent): void {
    if (this.rules.aims()) this.wheel += this.turned.step(event);
  }

  private lockChanged(): void {
    const before = this.caught;
    this.caught = document.pointerLockElement === this.canvas;
    this.canvas.classList.toggle("rf-locked", this.caught);
    if (before && !this.caught && !this.letsGo) this.rules.lost();
    this.letsGo = false;
    // A card may have opened before the browser captured the mouse.
    if (this.caught && !this.rules.aims()) this.free();
  }
}
