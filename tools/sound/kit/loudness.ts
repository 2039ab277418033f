// Measures how loud a sound seems, in loudness units after ITU-R BS.1770, and its highest level between the samples.
import { filter } from "./filter";
import { decibels, samplesIn } from "./samples";

const WINDOW = samplesIn(0.4);
const STEP = WINDOW / 4;
const SILENCE = -70;

/** The loudness of each window of 400 ms. Windows begin every 100 ms. Short sounds count as if silence followed. */
function windows(channels: readonly Float32Array[]): number[] {
  const count = Math.max(1, Math.floor((channels[0].length - WINDOW) / STEP) + 1);
  const powers = new Array<number>(count).fill(0);
  for (const channel of channels) {
    // Head and ear make high tones louder and low ones softer.
    const heard = filter(filter(channel, "highShelf", 1682, Math.SQRT1_2, 4), "highPass", 38, 0.5);
    for (let step = 0; step < count + 3; step++) {
      let power = 0;
      const end = Math.min(heard.length, (step + 1) * STEP);
      for (let i = step * STEP; i < end; i++) power += heard[i] ** 2;
      for (let window = Math.max(0, step - 3); window <= Math.min(step, count - 1); window++) {
        powers[window] += power / WINDOW;
      }
    }
  }
  return powers;
}

const loudnessOf = (power: number) => 10 * Math.log10(power + 1e-12) - 0.691;

/** Loudness of the whole sound, in LUFS. Silence and much softer parts don't count. */
export function loudness(channels: readonly Float32Array[]): number {
  const mean = (powers: number[]) => powers.reduce((sum, power) => sum + power, 0) / (powers.length || 1);
  const sounding = windows(channels).filter((power) => loudnessOf(power) > SILENCE);
  const gate = loudnessOf(mean(sounding)) - 10;
  return loudnessOf(mean(sounding.filter((power) => loudnessOf(power) > gate)));
}

/** The loudest 400 ms, in LUFS. */
export function loudestMoment(channels: readonly Float32Array[]): number {
  return loudnessOf(Math.max(...windows(channels)));
}

const REACH = 12;

/** The highest level in dB. A player's output is a smooth curve through the samples, and can be higher than they
 * are. */
export function truePeak(channels: readonly Float32Array[]): number {
  let peak = 0;
  for (const samples of channels) {
    for (const between of [0, 0.25, 0.5, 0.75]) {
      const weights = Array.from({ length: 2 * REACH }, (_, i) => sinc(i - REACH + 1 - between));
      for (let i = 0; i < samples.length; i++) {
        // Only near loud samples can the curve be highest.
        if (Math.abs(samples[i]) < peak / 2) continue;
        let value = 0;
        for (let k = 0; k < weights.length; k++) value += weights[k] * (samples[i + k - REACH + 1] ?? 0);
        peak = Math.max(peak, Math.abs(value));
      }
    }
  }
  return decibels(peak);
}

function sinc(x: number): number {
  if (Math.abs(x) < 1e-9) return 1;
  const window = Math.cos((Math.PI * x) / (2 * (REACH + 1))) ** 2;
  return (window * Math.sin(Math.PI * x)) / (Math.PI * x);
}
