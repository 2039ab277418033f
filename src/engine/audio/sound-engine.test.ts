import { beforeEach, expect, test, vi } from "vitest";
import { stubStorage } from "../platform/storage-for-tests";
import { lookAgain } from "../platform/stored-record";
import { SoundEngine } from "./sound-engine";

vi.mock("./sounds", () => ({
  SOUND_URLS: {
    jump: "data:,jump",
    broken: "data:,broken",
    engine: "data:,engine",
    music_a: "data:,a",
    music_b: "data:,b",
  },
  isMusic: (key: string) => key.startsWith("music_"),
}));

const param = () => ({
  value: 0,
  setValueAtTime: vi.fn(),
  linearRampToValueAtTime: vi.fn(),
  exponentialRampToValueAtTime: vi.fn(),
  setTargetAtTime: vi.fn(),
  cancelScheduledValues: vi.fn(),
});

let nodes: {
  kind: string;
  start: ReturnType<typeof vi.fn>;
  stop: ReturnType<typeof vi.fn>;
  [part: string]: unknown;
}[];
let music: { src: string; paused: boolean; muted: boolean; loop: boolean }[];
let streams: boolean;

function node(kind: string) {
  const made = {
    kind,
    gain: param(),
    frequency: param(),
    playbackRate: param(),
    threshold: param(),
    knee: param(),
    ratio: param(),
    attack: param(),
    release: param(),
    connect: (next: unknown) => next,
    disconnect: () => {},
    start: vi.fn(),
    stop: vi.fn(),
  };
  nodes.push(made);
  return made;
}

class FakeContext {
  state = "running";
  currentTime = 0;
  sampleRate = 100;
  destination = {};
  createGain = () => node("gain");
  createBufferSource = () => node("source");
  createMediaElementSource = () => node("element");
  createOscillator = () => node("oscillator");
  createBiquadFilter = () => node("filter");
  createDynamicsCompressor = () => node("limiter");
  createBuffer = (_channels: number, length: number) => ({ getChannelData: () => new Float32Array(length) });
  async decodeAudioData(data: ArrayBuffer) {
    const text = new TextDecoder().decode(data);
    if (text === "broken") throw new Error("not a sound");
    return { duration: 1, text };
  }
}

class FakeAudio {
  paused = true;
  muted = false;
  loop = false;
  constructor(readonly src?: string) {
    if (src) music.push(this as { src: string } & FakeAudio);
  }
  canPlayType = () => (streams ? "probably" : "");
  async play() {
    this.paused = false;
  }
  pause() {
    this.paused = true;
  }
}

let sfx: SoundEngine;
const started = (kind: string) =>
  nodes.filter((made) => made.kind === kind && made.start.mock.calls.length > 0);

async function unlocked(): Promise<void> {
  sfx.unlock();
  await vi.waitFor(() => expect(sfx.buffers.size).toBe(2));
}

beforeEach(() => {
  vi.spyOn(console, "warn").mockImplementation(() => {});
  stubStorage();
  nodes = [];
  music = [];
  streams = true;
  vi.stubGlobal("AudioContext", FakeContext);
  vi.stubGlobal("Audio", FakeAudio);
  vi.stubGlobal("navigator", { vendor: "Google Inc." });
  sfx = new SoundEngine();
});

test("before the first press nothing sounds, but callers learn whether a clip exists", () => {
  expect([sfx.fx("jump"), sfx.fx("nothing")]).toEqual([true, false]);
  sfx.play("jump");
  expect(nodes).toEqual([]);
});

test("plays the clip, else the synthesised effect", async () => {
  await unlocked();
  sfx.play("jump", { pitch: 2 });
  expect(started("source")[0]?.playbackRate).toMatchObject({ value: 2 });
  sfx.play("toggle");
  expect(started("oscillator")).toHaveLength(2);
  sfx.play("toString");
  expect(started("oscillator")).toHaveLength(2);
  await vi.waitFor(() => expect(sfx.fx("broken"), "can't be decoded").toBe(false));
});

test("music asked for early starts at the first press, and comes back after a key without music", async () => {
  sfx.playMusic("music_a");
  expect(music).toEqual([]);
  await unlocked();
  sfx.playMusic("music_a");
  expect(music).toHaveLength(1);
  sfx.playMusic("music_missing");
  expect(music[0]?.paused).toBe(true);
  sfx.playMusic("music_a");
  expect(music).toHaveLength(2);
  expect(music[1]).toMatchObject({ paused: false, loop: true });
});

test.each([
  { browser: "that knows no ogg", vendor: "", knowsOgg: false },
  { browser: "that starts elements only at a press", vendor: "Apple Computer, Inc.", knowsOgg: true },
])("in a browser $browser music loops from its buffer, and only the last one asked for", async (given) => {
  vi.stubGlobal("navigator", { vendor: given.vendor });
  streams = given.knowsOgg;
  await unlocked();
  sfx.playMusic("music_a");
  sfx.playMusic("music_b");
  expect(music).toEqual([]);
  await vi.waitFor(() => expect(sfx.music?.track.playing).toBe(true));
  expect(started("source")).toMatchObject([{ loop: true, buffer: { text: "b" } }]);
  sfx.playMusic("music_missing");
  expect(started("source")[0]?.stop).toHaveBeenCalled();
});

test("quiet holds until the last reason is gone", async () => {
  await unlocked();
  sfx.playMusic("music_a");
  const musicGain = nodes.findLast(({ kind }) => kind === "gain")!.gain;
  sfx.toggleMute();
  sfx.setExternalMute("ad", true);
  sfx.toggleMute();
  expect([sfx.quiet, sfx.master?.gain.value, musicGain, music[0]]).toMatchObject([
    true,
    0,
    { value: 0 },
    { muted: true },
  ]);
  sfx.play("jump");
  expect(started("source")).toEqual([]);
  sfx.setExternalMute("ad", false);
  expect([sfx.quiet, sfx.master?.gain.value, musicGain, music[0]]).toMatchObject([
    false,
    0.55,
    { value: 0.35 },
    { muted: false },
  ]);
});

test("a channel keeps one loop and changes it by fading", async () => {
  await unlocked();
  vi.useFakeTimers();
  for (let frame = 0; frame < 3; frame++) sfx.loop("tool", "engine", { vol: 0.5 });
  expect(started("source")).toHaveLength(1);
  sfx.loop("tool", "jump");
  expect(started("source")).toHaveLength(2);
  sfx.loop("tool", null);
  vi.advanceTimersByTime(250);
  expect(started("source").every((source) => source.stop.mock.calls.length === 1)).toBe(true);
  vi.useRealTimers();
});

test.each([
  { stored: '{"music":0.2}', loaded: { music: 0.2, fx: 1 } },
  { stored: '{"music":"loud","fx":9}', loaded: { music: 1, fx: 1 } },
  { stored: "{broken", loaded: { music: 1, fx: 1 } },
])("stored volume $stored loads as $loaded", ({ stored, loaded }) => {
  const entries = stubStorage({ "quillon.volume": stored });
  lookAgain();
  const engine = new SoundEngine();
  expect(engine.vol).toEqual(loaded);
  engine.setVolume({ fx: 0.5, music: -2 });
  expect(JSON.parse(entries["quillon.volume"])).toEqual({ music: 0, fx: 0.5 });
});
