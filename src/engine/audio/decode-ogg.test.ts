import { readFileSync } from "node:fs";
import { expect, test } from "vitest";
import { decodeOgg } from "./decode-ogg";

const read = (file: string) => new Uint8Array(readFileSync(file)).buffer;
const loudest = (part: Float32Array) => part.reduce((most, sample) => Math.max(most, Math.abs(sample)), 0);

test("clips are decoded, even the longest music to its very end", async () => {
  const jump = await decodeOgg(read("assets/audio/jump.ogg"));
  expect(jump.sampleRate).toBe(44100);
  expect(loudest(jump.samples)).toBeGreaterThan(0.1);
  const { samples, sampleRate } = await decodeOgg(read("games/brinewake/assets/audio/music_bw_menu.ogg"));
  expect(sampleRate).toBe(44100);
  for (const second of [1, 30, 67]) {
    const part = samples.subarray(second * 44100, (second + 1) * 44100);
    expect(loudest(part), `second ${second}`).toBeGreaterThan(0.05);
  }
});

test("a file that isn't a sound doesn't hold up the next one", async () => {
  await expect(decodeOgg(new TextEncoder().encode("this is no sound at all").buffer)).rejects.toThrow();
  expect(loudest((await decodeOgg(read("assets/audio/jump.ogg"))).samples)).toBeGreaterThan(0.1);
});
