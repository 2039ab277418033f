// Turns finger, mouse, keys and gamepad into moves: dragging the map, aiming, shooting and swapping.
import type { CodeInput } from "../../contracts/mode";
import { clamp } from "../../core/maths";
import type { CanvasPointer } from "../../kit/canvas-layer";
import type { Hint } from "../../kit/hint-line";
import { TAP_REACH } from "../../ui/touch-gestures";
import type { Point } from "./rules/field";
import { angleTo, BUBBLE_MAX_AIM } from "./rules/flight";
import type { BubbleState } from "./rules/state";
import type { BubbleView } from "./view/bubble-view";
import { NEXT_PLACE } from "./view/cannon";

const KEYS = {
  left: ["ArrowLeft", "KeyA", "Pad14", "PadLeft"],
  right: ["ArrowRight", "KeyD", "Pad15", "PadRight"],
  up: ["ArrowUp", "KeyW", "Pad12", "PadUp"],
  down: ["ArrowDown", "KeyS", "Pad13", "PadDown"],
  swap: ["ArrowDown", "KeyS", "Pad13", "PadDown", "Pad2"],
  fire: ["Space", "Enter", "ArrowUp", "Pad0"],
  choose: ["Space", "Enter", "Pad0"],
} as const;
type Keys = readonly string[];

/** What the line of control hints shows in a level. */
export const HINTS: readonly Hint[] = [
  { press: ["ArrowLeft", "ArrowRight", "Pad14", "Pad15"], text: "Mirar" },
  { press: ["Space", "Pad0"], text: "Atirar" },
  { press: ["ArrowDown", "Pad2"], text: "Trocar de lugar" },
];

const KEY_TURN = (3 * Math.PI) / 180;
const FIRST_REPEAT = 0.3;
const NEXT_REPEAT = 0.04;
const SWAP_REACH = 14;
/** If the player lets go below this height of the field, no shot is fired. */
const LOWEST_RELEASE = 210;

/** What the player can do. */
interface BubbleMoves {
  /** Answers whether the game is running and no menu of the host is open. */
  isActive(): boolean;
  shoot(): void;
  /** Swaps the loaded shot with the next one. */
  swap(): void;
  /** Called when the player taps the map. `level` is the one under the finger, or null. */
  tapMap(level: number | null): void;
  sound(name: string, volume: number): void;
}

export class BubbleControls implements CanvasPointer {
  /** True while the player holds a press to aim. */
  aiming = false;
  /** The last place of the pointer, in field units. It is kept for ever, so that players who have used a pointer
   * always see the aim line. */
  pointer: Point | null = null;

  /** True if the pointer has moved while the cannon couldn't follow it. */
  private late = false;
  private mapDrag: { y: number; readonly startY: number; moved: number } | null = null;
  /** Seconds until a key that is held down counts again. */
  private wait = 0;

  constructor(
    private readonly state: BubbleState,
    private readonly view: BubbleView,
    private readonly keys: CodeInput,
    private readonly moves: BubbleMoves,
  ) {}

  down(x: number, y: number): void {
    if (this.state.phase === "map") {
      this.mapDrag = { y, startY: y, moved: 0 };
      this.view.map.hold();
      return;
    }
    if (!this.shooting || !this.moves.isActive()) return;
    const point = this.view.toField(x, y);
    if (this.canAim && Math.hypot(point.x - NEXT_PLACE.x, point.y - NEXT_PLACE.y) <= SWAP_REACH) {
      this.moves.swap();
      this.moves.sound("bb_select", 0.6);
      return;
    }
    // A press during a shot aims the next one, as soon as the cannon is loaded.
    this.aiming = true;
    this.follow(point);
  }

  move(x: number, y: number): void {
    if (this.state.phase === "map") this.dragMap(y);
    if (this.shooting) this.follow(this.view.toField(x, y));
  }

  up(x: number, y: number): void {
    if (this.mapDrag) {
      const still = this.mapDrag.moved <= TAP_REACH;
      this.letGoOfMap(still);
      if (still && this.state.phase === "map") this.moves.tapMap(this.view.map.hit(this.view.toMap(x, y)));
    }
    if (!this.aiming) return;
    this.aiming = false;
    const point = this.view.toField(x, y);
    if (this.canAim && point.y < LOWEST_RELEASE && this.aimAt(point)) this.moves.shoot();
  }

  cancel(): void {
    this.aiming = false;
    this.letGoOfMap(true);
  }

  /** Must be called in every frame in which the player may act. */
  update(dt: number): void {
    const { state, view } = this;
    if (state.phase === "map") {
      view.map.choose(this.steps(KEYS.down, KEYS.up, dt));
      if (this.hit(KEYS.choose)) this.moves.tapMap(view.map.chosen ?? state.unlocked);
      return;
    }
    if (state.phase !== "aim") return;
    if (this.late && this.pointer) this.aimAt(this.pointer);
    this.late = false;
    const turn = KEY_TURN * this.steps(KEYS.left, KEYS.right, dt);
    if (turn !== 0) state.ang = clamp(state.ang + turn, -BUBBLE_MAX_AIM, BUBBLE_MAX_AIM);
    if (this.hit(KEYS.swap)) this.moves.swap();
    if (this.hit(KEYS.fire)) this.moves.shoot();
  }

  private get shooting(): boolean {
    const { phase } = this.state;
    return phase === "aim" || phase === "fly" || phase === "settle";
  }

  private follow(point: Point): void {
    this.pointer = point;
    if (this.state.phase === "aim") this.aimAt(point);
    else this.late = true;
  }

  private get canAim(): boolean {
    return this.state.phase === "aim" && this.moves.isActive();
  }

  private aimAt(point: Point): boolean {
    const angle = angleTo(point);
    if (angle !== null) this.state.ang = angle;
    return angle !== null;
  }

  private dragMap(y: number): void {
    const drag = this.mapDrag;
    if (!drag) return;
    this.view.map.drag(this.view.toMapLength(y - drag.y));
    drag.y = y;
    drag.moved = Math.max(drag.moved, Math.abs(y - drag.startY));
  }

  private letGoOfMap(still: boolean): void {
    if (!this.mapDrag) return;
    this.mapDrag = null;
    this.view.map.letGo(still);
  }

  private hit(codes: Keys): boolean {
    return codes.some((code) => this.keys.hit(code));
  }

  private held(codes: Keys): boolean {
    return codes.some((code) => this.keys.held(code));
  }

  /** Gives -1, 0 or 1. A key counts when it is pressed, and again and again while it is held. */
  private steps(back: Keys, forth: Keys, dt: number): number {
    const pressed = Number(this.hit(forth)) - Number(this.hit(back));
    this.wait -= dt;
    if (pressed !== 0) {
      this.wait = FIRST_REPEAT;
      return pressed;
    }
    if (this.wait > 0) return 0;
    this.wait = NEXT_REPEAT;
    return Number(this.held(forth)) - Number(this.held(back));
  }
}
