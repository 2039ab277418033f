// Runs beside the game, which a song would hold up for half a second.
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
