// One clip played from its file as it streams, behind a volume of its own; where the browser won't stream it, decoded.
import { loadClip } from "./load-clip";

/** Apple's browsers start an element only at a press, but music changes and clips sound between two as well. */
const canStream = () =>
  !navigator.vendor.startsWith("Apple") && new Audio().canPlayType('audio/ogg; codecs="vorbis"') !== "";

export class Track {
  /** Not the element's own volume, which iPhones leave at the full. */
  private readonly gain: GainNode;
  private readonly element: HTMLAudioElement | null = null;
  private source: AudioBufferSourceNode | null = null;
  private stopped = false;

  constructor(
    private readonly context: AudioContext,
    url: string,
    { loop = false, volume = 1 },
  ) {
    this.gain = context.createGain();
    this.gain.connect(context.destination);
    if (canStream()) {
      this.element = new Audio(url);
      this.element.loop = loop;
      context.createMediaElementSource(this.element).connect(this.gain);
    } else this.playDecoded(url, loop).catch(() => {});
    this.volume = volume;
    this.resume();
  }

  set volume(volume: number) {
    this.gain.gain.value = volume;
    // Behind a closed gain a phone would still take the element for the sound of the moment.
    if (this.element) this.element.muted = volume === 0;
  }

  get playing(): boolean {
    return this.element ? !this.element.paused : this.source !== null;
  }

  /** Starts what the browser held back. */
  resume(): void {
    if (this.element?.paused) this.element.play().catch(() => {});
  }

  stop(): void {
    this.stopped = true;
    this.element?.pause();
    this.source?.stop();
    this.source = null;
    this.gain.disconnect();
  }

  private async playDecoded(url: string, loop: boolean): Promise<void> {
    const buffer = await loadClip(this.context, url, () => !this.stopped);
    if (!buffer || this.stopped) return;
    this.source = this.context.createBufferSource();
    this.source.buffer = buffer;
    this.source.loop = loop;
    this.source.connect(this.gain);
    this.source.start();
  }
}
