// Writes and reads Ogg Vorbis files through ffmpeg, and draws pictures of them. The same samples always give the same
// bytes.
import { spawnSync } from "node:child_process";
import { SAMPLE_RATE } from "./samples";

/** Returns the file's bytes. `quality` goes from 0 to 10. */
export function encodeOgg(channels: readonly Float32Array[], quality: number): Buffer {
  const woven = new Float32Array(channels[0].length * channels.length);
  channels.forEach((samples, channel) => {
    for (let i = 0; i < samples.length; i++) woven[i * channels.length + channel] = samples[i];
  });
  // Without these options, the file would contain the encoder's version and a random number.
  const steady = [
    "-map_metadata",
    "-1",
    "-fflags",
    "+bitexact",
    "-flags:a",
    "+bitexact",
    "-serial_offset",
    "1",
  ];
  return ffmpeg(
    [...rawFormat(channels.length), "-i", "pipe:0", "-c:a", "libvorbis", "-q:a", `${quality}`, ...steady],
    "ogg",
    Buffer.from(woven.buffer),
  );
}

export function decodeOgg(file: Buffer, channelCount: number): Float32Array[] {
  const output = ffmpeg(["-i", "pipe:0", ...rawFormat(channelCount).slice(2)], "f32le", file);
  const woven = new Float32Array(new Uint8Array(output).buffer);
  return Array.from({ length: channelCount }, (_, channel) =>
    new Float32Array(woven.length / channelCount).map((_, i) => woven[i * channelCount + channel]),
  );
}

/** A PNG picture with low pitches at the bottom. */
export function drawSpectrogram(file: Buffer, width: number, height: number): Buffer {
  const look = `s=${width}x${height}:mode=combined:scale=log:fscale=log:drange=80:legend=0`;
  return ffmpeg(["-i", "pipe:0", "-lavfi", `showspectrumpic=${look}`, "-c:v", "png"], "image2pipe", file);
}

function rawFormat(channelCount: number): string[] {
  return ["-f", "f32le", "-ar", `${SAMPLE_RATE}`, "-ac", `${channelCount}`];
}

function ffmpeg(settings: readonly string[], format: string, input: Buffer): Buffer {
  const { error, status, stdout, stderr } = spawnSync(
    "ffmpeg",
    ["-hide_banner", "-loglevel", "error", ...settings, "-f", format, "pipe:1"],
    { input, maxBuffer: 1 << 28 },
  );
  if (error && "code" in error && error.code === "ENOENT") {
    throw new Error(
      "Sounds are encoded with ffmpeg, which is not on the path. Install it (apt install ffmpeg, brew install " +
        "ffmpeg) or keep the committed sounds: the game and its tests need no ffmpeg.",
    );
  }
  if (error || status !== 0) throw error ?? new Error(`ffmpeg failed: ${stderr}`);
  return stdout;
}
