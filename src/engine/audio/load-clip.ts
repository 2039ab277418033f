// Decodes clips: by the browser, or by a decoder of our own where that knows no ogg, as on iPhones before iOS 18.4.
import { OggVorbisDecoder } from "@wasm-audio-decoders/ogg-vorbis";

/** Bytes between two breaths of the game, a second and a half of music. */
const PIECE = 16 * 1024;
const PAGE_MARK = [..."OggS"].map((letter) => letter.charCodeAt(0));
const PAGE_SAMPLES = 6;

/** The last page of the file tells how many samples came before its end. */
function countSamples(data: Uint8Array): number {
  let page = data.length - PAGE_SAMPLES - 4;
  while (page > 0 && PAGE_MARK.some((byte, i) => data[page + i] !== byte)) page--;
  return new DataView(data.buffer, data.byteOffset).getUint32(page + PAGE_SAMPLES, true);
}

/** In one channel: a phone has little memory, and a speaker that knows no sides. */
function mix([left, right]: Float32Array[]): Float32Array<ArrayBuffer> {
  if (right) for (let i = 0; i < left.length; i++) left[i] = (left[i] + right[i]) / 2;
  return left as Float32Array<ArrayBuffer>;
}

async function decode(
  decoder: OggVorbisDecoder,
  context: BaseAudioContext,
  data: Uint8Array,
  wanted: () => boolean,
) {
  await decoder.ready;
  const samples = countSamples(data);
  let buffer: AudioBuffer | null = null;
  let done = 0;
  for (let at = 0; at < data.length && wanted(); at += PIECE) {
    const isLast = at + PIECE >= data.length;
    const parts = [await decoder.decode(data.subarray(at, at + PIECE))];
    if (isLast) parts.push(await decoder.flush());
    else await new Promise((resolve) => setTimeout(resolve));
    for (const { channelData, sampleRate, samplesDecoded } of parts) {
      if (samplesDecoded === 0) continue;
      buffer ??= context.createBuffer(1, samples, sampleRate);
      buffer.copyToChannel(mix(channelData), 0, done);
      done += samplesDecoded;
    }
  }
  if (!wanted()) {
    await decoder.reset();
    return null;
  }
  if (!buffer) throw new Error("No sound in this file.");
  return buffer;
}

/** One for all: each would take memory of its own. */
let decoder: OggVorbisDecoder | undefined;
let queue: Promise<unknown> = Promise.resolve();

/** Decodes one clip after the other; a long one in pieces, for as long as it is wanted. */
function decodeOgg(
  context: BaseAudioContext,
  data: ArrayBuffer,
  wanted: () => boolean,
): Promise<AudioBuffer | null> {
  const result = queue.then(() => {
    decoder ??= new OggVorbisDecoder();
    return decode(decoder, context, new Uint8Array(data), wanted);
  });
  queue = result.catch(() => {
    decoder = undefined;
  });
  return result;
}

/** Null when it is no longer wanted. */
export async function loadClip(
  context: BaseAudioContext,
  url: string,
  wanted = () => true,
): Promise<AudioBuffer | null> {
  const load = async () => (await fetch(url)).arrayBuffer();
  try {
    return await context.decodeAudioData(await load());
  } catch {
    return decodeOgg(context, await load(), wanted);
  }
}
