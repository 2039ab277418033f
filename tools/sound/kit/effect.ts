// Makes an effect: it adds the layers, and then applies saturation, an echo and filters to the whole.
import { lerp, TAU } from "../../../src/engine/core/maths";
import { makeRng, type Rng } from "../../../src/engine/core/random";
import { type Cutoff, filter } from "./filter";
import { keyOf, pitchOf } from "./notes";
import { oscillate, type Partials } from "./oscillator";
import { fading, gain, highest, SAMPLE_RATE, samplesIn, whiteNoise } from "./samples";

/** A layer of an effect. Pitches are in Hz or named ("D6 F#6"), times in milliseconds. */
export interface Layer {
  readonly wave: Wave;
  /** One pitch, or several that sound one after another. */
  readonly pitch?: number | readonly number[] | string;
  readonly at?: number;
  /** Time from one note to the next. */
  readonly every?: number;
  /** How long a note rises, stays, and then falls by 60 dB. */
  readonly shape: readonly [attack: number, hold: number, fall: number];
  /** How the pitch changes: it reaches this multiple of itself within that time, and then stays. */
  readonly glide?: readonly [factor: number, time: number];
  readonly vibrato?: readonly [hertz: number, percent: number];
  readonly lowPass?: Cutoff;
  readonly highPass?: Cutoff;
  readonly bandPass?: Cutoff;
  readonly q?: number;
  /** Level of all notes, or of the first and the last one. */
  readonly level?: number | readonly [first: number, last: number];
}

export interface Effect {
  readonly seconds: number;
  /** Highest level of the finished sound, in dB below full scale. */
  readonly peak: number;
  /** Amount of saturation: 1 is gentle, 3 is rough. */
  readonly drive?: number;
  readonly room?: readonly [level: number, seconds: number];
  readonly lowPass?: number;
  readonly highPass?: number;
  readonly layers: readonly Layer[];
}

/** A part of a wave. Some waves have several: struck metal, a bell, a horn with two reeds. */
interface Voice {
  readonly shape: (partial: number) => number;
  readonly pitch: number;
  readonly level: number;
  /** How long this part fades, compared with the layer. */
  readonly fall: number;
  readonly attack?: number;
  /** Frequency above which this part is damped, as a multiple of its pitch. */
  readonly lowPass?: number;
}

type Wave = keyof typeof WAVES | "noise";

const sine = (partial: number) => (partial === 1 ? 1 : 0);
const saw = (partial: number) => 0.6 / partial;
const odd = (partial: number) => partial % 2;
const triangle = (partial: number) => ((2 - (partial % 4)) * odd(partial) * 0.81) / partial ** 2;
const square = (partial: number) => (odd(partial) * 1.1) / partial;

const one = (shape: Voice["shape"]): Voice[] => [{ shape, pitch: 1, level: 1, fall: 1 }];
const struck = (...partials: (readonly [pitch: number, level: number, fall: number])[]): Voice[] =>
  partials.map(([pitch, level, fall]) => ({ shape: sine, pitch, level, fall }));

const WAVES = {
  sine: one(sine),
  triangle: one(triangle),
  saw: one(saw),
  square: one(square),
  ring: struck([1, 1, 1], [2.76, 0.45, 0.6], [5.4, 0.2, 0.35]),
  bell: struck(
    [0.5, 0.35, 1.2],
    [1, 1, 1],
    [1.2, 0.45, 0.8],
    [1.5, 0.25, 0.7],
    [2, 0.55, 0.6],
    [2.67, 0.3, 0.4],
    [4.1, 0.15, 0.25],
  ),
  // The second reed is softer, since two equal ones would cancel each other.
  horn: [
    { shape: saw, pitch: 1, level: 1, fall: 1, attack: 14, lowPass: 3.2 },
    { shape: saw, pitch: 1.004, level: 0.4, fall: 1, attack: 18, lowPass: 2.6 },
  ],
} satisfies Record<string, Voice[]>;

const NOISE_SEED = 70_507;
const TOP = 16_000;
/** Silence before and after the sound. Encoders blur a sound that starts with its first sample, and cut off its last
 * samples. */
const MARGIN = samplesIn(0.003);

export function playEffect(effect: Effect): Float32Array {
  const random = makeRng(NOISE_SEED);
  let sound: Float32Array = new Float32Array(samplesIn(effect.seconds));
  for (const layer of effect.layers) addLayer(sound, layer, random);
  if (effect.drive) {
    const drive = effect.drive / highest(sound);
    sound = sound.map((sample) => Math.tanh(sample * drive));
  }
  if (effect.room) sound = addRoom(sound, ...effect.room);
  if (effect.lowPass) sound = filter(sound, "lowPass", effect.lowPass);
  sound = filter(sound, "highPass", effect.highPass ?? 40);
  fadeOut(sound, Math.min(0.03, effect.seconds * 0.15));
  const scale = gain(effect.peak) / highest(sound);
  const finished = new Float32Array(sound.length + 2 * MARGIN);
  finished.set(
    sound.map((sample) => sample * scale),
    MARGIN,
  );
  return finished;
}

function addLayer(sound: Float32Array, layer: Layer, random: Rng): void {
  const { pitch = 0, at = 0, every = 0, level = 1 } = layer;
  const [first, last] = typeof level === "number" ? [level, level] : level;
  const pitches = pitchesOf(pitch);
  pitches.forEach((hertz, i) => {
    const noteLevel = lerp(first, last, i / Math.max(1, pitches.length - 1));
    const start = samplesIn((at + every * i) / 1000);
    const voices = layer.wave === "noise" ? one(sine) : WAVES[layer.wave];
    for (const voice of voices) addVoice(sound.subarray(start), layer, voice, hertz, noteLevel, random);
  });
}

function pitchesOf(pitch: NonNullable<Layer["pitch"]>): readonly number[] {
  if (typeof pitch === "number") return [pitch];
  return typeof pitch === "string" ? pitch.split(" ").map((name) => pitchOf(keyOf(name))) : pitch;
}

function addVoice(
  sound: Float32Array,
  layer: Layer,
  voice: Voice,
  hertz: number,
  level: number,
  random: Rng,
): void {
  const pitch = hertz * voice.pitch;
  if (pitch > TOP) return;
  const attack = (voice.attack ?? layer.shape[0]) / 1000;
  const fallsAt = attack + layer.shape[1] / 1000;
  const fall = (layer.shape[2] / 1000) * voice.fall;
  const length = Math.min(sound.length, samplesIn(fallsAt + fall));
  let tone =
    layer.wave === "noise" ? whiteNoise(length, random) : playTone(length, layer, voice.shape, pitch);
  for (const kind of ["lowPass", "highPass", "bandPass"] as const) {
    if (layer[kind]) tone = filter(tone, kind, layer[kind], layer.q);
  }
  if (voice.lowPass) tone = filter(tone, "lowPass", hertz * voice.lowPass);
  for (let i = 0; i < length; i++) {
    const time = i / SAMPLE_RATE;
    const envelope = time < attack ? time / attack : time < fallsAt ? 1 : fading(time - fallsAt, fall);
    sound[i] += tone[i] * envelope * level * voice.level;
  }
}

function playTone(length: number, layer: Layer, shape: Voice["shape"], pitch: number): Float32Array {
  const [factor, time] = layer.glide ?? [1, 1];
  const [speed, percent] = layer.vibrato ?? [0, 0];
  const count = Math.min(64, Math.floor(TOP / (pitch * Math.max(1, factor))));
  const partials: Partials = Array.from({ length: Math.max(1, count) }, (_, i) => shape(i + 1));
  return oscillate(length, partials, (seconds) => {
    const glided = pitch * factor ** Math.min(1, (seconds * 1000) / time);
    return glided * (1 + (percent / 100) * Math.sin(TAU * speed * seconds));
  });
}

/** Adds the echo of a small room: four echoes at the same time, then two that only blur them. */
function addRoom(sound: Float32Array, level: number, seconds: number): Float32Array {
  let room: Float32Array = new Float32Array(sound.length);
  for (const delay of [0.0297, 0.0371, 0.0411, 0.0437]) {
    const echo = new Float32Array(samplesIn(delay));
    const back = fading(delay, seconds);
    let dull = 0;
    for (let i = 0; i < sound.length; i++) {
      const place = i % echo.length;
      const heard = echo[place];
      dull = lerp(heard, dull, 0.3);
      echo[place] = sound[i] + dull * back;
      room[i] += heard / 4;
    }
  }
  for (const delay of [0.005, 0.0017]) room = blur(room, samplesIn(delay));
  return sound.map((sample, i) => sample + room[i] * level);
}

function blur(sound: Float32Array, delay: number): Float32Array {
  const echo = new Float32Array(delay);
  return sound.map((sample, i) => {
    const heard = echo[i % delay];
    const stored = sample + heard * 0.7;
    echo[i % delay] = stored;
    return heard - 0.7 * stored;
  });
}

function fadeOut(sound: Float32Array, seconds: number): void {
  const length = samplesIn(seconds);
  for (let i = 0; i < length; i++) {
    const left = i / length;
    sound[sound.length - 1 - i] *= left * left * (3 - 2 * left);
  }
}
