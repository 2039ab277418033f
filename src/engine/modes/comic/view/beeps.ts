// Plays the beeps of the little games. They have an audio output of their own, so only muting silences them, and not
// the volume in the settings.
import { AudioOutput } from "../../../audio/output";
import type { Tone } from "../rules/mini-game";

const SILENT = 0.0001;
const ATTACK = 0.015;
const LOWEST = 40;

export class Beeps {
  private readonly output = new AudioOutput();

  constructor(private readonly muted: () => boolean) {}

  /** Must be called when a game starts. A new audio output is silent for a moment, so it can't be made for the first
   * beep. */
  open(): void {
    try {
      this.output.wake();
    } catch {
      // A game without sound is still a game.
    }
  }

  play({ frequency, duration = 0.18, wave = "triangle", volume = 0.18, slide = 0 }: Tone): void {
    const { context: audio, sounds } = this.output;
    if (!audio || !sounds || this.muted()) return;
    const start = audio.currentTime;
    const end = start + duration;
    const voice = new OscillatorNode(audio, { type: wave, frequency });
    const gain = new GainNode(audio, { gain: SILENT });
    if (slide !== 0) {
      voice.frequency.setValueAtTime(frequency, start);
      voice.frequency.exponentialRampToValueAtTime(Math.max(LOWEST, frequency * slide), end);
    }
    gain.gain.setValueAtTime(SILENT, start);
    gain.gain.exponentialRampToValueAtTime(volume, start + ATTACK);
    gain.gain.exponentialRampToValueAtTime(SILENT, end);
    voice.connect(gain).connect(audio.destination);
    voice.start(start);
    voice.stop(end + 0.02);
  }

  dispose(): void {
    this.output.close();
  }
}
