// The filters of a mixing desk, 12 dB an octave.
import { TAU } from "../../../src/engine/core/maths";
import { SAMPLE_RATE } from "./samples";

/**
 * Shapes the tone of a sound with a second-order recursive filter, and returns a new array. The
 * kind, frequency, Q and gain are turned into five coefficients, which are then run over the
 * samples together with two remembered values. That memory starts at zero on each call, which
 * would be heard as a jump where a loop begins again, so loops have their own entry point that
 * warms the filter up first.
 */
type Kind = "lowPass" | "highPass" | "bandPass" | "bell" | "highShelf";

/** Frequency in Hz. With two values, it changes from one to the other over the length of the sound. */
export type Cutoff = number | readonly [from: number, to: number];

/**
 * Everything is already divided by a0, which is why a0 itself is absent. The loop in `filter`
 * subtracts a1 and a2.
 */
interface Coefficients {
  readonly b0: number;
  readonly b1: number;
  readonly b2: number;
  readonly a1: number;
  readonly a2: number;
}

const FLAT_Q = Math.SQRT1_2;
/** Number of samples after which a changing frequency takes its next value. */
const SWEEP_STEP = 32;

/**
 * `decibels` matters just for the bell and the shelf. At its default of 0, these two let the sound
 * through unchanged.
 */
export function filter(
  samples: Float32Array,
  kind: Kind,
  cutoff: Cutoff,
  q = FLAT_Q,
  decibels = 0,
): Float32Array {
  const [from, to] = typeof cutoff === "number" ? [cutoff, cutoff] : cutoff;
  const filtered = new Float32Array(samples.length);
  let { b0, b1, b2, a1, a2 } = coefficients(kind, from, q, decibels);
  let z1 = 0;
  let z2 = 0;
  for (let i = 0; i < samples.length; i++) {
    if (from !== to && i % SWEEP_STEP === 0) {
      // The sweep takes equal time for each octave: from 1000 to 4000 Hz it is at 2000 halfway.
      // Both ends must be above zero. z1 and z2 carry on, so the sound does not restart at a step.
      ({ b0, b1, b2, a1, a2 } = coefficients(kind, from * (to / from) ** (i / samples.length), q, decibels));
    }
    const input = samples[i];
    const output = b0 * input + z1;
    // This must come before the next line, as it needs z2 from the previous sample.
    z1 = b1 * input - a1 * output + z2;
    z2 = b2 * input - a2 * output;
    filtered[i] = output;
  }
  return filtered;
}

/** Filters a loop as if it had been running for a while. */
export function filterLoop(
  loop: Float32Array,
  ...settings: [kind: Kind, cutoff: number, q?: number, decibels?: number]
): Float32Array {
  // Up to one second from the loop's end is played in first and then cut off again, so the filter
  // meets the first sample in nearly the state that the last one leaves behind.
  const lead = Math.min(loop.length, SAMPLE_RATE);
  const longer = new Float32Array(lead + loop.length);
  longer.set(loop.subarray(loop.length - lead));
  longer.set(loop, lead);
  return filter(longer, ...settings).slice(lead);
}

/** After the well-known "Audio EQ Cookbook". */
function coefficients(kind: Kind, frequency: number, q: number, decibels: number): Coefficients {
  // The cap stays below half the sample rate. Beyond that half, the sine and thus alpha would turn
  // negative, and the output would grow without limit.
  const turn = (TAU * Math.min(frequency, SAMPLE_RATE * 0.45)) / SAMPLE_RATE;
  const cos = Math.cos(turn);
  const alpha = Math.sin(turn) / (2 * q);
  // This is the square root of the gain, since the bell and the shelf apply it twice: 6 dB gives
  // 1.41, and 1.41 squared is about 2.
  const boost = 10 ** (decibels / 40);
  const normal = (b: readonly [number, number, number], a: readonly [number, number, number]) => ({
    b0: b[0] / a[0],
    b1: b[1] / a[0],
    b2: b[2] / a[0],
    a1: a[1] / a[0],
    a2: a[2] / a[0],
  });
  const poles = [1 + alpha, -2 * cos, 1 - alpha] as const;
  switch (kind) {
    case "lowPass":
      return normal([(1 - cos) / 2, 1 - cos, (1 - cos) / 2], poles);
    case "highPass":
      return normal([(1 + cos) / 2, -1 - cos, (1 + cos) / 2], poles);
    case "bandPass":
      // The gain at the centre is 1 for every Q, so a higher Q narrows the band without making it
      // louder.
      return normal([alpha, 0, -alpha], poles);
    case "bell":
      return normal(
        [1 + alpha * boost, -2 * cos, 1 - alpha * boost],
        [1 + alpha / boost, -2 * cos, 1 - alpha / boost],
      );
    case "highShelf": {
      const [up, down, slope] = [boost + 1, boost - 1, 2 * Math.sqrt(boost) * alpha];
      return normal(
        [
          boost * (up + down * cos + slope),
          -2 * boost * (down + up * cos),
          boost * (up + down * cos - slope),
        ],
        [up - down * cos + slope, 2 * (down - up * cos), up - down * cos - slope],
      );
    }
  }
}
