// Decodes clips: by the browser, or by a decoder of our own where that knows no ogg, as on iPhones before iOS 18.4.
import type { DecodedClip } from "./decode-ogg";
import type { Order } from "./ogg-worker";
import OggWorker from "./ogg-worker?worker&inline";

let worker: Worker | null = null;
/** How many clips the worker still has to decode. */
let waiting = 0;

function askWorker(to: Worker, clip: ArrayBuffer): Promise<DecodedClip> {
  const { port1, port2 } = new MessageChannel();
  const order: Order = { clip, answer: port2 };
  return new Promise((resolve, reject) => {
    const fail = () => reject(new Error("No sound in this file."));
    port1.onmessage = ({ data }: MessageEvent<DecodedClip | null>) => (data ? resolve(data) : fail());
    to.addEventListener("error", fail);
    to.postMessage(order, [clip, port2]);
  });
}

async function decodeBeside(context: BaseAudioContext, clip: ArrayBuffer): Promise<AudioBuffer> {
  worker ??= new OggWorker();
  waiting++;
  try {
    const { samples, sampleRate } = await askWorker(worker, clip);
    const buffer = context.createBuffer(1, samples.length, sampleRate);
    buffer.copyToChannel(samples, 0);
    return buffer;
  } finally {
    // Ending the worker frees its memory, some 50 MB after a song.
    if (--waiting === 0) {
      worker?.terminate();
      worker = null;
    }
  }
}

export async function loadClip(context: BaseAudioContext, url: string): Promise<AudioBuffer> {
  const load = async () => (await fetch(url)).arrayBuffer();
  try {
    return await context.decodeAudioData(await load());
  } catch {
    return decodeBeside(context, await load());
  }
}
