// The HUD is told everything in every frame and touches the page only where something has changed.
import { getLanguage } from "../../../texts/translate";

type Value = string | number | boolean | null | undefined;

/** Passes a value on when it is another than the last one. */
export function whenChanged<T>(write: (value: T) => void): (value: T) => void {
  let last: T | undefined;
  return (value) => {
    if (value === last) return;
    last = value;
    write(value);
  };
}

/** Whether any of the values that a part of the HUD shows has changed. */
export class Signature {
  private readonly values: Value[] = [];
  private length = 0;
  private fresh = true;

  add(value: Value): this {
    if (this.length >= this.values.length || this.values[this.length] !== value) {
      this.values[this.length] = value;
      this.fresh = true;
    }
    this.length++;
    return this;
  }

  /** Whatever comes next counts as changed. */
  forget(): void {
    this.fresh = true;
  }

  /** After all values of a frame. */
  get changed(): boolean {
    this.add(getLanguage());
    const changed = this.fresh || this.length !== this.values.length;
    this.values.length = this.length;
    this.length = 0;
    this.fresh = false;
    return changed;
  }
}
