// The way to the speaker. A phone takes it away during a call or an alarm, and doesn't always give it back.

/** A sound is dropped when the clock has stood still for so long. */
const PAUSE_MS = 300;
/** The context is given up when its clock has stood still for so long, or when it still waits so long after a press. */
const DEAD_MS = 1000;

export class AudioOutput {
  /** All outputs that are in use. */
  private static readonly open = new Set<AudioOutput>();

  context: AudioContext | null = null;
  private clock = 0;
  /** Since when `clock` has been seen to stand still, by the page's own clock. */
  private stillSince = 0;
  /** When a press first asked the waiting context to go on, by the same clock. */
  private askedAt = Number.POSITIVE_INFINITY;

  /** `onOpen` is called with each new context. All that sounded in the one before has to start again there. */
  constructor(private readonly onOpen: (context: AudioContext) => void = () => {}) {}

  /** Called on every press of the player, since browsers keep a page silent until then. */
  static wakeAll(): void {
    for (const output of AudioOutput.open) output.wake();
  }

  /** Makes the context, or brings it back. Throws on a device that has no sound. */
  wake(): void {
    AudioOutput.open.add(this);
    const before = this.context;
    const now = performance.now();
    const waits = before?.state === "suspended";
    if (waits && now - this.askedAt < DEAD_MS) {
      this.askedAt = Math.min(this.askedAt, now);
      before.resume().catch(() => {});
      return;
    }
    // An interrupted context that is resumed can say "running" and stay silent for good, so it is never resumed.
    if (before && !waits && this.stoodFor(before) < DEAD_MS) return;
    const context = new AudioContext();
    before?.close().catch(() => {});
    this.context = context;
    this.watchClock(context);
    context.addEventListener("statechange", () => this.watchClock(context));
    this.onOpen(context);
  }

  /** False during a call: sounds that start then would wait, and all be heard at once when it ends. */
  get sounds(): boolean {
    return this.context?.state === "running" && this.stoodFor(this.context) < PAUSE_MS;
  }

  close(): void {
    AudioOutput.open.delete(this);
    this.context?.close().catch(() => {});
    this.context = null;
  }

  private stoodFor(context: AudioContext): number {
    const now = performance.now();
    const { currentTime } = context;
    // A page that was busy may still read the old time once, so standing still counts from the second look on.
    this.stillSince = currentTime === this.clock ? Math.min(this.stillSince, now) : Number.POSITIVE_INFINITY;
    this.clock = currentTime;
    return now - this.stillSince;
  }

  /** In a new state the clock may stand still from the beginning. */
  private watchClock(context: AudioContext): void {
    if (context !== this.context) return;
    this.askedAt = Number.POSITIVE_INFINITY;
    this.clock = context.currentTime;
    this.stillSince = performance.now();
  }
}
