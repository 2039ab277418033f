// Plays everything that sounds: effects, loops, music and ambience. It knows the volume and all reasons to be mute.
import { warnOnce } from "../core/warn-once";
import { type AmbienceBed, fadeOutAmbience, startAmbience } from "./ambience";
import { loadClip } from "./load-clip";
import { AudioOutput } from "./output";
import { isMusic, SOUND_URLS } from "./sounds";
import { synthesise } from "./synth";
import { Track } from "./track";
import { loadMuted, loadVolume, saveMuted, saveVolume, type Volume, withVolume } from "./volume";

const MASTER_GAIN = 0.55;
const MUSIC_GAIN = 0.35;
/** So many copies of a clip may start within these milliseconds. More would only be louder, until the speaker cracks. */
const CROWD = { most: 4, ms: 30 };

type MuteReason = "ad" | "platform" | "hidden";

export interface FxOptions {
  pitch?: number;
  vol?: number;
}

export interface LoopOptions {
  vol?: number;
  rate?: number;
}

interface Loop {
  readonly key: string;
  readonly source: AudioBufferSourceNode;
  readonly gain: GainNode;
}

/** Keeps many guns at once from distorting. Softer sounds only get about a decibel louder. */
function makeLimiter(context: AudioContext): DynamicsCompressorNode {
  const limiter = context.createDynamicsCompressor();
  limiter.threshold.value = -2;
  limiter.knee.value = 0;
  limiter.ratio.value = 20;
  limiter.attack.value = 0.002;
  limiter.release.value = 0.1;
  return limiter;
}

export class SoundEngine {
  private readonly output = new AudioOutput((context) => this.startIn(context));
  master: GainNode | null = null;
  readonly buffers = new Map<string, AudioBuffer>();
  /** The keys of clips that can't be decoded. */
  private readonly broken = new Set<string>();
  music: { readonly key: string; readonly track: Track } | null = null;
  /** The music last asked for, playing or not. */
  musicKey = "";
  /** The player has switched the sound off. It stays off until he switches it on again, in any game. */
  muted = loadMuted();
  readonly external = new Set<MuteReason>();
  /** Never makes a sound at all, for pages that only take pictures. */
  silent = false;
  readonly vol: Volume = loadVolume();
  /** The music is silent, since a mode plays a tune of its own. */
  private musicRests = false;
  private amb: AmbienceBed | null = null;
  private ambKey = "";
  private readonly loops = new Map<string, Loop>();
  /** When the last crowd of each clip began, and how many copies it has. */
  private readonly crowds = new Map<string, { readonly since: number; count: number }>();

  /** Absent until the player's first press: browsers keep pages silent until then. */
  get ctx(): AudioContext | null {
    return this.output.context;
  }

  get quiet(): boolean {
    return this.muted || this.external.size > 0;
  }

  /** Whether a sound that starts at this moment is heard at this moment. */
  private get audible(): boolean {
    return !this.quiet && this.output.sounds;
  }

  setVolume(volume: Partial<Volume>): void {
    Object.assign(this.vol, withVolume(this.vol, volume));
    saveVolume(volume);
    this.applyGains();
  }

  toggleMute(): boolean {
    this.muted = !this.muted;
    saveMuted(this.muted);
    this.applyGains();
    return this.muted;
  }

  setExternalMute(reason: MuteReason, on: boolean): void {
    if (on) this.external.add(reason);
    else this.external.delete(reason);
    this.applyGains();
  }

  /** Called on every press of the player; the first one that the browser accepts starts the sound. */
  unlock(): void {
    if (this.silent) return;
    try {
      if (this.ctx) AudioOutput.wakeAll();
      else this.output.wake();
    } catch (error) {
      warnOnce("[audio] sem som neste aparelho", error);
    }
    // The browser may have refused to start the music before this press, and a call may have stopped it.
    this.music?.track.resume();
  }

  /** Fills a new context with all that sounds at the time. */
  private startIn(context: AudioContext): void {
    const isFirst = this.master === null;
    this.master = context.createGain();
    this.master.connect(makeLimiter(context)).connect(context.destination);
    this.applyGains();
    if (isFirst) for (const key of Object.keys(SOUND_URLS)) if (!isMusic(key)) this.decode(context, key);
    if (!this.music?.track.streams) {
      this.music?.track.stop();
      this.music = null;
      if (this.musicKey) this.playMusic(this.musicKey);
    }
    this.loops.clear();
    this.amb = null;
    const weather = this.ambKey;
    this.ambKey = "";
    this.ambience(weather);
  }

  private async decode(context: AudioContext, key: string): Promise<void> {
    try {
      this.buffers.set(key, await loadClip(context, SOUND_URLS[key]));
    } catch (error) {
      this.broken.add(key);
      warnOnce(`[audio] falhou ${key}`, error);
    }
  }

  private applyGains(): void {
    if (this.master) this.master.gain.value = this.quiet ? 0 : MASTER_GAIN * this.vol.fx;
    if (this.music) this.music.track.volume = this.musicVolume;
  }

  private get musicVolume(): number {
    return this.quiet || this.musicRests ? 0 : MUSIC_GAIN * this.vol.music;
  }

  restMusic(on: boolean): void {
    this.musicRests = on;
    this.applyGains();
  }

  playMusic(key: string): void {
    this.musicKey = key;
    if (!this.ctx || this.music?.key === key) return;
    this.music?.track.stop();
    this.music = null;
    const url = SOUND_URLS[key] ?? SOUND_URLS.music_game;
    if (!url) return;
    this.music = { key, track: new Track(this.ctx, url, { loop: true, volume: this.musicVolume }) };
  }

  /** Plays a clip once, straight from its file. */
  playFile(key: string, volume = 0.6): void {
    const url = SOUND_URLS[key];
    if (!this.ctx || !this.audible || !url) return;
    new Track(this.ctx, url, { volume: Math.min(1, volume * this.vol.fx) });
  }

  has(key: string): boolean {
    return key in SOUND_URLS;
  }

  /** Plays a clip. False when there is none of that key or it can't be decoded, so that the caller can fall back;
   * true also when nothing may sound at this moment. */
  fx(key: string, options: FxOptions = {}): boolean {
    if (this.audible) this.playBuffer(key, options);
    return this.has(key) && !this.broken.has(key);
  }

  /** Plays a clip, else the synthesised effect of that name. */
  play(key: string, options: FxOptions = {}): void {
    if (!this.ctx || !this.master || !this.audible || this.playBuffer(key, options)) return;
    synthesise(this.ctx, this.master, key, options.pitch ?? 1);
  }

  private playBuffer(key: string, { pitch = 1, vol = 0.8 }: FxOptions): boolean {
    const buffer = this.buffers.get(key);
    if (!this.ctx || !this.master || !buffer) return false;
    if (this.isCrowded(key)) return true;
    try {
      const source = this.ctx.createBufferSource();
      source.buffer = buffer;
      source.playbackRate.value = pitch;
      const gain = this.ctx.createGain();
      gain.gain.value = vol;
      source.connect(gain).connect(this.master);
      source.start();
    } catch (error) {
      // Whoever plays a sound goes on without it. Otherwise the player could miss what he has just won.
      reportError(error);
    }
    return true;
  }

  private isCrowded(key: string): boolean {
    const now = performance.now();
    const crowd = this.crowds.get(key);
    if (crowd && now - crowd.since < CROWD.ms) return ++crowd.count > CROWD.most;
    this.crowds.set(key, { since: now, count: 1 });
    return false;
  }

  /** Keeps one looping clip on a channel, null stops it. Called every frame, it follows the options smoothly. */
  loop(channel: string, key: string | null, { vol = 0.5, rate = 1 }: LoopOptions = {}): void {
    const { ctx, master } = this;
    if (!ctx || !master) return;
    let loop = this.loops.get(channel);
    if (loop && (loop.key !== key || this.quiet)) {
      const { source, gain } = loop;
      gain.gain.setTargetAtTime(0, ctx.currentTime, 0.04);
      setTimeout(() => source.stop(), 250);
      this.loops.delete(channel);
      loop = undefined;
    }
    const buffer = key === null ? undefined : this.buffers.get(key);
    if (key === null || !buffer || this.quiet) return;
    if (!loop) {
      const source = ctx.createBufferSource();
      source.buffer = buffer;
      source.loop = true;
      const gain = ctx.createGain();
      gain.gain.value = 0;
      source.connect(gain).connect(master);
      source.start(0, Math.random() * buffer.duration);
      loop = { key, source, gain };
      this.loops.set(channel, loop);
    }
    loop.gain.gain.setTargetAtTime(vol, ctx.currentTime, 0.05);
    loop.source.playbackRate.setTargetAtTime(rate, ctx.currentTime, 0.08);
  }

  /** Plays the sound of that weather, or none for "". */
  ambience(kind: string): void {
    if (kind === this.ambKey) return;
    this.ambKey = kind;
    if (!this.ctx || !this.master) return;
    if (this.amb) fadeOutAmbience(this.ctx, this.amb);
    this.amb = kind ? startAmbience(this.ctx, this.master, kind) : null;
  }
}
