// Plays a rescue level to its end: collects babies until the line is as long as the player wants, then brings it
// home. A player who watches out also jumps over foes that come near.
import type { RescueInput, RescueState, Spot } from "../../../src/engine/modes/rescue/rules/state";
import { RESCUE_STEP } from "../../../src/engine/modes/rescue/rules/state";
import { step } from "../../../src/engine/modes/rescue/rules/step";
import { type JumpMap, type Move, placeOf } from "./jump-map";

const LONGEST_GAME = 600;
/** Seconds until the player reacts to a foe. */
const REACTION = 0.3;
/** Distance in blocks at which the player jumps over a foe, the seconds until he may jump again, and the seconds left
 * when he releases the button. */
const LEAP = { from: 3.2, seconds: 1, release: 0.7 };

export interface LevelReport {
  readonly home: boolean;
  readonly seconds: number;
  readonly deaths: number;
  readonly breaks: number;
  readonly score: number;
}

export function playLevel(state: RescueState, map: JumpMap, longestLine: number, awake = false): LevelReport {
  const player = new Player(state, map, longestLine, awake);
  let deaths = 0;
  let breaks = 0;
  while (!state.over && state.time < LONGEST_GAME) {
    step(state, RESCUE_STEP, player.press());
    for (const { name } of state.events.splice(0)) {
      if (name === "die") deaths++;
      if (name === "break") breaks++;
    }
  }
  return { home: state.clear > 0, seconds: state.time, deaths, breaks, score: state.run.score };
}

class Player {
  private move: Move | null = null;
  private from = "";
  private seenT = 0;
  private leapT = 0;
  private leapX = 0;

  constructor(
    private readonly state: RescueState,
    private readonly map: JumpMap,
    private readonly longestLine: number,
    private readonly awake: boolean,
  ) {}

  press(): RescueInput {
    const { state } = this;
    const { grid, hero } = state;
    if (this.awake) {
      const leap = this.leap();
      if (leap) return leap;
    }
    const keys = this.move?.press(state, this.from);
    if (keys) return keys;
    this.move = null;
    const idle = { x: 0, jump: false, jumpHit: false, downHit: false, throwHit: false };
    if (state.dead > 0 || !hero.grounded) return idle;
    // Moves begin in the middle of a cell, from rest.
    const off = Math.round(hero.x) - hero.x;
    if (Math.abs(off) > 0.06) return { ...idle, x: Math.abs(hero.vx) > 1.5 ? 0 : Math.sign(off) };
    if (Math.abs(hero.vx) > 0.1) return idle;
    this.from = placeOf(grid, hero);
    this.move = this.choose()?.again() ?? null;
    return idle;
  }

  /** Jumps towards the foe. It comes closer meanwhile, so the jump leads over it. */
  private leap(): RescueInput | null {
    const { dead, foes, grid, hero } = this.state;
    if (dead > 0) return null;
    if (this.leapT > 0) {
      this.leapT -= RESCUE_STEP;
      if (hero.grounded && this.leapT < LEAP.seconds - 0.1) this.leapT = 0;
      else
        return {
          x: this.leapX,
          jump: this.leapT > LEAP.release,
          jumpHit: false,
          downHit: false,
          throwHit: false,
        };
    }
    const near = foes.find(({ body, state }) => {
      const dx = grid.distance(hero.x, body.x);
      const comes = body.vx * dx < 0 || hero.vx * dx > 0;
      return (
        state !== "gone" &&
        state !== "stun" &&
        comes &&
        Math.abs(dx) < LEAP.from &&
        Math.abs(body.y - hero.y) < 1
      );
    });
    this.seenT = near ? this.seenT + RESCUE_STEP : 0;
    if (!near || this.seenT < REACTION || !hero.grounded) return null;
    this.move = null;
    this.leapT = LEAP.seconds;
    this.leapX = Math.sign(grid.distance(hero.x, near.body.x)) || 1;
    return { x: this.leapX, jump: true, jumpHit: true, downHit: false, throwHit: false };
  }

  private choose(): Move | undefined {
    const { babies, chain, door, hero } = this.state;
    const free = babies.filter(({ body, state }) => (state === "wait" || state === "loose") && body.grounded);
    const goals: Spot[] = chain.length < this.longestLine ? free.map(({ body }) => body) : [];
    if (goals.length === 0 && chain.length > 0 && door) goals.push(door);
    const paths = goals.map((goal) => this.map.path(hero, goal) ?? []).filter(({ length }) => length > 0);
    return paths.sort((a, b) => a.length - b.length)[0]?.[0];
  }
}
