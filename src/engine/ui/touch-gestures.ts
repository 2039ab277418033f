// Turns a finger's movement into actions: the stick's directions, and the swipe that turns the world.

export type SendAction = (action: string, down: boolean) => void;

/** A press that moves by more pixels than this is a drag, not a tap. A thumb rolls while it taps. */
export const TAP_REACH = 16;
/** A finger that has lain on the screen for more milliseconds than this, when another one comes, may only hold the phone.
 * The fingers of a pinch come together. */
export const HOLD_MS = 1000;
/** The hand that holds the phone may touch the screen at its sides, this many pixels wide. */
export const GRIP_WIDTH = 40;
export const STICK_RADIUS = 56;
const STICK_DEAD_ZONE = 14;
/** With four ways, a direction counts when it makes up more than this share of the knob's distance. */
const FOUR_WAY_SHARE = 0.38;
const DASH_REACH = 0.96;
const SWIPE_MIN_DX = 60;
const SWIPE_MAX_MS = 600;
const SWIPE_SLOPE = 1.4;

type Sign = -1 | 0 | 1;

const HORIZONTAL = { [-1]: "left", 1: "right" } as const;
/** Up on the screen means forward. */
const VERTICAL = { [-1]: "forward", 1: "back" } as const;

function signBeyond(offset: number, threshold: number): Sign {
  return Math.abs(offset) > threshold ? (offset > 0 ? 1 : -1) : 0;
}

/** Gives the share of the finger's way that the knob follows, so that it stays within its rim. */
export function withinReach(length: number, reach: number): number {
  return length > reach ? reach / length : 1;
}

/** Remembers which actions the stick has sent, and sends only changes. */
export class StickReader {
  horizontal: Sign = 0;
  vertical: Sign = 0;
  private dash = false;

  constructor(private readonly send: SendAction) {}

  /** Takes the finger's distance from where it went down. */
  read(dx: number, dy: number, fourWay: boolean): void {
    const length = Math.hypot(dx, dy);
    const scale = withinReach(length, STICK_RADIUS);
    const x = dx * scale;
    const y = dy * scale;
    if (fourWay) {
      const reach = length * scale;
      const threshold = reach > STICK_DEAD_ZONE ? FOUR_WAY_SHARE * reach : Number.POSITIVE_INFINITY;
      this.report(signBeyond(x, threshold), signBeyond(y, threshold), length >= DASH_REACH * STICK_RADIUS);
    } else {
      this.report(Math.abs(x) < STICK_DEAD_ZONE ? 0 : signBeyond(x, 0), 0, false);
    }
  }

  release(): void {
    this.report(0, 0, false);
  }

  private report(horizontal: Sign, vertical: Sign, dash: boolean): void {
    const before = { horizontal: this.horizontal, vertical: this.vertical, dash: this.dash };
    this.horizontal = horizontal;
    this.vertical = vertical;
    this.dash = dash;
    this.change(before.horizontal, horizontal, HORIZONTAL);
    this.change(before.vertical, vertical, VERTICAL);
    if (before.dash !== dash) this.send("dash", dash);
  }

  private change(from: Sign, to: Sign, actions: { readonly [-1]: string; readonly 1: string }): void {
    if (from === to) return;
    if (from !== 0) this.send(actions[from], false);
    if (to !== 0) this.send(actions[to], true);
  }
}

/** Gives the quarter turn for a swipe, or null if the finger hasn't moved far or fast enough. */
export function swipeTurn(dx: number, dy: number, ms: number): "rotateLeft" | "rotateRight" | null {
  const flat = Math.abs(dx) >= SWIPE_MIN_DX && Math.abs(dx) >= SWIPE_SLOPE * Math.abs(dy);
  if (!flat || ms > SWIPE_MAX_MS) return null;
  return dx < 0 ? "rotateLeft" : "rotateRight";
}
