// The HUD gets all values in every frame. These helpers let it change the page only where a value has changed.
import { getLanguage } from "../../../texts/translate";
import { glyphChanges } from "../../../ui/glyphs";

type Value = string | number | boolean | null | undefined;

/** Returns a function that calls `write` with a value only when it differs from the last one. */
export function whenChanged<T>(write: (value: T) => void): (value: T) => void {
  let last: T | undefined;
  return (value) => {
    if (value === last) return;
    last = value;
    write(value);
  };
}

/** Tells whether any of the values that a part of the HUD shows has changed. */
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

  /** The next values count as changed, whatever they are. */
  forget(): void {
    this.fresh = true;
  }

  /** Whether a value has changed. Read it after all values of a frame. */
  get changed(): boolean {
    this.add(getLanguage()).add(glyphChanges());
    const changed = this.fresh || this.length !== this.values.length;
    this.values.length = this.length;
    this.length = 0;
    this.fresh = false;
    return changed;
  }
}
