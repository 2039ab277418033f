// Plays one clip with a volume of its own. The browser streams it from its file, or it is decoded first where that
// isn't possible.
import { loadClip } from "./load-clip";

/** Apple's browsers start an element only at a press, but music changes and clips sound between two as well. Nor do
 * they let a page set its volume. */
const canStream = () =>
  !navigator.vendor.startsWith("Apple") && new Audio().canPlayType('audio/ogg; codecs="vorbis"') !== "";

export class Track {
  /** Plays by itself: a browser never frees an element that was led through an audio context. */
  private readonly element: HTMLAudioElement | null = null;
  private readonly gain: GainNode | null = null;
  private source: AudioBufferSourceNode | null = null;
  private stopped = false;

  constructor(context: AudioContext, url: string, { loop = false, volume = 1 }) {
    if (canStream()) {
      this.element = new Audio(url);
      this.element.loop = loop;
      this.element.addEventListener("ended", () => this.stop());
    } else {
      this.gain = context.createGain();
      this.gain.connect(context.destination);
      this.playDecoded(context, this.gain, url, loop).catch(() => {});
    }
    this.volume = volume;
    this.resume();
  }

  set volume(volume: number) {
    if (this.gain) this.gain.gain.value = volume;
    if (!this.element) return;
    this.element.volume = volume;
    // At volume 0 a phone still counts the element as sound that plays, and stops other apps' music.
    this.element.muted = volume === 0;
  }

  get playing(): boolean {
    return this.element ? !this.element.paused : this.source !== null;
  }

  /** False when it ends with its audio context. */
  get streams(): boolean {
    return this.element !== null;
  }

  /** Starts what the browser held back. */
  resume(): void {
    if (this.element?.paused && !this.stopped) this.element.play().catch(() => {});
  }

  stop(): void {
    this.stopped = true;
    if (this.element) {
      this.element.pause();
      // A page may have only a limited number of players. Without its file the element gives its own back.
      this.element.removeAttribute("src");
      this.element.load();
    }
    if (this.source) {
      this.source.stop();
      // Apple's browsers keep a source for good once it has lost its way out, and with it a song of some 25 MB.
      this.source.buffer = null;
    }
    this.source = null;
    this.gain?.disconnect();
  }

  private async playDecoded(
    context: AudioContext,
    out: AudioNode,
    url: string,
    loop: boolean,
  ): Promise<void> {
    const buffer = await loadClip(context, url);
    if (this.stopped) return;
    this.source = context.createBufferSource();
    this.source.buffer = buffer;
    this.source.loop = loop;
    this.source.connect(out);
    this.source.start();
  }
}
