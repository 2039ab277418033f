// The one lock on leaving a level. Only one change runs at a time; requests that come meanwhile are dropped.

const FADE_MS = 300;

interface LevelChangeOptions {
  /** Runs beside the fade, such as an ad break; the change waits for it. */
  during?: () => Promise<void>;
  fadeMs?: number;
}

export class LevelChange {
  private running = false;

  /** `fade` draws the curtain before the scene and opens it again; `leave` tells whoever plays there. */
  constructor(
    private readonly clock: { readonly adPause: boolean },
    private readonly fade: (closed: boolean) => void,
    private readonly leave: () => void = () => {},
  ) {}

  /** The game is on its way to another level, or an ad shows: nothing else may start, and play stands still. */
  get busy(): boolean {
    return this.running || this.clock.adPause;
  }

  /** Fades out, waits, runs `change` in the dark and fades back in. Gives false when the request was dropped. */
  async run(change: () => void, { during, fadeMs = FADE_MS }: LevelChangeOptions = {}): Promise<boolean> {
    if (this.busy) return false;
    this.running = true;
    this.leave();
    this.fade(true);
    try {
      await Promise.all([during?.(), new Promise((done) => setTimeout(done, fadeMs))]);
      change();
    } finally {
      this.running = false;
      this.fade(false);
    }
    return true;
  }
}
