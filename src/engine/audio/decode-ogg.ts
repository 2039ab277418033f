import { StbVorbis } from "stb-vorbis";

export interface DecodedClip {
  readonly samples: Float32Array<ArrayBuffer>;
  readonly sampleRate: number;
}

/** Decodes a clip into a single channel. The phones that need this have little memory. */
export async function decodeOgg(clip: ArrayBuffer): Promise<DecodedClip> {
  await StbVorbis.ready;
  const { channels, sampleRate } = StbVorbis.decode(clip);
  const [samples, right] = channels as Float32Array<ArrayBuffer>[];
  if (right) for (let i = 0; i < samples.length; i++) samples[i] = (samples[i] + right[i]) / 2;
  return { samples, sampleRate };
}
