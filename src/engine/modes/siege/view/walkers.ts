// The little figures that stand at the ends of the roads. Each one keeps its road end as the player has last seen it,
// since the rules may already know of later moves.
import type { DominoSiegeBattle } from "../rules/battle";
import type { SiegeEnd } from "../rules/events";
import { BOSS, PLAYER } from "../rules/field";
import { walkerSpot } from "./layout";

const SIEGE_WALKER_SHEETS = ["rat_cavaleiro", "rat_arqueiro", "rat_mago"];
const SPEED = 70;
const DOWN = 0;
const UP = 1;
const LEFT = 2;
const RIGHT = 3;

/** Places are in logical pixels. The figure walks from `x`, `y` to `tx`, `ty`. */
export interface SiegeWalker {
  x: number;
  y: number;
  tx: number;
  ty: number;
  moving: boolean;
  readonly sheet: string;
  /** The row of the sheet, which depends on the direction in which the figure looks. */
  row: number;
  readonly end: SiegeEnd;
}

export class Walkers {
  /** All figures, sorted from back to front. */
  readonly list: SiegeWalker[] = [];

  /** Gives each road end its figure and sends it there. A new figure comes from the start of the road. With `reset`,
   * all figures are new and stand at their ends at once. */
  sync(battle: DominoSiegeBattle, reset = false): void {
    if (reset) this.list.length = 0;
    for (const end of battle.ends) {
      const walker = this.of(end.id) ?? this.enlist(battle, end, reset);
      Object.assign(walker.end, end);
      const { x, y } = walkerSpot(battle.spec.mode, end.c, end.r);
      walker.tx = x;
      walker.ty = y;
    }
  }

  /** Shows a road end that was blocked or cursed. */
  show(end: Readonly<SiegeEnd>): void {
    Object.assign(this.of(end.id)?.end ?? {}, end);
  }

  update(dt: number): void {
    for (const walker of this.list) {
      const dx = walker.tx - walker.x;
      const dy = walker.ty - walker.y;
      const left = Math.hypot(dx, dy);
      walker.moving = left > 0.5;
      if (left === 0) continue;
      const share = Math.min(1, (SPEED * dt) / left);
      walker.x += dx * share;
      walker.y += dy * share;
      if (!walker.moving) continue;
      if (Math.abs(dx) > Math.abs(dy)) walker.row = dx > 0 ? RIGHT : LEFT;
      else walker.row = dy > 0 ? DOWN : UP;
    }
    this.list.sort(backToFront);
  }

  /** Whether a figure stands on this cell, or is on its way there. */
  isOn(column: number, row: number): boolean {
    for (const { end } of this.list) if (end.c === column && end.r === row) return true;
    return false;
  }

  private of(end: number): SiegeWalker | undefined {
    return this.list.find((walker) => walker.end.id === end);
  }

  private enlist({ spec }: DominoSiegeBattle, end: SiegeEnd, reset: boolean): SiegeWalker {
    const [c, r] = reset ? [end.c, end.r] : spec.start[end.owner];
    const { x, y } = walkerSpot(spec.mode, c, r);
    const rats = this.list.filter((walker) => walker.end.owner === PLAYER).length;
    const cat = spec.boss.id === "esqueleto" ? "min_gato_esqueleto" : "min_gato_vira_lata";
    const walker: SiegeWalker = {
      x,
      y,
      tx: x,
      ty: y,
      moving: false,
      sheet: end.owner === BOSS ? cat : SIEGE_WALKER_SHEETS[rats % SIEGE_WALKER_SHEETS.length],
      row: end.owner === BOSS ? DOWN : UP,
      end: { ...end },
    };
    this.list.push(walker);
    return walker;
  }
}

const backToFront = (a: SiegeWalker, b: SiegeWalker) => a.y - b.y;
