// Steering by keys, by a finger or the mouse, and by gamepad. Pointers are heard at the window: the whole picture is
// the steering wheel.
import { firstPad } from "../../input/gamepad";
import type { Hint } from "../../kit/hint-line";
import type { PirateHost } from "./pirate-host";
import { dragTarget, FULL_DRAG, setStick } from "./rules/motion";
import type { PirateRun } from "./rules/state";

const STEERING = {
  left: ["ArrowLeft", "KeyA"],
  right: ["ArrowRight", "KeyD"],
  up: ["ArrowUp", "KeyW"],
  down: ["ArrowDown", "KeyS"],
} as const;

/** For keys and gamepad; the ready card tells fingers and mice. */
export const STEERING_HINT: readonly Hint[] = [
  { press: ["left", "forward", "back", "right"], text: "Navegar" },
];

/** Of a gamepad's stick: worn ones never come back to the middle. */
const DEAD_ZONE = 0.2;

/** The stick's middle can't be seen. A finger that strays farther takes it along, so that turning back works at once. */
const LONGEST_DRAG = 1.4 * FULL_DRAG;

/** The finger that steers: the place it is measured from, and where a drag's target stood when it went down. */
interface Drag {
  readonly id: number;
  x: number;
  y: number;
  readonly target: number;
}

export class PirateControls {
  private drag: Drag | null = null;
  private readonly listeners = new AbortController();

  constructor(
    private readonly run: PirateRun,
    private readonly host: Pick<PirateHost, "input" | "keys">,
    /** The player may steer now. */
    private readonly steers: () => boolean,
  ) {
    const { signal } = this.listeners;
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
    this.drag = null;
    this.run.input.mv.x = 0;
    this.run.input.mv.z = 0;
  }

  /** Writes what is held now into the run; before each of its steps. */
  read(): void {
    const { input, survivor } = this.run;
    // It also counts as the four directions, which would make full speed of every touch.
    const byStick = survivor && !this.drag && this.readStick();
    input.left = this.isHeld("left", "left", byStick);
    input.right = this.isHeld("right", "right", byStick);
    input.up = this.isHeld("up", "forward", byStick);
    input.down = this.isHeld("down", "back", byStick);
  }

  dispose(): void {
    this.listeners.abort();
  }

  private isHeld(way: keyof typeof STEERING, action: string, byStick: boolean): boolean {
    const { input, keys } = this.host;
    return STEERING[way].some((code) => keys.held(code)) || (!byStick && input.held(action));
  }

  /** The gamepad's stick steers as a finger does; false while it rests. */
  private readStick(): boolean {
    const [x = 0, y = 0] = firstPad()?.axes ?? [];
    const steers = Math.hypot(x, y) > DEAD_ZONE;
    setStick(this.run.input, steers ? FULL_DRAG * x : 0, steers ? FULL_DRAG * y : 0);
    return steers;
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
      this.letGo();
      return;
    }
    const dx = event.clientX - drag.x;
    const dy = event.clientY - drag.y;
    if (!run.survivor) {
      run.tx = dragTarget(drag.target, dx, window.innerWidth, run.config.steer);
      return;
    }
    setStick(run.input, dx, dy);
    const astray = Math.max(0, 1 - LONGEST_DRAG / Math.hypot(dx, dy));
    drag.x += astray * dx;
    drag.y += astray * dy;
  }

  private takeWheel({ pointerId: id, clientX: x, clientY: y, target }: PointerEvent): void {
    if (!this.steers()) return;
    if (target instanceof Element && target.closest("button, .k-card, [data-act]")) return;
    this.drag = { id, x, y, target: this.run.tx };
  }

  private onUp(event: PointerEvent): void {
    if (event.pointerId === this.drag?.id) this.letGo();
  }
}
