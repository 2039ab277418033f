// Decodes clips in a thread of its own. A song would stop the game for half a second otherwise.
import { decodeOgg } from "./decode-ogg";

export interface Order {
  readonly clip: ArrayBuffer;
  /** Gets a `DecodedClip`, or null for what is no sound. */
  readonly answer: MessagePort;
}

addEventListener("message", async ({ data: { clip, answer } }: MessageEvent<Order>) => {
  try {
    const decoded = await decodeOgg(clip);
    answer.postMessage(decoded, [decoded.samples.buffer]);
  } catch {
    answer.postMessage(null);
  }
});
