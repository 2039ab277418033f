// Loading another level takes a moment of fading and waiting. Only one such change runs at a time: requests that come
// meanwhile are dropped.

const FADE_MS = 300;

interface LevelChangeOptions {
  /** A task such as an ad break that runs while the picture fades. The change waits for it. */
  during?: () => Promise<void>;
  fadeMs?: number;
}

export class LevelChange {
  private running = false;

  /** `fade` darkens or opens the picture, and `leave` tells the mode that plays that the player leaves. */
  constructor(
    private readonly clock: { readonly adPause: boolean },
    private readonly fade: (closed: boolean) => void,
    private readonly leave: () => void = () => {},
  ) {}

  /** True while a level change runs or an ad shows. Nothing else may start then, and play stands still. */
  get busy(): boolean {
    return this.running || this.clock.adPause;
  }

  /** Darkens the picture, waits, runs `change` and opens the picture again. Gives false when the request was
   * dropped. */
  async run(change: () => void, { during, fadeMs = FADE_MS }: LevelChangeOptions = {}): Promise<boolean> {
    if (this.busy) return false;
    this.running = true;
    try {
      this.leave();
      this.fade(true);
      await Promise.all([during?.(), new Promise((done) => setTimeout(done, fadeMs))]);
      change();
    } finally {
      this.running = false;
      this.fade(false);
    }
    return true;
  }
}
