// A heap of numbers, each with a key. It always gives the number with the smallest key first.

export class MinHeap {
  private readonly values: number[] = [];
  private readonly keys: number[] = [];

  get size(): number {
    return this.values.length;
  }

  clear(): void {
    this.values.length = 0;
    this.keys.length = 0;
  }

  push(value: number, key: number): void {
    let place = this.values.length;
    while (place > 0) {
      const parent = (place - 1) >> 1;
      if (this.keys[parent] <= key) break;
      this.put(place, parent);
      place = parent;
    }
    this.values[place] = value;
    this.keys[place] = key;
  }

  pop(): number | undefined {
    const first = this.values[0];
    const value = this.values.pop();
    const key = this.keys.pop();
    if (value === undefined || key === undefined || this.size === 0) return first;
    let place = 0;
    for (;;) {
      let child = place * 2 + 1;
      if (child >= this.size) break;
      if (child + 1 < this.size && this.keys[child + 1] < this.keys[child]) child++;
      if (this.keys[child] >= key) break;
      this.put(place, child);
      place = child;
    }
    this.values[place] = value;
    this.keys[place] = key;
    return first;
  }

  /** Copies an entry from one place to another. */
  private put(to: number, from: number): void {
    this.values[to] = this.values[from];
    this.keys[to] = this.keys[from];
  }
}
