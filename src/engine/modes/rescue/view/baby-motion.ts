// How a baby moves in the picture beyond what the rules say: it hops along in the chain, a little later than the baby
// before it, and leaps to its place when it joins.
import type { RescueBaby } from "../rules/state";
import type { Stage } from "./stage";

const HOP_HEIGHT = 0.12;
const HOP_RATE = 14;
/** How much later each baby hops than the one before it, in radians. */
const HOP_LAG = 0.8;
/** How fast hops grow to their full height, which takes a tenth of a second. */
const HOP_START = 10;
const LEAP_SECONDS = 0.28;
const LEAP_HEIGHT = 0.5;

export class BabyMotion {
  x: number;
  y: number;
  running = false;
  /** How much of the leap is left, from 1 to 0, and below, where it began, measured from the place in the chain. */
  private leap = 0;
  private fromX = 0;
  private fromY = 0;
  private followed = false;

  constructor(
    private readonly stage: Stage,
    private readonly baby: RescueBaby,
  ) {
    this.x = baby.body.seenX;
    this.y = baby.body.seenY;
  }

  update(dt: number): void {
    const { body, hop, state } = this.baby;
    const follows = state === "follow";
    if (follows && !this.followed) this.startLeap();
    this.followed = follows;
    this.running = follows ? hop > 0 : Math.abs(body.vx) > 0.2;
    this.x = body.seenX;
    this.y = body.seenY;
    if (!follows) return;
    this.y += this.bounce();
    this.leap = Math.max(0, this.leap - dt / LEAP_SECONDS);
    this.x += this.fromX * this.leap;
    this.y += this.fromY * this.leap + LEAP_HEIGHT * Math.sin(this.leap * Math.PI);
  }

  private startLeap(): void {
    const { body } = this.baby;
    this.leap = 1;
    this.fromX = this.stage.state.grid.distance(body.seenX, this.x);
    this.fromY = this.y - body.seenY;
  }

  private bounce(): number {
    const { hop } = this.baby;
    const place = this.stage.state.chain.indexOf(this.baby);
    return Math.abs(Math.sin(HOP_RATE * hop - HOP_LAG * place)) * HOP_HEIGHT * Math.min(1, HOP_START * hop);
  }
}
