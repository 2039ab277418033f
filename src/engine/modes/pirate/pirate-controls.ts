// Steers the ship by keys, by a finger or the mouse, and by gamepad. Fingers may drag anywhere, so the whole window
// listens to pointers.
import { stickTilt } from "../../input/gamepad";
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

const OPEN_SEA_HINT: readonly Hint[] = [{ press: ["left", "forward", "back", "right"], text: "Navegar" }];
const LANE_HINT: readonly Hint[] = [{ press: ["left", "right"], text: "Navegar" }];

/** How far a gamepad's stick must move to count, since worn sticks never come back to the middle. */
const DEAD_ZONE = 0.2;

/** Pixels that a finger can be away from the virtual stick's middle. The middle follows a finger that drags farther,
 * so that turning back works at once. */
const LONGEST_DRAG = 1.4 * FULL_DRAG;

/** A finger that steers: where its way is measured from, and where the ship was heading when the finger went down. */
interface Drag {
  readonly id: number;
  x: number;
  y: number;
  readonly target: number;
}

export class PirateControls {
  /** The hint for keys and gamepad. Fingers and mice read theirs on the ready card. */
  readonly hint: readonly Hint[];

  private drag: Drag | null = null;
  private readonly listeners = new AbortController();

  constructor(
    private readonly run: PirateRun,
    private readonly host: Pick<PirateHost, "device" | "input" | "keys">,
    /** Whether the player may steer now. */
    private readonly steers: () => boolean,
  ) {
    this.hint = run.survivor ? OPEN_SEA_HINT : LANE_HINT;
    const { signal } = this.listeners;
    window.addEventListener("pointerdown", (event) => this.onDown(event), { signal });
    window.addEventListener("pointermove", (event) => this.onMove(event), { signal });
    window.addEventListener("pointerup", (event) => this.onUp(event), { signal });
    window.addEventListener("pointercancel", (event) => this.onUp(event), { signal });
    // A long press would open the browser's menu, which ends the drag.
    window.addEventListener("contextmenu", (event) => this.drag && event.preventDefault(), { signal });
    // While another window has the focus, the page isn't told when keys and fingers are released.
    window.addEventListener("blur", () => this.letGo(), { signal });
  }

  letGo(): void {
    this.drag = null;
    this.run.input.mv.x = 0;
    this.run.input.mv.z = 0;
  }

  /** Writes what the player holds into the run. Call it before each of the run's steps. */
  read(): void {
    const { input, survivor } = this.run;
    // The stick also counts as the four direction keys. Those would give full speed however little the stick is
    // moved.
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

  /** Steers by the gamepad's stick as by a finger. False while the stick rests. */
  private readStick(): boolean {
    const [x = 0, y = 0] = stickTilt(this.host.device());
    const steers = Math.hypot(x, y) > DEAD_ZONE;
    setStick(this.run.input, steers ? FULL_DRAG * x : 0, steers ? FULL_DRAG * y : 0);
    return steers;
  }

  private onDown(event: PointerEvent): void {
    // A second finger must not take over the steering from the first one.
    if (!this.drag || this.drag.id === event.pointerId) this.takeWheel(event);
  }

  private onMove(event: PointerEvent): void {
    const { drag, run } = this;
    // A finger that was down before steering began, or before the window lost its focus, steers on from where it is
    // now.
    if (!drag && event.buttons !== 0) this.takeWheel(event);
    if (event.pointerId !== drag?.id) return;
    if (event.buttons === 0) {
      // The finger was lifted outside the page.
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
