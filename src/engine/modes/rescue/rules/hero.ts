// How the hero walks, jumps and falls.
import { clamp } from "../../../core/maths";
import { dropThrough, fall, move, onShelf, RESCUE_PHYSICS } from "./body";
import { die, respawn } from "./death";
import { throwItem } from "./items";
import { type RescueInput, type RescueState, tell } from "./state";
import { TILE } from "./tile-grid";

/** Seconds for which a dead hero hangs in the air. Then he falls, and then he comes back. */
const HANG_SECONDS = 0.35;
const DEAD_SECONDS = 1.8;

export function stepHero(state: RescueState, dt: number, input: Readonly<RescueInput>): void {
  const { grid, hero } = state;
  if (state.dead > 0) {
    stepDead(state, dt);
    return;
  }
  state.invuln = Math.max(0, state.invuln - dt);
  walk(state, dt, input.x);
  jump(state, input);
  if (input.downHit && onShelf(grid, hero)) dropThrough(hero);
  fall(hero, state.jumpHeld ? RESCUE_PHYSICS.gUp : RESCUE_PHYSICS.gDown, dt);
  const stood = hero.grounded;
  move(grid, hero, dt);
  if (hero.grounded && !stood) tell(state, "land");
  // Spikes don't stop the hero, so they count when they are in the cell where he is.
  const hurt = grid.cell(Math.round(hero.x), Math.round(hero.y + 0.3)) === TILE.hazard;
  if (hurt || hero.y < grid.abyss) die(state);
  if (input.throwHit) throwItem(state);
}

function walk(state: RescueState, dt: number, x: number): void {
  const { hero } = state;
  const { accA, accG, walk: speed } = RESCUE_PHYSICS;
  const most = (hero.grounded ? accG : accA) * dt;
  hero.vx += clamp(x * speed - hero.vx, -most, most);
  if (x !== 0) state.face = x;
}

function jump(state: RescueState, input: Readonly<RescueInput>): void {
  const { hero } = state;
  if (input.jumpHit && hero.grounded) {
    hero.vy = RESCUE_PHYSICS.jump;
    state.jumpHeld = true;
    tell(state, "jump");
  }
  if (!state.jumpHeld) return;
  if (!input.jump) hero.vy = Math.min(hero.vy, RESCUE_PHYSICS.cut);
  state.jumpHeld = input.jump && hero.vy > 0;
}

function stepDead(state: RescueState, dt: number): void {
  const { hero } = state;
  state.dead += dt;
  hero.vx = 0;
  if (state.dead < HANG_SECONDS) hero.vy = 0;
  else {
    fall(hero, 0.5 * RESCUE_PHYSICS.gDown, dt);
    hero.y += hero.vy * dt;
  }
  if (state.dead > DEAD_SECONDS) respawn(state);
}
