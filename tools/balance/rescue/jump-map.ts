// Where a hero gets to in a rescue level: all jumps from every place to stand, by the real rules.
import type { LevelDef } from "../../../src/engine/level/level-def";
import {
  type LevelThings,
  makeState,
  RESCUE_STEP,
  type Spot,
} from "../../../src/engine/modes/rescue/rules/state";
import { step } from "../../../src/engine/modes/rescue/rules/step";
import { TileGrid } from "../../../src/engine/modes/rescue/rules/tile-grid";
import { World } from "../../../src/engine/world/world";

/** Seconds: how long jump is held, after what run; a drop through the shelf instead; and when in the air he lets go of the
 * direction. */
const MOVES = [
  { hold: 0, after: 0, drop: false },
  { hold: 0.12, after: 0, drop: false },
  { hold: 0.5, after: 0, drop: false },
  { hold: 0.5, after: 0.15, drop: false },
  { hold: 0, after: 0, drop: true },
] as const;
const LET_GO = [0.2, 0.4, 9] as const;
const LONGEST = 2.2;

const NO_SETTINGS = { catRespawn: 0, timeBonus: 0 };

export class JumpMap {
  private readonly state;
  private readonly ways = new Map<string, Set<string>>();

  constructor(def: LevelDef, wrap: boolean, start: Spot) {
    const grid = new TileGrid(new World(def).blocks, { wrap, width: 0, viewH: 14 });
    const nobody: LevelThings = { babies: [], foes: [], items: [], door: null };
    this.state = makeState(grid, start, nobody, NO_SETTINGS, { lives: 1, score: 0 }, () => 0.5);
    const open = [start];
    for (let from = open.pop(); from; from = open.pop()) {
      const place = this.settle(from);
      if (place === null || this.ways.has(place)) continue;
      const next = this.explore(from);
      this.ways.set(place, new Set(next.keys()));
      open.push(...next.values());
    }
  }

  get places(): number {
    return this.ways.size;
  }

  reaches(from: Spot, to: Spot): boolean {
    const goal = this.settle(to);
    const first = this.settle(from);
    if (first === null || goal === null) return false;
    const seen = new Set([first]);
    for (const place of seen) for (const next of this.ways.get(place) ?? []) seen.add(next);
    return seen.has(goal);
  }

  private get place(): string {
    const { grid, hero } = this.state;
    return `${grid.nearest(Math.round(hero.x), grid.x0 + grid.width / 2)},${Math.round(hero.y)}`;
  }

  /** Puts him there and lets him fall; null where he doesn't live to stand. */
  private settle({ x, y }: Spot): string | null {
    const { state } = this;
    Object.assign(state, { dead: 0, jumpHeld: false });
    Object.assign(state.hero, { x, y, vx: 0, vy: 0, grounded: false, drop: 0 });
    for (let i = 0; i < 300 && !state.hero.grounded && state.dead === 0; i++) this.press({});
    return state.dead === 0 && state.hero.grounded ? this.place : null;
  }

  private press(keys: { x?: number; jump?: boolean; jumpHit?: boolean; downHit?: boolean }): void {
    step(this.state, RESCUE_STEP, {
      x: 0,
      jump: false,
      jumpHit: false,
      downHit: false,
      throwHit: false,
      ...keys,
    });
  }

  private explore(from: Spot): Map<string, Spot> {
    const reached = new Map<string, Spot>();
    for (const x of [-1, 0, 1]) {
      for (const move of MOVES) for (const letGo of LET_GO) this.tryMove(from, x, move, letGo, reached);
    }
    return reached;
  }

  private tryMove(
    from: Spot,
    x: number,
    { after, drop, hold }: (typeof MOVES)[number],
    letGo: number,
    reached: Map<string, Spot>,
  ): void {
    const { state } = this;
    const { hero } = state;
    const home = this.settle(from);
    let air = 0;
    for (let t = 0; t < LONGEST && state.dead === 0; t += RESCUE_STEP) {
      const jump = t >= after && t < after + hold;
      const jumpHit = jump && t < after + RESCUE_STEP;
      this.press({ x: air > letGo ? 0 : x, jump, jumpHit, downHit: drop && t === 0 });
      if (!hero.grounded) air += RESCUE_STEP;
      else if (t > after + 0.05) {
        if (this.place !== home) reached.set(this.place, { x: Math.round(hero.x), y: hero.y });
        if (air > 0.1 || t > 0.5) return;
      }
    }
  }
}
