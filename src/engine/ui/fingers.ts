// The fingers, or the mouse, that press a board or a map. Two of them pinch. One that only holds the phone does nothing,
// and keeps no other finger from playing.
import { HOLD_MS } from "./touch-gestures";

interface Finger {
  x: number;
  y: number;
  /** Where it was when it last counted as moved. */
  from: { readonly x: number; readonly y: number };
}

export class Fingers {
  private readonly down = new Map<number, Finger>();
  /** Since when none of them has moved. */
  private still = 0;
  /** How far apart the first two were at the last event, in pixels. */
  private apart = 0;

  get count(): number {
    return this.down.size;
  }

  /** Adds a finger, and forgets the others if they have lain still for long. */
  press({ clientX: x, clientY: y, pointerId, timeStamp }: PointerEvent): void {
    if (timeStamp - this.still > HOLD_MS) this.down.clear();
    this.down.set(pointerId, { x, y, from: { x, y } });
    if (this.count === 1) this.still = timeStamp;
    this.apart = this.spread();
  }

  /** Gives the way in pixels since the finger's last event, or null if it doesn't count. It has moved once it is farther
   * away than `reach`. */
  move(
    { clientX: x, clientY: y, pointerId, timeStamp }: PointerEvent,
    reach: number,
  ): { readonly dx: number; readonly dy: number } | null {
    const finger = this.down.get(pointerId);
    if (!finger) return null;
    if (Math.hypot(x - finger.from.x, y - finger.from.y) > reach) {
      finger.from = { x, y };
      this.still = timeStamp;
    }
    const way = { dx: x - finger.x, dy: y - finger.y };
    finger.x = x;
    finger.y = y;
    return way;
  }

  /** Gives the factor by which the first two have come closer together since the last event. */
  pinch(): number {
    const before = this.apart;
    this.apart = this.spread();
    return before > 0 && this.apart > 0 ? before / this.apart : 1;
  }

  /** Answers whether the finger counted until now. */
  release({ pointerId }: PointerEvent): boolean {
    return this.down.delete(pointerId);
  }

  private spread(): number {
    const [a, b] = [...this.down.values()];
    return a && b ? Math.hypot(a.x - b.x, a.y - b.y) : 0;
  }
}
