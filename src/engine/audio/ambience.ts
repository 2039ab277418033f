// Makes the sound of a level's weather: rain, wind or embers.

export interface AmbienceBed {
  readonly source: AudioBufferSourceNode;
  readonly gain: GainNode;
}

const SECONDS = 3;

function fillNoise(samples: Float32Array, kind: string): void {
  const isRain = kind === "rain";
  let smooth = 0;
  for (let i = 0; i < samples.length; i++) {
    const white = Math.random() * 2 - 1;
    smooth = isRain ? white : 0.985 * smooth + 0.015 * white;
    const crackles = kind === "embers" && Math.random() < 0.0006;
    samples[i] = crackles ? (Math.random() - 0.5) * 3 : smooth * (isRain ? 0.5 : 6);
  }
}

/** Starts a bed that fades in; kinds other than rain, snow and embers are plain wind. */
export function startAmbience(context: AudioContext, out: AudioNode, kind: string): AmbienceBed {
  const buffer = context.createBuffer(1, context.sampleRate * SECONDS, context.sampleRate);
  fillNoise(buffer.getChannelData(0), kind);
  const source = context.createBufferSource();
  source.buffer = buffer;
  source.loop = true;
  const filter = context.createBiquadFilter();
  filter.type = kind === "rain" ? "highpass" : "lowpass";
  filter.frequency.value = kind === "snow" ? 500 : 900;
  const gain = context.createGain();
  gain.gain.setValueAtTime(0, context.currentTime);
  gain.gain.linearRampToValueAtTime(kind === "rain" ? 0.16 : 0.12, context.currentTime + 1.2);
  source.connect(filter).connect(gain).connect(out);
  source.start();
  return { source, gain };
}

export function fadeOutAmbience(context: AudioContext, { source, gain }: AmbienceBed): void {
  const now = context.currentTime;
  gain.gain.cancelScheduledValues(now);
  gain.gain.setValueAtTime(gain.gain.value, now);
  gain.gain.linearRampToValueAtTime(0, now + 0.6);
  setTimeout(() => source.stop(), 700);
}
