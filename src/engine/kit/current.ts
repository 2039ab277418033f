// Guards what waits for an ad, a worker or a file: when the answer arrives, its match, card or level may be gone.

export class Current {
  private turn = 0;

  /** Call it when something new begins or the owner goes. All that is still waited for is dropped. */
  renew(): void {
    this.turn++;
  }

  /** Calls `then` with the promise's value, unless something new has begun meanwhile. A promise that fails gives
   * undefined. */
  async wait<T>(promise: Promise<T>, then: (value: T | undefined) => void): Promise<void> {
    const { turn } = this;
    const value = await promise.catch(() => undefined);
    if (turn === this.turn) then(value);
  }
}
