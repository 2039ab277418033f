// What waits for an ad, a worker or a file may find its match, card or level gone when it is over.

export class Current {
  private turn = 0;

  /** Something new begins, or the owner goes: whatever was waited for until now comes to nothing. */
  renew(): void {
    this.turn++;
  }

  /** `then` runs only if nothing new has begun meanwhile. A promise that fails gives undefined. */
  async wait<T>(promise: Promise<T>, then: (value: T | undefined) => void): Promise<void> {
    const { turn } = this;
    const value = await promise.catch(() => undefined);
    if (turn === this.turn) then(value);
  }
}
