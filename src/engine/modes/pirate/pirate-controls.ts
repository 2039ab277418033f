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

export interface ControlHooks {
  /** The player may steer now. */
  steers(): boolean;
  /** Space or Enter went down. */
  confirm(): void;
}

export class PirateControls {
  private readonly keys = new Set<string>();
  private drag: Drag | null = null;
  private readonly listeners = new AbortController();

  constructor(
    private readonly run: PirateRun,
    private readonly pad: ActionInput,
    private readonly hooks: ControlHooks,
  ) {
    const { signal } = this.listeners;
    window.addEventListener("keydown", (event) => this.onKey(event, true), { signal });
    window.addEventListener("keyup", (event) => this.onKey(event, false), { signal });
    window.addEventListener("pointerdown", (event) => this.onDown(event), { signal });
    window.addEventListener("pointermove", (event) => this.onMove(event), { signal });
    window.addEventListener("pointerup", (event) => this.onUp(event), { signal });
    window.addEventListener("pointercancel", (event) => this.onUp(event), { signal });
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
    if (!event.repeat && (event.code === "Space" || event.code === "Enter")) this.hooks.confirm();
  }

  private onDown(event: PointerEvent): void {
    // A second finger must not take the wheel from the first.
    if (this.drag || !this.hooks.steers()) return;
    if (event.target instanceof Element && event.target.closest("button, .bw-card, [data-act]")) return;
    this.drag = { id: event.pointerId, x: event.clientX, y: event.clientY, target: this.run.tx };
  }

  private onMove(event: PointerEvent): void {
    const { drag, run } = this;
    if (event.pointerId !== drag?.id) return;
    const dx = event.clientX - drag.x;
    if (run.survivor) setStick(run.input, dx, event.clientY - drag.y);
    else run.tx = dragTarget(drag.target, dx, window.innerWidth, run.config.steer);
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
