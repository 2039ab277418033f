// The instruments of the ship's band.
import { TAU } from "../../src/engine/core/maths";
import { makeRng } from "../../src/engine/core/random";
import { filter } from "./kit/filter";
import { held, struck } from "./kit/instrument";
import { fading, SAMPLE_RATE, samplesIn, whiteNoise } from "./kit/samples";

/**
 * Defines the band as two tables that work differently. An entry of `INSTRUMENTS` is a function
 * that computes a note when it is called with a key and a length. An entry of `DRUMS` is a
 * finished sound, computed once when the module loads, so repeated hits share one array and must
 * not change it.
 */
const REEDS = { even: 0.7, attack: 0.022, release: 0.07, sustain: 0.78, secondReed: 7 };

/**
 * `damping` has two meanings here: for `held` it is a frequency in Hz, for `struck` a factor that
 * shortens overtones. The guitar's second partial fades in 1.2 / 1.3 = 0.92 seconds.
 */
export const INSTRUMENTS = {
  // Two sounds of one accordion. The tune changes between them, so that it stays interesting when it repeats.
  squeezebox: held({ ...REEDS, tilt: 0.8, damping: 2200 }),
  mellowSqueezebox: held({ ...REEDS, tilt: 1.15, damping: 1500, attack: 0.03 }),
  calmSqueezebox: held({ ...REEDS, tilt: 1.2, damping: 1500, attack: 0.06, release: 0.18, sustain: 0.85 }),
  whistle: held({
    tilt: 2.4,
    even: 0.8,
    damping: 6000,
    attack: 0.03,
    release: 0.08,
    sustain: 0.9,
    breath: true,
  }),
  pad: held({
    tilt: 1.5,
    even: 0.8,
    damping: 1200,
    attack: 0.35,
    release: 0.6,
    sustain: 1,
    secondReed: 9,
  }),
  guitar: struck({ fall: 1.2, pluck: 0.4, tilt: 0.7, damping: 0.3, partials: 18 }),
  mandolin: struck({ fall: 1.4, pluck: 0.3, tilt: 0.7, damping: 0.22, partials: 18 }),
  harp: struck({ fall: 2.6, pluck: 0.6, tilt: 0.9, damping: 0.4, partials: 14 }),
  bass: struck({ fall: 1.6, pluck: 0.7, tilt: 0.9, damping: 0.45, partials: 9 }),
};

export type InstrumentName = keyof typeof INSTRUMENTS;

/** A drum. Its pitch falls from one value to the other within `drop` seconds. */
function skin(from: number, to: number, drop: number, fall: number): Float32Array {
  // The phase is summed sample by sample, because the pitch moves; multiplying the current pitch
  // by the time would bend it wrongly.
  let turns = 0;
  return new Float32Array(samplesIn(fall)).map((_, i) => {
    const time = i / SAMPLE_RATE;
    // The fall is even in octaves: from 180 to 92 Hz, the pitch halfway through `drop` is about
    // 129 Hz.
    turns += (from * (to / from) ** Math.min(1, time / drop)) / SAMPLE_RATE;
    return Math.sin(TAU * turns) * Math.min(1, time / 0.003) * fading(time, fall);
  });
}

/**
 * The cutoff is also the seed of the noise, so a drum sounds the same each time it is built, but a
 * new cutoff changes its noise too.
 */
function rustle(kind: "bandPass" | "highPass", cutoff: number, attack: number, fall: number): Float32Array {
  const noise = whiteNoise(samplesIn(attack + fall), makeRng(cutoff));
  return filter(noise, kind, cutoff).map((sample, i) => {
    const time = i / SAMPLE_RATE;
    return sample * (time < attack ? time / attack : fading(time - attack, fall));
  });
}

export const DRUMS = {
  skin: skin(180, 92, 0.05, 0.22),
  softSkin: skin(130, 70, 0.08, 0.4),
  tap: skin(290, 215, 0.03, 0.09),
  slap: rustle("bandPass", 1500, 0.001, 0.07),
  shaker: rustle("highPass", 5200, 0.014, 0.05),
};
