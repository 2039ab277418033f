// Knows where the words and buttons of the title stand, so that no animal looks out from behind them.
/** In milliseconds. */
const MEASURED_EVERY = 250;
const THINGS = "#el-ui > .screen.on:not(.panel) > .el";

export class TitleRoom {
  private boxes: readonly DOMRect[] = [];
  private measured = -MEASURED_EVERY;

  /** Measures the title now and then, since words change with the language and with fonts that load late. While
   * another menu lies over the title, its things keep their places. */
  update(): void {
    const now = performance.now();
    if (now - this.measured < MEASURED_EVERY) return;
    this.measured = now;
    const boxes = Array.from(document.querySelectorAll(THINGS), (thing) => thing.getBoundingClientRect());
    if (boxes.length > 0) this.boxes = boxes;
  }

  /** How far a point of the window is from the nearest word or button, in pixels. */
  around(x: number, y: number): number {
    let least = Infinity;
    for (const { bottom, left, right, top } of this.boxes) {
      least = Math.min(least, Math.hypot(Math.max(left - x, 0, x - right), Math.max(top - y, 0, y - bottom)));
    }
    return least;
  }
}
