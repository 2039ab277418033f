// Mixes a loop: every track at its loudness below the tune's, an echo round all of them, and an end that leads into
// the beginning.
import { TAU } from "../../../src/engine/core/maths";
import { filterLoop } from "./filter";
import { loudness } from "./loudness";
import { fading, gain, SAMPLE_RATE, samplesIn } from "./samples";

export type Stereo = readonly [left: Float32Array, right: Float32Array];

export interface Track {
  /** How much softer than the tune the track is, in loudness units. The mixer measures the track and sets its
   * level. */
  readonly under: number;
  /** Place from left (-1) to right (1). */
  readonly pan: number;
  /** How much of the track gets an echo. */
  readonly room: number;
}

export interface Room {
  readonly under: number;
  /** Seconds until the echo is 60 dB softer. */
  readonly seconds: number;
  readonly delay: number;
  readonly lowPass: number;
}

export interface Master {
  readonly loudness: number;
  readonly highPass: number;
  readonly lowPass: number;
  /** How many decibels softer the music is at 3 kHz, where coins sound. */
  readonly dip: number;
}

export class Mixer<Name extends string> {
  private readonly stems = new Map<Name, Stereo>();
  readonly length: number;

  constructor(
    seconds: number,
    private readonly tracks: Readonly<Record<Name, Track>>,
  ) {
    this.length = samplesIn(seconds);
  }

  /** Adds a sound to a track. What is longer than the loop continues at its beginning. */
  add(name: Name, sound: Float32Array, seconds: number, level: number, pan = this.tracks[name].pan): void {
    const stem = this.stems.get(name) ?? this.silence();
    this.stems.set(name, stem);
    const angle = ((pan + 1) * Math.PI) / 4;
    const left = level * Math.SQRT2 * Math.cos(angle);
    const right = level * Math.SQRT2 * Math.sin(angle);
    let place = (samplesIn(seconds) + this.length) % this.length;
    for (const sample of sound) {
      stem[0][place] += sample * left;
      stem[1][place] += sample * right;
      if (++place === this.length) place = 0;
    }
  }

  mix(room: Room, master: Master): Stereo {
    const dry = this.silence();
    const sent = this.silence();
    for (const [name, stem] of this.stems) {
      const track = this.tracks[name];
      const level = gain(-track.under - loudness(stem));
      addTo(dry, stem, level);
      addTo(sent, stem, level * track.room);
    }
    const echoes = reverberate(sent, room);
    addTo(dry, echoes, gain(-room.under - loudness(echoes)));
    const toned = dry.map((channel) => {
      const dipped = filterLoop(channel, "bell", 3000, 0.7, -master.dip);
      return filterLoop(filterLoop(dipped, "highPass", master.highPass), "lowPass", master.lowPass);
    });
    const level = gain(master.loudness - loudness(toned));
    const [left, right] = toned.map((channel) => channel.map((sample) => sample * level));
    return [left, right];
  }

  private silence(): Stereo {
    return [new Float32Array(this.length), new Float32Array(this.length)];
  }
}

function addTo(sum: Stereo, sound: Stereo, level: number): void {
  sum.forEach((channel, side) => {
    const added = sound[side];
    for (let i = 0; i < channel.length; i++) channel[i] += added[i] * level;
  });
}

const ECHOES = [0.0313, 0.0367, 0.0419, 0.0473, 0.0539, 0.0593, 0.0671, 0.0737];

/** Eight echoes that feed each other. The loop is played twice, so that the echo of its end is already there at its
 * beginning. */
function reverberate(sent: Stereo, { seconds, delay, lowPass }: Room): Stereo {
  const length = sent[0].length;
  const lines = ECHOES.map((time) => new Float32Array(samplesIn(time)));
  const back = ECHOES.map((time) => fading(time, seconds));
  const brightness = 1 - Math.exp((-TAU * lowPass) / SAMPLE_RATE);
  const dull = new Float64Array(lines.length);
  const heard = new Float64Array(lines.length);
  const echoes: Stereo = [new Float32Array(length), new Float32Array(length)];
  const late = samplesIn(delay);
  for (let i = 0; i < 2 * length; i++) {
    let shared = 0;
    for (let k = 0; k < lines.length; k++) {
      const line = lines[k];
      dull[k] += brightness * (line[i % line.length] - dull[k]);
      heard[k] = dull[k] * back[k];
      shared += heard[k] / 4;
    }
    const place = i % length;
    const from = (place - late + length) % length;
    for (let k = 0; k < lines.length; k++) {
      const line = lines[k];
      line[i % line.length] = heard[k] - shared + sent[k % 2][from];
    }
    if (i < length) continue;
    echoes[0][place] = (heard[0] - heard[2] + heard[4] - heard[6]) / 2;
    echoes[1][place] = (heard[1] - heard[3] + heard[5] - heard[7]) / 2;
  }
  return echoes;
}
