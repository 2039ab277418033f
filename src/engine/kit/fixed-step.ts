// Rules that move in steps of one length, whatever the frames do.

/** A step that falls due within this much of a frame's end is taken now, not a frame later. */
const ROUNDING = 1e-6;

export class FixedStep {
  private owed = 0;

  /** Of a frame longer than `longest` the rest is forgotten: better slow than far. */
  constructor(
    private readonly step: number,
    private readonly longest = 0.1,
  ) {}

  /** Takes the steps that are due. What was pressed belongs to the `first`; false ends the frame. On fast screens a frame
   * may have no step: keep its presses for the next. */
  run(dt: number, take: (first: boolean) => boolean): void {
    this.owed += Math.min(dt, this.longest);
    for (let first = true; this.owed >= this.step - ROUNDING; first = false) {
      this.owed -= this.step;
      if (!take(first)) {
        this.owed = 0;
        return;
      }
    }
  }

  /** How far the next step has come, 0 to 1: for pictures between two of them. */
  get share(): number {
    return Math.max(0, this.owed) / this.step;
  }

  clear(): void {
    this.owed = 0;
  }
}
