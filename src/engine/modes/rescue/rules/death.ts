// How the hero dies, and how his next life begins.
import { breakChain } from "./chain";
import { BEGUN, type RescueState, tell } from "./state";

const SAFE_SECONDS = 2;

/** Lets the hero die. Nothing happens to one who is dead already, has just come back, or has brought all babies
 * home. */
export function die(state: RescueState): void {
  if (state.dead > 0 || state.invuln > 0 || state.clear > 0) return;
  state.dead = BEGUN;
  breakChain(state, 0, true);
  const { holding } = state;
  if (holding) {
    holding.state = "gone";
    holding.t = 0;
    state.holding = null;
  }
  tell(state, "die");
}

export function respawn(state: RescueState): void {
  const { grid, hero, run, start } = state;
  run.lives--;
  if (run.lives <= 0) {
    state.over = true;
    tell(state, "gameOver", run.score);
    run.lives = -1;
    run.score = 0;
    return;
  }
  state.dead = 0;
  state.invuln = SAFE_SECONDS;
  state.trail.clear();
  hero.x = grid.nearest(start.x, hero.x);
  hero.y = start.y;
  hero.vx = hero.vy = 0;
}
