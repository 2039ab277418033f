// Runs rules in steps of one length, whatever the frame rate.

/** Seconds. A step that is due within this time after a frame's end belongs to that frame, so that rounding delays no
 * step. */
const ROUNDING = 1e-6;
/** The most seconds that one frame may take. What is longer is dropped: the game slows down instead of jumping. */
const LONGEST = 0.1;

export class FixedStep {
  private owed = 0;

  /** `step` is in seconds. */
  constructor(private readonly step: number) {}

  /** Takes the steps that are due, and tells each whether it is the frame's first, which alone gets what was pressed.
   * The frame ends when `take` returns false. On fast screens a frame may have no step; keep what was pressed for the
   * next frame then. */
  run(dt: number, take: (first: boolean) => boolean): void {
    this.owed += Math.min(dt, LONGEST);
    for (let first = true; this.owed >= this.step - ROUNDING; first = false) {
      this.owed -= this.step;
      if (!take(first)) {
        this.owed = 0;
        return;
      }
    }
  }

  /** How much of the next step has passed, 0 to 1. Pictures between two steps use it. */
  get share(): number {
    return Math.max(0, this.owed) / this.step;
  }

  clear(): void {
    this.owed = 0;
  }
}
