// Steering by keys, by a finger or the mouse, and by gamepad. Keys and pointers are heard at the window: the
// whole picture is the steering wheel.
import type { ActionInput } from "../../contracts/mode";
import { dragTarget, setStick } from "./rules/motion";
import type { PirateRun } from "./rules/state";

const STEERING = {
  left: ["ArrowLeft", "KeyA"],
  right: ["ArrowRight", "KeyD"],
  up: ["ArrowUp", "KeyW"],
  down: ["ArrowDown", "KeyS"],
} as const;

/** The finger that steers: where it went down, and where a drag's target stood then. */
interface Drag {
  readonly id: number;
  readonly x: number;
  readonly y: number;
  readonly target: number;
}

export class PirateControls {
  private readonly keys = new Set<string>();
  private drag: Drag | null = null;
  private readonly listeners = new AbortController();

  constructor(
    private readonly run: PirateRun,
    private readonly pad: ActionInput,
    /** The player may steer now. */
    private readonly steers: () => boolean,
  ) {
    const { signal } = this.listeners;
    window.addEventListener("keydown", (event) => this.onKey(event, true), { signal });
    window.addEventListener("keyup", (event) => this.onKey(event, false), { signal });
    window.addEventListener("pointerdown", (event) => this.onDown(event), { signal });
    window.addEventListener("pointermove", (event) => this.onMove(event), { signal });
    window.addEventListener("pointerup", (event) => this.onUp(event), { signal });
    window.addEventListener("pointercancel", (event) => this.onUp(event), { signal });
    // A long press would open the browser's menu and end the drag.
    window.addEventListener("contextmenu", (event) => this.drag && event.preventDefault(), { signal });
    // What is released while the window is away is never heard of.
    window.addEventListener("blur", () => this.letGo(), { signal });
  }

  letGo(): void {
    this.keys.clear();
    this.release();
  }

  /** Writes what is held now into the run; before each of its steps. */
  read(): void {
    const { input } = this.run;
    input.left = this.isHeld("left", "left");
    input.right = this.isHeld("right", "right");
    input.up = this.isHeld("up", "forward");
    input.down = this.isHeld("down", "back");
  }

  dispose(): void {
    this.listeners.abort();
  }

  private isHeld(way: keyof typeof STEERING, action: string): boolean {
    return STEERING[way].some((code) => this.keys.has(code)) || this.pad.held(action);
  }

  private onKey(event: KeyboardEvent, down: boolean): void {
    if (!down) {
      this.keys.delete(event.code);
      return;
    }
    if (event.target instanceof HTMLInputElement || event.target instanceof HTMLTextAreaElement) return;
    this.keys.add(event.code);
  }

  private onDown(event: PointerEvent): void {
    // A second finger must not take the wheel from the first.
    if (!this.drag || this.drag.id === event.pointerId) this.takeWheel(event);
  }

  private onMove(event: PointerEvent): void {
    const { drag, run } = this;
    // A finger that was down before steering began, or that outlived a lost focus, goes on from where it is.
    if (!drag && event.buttons !== 0) this.takeWheel(event);
    if (event.pointerId !== drag?.id) return;
    if (event.buttons === 0) {
      // It was lifted where the page could not see it.
      this.release();
      return;
    }
    const dx = event.clientX - drag.x;
    if (run.survivor) setStick(run.input, dx, event.clientY - drag.y);
    else run.tx = dragTarget(drag.target, dx, window.innerWidth, run.config.steer);
  }

  private takeWheel({ pointerId: id, clientX: x, clientY: y, target }: PointerEvent): void {
    if (!this.steers()) return;
    if (target instanceof Element && target.closest("button, .k-card, [data-act]")) return;
    this.drag = { id, x, y, target: this.run.tx };
  }

  private onUp(event: PointerEvent): void {
    if (event.pointerId === this.drag?.id) this.release();
  }

  private release(): void {
    this.drag = null;
    this.run.input.mv.x = 0;
    this.run.input.mv.z = 0;
  }
}
