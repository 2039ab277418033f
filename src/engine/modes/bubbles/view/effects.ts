// Keeps the effects over the field that last for a moment: bursting and falling bubbles, sparks, texts and shaking.
import { keepOnly } from "../../../core/keep-only";
import { translate } from "../../../texts/translate";
import { BUBBLE_COLORS } from "../rules/animals";
import { type BubbleEvent, type BubbleShotResult, MOUSE_POINTS } from "../rules/board";
import { type Bubble, FIELD_HEIGHT, FIELD_WIDTH, type Point, ROW_STEP } from "../rules/field";
import type { Brush } from "./brush";
import { ratPicture } from "./pictures";

const GREY = "#b9b9c8";
const BLAST = 39.6;
const POP_SECONDS = 0.2;
const RING_SECONDS = 0.35;
const HOP_SECONDS = 1.1;
/** The bubbles of one shot burst one after the other, with this many seconds between them. */
const POP_GAP = 0.025;
const BIG_CATCH = 8;
/** Rising texts lie over the animals, so they are at least this much larger than the smallest text. */
const CLEAR = 1.35;
/** The height of a large text's line. */
const LINE = 11;

/** The speed at which bubbles begin to fall: sideways to either side, and a little up. */
interface FallPace {
  readonly apart: number;
  readonly up: number;
  readonly more: number;
}
const LANDING: FallPace = { apart: 40, up: 30, more: 30 };
export const CLEARING: FallPace = { apart: 30, up: 20, more: 0 };

interface Part extends Body {
  life: number;
  readonly max: number;
  readonly c: string;
  readonly sz: number;
}

interface Body {
  x: number;
  y: number;
  vx: number;
  vy: number;
}

interface Fall extends Body {
  readonly b: Bubble;
}

interface Timed extends Point {
  /** Seconds since the effect has begun. It is negative before that. */
  t: number;
}

interface Pop extends Timed {
  readonly b: Bubble;
}

interface Hop extends Timed {
  readonly k: number;
}

interface Float extends Timed {
  readonly text: string;
  readonly color: string;
  readonly big: boolean;
}

export class BubbleEffects {
  /** For how many more seconds the field shakes. */
  shakeT = 0;
  /** How far the barrel is pushed back: 1 right after a shot, and then less and less. */
  recoil = 0;
  /** How far above its place the field hangs while a new row slides in. */
  rowAnim = 0;

  private readonly parts: Part[] = [];
  private readonly falls: Fall[] = [];
  private readonly pops: Pop[] = [];
  private readonly hops: Hop[] = [];
  private readonly floats: Float[] = [];
  private readonly rings: Timed[] = [];
  private readonly stillness = window.matchMedia("(prefers-reduced-motion: reduce)");
  private dt = 0;

  /** True if the player's device asks for less motion. */
  get calm(): boolean {
    return this.stillness.matches;
  }

  clear(): void {
    for (const list of [this.parts, this.falls, this.pops, this.hops, this.floats, this.rings]) {
      list.length = 0;
    }
    this.shakeT = this.recoil = this.rowAnim = 0;
  }

  update(dt: number): void {
    this.dt = dt;
    this.shakeT = Math.max(0, this.shakeT - dt);
    this.recoil = Math.max(0, this.recoil - 5 * dt);
    this.rowAnim = Math.max(0, this.rowAnim - 70 * dt);
    keepOnly(this.parts, this.movePart);
    keepOnly(this.falls, this.moveFall);
    keepOnly(this.pops, this.agePop);
    keepOnly(this.hops, this.ageHop);
    keepOnly(this.rings, this.ageRing);
    keepOnly(this.floats, this.rise);
  }

  shake(seconds: number): void {
    if (!this.calm) this.shakeT = Math.max(this.shakeT, seconds);
  }

  burst(x: number, y: number, colour: string, count: number, speed: number): void {
    for (let i = 0; i < count; i++) {
      const way = 2 * Math.PI * Math.random();
      const pace = speed * (0.4 + 0.8 * Math.random());
      this.parts.push({
        x,
        y,
        vx: pace * Math.cos(way),
        vy: pace * Math.sin(way) - 15,
        life: 0.45 + 0.3 * Math.random(),
        max: 0.75,
        c: colour,
        sz: Math.random() < 0.3 ? 2 : 1,
      });
    }
  }

  /** Lets a text rise. A large text must be readable, so it begins below others that it would cover. */
  float(x: number, y: number, text: string, color: string, big = false): void {
    let free = y;
    while (big && this.floats.some((other) => other.big && Math.abs(other.y - free) < LINE)) free++;
    this.floats.push({ x, y: free, text, color, big, t: 0 });
  }

  /** Shows everything that a shot has done. */
  land({ x, y, events, score, fallScore, popped, dropped, rowAdded }: BubbleShotResult): void {
    this.showEvents(events, LANDING);
    for (const event of events) {
      if (event.type === "free") this.float(event.x, event.y - 8, `+${MOUSE_POINTS}`, "#fff3a0", true);
    }
    if (score > fallScore) this.float(x, y - 6, `+${score - fallScore}`, "#ffffff");
    if (dropped > 0) {
      const text = `${translate("Queda")} +${fallScore}`;
      this.float(FIELD_WIDTH / 2, Math.max(30, y - 40), text, "#7ff0ff", true);
    }
    if (popped + dropped >= BIG_CATCH) this.shake(0.25);
    if (!rowAdded) return;
    this.rowAnim = ROW_STEP;
    this.shake(0.15);
  }

  showEvents(events: readonly BubbleEvent[], { apart, up, more }: FallPace): void {
    let gone = 0;
    for (const { type, x, y, b } of events) {
      if (type === "drop") {
        const vx = apart * (Math.random() - 0.5);
        this.falls.push({ b, x, y, vx, vy: -up - more * Math.random() });
      } else if (type === "crack") {
        this.burst(x, y, "#d8f4ff", 9, 60);
      } else if (type === "free") {
        this.hops.push({ k: b.k, x, y, t: 0 });
      } else {
        gone++;
        this.pops.push({ b, x, y, t: -POP_GAP * gone });
        this.burst(x, y, BUBBLE_COLORS[b.k] ?? GREY, type === "stone" ? 8 : 6, 55);
      }
      if (type !== "bomb") continue;
      this.rings.push({ x, y, t: 0 });
      this.shake(0.35);
    }
  }

  /** Draws bubbles that burst or fall. */
  drawBubbles(brush: Brush): void {
    for (const { b, x, y, t } of this.pops) {
      const part = Math.max(0, t / POP_SECONDS);
      brush.sprite(b, x, y - this.rowAnim, 1 + 0.5 * part, 1 - part);
    }
    for (const { b, x, y } of this.falls) brush.sprite(b, x, y);
  }

  drawRings({ context }: Brush): void {
    context.lineWidth = 2;
    context.strokeStyle = "#ffdc5a";
    for (const { x, y, t } of this.rings) {
      const part = t / RING_SECONDS;
      context.globalAlpha = 1 - part;
      context.beginPath();
      context.arc(x, y, BLAST * (0.3 + 0.9 * part), 0, 2 * Math.PI);
      context.stroke();
    }
    context.globalAlpha = 1;
  }

  /** Draws freed mice, sparks and texts, over everything else. */
  drawFlying(brush: Brush): void {
    const { context } = brush;
    for (const { k, x, y, t } of this.hops) {
      const part = t / HOP_SECONDS;
      context.globalAlpha = Math.min(1, 2.2 - 2 * part);
      brush.picture(ratPicture(k), x + 14 * part, y - 26 * Math.sin(Math.PI * part) + 40 * part * part);
    }
    for (const { x, y, life, max, c, sz } of this.parts) {
      context.globalAlpha = Math.min(1, Math.max(0, (1.5 * life) / max));
      brush.rect(c, Math.round(x), Math.round(y), sz, sz);
    }
    context.globalAlpha = 1;
    this.drawFloats(brush);
  }

  drawFloats(brush: Brush): void {
    const least = CLEAR * brush.leastText;
    for (const { x, y, text, color, big } of this.floats)
      brush.text(text, x, y, Math.max(least, big ? 8 : 6), color, true);
  }

  // Each of these functions moves one effect, and gives false when it is over. They are made only once, since they
  // run in every frame.

  private readonly movePart = (part: Part): boolean => {
    this.move(part, 160);
    part.life -= this.dt;
    return part.life > 0;
  };

  private readonly moveFall = (fall: Fall): boolean => {
    this.move(fall, 420);
    return fall.y < FIELD_HEIGHT + 20;
  };

  private readonly agePop = (pop: Pop): boolean => this.age(pop) < POP_SECONDS;
  private readonly ageHop = (hop: Hop): boolean => this.age(hop) < HOP_SECONDS;
  private readonly ageRing = (ring: Timed): boolean => this.age(ring) < RING_SECONDS;

  private readonly rise = (float: Float & { y: number }): boolean => {
    float.y -= (float.big ? 16 : 28) * this.dt;
    return this.age(float) < (float.big ? 1.3 : 0.7);
  };

  private age(item: Timed): number {
    item.t += this.dt;
    return item.t;
  }

  private move(body: Body, gravity: number): void {
    body.vy += gravity * this.dt;
    body.x += body.vx * this.dt;
    body.y += body.vy * this.dt;
  }
}
