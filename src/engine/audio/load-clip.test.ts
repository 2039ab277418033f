import { readFileSync } from "node:fs";
import { expect, test } from "vitest";
import { loadClip } from "./load-clip";

/** A browser that refuses ogg, as iPhones did for long. */
const context = {
  decodeAudioData: () => Promise.reject(new Error("EncodingError")),
  createBuffer(numberOfChannels: number, length: number, sampleRate: number) {
    const samples = new Float32Array(length);
    return {
      numberOfChannels,
      length,
      sampleRate,
      getChannelData: () => samples,
      copyToChannel: (part: Float32Array, _channel: number, at: number) => samples.set(part, at),
    };
  },
} as unknown as BaseAudioContext;

const address = (file: string) => `data:audio/ogg;base64,${readFileSync(file, "base64")}`;
const loudest = (part: Float32Array) => part.reduce((most, sample) => Math.max(most, Math.abs(sample)), 0);

test("decodes where the browser can't, the longest music to its very end", async () => {
  const [jump, music] = await Promise.all([
    loadClip(context, address("assets/audio/jump.ogg")),
    loadClip(context, address("games/brinewake/assets/audio/music_bw_menu.ogg")),
  ]);
  expect(jump).toMatchObject({ sampleRate: 44100, numberOfChannels: 1 });
  expect(loudest(jump!.getChannelData(0))).toBeGreaterThan(0.1);
  expect(music).toMatchObject({ sampleRate: 44100, numberOfChannels: 1 });
  for (const second of [1, 30, 67]) {
    const part = music!.getChannelData(0).subarray(second * 44100, (second + 1) * 44100);
    expect(loudest(part), `second ${second}`).toBeGreaterThan(0.05);
  }
});

test("what is unwanted or no sound at all doesn't hold up the next one", async () => {
  let asked = 0;
  const left = loadClip(
    context,
    address("games/brinewake/assets/audio/music_bw_menu.ogg"),
    () => asked++ < 3,
  );
  const broken = loadClip(context, "data:audio/ogg,this is no sound at all");
  const jump = loadClip(context, address("assets/audio/jump.ogg"));
  await expect(broken).rejects.toThrow();
  expect(await left).toBeNull();
  expect(loudest((await jump)!.getChannelData(0))).toBeGreaterThan(0.1);
});
