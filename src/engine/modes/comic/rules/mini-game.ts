// What the five little games share: clock, hearts, points, what is said and flies about, keys and pointer. Places
// are units of a stage of 1280 x 720, y down; times are seconds.
import { keepOnly } from "../../../core/keep-only";
import { TAU } from "../../../core/maths";
import { anyOf, type Rng } from "../../../core/random";
import type { MiniGameDef } from "./book";

export const MINIGAME_WIDTH = 1280;
export const MINIGAME_HEIGHT = 720;

const GRACE = 1;
const GRAVITY = 600;
const POINTS_RISE = 60;

export interface Tone {
  /** Hertz. */
  readonly frequency: number;
  readonly duration?: number;
  readonly wave?: OscillatorType;
  readonly volume?: number;
  /** The pitch glides to this many times its frequency. */
  readonly slide?: number;
}

/** What a game asks of outside. */
export interface MiniHost {
  sfx(name: string, options?: { pitch?: number; vol?: number }): void;
  beep(tone: Tone): void;
  readonly random: Rng;
  /** Names of the numbered sprites that begin so. */
  spriteVariants(prefix: string): readonly string[];
  /** Width of a sprite that is drawn so high. */
  spriteWidth(name: string, height: number): number;
}

export interface MiniParticle {
  x: number;
  y: number;
  vx: number;
  vy: number;
  /** Seconds left, and seconds at full strength. */
  life: number;
  readonly max: number;
  readonly color: string;
  /** Radius, or the height of the letters. */
  readonly size: number;
  readonly text?: string;
}

export interface Place {
  x: number;
  y: number;
}

export interface MiniSpeech {
  readonly text: string;
  readonly x: number;
  readonly y: number;
  t: number;
  /** Where a moving speaker is now. */
  readonly follow?: () => Place;
}

/** A finger on the stage, or the mouse. */
export interface MiniPointer extends Place {
  id: number;
  /** Which touch of the game it is: of two fingers the lower one came first. */
  touch: number;
  down: boolean;
  /** Its business from its first touch on: it steers, or else it holds a button. */
  steers: boolean;
  /** Went down or up since the last step. */
  pressed: boolean;
  released: boolean;
  /** Used at least once. */
  active: boolean;
}

function restingPointer(): MiniPointer {
  const [x, y] = [MINIGAME_WIDTH / 2, MINIGAME_HEIGHT / 2];
  return { id: 0, touch: 0, x, y, down: false, steers: true, pressed: false, released: false, active: false };
}

export abstract class MiniGame {
  score = 0;
  hearts = 3;
  maxHearts = 3;
  time = 0;
  over = false;
  failed = false;
  /** Shown after a loss. */
  failText = "";
  readonly held = new Set<string>();
  /** Codes that went down since the last step. */
  readonly hit = new Set<string>();
  /** Each finger has one to itself; those that are up are taken again. */
  readonly pointers: MiniPointer[] = [restingPointer()];
  private touches = 0;
  readonly parts: MiniParticle[] = [];
  readonly says: MiniSpeech[] = [];
  shake = 0;
  /** Seconds of grace left after a hit. */
  hurtT = 0;

  /** The player makes the music himself. */
  readonly hasTune: boolean = false;
  /** A thumb has its button in the lower right corner. */
  readonly hasThumbButton: boolean = false;
  /** The codes that the game listens to. */
  abstract readonly keys: readonly string[];

  constructor(
    readonly def: MiniGameDef,
    protected readonly host: MiniHost,
  ) {}

  /** Once, before the first step. */
  abstract start(): void;
  protected abstract step(dt: number): void;

  get limit(): number {
    return this.def.time;
  }

  get left(): number {
    return Math.max(0, this.limit - this.time);
  }

  get stars(): number {
    return this.failed ? 0 : this.def.stars.filter((points) => this.score >= points).length;
  }

  update(dt: number): void {
    if (this.over) return;
    this.time += dt;
    this.shake = Math.max(0, this.shake - 2 * dt);
    this.hurtT = Math.max(0, this.hurtT - dt);
    this.step(dt);
    this.moveParts(dt);
    keepOnly(this.says, (speech) => {
      speech.t -= dt;
      return speech.t > 0;
    });
    // Who lasts to the end of the clock has won.
    if (this.time >= this.limit) this.finish(false);
    this.hit.clear();
    for (const pointer of this.pointers) {
      pointer.pressed = false;
      pointer.released = false;
    }
  }

  finish(failed: boolean, text = ""): void {
    if (this.over) return;
    this.over = true;
    this.failed = failed;
    this.failText = text;
    this.host.sfx(failed ? "death" : "checkpoint");
  }

  hurt(text: string): void {
    if (this.hurtT > 0 || this.over) return;
    this.hearts--;
    this.hurtT = GRACE;
    this.shake = 0.6;
    this.host.sfx("hurt");
    if (this.hearts <= 0) this.finish(true, text);
  }

  gain(points: number, x: number, y: number, color = "#ffd34a"): void {
    this.score += points;
    const text = points > 0 ? `+${points}` : String(points);
    this.parts.push({ x, y, vx: 0, vy: -POINTS_RISE, life: 0.9, max: 0.9, color, size: 30, text });
  }

  burst(x: number, y: number, color: string, count = 10, speed = 260): void {
    for (let i = 0; i < count; i++) {
      const angle = this.randomBetween(0, TAU);
      const pace = speed * this.randomBetween(0.4, 1);
      const vx = Math.cos(angle) * pace;
      const vy = Math.sin(angle) * pace - 120;
      const life = this.randomBetween(0.6, 1);
      this.parts.push({ x, y, vx, vy, life, max: 1, color, size: this.randomBetween(5, 12) });
    }
  }

  say(text: string, x: number, y: number, duration = 1.6, follow?: () => Place): void {
    this.says.push({ text, x, y, t: duration, follow });
  }

  keyDown(code: string): void {
    if (this.held.has(code)) return;
    this.hit.add(code);
    this.held.add(code);
  }

  keyUp(code: string): void {
    this.held.delete(code);
  }

  /** The first finger of those that are down, or where the pointer was last. */
  get pointer(): MiniPointer {
    return this.steering() ?? this.pointers[0];
  }

  pointerDown(x: number, y: number, id = 0): void {
    const pointer = this.pointerOf(id);
    Object.assign(pointer, { id, x, y, touch: ++this.touches, down: true, pressed: true, active: true });
    pointer.steers = this.steersAt(pointer);
  }

  pointerMove(x: number, y: number, id = 0): void {
    Object.assign(this.pointerOf(id), { x, y, active: true });
  }

  pointerUp(id = 0): void {
    const pointer = this.pointerOf(id);
    if (!pointer.down) return;
    pointer.down = false;
    pointer.released = true;
  }

  /** The finger that is down with this id, or one that is free. */
  private pointerOf(id: number): MiniPointer {
    let free: MiniPointer | null = null;
    for (const pointer of this.pointers) {
      if (pointer.down && pointer.id === id) return pointer;
      if (!pointer.down && !pointer.pressed) free ??= pointer;
    }
    if (free) return free;
    const more = restingPointer();
    this.pointers.push(more);
    return more;
  }

  /** Of the fingers that are down the one that came first; a second one takes nothing out of its hand. */
  protected steering(): MiniPointer | null {
    let first: MiniPointer | null = null;
    for (const pointer of this.pointers) {
      if (!pointer.down || !pointer.steers) continue;
      if (!first || pointer.touch < first.touch) first = pointer;
    }
    return first;
  }

  /** Whether a finger that goes down here steers, and doesn't press a button. */
  protected steersAt(_place: Place): boolean {
    return true;
  }

  /** The window lost focus or a menu opened: nothing stays held. */
  letGo(): void {
    this.held.clear();
    this.hit.clear();
    for (const { id } of this.pointers) this.pointerUp(id);
  }

  axisX(): number {
    return Number(this.holds("ArrowRight", "KeyD")) - Number(this.holds("ArrowLeft", "KeyA"));
  }

  axisY(): number {
    return Number(this.holds("ArrowDown", "KeyS")) - Number(this.holds("ArrowUp", "KeyW"));
  }

  protected holds(code: string, other: string): boolean {
    return this.held.has(code) || this.held.has(other);
  }

  protected popBeep(pitch = 1): void {
    this.host.beep({ frequency: 520 * pitch, duration: 0.09, wave: "sine", volume: 0.2, slide: 1.8 });
  }

  protected randomBetween(low: number, high: number): number {
    return low + this.host.random() * (high - low);
  }

  protected pickRandom<T>(list: readonly T[]): T {
    return anyOf(list, this.host.random);
  }

  private moveParts(dt: number): void {
    keepOnly(this.parts, (part) => {
      part.x += part.vx * dt;
      part.y += part.vy * dt;
      if (part.text === undefined) part.vy += GRAVITY * dt;
      part.life -= dt;
      return part.life > 0;
    });
  }
}
