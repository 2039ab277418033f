// Cups and vases. The hero picks them up by walking into them, and throws them at foes. After a while they are back
// in their places.
import { move, touching } from "./body";
import { type RescueFoe, type RescueItem, type RescueState, sendHome, tell } from "./state";

const GRAVITY = 22;
const THROW = { vx: 13, vy: 2.5 };
const BOUNCE = 4.5;
const FLIGHT_SECONDS = 1.6;
const AWAY_SECONDS = 8;
const GRAB_AFTER = 0.3;
const STUN_POINTS = 100;

export function throwItem(state: RescueState): void {
  const { face, hero, holding } = state;
  if (!holding) return;
  state.holding = null;
  holding.state = "fly";
  holding.t = 0;
  holding.bounces = 0;
  holding.hit.clear();
  const { body } = holding;
  body.x = hero.x + 0.4 * face;
  body.y = hero.y + 0.45;
  body.vx = THROW.vx * face;
  body.vy = THROW.vy;
  tell(state, "throw");
}

export function stepItems(state: RescueState, dt: number): void {
  for (const item of state.items) {
    item.t += dt;
    if (item.state === "idle") wait(state, item);
    else if (item.state === "held") ride(state, item);
    else if (item.state === "fly") fly(state, item, dt);
    else if (item.t > AWAY_SECONDS) {
      item.state = "idle";
      item.t = 0;
      sendHome(item);
    }
  }
}

function wait(state: RescueState, item: RescueItem): void {
  const { dead, grid, hero, holding } = state;
  if (holding || dead > 0 || item.t <= GRAB_AFTER || !touching(grid, hero, item.body, -0.1)) return;
  item.state = "held";
  state.holding = item;
  ride(state, item);
  tell(state, "grab");
}

function ride({ hero }: RescueState, { body }: RescueItem): void {
  body.x = hero.x;
  body.y = hero.y + 1.15;
}

function fly(state: RescueState, item: RescueItem, dt: number): void {
  const { foes, grid } = state;
  const { body, hit } = item;
  body.vy -= GRAVITY * dt;
  const blocked = move(grid, body, dt, false);
  if (body.grounded) {
    item.bounces++;
    body.vy = BOUNCE;
  }
  for (const foe of foes) {
    const safe = foe.state === "stun" || foe.state === "gone" || foe.spawn > 0 || hit.has(foe);
    if (safe || !touching(grid, body, foe.body, -0.1)) continue;
    hit.add(foe);
    stun(state, foe, Math.sign(body.vx) || 1);
  }
  if (!blocked && item.bounces < 2 && item.t <= FLIGHT_SECONDS) return;
  item.state = "gone";
  item.t = 0;
  tell(state, "vanish");
}

function stun(state: RescueState, foe: RescueFoe, direction: number): void {
  foe.state = "stun";
  foe.t = 0;
  foe.body.vx = 6 * direction;
  foe.body.vy = 9;
  state.stuns++;
  state.run.score += STUN_POINTS;
  tell(state, "stun");
}
