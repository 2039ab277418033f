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
let music: FakeAudio[];
let contexts: FakeContext[];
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
  /** Seconds at which a call stopped the clock. */
  stoppedAt: number | null = null;
  readonly resume = vi.fn(async () => this.turn("running"));
  readonly close = vi.fn(async () => {});
  private readonly listeners: (() => void)[] = [];
  constructor() {
    contexts.push(this);
  }
  get currentTime() {
    return this.stoppedAt ?? performance.now() / 1000;
  }
  addEventListener(_event: string, listener: () => void) {
    this.listeners.push(listener);
  }
  turn(state: string, runs = state === "running") {
    this.state = state;
    this.stoppedAt = runs ? null : this.currentTime;
    for (const listener of this.listeners) listener();
  }
  sampleRate = 100;
  destination = {};
  createGain = () => node("gain");
  createBufferSource = () => node("source");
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
  volume = 1;
  loop = false;
  readonly addEventListener = vi.fn();
  readonly removeAttribute = vi.fn();
  readonly load = vi.fn();
  constructor(readonly src?: string) {
    if (src) music.push(this);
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
  contexts = [];
  streams = true;
  vi.stubGlobal("AudioContext", FakeContext);
  vi.stubGlobal("Audio", FakeAudio);
  vi.stubGlobal("navigator", { vendor: "Google Inc." });
  sfx = new SoundEngine();
});

test("nothing sounds before the first press, but callers learn whether a clip exists", () => {
  expect([sfx.fx("jump"), sfx.fx("nothing")]).toEqual([true, false]);
  sfx.play("jump");
  expect(nodes).toEqual([]);
});

test("a clip plays, or else the synthesised sound of its name", async () => {
  await unlocked();
  sfx.play("jump", { pitch: 2 });
  expect(started("source")[0]?.playbackRate).toMatchObject({ value: 2 });
  sfx.play("toggle");
  expect(started("oscillator")).toHaveLength(2);
  sfx.play("toString");
  expect(started("oscillator")).toHaveLength(2);
  await vi.waitFor(() => expect(sfx.fx("broken"), "can't be decoded").toBe(false));
});

test("of twenty copies of a clip at one moment only some sound, and the next one is heard again", async () => {
  await unlocked();
  const now = vi.spyOn(performance, "now").mockReturnValue(1000);
  for (let i = 0; i < 20; i++) expect(sfx.fx("jump")).toBe(true);
  const { length } = started("source");
  expect(length).toBeLessThan(6);
  now.mockReturnValue(1100);
  sfx.fx("jump");
  expect(started("source")).toHaveLength(length + 1);
  now.mockRestore();
});

test("music that was requested early starts at the first press, and comes back after a name without music", async () => {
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
])(
  "in a browser $browser music loops from its buffer, and only the last requested piece plays",
  async (given) => {
    vi.stubGlobal("navigator", { vendor: given.vendor });
    streams = given.knowsOgg;
    await unlocked();
    sfx.playMusic("music_a");
    sfx.playMusic("music_b");
    expect(music).toEqual([]);
    await vi.waitFor(() => expect(sfx.music?.track.playing).toBe(true));
    expect(started("source")).toMatchObject([{ loop: true, buffer: { text: "b" } }]);
    sfx.playMusic("music_missing");
    const [source] = started("source");
    expect(source.stop).toHaveBeenCalled();
    expect(source.buffer, "a song that has ended takes no memory").toBeNull();
  },
);

test("the game is silent until the last reason for it is gone", async () => {
  await unlocked();
  sfx.playMusic("music_a");
  sfx.toggleMute();
  sfx.setExternalMute("ad", true);
  sfx.toggleMute();
  expect([sfx.quiet, sfx.master?.gain.value, music[0]]).toMatchObject([true, 0, { volume: 0, muted: true }]);
  sfx.play("jump");
  expect(started("source")).toEqual([]);
  sfx.setExternalMute("ad", false);
  expect([sfx.quiet, sfx.master?.gain.value, music[0]]).toMatchObject([
    false,
    0.55,
    { volume: 0.35, muted: false },
  ]);
});

test("sounds that a call has silenced never play later, and the next press brings the sound back", async () => {
  await unlocked();
  sfx.playMusic("music_a");
  const [context] = contexts;
  context.turn("suspended");
  const before = nodes.length;
  for (let i = 0; i < 100; i++) {
    sfx.play("jump");
    sfx.play("toggle");
    sfx.playFile("jump");
  }
  expect([nodes.length, music.length]).toEqual([before, 1]);
  expect(sfx.fx("jump"), "it exists, so no caller falls back").toBe(true);
  sfx.unlock();
  sfx.play("jump");
  expect([contexts.length, started("source").length]).toEqual([1, 1]);
});

test("a page that was busy for seconds drops no sound", async () => {
  vi.useFakeTimers({ toFake: ["performance"] });
  await unlocked();
  const [context] = contexts;
  for (const heard of [1, 2]) {
    // The browser only tells the new time after the long step.
    context.stoppedAt = context.currentTime;
    vi.advanceTimersByTime(2000);
    sfx.play("jump");
    expect(started("source")).toHaveLength(heard);
    context.stoppedAt = null;
    vi.advanceTimersByTime(100);
    sfx.unlock();
  }
  expect(contexts).toHaveLength(1);
  vi.useRealTimers();
});

test.each([
  { after: "interrupted", runs: false },
  { after: "running", runs: false },
])("a context that a call leaves $after, with a clock that stands still, is replaced", async (given) => {
  vi.useFakeTimers({ toFake: ["performance"] });
  await unlocked();
  sfx.ambience("rain");
  sfx.playMusic("music_a");
  const [dead] = contexts;
  dead.turn("interrupted");
  sfx.unlock();
  expect([contexts.length, dead.resume.mock.calls.length], "a short one comes back by itself").toEqual([
    1, 0,
  ]);
  dead.turn(given.after, given.runs);
  vi.advanceTimersByTime(1500);
  sfx.play("jump");
  expect(started("source"), "only the rain").toHaveLength(1);
  sfx.unlock();
  expect([contexts.length, dead.close.mock.calls.length, sfx.ctx]).toEqual([2, 1, contexts[1]]);
  sfx.play("jump");
  expect(started("source"), "the rain again, and the jump").toHaveLength(3);
  expect(music, "a song that streams plays on").toHaveLength(1);
  vi.useRealTimers();
});

test("a context that no press can bring back is replaced", async () => {
  vi.useFakeTimers({ toFake: ["performance"] });
  await unlocked();
  const [dead] = contexts;
  dead.turn("suspended");
  dead.resume.mockRejectedValue(new Error("The device doesn't start."));
  vi.advanceTimersByTime(20_000);
  sfx.unlock();
  sfx.unlock();
  expect([contexts.length, dead.resume.mock.calls.length], "it gets its time").toEqual([1, 2]);
  vi.advanceTimersByTime(1500);
  sfx.unlock();
  expect([contexts.length, sfx.ctx]).toEqual([2, contexts[1]]);
  vi.useRealTimers();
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

test("a sound that is switched off stays off at the next start, beside the stored volume", () => {
  const entries = stubStorage({ "quillon.volume": '{"music":0.2,"fx":1}' });
  lookAgain();
  for (const muted of [true, false]) {
    expect(new SoundEngine().toggleMute()).toBe(muted);
    lookAgain();
    expect(new SoundEngine()).toMatchObject({ muted, vol: { music: 0.2, fx: 1 } });
  }
  expect(JSON.parse(entries["quillon.volume"])).toMatchObject({ music: 0.2, fx: 1 });
});

test("whoever plays a sound that the browser refuses goes on without it", async () => {
  await unlocked();
  const report = vi.fn();
  vi.stubGlobal("reportError", report);
  const refusal = new TypeError("not finite");
  contexts[0].createBufferSource = () => {
    throw refusal;
  };
  expect(sfx.fx("jump")).toBe(true);
  expect(report).toHaveBeenCalledWith(refusal);
});
