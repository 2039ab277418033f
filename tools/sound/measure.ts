// Measures a finished sound and names faults that listeners would notice.
import { TAU } from "../../src/engine/core/maths";
import type { SoundRecipe } from "./catalogue";
import { filter } from "./kit/filter";
import { loudestMoment, loudness, truePeak } from "./kit/loudness";
import { type Key, keyOf, pitchOf } from "./kit/notes";
import { decibels, SAMPLE_RATE, samplesIn } from "./kit/samples";
import type { Cue } from "./performance";

/** The values that are measured, and the largest ones allowed. */
const LIMITS = {
  "peak in dB": -1,
  /** The small speaker of a phone plays nothing below 400 Hz. */
  "lost on a phone in LU": 6,
  "first sample in dB": -60,
  "end against loudest part in dB": -40,
  "off the planned loudness in LU": 0.5,
  "step at the seam against those beside it": 1,
  "notes that cover the tune, in %": 5,
};

type Measure = "loudness in LUFS" | keyof typeof LIMITS;
export type Measures = Partial<Record<Measure, number>>;

export function measure(sound: readonly Float32Array[], loop: SoundRecipe["loop"]): Measures {
  const peak = { "peak in dB": truePeak(sound) };
  if (!loop) {
    const loud = loudestMoment(sound);
    const phone = loudestMoment(sound.map((channel) => filter(channel, "highPass", 400)));
    return {
      "loudness in LUFS": loud,
      ...peak,
      "lost on a phone in LU": loud - phone,
      "first sample in dB": decibels(Math.abs(sound[0][0])),
      "end against loudest part in dB": endLevel(sound[0]),
    };
  }
  const loud = loudness(sound);
  return {
    "loudness in LUFS": loud,
    ...peak,
    "off the planned loudness in LU": Math.abs(loud - loop.loudness),
    "step at the seam against those beside it": Math.max(...sound.map(seamStep)),
    ...(loop.tune
      ? { "notes that cover the tune, in %": coveredTune(sound, loop.tune()) }
      : { "lost on a phone in LU": loud - loudness(sound.map((side) => filter(side, "highPass", 400))) }),
  };
}

export function faultsOf(measures: Measures): string[] {
  return Object.entries(LIMITS).flatMap(([name, most]) => {
    const value = measures[name as keyof typeof LIMITS];
    return value !== undefined && value > most ? [`${name}: ${value.toFixed(1)}, at most ${most}`] : [];
  });
}

/** Level of the last 20 ms. */
function endLevel(samples: Float32Array): number {
  const step = samplesIn(0.02);
  const power = (from: number) =>
    samples.subarray(from, from + step).reduce((sum, sample) => sum + sample * sample, 0);
  let loudest = 0;
  for (let from = 0; from < samples.length; from += step) loudest = Math.max(loudest, power(from));
  return decibels(Math.sqrt(power(samples.length - step) / loudest));
}

/** Smaller jumps between two samples can't be heard. */
const SOFTEST_STEP = 0.001;

/** The jump from the loop's end to its beginning, compared with the largest one within 20 ms, which is one period of
 * the lowest notes. */
function seamStep(loop: Float32Array): number {
  const step = (i: number) => Math.abs(loop.at(i)! - loop.at(i - 1)!);
  let beside = SOFTEST_STEP;
  for (let i = 1; i < samplesIn(0.02); i++) beside = Math.max(beside, step(i), step(-i));
  return step(0) / beside;
}

/** The share of the tune's notes that another pitch covers, in the part where that share is largest. */
function coveredTune(sound: readonly Float32Array[], tune: readonly Cue[]): number {
  const mono = sound[0].map((_, i) => sound.reduce((sum, side) => sum + side[i], 0));
  const shares = [...new Set(tune.map(({ part }) => part))].map((part) => {
    const notes = tune.filter((cue) => cue.part === part);
    // The same note in another octave doesn't cover the tune, since an instrument may double it there.
    return notes.filter((cue) => (strongestKey(mono, cue) - cue.key) % 12 !== 0).length / notes.length;
  });
  return 100 * Math.max(...shares);
}

function strongestKey(sound: Float32Array, { at, seconds }: Cue): Key {
  const settled = Math.min(0.05, seconds / 5);
  const start = samplesIn(at + settled);
  const held = sound
    .slice(start, start + samplesIn(seconds - settled))
    .map((sample, i, { length }) => sample * Math.sin((Math.PI * i) / length) ** 2);
  const lowest = keyOf("A3");
  const strengths = Array.from({ length: 52 }, (_, i) => strengthAt(held, pitchOf(lowest + i)));
  let strongest = lowest;
  let most = 0;
  for (let i = 0; i <= 27; i++) {
    // A pitch is heard by its first four overtones.
    const strength = strengths[i] + strengths[i + 12] / 2 + strengths[i + 19] / 3 + strengths[i + 24] / 4;
    if (strength > most) [most, strongest] = [strength, lowest + i];
  }
  return strongest;
}

/** The strength of one pitch in a sound, by Goertzel's method. */
function strengthAt(samples: Float32Array, pitch: number): number {
  const turn = 2 * Math.cos((TAU * pitch) / SAMPLE_RATE);
  let last = 0;
  let before = 0;
  for (const sample of samples) [last, before] = [sample + turn * last - before, last];
  return Math.sqrt(Math.max(0, last * last + before * before - turn * last * before));
}
