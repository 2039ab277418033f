// What the five little games share: clock, hearts, points, speech, particles, keys and pointers. The stage has 1280 x
// 720 units, and y grows downwards. Times are in seconds.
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
  /** The pitch in hertz. */
  readonly frequency: number;
  readonly duration?: number;
  readonly wave?: OscillatorType;
  readonly volume?: number;
  /** The pitch slides to this many times its frequency. 0 means that it stays. */
  readonly slide?: number;
}

/** What a game needs from outside. */
export interface MiniHost {
  sfx(name: string, options?: { pitch?: number; vol?: number }): void;
  beep(tone: Tone): void;
  readonly random: Rng;
  /** Gives the names of all numbered sprites that begin with this prefix. */
  spriteVariants(prefix: string): readonly string[];
  /** Gives the width of a sprite that is drawn with this height. */
  spriteWidth(name: string, height: number): number;
}

export interface MiniParticle {
  x: number;
  y: number;
  vx: number;
  vy: number;
  /** Seconds until the particle is gone. The smaller this is beside `max`, the fainter the particle. */
  life: number;
  readonly max: number;
  readonly color: string;
  /** The radius of a spark, or the height of a text's letters. */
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
  /** Gives the current place of a speaker who moves. */
  readonly follow?: () => Place;
}

/** A finger on the stage, or the mouse. */
export interface MiniPointer extends Place {
  id: number;
  /** Counts all touches of the game, so that the first of several fingers is known. */
  touch: number;
  down: boolean;
  /** True for a finger that steers, false for one that holds a button. The place of its touch decides this. */
  steers: boolean;
  /** True if the finger went down since the last step; below, if it went up. */
  pressed: boolean;
  released: boolean;
  /** True once the pointer was used. */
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
  /** What the player is told after a loss. */
  failText = "";
  readonly held = new Set<string>();
  /** The codes of keys that went down since the last step. */
  readonly hit = new Set<string>();
  /** One record for each finger. Records of fingers that are up are used again. */
  readonly pointers: MiniPointer[] = [restingPointer()];
  private touches = 0;
  readonly parts: MiniParticle[] = [];
  readonly says: MiniSpeech[] = [];
  shake = 0;
  /** Seconds for which the player can't be hurt again after a hit. */
  hurtT = 0;

  /** True when the game itself is about music, so that the level's music must be silent. */
  readonly hasTune: boolean = false;
  /** True when the game has a button for a thumb in the lower right corner. */
  readonly hasThumbButton: boolean = false;
  /** The codes of the keys that the game uses. */
  abstract readonly keys: readonly string[];

  constructor(
    readonly def: MiniGameDef,
    protected readonly host: MiniHost,
  ) {}

  /** Called once, before the first step. */
  abstract start(): void;
  /** Moves the game on. */
  protected abstract step(dt: number): void;

  /** The length of the game in seconds. */
  get limit(): number {
    return this.def.time;
  }

  /** The seconds that are left. */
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
    // A player who lasts until the time is over has won.
    if (this.time >= this.limit) this.finish(false);
    this.hit.clear();
    for (const pointer of this.pointers) {
      pointer.pressed = false;
      pointer.released = false;
    }
  }

  /** Ends the game. */
  finish(failed: boolean, text = ""): void {
    if (this.over) return;
    this.over = true;
    this.failed = failed;
    this.failText = text;
    this.host.sfx(failed ? "death" : "checkpoint");
  }

  /** Takes a heart. `text` is what the player is told if it was the last one. */
  hurt(text: string): void {
    if (this.hurtT > 0 || this.over) return;
    this.hearts--;
    this.hurtT = GRACE;
    this.shake = 0.6;
    this.host.sfx("hurt");
    if (this.hearts <= 0) this.finish(true, text);
  }

  /** Adds points, and lets their number rise from this place. */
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

  /** Shows a balloon at this place, or where `follow` says. */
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

  /** The finger that steers. If there is none, it is the pointer's last place. */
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

  /** Finds the record of the finger with this id, or gives it a free one. */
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

  /** Gives the finger that steers, or null. If there are several, it is the one that came first. */
  protected steering(): MiniPointer | null {
    let first: MiniPointer | null = null;
    for (const pointer of this.pointers) {
      if (!pointer.down || !pointer.steers) continue;
      if (!first || pointer.touch < first.touch) first = pointer;
    }
    return first;
  }

  /** Whether a finger that goes down here steers. Otherwise it holds a button. */
  protected steersAt(_place: Place): boolean {
    return true;
  }

  /** Releases all keys and fingers, since the window has lost the focus or a menu is open. */
  letGo(): void {
    this.held.clear();
    this.hit.clear();
    for (const { id } of this.pointers) this.pointerUp(id);
  }

  /** Gives -1 while the player steers to the left, 1 to the right, and 0 otherwise. */
  axisX(): number {
    return Number(this.holds("ArrowRight", "KeyD")) - Number(this.holds("ArrowLeft", "KeyA"));
  }

  /** Gives -1 while the player steers up, 1 down, and 0 otherwise. */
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
