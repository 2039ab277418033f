// The game of the chase: the hero runs away from the hungry chick, and digs himself into the ground when the chick
// pecks.
import { clamp } from "../../../../core/maths";
import { MiniGame, type Place } from "../mini-game";

export const ESCAPE_GROUND_Y = 610;
export const DIG_BUTTON = { x: 1170, y: 620, radius: 72 } as const;

const REACH = 115;
const SAFE_DEPTH = 0.6;
/** A breath up to this is short, and shown in red. */
export const SHORT_BREATH = 0.25;
const WINDS_UP_WITHIN = 120;
const PECK_TIME = 0.25;

type ChaserState = "chase" | "wind" | "peck" | "confused";

export class EscapeGame extends MiniGame {
  readonly keys = ["ArrowLeft", "ArrowRight", "ArrowDown", "KeyA", "KeyD", "KeyS", "Space"];
  override readonly hasThumbButton = true;
  /** The hero's place and direction. `dig` is how deep he is in the ground, and `breath` how much air he has left,
   * both from 0 to 1. */
  mx = 300;
  dir: 1 | -1 = -1;
  dig = 0;
  breath = 1;
  /** True once the hero has run out of breath, until the player lets go or the breath is no longer short. */
  private gasps = false;
  /** The chick's place, state, and seconds until the next state. */
  jx = 1100;
  jState: ChaserState = "chase";
  jT = 0;
  hop = 0;
  /** Seconds until the chick may peck again. */
  cool = 1.5;
  /** The part of the current second that has passed. Each whole second gives a point. */
  private sec = 0;
  private readonly atChick = (): Place => ({ x: this.jx, y: 380 });

  start(): void {
    this.say("Ahhh, que fome!!! VEM VEM VEM!", this.jx, 380, 2.2, this.atChick);
  }

  digging(): boolean {
    return this.held.has("Space") || this.holds("ArrowDown", "KeyS") || this.pressesButton();
  }

  protected step(dt: number): void {
    this.crawl(dt);
    this.sec += dt;
    if (this.sec >= 1) {
      this.sec--;
      this.score++;
    }
    this.hunt(dt);
    if (this.host.random() < 0.05 * dt && this.dig < 0.1) {
      this.say("Tô nem aí pra vocês!", this.mx, 440, 1.4, () => ({ x: this.mx, y: 440 }));
    }
  }

  /** Whether a finger holds the button for digging, while another one may steer. */
  private pressesButton(): boolean {
    for (const { down, steers } of this.pointers) if (down && !steers) return true;
    return false;
  }

  protected override steersAt({ x, y }: Place): boolean {
    return x <= 1060 || y <= 520;
  }

  private crawl(dt: number): void {
    const ax = this.axisX() || this.towardPointer();
    const asked = this.digging();
    if (this.breath <= 0.05) this.gasps = true;
    else if (!asked || this.breath > SHORT_BREATH) this.gasps = false;
    const digs = asked && !this.gasps;
    this.dig += (Number(digs) - this.dig) * Math.min(1, 14 * dt);
    this.mx = clamp(this.mx + ax * 330 * (1 - 0.85 * this.dig) * dt, 70, 1210);
    if (ax !== 0) this.dir = ax > 0 ? 1 : -1;
    this.breath = clamp(this.breath + (digs ? -0.55 : 0.22) * dt, 0, 1);
  }

  private towardPointer(): number {
    const away = (this.steering()?.x ?? this.mx) - this.mx;
    return Math.abs(away) > 20 ? Math.sign(away) : 0;
  }

  private hunt(dt: number): void {
    const away = this.mx - this.jx;
    this.jT -= dt;
    this.cool -= dt;
    this.hop += (this.jState === "chase" ? 9 : 3) * dt;
    if (this.jState === "chase") {
      this.jx += Math.sign(away) * Math.min(Math.abs(away), (170 + 5 * this.time) * dt);
      if (Math.abs(away) < WINDS_UP_WITHIN && this.cool <= 0) {
        this.enter("wind", Math.max(0.28, 0.5 - 0.006 * this.time));
      }
    } else if (this.jT <= 0) {
      this.nextState();
    }
  }

  private nextState(): void {
    if (this.jState === "wind") {
      this.enter("peck", PECK_TIME);
      this.peck();
    } else if (this.jState === "peck") {
      if (this.inReach()) {
        this.enter("chase", 0);
      } else {
        this.enter("confused", this.randomBetween(0.7, 1.1));
        this.say(this.host.random() < 0.5 ? "Ué? Cadê?" : "Volta aqui!", this.jx, 380, 1, this.atChick);
      }
      this.cool = this.randomBetween(0.5, 1.1);
    } else {
      this.enter("chase", 0);
    }
  }

  private enter(state: ChaserState, seconds: number): void {
    this.jState = state;
    this.jT = seconds;
  }

  private inReach(): boolean {
    return Math.abs(this.mx - this.jx) < REACH && this.dig < SAFE_DEPTH;
  }

  private peck(): void {
    if (this.inReach()) {
      this.hurt("O João te pegou!");
      this.say("Nhac!", this.jx, 380, 1, this.atChick);
      this.burst(this.mx, 550, "#ff8fa0", 12);
    } else {
      this.gain(5, this.jx, 390, "#9df59d");
      this.burst(this.jx + Math.sign(this.mx - this.jx) * 60, ESCAPE_GROUND_Y, "#8a4f2a", 8, 180);
    }
  }
}
