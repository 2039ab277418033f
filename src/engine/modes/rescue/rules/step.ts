// One step of the rescue game, in the order in which things happen.
import { stepBabies } from "./babies";
import { rememberPlaces } from "./between-steps";
import { move, RESCUE_PHYSICS } from "./body";
import { stepBubbles, stepFoes } from "./foes";
import { stepHero } from "./hero";
import { stepItems } from "./items";
import { BEGUN, type RescueInput, type RescueState, tell } from "./state";

const CELEBRATION = 1.6;
/** How near the hero must come to the burrow. */
const DOOR_REACH = { x: 0.6, y: 0.8 };
const ENTER_DELAY = 0.12;

/** The points for bringing home a chain of this many babies. */
export function chainPoints(babies: number): number {
  return 100 * babies ** 2;
}

export function step(state: RescueState, dt: number, input: Readonly<RescueInput>): void {
  if (state.over) return;
  rememberPlaces(state);
  if (state.clear > 0) {
    celebrate(state, dt);
    return;
  }
  state.time += dt;
  stepHero(state, dt, input);
  if (state.dead === 0) state.trail.follow(state.hero);
  stepBabies(state, dt);
  stepFoes(state, dt);
  stepItems(state, dt);
  stepBubbles(state, dt);
  checkDoor(state);
}

function celebrate(state: RescueState, dt: number): void {
  const { grid, hero } = state;
  state.clear += dt;
  hero.vx = 0;
  hero.vy -= RESCUE_PHYSICS.gDown * dt;
  move(grid, hero, dt);
  stepBabies(state, dt);
  if (state.clear > CELEBRATION) finish(state);
}

function checkDoor(state: RescueState): void {
  const { babies, chain, dead, door, grid, hero } = state;
  const count = chain.length;
  if (!door || dead > 0 || count === 0) return;
  if (Math.abs(grid.distance(hero.x, door.x)) > DOOR_REACH.x) return;
  if (Math.abs(hero.y - door.y) > DOOR_REACH.y) return;
  state.run.score += chainPoints(count);
  state.saved += count;
  chain.forEach((baby, place) => {
    baby.state = "enter";
    baby.delay = ENTER_DELAY * place;
    baby.from = { x: baby.body.x, y: baby.body.y };
  });
  chain.length = 0;
  state.trail.clear();
  tell(state, "save", count);
  if (state.saved < babies.length) return;
  state.clear = BEGUN;
  tell(state, "clear");
}

/** Ends the celebration and pays the bonus for the time. */
export function finish(state: RescueState): void {
  const { run, settings, time } = state;
  const bonus = Math.max(0, Math.round(settings.timeBonus - time)) * 10;
  run.score += bonus;
  state.over = true;
  tell(state, "finish", bonus);
}
