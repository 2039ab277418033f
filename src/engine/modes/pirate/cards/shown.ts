// Remembers a number that the page shows, so that the page changes only when the number does.

export class Shown {
  private value = Number.NaN;

  /** Whether the number differs from that of the last call. */
  changesTo(value: number): boolean {
    if (value === this.value) return false;
    this.value = value;
    return true;
  }
}
