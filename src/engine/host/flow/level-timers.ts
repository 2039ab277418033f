// Delays in game time. They stand still while the game does, and end with the level that asked for them.

interface Delay {
  left: number;
  action: () => void;
}

export class LevelTimers {
  private readonly delays = new Set<Delay>();

  later(ms: number, action: () => void): void {
    this.delays.add({ left: ms / 1000, action });
  }

  update(dt: number): void {
    for (const delay of this.delays) {
      delay.left -= dt;
      // An action may load another level, which clears the set in the middle of this walk.
      if (delay.left <= 0 && this.delays.delete(delay)) delay.action();
    }
  }

  clear(): void {
    this.delays.clear();
  }
}
