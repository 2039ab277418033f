// The two families of instruments: held tones, driven by breath or bellows, and struck strings.
import { TAU } from "../../../src/engine/core/maths";
import { makeRng } from "../../../src/engine/core/random";
import { filter } from "./filter";
import { type Key, pitchOf } from "./notes";
import { oscillate } from "./oscillator";
import { fading, SAMPLE_RATE, samplesIn, whiteNoise } from "./samples";

/** Plays one note. What rings on after `seconds` is added at its end. */
type Instrument = (key: Key, seconds: number) => Float32Array;

/** Times in seconds. */
interface HeldTone {
  /** How fast overtones become softer: 1 sounds bright, 2 mild. */
  readonly tilt: number;
  /** Level of every second overtone. Few of them sound hollow. */
  readonly even: number;
  /** Frequency in Hz above which overtones are damped, on low and high notes alike. */
  readonly damping: number;
  readonly attack: number;
  readonly release: number;
  /** The level to which a note sinks after its start. */
  readonly sustain: number;
  /** How many hundredths of a semitone a second reed is higher than the first one. */
  readonly secondReed?: number;
  /** Whether the tone is blown: it slides up to its pitch, trembles, and has some noise of air. */
  readonly breath?: boolean;
}

/** The second reed is softer and starts at the same moment, since two equal ones would cancel each other. */
const SECOND_REED_LEVEL = 0.35;
const HIGHEST_PARTIAL = 11_000;

export function held(tone: HeldTone): Instrument {
  return (key, seconds) => {
    const pitch = pitchOf(key);
    const length = samplesIn(seconds + tone.release);
    const partials = Array.from({ length: Math.floor(HIGHEST_PARTIAL / pitch) }, (_, i) => {
      const n = i + 1;
      return (n % 2 ? 1 : tone.even) / n ** tone.tilt / (1 + ((n * pitch) / tone.damping) ** 2);
    });
    const sound = oscillate(length, partials, tone.breath ? breathedPitch(pitch) : () => pitch);
    if (tone.secondReed) {
      const higher = raised(pitch, tone.secondReed);
      const second = oscillate(length, partials, () => higher);
      for (let i = 0; i < length; i++) sound[i] += second[i] * SECOND_REED_LEVEL;
    }
    if (tone.breath) addAir(sound, pitch);
    for (let i = 0; i < length; i++) sound[i] *= heldLevel(tone, i / SAMPLE_RATE, seconds);
    return sound;
  };
}

function raised(pitch: number, cents: number): number {
  return pitch * 2 ** (cents / 1200);
}

function breathedPitch(pitch: number): (seconds: number) => number {
  return (seconds) => {
    const slide = -45 * Math.max(0, 1 - seconds / 0.05);
    const depth = 9 * Math.min(1, Math.max(0, (seconds - 0.18) / 0.25));
    return raised(pitch, slide + depth * Math.sin(TAU * 5.2 * seconds));
  };
}

function addAir(sound: Float32Array, pitch: number): void {
  const air = filter(whiteNoise(sound.length, makeRng(Math.round(pitch))), "bandPass", pitch * 2, 2);
  for (let i = 0; i < sound.length; i++) {
    const puff = 1 + 3 * Math.exp(-i / samplesIn(0.03));
    sound[i] += 0.05 * air[i] * puff;
  }
}

function heldLevel({ attack, release, sustain }: HeldTone, time: number, seconds: number): number {
  const rise = time < attack ? Math.sin(((Math.PI / 2) * time) / attack) : 1;
  const sink = sustain + (1 - sustain) * Math.exp(-Math.max(0, time - attack) / 0.12);
  const end = time < seconds ? 1 : Math.max(0, 1 - (time - seconds) / release) ** 2;
  return rise * sink * end;
}

interface StruckString {
  /** Seconds until the lowest tone of a note is 60 dB softer. */
  readonly fall: number;
  /** Where the string is plucked, which decides what overtones are missing. */
  readonly pluck: number;
  readonly tilt: number;
  /** How much sooner high overtones fade. */
  readonly damping: number;
  readonly partials: number;
}

/** Seconds in which a finger on the string ends a note. */
const STOP = 0.05;

export function struck(string: StruckString): Instrument {
  return (key, seconds) => {
    const sound = new Float32Array(samplesIn(Math.min(string.fall, seconds + STOP)));
    for (let n = 1; n <= string.partials; n++) {
      // On stiff strings, high overtones are a little too high.
      const pitch = pitchOf(key) * n * Math.sqrt(1 + 0.00008 * n * n);
      if (pitch > HIGHEST_PARTIAL) break;
      const level = Math.abs(Math.sin(n * string.pluck)) / n ** string.tilt;
      addFadingSine(sound, pitch, level, string.fall / (1 + string.damping * (n - 1)));
    }
    const stop = samplesIn(STOP);
    for (let i = 0; i < stop; i++) sound[sound.length - 1 - i] *= i / stop;
    return sound;
  };
}

/** Adds a fading sine wave. It is computed as a point that turns round and comes nearer to the middle, which is much
 * faster than a sine and a power for each sample. */
function addFadingSine(sound: Float32Array, pitch: number, level: number, fall: number): void {
  const shrink = fading(1 / SAMPLE_RATE, fall);
  const turn = (TAU * pitch) / SAMPLE_RATE;
  const cos = Math.cos(turn) * shrink;
  const sin = Math.sin(turn) * shrink;
  let x = level;
  let y = 0;
  for (let i = 0; i < sound.length; i++) {
    sound[i] += y;
    [x, y] = [x * cos - y * sin, x * sin + y * cos];
  }
}
