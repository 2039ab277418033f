// The game in the sea: the hero hangs on a hook, collects bubbles and litter, and avoids the fish.
import { keepOnly } from "../../../../core/keep-only";
import { clamp } from "../../../../core/maths";
import { MINIGAME_WIDTH, MiniGame } from "../mini-game";

type HookKind = "fish" | "bubble" | "trash";

export interface HookThing {
  readonly kind: HookKind;
  /** The name of its sprite. It is empty for a bubble. */
  readonly key: string;
  x: number;
  y: number;
  readonly vx: number;
  readonly vy: number;
  /** The distance at which the thing is caught. It is also the radius of a bubble. */
  readonly r: number;
  readonly h: number;
  /** Seconds for the swaying movement. */
  ph: number;
}

const TRASH = ["lixo_2", "lixo_4", "lixo_5", "lixo_6", "lixo_7"] as const;
const BITTEN = "Os peixes te morderam!";
/** The hero catches things at the hook, which is this far below the end of the line. */
const SHANK = 70;
const REACH = 42;
/** A hook that is nearer than this to a side of the stage would meet the fish from there as soon as they are seen. They
 * come from the other side then. */
const FROM_SIDE = 300;
/** A balloon for a higher speaker would lie on the line with hearts, points and clock. */
const HIGHEST_SPEAKER = 150;

export class HookGame extends MiniGame {
  readonly keys = ["ArrowLeft", "ArrowRight", "ArrowUp", "ArrowDown", "KeyA", "KeyD", "KeyW", "KeyS"];
  /** The place of the line's end. */
  x = 640;
  y = 360;
  vx = 0;
  readonly things: HookThing[] = [];
  private nextFish = 1;
  private nextBubble = 0.3;
  private nextTrash = 3;
  private readonly fish = this.host.spriteVariants("peixe");

  start(): void {
    this.say("O que é isso?", this.x, this.y - 40, 2, () => ({ x: this.x, y: this.y - 40 }));
  }

  protected step(dt: number): void {
    this.steer(dt);
    this.release(dt, this.time / this.limit);
    keepOnly(this.things, (thing) => this.drift(thing, dt));
  }

  private steer(dt: number): void {
    const finger = this.steering();
    // The hook stays above the finger, which would hide it otherwise.
    const ax = finger ? clamp((finger.x - this.x) / 80, -1, 1) : this.axisX();
    const ay = finger ? clamp((finger.y - 60 - this.y) / 80, -1, 1) : this.axisY();
    this.vx += (360 * ax - this.vx) * Math.min(1, 5 * dt);
    this.x = clamp(this.x + this.vx * dt, 80, 1200);
    this.y = clamp(this.y + 260 * ay * dt, 170, 570);
  }

  /** Adds new things. `progress` is the share of the time that is over: fish come faster and faster. */
  private release(dt: number, progress: number): void {
    this.nextFish -= dt;
    if (this.nextFish <= 0) {
      this.nextFish = this.randomBetween(0.9, 1.6) * (1 - 0.45 * progress);
      this.addFish(1 + 0.6 * progress);
    }
    this.nextBubble -= dt;
    if (this.nextBubble <= 0) {
      this.nextBubble = this.randomBetween(0.25, 0.6);
      const r = this.randomBetween(10, 20);
      this.add("bubble", "", this.randomBetween(60, 1220), 740, 0, -this.randomBetween(90, 150), r, 2 * r);
    }
    this.nextTrash -= dt;
    if (this.nextTrash <= 0) {
      this.nextTrash = this.randomBetween(2.5, 4.5);
      const x = this.randomBetween(100, 1180);
      this.add("trash", this.pickRandom(TRASH), x, -60, 0, this.randomBetween(50, 80), 50, 95);
    }
  }

  private addFish(pace: number): void {
    const middle = MINIGAME_WIDTH / 2;
    const aside = Math.abs(this.x - middle) > middle - FROM_SIDE;
    const toRight = aside ? this.x > middle : this.host.random() < 0.5;
    const speed = this.randomBetween(170, 260) * pace * (toRight ? 1 : -1);
    const key = this.fish.length > 0 ? this.pickRandom(this.fish) : "";
    this.add("fish", key, toRight ? -90 : 1370, this.randomBetween(170, 630), speed, 0, 46, 100);
  }

  private add(
    kind: HookKind,
    key: string,
    x: number,
    y: number,
    vx: number,
    vy: number,
    r: number,
    h: number,
  ): void {
    this.things.push({ kind, key, x, y, vx, vy, r, h, ph: this.randomBetween(0, 6) });
  }

  /** Moves a thing. Gives false when it is caught or has left the stage. */
  private drift(thing: HookThing, dt: number): boolean {
    thing.ph += dt;
    const swayX = thing.kind === "bubble" ? Math.sin(3 * thing.ph) * 30 : 0;
    const swayY = thing.kind === "fish" ? Math.sin(2.5 * thing.ph) * 40 : 0;
    thing.x += (thing.vx + swayX) * dt;
    thing.y += (thing.vy + swayY) * dt;
    if (Math.hypot(thing.x - this.x, thing.y - this.y - SHANK) < thing.r + REACH) {
      this.catchThing(thing);
      return false;
    }
    return thing.x > -200 && thing.x < 1480 && thing.y > -120 && thing.y < 840;
  }

  private catchThing({ kind, x, y }: HookThing): void {
    const speaker = Math.max(HIGHEST_SPEAKER, y - 50);
    if (kind === "fish") {
      this.hurt(BITTEN);
      this.say("Só pode ser armadilha!", x, speaker, 1.2);
      this.burst(this.x, this.y + SHANK, "#ff8fa0");
    } else if (kind === "bubble") {
      this.popBeep(1.3 + 0.5 * this.host.random());
      this.gain(1, x, y, "#a8e6ff");
    } else {
      this.host.sfx("crystal");
      this.gain(3, x, y, "#9df59d");
      this.say("Mar limpo!", x, speaker, 1);
    }
  }
}
