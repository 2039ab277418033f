// Delays in game time. They stand still while the game does, and end with the level or match that asked for them.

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
    // Over a copy: what an action asks for waits from the next frame on, and an action may clear all others.
    for (const delay of [...this.waiting]) {
      delay.left -= dt;
      if (delay.left <= 0 && this.waiting.delete(delay)) delay.action();
    }
  }

  clear(): void {
    this.waiting.clear();
  }
}
