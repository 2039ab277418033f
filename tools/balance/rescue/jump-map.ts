// Finds out where a hero can go in a rescue level, and how: it tries all jumps from every place to stand, by the real
// rules.
import {
  type LevelThings,
  makeState,
  RESCUE_STEP,
  type RescueInput,
  type RescueState,
  type Spot,
} from "../../../src/engine/modes/rescue/rules/state";
import { step } from "../../../src/engine/modes/rescue/rules/step";
import type { TileGrid } from "../../../src/engine/modes/rescue/rules/tile-grid";

/** The moves to try: seconds for which the jump is held, and those of the run before it, or a drop through the
 * shelf. */
const MOVES = [
  { hold: 0, after: 0, drop: false },
  { hold: 0.12, after: 0, drop: false },
  { hold: 0.5, after: 0, drop: false },
  { hold: 0.5, after: 0.15, drop: false },
  { hold: 0, after: 0, drop: true },
] as const;
/** Seconds after which the player releases the direction in the air. */
const LET_GO = [0.2, 0.4, 9] as const;
const LONGEST = 2.2;

const IDLE: Readonly<RescueInput> = { x: 0, jump: false, jumpHit: false, downHit: false, throwHit: false };

/** One move from one place: what the player presses in each step until he stands at another place. */
export class Move {
  private t = 0;
  private air = 0;

  constructor(
    private readonly x: number,
    private readonly kind: (typeof MOVES)[number],
    private readonly letGo: number,
  ) {}

  again(): Move {
    return new Move(this.x, this.kind, this.letGo);
  }

  /** The input for the next step; null when the move is over. */
  press({ dead, grid, hero }: RescueState, from: string): RescueInput | null {
    const { air, kind, letGo, t } = this;
    const { after, drop, hold } = kind;
    if (dead > 0 || t >= LONGEST) return null;
    if (hero.grounded && t > after + 0.05 && (air > 0.1 || t > 0.5 || placeOf(grid, hero) !== from))
      return null;
    const jump = t >= after && t < after + hold;
    this.t += RESCUE_STEP;
    if (!hero.grounded) this.air += RESCUE_STEP;
    const jumpHit = jump && t < after + RESCUE_STEP;
    return { x: air > letGo ? 0 : this.x, jump, jumpHit, downHit: drop && t === 0, throwHit: false };
  }
}

/** The name of the cell on which somebody stands. */
export function placeOf(grid: TileGrid, { x, y }: Spot): string {
  return `${grid.nearest(Math.round(x), grid.x0 + grid.width / 2)},${Math.round(y)}`;
}

interface Way {
  readonly to: Spot;
  readonly move: Move;
}

export class JumpMap {
  private readonly state: RescueState;
  private readonly ways = new Map<string, Map<string, Way>>();

  constructor(grid: TileGrid, start: Spot) {
    const nobody: LevelThings = { babies: [], foes: [], items: [], door: null };
    const settings = { catRespawn: 0, timeBonus: 0 };
    this.state = makeState(grid, start, nobody, settings, { lives: 1, score: 0 }, () => 0.5);
    const open = [start];
    for (let from = open.pop(); from; from = open.pop()) {
      const place = this.settle(from);
      if (place === null || this.ways.has(place)) continue;
      const next = this.explore(from, place);
      this.ways.set(place, next);
      for (const { to } of next.values()) open.push(to);
    }
  }

  /** The shortest row of moves from one place to another; null when there is none. */
  path(from: Spot, to: Spot): Move[] | null {
    const first = this.settle(from);
    const goal = this.settle(to);
    if (first === null || goal === null) return null;
    const paths = new Map<string, Move[]>([[first, []]]);
    for (const [place, moves] of paths) {
      if (place === goal) return moves;
      for (const [next, { move }] of this.ways.get(place) ?? []) {
        if (!paths.has(next)) paths.set(next, [...moves, move]);
      }
    }
    return null;
  }

  /** Puts the hero at a place and lets him fall. The name of the cell where he lands; null when he dies. */
  private settle({ x, y }: Spot): string | null {
    const { state } = this;
    Object.assign(state, { dead: 0, jumpHeld: false });
    Object.assign(state.hero, { x, y, vx: 0, vy: 0, grounded: false, drop: 0 });
    for (let i = 0; i < 300 && !state.hero.grounded && state.dead === 0; i++) step(state, RESCUE_STEP, IDLE);
    return state.dead === 0 && state.hero.grounded ? placeOf(state.grid, state.hero) : null;
  }

  private explore(from: Spot, place: string): Map<string, Way> {
    const { state } = this;
    const reached = new Map<string, Way>();
    for (const kind of MOVES) {
      for (const x of [-1, 0, 1]) {
        for (const letGo of LET_GO) {
          this.settle(from);
          const move = new Move(x, kind, letGo);
          for (let keys = move.press(state, place); keys; keys = move.press(state, place)) {
            step(state, RESCUE_STEP, keys);
          }
          const { dead, grid, hero } = state;
          const there = placeOf(grid, hero);
          if (dead > 0 || !hero.grounded || there === place || reached.has(there)) continue;
          reached.set(there, { to: { x: Math.round(hero.x), y: hero.y }, move: move.again() });
        }
      }
    }
    return reached;
  }
}
