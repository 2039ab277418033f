// Steady tones. Each is a sum of sine waves, so that it has no overtones above what ears and files can take.
import { TAU } from "../../../src/engine/core/maths";
import { SAMPLE_RATE } from "./samples";

/** Levels of the sine waves, the lowest one first. */
export type Partials = readonly number[];

const TABLE = 4096;
const waves = new Map<string, Float32Array>();

/** One period of the wave, with its first value again at the end. */
function drawWave(partials: Partials): Float32Array {
  const name = partials.join();
  const drawn = waves.get(name);
  if (drawn) return drawn;
  const wave = new Float32Array(TABLE + 1);
  waves.set(name, wave);
  partials.forEach((level, i) => {
    if (level === 0) return;
    for (let place = 0; place <= TABLE; place++) {
      wave[place] += level * Math.sin((TAU * (i + 1) * place) / TABLE);
    }
  });
  return wave;
}

/** Makes a tone. `pitchAt` gives the pitch in Hz for a time in seconds. */
export function oscillate(
  length: number,
  partials: Partials,
  pitchAt: (seconds: number) => number,
): Float32Array {
  const wave = drawWave(partials);
  const samples = new Float32Array(length);
  let phase = 0;
  for (let i = 0; i < length; i++) {
    const place = phase * TABLE;
    const below = Math.floor(place);
    const low = wave[below];
    samples[i] = low + (wave[below + 1] - low) * (place - below);
    phase += pitchAt(i / SAMPLE_RATE) / SAMPLE_RATE;
    phase -= Math.floor(phase);
  }
  return samples;
}
