// Delays in game time. They stand still while the game does, and end with the level or match that started them.

interface Delay {
  left: number;
  action: () => void;
}

export class Delays {
  private readonly waiting = new Set<Delay>();

  later(ms: number, action: () => void): void {
    this.waiting.add({ left: ms / 1000, action });
  }

  update(dt: number): void {
    if (this.waiting.size === 0) return;
    // The loop runs over a copy, since an action may start new delays or clear all of them.
    for (const delay of [...this.waiting]) {
      delay.left -= dt;
      if (delay.left <= 0 && this.waiting.delete(delay)) delay.action();
    }
  }

  clear(): void {
    this.waiting.clear();
  }
}
