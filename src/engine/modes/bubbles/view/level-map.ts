// The endless map: the places of its levels, how it moves, and which level is under a finger. Lengths are in map
// units, which are as large as the field's.
import { clamp } from "../../../core/maths";
import type { Point } from "../rules/field";
import { type BubbleState, isOpen } from "../rules/state";

export const BUBBLE_MAP_STEP = 46;
const ANCHOR = 0.58;
/** How many locked levels the map shows. */
const AHEAD = 6;
const REACH = 20;
/** After a flick the map moves on by itself. This share of its speed is left after a second. */
const COASTING = 0.02;
/** How fast the view follows a level that was chosen by keys. */
const FOLLOW = 12;

export class LevelMap {
  /** The level at the height `ANCHOR` of the window. Between two levels it is a fraction. */
  mapY = 1;
  width = 0;
  height = 0;
  /** The level that the player chose by keys, or null. */
  chosen: number | null = null;
  /** How fast the map moves, in levels a second. */
  private mapVel = 0;
  private dragged = false;

  constructor(private readonly state: BubbleState) {}

  get maxMap(): number {
    return Math.max(this.state.unlocked, this.state.level) + AHEAD;
  }

  /** Shows this level, and ends every movement. */
  open(level: number): void {
    this.mapY = clamp(level, 1, this.maxMap);
    this.mapVel = 0;
    this.chosen = null;
    this.dragged = false;
  }

  nodeX(level: number): number {
    return this.width / 2 + Math.sin(0.95 * level) * Math.min(52, 0.3 * this.width);
  }

  nodeY(level: number): number {
    return ANCHOR * this.height - (level - this.mapY) * BUBBLE_MAP_STEP;
  }

  /** The lowest level that can be visible. */
  get first(): number {
    return Math.max(1, Math.floor(this.mapY - 12));
  }

  get last(): number {
    return Math.min(this.maxMap + 2, Math.ceil(this.mapY + this.height / BUBBLE_MAP_STEP) + 1);
  }

  /** Stops the map, since a finger holds it. */
  hold(): void {
    this.dragged = true;
    this.mapVel = 0;
    this.chosen = null;
  }

  /** Moves the map with the finger. Afterwards the map keeps this speed for a while. */
  drag(distance: number): void {
    const levels = distance / BUBBLE_MAP_STEP;
    this.mapY = clamp(this.mapY + levels, 1, this.maxMap);
    this.mapVel = 30 * levels;
  }

  /** Ends the drag. With `still`, the map stops at once. */
  letGo(still: boolean): void {
    this.dragged = false;
    if (still) this.mapVel = 0;
  }

  update(dt: number): void {
    if (this.dragged) return;
    if (this.chosen !== null) this.mapY += (this.chosen - this.mapY) * (1 - Math.exp(-FOLLOW * dt));
    this.mapY = clamp(this.mapY + this.mapVel * dt, 1, this.maxMap);
    this.mapVel *= COASTING ** dt;
  }

  /** Chooses the next open level up or down, for players with keys. */
  choose(step: number): void {
    if (step === 0) return;
    const from = this.chosen ?? this.state.unlocked;
    const next = clamp(from + step, 1, this.maxMap);
    if (!isOpen(this.state, next)) return;
    this.mapVel = 0;
    this.chosen = next;
  }

  /** Gives the level under this place, or null. */
  hit({ x, y }: Point): number | null {
    for (let level = this.first; level <= this.last; level++) {
      if (Math.hypot(this.nodeX(level) - x, this.nodeY(level) - y) <= REACH) return level;
    }
    return null;
  }
}
