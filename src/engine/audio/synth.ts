// Sound effects made from oscillators and noise, for names that have no clip.

interface Tone {
  /** The pitch at the start and at the end, in Hz. */
  readonly from: number;
  readonly to: number;
  readonly seconds: number;
  readonly wave: OscillatorType;
  readonly peak: number;
  readonly delay: number;
}

interface Noise {
  readonly seconds: number;
  readonly gain: number;
  readonly cutoff: number;
  readonly delay: number;
}

type Layer = Tone | Noise;

function tone(from: number, to: number, seconds: number, wave: OscillatorType, peak = 0.3, delay = 0): Tone {
  return { from, to, seconds, wave, peak, delay };
}

function noise(seconds: number, gain = 0.3, cutoff = 1200, delay = 0): Noise {
  return { seconds, gain, cutoff, delay };
}

const RECIPES = {
  jump: (pitch) => [tone(300 * pitch, 620 * pitch, 0.14, "square", 0.12)],
  land: () => [noise(0.08, 0.25, 500)],
  crystal: (pitch) =>
    [1, 1.25, 1.5, 2].map((step, i) =>
      tone(660 * pitch * step, 700 * pitch * step, 0.3, "triangle", 0.18, i * 0.08),
    ),
  hurt: () => [tone(420, 120, 0.25, "sawtooth", 0.2), noise(0.15, 0.3, 900)],
  death: () => [
    tone(500, 60, 0.9, "sawtooth", 0.22),
    noise(0.5, 0.45, 700),
    tone(250, 40, 1.2, "square", 0.12, 0.2),
  ],
  heart: () => [tone(520, 520, 0.1, "triangle", 0.2), tone(780, 780, 0.18, "triangle", 0.2, 0.09)],
  bounce: () => [tone(180, 900, 0.25, "sine", 0.3)],
  dash: () => [noise(0.3, 0.3, 2500), tone(200, 800, 0.25, "sawtooth", 0.1)],
  toggle: (pitch) => [
    tone(440 * pitch, 880 * pitch, 0.12, "triangle", 0.2),
    tone(660 * pitch, 1320 * pitch, 0.18, "sine", 0.12, 0.05),
  ],
  untoggle: (pitch) => [tone(700 * pitch, 300 * pitch, 0.15, "triangle", 0.15)],
  deny: () => [tone(160, 140, 0.12, "square", 0.15), tone(130, 110, 0.14, "square", 0.15, 0.1)],
  rotate: () => [noise(0.4, 0.18, 1800)],
  lever: () => [tone(200, 150, 0.08, "square", 0.2), noise(0.2, 0.2, 600, 0.05)],
  checkpoint: () => [523, 659, 784].map((note, i) => tone(note, note, 0.2, "triangle", 0.18, i * 0.09)),
  portal: () =>
    [392, 523, 659, 784, 1046].map((note, i) => tone(note, note * 1.01, 0.35, "sine", 0.2, i * 0.1)),
  ui_move: () => [tone(600, 600, 0.05, "square", 0.08)],
  ui_select: () => [tone(500, 1000, 0.12, "square", 0.12)],
  thunder: () => [noise(1.6, 0.55, 220), noise(0.5, 0.35, 900, 0.05)],
} satisfies Record<string, (pitch: number) => readonly Layer[]>;

type SynthName = keyof typeof RECIPES;

/** The effects that a level's rules may name. */
export const SYNTH_SOUNDS: readonly string[] = Object.keys(RECIPES).filter((name) => name !== "thunder");

function playTone(
  context: AudioContext,
  out: AudioNode,
  { from, to, seconds, wave, peak, delay }: Tone,
): void {
  const start = context.currentTime + delay;
  const oscillator = context.createOscillator();
  oscillator.type = wave;
  oscillator.frequency.setValueAtTime(from, start);
  oscillator.frequency.exponentialRampToValueAtTime(Math.max(20, to), start + seconds);
  const gain = context.createGain();
  gain.gain.setValueAtTime(0.0001, start);
  gain.gain.exponentialRampToValueAtTime(peak, start + 0.01);
  gain.gain.exponentialRampToValueAtTime(0.0001, start + seconds);
  oscillator.connect(gain).connect(out);
  oscillator.start(start);
  oscillator.stop(start + seconds + 0.02);
}

function playNoise(context: AudioContext, out: AudioNode, { seconds, gain, cutoff, delay }: Noise): void {
  const length = Math.floor(context.sampleRate * seconds);
  const buffer = context.createBuffer(1, length, context.sampleRate);
  const samples = buffer.getChannelData(0);
  for (let i = 0; i < length; i++) samples[i] = (Math.random() * 2 - 1) * (1 - i / length);
  const source = context.createBufferSource();
  source.buffer = buffer;
  const filter = context.createBiquadFilter();
  filter.type = "lowpass";
  filter.frequency.value = cutoff;
  const level = context.createGain();
  level.gain.value = gain;
  source.connect(filter).connect(level).connect(out);
  source.start(context.currentTime + delay);
}

/** Plays the effect of that name; a name without a recipe sounds nothing. */
export function synthesise(context: AudioContext, out: AudioNode, name: string, pitch: number): void {
  if (!Object.hasOwn(RECIPES, name)) return;
  for (const layer of RECIPES[name as SynthName](pitch)) {
    if ("wave" in layer) playTone(context, out, layer);
    else playNoise(context, out, layer);
  }
}
