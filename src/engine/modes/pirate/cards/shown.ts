// The page is touched only when something that it shows has changed.

export class Shown {
  private value = Number.NaN;

  /** True when the number is not the one asked about last. */
  changesTo(value: number): boolean {
    if (value === this.value) return false;
    this.value = value;
    return true;
  }
}
